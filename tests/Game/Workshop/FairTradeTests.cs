/*
 * Lets a player with a seeded random source do a thousand things per case and checks the books
 * after each. GiveThings fills the purse and the stock at the start of an evening, then Do picks
 * one action at a time: production, exchange, conversion, trade, locking, a restart or the passing
 * of time. Wealth, Blueprints, Made and Given are computed from the managers at each read, while
 * bought is kept by Buy, since purchases are the one source that has to be added by hand. At the
 * end the statistics must show that the actions really took place.
 */
namespace Vellumbra.Tests.Workshop;

/// <summary>Whatever a player does with his things, in whatever order, he gets no richer by it and loses nothing that he did not give.</summary>
public class FairTradeTests : ScreenFixture
{
    private static readonly int[] Money = [ItemHelper.GOLD_ITEM_ID, ItemHelper.GEMS_ITEM_ID, ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID];

    /// <summary>
    /// What the shop has delivered so far in this case; the checks add it to what the player may
    /// own. xUnit creates a new instance per seed, so it starts at zero.
    /// </summary>
    private (double Items, double Blueprints, int Times) bought;

    private static ShopManager Shop => ShopManager.Instance;

    private static CurrencyManager Purse => CurrencyManager.Instance;

    private static IEnumerable<ProductionRecord> Orders => Workshops.Workshops.SelectMany(workshop => workshop.WorkQueue);

    /// <summary>In gems: what money, fragments and blueprints bring at best, also those that went into orders.</summary>
    private static double Wealth =>
        Money.Sum(item => PriceOf(ItemHelper.CreateItemStack(item, Items.GetItemCount(item), 1, 0)))
        + Workshops.BlueprintStacks.Sum(stack => stack.Count * PriceOf(stack.BlueprintId))
        + Orders.OfType<BlueprintProductionRecord>().Sum(order => (order.NumberToProduce - order.NumberProduced)
            * (CraftingHelper.GetBlueprint(order).RequiredItems.Sum(PriceOf) + (IsFromCopies(order) ? PriceOf(order.BlueprintId) : 0)));

    /// <summary>
    /// Only items made from blueprint copies are counted here; combined materials have a statistic
    /// of their own.
    /// </summary>
    private static double Made => GameStats.AllTimeStatistics[PlayerStatistic.ItemsCrafted];

    private static double Given => GameStats.AllTimeStatistics[PlayerStatistic.ItemsExchanged];

    /// <summary>
    /// Copies in open orders still count, one for each unit not yet made. Finishing a unit moves
    /// one from here to Made, so the sum of both stays the same.
    /// </summary>
    private static double Blueprints =>
        Workshops.BlueprintStacks.Sum(stack => stack.Count)
        + Orders.OfType<BlueprintProductionRecord>().Where(IsFromCopies).Sum(order => order.NumberToProduce - order.NumberProduced);

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    [InlineData(9)]
    [InlineData(10)]
    public void Nobody_gets_rich_in_circles(int seed)
    {
        // The shop sells gems to him.
        Player.CaptainLevel = 14;
        // The same seed gives the same choices, so a failing case can be repeated.
        var chance = new Random(seed);
        for (var evening = 0; evening < 20; evening++)
        {
            GiveThings(chance);
            // Takes out what was made, given and bought before, so that later totals can be added
            // back. With 50 items, 12 made, 20 given and 3 bought the base is 55; one more made
            // gives 55 + 13 - 20 + 3 = 51.
            var (items, blueprints, wealth) = (Items.PlayerItems.Count - Made + Given - bought.Items, Blueprints + Made - bought.Blueprints, Wealth);
            for (var step = 0; step < 50; step++)
            {
                Do(chance);
                // Compared with the step before and not with the start of the evening, so a gain
                // cannot hide behind an earlier loss. The 0.001 allows for rounding in the sums.
                Assert.InRange(Wealth, 0, wealth + 0.001);
                wealth = Wealth;
                Assert.Equal(items + Made - Given + bought.Items, Items.PlayerItems.Count);
                // Only an upper limit, because exchanging blueprints takes copies away without
                // making anything.
                Assert.InRange(Blueprints + Made, 0, blueprints + bought.Blueprints);
                Assert.DoesNotContain(Items.PlayerStackableItems, stack => stack.Count < 1);
                Assert.True(Purse.GetCurrencyAmount(CurrencyType.Gold) >= 0 && Purse.GetCurrencyAmount(CurrencyType.Crystal) >= 0);
                // The first argument is the larger set: whatever the hero wears must still be in
                // the player's possession.
                Assert.Subset(Items.PlayerItems.ToHashSet(), FirstHero.EquippedItems.Values.ToHashSet());
            }
        }

        // It has tried everything.
        Assert.All(
            new[] { PlayerStatistic.ItemsCrafted, PlayerStatistic.ItemsExchanged, PlayerStatistic.ItemsCombined, PlayerStatistic.ItemLevelsUpgraded },
            statistic => Assert.InRange(GameStats.AllTimeStatistics[statistic], 20, double.MaxValue));
        // Without these lower limits the test would also pass if all actions were refused.
        Assert.InRange(bought.Times, 20, int.MaxValue);
    }

