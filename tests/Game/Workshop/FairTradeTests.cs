namespace Vellumbra.Tests.Workshop;

/// <summary>Whatever a player does with his things, in whatever order, he gets no richer by it and loses nothing that he did not give.</summary>
public class FairTradeTests : ScreenFixture
{
    private static WorkshopManager Workshops => WorkshopManager.Instance;

    private static CurrencyManager Purse => CurrencyManager.Instance;

    private static IEnumerable<ProductionRecord> Orders => Workshops.Workshops.SelectMany(workshop => workshop.WorkQueue);

    /// <summary>In gems: what gold and blueprints, also those in orders, bring at best.</summary>
    private static double Wealth =>
        Purse.GetCurrencyAmount(CurrencyType.Crystal)
        + (Purse.GetCurrencyAmount(CurrencyType.Gold) / LootManager.Instance.GetOfflineGoldPerMinute() * GameStats.Configuration.ConversionGemAmount)
        + Workshops.BlueprintStacks.Sum(stack => stack.Count * PriceOf(stack.BlueprintId))
        + Orders.OfType<BlueprintProductionRecord>().Where(IsFromCopies).Sum(order => (order.NumberToProduce - order.NumberProduced) * PriceOf(order.BlueprintId));

    private static double Made => GameStats.AllTimeStatistics[PlayerStatistic.ItemsCrafted];

    private static double Given => GameStats.AllTimeStatistics[PlayerStatistic.ItemsExchanged];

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
        var chance = new Random(seed);
        for (var evening = 0; evening < 20; evening++)
        {
            GiveThings(chance);
            var (items, blueprints, wealth) = (Items.PlayerItems.Count - Made + Given, Blueprints + Made, Wealth);
            for (var step = 0; step < 50; step++)
            {
                Do(chance);
                Assert.InRange(Wealth, 0, wealth + 0.001);
                wealth = Wealth;
                Assert.Equal(items + Made - Given, Items.PlayerItems.Count);
                Assert.InRange(Blueprints + Made, 0, blueprints);
                Assert.DoesNotContain(Items.PlayerStackableItems, stack => stack.Count < 1);
                Assert.True(Purse.GetCurrencyAmount(CurrencyType.Gold) >= 0 && Purse.GetCurrencyAmount(CurrencyType.Crystal) >= 0);
                Assert.Subset(Items.PlayerItems.ToHashSet(), FirstHero.EquippedItems.Values.ToHashSet());
            }
        }

        // It has tried everything.
        Assert.All(
            new[] { PlayerStatistic.ItemsCrafted, PlayerStatistic.ItemsExchanged, PlayerStatistic.ItemsCombined, PlayerStatistic.ItemLevelsUpgraded },
            statistic => Assert.InRange(GameStats.AllTimeStatistics[statistic], 20, double.MaxValue));
    }

    private static bool IsFromCopies(BlueprintProductionRecord order) => !Workshops.GetBlueprint(order.BlueprintId).IsCombineBlueprint;

    private static double PriceOf(int blueprintId) => Workshops.GetExchangeReward(new() { BlueprintId = blueprintId, Count = 1 }).Single().Count;

    private static T Any<T>(Random chance, IReadOnlyList<T> list) => list[chance.Next(list.Count)];

    private static void GiveThings(Random chance)
    {
        Purse.SetCurrencyAmount(CurrencyType.Crystal, 3000);
        Purse.SetCurrencyAmount(CurrencyType.Gold, 100_000_000);
        for (var i = 0; i < 40; i++)
        {
            var blueprint = Any(chance, Workshops.Blueprints);
            if (!blueprint.IsCombineBlueprint)
            {
                Workshops.AddBlueprint(blueprint.Id, chance.Next(1, 9), notify: false);
                Items.AddItemStacks(CraftingHelper.GetRequiredItems(blueprint, 4), notify: false);
                Items.AddItemStacks(CraftingHelper.GetProducedItems(blueprint, 1, 1), notify: false);
            }
        }
    }

    private void Do(Random chance)
    {
        var workshop = Any(chance, Workshops.Workshops);
        switch (chance.Next(12))
        {
            case 0:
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
            case 7 when chance.Next(2) == 0 ? Purse.TryConvertGoldToGems() : Purse.TryConvertGemsToGold():
                break;
            case 8 when Items.PlayerItems.Count > 0:
                Items.SetItemLocked(Any(chance, Items.PlayerItems), chance.Next(2) == 0);
                FirstHero.EquippedItems[EquipmentSlot.Head] = Any(chance, Items.PlayerItems);
                break;
            case 9 when chance.Next(20) == 0:
                Purse.ResetConversionMultipliers();
                Restart();
                break;
            default:
                Clock.Now += TimeSpan.FromMinutes(chance.Next(600));
                Workshops.ProcessWorkQueues();
                break;
        }
    }

    /// <summary>Puts some boxes in, takes some out again, and now and then means it.</summary>
    private static void Exchange<T>(Random chance, ExchangePanel<T> panel) where T : notnull
    {
        for (var i = chance.Next(9); i > 0; i--)
        {
            var grid = chance.Next(4) == 0 ? panel.ItemsToExchangeGrid : panel.AvailableItemsGrid;
            if (grid.Object.Children.Count > 0)
            {
                Any(chance, grid.Object.Children).Get<ItemDisplayBoxScript>()!.Click();
            }
        }

        panel.ConfirmExchange();
        if (YesNoDialog.Instance.IsOpen)
        {
            YesNoDialog.Instance.YesClicked();
        }
    }
}
