namespace Vellumbra.Items.Core;

/// <summary>Rules about items, and the ids of those that rules know.</summary>
public abstract partial class ItemHelper : ItemIds
{
    /// <summary>Materials of which a box pays many at a time.</summary>
    public static readonly IReadOnlySet<int> PartsItemIds = new HashSet<int>
    {
        ITEM_PARTS_ITEM_ID, EXTRA_PARTS_1_ITEM_ID, EXTRA_PARTS_2_ITEM_ID, EXTRA_PARTS_3_ITEM_ID, WEAPON_PARTS_ITEM_ID, ARMOR_PARTS_ITEM_ID, RUNE_PARTS_ITEM_ID,
    };

    /// <summary>The breakthroughs that a hero must have made before battles and boxes pay items of the type. Others never come.</summary>
    public static readonly IReadOnlyDictionary<EquipmentType, int> EQUIPMENT_TYPE_UNLOCK_REINCARNATIONS = new OrderedDictionary<EquipmentType, int>
    {
        [EquipmentType.WeaponMelee1H] = 0,
        [EquipmentType.Feet] = 1,
        [EquipmentType.Shield] = 0,
        [EquipmentType.Chest] = 2,
        [EquipmentType.WeaponMelee2H] = 1,
        [EquipmentType.WeaponBow] = 0,
        [EquipmentType.Hands] = 3,
        [EquipmentType.Head] = 4,
        [EquipmentType.Accessory] = 6,
        [EquipmentType.Neck] = 12,
    };

    /// <summary>The breakthroughs that open a hero's slots.</summary>
    public static readonly IReadOnlyDictionary<EquipmentSlot, int> EQUIPMENT_SLOT_UNLOCK_REINCARNATIONS = new OrderedDictionary<EquipmentSlot, int>
    {
        [EquipmentSlot.LeftHand] = 0,
        [EquipmentSlot.RightHand] = 0,
        [EquipmentSlot.Feet] = 1,
        [EquipmentSlot.Chest] = 2,
        [EquipmentSlot.Hands] = 3,
        [EquipmentSlot.Head] = 4,
        [EquipmentSlot.Accessory1] = 6,
        [EquipmentSlot.Accessory2] = 8,
        [EquipmentSlot.Neck] = 12,
        [EquipmentSlot.Back] = 10,
    };

    public static ItemBase? GetItemBase(int itemId)
    {
        if (ItemManager.Instance.ItemIndex.TryGetValue(itemId, out var definition))
        {
            return definition;
        }

        Log.Warning($"Error getting item id: {itemId}");
        return null;
    }

    public static ItemBase? GetItemBase(OwnedItem item) => GetItemBase(item.ItemId);

    public static ItemBase? GetItemBase(UpgradableItem item) => GetItemBase(item.ItemId);

    /// <summary>The item's definition, if it is of this kind.</summary>
    public static T? GetItem<T>(OwnedItem item) where T : ItemBase => GetItemBase(item) as T;

    public static bool HasNoDefinition(OwnedItem item) => GetItemBase(item) == null;

    public static bool HasNoDefinition(UpgradableItem item) => GetItemBase(item) == null;

    public static bool IsEquipmentOrRune(OwnedItem item) => GetItemBase(item) is EquipmentItem or RuneItem;

    /// <summary>Only equipment and runes have levels of their own. All else is of the first.</summary>
    public static OwnedItem CreateOwnedItem(int itemId, int baseLevel = 1, int upgradeLevel = 0) =>
        new() { ItemId = itemId, ItemBaseLevel = baseLevel, ItemUpgradeLevel = upgradeLevel };

    public static OwnedItem CreateOwnedItem(ItemBase definition, int baseLevel = 1, int upgradeLevel = 0) => CreateOwnedItem(definition.Id, baseLevel, upgradeLevel);

    public static ClientItemStack CreateItemStack(int itemId, double amount, int baseLevel = 1, int upgradeLevel = 0) =>
        ToItemStack(CreateOwnedItem(itemId, baseLevel, upgradeLevel), amount);

    public static ClientItemStack CreateItemStack(ItemBase definition, double amount, int baseLevel = 1, int upgradeLevel = 0) =>
        CreateItemStack(definition.Id, amount, baseLevel, upgradeLevel);

    /// <summary>The stack holds this very item.</summary>
    public static ClientItemStack ToItemStack(OwnedItem item, double amount) => new() { Item = item, Count = amount };