    private static bool IsFromCopies(BlueprintProductionRecord order) => !Workshops.GetBlueprint(order.BlueprintId).IsCombineBlueprint;

    /// <summary>
    /// Asked for a single copy, since rounding makes that the dearest way to sell: one epic copy
    /// brings 46, two together 91.
    /// </summary>
    private static double PriceOf(int blueprintId) => Workshops.GetExchangeReward(new() { BlueprintId = blueprintId, Count = 1 }).Single().Count;

    /// <summary>
    /// The switch binds more tightly than the multiplication, so it yields the price of one piece,
    /// which is then multiplied by the count. Things without a price here are worth 0.
    /// </summary>
    private static double PriceOf(ClientItemStack stack) => stack.Count * stack.Item.ItemId switch
    {
        ItemHelper.GEMS_ITEM_ID => 1,
        ItemHelper.GOLD_ITEM_ID => Math.Max(
            GameStats.Configuration.ConversionGemAmount / LootManager.Instance.GetOfflineGoldPerMinute(),
            Shop.TradeItemDefinitions.Single(offer => offer.Id == ShopManager.GEM_TRADE_SHOP_ITEM_ID).GetItems[0].Count / LootManager.Instance.BaseOfflineGoldRate),

        // 500 buy a rare blueprint, and that brings 21 gems.
        ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID => 21.0 / 500,
        _ => 0,
    };

    /// <summary>
    /// The list must not be empty: Next(0) gives 0 and the access would throw. Callers check the
    /// count first where a list can run out.
    /// </summary>
    private static T Any<T>(Random chance, IReadOnlyList<T> list) => list[chance.Next(list.Count)];

    private static void GiveThings(Random chance)
    {
        // Gems and gold are set and not added, so each evening begins with the same purse, while
        // tokens, items and copies pile up.
        Purse.SetCurrencyAmount(CurrencyType.Crystal, 3000);
        Purse.SetCurrencyAmount(CurrencyType.Gold, 100_000_000);
        Items.AddItem(ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, 2000, notify: false);
        Items.AddItem(ItemHelper.PVP_SHOP_TOKEN_ITEM_ID, 500, notify: false);
        for (var i = 0; i < 40; i++)
        {
            var blueprint = Any(chance, Workshops.Blueprints);
            if (!blueprint.IsCombineBlueprint)
            {
                // Between 1 and 8 copies meet materials for four crafts, so sometimes the copies
                // run out first and sometimes the materials.
                Workshops.AddBlueprint(blueprint.Id, chance.Next(1, 9), notify: false);
                Items.AddItemStacks(CraftingHelper.GetRequiredItems(blueprint, 4), notify: false);
                Items.AddItemStacks(CraftingHelper.GetProducedItems(blueprint, 1, 1), notify: false);
            }
        }
    }

