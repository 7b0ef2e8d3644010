namespace Vellumbra.Workshop;

/// <summary>A workshop with much to do, one that improves an item, and one without work.</summary>
internal abstract class WorkshopSample<T> : ScreenSample<T> where T : Screen<T>
{
    private static WorkshopManager Workshops => WorkshopManager.Instance;

    protected sealed override void Open(T screen)
    {
        foreach (var rarity in Enum.GetValues<Rarity>().SkipLast(1))
        {
            Workshops.AddBlueprint(CraftingHelper.GetRandomEquipmentBlueprint(rarity).Id, 12, notify: false);
            Workshops.AddBlueprint(CraftingHelper.GetRandomRuneBlueprint(rarity).Id, 3, notify: false);
        }

        Workshops.AddNewWorkshop();
        Workshops.AddNewWorkshop();
        ItemManager.Instance.AddItem(ItemHelper.ITEM_PARTS_ITEM_ID, 1_000_000, notify: false);
        foreach (var stack in CraftingHelper.OrderByRarity(Workshops.BlueprintStacks).Take(4).ToList())
        {
            var blueprint = CraftingHelper.GetBlueprint(stack);
            ItemManager.Instance.AddItemStacks(CraftingHelper.GetRequiredItems(blueprint, 6), notify: false);
            Workshops.StartProduction(Workshops.Workshops[0], blueprint, 3);
        }

        Workshops.StartProduction(Workshops.Workshops[1], ItemManager.Instance.GetEquipmentItems(true)[0], 42);
        foreach (var workshop in Workshops.Workshops.Where(workshop => workshop.WorkQueue.Count > 0))
        {
            workshop.WorkQueue[0].LastItemStartTimeUTC -= 2.4 * Workshops.GetProductionTime(workshop.WorkQueue[0], 0);
        }

        Workshops.ProcessWorkQueues();
        Show(screen);
    }

    protected abstract void Show(T screen);
}

internal sealed class WorkshopsSample : WorkshopSample<CraftingPanelScript>
{
    protected override void Show(CraftingPanelScript screen) => UIUpdater.Instance.OnTabChanged(screen.Object, state: true);
}

internal sealed class WorkshopPopupSample : WorkshopSample<WorkshopPopupScript>
{
    protected override void Show(WorkshopPopupScript screen) => screen.Show(WorkshopManager.Instance.Workshops[0]);
}

internal sealed class BlueprintSelectSample : WorkshopSample<BlueprintSelectPopupScript>
{
    protected override void Show(BlueprintSelectPopupScript screen)
    {
        screen.Show(WorkshopManager.Instance.Workshops[0]);
        screen.BlueprintSelectGrid.Object.Children[0].Get<ItemDisplayBoxScript>()!.Click();
        screen.BuildMax();
    }
}

internal sealed class ExchangeSample : WorkshopSample<ExchangeItemPopupScript>
{
    protected override void Show(ExchangeItemPopupScript screen)
    {
        screen.ShowEquipmentOnly();
        for (var i = 0; i < 8; i++)
        {
            screen.ExchangePanelScript.AvailableItemsGrid.Object.Children[i].Get<ItemDisplayBoxScript>()!.Click();
        }
    }
}

internal sealed class BlueprintExchangeSample : WorkshopSample<ExchangeBlueprintsPopup>
{
    protected override void Show(ExchangeBlueprintsPopup screen)
    {
        screen.Show();
        screen.Object.GetBelow<BlueprintExchangePanel>()!.AvailableItemsGrid.Object.Children[2].Get<ItemDisplayBoxScript>()!.Click();
    }
}