    public static ClientItemStack ToItemStack(UpgradableItem item, double amount) => ToItemStack(OwnedItem.FromModel(item), amount);

    /// <summary>One of each id, also of those that come twice.</summary>
    public static List<ClientItemStack> ToClientItemStacks(List<int> itemIds) => [.. itemIds.Select(id => CreateItemStack(id, 1))];

    /// <summary>Like items together, the rarest and then the highest first.</summary>
    public static List<ClientItemStack> ToOrderedClientItemStacks(IEnumerable<OwnedItem> items) =>
        [.. OrderByRarity(items.GroupBy(ItemKind.Of).Select(group => ToItemStack(group.First(), group.Count()))).ThenByDescending(stack => stack.Item.ItemLevel)];

    /// <summary>So many times all of it, with each thing once: tested one by one, two stacks of it would both find the same ones.</summary>
    public static List<ClientItemStack> Total(IEnumerable<ClientItemStack> stacks, double times = 1) =>
        [.. stacks.GroupBy(stack => ItemKind.Of(stack.Item)).Select(same => ToItemStack(same.First().Item, same.Sum(stack => stack.Count) * times))];

    /// <summary>The rarest first.</summary>
    public static IOrderedEnumerable<ClientItemStack> OrderByRarity(IEnumerable<ClientItemStack> stacks) =>
        stacks.OrderByDescending(stack => GetItemBase(stack.Item)?.Rarity);

    /// <summary>The same item, as if it were the player's own.</summary>
    public static OwnedItem CloneOwnedItem(OwnedItem item) => OwnedItem.FromModel(OwnedItem.ToModel(item));

    public static ClientItemStack CloneItemStack(ClientItemStack stack) => ToItemStack(CloneOwnedItem(stack.Item), stack.Count);

    public static double GetOwnedCount(OwnedItem item) => ItemManager.Instance.GetItemCount(item.ItemId, item.ItemBaseLevel, item.ItemUpgradeLevel);

    public static double GetOwnedCount(UpgradableItem item) => GetOwnedCount(OwnedItem.FromModel(item));

    public static bool IsSameItemAndLevel(OwnedItem a, OwnedItem b) => ItemKind.Of(a) == ItemKind.Of(b);

    /// <summary>Whether the player still has this very item. Ids are given anew for each player, so another's item can bear the same one.</summary>
    public static bool IsOwnedByPlayer(OwnedItem item) =>
        string.IsNullOrEmpty(item.PlayerId) && ItemManager.Instance.GetItem(item.Id, ServerManager.GetPlayerId())?.ItemId == item.ItemId;

    public static List<EquipmentType> GetArmorEquipmentTypes() =>
        [EquipmentType.Accessory, EquipmentType.Chest, EquipmentType.Feet, EquipmentType.Hands, EquipmentType.Head, EquipmentType.Neck];

    public static List<EquipmentType> GetWeaponEquipmentTypes() =>
        [EquipmentType.Shield, EquipmentType.WeaponBow, EquipmentType.WeaponMelee1H, EquipmentType.WeaponMelee2H, EquipmentType.WeaponThrowing];

    /// <summary>The types that come to a hero with so many breakthroughs; a negative number stands for the player's furthest hero.</summary>
    public static List<EquipmentType> GetEquipmentTypesCurrentlyUsable(int reincarnations)
    {
        var reached = reincarnations < 0 ? GameDefinitions.GetMaxHeroBreakthroughCount() : reincarnations;
        return [.. EQUIPMENT_TYPE_UNLOCK_REINCARNATIONS.Where(type => type.Value <= reached).Select(type => type.Key)];
    }

    public static List<EquipmentType> GetEquipmentTypesCurrentlyUsable(JobBasedHeroViewModel hero) => GetEquipmentTypesCurrentlyUsable(hero.ReincarnationCount);

    public static List<EquipmentType> GetWeaponTypesCurrentlyUsable() => [.. GetWeaponEquipmentTypes().Intersect(GetEquipmentTypesCurrentlyUsable(-1))];

    /// <summary>Boots at least.</summary>
    public static List<EquipmentType> GetArmorTypesCurrentlyUsable() =>
        [.. GetArmorEquipmentTypes().Intersect(GetEquipmentTypesCurrentlyUsable(-1)).DefaultIfEmpty(EquipmentType.Feet)];

