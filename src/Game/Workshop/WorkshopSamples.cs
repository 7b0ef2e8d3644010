/*
 * Fills the running game with sample work and then opens one screen on it. The base class adds
 * blueprints, workshops and materials, queues orders, moves their start back in time and hands out
 * what is finished, all before it calls show. The derived classes only say how their screen is
 * opened and what is clicked on it.
 */
namespace Vellumbra.Workshop;

/// <summary>A workshop with much to do, one that improves an item, and one without work.</summary>
internal abstract class WorkshopSample<T>(Action<T> show) : ScreenSample<T>(screen =>
{
    var works = WorkshopManager.Instance;
    foreach (var rarity in Enum.GetValues<Rarity>().SkipLast(1))
    {
        works.AddBlueprint(CraftingHelper.GetRandomEquipmentBlueprint(rarity).Id, 12, notify: false);
        works.AddBlueprint(CraftingHelper.GetRandomRuneBlueprint(rarity).Id, 3, notify: false);
    }

    /// <summary>
    /// SetState leaves at least one workshop, so there are now three or more: the first two get
    /// orders below.
    /// </summary>
    works.AddNewWorkshop();
    works.AddNewWorkshop();
    ItemManager.Instance.AddItem(ItemHelper.ITEM_PARTS_ITEM_ID, 1_000_000, notify: false);
    /// <summary>
    /// Copied into a list first, since starting an order may use up copies and so change the stacks
    /// under the loop.
    /// </summary>
    foreach (var stack in CraftingHelper.OrderByRarity(works.BlueprintStacks).Take(4).ToList())
    {
        var blueprint = CraftingHelper.GetBlueprint(stack);
        // Materials for 6 units cover the 3 ordered; with too few, StartProduction would return
        // without queueing.
        ItemManager.Instance.AddItemStacks(CraftingHelper.GetRequiredItems(blueprint, 6), notify: false);
        works.StartProduction(works.Workshops[0], blueprint, 3);
    }

    works.StartProduction(works.Workshops[1], ItemManager.Instance.GetEquipmentItems(true)[0], 42);
    foreach (var workshop in works.Workshops.Where(workshop => workshop.WorkQueue.Count > 0))
    {
        // Puts the work in the middle of a unit. With units of 100 seconds the start moves back
        // 240: two of the three are finished and the third is 40 seconds in. An upgrade may get
        // elsewhere, as each level has its own time.
        workshop.WorkQueue[0].LastItemStartTimeUTC -= 2.4 * works.GetProductionTime(workshop.WorkQueue[0], 0);
    }

    works.ProcessWorkQueues();
    show(screen);
}) where T : Screen<T>;

internal sealed class WorkshopsSample() : WorkshopSample<CraftingPanelScript>(screen => UIUpdater.Instance.OnTabChanged(screen.Object, state: true));

internal sealed class WorkshopPopupSample() : WorkshopSample<WorkshopPopupScript>(screen => screen.Show(WorkshopManager.Instance.Workshops[0]));

internal sealed class BlueprintSelectSample() : WorkshopSample<BlueprintSelectPopupScript>(screen =>
{
    screen.Show(WorkshopManager.Instance.Workshops[0]);
    screen.BlueprintSelectGrid.Object.Children[0].Get<ItemDisplayBoxScript>()!.Click();
    screen.BuildMax();
});

internal sealed class ExchangeSample() : WorkshopSample<ExchangeItemPopupScript>(screen =>
{
    screen.ShowEquipmentOnly();
    /// <summary>
    /// Needs at least eight items in the grid, which the steps above must have supplied.
    /// </summary>
    for (var i = 0; i < 8; i++)
    {
        screen.ExchangePanelScript.AvailableItemsGrid.Object.Children[i].Get<ItemDisplayBoxScript>()!.Click();
    }
});

internal sealed class BlueprintExchangeSample() : WorkshopSample<ExchangeBlueprintsPopup>(screen =>
{
    screen.Show();
    screen.Object.GetBelow<BlueprintExchangePanel>()!.AvailableItemsGrid.Object.Children[2].Get<ItemDisplayBoxScript>()!.Click();
});
