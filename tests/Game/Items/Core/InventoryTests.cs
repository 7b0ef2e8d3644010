/*
 * Checks the player's inventory without any screen. Equipment, runes and orbs become separate
 * owned items with an id each, whereas scrolls and parts are held as amounts in stacks. The tests
 * fill a bag, put some items to use through a hero, a formation or another item's look, and check
 * what may still be listed or taken. Upgrade costs, usable kinds of equipment and the helpers that
 * fill a bag for developers are covered too.
 */
namespace Vellumbra.Tests.Items.Core;

public class InventoryTests : PlayerFixture
{
    [Fact]
    public void Items_have_ids_that_never_return()
    {
        // An amount of 2.5 becomes three separate items, ids 1 to 3.
        Items.AddItem(Rune, 2.5, notify: false);
        Assert.Equal([1, 2, 3], Ids());

        Items.RemoveItem(Rune, 3, notify: false);
        Items.AddItem(Rune, 1, notify: false);
        Assert.Equal([4], Ids());

        // No item 40 is in the bag, but an orb slot that refers to that id is enough to move the
        // next one to 41.
        FirstHero.Jobs[0].MasteryOrbs[2] = 40;
        Items.AddItem(Sword, 1, notify: false);
        Assert.Equal([4, 41], Ids());
    }

    [Fact]
    public void Only_free_items_are_taken()
    {
        var worn = Wear(FirstHero, EquipmentSlot.RightHand, Sword);
        Items.AddItem(Sword, 2, notify: false);
        // Three swords are owned but one is worn, so asking for 3 fails and both removals below
        // leave the bag as it is.
        Assert.False(Items.HasItemStack(Sword, 3));
        Items.RemoveItem(Sword, 3, notify: false);
        Items.RemoveItem(worn);
        Assert.Equal(3, Items.PlayerItems.Count);

        Items.RemoveItem(Sword, 2, notify: false);
        Assert.Equal([worn], Items.PlayerItems);
    }

    [Fact]
    public void Worn_placed_and_lent_items_are_in_use()
    {
        Wear(FirstHero, EquipmentSlot.RightHand, Sword);
        Items.AddItem(Sword, 2, notify: false);
        Items.AddItem(Rune, 1, notify: false);
        Items.AddItem(1100000, 1, notify: false);
        Assert.Equal([2, 3, 4, 5], Items.GetPlayerItems(false).Select(item => item.Id));

        // The uses below take ids off the free list: 2 as the look of item 1, 4 in a formation, 5
        // in an orb slot. Item 9001 then replaces item 1 in the hand, so 1 is free again while 2
        // stays in use as its look.
        Items.PlayerItems[0].TransmogItemId = 2;
        Heroes.GetFormation(FormationKey.PVE_4).RuneIdByPosition = new() { [5] = 4 };
        FirstHero.ChangeJob(HeroFactory.Instance.JobDefinitionVMs[0]);
        FirstHero.Jobs[0].MasteryOrbs[0] = 5;
        Wear(FirstHero, EquipmentSlot.RightHand, 9001);
        Assert.Equal([1, 3], Items.GetPlayerItems(false).Select(item => item.Id));
    }

    [Fact]
    public void Amounts_are_held_by_kind_and_level()
    {
        Items.AddItem(ItemHelper.SCROLL_ITEM_ID, 2, notify: false);
        var error = Assert.Throws<ArgumentOutOfRangeException>(() => Items.RemoveItem(ItemHelper.SCROLL_ITEM_ID, 3, notify: false));
        Assert.Contains($"Tried to remove 3, but {ItemHelper.SCROLL_ITEM_ID} only has 2", error.Message);
        Assert.Throws<ArgumentOutOfRangeException>(() => Items.RemoveItem(ItemHelper.SCROLL_ITEM_ID, -1, notify: false));
        Items.AddItem(ItemHelper.SCROLL_ITEM_ID, double.NaN, notify: false);
        Assert.Equal((2, 0), (Items.GetItemCount(ItemHelper.SCROLL_ITEM_ID), Items.GetItemCount(ItemHelper.SCROLL_ITEM_ID, 2, 0)));

        // This leaves 0.5, and a remainder that small is expected to take its stack with it.
        Items.RemoveItem(ItemHelper.SCROLL_ITEM_ID, 1.5, notify: false);
        Assert.DoesNotContain(Items.PlayerStackableItems, stack => stack.Item.ItemId == ItemHelper.SCROLL_ITEM_ID);
    }

