/*
 * Leads a new player through his first battles, then through levelling a hero and equipping a
 * sword, and later through using a speed potion. The scripts are iterators that speak, wait for a
 * tap or wait for a state of the game, one step after another. They build on each other through
 * their start conditions: levelling needs the first zone's tutorial completed, and the potion
 * needs the levelling one. The helpers at the end find map tiles and tell when a tile has been
 * conquered. The two scripts that give items mark themselves completed before the gift.
 */
namespace Vellumbra.Tutorial;

/// <summary>The first two zones: into battle, stronger by gold and steel, and faster by potions.</summary>
public partial class TutorialManager
{
    private const int FamilySword = 7235;
    /// <summary>
    /// Used for the gift and again to find the sword in the selection grid; the two must agree or
    /// the search finds nothing.
    /// </summary>
    private const int SwordLevel = 42;
    private const int SpeedPotion = 500000;

    /// <summary>Until a battle that has begun can be seen.</summary>
    private const double SecondsToField = 1.2;

    /// <summary>The first castle's spoils are for the player to see before anybody speaks.</summary>
    private const double SecondsOfTriumph = 3;

    /// <summary>
    /// Asks for the instance at each use, so the waiting scripts hold no map of their own.
    /// </summary>
    private static WorldTileMapScript Map => WorldTileMapScript.Instance;

    /// <summary>A lost battle changes nothing: the tutorial waits until the player has won.</summary>
    private IEnumerator<Wait> EnterFirstZone()
    {
        yield return Say("Let's get to work!\n\nTouch the button to enter the first Zone.", "ZoneEnterButton");
        yield return Tap("ZoneEnterButton");
        yield return Say("Each Zone is comprised of hex tiles. The goal is to conquer the castle at the end of each Zone, but it is up to you which path we take. \nTouch the tile adjacent to the one your hero is currently standing on.");
        yield return TapTile(0, 1);
        yield return Say("Great! Each tile has you facing a number of enemy waves, with a boss encounter at the end of each.\n\nTouch the button to enter the stage.", "StageEnterButton");
        yield return Tap("StageEnterButton");
        yield return Say(Speaker.ShowEnraged, "This is the battle setup screen.\n\nHere, you can view in detail what you are up against, as well as set up your hero formation, spells and equip runes.\n\nDon't worry too much about it now though, I'm itching for battle!");
        yield return Tap("BattleSetupToBattleButton");
        yield return LetLook(SecondsToField);
        yield return Say("During battles, your heroes will fight for themselves. They will pick out targets based on their skills and class.\n\nLet's watch our hero clear this stage.");
        // Two ways out: the player has gone on and taken the castle by himself, or tile 0, 1 is
        // conquered and he is back on the map with no popup in the way. After a defeat the tile is
        // not among the completed ones, so neither holds and he can try again.
        yield return WaitUntil(() => HasWonFirstZone() || (IsAtPeace() && !IsAnyPopupOpen() && IsOnMapAfter(new(0, 1))));
        if (!HasWonFirstZone())
        {
            yield return Say("Well done! Now - all that's left is that castle. Select it now.");
            // Tile 0, 1 may still be selected from the battle before; the castle's tap is to start
            // with nothing selected.
            ClearMapSelection();
            yield return TapTile(0, 2);
            yield return Tap("StageEnterButton");
            yield return Tap("BattleSetupToBattleButton");
        }

        // The zone can count as won while the battle still runs, so both are checked.
        yield return WaitUntil(() => HasWonFirstZone() && !Stages.IsBattleRunning());
        yield return Wait.Seconds(SecondsOfTriumph);
        // The stage result does not count as a popup here, so it may stay open, and its button for
        // the next zone can still be offered below. If the player has already left it, the script
        // ends without a word.
        yield return WaitUntil(() => !IsAnyPopupOpen());
        if (IsShown("StageCompleteNextZoneButton"))
        {
            yield return Say("Good job, Commander! Complete stages to gain powerful items, as well as increasing the amount of Gold and Experience you earn while offline.\n\nLet's continue to the next Zone.");
            yield return Tap("StageCompleteNextZoneButton");
        }
    }

