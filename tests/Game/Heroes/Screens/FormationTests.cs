/*
 * Tests the formation popup by pointer and keyboard: adding, dragging, swapping and removing
 * heroes, setting runes and closing with too few heroes. The helpers Open, Add, Drag and Slot turn
 * positions 0 to 8 into taps and pointer moves, and Places shows where the heroes of the displayed
 * formation stand. Some tests go on to a restart or a battle, or compare with FormationManager, to
 * check that the game uses what the popup shows. Tiles take a moment to glide to their places, so
 * the time a helper lets pass is part of the test.
 */
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.Heroes.Screens;

/// <summary>Formations, put together by hand.</summary>
public class FormationTests : StageFixture
{
    private static FormationPopupScript Popup => FormationPopupScript.Instance;

    /// <summary>
    /// Read anew at each use, because the popup can change to another formation.
    /// </summary>
    private static Dictionary<int, int> Places => Popup.FormationScript.Formation.HeroIdByPosition;

    [Fact]
    public void Heroes_are_chosen_dragged_and_sent_away_and_the_next_battle_finds_them_in_their_places()
    {
        // This level gives room for exactly three heroes, which the refusal of a fourth below
        // depends on.
        Player.CaptainLevel = 8;
        var (archer, mage) = (Hire("Archer").Id, Hire("Mage").Id);
        Tap("HeroesButton");
        Tap("Formation");
        Drag(Assert.Single(Places).Key, 6);
        Add(archer, 0);
        Add(mage, 1);
        Assert.Equal(new() { [6] = 0, [0] = archer, [1] = mage }, Places);

        // A drop on a taken place swaps the two: hero 0 goes from 6 to 0 and the archer from 0 to
        // 6. The next drag goes to an empty place and simply moves the mage.
        Drag(0, 6);
        Drag(1, 8);
        Assert.Equal(new() { [0] = 0, [6] = archer, [8] = mage }, Places);
        Tap(Slot(2));
        Assert.StartsWith("You already have too many active heroes.", OkayDialog.Instance.DialogText.Text);
        Tap("Ok");

        Tap(Slot(8).GetBelow<HeroSmallIconScript>()!.Object);
        Tap("Remove");
        Tap("Save");
        // Done after the save, so Revert must lead back to the saved state with two heroes and not
        // to the one in which the popup was opened.
        Drag(0, 8);
        Tap("Revert");
        Assert.Equal(new() { [0] = 0, [6] = archer }, Places);
        Tap("CloseButton", Popup.Object);

        Restart();
        Load(new() { CurrentWorldDefinitionId = 0 });
        Enter(0);
        Begin(0, new(0, 0));
        // Sorted by position, so that the order of the dictionary does not matter.
        Assert.Equal([(0, 0), (6, archer)], FormationManager.Instance.GetActiveFormationHeroes(true).Select(place => (place.Key, place.Value.Id)).Order());
        RunUntil(() => Heroes.HeroMap.Count == 2, 5);
    }

    [Theory]
    [InlineData(false, 9, 3)]
    [InlineData(true, 5, 5)]
    public void Formations_against_players_hold_more_heroes_than_the_honour_level_gives_but_not_too_few(bool isLeague, int most, int least)
    {
        // Nine more beside the first hero make ten, enough to fill all nine places.
        for (var i = 0; i < 9; i++)
        {
            Hire("Archer");
        }

        RankingService.CheckPvPFormations();
        Open(isLeague ? Popup.Show5v5ELOPVP : Popup.ShowClassicPVP);
        Assert.Equal(most, Places.Count);
        // Takes out one more than allowed: 9 - 3 + 1 = 7 leaves 2, and 5 - 5 + 1 = 1 leaves 4.
        // ToList is needed because the loop removes entries from the dictionary whose keys it
        // walks through.
        foreach (var position in Places.Keys.Take(most - least + 1).ToList())
        {
            Popup.FormationScript.RemoveHeroAt(position);
        }

        Tap("CloseButton", Popup.Object);
        Assert.Equal($"This formation type must contain at least {least} heroes.", OkayDialog.Instance.DialogText.Text);
        Tap("Ok");
        // Going to the second formation asks for a confirmation, and after it the popup closes
        // without the refusal.
        Tap("2", Popup.Object);
        Tap("Continue");
        Tap("CloseButton", Popup.Object);
        Assert.False(Popup.IsOpen);
    }

    [Fact]
    public void A_rune_strengthens_its_row_and_stands_only_once_in_a_formation()
    {
        var might = Items.ItemIndex.Values.OfType<RuneItem>().First(rune => rune.Name == "Starlit Rune of Might");
        Items.AddItem(might.Id, 1, notify: false);
        // The bonus is 0.08%, so a damage of 1000 gains just 0.8. A high level makes the gain
        // large enough for the whole number in the tooltip.
        FirstHero.Level = 1000;
        Heroes.SaveFormation(FormationKey.PVE_1, new() { HeroIdByPosition = new() { [4] = 0 } }, save: false);
        // Done before the damage is noted, so that both readings are taken in the same formation.
        Heroes.ReturnToPveFormation();
        var before = FirstHero.Damage;
        Open(Popup.ShowPVE);

        Tap("Rune1", Popup.Object);
        Tap(ItemChangePopupScript.Instance.ItemsGrid.ItemGrid.Object.Children[0]);
        Tap("Choose");
        Assert.Equal("+0.08% Damage", Popup.FormationScript.FormationBonusLabels[1].Text);
        Assert.Matches(@"\n\+\d+ Damage$", Slot(4).GetBelow<GenericToolTipScript>()!.ToolTip);
        // The player's single rune already stands in slot 1, so slot 2 has nothing to offer.
        Tap("Rune2", Popup.Object);
        Assert.Equal(0, ItemChangePopupScript.Instance.ItemsGrid.ItemGrid.Count);
        Tap("CloseButton", ItemChangePopupScript.Instance.Object);
        Tap("CloseButton", Popup.Object);
        Assert.True(FirstHero.Damage > before);
    }

