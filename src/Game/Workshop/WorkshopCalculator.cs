namespace Vellumbra.Workshop;

/// <summary>What workshops cost and how long their work takes.</summary>
public static class WorkshopCalculator
{
    /// <summary>In gems.</summary>
    public static ClientItemStack GetNewWorkshopCost()
    {
        var rules = GameStats.Configuration;
        var price = Math.Pow(WorkshopManager.Instance.Workshops.Count + 1, rules.NewWorkshopCostPower) * rules.NewWorkshopCostMultiplier;
        return ItemHelper.CreateItemStack(ItemHelper.GEMS_ITEM_ID, price);
    }

    /// <summary>In gems, for each hour that is left.</summary>
    public static int GetCompleteNowCost(ProductionRecord order) =>
        Math.Max(0, (int)Math.Ceiling(GetTotalTimeRemaining(order).TotalHours * GameStats.Configuration.WorkshopCompleteNowCostMultiplier));

    /// <summary>From the first unit to the last.</summary>
    public static TimeSpan GetTotalTime(ProductionRecord order) => GetTime(order, -order.NumberProduced);

    /// <summary>Until the order is done. Of one that waits, the wait counts too.</summary>
    public static TimeSpan GetTotalTimeRemaining(ProductionRecord order) =>
        GetTime(order, 0) - (ServerManager.Instance.GetServerNow() - order.LastItemStartTimeUTC);

    /// <summary>Until the whole queue is done. On the way each waiting order learns when its turn comes.</summary>
    public static TimeSpan GetTotalTimeRemaining(WorkshopRecord workshop)
    {
        var total = TimeSpan.Zero;
        foreach (var order in workshop.WorkQueue)
        {
            if (order != workshop.WorkQueue[0])
            {
                order.LastItemStartTimeUTC = ServerManager.Instance.GetServerNow() + total;
            }

            total = GetTotalTimeRemaining(order);
        }

        return total;
    }

    /// <param name="order">Any order.</param>
    /// <param name="first">The first unit that counts, seen from the present one.</param>
    private static TimeSpan GetTime(ProductionRecord order, int first)
    {
        var time = TimeSpan.Zero;
        for (var unit = first; unit < order.NumberToProduce - order.NumberProduced; unit++)
        {
            time += WorkshopManager.Instance.GetProductionTime(order, unit);
        }

        return time;
    }
}
