/*
 * Defines the concrete kinds of item, each answering the three questions of ItemBase: its text,
 * whether use consumes it and whether its definition is complete. Descriptions are built anew at
 * each read, so they follow later changes to the properties. Equipment and runes leave their text
 * to ItemProperties, boosts format their own numbers, and items under DescribedItem return text
 * stored with them. Loot boxes only carry their odds and limits; the draw is not made here.
 */
namespace ZorvaneServer.Model.Model.Equipment;

public class EquipmentItem : ItemBase
{
    /// <summary>From here on items are never found or drawn, only given.</summary>
    public const int FirstSpecialId = 100_000;

    public EquipmentCategory EquipmentCategory { get; set; }
    public EquipmentType EquipmentType { get; set; }

    /// <summary>Held in the right hand, the item gives its element to the basic attack.</summary>
    public ElementType ElementType { get; set; }

    /// <summary>What the wearer's hits may set off.</summary>
    public ActiveSkillModelBase? ElementalSkill { get; set; }

    /// <summary>
    /// Kept apart from the skill, which can be null whatever the chance is.
    /// </summary>
    public double ElementalSkillChance { get; set; }
    public float[]? Colour { get; set; }

    /// <summary>
    /// Null Properties are accepted and leave at most the element line.
    /// </summary>
    public override string Description => ItemProperties.GetDescription(Properties, ElementType, ShouldDisplayElement());
    public override bool IsConsumable => false;
    public override bool IsValid => true;

    /// <summary>
    /// Only the four weapon types show an element; a shield or armour piece hides it even when
    /// ElementType is set.
    /// </summary>
    public bool ShouldDisplayElement() =>
        EquipmentType is EquipmentType.WeaponMelee1H or EquipmentType.WeaponMelee2H or EquipmentType.WeaponBow or EquipmentType.WeaponThrowing;
}

public class RuneItem : ItemBase
{
    /// <summary>
    /// The Neutral argument has no effect on the text, because the element line is switched off.
    /// </summary>
    public override string Description => ItemProperties.GetDescription(Properties, ElementType.Neutral, shouldDisplayElement: false);
    public override bool IsConsumable => false;
    public override bool IsValid => true;
}

/// <summary>A potion that raises something for some battles.</summary>
public class BuffItem : ItemBase
{
    public BonusType BonusType { get; set; }
    public double BonusPercentage { get; set; }
    public int BonusDuration { get; set; }

    /// <summary>
    /// P0 multiplies by 100, so a BonusPercentage of 0.25 reads as 25 percent; store the fraction,
    /// not 25.
    /// </summary>
    public override string Description => $"Increase {BonusType} by [00FF00]{BonusPercentage:P0}[-] for [00FF00]{BonusDuration:N0}[-] battles in this zone.";
    public override bool IsConsumable => true;
    public override bool IsValid => true;
}

public class GameSpeedUpItem : ItemBase
{
    public const string SPEED_MODIFIER_KEY = "SpeedModifier";
    public const string DURATION_KEY = "Duration";

    /// <summary>
    /// Reading this does not throw on incomplete data: a missing key prints as 0, and null
    /// Properties leave the number blank. A modifier of 2 reads "2x".
    /// </summary>
    public override string Description =>
        $"Increases game speed by [00FF00]{Properties?.GetValueOrDefault(SPEED_MODIFIER_KEY)}x[-] for [00FF00]{Properties?.GetValueOrDefault(DURATION_KEY):N0}[-] battles in this zone.";
    public override bool IsConsumable => true;
    /// <summary>
    /// Tests that both keys are present, not what their values are; null Properties make it false.
    /// </summary>
    public override bool IsValid => Properties is not null && Properties.ContainsKey(SPEED_MODIFIER_KEY) && Properties.ContainsKey(DURATION_KEY);
}

public class GoldVaultAutoCollectItem : ItemBase
{
    /// <summary>
    /// Same key text as in GameSpeedUpItem, but the description counts minutes here and battles
    /// there.
    /// </summary>
    public const string DURATION_KEY = "Duration";

    public override string Description =>
        $"Auto collects Gold Vault for [00FF00]{Properties?.GetValueOrDefault(DURATION_KEY):N0}[-] minutes. Auto collection will continue while offline.";
    public override bool IsConsumable => true;
    public override bool IsValid => Properties is not null && Properties.ContainsKey(DURATION_KEY);
}

/// <summary>An item whose description is written out in the tables.</summary>
public abstract class DescribedItem : ItemBase
{
    public string? DescriptionOverride { get; set; }

    /// <summary>
    /// A missing text becomes an empty one, so callers get no null; IsValid rejects both cases.
    /// </summary>
    public override string Description => DescriptionOverride ?? "";
    public override bool IsValid => !string.IsNullOrEmpty(DescriptionOverride);
}

/// <summary>Materials, tokens and tickets.</summary>
public class GenericItem : DescribedItem
{
    public override bool IsConsumable => false;
}

public class ItemRankUpToken : ItemBase
{
    public override string Description => "Used in the ranking up of items. Items can be ranked up once they reach their max level.";
    public override bool IsConsumable => false;
    public override bool IsValid => true;
}

public class JobPromotionToken : ItemBase
{
    public override string Description => "Used in the job promotion of higher ranked heroes.";
    public override bool IsConsumable => false;
    public override bool IsValid => true;
}

// The chances of the boxes are thresholds that ascend in table order up to 1: the first one reached is taken.

public class GachaLootBoxItem : DescribedItem
{
    public LootBoxType LootBoxType { get; set; }
    public int MinimumItemId { get; set; }
    public int MaximumItemId { get; set; }
    public int MinimumLevel { get; set; }
    public int MaximumLevel { get; set; }
    /// <summary>
    /// Thresholds accumulate, so an entry's own chance is its value minus the one before: 0.7, 0.95
    /// and 1 mean 70, 25 and 5 percent. The ordered dictionary keeps the table's order, on which
    /// this reading depends.
    /// </summary>
    public OrderedDictionary<Rarity, double> ProbabilityByRarity { get; set; }
    public string? BoxOpenSprite { get; set; }

    public override bool IsConsumable => true;
}

/// <summary>Holds a hero.</summary>
public class HeroLootBox : DescribedItem
{
    /// <summary>
    /// Each of the three tables here has its own thresholds, so each must climb to 1 by itself.
    /// </summary>
    public OrderedDictionary<HeroBackground, double> ProbabilityByBackground { get; set; }

    /// <summary>By job.</summary>
    public OrderedDictionary<int, double> ProbabilityByHeroDefinitionIds { get; set; }

    public OrderedDictionary<TalentLevel, double> ProbabilityByTalentLevel { get; set; }
    public string? BoxOpenSprite { get; set; }

    public override bool IsConsumable => true;
}

public class RandomLootBoxItem : DescribedItem
{
    public int NumberOfItems { get; set; }
    public LootBoxType LootBoxType { get; set; }

    public override bool IsConsumable => true;
}

public class SpecificItemsLootBox : DescribedItem
{
    /// <summary>
    /// Item ids are the keys, so an item can appear once only; give it a wider step to make it
    /// likelier.
    /// </summary>
    public OrderedDictionary<int, double> ProbabilityByItemId { get; set; }
    public double ItemLevel { get; set; }

    public override bool IsConsumable => true;
}