    [Fact]
    public void An_unknown_item_does_not_stop_a_reward()
    {
        int[] rewards = [ItemHelper.GOLD_ITEM_ID, Sword, 123, ItemHelper.SCROLL_ITEM_ID];
        // The unknown id 123 stands before the scroll, so the scroll's count proves that the rest
        // is still handed out.
        Items.AddItemStacks(rewards.Select(id => ItemHelper.CreateItemStack(id, 2)), notify: true);

        Assert.Equal([2, 2, 0, 2], rewards.Select(id => Items.GetItemCount(id)));
    }

    [Theory]
    [InlineData(0, 1, 1, 20)]
    [InlineData(0, 2, 5, 60)]
    [InlineData(5, 6, 21, 120)]
    [InlineData(0, 3, 13, 120)]
    public void Upgrades_cost_parts_and_time(int from, int to, int parts, int seconds)
    {
        var item = ItemHelper.CreateOwnedItem(Sword, 1, from);
        // The times fit 20 seconds multiplied by each level reached: 0 to 3 takes 20 + 40 + 60 =
        // 120, and 5 to 6 takes 6 * 20 = 120.
        Assert.Equal((parts, seconds), (ItemHelper.GetUpgradeRequiredItems(item, to).Single().Count, ItemHelper.GetUpgradeTimeSeconds(item, to)));

        Items.AddItem(ItemHelper.ITEM_PARTS_ITEM_ID, parts, notify: false);
        Assert.Equal(to, ItemHelper.GetMaxAffordableUpgradeLevel(item));
    }

    [Fact]
    public void Breakthroughs_bring_new_kinds_of_equipment()
    {
        Assert.Equal([EquipmentType.WeaponMelee1H, EquipmentType.Shield, EquipmentType.WeaponBow], ItemHelper.GetEquipmentTypesCurrentlyUsable(-1));
        Assert.Equal([EquipmentType.Feet], ItemHelper.GetArmorTypesCurrentlyUsable());
        Assert.Equal(10, ItemHelper.GetEquipmentTypesCurrentlyUsable(12).Count);
    }

    private static IEnumerable<int> Ids() => Items.PlayerItems.Select(item => item.Id);

    [Fact]
    public void Developers_fill_the_bag_with_what_they_need()
    {
        Items.AddAllEquipmentItemsTest<RuneItem>(Rarity.Epic);
        Assert.Equal(
            Items.ItemIndex.Values.Where(item => item is RuneItem { Rarity: Rarity.Epic }).Select(item => item.Id),
            Items.PlayerItems.Select(item => item.ItemId));

        Items.AddRandomAccessoryTest();
        Items.AddRandomNeckTest();
        Items.AddRandomOrbTest();
        Items.AddRandomEquipmentTest();
        List<ItemBase> added = [.. Items.PlayerItems.TakeLast(5).Select(item => ItemHelper.GetItemBase(item)!)];
        // Four calls leave five items, since the equipment at the end is followed by a rune.
        Assert.True(
            added is [EquipmentItem { EquipmentType: EquipmentType.Accessory }, EquipmentItem { EquipmentType: EquipmentType.Neck }, MasteryOrbBase, EquipmentItem, RuneItem]);
        var kinds = Items.PlayerStackableItems.Count;
        Items.AddRandomBuffItemTest();
        Items.AddRandomLootBoxItemTest();
        Assert.Equal(kinds + 2, Items.PlayerStackableItems.Count);
    }
}
