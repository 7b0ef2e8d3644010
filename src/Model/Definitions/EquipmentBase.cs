/*
 * Holds equipment records with a rank and an experience total, plus the effects that some of them
 * carry. The base class stores what they share, and the subclasses add a bodyguard count, an
 * off-hand effect or a weapon effect with an element. It is plain data, so nothing here turns
 * experience into a level.
 */
namespace ZorvaneServer.Model.Model.Equipment;

/// <summary>Equipment that gains levels from experience; some screens show it.</summary>
public class EquipmentBase
{
    public string Name { get; set; }
    public string SpriteName { get; set; }
    public int[]? UsableByJobTypes { get; set; }
    public EquipmentType Type { get; set; }
    public Dictionary<StatType, int>? Stats { get; set; }
    public int Rank { get; set; }
    public long Experience { get; set; }
}

public class EquipmentAccessory : EquipmentBase
{
    /// <summary>Unit to the number of them.</summary>
    public Dictionary<string, int>? Bodyguards { get; set; }
}

public class EquipmentOffhand : EquipmentBase
{
    /// <summary>
    /// Null when the piece has no effect; a piece carries one at most.
    /// </summary>
    public OffhandEffect? OffhandEffect { get; set; }
}

public class EquipmentWeapon : EquipmentBase
{
    public WeaponEffect? WeaponEffect { get; set; }
    public ElementType ElementType { get; set; }
}

public class EquipmentHead : EquipmentBase;

public class OffhandEffect
{
    /// <summary>
    /// A whole number whose meaning depends on Type, so the two must be changed together.
    /// </summary>
    public int EffectAmount { get; set; }
    public OffhandEffectType Type { get; set; }
}

public class WeaponEffect
{
    public int EffectAmount { get; set; }
    public WeaponEffectType Type { get; set; }
}

public enum EquipmentBonus
{
    Health,
    Damage,
    Armor,
    AttackSpeed,
    CritRate,
    CritDamage,
    Block,
    Bodyguards,
}

public enum OffhandEffectType
{
    Block,
    Dodge,
    SkillDamage,
    SkillCooldown,
    PhysicalArmor,
    MagicArmor,
}

public enum WeaponEffectType
{
    Cold,
    Freeze,
    Stun,
    Poison,
    Ignite,
    Bounce,
}
