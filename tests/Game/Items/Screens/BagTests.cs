/*
 * Drives the bag panel by tabs, filters, taps and the pointer, and reads the result from the item
 * boxes on screen. Items are put in through the item manager, either before the panel opens or
 * while it is open. Boxes turns what the current tab shows into pairs of item id and label, which
 * makes order and stacking part of the comparisons.
 */
namespace Vellumbra.Tests.Items.Screens;

public class BagTests : ScreenFixture
{
    [Fact]
    public void Each_tab_lists_what_nobody_uses()
    {
        Wear(FirstHero, EquipmentSlot.RightHand, Sword);
        Items.AddItem(Sword, 2, notify: false);
        Items.AddItem(Sword, 1, 1, 5, notify: false);
        Items.AddItem(Rune, 1, 40, notify: false);
        Items.AddItem(ItemHelper.POTION_1_ITEM_ID, 7, notify: false);
        Workshops.AddBlueprint(Workshops.Blueprints[0].Id, 3, notify: true);

        Tap("Bag");
        // The upgraded sword has a box of its own, and the two plain ones share another.
        Assert.Equal([(Sword, "1"), (Sword, "2")], Boxes());
        // Counts 2 + 1 swords and the rune; the worn sword is left out.
        Assert.Equal("4/100", Bag.ItemCountLabel.Text);
        Tap("Runes");
        Assert.Equal([(Rune, "1")], Boxes());
        Tap("Items");
        // The test adds neither of these, so they belong to what the player starts with; the
        // potions have their own tab.
        Assert.Equal([(ItemHelper.SKILL_RESET_ITEM_ID, "5"), (ItemHelper.SKILL_BOOK_ITEM_ID, "1.00K")], Boxes());
        Tap("Potions");
        Assert.Equal([(ItemHelper.POTION_1_ITEM_ID, "7")], Boxes());
        Tap("Blueprints");
        Assert.Equal("3", Boxes().Single().Count);
    }

    [Fact]
    public void The_open_bag_follows_every_change()
    {
        Tap("Bag");
        Assert.Equal("Defeat bosses to obtain Equipment", Bag.WatermarkLabel.Text);
        Items.AddItem(Sword, 1);
        // The open panel gets a step to take in the change.
        Game.Step();
        Assert.Equal((1, "Equipment"), (Bag.ItemsGrid.Count, Bag.WatermarkLabel.Text));

        Tap(Bag.ItemsGrid.Object.Children[0]);
        Assert.Equal(Items.ItemIndex[Sword].Name, ItemInfoPopup.Instance.ItemInfo.NameLabel.Text);
    }

    [Fact]
    public void A_filter_narrows_the_list_and_leaves_its_mark()
    {
        Items.AddItem(Sword, 1, notify: false);
        Items.AddItem(7201, 1, notify: false);
        Tap("Bag");
        Tap("Filter");
        Tap("RarityButton");
        // The tap turns the toggle for Common off, so the filter no longer lets the common sword
        // through.
        Tap("OptionToggle", EnumSelectDialog.Instance.OptionTable.Show<Rarity>(rarity => rarity == Rarity.Common));
        Tap("Done");
        Assert.DoesNotContain("Common", ItemFilterDialog.Instance.RarityLabel.Text);
        Tap("Show Items");
        Assert.Equal([(7201, "1")], Boxes());
        Assert.True(Bag.FilterButton.HasFiltersIndicator.Active);

        Tap("Filter");
        Tap("RarityButton");
        Tap("None");
        Tap("Done");
        Assert.Equal("", ItemFilterDialog.Instance.RarityLabel.Text);
        Tap("Reset");
        Tap("Show Items");
        Assert.Equal((2, false), (Bag.ItemsGrid.Count, Bag.FilterButton.HasFiltersIndicator.Active));
    }

    [Fact]
    public void Whoever_rests_on_a_chest_can_open_it_from_there()
    {
        const int Chest = 600008;
        Items.AddItem(Chest, 7, notify: false);
        Tap("Bag");
        Tap("Items");
        Game.Input.PointerMove(Bag.ItemsGrid.Object.GetAllBelow<ItemDisplayBoxScript>().Find(box => box.Item!.ItemId == Chest)!.Object.Position);
        Game.Run(1);
        var tip = UIItemTooltip.Instance;
        Assert.StartsWith(Items.ItemIndex[Chest].Name, tip.NameLabel.Text);

        // The tooltip must survive the pointer's move from the box to the button, or the chest
        // could not be opened from it.
        Game.Input.PointerMove(tip.UseButton.Object.Position);
        Game.Run(1);
        Assert.True(tip.IsVisible);
        Tap(tip.UseButton.Object);
        Assert.Equal((6, true, false), (Items.GetItemCount(Chest), FancyLootPopup.Instance.IsOpen, tip.Object.IsActive));
    }

    private static BagPanelScript Bag => BagPanelScript.Instance;

    private static IEnumerable<(int ItemId, string Count)> Boxes() =>
        Bag.ItemsGrid.Object.GetAllBelow<ItemDisplayBoxScript>().Select(box => (box.Item!.ItemId, box.StackCountLabel.Text));
}
