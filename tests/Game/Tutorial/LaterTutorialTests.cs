/*
 * Plays the tutorials that come after the first battles. The constructor marks early ones as done
 * and gives gold; a test then brings about what its tutorial waits for, such as honour, a second
 * hero, a full vault or a defeat, before or after it calls Begin. Follow returns the names of what
 * was tapped, in order, so the expected lists are whole routes. Where a test must stop halfway, it
 * drives Hand through RunUntil instead and looks at the state at that moment.
 */
namespace Vellumbra.Tests.Tutorial;

/// <summary>What a player is told when he has come further. Each tutorial leads over the built screens to its end.</summary>
public class LaterTutorialTests : TutorialFixture
{
    public LaterTutorialTests()
    {
        // Tutorials 2 and 7 stay open. A test in which one of them would come first adds it to
        // this list itself.
        Player.CompletedTutorialIds = [0, 1, 12];
        CurrencyManager.Instance.AddGold(1e7);
    }

    [Fact]
    public void Heroes_are_hired_and_taught_and_grow()
    {
        RaiseHonour(4);
        Begin();
        Assert.Equal(["HeroesButton", "HeroRecruitButton", "RecruitHeroButton", .. Learning], Follow());
        Assert.Equal(TalentLevel.Talented, Heroes.Heroes[1].TalentLevel);
        var hero = HeroDetailsScript.Instance.Hero!;
        Assert.Contains(hero.ActiveJob.AssignedSkillIds, id => id >= 0);

        hero.AddLevels(49);
        Heroes.NotifyHeroesChanged();
        Assert.Equal(["RosterTile", "HeroReincarnateButton", "HeroDoReincarnateButton", "ConfirmationDialogYesButton"], Follow());
        Assert.Equal(1, hero.ReincarnationCount);
    }

    /// <summary>
    /// The end of the text depends on what the player could still collect: without kills it names
    /// the 500.00K he needs, with a million kills it sends him to his awards.
    /// </summary>
    [Theory]
    [InlineData(0, "You're short of Gold, but they will wait. Come back when you have 500.00K.")]
    [InlineData(1e6, "You're short of Gold, but they will wait. Collect what lies ready under Awards: that is enough!")]
    public void A_hero_whom_the_player_cannot_pay_waits(double creepsKilled, string text)
    {
        // Takes back the gold from the constructor, which would pay for the hero.
        Gold = 0;
        GameStats.SetStatisticMax(PlayerStatistic.CreepsKilled, creepsKilled);
        RaiseHonour(4);
        Begin();
        Follow();
        Assert.Equal(text, TutorialDialogScript.Instance.DialogText.Text);
    }

    /// <summary>The golden button beside the newcomer would send them, and the page closes before anybody sees who comes.</summary>
    [Fact]
    public void Who_goes_on_with_Enter_while_his_new_hero_cheers_keeps_his_flyers()
    {
        // The one flyer that a wrongly placed Enter would spend.
        Items.AddItem(ItemHelper.PREMIUM_REFRESH_ITEM_ID, 1, notify: false);
        RaiseHonour(4);
        Begin();
        var tapped = new List<string>();
        // The first check keeps the hand still once the button has been tapped; the second ends
        // the run in the same check in which the hand taps it. Without them the hand would go on
        // past the moment this test needs.
        RunUntil(() => tapped.Contains("RecruitHeroButton") || (Hand.Follow(tapped) && tapped.Contains("RecruitHeroButton")), 60);
        Game.Run(1);
        Game.Input.KeyDown(Key.Enter);
        // Leaves time for a wrong press to take effect before the flyers are counted.
        Game.Run(3);
        // The flyer is still there, and the second hero shows that the hire itself went through.
        Assert.Equal((1, 2), (Items.GetItemCount(ItemHelper.PREMIUM_REFRESH_ITEM_ID), Heroes.Heroes.Count));
    }

    [Fact]
    public void A_hero_who_has_learnt_enough_is_promoted()
    {
        // With tutorial 7 done, it can't come in place of the promotion. Both requirements per
        // level are then set to zero, so a hero who has gained nothing yet may be promoted.
        Player.CompletedTutorialIds!.Add(7);
        (GameStats.Configuration.HeroPromotionReinPerLevel, GameStats.Configuration.HeroPromotionSkillPointsPerLevel) = (0, 0);
        Begin();
        Tap("HeroesButton");
        Assert.Equal(["HeroOpenPromotionButton", "HeroDoPromotionButton", "ConfirmationDialogYesButton"], Follow());
        Assert.Equal(2, FirstHero.ActiveJob.JobLevel);
    }

