/*
 * Supplies the exchange panel with blueprint ids as kinds and numbers of copies as amounts. The
 * overrides tell it what is in stock, what passes the filter, how rare a kind is and what a
 * selection is worth, then remove the copies and hand out the reward. WorkshopManager works on
 * stacks, so StackOf turns each id and amount back into one.
 */
namespace Vellumbra.Workshop;

/// <summary>Turns blueprints that the player has no use for into gems.</summary>
public sealed class BlueprintExchangePanel : ExchangePanel<int>
{
    /// <summary>
    /// Master copies are left out, so they can't be exchanged. The ordered dictionary keeps the
    /// rarest first; each blueprint id may occur only once among the stacks, as a repeated key
    /// would throw.
    /// </summary>
    protected override IReadOnlyDictionary<int, double> GetStock() =>
        new OrderedDictionary<int, double>(
            CraftingHelper.OrderByRarity(WorkshopManager.Instance.BlueprintStacks.Where(stack => !stack.IsMasterCopy))
                .Select(stack => KeyValuePair.Create(stack.BlueprintId, stack.Count)));

    protected override bool IsOffered(int kind) => FilterButton.ItemFilters.Matches(WorkshopManager.Instance.GetBlueprint(kind));

    protected override Rarity RarityOf(int kind) => ItemHelper.GetItemBase(WorkshopManager.Instance.GetBlueprint(kind).ProducedItems[0].Item)!.Rarity;

    protected override void Show(ItemDisplayBoxScript box, int kind, double count, Action click) => box.Set(StackOf(kind, count), _ => click());

    /// <summary>
    /// Adds up the rewards of all kinds into a single stack of gems: kinds worth 3 and 5 give one
    /// stack of 8. An empty selection gives no stack at all, not one of zero.
    /// </summary>
    protected override List<ClientItemStack> GetWorth(IReadOnlyDictionary<int, double> things) => things.Count == 0 ? [] :
        [ItemHelper.CreateItemStack(ItemHelper.GEMS_ITEM_ID, things.Sum(thing => WorkshopManager.Instance.GetExchangeReward(StackOf(thing.Key, thing.Value)).Sum(gems => gems.Count)))];

    protected override bool Remove(IReadOnlyDictionary<int, double> things)
    {
        WorkshopManager.Instance.RemoveBlueprints(things.Select(thing => StackOf(thing.Key, thing.Value)).ToList(), notify: true);
        return true;
    }

    protected override void Finish(List<ClientItemStack> rewards)
    {
        AnalyticsEvents.CustomEvent("Blueprints_Exchanged");
        LootRewardPopup.Give(rewards, "Exchange Result", "Blueprints Successfully Exchanged");
        ExchangeBlueprintsPopup.Instance.Close();
    }

    private static ClientBlueprintStack StackOf(int blueprintId, double count) => new() { BlueprintId = blueprintId, Count = count };
}
