/*
 * Turns an item's raw property numbers into stat and resistance amounts at a level and sums them
 * into dictionaries that the caller passes in. Numbers picks the properties that a table names,
 * FlatValue, RateValue or RelativeValue scales each one, and the result is added to what is
 * already there, so several items can share a target. AddBonuses adds absolute amounts and
 * AddRelativeBonuses adds fractions under the same stat keys, so each needs a target of its own.
 */
using static ZorvaneServer.Model.Model.Item.ItemProperties;

namespace Vellumbra.Rules;

/// <summary>What an item's numbers are worth at its level. Rates never pass their cap.</summary>
public static class ItemStats
{
    private const float FlatPerLevel = 0.05f;
    private const float RelativePerLevel = 0.003f;
    /// <summary>
    /// With this step a rate reaches RateCap once value times level is 200, such as a value of 10
    /// at level 20.
    /// </summary>
    private const float RatePerLevel = 0.00075f;
    private const float RateCap = 0.15f;

    private static readonly (string Key, StatType Stat)[] Flat =
        [(STATBONUS_DAMAGE_ABS, StatType.Damage), (STATBONUS_HEALTH_ABS, StatType.Health), (STATBONUS_ARMOR_ABS, StatType.Armor)];

    private static readonly (string Key, StatType Stat)[] Rates =
    [
        (STATBONUS_CRITRATE_ABS, StatType.CritRate), (STATBONUS_BLOCKRATE_ABS, StatType.BlockRate), (STATBONUS_DODGERATE_ABS, StatType.DodgeRate),
        (STATBONUS_VAMP_ABS, StatType.Vampirism), (CRIT_REDUCE_ABS, StatType.Toughness), (DODGE_REDUCE_ABS, StatType.Accuracy),
        (STUN_RESIST_ABS, StatType.StunResist),
    ];

    private static readonly (string Key, StatType Stat)[] Relative =
        [(STATBONUS_DAMAGE_REL, StatType.Damage), (STATBONUS_HEALTH_REL, StatType.Health), (STATBONUS_ARMOR_REL, StatType.Armor)];

    private static readonly (string Key, ElementType Element)[] Resistances =
    [
        (RESIST_ARCANE_ABS, ElementType.Arcane), (RESIST_CHAOS_ABS, ElementType.Chaos), (RESIST_FIRE_ABS, ElementType.Fire),
        (RESIST_ICE_ABS, ElementType.Ice), (RESIST_LIGHT_ABS, ElementType.Light), (RESIST_NEUTRAL_ABS, ElementType.Neutral),
    ];

    /// <summary>
    /// Must stay below Flat, Rates and Relative, as static fields are initialised in the order of
    /// the text. ToDictionary throws on a repeated key, so a property may stand in only one of the
    /// three tables.
    /// </summary>
    private static readonly Dictionary<string, StatType> Stats = Flat.Concat(Rates).Concat(Relative).ToDictionary(one => one.Key, one => one.Stat);

    /// <summary>The stat that a number of an item belongs to. Resistances grow like the dodge rate and count as it.</summary>
    public static StatType StatOf(string property) =>
        Stats.TryGetValue(property, out var stat) ? stat : Array.Exists(Resistances, one => one.Key == property) ? StatType.DodgeRate : StatType.Damage;

    public static float FlatValue(double value, int level, StatType stat)
    {
        // Rounded up to whole points: a value of 10 at level 5 is 2.5 and becomes 3.
        var amount = MathF.Ceiling((float)value * FlatPerLevel * level);
        return IsRate(stat) ? Math.Min(amount, RateCap) : amount;
    }

    /// <summary>The value of a single number, as screens show and compare it.</summary>
    public static float Value(double value, int level, bool flat, StatType stat) =>
        flat ? FlatValue(value, level, stat) : IsRate(stat) ? RateValue(value, level) : RelativeValue(value, level);

    /// <summary>The factor on the item's numbers for its rarity.</summary>
    public static double RarityFactor(ItemBase item) =>
        item.RarityPropertyValueModifier is { } factors && factors.TryGetValue(item.Rarity, out var factor) ? factor : 1;

    /// <summary>Adds the absolute bonuses. Of the rates, only vampirism grows with the rarity.</summary>
    public static void AddBonuses(Dictionary<StatType, double> target, ItemBase item, int level)
    {
        var rarity = RarityFactor(item);
        foreach (var (stat, value) in Numbers(item, Flat))
        {
            Add(target, stat, rarity * FlatValue(value, level, stat));
        }

        foreach (var (stat, value) in Numbers(item, Rates))
        {
            // The factor comes after RateValue has applied the cap, so the cap limits the rate
            // before rarity. Only vampirism takes the factor; the other rates are added as they
            // are.
            Add(target, stat, (stat == StatType.Vampirism ? rarity : 1) * RateValue(value, level));
        }
    }

    /// <summary>Adds the bonuses that are parts of the hero's own values; the multipliers by element come from orbs.</summary>
    public static void AddRelativeBonuses(
        Dictionary<StatType, double> target, ItemBase item, int level, Dictionary<ElementType, Dictionary<StatType, double>>? multipliers)
    {
        foreach (var (stat, value) in Numbers(item, Relative))
        {
            Add(target, stat, RarityFactor(item) * ElementMultiplier(item, stat, multipliers) * RelativeValue(value, level));
        }
    }

    /// <summary>
    /// Without multipliers, or for an item that is not equipment, the factor is a neutral 1.
    /// Otherwise both lookups throw on a missing key, so the table needs an entry for the element
    /// of each item passed in, holding each stat of the Relative table that the item has.
    /// </summary>
    public static double ElementMultiplier(ItemBase? item, StatType stat, Dictionary<ElementType, Dictionary<StatType, double>>? multipliers) =>
        multipliers is null || item is not EquipmentItem equipment ? 1 : multipliers[equipment.ElementType][stat];

    public static void AddResistances(Dictionary<ElementType, float> target, ItemBase item, int level)
    {
        foreach (var (element, value) in Numbers(item, Resistances))
        {
            target[element] = target.GetValueOrDefault(element) + (float)(RarityFactor(item) * RateValue(value, level));
        }
    }

    /// <summary>Those of the item's numbers that are in the table, in its order.</summary>
    private static IEnumerable<(T What, double Value)> Numbers<T>(ItemBase item, (string Key, T What)[] table)
    {
        // Runs lazily, while the caller's loop does, so the item's properties must not be changed
        // inside that loop. An item without properties yields nothing.
        foreach (var (key, what) in item.Properties is null ? [] : table)
        {
            if (item.Properties!.TryGetValue(key, out var value))
            {
                yield return (what, value);
            }
        }
    }

    /// <summary>
    /// A fraction without a cap: a value of 10 at level 10 gives 0.3.
    /// </summary>
    private static float RelativeValue(double value, int level) => (float)value * RelativePerLevel * level;

    private static float RateValue(double value, int level) => Math.Min((float)value * RatePerLevel * level, RateCap);

    /// <summary>
    /// Names the same seven stats as the Rates table; a rate added to one must be added to the
    /// other, or Value would scale it as a relative number.
    /// </summary>
    private static bool IsRate(StatType stat) =>
        stat is StatType.CritRate or StatType.BlockRate or StatType.DodgeRate or StatType.Vampirism or StatType.Toughness or StatType.Accuracy
            or StatType.StunResist;

    private static void Add(Dictionary<StatType, double> target, StatType stat, double amount) =>
        target[stat] = target.GetValueOrDefault(stat) + amount;
}
