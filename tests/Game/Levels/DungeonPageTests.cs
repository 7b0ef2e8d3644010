/*
 * Works the page of dungeons through the card of one dungeon, checking who gets in, what an entry
 * costs and how ranks are unlocked. The constructor gives the player the level that this dungeon
 * asks for and opens the page, so the tests start with the card in view. Free entries, tokens and
 * rank are set directly in the game's state and read back from there after the taps.
 */
namespace Vellumbra.Tests.Levels;

public class DungeonPageTests : StageFixture
{
    private const int Chapel = 1;
    private const int Token = ItemHelper.DUNGEON_TOKEN_ITEM_ID;

    public DungeonPageTests()
    {
        Player.CaptainLevel = Stages.DungeonDefinitions[Chapel].HonourLevelRequired;
        Stages.RestoreMapView();
        Tap("Dungeons");
    }

    /// <summary>
    /// Looked up at each use, so it also holds after the grid has been filled again.
    /// </summary>
    private static SceneObject Card => DungeonsPanelScript.Instance.Grid.Show<DungeonDefinition>(dungeon => dungeon.Id == Chapel)!;

    /// <summary>
    /// With one free entry the 5 tokens stay; with none, one token is paid and 4 are left.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 5)]
    [InlineData(0, 0, 4)]
    public void A_free_entry_goes_before_a_token(int free, int freeLeft, int tokensLeft)
    {
        Stages.RemainingFreeDungeonsToday = free;
        Items.AddItem(Token, 5, notify: false);
        Tap("Enter", Card);
        Assert.True(DungeonLevelManager.Instance.IsRunning);
        Assert.Equal((freeLeft, tokensLeft), (Stages.RemainingFreeDungeonsToday, Items.GetItemCount(Token)));
    }

    [Fact]
    public void Midnight_opens_the_dungeons_of_the_new_day()
    {
        Stages.RemainingFreeDungeonsToday = 0;
        Items.AddItem(Token, 5, notify: false);
        var today = Closed();
        // The date plus one day is midnight itself, the first moment of the new day.
        Clock.Now = Clock.Now.Date.AddDays(1);
        Game.Step();
        Assert.NotEqual(today, Closed());
        Assert.Equal("Free Entries Left Today: 4", DungeonsPanelScript.Instance.RemainingFreeLabel.Text);
        Tap("Enter", Card);
        // The new day brings 4 free entries, and one of them pays for this entry, so the tokens
        // stay at 5.
        Assert.Equal((3, 5), (Stages.RemainingFreeDungeonsToday, Items.GetItemCount(Token)));

        // Builds a finished list of ids, so the one taken before midnight can't change with the
        // cards.
        static List<int> Closed() =>
            [.. DungeonsPanelScript.Instance.Grid.Object.GetAllBelow<DungeonDisplayItemScript>().Where(card => card.ClosedLabel.Text == "Closed today").Select(card => card.Definition.Id)];
    }

    [Fact]
    public void Without_either_nobody_gets_in()
    {
        Stages.RemainingFreeDungeonsToday = 0;
        Tap("Enter", Card);
        Assert.StartsWith("You have no more free entries", OkayDialog.Instance.DialogText.Text);
        Assert.False(Stages.IsBattleRunning());
    }

    [Fact]
    public void Nobody_pays_when_there_is_nobody_to_fight()
    {
        Heroes.GetFormation(FormationKey.PVE_1).HeroIdByPosition.Clear();
        // The formation is emptied first and then taken up again, so that the fight would begin
        // with nobody in it.
        Heroes.ReturnToPveFormation();
        var free = Stages.RemainingFreeDungeonsToday;
        Tap("Enter", Card);
        Assert.StartsWith("There are no heroes", OkayDialog.Instance.DialogText.Text);
        Assert.Equal((free, false), (Stages.RemainingFreeDungeonsToday, Stages.IsBattleRunning()));
    }

    /// <summary>The player may have opened more where the dungeon has them.</summary>
    [Fact]
    public void A_card_shows_no_rank_that_the_dungeon_lacks()
    {
        Stages.GetDungeonProgress(Chapel).Rank = 99;
        DungeonsPanelScript.Instance.UpdateDungeons();
        // Rank 99 must be cut to the highest level for which the dungeon has opponents.
        Assert.Equal(Stages.DungeonDefinitions[Chapel].CreepStacksByLevel.Keys.Max(), Card.Get<DungeonDisplayItemScript>()!.SelectedLevel);
    }

    [Fact]
    public void The_next_rank_is_paid_for_and_the_one_after_it_waits()
    {
        Tap("SetLevelUpButton", Card);
        // One level short of the requirement, a click on the card must not even show the price.
        Player.CaptainLevel--;
        Card.Get<DungeonDisplayItemScript>()!.Clicked();
        Assert.False(LootRewardPopup.Instance.IsOpen);

        Player.CaptainLevel++;
        Tap("Unlock", Card);
        // Nothing is in the bag to pay with, so the rank stays at 1 and the dialog has to be
        // closed before going on.
        Tap("Unlock", LootRewardPopup.Instance.Object);
        Assert.Equal(1, Stages.GetDungeonProgress(Chapel).Rank);
        OkayDialog.Instance.Close();

        // Now the exact price of rank 2 is put in the bag, and the same two taps succeed.
        Items.AddItemStacks(Stages.DungeonDefinitions[Chapel].UnlockCostByLevel![2].ToClientRecord(), notify: false);
        Tap("Unlock", Card);
        Tap("Unlock", LootRewardPopup.Instance.Object);
        OkayDialog.Instance.Close();
        Assert.Equal(2, Stages.GetDungeonProgress(Chapel).Rank);
        Assert.Equal("Enter", Card.Get<DungeonDisplayItemScript>()!.EnterButtonLabel.Text);

        // Two steps up from rank 2 go past the next one to be bought, where the card offers no
        // button.
        Tap("SetLevelUpButton", Card);
        Tap("SetLevelUpButton", Card);
        Assert.False(Card.Get<DungeonDisplayItemScript>()!.EnterButton.Object.Active);
    }
}
