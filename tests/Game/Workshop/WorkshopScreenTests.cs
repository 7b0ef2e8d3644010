/*
 * Orders work through the workshop popup and compares what comes out with the materials,
 * blueprints, gems and gold that went in. Parts are taken when an order is placed, and finished
 * goods arrive once Clock.Now has moved on and the game has run a little. Most orders go through
 * OrderSwords, which expects the popup of a workshop to be open and leaves it ready for the next
 * order. The constructor raises honour before each test, ahead of the first tap on the workshop.
 */
namespace Vellumbra.Tests.Workshop;

/// <summary>A sword takes half an hour and 100 parts.</summary>
public class WorkshopScreenTests : ScreenFixture
{
    private const int Parts = ItemHelper.ITEM_PARTS_ITEM_ID;

    public WorkshopScreenTests() => RaiseHonour(13);

    [Fact]
    public void Three_swords_are_ready_when_the_player_comes_home()
    {
        Items.AddItem(Parts, 350, notify: false);
        Tap("Workshop");
        Tap("Workshop 1");
        OrderSwords(4);
        // Four blueprints, but 350 parts pay for three swords at 100 each.
        Assert.Equal("0 / 3", WorkshopPopupScript.Instance.WorkshopInProgressDisplay.WorkshopDisplay.NumberCompletedText.Text);
        Press(Key.Escape);
        Tap("Workshop");
        Restart();

        Clock.Now += TimeSpan.FromHours(8);
        // Moving the clock alone delivers nothing to look at. The game has to run for a moment to
        // notice the hours that passed.
        Game.Run(1.1);
        Tap("Workshop");
        Tap("Workshop 1");
        Assert.Equal([Sword, Sword, Sword], Items.PlayerItems.Select(item => item.ItemId));
        // 350 parts less 300 leave 50, and three of the four blueprints are used up.
        Assert.Equal((50, 1), (Items.GetItemCount(Parts), Workshops.GetBlueprintStack(Sword)!.Count));
        Assert.True(WorkshopPopupScript.Instance.WorkshopInProgressDisplay.NoWorkLabel.Active);
    }

    [Fact]
    public void Orders_can_be_stopped_and_had_at_once()
    {
        Items.AddItem(Parts, 900, notify: false);
        Tap("Workshop");
        Tap("Workshop 1");
        OrderSwords(3);
        OrderSwords(3);
        OrderSwords(3);
        Game.Step();

        // The second tap must not hit the order that moves up into the place of the cancelled one.
        // WorkQueue also counts the order in progress, so three orders become two.
        Hand.TapTwice("CancelButton", WorkshopPopupScript.Instance.WorkshopQueuePanelScript.WorkQueueGrid.Object.Children[0]);
        Assert.Equal(2, Workshops.Workshops[0].WorkQueue.Count);
        var price = WorkshopPopupScript.Instance.WorkshopInProgressDisplay.CompleteNowCost;
        // Three swords take 90 minutes and cost 30 gems to finish, one gem for three minutes.
        // After a quarter of an hour 75 minutes are left, hence 25 below.
        Assert.Equal("30", price.Text);
        Tap("Complete Now");
        Tap("Yes");
        Assert.Equal("Not enough gems.", OkayDialog.Instance.DialogText.Text);
        Tap("Ok");

        Clock.Now += TimeSpan.FromMinutes(15);
        Game.Run(1.1);
        Assert.Equal("25", price.Text);
        Gems = 26;
        Tap("Complete Now");
        Tap("Yes");
        // Completing the first order brings the second one into progress, and this cancels it.
        Tap("Cancel");
        Tap("Yes");
        // The three orders took all 900 parts. Each of the two cancelled ones gives back its 300,
        // which makes 600, and 26 gems less 25 leave 1.
        Assert.Equal((1, 3, 600), (Gems, Items.PlayerItems.Count, Items.GetItemCount(Parts)));
        Assert.Empty(Workshops.Workshops[0].WorkQueue);
    }