    private void Do(Random chance)
    {
        var workshop = Any(chance, Workshops.Workshops);
        // A case whose condition fails goes on to default, as do 12 and 13, so time passes
        // instead.
        switch (chance.Next(14))
        {
            case 0:
                // The count runs from -1 to 19, which includes orders that make no sense and must
                // be refused without a loss.
                Workshops.StartProduction(workshop, Any(chance, Workshops.CombineBlueprints.ToList()), chance.Next(-1, 20));
                break;
            case 1 when Workshops.BlueprintStacks.Count > 0:
                Workshops.StartProduction(workshop, CraftingHelper.GetBlueprint(Any(chance, Workshops.BlueprintStacks)), chance.Next(1, 4));
                break;
            case 2 when Items.PlayerItems.Count > 0:
                Workshops.StartProduction(workshop, Any(chance, Items.PlayerItems), chance.Next(0, 9));
                break;
            case 3 when workshop.WorkQueue.Count > 0:
                Workshops.CancelProduction(workshop, Any(chance, workshop.WorkQueue));
                break;
            case 4 when workshop.WorkQueue.Count > 0:
                Workshops.CompleteProductionNow(workshop, workshop.WorkQueue[0]);
                break;
            case 5:
                ExchangeItemPopupScript.Instance.ShowEquipmentOnly();
                Exchange(chance, ExchangeItemPopupScript.Instance.ExchangePanelScript);
                break;
            case 6:
                ExchangeBlueprintsPopup.Instance.Show();
                Exchange(chance, ExchangeBlueprintsPopup.Instance.Object.GetBelow<BlueprintExchangePanel>()!);
                break;
            // The condition itself does the conversion, one way or the other. If it is refused,
            // default runs.
            case 7 when chance.Next(2) == 0 ? Purse.TryConvertGoldToGems() : Purse.TryConvertGemsToGold():
                break;
            case 8 when Items.PlayerItems.Count > 0:
                Items.SetItemLocked(Any(chance, Items.PlayerItems), chance.Next(2) == 0);
                // Written straight into the slot whatever kind of item it is, so the later steps
                // meet a worn item that they must not take.
                FirstHero.EquippedItems[EquipmentSlot.Head] = Any(chance, Items.PlayerItems);
                break;
            // Once in 280 steps on average, so a run of a thousand restarts a few times.
            case 9 when chance.Next(20) == 0:
                Purse.ResetConversionMultipliers();
                Restart();
                break;
            case 10 or 11:
                Buy(chance);
                break;
            default:
                // Up to 599 minutes, which may finish several orders or begin a new day.
                Clock.Now += TimeSpan.FromMinutes(chance.Next(600));
                Workshops.ProcessWorkQueues();
                break;
        }
    }

    private void Buy(Random chance)
    {
        // Has to come before the count of purchases is read, as that count is per day.
        Shop.RestockIfNewDay();
        List<TradeShopItem> offers = [.. Shop.GetAllGemItems(), .. Shop.BlueprintShopItems, .. Shop.PvpItemDefinitions, .. Shop.ChestItemDefinitions];
        var offer = Any(chance, offers.FindAll(one => one.IsForSale));
        var (isBlueprint, before) = (Shop.BlueprintShopItems.Contains(offer), LootManager.Instance.GetShopItemPurchasesToday(offer.Id));
        // Asks for 1 up to the number left, or 1 to 9 where the offer has no limit.
        Shop.PurchaseShopItem(offer, chance.Next(offer.PurchasesLeft ?? 9) + 1, isBlueprint);
        if (YesNoDialog.Instance.IsOpen)
        {
            YesNoDialog.Instance.YesClicked();
        }

        // The difference shows what really went through; a refused purchase gives 0 and leaves
        // bought as it was.
        var times = LootManager.Instance.GetShopItemPurchasesToday(offer.Id) - before;
        var single = isBlueprint ? 0 : offer.GetItems.Where(stack => ItemHelper.IsEquipmentOrRune(stack.Item)).Sum(stack => stack.Count);
        // An offer with two swords bought three times adds 6 items. A blueprint offer adds one
        // copy per purchase and no items.
        bought = (bought.Items + (times * single), bought.Blueprints + (isBlueprint ? times : 0), bought.Times + times);
    }

    /// <summary>Puts some boxes in, takes some out again, and now and then means it.</summary>
    private static void Exchange<T>(Random chance, ExchangePanel<T> panel) where T : notnull
    {
        for (var i = chance.Next(9); i > 0; i--)
        {
            // One click in four goes to the chosen boxes and takes one out again.
            var grid = chance.Next(4) == 0 ? panel.ItemsToExchangeGrid : panel.AvailableItemsGrid;
            if (grid.Object.Children.Count > 0)
            {
                Any(chance, grid.Object.Children).Get<ItemDisplayBoxScript>()!.Click();
            }
        }

        // Confirmed even with nothing chosen, so the question is answered only if it is open.
        panel.ConfirmExchange();
        if (YesNoDialog.Instance.IsOpen)
        {
            YesNoDialog.Instance.YesClicked();
        }
    }
}