    /// <summary>Who went away while his hero cheers would get neither the sword nor any of the tutorials that follow it.</summary>
    [Fact]
    public void Nobody_loses_the_sword_by_an_early_press_or_by_the_choice_of_an_archer()
    {
        // Replaces the constructor's list, so that the tutorial with the sword is open again.
        Player.CompletedTutorialIds = [0];
        Begin();
        Enter(0);
        // Marks the first zone as won without a battle, so that the next one can be entered.
        Stages.GetCurrentWorldProgress()!.CompletedZonesById[0] = [ZoneMode.Normal];
        Enter(1);
        // The archer is the chosen hero when the tutorial starts, yet the sword must end up with
        // FirstHero.
        HeroSlotContainer.Instance.SelectHero(Hire("Archer"));
        var tapped = new List<string>();
        RunUntil(() => tapped.Contains("CharLevelUpButton") || (Hand.Follow(tapped) && tapped.Contains("CharLevelUpButton")), 60);
        Game.Run(0.5);
        var map = UIUpdater.Instance.Object.Find("MapButton")!.Position;
        // Sent to the place of the button as a bare press, whether or not the button can be
        // reached at this moment.
        Game.Input.PointerDown(map);
        Game.Input.PointerUp(map);
        Follow();
        Assert.Equal(7235, FirstHero.EquippedItems[EquipmentSlot.RightHand].ItemId);
    }

    /// <summary>Else the light would point at what lies hidden behind the page.</summary>
    [Fact]
    public void Nobody_is_led_away_while_he_prepares_a_battle()
    {
        Begin();
        Tap("ZoneEnterButton");
        Tap(WorldTileMapScript.Instance.Tiles[0, 1]);
        Tap("StageEnterButton");
        RaiseHonour(4);
        // Honour 4 starts the hiring tutorial elsewhere, but here it must wait until Escape has
        // left the preparation.
        Assert.Empty(Follow());
        Game.Run(1);
        Press(Key.Escape);

        // Whoever hurries from battle to battle has no more time for it.
        RunUntil(() => TutorialDialogScript.Instance.IsOpen, 0.6);
        Assert.Equal("HeroesButton", Follow()[0]);
    }

    /// <summary>Else the next battle begins behind what he reads, and takes away what he is to be shown.</summary>
    [Fact]
    public void Conquest_does_not_go_on_by_itself_while_the_player_is_taught()
    {
        Begin();
        Enter(0);
        WorldMapPanelScript.Instance.ChangeAutoConquestState(true);
        RaiseHonour(5);
        RunUntil(() => TutorialDialogScript.Instance.IsOpen, 1);
        // Long enough for conquest to start the next battle if the open dialog did not hold it
        // back.
        Game.Run(8);
        Assert.Equal("HeroesButton", Follow()[0]);
    }

    [Fact]
    public void Two_heroes_need_a_formation_and_spells()
    {
        Hire("Archer");
        Begin();
        Tap("ZoneEnterButton");
        Tap(WorldTileMapScript.Instance.Tiles[0, 1]);
        Tap("StageEnterButton");
        Assert.Equal(["BattleSetupSpellsButton", "BattleSetupNextSpellButton"], Follow());
    }

    [Fact]
    public void The_workshop_makes_a_scroll_at_once()
    {
        RaiseHonour(13);
        // Tutorial 2, the hiring of a hero, would otherwise come first at this honour.
        Player.CompletedTutorialIds!.Add(2);
        Begin();
        Tap("WorkshopButton");
        Assert.Equal(
            ["WorkshopItemDisplayPrefab", "WorkshopPopupTradeButton", "ItemDisplayBox", "BlueprintSelectQueueButton", "WorkshopPopupCompleteNowButton", "ConfirmationDialogYesButton"],
            Follow());
        Assert.Equal(1, Items.GetItemCount(ItemHelper.SCROLL_ITEM_ID));
    }

    [Fact]
    public void A_full_vault_is_enlarged_and_emptied()
    {
        RaiseHonour(7);
        Player.CompletedTutorialIds!.Add(2);
        // Moves the clock on before the game begins, so that the vault has had five hours to fill.
        Clock.Now += TimeSpan.FromHours(5);
        Begin();
        Assert.Equal(["MapMenuVaultButton", "VaultUpgradeButton", "VaultCollectButton"], Follow());
    }

