namespace Vellumbra.Rules;

/// <summary>Several items of one category worn together give its bonuses, more with every tier.</summary>
public static class ItemSets
{
    /// <summary>Pieces needed and the factor on the bonuses.</summary>
    public static IReadOnlyList<(int Pieces, float Factor)> Tiers { get; } = [(2, 1), (4, 2.5f), (6, 5)];

    /// <summary>The bonuses of each category, as fractions, in the order in which texts list them.</summary>
    public static IReadOnlyDictionary<EquipmentCategory, (StatType Stat, float Bonus)[]> Bonuses { get; } =
        new Dictionary<EquipmentCategory, (StatType, float)[]>
        {
            [EquipmentCategory.Basic] = [(StatType.Armor, 0.03f), (StatType.Damage, 0.04f), (StatType.Health, 0.03f)],
            [EquipmentCategory.Armored] = [(StatType.Armor, 0.1f)],
            [EquipmentCategory.Tank] = [(StatType.Armor, 0.05f), (StatType.Health, 0.05f)],
            [EquipmentCategory.Nuker] = [(StatType.Damage, 0.1f)],
            [EquipmentCategory.Trickster] = [(StatType.Damage, 0.05f), (StatType.DodgeRate, 0.03f)],
            [EquipmentCategory.Assasinator] = [(StatType.CritDamage, 0.25f), (StatType.CritRate, 0.03f)],
            [EquipmentCategory.Mystic] = [(StatType.Vampirism, 0.05f), (StatType.Damage, 0.05f)],
            [EquipmentCategory.Comfort] = [(StatType.Health, 0.05f), (StatType.Damage, 0.05f)],
            [EquipmentCategory.MeatSack] = [(StatType.Health, 0.1f)],
            [EquipmentCategory.RelentlessNightmares] = [(StatType.Damage, 0.1f), (StatType.Vampirism, 0.05f), (StatType.Accuracy, 0.05f)],
            [EquipmentCategory.RagingCrux] = [(StatType.Armor, 0.1f), (StatType.Health, 0.05f), (StatType.StunResist, 0.1f)],
            [EquipmentCategory.ForestKeeper] = [(StatType.Health, 0.1f), (StatType.Damage, 0.05f), (StatType.Toughness, 0.05f)],
            [EquipmentCategory.Challenger] =
            [
                (StatType.Health, 0.05f), (StatType.Damage, 0.05f), (StatType.Armor, 0.05f),
                (StatType.Accuracy, 0.01f), (StatType.Toughness, 0.01f), (StatType.StunResist, 0.01f),
            ],
            [EquipmentCategory.ScarletKnight] = [(StatType.Armor, 0.05f), (StatType.Damage, 0.1f), (StatType.StunResist, 0.1f)],
            [EquipmentCategory.GlacialMight] = [(StatType.Health, 0.05f), (StatType.Armor, 0.1f), (StatType.Toughness, 0.05f)],
            [EquipmentCategory.BattleScarredVeteran] = [(StatType.Health, 0.1f), (StatType.CritRate, 0.05f), (StatType.Accuracy, 0.05f)],
        };

    /// <summary>What takes both hands counts as two pieces.</summary>
    public static int PiecesOf(EquipmentItem item) => item.EquipmentType is EquipmentType.WeaponMelee2H or EquipmentType.WeaponBow ? 2 : 1;

    /// <summary>Pieces of each category worn, in the order in which they are met.</summary>
    public static OrderedDictionary<EquipmentCategory, int> Count(IEnumerable<EquipmentItem> worn)
    {
        var counts = new OrderedDictionary<EquipmentCategory, int>();
        foreach (var item in worn)
        {
            counts[item.EquipmentCategory] = counts.GetValueOrDefault(item.EquipmentCategory) + PiecesOf(item);
        }

        return counts;
    }

    /// <summary>The factor of the highest tier reached; 0 for too few pieces.</summary>
    public static float FactorOf(int pieces) => Tiers.LastOrDefault(tier => pieces >= tier.Pieces).Factor;

    /// <summary>The sets in force, each with its bonuses.</summary>
    public static OrderedDictionary<EquipmentCategory, OrderedDictionary<StatType, float>> Active(IEnumerable<EquipmentItem> worn)
    {
        var active = new OrderedDictionary<EquipmentCategory, OrderedDictionary<StatType, float>>();
        foreach (var (category, pieces) in Count(worn))
        {
            if (FactorOf(pieces) is > 0 and var factor)
            {
                active[category] = new(Bonuses[category].Select(bonus => KeyValuePair.Create(bonus.Stat, bonus.Bonus * factor)));
            }
        }

        return active;
    }
}
