/*
 * Holds the player's workshops, the blueprint definitions and the stacks of blueprint copies, and
 * moves them between the saved record and the client's own records. SetState comes first: it fills
 * the definitions, stacks and workshops, drops orders that can't be carried out and starts the
 * production timer. Later changes to stacks go through KeepBlueprints and a new workshop through
 * KeepWorkshops, which ask for a save. SaveState writes the live lists back into the same record
 * that SetState was given.
 */
namespace Vellumbra.Workshop;

/// <summary>The player's workshops and blueprints.</summary>
public partial class WorkshopManager : Single<WorkshopManager>, IKeepsRecords
{
    private readonly OrderedDictionary<int, BlueprintRecord> blueprintsById = [];
    private readonly OrderedDictionary<int, ClientBlueprintStack> stacks = [];

    /// <summary>Raised inside the call that changed what the player holds.</summary>
    public event Action? BlueprintsChanged;

    /// <summary>The record that the state came from and goes back to.</summary>
    public StateWorkshopData? WorkshopData { get; private set; }

    public List<WorkshopRecord> Workshops { get; private set; } = [];

    /// <summary>Every blueprint that there is.</summary>
    public IReadOnlyList<BlueprintRecord> Blueprints => blueprintsById.Values;

    /// <summary>Those that everybody knows.</summary>
    public IEnumerable<BlueprintRecord> CombineBlueprints => Blueprints.Where(blueprint => blueprint.IsCombineBlueprint);