    /// <summary>Or it would be given again to who closes the game while he reads of it, or be lost if the game is killed.</summary>
    [Fact]
    public void A_tutorial_is_over_for_good_with_its_gift()
    {
        RaiseHonour(7);
        Player.CompletedTutorialIds!.Add(2);
        Clock.Now += TimeSpan.FromHours(5);
        Begin();
        var (gems, before) = (Gems, Player.CompletedTutorialIds.Count);
        // Stops at the very check in which the gems arrive, before the hand can tap any further.
        RunUntil(() => Gems > gems || (Hand.Follow([]) && Gems > gems), 60);
        // The tutorial must already count as completed when its gift is there, not only when its
        // last text is closed.
        Assert.Equal(before + 1, Player.CompletedTutorialIds.Count);
        Game.Step();
        // One step later the saved file must hold the gift as well, so it is read back from disk
        // and not from memory.
        Assert.Equal(Gems, JsonFileStore.Load<StateCurrencyData>(Player.PlayerId, decipher: true)!.Gems);
    }

    /// <summary>He isn't brought a second time, so he is there also after the game was killed.</summary>
    [Fact]
    public void The_hero_at_the_door_is_kept()
    {
        RaiseHonour(4);
        Begin();
        // Stops as soon as a hero waits to be hired; by then the tutorial must be completed, and
        // one step later he must be in the saved file.
        RunUntil(() => Heroes.RecruitableHeroes.Count > 0 || (Hand.Follow([]) && Heroes.RecruitableHeroes.Count > 0), 60);
        Game.Step();
        Assert.True(TutorialManager.IsTutorialCompleted(2));
        Assert.Single(JsonFileStore.Load<StateHeroData>(Player.PlayerId, decipher: true)!.RecruitableHeroes!);
    }

    /// <summary>His flyers are spent, and he had to save first.</summary>
    [Fact]
    public void Whom_the_player_has_found_before_waits()
    {
        // This hero was found before the tutorial starts, which must lead to him and not bring
        // another.
        var waiting = Heroes.RefreshRecruitableHeroes(premium: true)[0];
        RaiseHonour(4);
        Begin();
        Assert.Equal(["HeroesButton", "HeroRecruitButton", "RecruitHeroButton", .. Learning], Follow());
        // The list still holds him alone after the whole route, so nobody was added or put in his
        // place.
        Assert.Equal([waiting], Heroes.RecruitableHeroes);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(PvPMode.Duel)]
    public void A_defeat_leads_to_the_shop(PvPMode? mode)
    {
        Player.CompletedTutorialIds!.Add(7);
        Begin();
        var wasCovered = false;
        // Looks at every press, because an overlap of the two dialogs would be gone again when
        // Follow returns. Once set, the flag stays set.
        Game.Canvas.Pressed += _ => wasCovered |= TutorialClickWaitDialogScript.Instance.IsOpen && HonourLevelUpDialogScript.Instance.IsOpen;
        Enter(0);
        if (mode is { } rivals)
        {
            FightRival(rivals, Heroes.GetFormation(FormationKey.PVE_1));
            End(win: false);
        }
        else
        {
            Fight(0, new(0, 1), win: false);
        }

        // Brings a rise in honour at the same time as the defeat, so that both dialogs want to be
        // shown and have to take turns.
        ServerManager.Instance.AddCaptainExperience(LevelCurves.GetCaptainExperienceForLevel(2, 0));
        Assert.Equal(["StageCompleteReturnButton", "ShopButton"], Follow());
        Assert.False(wasCovered);
        Assert.Equal(100, Gems);
    }

    /// <summary>Else the next opponent of a ranked league comes by himself.</summary>
    [Fact]
    public void No_fight_begins_behind_what_the_player_reads()
    {
        Player.CompletedTutorialIds!.Add(7);
        Begin();
        Enter(0);
        FightRival(PvPMode.ELO_5v5, Heroes.GetFormation(FormationKey.PVE_1));
        End(win: false);
        RunUntil(() => TutorialDialogScript.Instance.IsOpen, 5);
        Game.Run(8);
        // The result of the lost fight is still open after eight seconds, so no new opponent has
        // taken its place.
        Assert.True(Result.IsOpen);
    }
}
