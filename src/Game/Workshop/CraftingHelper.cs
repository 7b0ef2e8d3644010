namespace Vellumbra.Workshop;

/// <summary>The rules of making things: what blueprints take and give, what items are worth, and the level they are made at.</summary>
public static class CraftingHelper
{
    /// <summary>Combining needs no copies; this is how many units one order may have.</summary>
    private const int MaxCombineCount = 100;

    /// <summary>The level of crafted items: somewhat above the strongest heroes'.</summary>
    public static int GetBlueprintItemLevel()
    {
        var heroes = GetLootBoxItemLevel();
        return GameStats.Configuration.BlueprintBaseLevel + (int)Math.Ceiling((GameStats.Configuration.BlueprintExtraLevelsModifier * heroes) + heroes);
    }

    /// <summary>The average level of the strongest heroes, one fewer than a formation holds. Missing heroes count as level 0.</summary>
    public static int GetLootBoxItemLevel()
    {
        var count = Math.Max(1, GameDefinitions.GetFormationSlotCount(ServerManager.Instance.PlayerInfo.CaptainLevel) - 1);
        return HeroManager.Instance.Heroes.Select(hero => hero.Level).OrderDescending().Take(count).Sum() / count;
    }

    /// <summary>The copies that the player holds.</summary>
    public static double GetBlueprintCount(BlueprintRecord? blueprint) => blueprint switch
    {
        null => 0,
        { IsCombineBlueprint: true } => MaxCombineCount,
        _ => WorkshopManager.Instance.GetBlueprintStack(blueprint.Id)?.Count ?? 0,
    };

    /// <summary>How many units copies and materials are enough for.</summary>
    public static double GetMaxCraftCount(BlueprintRecord? blueprint) =>
        blueprint == null
            ? 0
            : GetPrice(blueprint, 1)
                .Select(stack => Math.Floor(ItemHelper.GetOwnedCount(stack.Item) / stack.Count))
                .Append(GetBlueprintCount(blueprint))
                .Min();

    public static List<ClientItemStack> GetRequiredItems(BlueprintRecord blueprint, int count) =>
        [.. blueprint.RequiredItems.Select(stack => ItemHelper.ToItemStack(stack.Item, stack.Count * count))];

    /// <summary>New items of that level; a negative one stands for the level at which they would be made now.</summary>
    public static List<ClientItemStack> GetProducedItems(BlueprintRecord blueprint, int count, int level)
    {
        var made = level < 0 ? GetBlueprintItemLevel() : level;
        return [.. blueprint.ProducedItems.Select(stack => ItemHelper.CreateItemStack(stack.Item.ItemId, stack.Count * count, made))];
    }

    /// <summary>Whether the player can pay the materials. Copies of the blueprint are not asked for.</summary>
    public static bool HasRequiredItems(BlueprintRecord? blueprint, int count) =>
        blueprint != null && ItemManager.Instance.HasItemStacks(GetPrice(blueprint, count));

    /// <summary>Takes materials and copies of the blueprint. The caller has seen that they are there.</summary>
    public static void ConsumeRequiredItems(BlueprintRecord blueprint, int count)
    {
        ItemManager.Instance.RemoveItemStack(GetPrice(blueprint, count), notify: true);
        if (!blueprint.IsCombineBlueprint)
        {
            WorkshopManager.Instance.RemoveBlueprint(blueprint.Id, count, notify: true);
        }
    }

    /// <summary>Gives back what the units took. Gold and gems do not count as earned again.</summary>
    public static void RefundRequiredItems(BlueprintRecord blueprint, int count)
    {
        foreach (var stack in GetPrice(blueprint, count))
        {
            switch (stack.Item.ItemId)
            {
                case ItemHelper.GOLD_ITEM_ID:
                    CurrencyManager.Instance.AddGold(stack.Count);
                    break;
                case ItemHelper.GEMS_ITEM_ID:
                    CurrencyManager.Instance.AddCurrency(CurrencyType.Crystal, stack.Count, countAsEarned: false);
                    break;
                default:
                    ItemManager.Instance.AddItem(stack.Item, stack.Count, notify: false);
                    break;
            }
        }

        ItemManager.Instance.NotifyItemsChanged();
        if (!blueprint.IsCombineBlueprint)
        {
            WorkshopManager.Instance.AddBlueprint(blueprint.Id, count, notify: true);
        }
    }

    /// <summary>The materials that one such item is worth.</summary>
    public static List<ClientItemStack> GetExchangeYield(ItemBase item) => Crafting.ExchangeYield(item).ToClientRecord();

    /// <summary>Any equipment that battles can give, too.</summary>
    public static BlueprintRecord GetRandomEquipmentBlueprint(Rarity rarity)
    {
        EquipmentType[] types = [.. Enum.GetValues<EquipmentType>().Except([EquipmentType.Back, EquipmentType.WeaponThrowing])];
        return GetBlueprint(ItemManager.Instance.GetRandomEquipmentItem(rarity, types)!);
    }

    public static BlueprintRecord GetRandomRuneBlueprint(Rarity rarity) => GetBlueprint(ItemManager.Instance.GetRandomRuneItem(rarity)!);

    /// <summary>The first blueprint that makes the item.</summary>
    public static BlueprintRecord GetBlueprint(ItemBase item) =>
        WorkshopManager.Instance.Blueprints.First(blueprint => blueprint.ProducedItems[0].Item.ItemId == item.Id);

    public static BlueprintRecord GetBlueprint(ClientBlueprintStack stack) => WorkshopManager.Instance.GetBlueprint(stack.BlueprintId);

    public static BlueprintRecord GetBlueprint(BlueprintProductionRecord order) => WorkshopManager.Instance.GetBlueprint(order.BlueprintId);

    public static ClientBlueprintStack CreateBlueprintStack(BlueprintRecord blueprint, double count) => new() { BlueprintId = blueprint.Id, Count = count };

    /// <summary>The rarest first.</summary>
    public static IEnumerable<ClientBlueprintStack> OrderByRarity(IEnumerable<ClientBlueprintStack> stacks) =>
        stacks.OrderByDescending(stack => ItemHelper.GetItemBase(GetBlueprint(stack).ProducedItems[0].Item)?.Rarity);

    /// <summary>The required items as the player pays them, whatever levels the table gives them.</summary>
    private static List<ClientItemStack> GetPrice(BlueprintRecord blueprint, int count) =>
        ItemHelper.Total(blueprint.RequiredItems.Select(stack => ItemHelper.CreateItemStack(stack.Item.ItemId, stack.Count)), count);
}
