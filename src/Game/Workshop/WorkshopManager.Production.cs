namespace Vellumbra.Workshop;

/// <summary>The work itself. It goes by the server's clock, so that it goes on while the game is closed.</summary>
public partial class WorkshopManager
{
    private const int QueueCapacity = 6;

    /// <summary>An order came, went or was finished. Raised several times when much is done at once.</summary>
    public event Action? WorkshopsChanged;

    /// <summary>Takes the price and queues the units. Does nothing if copies or materials are too few.</summary>
    public void StartProduction(WorkshopRecord workshop, BlueprintRecord blueprint, int count)
    {
        if (count < 1 || count > CraftingHelper.GetMaxCraftCount(blueprint) || !HasRoom(workshop))
        {
            return;
        }

        AnalyticsEvents.CustomEvent("Workshop_StartProduction", new() { ["Type"] = KindOf(blueprint) }, new() { ["BlueprintId"] = blueprint.Id });
        CraftingHelper.ConsumeRequiredItems(blueprint, count);
        Queue(workshop, new BlueprintProductionRecord
        {
            BlueprintId = blueprint.Id,
            BaseItemLevel = blueprint.IsCombineBlueprint ? 1 : CraftingHelper.GetBlueprintItemLevel(),
            NumberToProduce = count,
        });
    }

    /// <summary>Takes the parts and queues the levels. Does nothing if that can't be paid or the item is in a workshop already.</summary>
    public void StartProduction(WorkshopRecord workshop, OwnedItem item, int targetLevel)
    {
        if (targetLevel <= item.ItemUpgradeLevel || targetLevel > ItemHelper.GetMaxUpgradeLevel(item)
            || IsBeingUpgraded(item) || !ItemHelper.HasUpgradeRequiredItems(item, targetLevel) || !HasRoom(workshop))
        {
            return;
        }

        AnalyticsEvents.CustomEvent(
            "Workshop_StartProduction", new() { ["Type"] = "UpgradableItem" }, new() { ["ItemId"] = item.ItemId, ["ItemBaseLevel"] = item.ItemBaseLevel });
        ItemHelper.ConsumeUpgradeRequiredItems(item, targetLevel);
        Queue(workshop, new ItemUpgradeProductionRecord { UpgradableItemId = item.Id, NumberToProduce = targetLevel - item.ItemUpgradeLevel });
    }

    /// <summary>How long a unit takes: the present one at 0, those before it below, those after it above.</summary>
    public TimeSpan GetProductionTime(ProductionRecord order, int index) => TimeSpan.FromSeconds(order switch
    {
        BlueprintProductionRecord made => CraftingHelper.GetBlueprint(made).ProductionTimeFactor,
        ItemUpgradeProductionRecord raised => ItemHelper.GetSecondsToNextUpgrade(GetUpgradedItem(raised).ItemUpgradeLevel + index),
        _ => throw Unsupported(),
    });

    public OwnedItem GetUpgradedItem(ItemUpgradeProductionRecord order) =>
        ItemManager.Instance.GetItem(order.UpgradableItemId, ServerManager.GetPlayerId()) ?? throw new InvalidOperationException($"The player has no item {order.UpgradableItemId}.");

    /// <summary>What one unit of the order gives, first what it is named after; of an upgrade, the item as it is now.</summary>
    public List<ClientItemStack> GetOutput(ProductionRecord order) => order switch
    {
        BlueprintProductionRecord made => CraftingHelper.GetProducedItems(CraftingHelper.GetBlueprint(made), 1, made.BaseItemLevel),
        ItemUpgradeProductionRecord raised => [ItemHelper.ToItemStack(GetUpgradedItem(raised), 1)],
        _ => throw Unsupported(),
    };

    /// <summary>Hands out all that is finished by now.</summary>
    public void ProcessWorkQueues()
    {
        foreach (var workshop in Workshops.ToList())
        {
            while (workshop.WorkQueue.Count > 0 && FinishOrder(workshop, workshop.WorkQueue[0]))
            {
            }
        }
    }

    /// <summary>Gives back the price of what is not made yet.</summary>
    public void CancelProduction(WorkshopRecord workshop, ProductionRecord order)
    {
        if (!workshop.WorkQueue.Contains(order))
        {
            return;
        }

        var left = order.NumberToProduce - order.NumberProduced;
        switch (order)
        {
            case BlueprintProductionRecord made:
                var blueprint = CraftingHelper.GetBlueprint(made);
                AnalyticsEvents.CustomEvent("Workshop_CancelProduction", new() { ["Type"] = KindOf(blueprint) }, new() { ["BlueprintId"] = blueprint.Id });
                CraftingHelper.RefundRequiredItems(blueprint, left);
                break;
            case ItemUpgradeProductionRecord raised:
                var item = GetUpgradedItem(raised);
                AnalyticsEvents.CustomEvent("Workshop_CancelProduction", new() { ["Type"] = "UpgradableItem" });
                ItemHelper.RefundUpgradeRequiredItems(item, item.ItemUpgradeLevel + left);
                break;
            default:
                throw Unsupported();
        }

        RemoveItem(workshop, order, ServerManager.Instance.GetServerNow());
    }

