/*
 * Checks the popup that chooses an item and a level for an upgrade. Items and parts go into the
 * bag before Popup.Show, which is given the workshop, and the tests then work the list, the slider
 * and the filter. The target level, its text and the slider must agree after each change.
 */
namespace Vellumbra.Tests.Items.Screens;

public class UpgradeTests : ScreenFixture
{
    private static ItemUpgradeSelectPopupScript Popup => ItemUpgradeSelectPopupScript.Instance;

    /// <summary>From level 10, the parts reach up to 30.</summary>
    [Fact]
    public void The_level_is_what_the_screen_says()
    {
        Items.AddItem(Sword, 1, 1, 10, notify: false);
        // The number of parts is asked from the game's own cost for level 30, so Max must stop
        // there although the slider goes on to 50.
        Items.AddItem(ItemHelper.ITEM_PARTS_ITEM_ID, ItemHelper.GetUpgradeRequiredItems(Items.PlayerItems[0], 30)[0].Count, notify: false);
        Popup.Show(Workshops.Workshops[0]);
        Game.Step();
        Assert.False(Popup.BuildButton.CanUse);

        Tap(Popup.ItemDisplayGrid.Find(Sword, 1)!.Object);
        Assert.Equal((11, "11 / 50"), (Popup.TargetUpgradeLevel, Popup.NumberToBuildText.Text));
        Tap("Max");
        Assert.Equal((30, "30 / 50"), (Popup.TargetUpgradeLevel, Popup.NumberToBuildText.Text));
        // 31 costs more than the parts allow and turns the button off. 3 lies below the sword's
        // level 10 and is lifted to 11, the lowest that can be built.
        Popup.NumberToBuildSlider.Step = 31;
        Assert.False(Popup.BuildButton.CanUse);
        Popup.NumberToBuildSlider.Step = 3;
        Assert.Equal((11, "11 / 50", 11), (Popup.TargetUpgradeLevel, Popup.NumberToBuildText.Text, Popup.NumberToBuildSlider.Step));

        Tap("Half");
        Tap("Build");
        Assert.True(Workshops.IsBeingUpgraded(Items.PlayerItems[0]));
        // Shown again, because an item under upgrade must be missing from a freshly filled list.
        Popup.Show(Workshops.Workshops[0]);
        Assert.Null(Popup.ItemDisplayGrid.Find(Sword, 1));
    }

    [Fact]
    public void Of_like_items_the_chosen_one_stays_in_sight()
    {
        Items.AddItem(Sword, 60, notify: false);
        Popup.Show(Workshops.Workshops[0]);
        Game.Step();
        // Taps the 21st of 60 equal swords; some box with a frame must still be found in the grid
        // afterwards.
        Tap(Popup.ItemDisplayGrid.ItemGrid.Object.Children[20]);
        Assert.Contains(Popup.ItemDisplayGrid.ItemGrid.Object.GetAllBelow<ItemDisplayBoxScript>(), box => box.Chosen.Active);
    }

    [Fact]
    public void Nothing_is_to_be_chosen_where_the_filter_leaves_nothing()
    {
        Items.AddItem(Sword, 1, notify: false);
        Popup.Show(Workshops.Workshops[0]);
        Assert.True(Popup.ChoiceList.Hint.Active);
        Tap("Filter");
        Tap("RarityButton");
        // Unticks all rarities, so the list is empty and the hint to choose something must go.
        Tap("None");
        Tap("Done");
        Tap("Show Items");
        Assert.False(Popup.ChoiceList.Hint.Active);
    }
}
