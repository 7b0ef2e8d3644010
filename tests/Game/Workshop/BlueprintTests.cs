/*
 * Checks what blueprints cost, what level their products have and how copies are kept. The price
 * test runs through all blueprints with one player, so each round has to use up what it added. The
 * other tests work on a few heroes or blueprints, and one of them restarts the game to see that
 * the copies are saved.
 */
namespace Vellumbra.Tests.Workshop;

public class BlueprintTests : PlayerFixture
{
    /// <summary>Some name a material twice: both stacks have to be there.</summary>
    [Fact]
    public void Every_blueprint_takes_exactly_its_price()
    {
        Assert.All(Items.ItemIndex.Values.Where(item => item is EquipmentItem or RuneItem or MasteryOrbBase), item => Assert.Equal(item.Id, CraftingHelper.GetBlueprint(item).Id));
        // Books left in stock would allow more than two crafts and leave a remainder after the
        // price is paid.
        Items.RemoveItem(ItemHelper.SKILL_BOOK_ITEM_ID, Items.GetItemCount(ItemHelper.SKILL_BOOK_ITEM_ID), notify: false);
        Assert.All(Workshops.Blueprints, blueprint =>
        {
            var price = CraftingHelper.GetRequiredItems(blueprint, 2);
            Items.AddItemStacks(price, notify: false);
            Workshops.AddBlueprint(blueprint.Id, 2, notify: false);
            Assert.Equal(2, CraftingHelper.GetMaxCraftCount(blueprint));

            // One piece short of the price for two still pays for one, whatever the amount per
            // craft.
            Items.RemoveItem(price[^1].Item.ItemId, 1, notify: false);
            Assert.Equal((1, false), (CraftingHelper.GetMaxCraftCount(blueprint), CraftingHelper.HasRequiredItems(blueprint, 2)));

            Items.AddItem(price[^1].Item, 1, notify: false);
            CraftingHelper.ConsumeRequiredItems(blueprint, 2);
            Assert.All(price, stack => Assert.Equal(0, ItemHelper.GetOwnedCount(stack.Item)));
        });
    }

    /// <summary>One hero fewer than a formation holds is counted, whether the player has as many or not.</summary>
    [Theory]
    [InlineData(1, 30, 39)]
    [InlineData(12, 20, 26)]
    [InlineData(16, 15, 20)]
    public void Items_are_made_somewhat_above_the_level_of_the_strongest_heroes(int honour, int found, int crafted)
    {
        Player.CaptainLevel = honour;
        foreach (var level in new[] { 10, 20, 30 })
        {
            Heroes.Heroes.Add(HeroFactory.Instance.Build(FirstHero.GetModel()));
            Heroes.Heroes[^1].Level = level;
        }

        // The starting hero can go only now, as its model served for the other three; left in, its
        // level could enter the average.
        Heroes.Heroes.RemoveAt(0);
        // The sum of the strongest is divided by the places counted: 30 / 1, 60 / 3 and 60 / 4,
        // the last with only three heroes present. Crafted levels are 1.3 times that, with 19.5
        // becoming 20.
        Assert.Equal((found, crafted), (CraftingHelper.GetLootBoxItemLevel(), CraftingHelper.GetBlueprintItemLevel()));
        // With -1 as level the product gets the level for blueprint items.
        Assert.Equal(crafted, CraftingHelper.GetProducedItems(Workshops.Blueprints[0], 1, -1).Single().Item.ItemLevel);
    }

    [Fact]
    public void Blueprints_are_held_by_the_copy()
    {
        var told = 0;
        Workshops.BlueprintsChanged += Count;
        var (bow, rune) = (CraftingHelper.GetRandomEquipmentBlueprint(Rarity.Epic), CraftingHelper.GetRandomRuneBlueprint(Rarity.Common));
        Workshops.AddBlueprints([CraftingHelper.CreateBlueprintStack(rune, 1.4), CraftingHelper.CreateBlueprintStack(bow, 3)], notify: true);
        Restart();
        // The restart drops the first subscription, so the handler is added again.
        Workshops.BlueprintsChanged += Count;
        Assert.Equal([bow.Id, rune.Id], CraftingHelper.OrderByRarity(Workshops.BlueprintStacks).Select(stack => stack.BlueprintId));
        Assert.Equal([91, 1], new[] { (bow, 2), (rune, 1) }.Select(one => Workshops.GetExchangeReward(CraftingHelper.CreateBlueprintStack(one.Item1, one.Item2)).Single().Count));

        Workshops.RemoveBlueprint(rune.Id, 0.5, notify: true);
        Workshops.RemoveBlueprint(rune.Id, 1, notify: true);
        // A stack that is gone does not count even when zero copies are asked for. Adding both
        // stacks told once and the two removals together once more, which makes 2.
        Assert.Equal((false, true, false, 2), (Workshops.HasBlueprintStack(rune.Id, 0), Workshops.HasBlueprintStack(bow.Id, 3), Workshops.HasBlueprintStack(bow.Id, 4), told));

        void Count() => told++;
    }
}