    /// <summary>Finishes an order at once, for gems.</summary>
    public void CompleteProductionNow(WorkshopRecord workshop, ProductionRecord order)
    {
        if (!workshop.WorkQueue.Contains(order))
        {
            return;
        }

        if (!CurrencyManager.Instance.TrySpend(CurrencyType.Crystal, WorkshopCalculator.GetCompleteNowCost(order)))
        {
            OkayDialog.Instance.Show("Not enough gems.");
            return;
        }

        CompleteProduction(order, order.NumberToProduce - order.NumberProduced, workshop.Id);
        RemoveItem(workshop, order, ServerManager.Instance.GetServerNow());
    }

    private static string KindOf(BlueprintRecord blueprint) => blueprint.IsCombineBlueprint ? "CombineBlueprint" : "Blueprint";

    private static NotSupportedException Unsupported() => new("Production Item type is not supported.");

    private static bool HasRoom(WorkshopRecord workshop)
    {
        if (workshop.WorkQueue.Count < QueueCapacity)
        {
            return true;
        }

        OkayDialog.Instance.Show("Too many items already in the queue. Use a different workshop or wait for items to finish before queueing more.");
        return false;
    }

    private IEnumerator<Wait> ProductionTimer()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            ProcessWorkQueues();
        }
    }

    private void Queue(WorkshopRecord workshop, ProductionRecord order)
    {
        order.LastItemStartTimeUTC = ServerManager.Instance.GetServerNow() + WorkshopCalculator.GetTotalTimeRemaining(workshop);
        workshop.WorkQueue.Add(order);
        Strike();
        KeepWorkshops();
    }

    /// <summary>Hands out the finished units of the order in production. An order that can't be carried out is dropped, and the others go on.</summary>
    /// <returns>Whether the next order has its turn.</returns>
    private bool FinishOrder(WorkshopRecord workshop, ProductionRecord order)
    {
        var now = ServerManager.Instance.GetServerNow();
        try
        {
            var units = TakeFinishedUnits(order, now);
            var isDone = order.NumberProduced >= order.NumberToProduce;
            if (isDone)
            {
                RemoveItem(workshop, order, order.LastItemStartTimeUTC);
            }

            if (units > 0)
            {
                CompleteProduction(order, units, workshop.Id);
                KeepWorkshops();
            }

            return isDone;
        }
        catch (Exception e)
        {
            Log.Error($"Workshop {workshop.Id} dropped an order: {e.Message}");
            RemoveItem(workshop, order, now);
            return true;
        }
    }

    private int TakeFinishedUnits(ProductionRecord order, DateTime now)
    {
        if (order.LastItemStartTimeUTC > now)
        {
            // The clock was set back. Waiting for the old time could take for ever.
            order.LastItemStartTimeUTC = now;
        }

        var units = 0;
        while (order.NumberProduced < order.NumberToProduce && order.LastItemStartTimeUTC + GetProductionTime(order, units) <= now)
        {
            order.LastItemStartTimeUTC += GetProductionTime(order, units);
            order.NumberProduced++;
            units++;
        }

        return units;
    }

    private void RemoveItem(WorkshopRecord workshop, ProductionRecord order, DateTime nextStart)
    {
        if (workshop.WorkQueue.IndexOf(order) == 0 && workshop.WorkQueue.Count > 1)
        {
            workshop.WorkQueue[1].LastItemStartTimeUTC = nextStart;
        }

        workshop.WorkQueue.Remove(order);
        KeepWorkshops();
    }

    /// <summary>Gives the player so many units of the order.</summary>
    private void CompleteProduction(ProductionRecord order, int count, int workshopId)
    {
        switch (order)
        {
            case BlueprintProductionRecord made:
                var blueprint = CraftingHelper.GetBlueprint(made);
                foreach (var stack in CraftingHelper.GetProducedItems(blueprint, count, made.BaseItemLevel))
                {
                    ItemManager.Instance.AddItem(stack.Item, stack.Count, notify: true);
                    var product = ItemHelper.GetItemBase(stack.Item)!;
                    Tell($"Workshop {workshopId} has completed crafting {stack.Count:N0} x {UiUtils.ColorizeText(product.Name, product.Rarity)}");
                }

                GameStats.IncrementStatistic(blueprint.IsCombineBlueprint ? PlayerStatistic.ItemsCombined : PlayerStatistic.ItemsCrafted, count);
                break;
            case ItemUpgradeProductionRecord raised:
                var item = GetUpgradedItem(raised);
                item.ItemUpgradeLevel += count;

                // A rune strengthens others than its owner. The battle that may be running keeps its spells.
                HeroManager.Instance.Heroes.ForEach(hero => hero.RecalculateStats());
                ItemManager.Instance.NotifyItemsChanged();
                HeroManager.Instance.NotifyHeroesChanged();
                GameStats.IncrementStatistic(PlayerStatistic.ItemLevelsUpgraded, count);
                Tell($"Workshop {workshopId} has upgraded {ItemHelper.GetItemBase(item)?.Name} by {count} level(s)");
                break;
            default:
                throw Unsupported();
        }
    }

    private void Tell(string news)
    {
        Strike();
        if (GameSettings.Instance.WorkshopItemCompletePopupsEnabled != false)
        {
            Engine.One<TransientNotifcationPopup>()?.Show(news, 4);
        }
    }

    /// <summary>The anvil is heard only by those who look at it.</summary>
    private void Strike()
    {
        if (Engine.One<CraftingPanelScript>() is { IsOpen: true })
        {
            SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, "anvil");
        }
    }

    private void KeepWorkshops()
    {
        SaveTimer.Ask();
        WorkshopsChanged?.Invoke();
    }
}
