namespace Vellumbra.Battle.Skills;

/// <summary>The formulas of battle. Rolls draw from the game's chance in the order of the calls.</summary>
public static class SkillMath
{
    /// <summary>Skills that take health or pass through armour never strike critically.</summary>
    public static bool RollCrit(SceneObject casterObject, AIInterface? targetAi, double critChance, SkillViewModel skill)
    {
        if (skill.IgnoresArmor || skill.InputModifierType is InputModifierType.CasterMaxHealth or InputModifierType.CasterCurrentHealth
            or InputModifierType.CasterInverseCurrentHealth or InputModifierType.TargetMaxHealth or InputModifierType.TargetCurrentHealth
            or InputModifierType.TargetInverseCurrentHealth)
        {
            return false;
        }

        var chance = SceneObjectUtils.GetBonusEffect(casterObject, BuffType.CritRate) + critChance;
        return chance - (targetAi?.Combatant?.Toughness ?? 0) > Chance.Game.Value;
    }

    /// <summary>The amount of a critical hit; a multiplier of 0.5 is half as much again.</summary>
    public static double ApplyCritDamage(SceneObject? casterObject, double amount, double multiplier) =>
        Math.Ceiling((amount * multiplier) + amount + (SceneObjectUtils.GetBonusEffect(casterObject, BuffType.CritDamage) * amount));

    /// <summary>The amount of one hit before the skill's percentage.</summary>
    public static double RollSkillAmount(SkillViewModel skill, AIInterface casterAi, AIInterface? targetAi)
    {
        var value = GetInputValue(skill, casterAi, targetAi);
        var rolled = Math.Ceiling(value * Chance.Game.Range(0.95f, 1.05f));
        return rolled + Math.Ceiling(value * SceneObjectUtils.GetBonusEffect(casterAi.Object, BuffType.DamageBoost));
    }

    /// <summary>What the skill's percentages are taken of.</summary>
    public static double GetInputValue(SkillViewModel skill, AIInterface casterAi, AIInterface? targetAi) => skill.InputModifierType switch
    {
        InputModifierType.CasterDamage => casterAi.Combatant?.Damage ?? 0,
        InputModifierType.CasterMaxHealth => casterAi.MaxHealth,
        InputModifierType.CasterCurrentHealth => casterAi.CurrentHealth,
        InputModifierType.CasterInverseCurrentHealth => casterAi.MaxHealth - casterAi.CurrentHealth,
        InputModifierType.CasterArmor => casterAi.ArmorWithBuffs,
        _ when targetAi == null => 0,
        InputModifierType.TargetDamage => targetAi.Combatant?.Damage ?? 0,
        InputModifierType.TargetMaxHealth => targetAi.MaxHealth,
        InputModifierType.TargetCurrentHealth => targetAi.CurrentHealth,
        InputModifierType.TargetInverseCurrentHealth => targetAi.MaxHealth - targetAi.CurrentHealth,
        InputModifierType.TargetArmor => targetAi.ArmorWithBuffs,
        _ => 0,
    };

    public static double ApplyArmorBoost(SceneObject unit, double armor) =>
        Math.Ceiling(SceneObjectUtils.GetBonusEffect(unit, BuffType.ArmorBoost) * armor) + armor;

    /// <summary>The part of the damage that armour keeps off; without a unit, as the hero screens show it.</summary>
    public static double GetArmorReduction(SceneObject? unit, double armor)
    {
        if (unit != null)
        {
            armor = ApplyArmorBoost(unit, armor);
        }

        return armor < 5000 ? (armor * 9.98e-6) + 3.26e-5 : (Math.Log(armor) * 0.0829) - 0.67;
    }

    public static bool RollElementResist(ElementType element, IReadOnlyDictionary<ElementType, float> resists) =>
        resists.TryGetValue(element, out var resist) && resist >= Chance.Game.Value;
}
