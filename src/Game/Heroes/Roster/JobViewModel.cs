namespace Vellumbra.Heroes.Roster;

/// <summary>A job with its icon and body; shared by all heroes that have it.</summary>
public sealed class JobViewModel(JobTypeDefinition definition, Picture? icon, Template? template)
{
    public Picture? Icon { get; } = icon;

    public Template? Template { get; } = template;

    public int Id => definition.Id;

    public string Name => definition.Name;

    public string Description => definition.Description;

    /// <summary>The job's tier.</summary>
    public int StarRating => definition.StarRating;

    public bool CanDualWield => definition.CanDualWield;

    public List<EquipmentType> UsableEquipmentTypes => definition.UsableEquipmentTypes;

    public CharEquipment DefaultEquipment => definition.DefaultEquipment;

    public float Speed => definition.Speed;

    public float BaseHealthPercent => definition.BaseHealthPercent;

    public float BaseDamagePercent => definition.BaseDamagePercent;

    public float BaseArmorPercent => definition.BaseArmorPercent;

    public float BaseCritRate => definition.BaseCritRate;

    public float BaseCritDamage => definition.BaseCritDamage;

    public float BaseDodge => definition.BaseDodge;

    public float BaseBlock => definition.BaseBlock;

    public float BaseVampirism => definition.BaseVampirism;

    public double JobPowerMultiplier => definition.JobPowerMultiplier;

    public float PerLevelHealthPercent => definition.PerLevelHealthPercent;

    public float PerLevelArmorPercent => definition.PerLevelArmorPercent;

    public float PerLevelDamagePercent => definition.PerLevelDamagePercent;

    /// <summary>Shared by every hero of the job: copy it before changing anything.</summary>
    public ActiveSkillModelBase MainAttack => definition.MainAttack;

    /// <summary>What the player casts with a hero of this job.</summary>
    public ActiveSkillModelBase SpellSkill => definition.SpellSkill;

    public OrderedDictionary<int, IJobUnlock>? JobSkills => definition.JobSkills;

    /// <summary>Other jobs that a hero must have held, with their levels.</summary>
    public Dictionary<int, int>? JobUnlockRequirements => definition.JobUnlockRequirements;

    public string? JobUnlockRequirement => definition.JobUnlockRequirement;

    public int? JobUnlockItemId => definition.JobUnlockItemId;

    /// <summary>Whether heroes of this job can wear such a thing. A blade in the left hand takes one who fights with two.</summary>
    public bool CanWear(EquipmentType type, EquipmentSlot slot) =>
        UsableEquipmentTypes.Contains(type) && (slot != EquipmentSlot.LeftHand || type != EquipmentType.WeaponMelee1H || CanDualWield);

    public bool CanWear(ItemBase? item, EquipmentSlot slot) => item is EquipmentItem worn && CanWear(worn.EquipmentType, slot);
}
