namespace ZorvaneServer.Model.Model.Creep;

/// <summary>An enemy, or a unit that skills and jobs call.</summary>
public class CreepDefinition : BasicUnitModel
{
    public int Id { get; set; }
}

/// <summary>What makes a creep a boss.</summary>
public class BossModifierDefinition
{
    /// <summary>Follows the boss's name.</summary>
    public string NamePostfix { get; set; }

    /// <summary>Added to the scale.</summary>
    public float ScaleModifier { get; set; }

    /// <summary>Added to the speed.</summary>
    public double SpeedModifier { get; set; }

    public double MainAttackStunChance { get; set; }
    public double MainAttackStunDuration { get; set; }

    /// <summary>
    /// Factors for health, damage and armour (rounded up to whole numbers) and for the attack's cooldown; the rates and the
    /// critical damage are added.
    /// </summary>
    public Dictionary<StatType, double>? StatModifiers { get; set; }

    public List<ActiveSkillModelBase>? ActiveSkills { get; set; }

    /// <summary>Whether such a boss may meet new players: it neither stuns nor calls others.</summary>
    public bool IsPlain => MainAttackStunChance <= 0 && ActiveSkills?.Exists(skill => skill is SpawnUnitActiveSkillModel) != true;
}