    /// <summary>The copies that the player holds, one stack for each blueprint.</summary>
    public IReadOnlyList<ClientBlueprintStack> BlueprintStacks => stacks.Values;

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Workshop;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.WorkshopData, data.Blueprints);

    /// <summary>Orders for items that are gone are dropped.</summary>
    public void SetState(StateWorkshopData state, IEnumerable<Blueprint> definitions)
    {
        WorkshopData = RecordGuard.Need(state);
        blueprintsById.Clear();
        foreach (var blueprint in definitions.ToClientRecord())
        {
            // Add throws on an id that is there already, so the definitions must have distinct
            // ids. The Clear above lets SetState run again with a new state.
            blueprintsById.Add(blueprint.Id, blueprint);
        }

        stacks.Clear();
        foreach (var record in state.BlueprintStacks)
        {
            // Records of the same blueprint are merged: 2 and 3 copies become one stack of 5, and
            // a single master copy among them marks the whole stack.
            var stack = StackOf(record.BlueprintId);
            stack.Count += record.Count;
            stack.IsMasterCopy |= record.IsMasterCopy;
        }

        Workshops = state.Workshops.ToClientRecord();
        if (Workshops.Count == 0)
        {
            // A player without workshops gets one, with Id 1. This goes through KeepWorkshops, so
            // WorkshopsChanged is raised and a save is asked for while the state is still being
            // set.
            AddNewWorkshop();
        }

        // Upgrade orders are checked against the items that ItemManager holds now. The items must
        // therefore be loaded before the workshops, or all upgrade orders would be dropped.
        RemoveOrphanedOrders();
        StartRoutine(nameof(ProductionTimer), ProductionTimer());
    }

    public void SaveState()
    {
        // Before SetState there is no record to write into, so nothing is saved.
        if (WorkshopData == null)
        {
            return;
        }

        // Checked again because an item may have left the inventory since the state was loaded.
        // The dropped orders are not refunded.
        if (RemoveOrphanedOrders() > 0)
        {
            Log.Error("Orphaned workshop items found!");
        }

        WorkshopData.Workshops = Workshops.ToModelRecord();
        WorkshopData.BlueprintStacks = BlueprintStacks.ToModelRecord();
        ServerManager.Instance.SaveWorkshopData(WorkshopData, localOnly: true);
    }

    /// <summary>The caller has taken the price.</summary>
    public WorkshopRecord AddNewWorkshop()
    {
        // One above the highest Id in use: 1, 2 and 4 give 5. DefaultIfEmpty supplies a 0 when
        // there are no workshops, where Max alone would throw, so the first Id is 1.
        var workshop = new WorkshopRecord { Id = Workshops.Select(one => one.Id).DefaultIfEmpty().Max() + 1 };
        AnalyticsEvents.CustomEvent("Workshop_AddNewWorkshop", longs: new() { ["WorkshopId"] = workshop.Id });
        Workshops.Add(workshop);
        KeepWorkshops();
        return workshop;
    }

    /// <exception cref="KeyNotFoundException">There is no such blueprint.</exception>
    public BlueprintRecord GetBlueprint(int blueprintId) => blueprintsById[blueprintId];

    public ClientBlueprintStack? GetBlueprintStack(int blueprintId) => stacks.GetValueOrDefault(blueprintId);

    /// <summary>
    /// Without a stack the comparison is with null and gives false, even for an amount of 0.
    /// </summary>
    public bool HasBlueprintStack(int blueprintId, double amount) => GetBlueprintStack(blueprintId)?.Count >= amount;

    public void AddBlueprint(int blueprintId, double amount, bool notify)
    {
        StackOf(blueprintId).Count += amount;
        KeepBlueprints(notify);
    }

    public void AddBlueprints(IEnumerable<ClientBlueprintStack> blueprints, bool notify)
    {
        foreach (var stack in blueprints)
        {
            // Added silently, so that listeners hear of the whole batch once, from the call after
            // the loop.
            AddBlueprint(stack.BlueprintId, stack.Count, notify: false);
        }

        KeepBlueprints(notify);
    }

    /// <summary>
    /// Without a stack it returns early, with neither event nor save. Taking more than is held is
    /// not refused, the stack just goes; callers that need the full amount check HasBlueprintStack
    /// first.
    /// </summary>
    public void RemoveBlueprint(int blueprintId, double amount, bool notify)
    {
        if (GetBlueprintStack(blueprintId) is not { } stack)
        {
            return;
        }

        stack.Count -= amount;
        // Counts are fractional, and less than one copy is not kept: 1.5 less 1 leaves 0.5, and
        // the stack is removed.
        if (stack.Count < 1)
        {
            stacks.Remove(blueprintId);
        }

        KeepBlueprints(notify);
    }

    public void RemoveBlueprints(IEnumerable<ClientBlueprintStack> blueprints, bool notify)
    {
        // Don't pass BlueprintStacks itself: it is a live view, and removing a stack would change
        // it under this loop.
        foreach (var stack in blueprints)
        {
            RemoveBlueprint(stack.BlueprintId, stack.Count, notify: false);
        }

        KeepBlueprints(notify);
    }

    /// <summary>Whether a workshop works on the item, or will.</summary>
    public bool IsBeingUpgraded(OwnedItem item) =>
        Workshops.Exists(workshop => workshop.WorkQueue.Exists(order => order is ItemUpgradeProductionRecord upgrade && upgrade.UpgradableItemId == item.Id));

    /// <summary>The gems for unused copies of a blueprint.</summary>
    public List<ClientItemStack> GetExchangeReward(ClientBlueprintStack stack)
    {
        // The first produced item sets the rarity, so a blueprint must produce at least one; an
        // item without a base counts as Common. The rarity's number enters squared: 2 copies at
        // number 3 give 5 * 2 * 9 + 1 = 91 gems. The added 1 keeps the reward above zero even
        // where the number is 0.
        var rarity = (int)(ItemHelper.GetItemBase(CraftingHelper.GetBlueprint(stack).ProducedItems[0].Item)?.Rarity ?? Rarity.Common);
        return [ItemHelper.CreateItemStack(ItemHelper.GEMS_ITEM_ID, (5 * stack.Count * rarity * rarity) + 1)];
    }

    /// <summary>Asks, and on yes turns one copy of the blueprint into gems.</summary>
    /// <param name="onComplete">Runs only when it has been exchanged.</param>
    public void ExchangeBlueprint(BlueprintRecord blueprint, Action? onComplete)
    {
        var name = ItemHelper.GetItemBase(blueprint.ProducedItems[0].Item)?.Name;
        YesNoDialog.Instance.Show($"Exchange {name} Blueprint?", Exchange);

        void Exchange()
        {
            // Asked on yes rather than before the question, since the copy may have been used
            // while the dialog was open. In that case there is no reward and onComplete doesn't
            // run.
            if (HasBlueprintStack(blueprint.Id, 1))
            {
                var rewards = GetExchangeReward(CraftingHelper.CreateBlueprintStack(blueprint, 1));
                RemoveBlueprint(blueprint.Id, 1, notify: true);
                LootRewardPopup.Give(rewards, "Exchange Result", $"{name} Blueprint Successfully Exchanged");
                onComplete?.Invoke();
            }
        }
    }

    /// <summary>
    /// Adds an empty stack when there is none, so use it only where copies are put in right after;
    /// GetBlueprintStack looks without adding.
    /// </summary>
    private ClientBlueprintStack StackOf(int blueprintId) => stacks.GetOrAdd(blueprintId, () => new() { BlueprintId = blueprintId });

    private void KeepBlueprints(bool notify)
    {
        if (notify)
        {
            BlueprintsChanged?.Invoke();
        }

        // Asked for even when notify is false, which silences only the event.
        SaveTimer.Ask();
    }

    /// <returns>How many there were.</returns>
    private int RemoveOrphanedOrders()
    {
        // The ids are gathered once into a set, so that each order needs a single lookup instead
        // of a search through all items. An order of any other type counts as an orphan too.
        HashSet<int> items = [.. ItemManager.Instance.PlayerItems.Select(item => item.Id)];
        return Workshops.Sum(workshop => workshop.WorkQueue.RemoveAll(order => order switch
        {
            BlueprintProductionRecord made => !blueprintsById.ContainsKey(made.BlueprintId),
            ItemUpgradeProductionRecord raised => !items.Contains(raised.UpgradableItemId),
            _ => true,
        }));
    }
}