    private IEnumerator<Wait> LevelUpAndEquip()
    {
        yield return Say(Speaker.ShowSweatDrop, "It looks like the enemies in this Zone are stronger. Let's have a look at how we can make ourselves a bit stronger too.");

        // Whoever is chosen there may be no hand at swords.
        if (Heroes.Find(hero => hero.ActiveJob.Job.CanWear(ItemHelper.GetItemBase(FamilySword), EquipmentSlot.RightHand)) is { } wielder)
        {
            // Takes the first hero able to hold the sword in his right hand. If there is none, the
            // selection stays as it is. It comes before the heroes' page is opened, so that the
            // steps there concern this hero.
            HeroSlotContainer.Instance.SelectHero(wielder);
        }

        yield return Tap("HeroesButton");
        HeroDetailsScript.Instance.ShowHeroDetailsPanel();
        yield return Say("The easiest way to increase strength is by spending the Gold we've earned to level up your heroes.", "CharLevelUpButton");

        // Who has spent all his gold has grown already.
        if (TutorialClickWaitDialogScript.CanTap(HeroDetailsScript.Instance.CharLevelUpButton))
        {
            yield return Tap("CharLevelUpButton");
            yield return LetLook(SecondsOfCheers);
        }

        yield return Say("That's a good start!\n\nNow, what would a hero be without some shiny equipment?!\n\nYou normally gain items by completing stages, achievements and crafting. Just to name a few ways.");
        yield return Tap("HeroEquipButton");
        yield return Say("You're in luck. I found my old Family Sword while clearing up the other day. Here, take it.", "HeroEquipRightHandButton");
        // Marked before the sword is given, so breaking off at the equipping steps leaves the
        // tutorial marked.
        MarkTutorialCompleted(LevelUp);
        yield return GiveItem(FamilySword, SwordLevel, 1);
        yield return Tap("HeroEquipRightHandButton");
        // The grid is searched by id and level, so another family sword of a different level is
        // not taken for the gift. Where the search finds nothing, the function gives null instead
        // of a control.
        yield return Tap(() => ItemSelectionPanelScript.Instance.EquipItemsGrid.Find(FamilySword, SwordLevel)?.Get<Control>(), "The sword");
        yield return Tap("EquipItemSelectButton");
        yield return Say("Nice! That should do it. Level up your character more if you need and complete this zone.");
    }

    private IEnumerator<Wait> UseSpeedPotion()
    {
        yield return Say("These easy battles can feel a bit slow, can't they? I might have something to help with that.");
        MarkTutorialCompleted(SpeedPotions);
        yield return GiveItem(SpeedPotion, 1, 10);
        yield return Say("These potions will make the game run at 2x speed! Let's use one now!");
        yield return Tap("LootBagButton");
        yield return Tap("LootBagPotionsButton");
        // Only the id is compared here, unlike the sword's search, so a stack that the player
        // already owned serves as well as the gift.
        yield return Tap(() => BagPanelScript.Instance.ItemsGrid.Show<ClientItemStack>(stack => stack.Item.ItemId == SpeedPotion)?.Get<Control>(), "The potion");
        yield return Tap("ItemUseButton");
        yield return Say("You can get more potions from battle, crafting and achievements. They can be activated before or during a battle.");
        yield return Say("The potion lasts for 5 tiles or until the end of a zone, so make sure you choose the right time to use them.");
        yield return Say("One more tip. Loot chests that you collect from battles also appear in your bag. Remember to open them if you need some items!");

        // The zone waits there; the bag is a dead end.
        UIUpdater.Instance.SetWorldOrZoneVisibility(true);
    }

    private static void ClearMapSelection() => Map.DeselectTile();

    /// <summary>
    /// The tile is looked up when the function runs, not when the wait is made. A place beyond the
    /// map's edge gives null: with a second length of 2, asking for 0, 2 fails the check, since 2
    /// is not below 2, and the array is not touched. Negative places are not checked, so callers
    /// must pass zero or more.
    /// </summary>
    private Wait TapTile(int x, int y) => Tap(() => x < Map.Tiles.GetLength(0) && y < Map.Tiles.GetLength(1) ? Map.Tiles[x, y].Get<Control>() : null, $"Tile {x}, {y}");

    /// <summary>The player has taken the tile, and the hero stands still again.</summary>
    private static bool IsOnMapAfter(Coordinate tile) =>
        Map.Object.IsActive && !Map.IsBusy() && !Stages.IsAutoConquestOn() && Stages.CurrentZoneProgress?.CompletedTiles.Contains(tile) == true;
}