    /// <summary>Whether the item may take the look of another: it has its own yet, lends it to none, and is seen when worn.</summary>
    public static bool CanTransmog(OwnedItem item) =>
        item.TransmogItemId < 1
        && GetItem<EquipmentItem>(item) is { EquipmentType: not (EquipmentType.Neck or EquipmentType.Accessory) }
        && IsOwnedByPlayer(item)
        && !ItemManager.Instance.IsUsedInTransmog(item);

    public static string GetRarityText(ItemBase item) => UiUtils.ColoredName(item.Rarity);

    public static bool IsTwoHanded(OwnedItem item) => GetItem<EquipmentItem>(item) is { } equipment && SceneObjectUtils.IsTwoHanded(equipment.EquipmentType);

    /// <summary>What one of its numbers is worth at the item's level; 0 if it has no such number.</summary>
    public static double GetPropertyValue(OwnedItem item, string property)
    {
        var definition = GetItemBase(item)!;
        var isAmount = property is ItemProperties.STATBONUS_DAMAGE_ABS or ItemProperties.STATBONUS_HEALTH_ABS or ItemProperties.STATBONUS_ARMOR_ABS;
        return definition.Properties?.TryGetValue(property, out var value) == true
            ? GameStats.GetItemPropertyValue(value, item.ItemLevel, definition.Rarity, isAmount, GameStats.GetStatTypeOfProperty(property))
            : 0;
    }

    /// <summary>"12", or "12 + 3" once it has been upgraded.</summary>
    public static string GetLevelText(OwnedItem item) =>
        item.ItemUpgradeLevel == 0 ? $"{item.ItemBaseLevel}" : $"{item.ItemBaseLevel}{UiUtils.GreenText($" + {item.ItemUpgradeLevel}")}";

    /// <summary>Rarity, type and level, as far as the item has them.</summary>
    public static string GetItemHeader(OwnedItem item) => GetItemBase(item) switch
    {
        null => "",
        EquipmentItem equipment => $"{GetRarityText(equipment)}\n{equipment.EquipmentType}\nLevel {GetLevelText(item)}",
        RuneItem rune => $"{GetRarityText(rune)}\nLevel {GetLevelText(item)}",
        var other => GetRarityText(other),
    };

    /// <summary>What the item does. For equipment and runes, the first line names the element or stays empty.</summary>
    public static string GetItemDescription(OwnedItem item, bool withElement)
    {
        if (GetItemBase(item) is not { } definition)
        {
            return "";
        }

        if (definition is not (EquipmentItem or RuneItem))
        {
            return definition.Description;
        }

        var text = new ItemTooltipTextBuilder();
        return (withElement && definition is EquipmentItem equipment ? text.WithElement(equipment.ElementType) : text.AppendLine())
            .WithProperties(item)
            .Build();
    }

    /// <summary>Name, rarity and what the item does.</summary>
    public static string GetNamedDescription(OwnedItem item) =>
        GetItemBase(item) is { } definition ? $"{definition.Name} - {GetRarityText(definition)}\n\n{GetItemDescription(item, withElement: true).TrimStart('\n')}" : "";

    public static string GetItemDescription(UpgradableItem item, bool withElement) => GetItemDescription(OwnedItem.FromModel(item), withElement);

    /// <summary>The same, and of equipment also what its element may set off and what its set gives the hero.</summary>
    /// <param name="inShort">Leaves out when the element does so.</param>
    public static string GetFullDescription(OwnedItem item, JobBasedHeroViewModel? hero, bool inShort)
    {
        var text = GetItemDescription(item, withElement: true).TrimStart('\n');
        return GetItem<EquipmentItem>(item) is { } equipment
            ? $"{text}{GetChance(equipment, inShort)}\n\n{GameStats.GetDescription(equipment.EquipmentCategory, hero)}".TrimEnd('\n')
            : text;
    }

    /// <summary>What the element of equipment may set off, below an empty line. Most items have nothing of the kind.</summary>
    public static string GetChance(EquipmentItem? equipment, bool inShort)
    {
        if (equipment?.ElementalSkill is not { } skill)
        {
            return "";
        }

        var occasion = equipment.EquipmentType is EquipmentType.Neck or EquipmentType.Accessory or EquipmentType.Shield ? "When hit" : "When attacking";
        return $"\n\n{UiUtils.ColorizeText(skill.Name, equipment.ElementType)} - " + (inShort
            ? $"{equipment.ElementalSkillChance:P0} chance to \n{skill.Description}"
            : $"{occasion}, gain a {equipment.ElementalSkillChance:P0} chance to {skill.Description}");
    }
}
