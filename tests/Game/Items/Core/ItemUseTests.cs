/*
 * Checks what using an item costs and when it is refused: drinking potions, lending one item's
 * look to another, and exchanging equipment for parts. The tests fill the bag, act on it through
 * the item manager, and compare the amounts and items left.
 */
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.Items.Core;

public class ItemUseTests : LevelFixture
{
    [Fact]
    public void Potions_work_where_there_are_battles_to_come()
    {
        var potion = Items.ItemIndex.Values.OfType<BuffItem>().First();
        Items.AddItem(potion.Id, 5, notify: false);
        // No zone has been entered yet here, and 6 exceeds the 5 in stock below, so both uses must
        // leave the stack untouched.
        Items.UseItem(potion.Id, 2, 1, 0);
        Stages.EnterZone(Worlds[0], Worlds[0].ZoneDefinitions[0], null, ZoneMode.Normal, autoConquest: false);
        Items.UseItem(potion.Id, 6, 1, 0);
        Assert.Equal(5, Items.GetItemCount(potion.Id));

        Items.UseItem(potion.Id, 2.5, 1, 0);
        Assert.Equal(2.5, Items.GetItemCount(potion.Id));
        Assert.Equal(potion.BonusDuration * 2, Assert.Single(Stages.CurrentZoneProgress!.BonusEffects).Duration);
    }

    [Fact]
    public void A_look_costs_a_token()
    {
        Items.AddItem(Sword, 3, notify: false);
        var (target, look) = (Items.PlayerItems[0], Items.PlayerItems[1]);
        Items.ApplyTransmog(target, look);
        Assert.Equal(0, target.TransmogItemId);

        Items.AddItem(ItemHelper.TRANSMOG_ITEM_ID, 2, notify: false);
        Items.ApplyTransmog(target, look);
        // The target already wears a look when it is offered as one itself; this is refused, and
        // the second token stays.
        Items.ApplyTransmog(Items.PlayerItems[2], target);
        Assert.Equal((look.Id, 0, 1), (target.TransmogItemId, Items.PlayerItems[2].TransmogItemId, (int)Items.GetItemCount(ItemHelper.TRANSMOG_ITEM_ID)));

        Items.ClearTransmog(target);
        Assert.True(ItemHelper.CanTransmog(target));
    }

    [Fact]
    public void Anothers_item_is_not_ones_own_because_of_its_number()
    {
        Items.AddItem(Sword, 1, notify: false);
        var theirs = ItemHelper.CloneOwnedItem(Items.PlayerItems[0]);
        Assert.True(ItemHelper.CanTransmog(theirs));

        theirs.PlayerId = "them";
        Assert.False(ItemHelper.CanTransmog(theirs));
    }

    [Fact]
    public void An_exchange_takes_this_very_item_and_returns_a_quarter()
    {
        Items.AddItem(Sword, 2, 1, 3, notify: false);
        var (kept, given) = (Items.PlayerItems[0], Items.PlayerItems[1]);
        var parts = CraftingHelper.GetExchangeYield(Items.ItemIndex[Sword]).Single(stack => stack.Item.ItemId == ItemHelper.ITEM_PARTS_ITEM_ID).Count;
        // The second round offers an item that is already gone and must neither take its twin nor
        // pay again.
        for (var i = 0; i < 2; i++)
        {
            Items.ExchangeItem(given, null);
            YesNoDialog.Instance.YesClicked();
        }

        Assert.Equal([kept], Items.PlayerItems);
        // 13 is what upgrading from 0 to 3 costs in parts; a quarter of that and of the base yield
        // comes back.
        Assert.Equal((parts + 13) / 4, Items.GetItemCount(ItemHelper.ITEM_PARTS_ITEM_ID));
    }
}
