/*
 * Defines three mutable structs that hold data only, so assigning or passing one copies its values
 * and a change to the copy leaves the source as it was.
 */
namespace ZorvaneGameServer.Model;

// Values of the shared model that the game itself does not read.

public struct ClassType
{
    public string? Name { get; set; }
    public string? AvatarIconName { get; set; }
    public string? PrefabName { get; set; }
    public float Speed { get; set; }
    public int Damage { get; set; }
    public int Health { get; set; }
    public int Armor { get; set; }
    public float ReloadRate { get; set; }
    public float Range { get; set; }
    public bool IsMelee { get; set; }
    public float CritBase { get; set; }
    public float CritPerLevel { get; set; }
    public float CritDamage { get; set; }
}

public struct AuraModel
{
    public string? Name { get; set; }
    public string? SelfPrefabName { get; set; }
    public string? OthersPrefabName { get; set; }
    public float SpriteScale { get; set; }
    public float EffectPerLevel { get; set; }
    public float RangePerLevel { get; set; }
    public int UpgradeLevel { get; set; }
    public int GoldUpgradeCost { get; set; }
    public int UnlockCost { get; set; }
    /// <summary>
    /// A number, not a bool, so a check has to compare it; a default struct holds 0.
    /// </summary>
    public int IsUnlocked { get; set; }
}

public struct PassiveSkillModel
{
    public string? Name { get; set; }
    /// <summary>
    /// Left unset, this reads as DamageBoost, the member with value 0, and not as "no effect".
    /// </summary>
    public PassiveEffectType EffectType { get; set; }
    public float EffectPerLevel { get; set; }
    public int UpgradeLevel { get; set; }
}
