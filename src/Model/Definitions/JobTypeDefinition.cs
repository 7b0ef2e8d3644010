namespace ZorvaneGameServer.Model;

/// <summary>A hero's job.</summary>
public class JobTypeDefinition
{
    /// <summary>The job of a new player's first hero.</summary>
    public const int StartingJobId = 6;

    public int Id { get; set; }
    public string Name { get; set; }
    public string Description { get; set; }
    public string AvatarIconName { get; set; }
    public string PrefabName { get; set; }

    /// <summary>The job's tier, 1 to 5.</summary>
    public int StarRating { get; set; }

    /// <summary>May hold a one-handed weapon in each hand.</summary>
    public bool CanDualWield { get; set; }

    public List<EquipmentType> UsableEquipmentTypes { get; set; }
    public CharEquipment DefaultEquipment { get; set; }
    public float Speed { get; set; }
    public float BaseHealthPercent { get; set; }
    public float BaseDamagePercent { get; set; }
    public float BaseArmorPercent { get; set; }
    public float BaseAttackSpeed { get; set; }
    public float BaseCritRate { get; set; }
    public float BaseCritDamage { get; set; }
    public float BaseDodge { get; set; }
    public float BaseBlock { get; set; }
    public float BaseVampirism { get; set; }
    public double JobPowerMultiplier { get; set; }
    public float PerLevelHealthPercent { get; set; }
    public float PerLevelArmorPercent { get; set; }
    public float PerLevelDamagePercent { get; set; }
    public ActiveSkillModelBase MainAttack { get; set; }

    /// <summary>What the player casts with a hero of this job.</summary>
    public ActiveSkillModelBase SpellSkill { get; set; }

    /// <summary>Job level to what it unlocks.</summary>
    public OrderedDictionary<int, IJobUnlock>? JobSkills { get; set; }

    /// <summary>Other jobs and the levels they must have reached.</summary>
    public Dictionary<int, int>? JobUnlockRequirements { get; set; }

    public string? JobUnlockRequirement { get; set; }
    public int? JobUnlockItemId { get; set; }
}

/// <summary>Something that a job unlocks at a level: a stat bonus, units or a skill.</summary>
public interface IJobUnlock;

public class StatJobUnlock : IJobUnlock
{
    public StatJobUnlock()
    {
    }

    public StatJobUnlock(StatType statType, float statIncrease) => (StatType, StatIncrease) = (statType, statIncrease);

    public float StatIncrease { get; set; }
    public StatType StatType { get; set; }

    public string Description => $"+{StatIncrease:P} {StatType}";
}

/// <summary>Units that fight beside the hero.</summary>
public class UnitJobUnlock : IJobUnlock
{
    public UnitJobUnlock()
    {
    }

    public UnitJobUnlock(int creepDefinitionId, int unitCount, UnitStrengthModifier unitStrengthModifier) =>
        (CreepDefinitionId, UnitCount, UnitStrengthModifier) = (creepDefinitionId, unitCount, unitStrengthModifier);

    public int UnitCount { get; set; }
    public int CreepDefinitionId { get; set; }
    public UnitStrengthModifier UnitStrengthModifier { get; set; }

    /// <summary>The caller passes the definition that <see cref="CreepDefinitionId"/> names.</summary>
    public string GetDescription(BasicUnitModel unitModel) => $"+{UnitCount} {UnitStrengthModifier} {unitModel.Name}";
}