    /// <summary>By the feet, the chest, the hat or its tip.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(60)]
    [InlineData(90)]
    [InlineData(115)]
    public void Wherever_a_hero_is_taken_hold_of_he_stands_at_the_pointer_and_lands_on_the_place_beside(float height)
    {
        Open(Popup.ShowPVE);
        var from = Assert.Single(Places).Key;
        // The neighbour in the same line of three: 4 goes to 3, while 0 goes to 1 because 0 - 1
        // would leave the line.
        var to = from % 3 == 0 ? from + 1 : from - 1;
        var (tile, hold) = (Slot(from).GetBelow<HeroSmallIconScript>()!, new Vector2(0, height));
        Game.Input.PointerDown(Slot(from).Position + hold);
        Game.Input.PointerMove(Slot(to).Position + hold);
        Game.Step();
        // The avatar has to be within 45 units of the pointer, whatever height he was taken at.
        Assert.InRange(Vector2.Distance(tile.AvatarPlaceholder.Object.Position, Slot(to).Position + hold), 0, 45);

        Game.Input.PointerUp(Slot(to).Position + hold);
        Game.Step();
        Assert.Equal(to, Assert.Single(Places).Key);
    }

    [Fact]
    public void Who_is_taken_hold_of_on_the_way_to_his_new_place_stands_there_after_Escape()
    {
        Player.CaptainLevel = 8;
        Hire("Archer");
        Open(Popup.ShowPVE);
        var (from, to) = (Assert.Single(Places).Key, 8);
        Popup.FormationScript.AssignHero(Heroes.Heroes[1], to);
        // Dropping on the taken place 8 swaps the two, which sends the other hero gliding towards
        // the first one's place.
        Game.Input.PointerDown(Slot(from).Position);
        Game.Input.PointerMove(Slot(to).Position);
        Game.Input.PointerUp(Slot(to).Position);
        // Half of the 0.3 that Drag waits, so the tile is taken while it is still on its way.
        Game.Run(0.15);

        var tile = Slot(from).GetBelow<HeroSmallIconScript>()!;
        Game.Input.PointerDown(tile.Object.Position);
        Game.Input.PointerMove(Slot(4).Position);
        Game.Run(0.3);
        Assert.True(tile.IsDragged);
        Game.Input.KeyDown(Key.Escape);
        Game.Step();
        // He must rest at his place's grid, not at the point in mid-flight where he was taken.
        Assert.Equal(Slot(from).GetBelow<Grid>()!.Object.Position, tile.Object.Position);
    }

    /// <summary>Rankings and guilds show the player too, also while he fights.</summary>
    [Fact]
    public void A_look_at_ones_own_defence_leaves_the_formation_that_fights_alone()
    {
        Heroes.SaveFormation(FormationKey.CLASSIC_PVP_DEFENCE, new() { HeroIdByPosition = new() { [7] = 0 } }, save: false);
        // Saving makes a formation the active one, so the game has to go back to the battle
        // formation before its position is noted.
        Heroes.ReturnToPveFormation();
        var before = FormationManager.Instance.GetFormationPosition(FirstHero);

        Open(Popup.ShowPVE);
        Popup.FormationScript.Set(FormationKey.CLASSIC_PVP_DEFENCE, editable: false, Player);
        Assert.Equal(7, Assert.Single(Places).Key);
        Assert.Equal(before, FormationManager.Instance.GetFormationPosition(FirstHero));
        // The formation is shown as not editable, so the drag must leave the hero at 7.
        Drag(7, 3);
        Assert.Equal(7, Assert.Single(Places).Key);
    }

    private static SceneObject Slot(int position) => Popup.FormationScript.FormationSlots[position].Object;

    private void Open(Action show)
    {
        show();
        Game.Step();
    }

    private void Add(int hero, int position)
    {
        Tap(Slot(position));
        // The grid brings the tile of the hero with this id into view and returns it for the tap.
        Tap(AssignHeroPopup.Instance.Grid.Show<JobBasedHeroViewModel>(one => one.Id == hero)!);
        Tap("Add");
    }

    private void Drag(int from, int to)
    {
        Game.Input.PointerDown(Slot(from).Position);
        Game.Input.PointerMove(Slot(to).Position);
        // The move is handled in a step of its own before the release; the run afterwards lets the
        // tiles come to rest.
        Game.Step();
        Game.Input.PointerUp(Slot(to).Position);
        Game.Run(0.3);
    }
}