    [Fact]
    public void A_recipe_can_make_several_things()
    {
        var recipe = Workshops.CombineBlueprints.First(one => one.RequiredItems.TrueForAll(stack => stack.Item.ItemId == Parts));
        // The recipe itself is changed before production starts, so both runs yield 5 of the first
        // item and 1000 gold: 10 and 2000 in the end.
        recipe.ProducedItems[0].Count = 5;
        recipe.ProducedItems.Add(ItemHelper.CreateItemStack(ItemHelper.GOLD_ITEM_ID, 1000));
        Items.AddItem(Parts, 900, notify: false);
        Workshops.StartProduction(Workshops.Workshops[0], recipe, 1);
        Workshops.StartProduction(Workshops.Workshops[0], recipe, 1);
        Tap("Workshop");
        Tap("Workshop 1");
        var popup = WorkshopPopupScript.Instance;
        // The first run is in progress and the second waits in the queue, and these are drawn by
        // different views. Both have to show the two kinds of output.
        Assert.Equal(
            (2, 2),
            (popup.WorkshopInProgressDisplay.BlueprintView.OutputItemGrid.ItemGrid.Count, popup.WorkshopQueuePanelScript.Object.GetBelow<WorkQueueItemScript>()!.OutputItemGrid.ItemGrid.Count));

        Clock.Now += TimeSpan.FromHours(8);
        Game.Run(1.1);
        Assert.Equal((10, 2000), (Items.GetItemCount(recipe.ProducedItems[0].Item.ItemId), Gold));
    }

    /// <summary>The tutorial gives the price and the gems for it.</summary>
    [Fact]
    public void A_scroll_can_be_had_for_gold_and_parts_and_40_gems()
    {
        Items.AddItem(Parts, 500, notify: false);
        Gold = 25_000_000;
        Gems = 40;
        Tap("Workshop");
        Tap("Workshop 1");
        Tap("Trade");
        Tap(BlueprintSelectPopupScript.Instance.BlueprintSelectGrid.Show<ClientBlueprintStack>(
            stack => CraftingHelper.GetBlueprint(stack).ProducedItems[0].Item.ItemId == ItemHelper.SCROLL_ITEM_ID)!);
        Tap("NumberButton");
        // A number beyond the materials is shown as typed but shuts the build button. Max then
        // brings it down to 1, since one scroll uses up all 500 parts.
        InputDialogScript.Instance.InputBox.Value = "2";
        Press(Key.Enter);
        Assert.Equal(("2 / 100", false), (BlueprintSelectPopupScript.Instance.NumberToBuildText.Text, BlueprintSelectPopupScript.Instance.BlueprintSelectQueueButton.CanUse));

        Tap("Max");
        Tap("Build");
        Game.Step();
        Tap("Complete Now");
        Tap("Yes");
        Assert.Equal((1, 0, 0), (Items.GetItemCount(ItemHelper.SCROLL_ITEM_ID), Gems, Items.GetItemCount(Parts)));
    }

    [Fact]
    public void More_workshops_cost_more_gems()
    {
        Tap("Workshop");
        Tap("NewWorkshop");
        Assert.Equal("Sorry, you do not have the required Gems.", OkayDialog.Instance.DialogText.Text);
        Tap("Ok");

        // The first workshop costs 200 gems and the second 450, so 651 leaves 1.
        Gems = 651;
        Tap("NewWorkshop");
        Assert.Equal("Unlock new workshop for 200 Gems?", YesNoDialog.Instance.QuestionText.Text);
        Tap("Yes");
        Tap("NewWorkshop");
        Tap("Yes");
        Game.Step();
        Assert.Equal((1, 3, false), (Gems, WorkshopPanelScript.Instance.WorkshopsPanelGrid.Count, WorkshopPanelScript.Instance.NewWorkshop.Object.Active));
    }

    /// <summary>As many as copies and materials are enough for.</summary>
    private void OrderSwords(int blueprints)
    {
        Workshops.AddBlueprint(Sword, blueprints, notify: false);
        Tap("Blueprints");
        // Takes the first entry of the grid, so the sword has to be listed before any other
        // blueprint the player owns.
        Tap(BlueprintSelectPopupScript.Instance.BlueprintSelectGrid.Object.Children[0]);
        Tap("Max");
        Tap("Build");
    }
}
