namespace Vellumbra.Battle.Skills;

/// <summary>The formulas of battle. Rolls draw from the game's chance in the order of the calls.</summary>
public static class SkillMath
{
    /// <summary>The amount of a critical hit; a multiplier of 0.5 is half as much again.</summary>
    public static double ApplyCritDamage(SceneObject? casterObject, double amount, double multiplier) => throw new NotImplementedException();

    /// <summary>The part of the damage that armour keeps off; without a unit, as the hero screens show it.</summary>
    public static double GetArmorReduction(SceneObject? unit, double armor) => throw new NotImplementedException();

    public static bool RollElementResist(ElementType element, IReadOnlyDictionary<ElementType, float> resists) => throw new NotImplementedException();
}
