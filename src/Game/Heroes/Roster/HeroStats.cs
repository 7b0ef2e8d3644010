namespace Vellumbra.Heroes.Roster;

/// <summary>What a hero's numbers follow from. Bonuses are fractions, unless said otherwise.</summary>
public sealed class HeroStatSources
{
    public required StatConfiguration Configuration { get; init; }

    public required JobViewModel Job { get; init; }

    public required int JobLevel { get; init; }

    public required int Level { get; init; }

    public int Reincarnations { get; init; }

    public TalentLevel Talent { get; init; }

    public HeroBackground Background { get; init; }

    /// <summary>Seconds between two basic attacks, as job and skill tree give them.</summary>
    public required float AttackInterval { get; init; }

    /// <summary>Factors from the hero's own orbs; 1 where there is none.</summary>
    public IReadOnlyDictionary<StatType, double>? BaseFactors { get; init; }

    /// <summary>Amounts that the worn items add.</summary>
    public IReadOnlyDictionary<StatType, double>? ItemAmounts { get; init; }

    /// <summary>Relative bonuses of the worn items.</summary>
    public IReadOnlyDictionary<StatType, double>? ItemBonuses { get; init; }

    /// <summary>What the sets among the worn items raise: some of it the items' own bonuses, some the hero.</summary>
    public IReadOnlyDictionary<StatType, float>? SetBonuses { get; init; }

    /// <summary>Runes, zone and mastery nodes together.</summary>
    public IReadOnlyDictionary<StatType, double>? OtherBonuses { get; init; }

    /// <summary>What the orbs of the whole formation do for the hero's place.</summary>
    public IReadOnlyDictionary<StatType, double>? FormationBonuses { get; init; }

    /// <summary>A last factor on health, armour and damage; below 1 for clones.</summary>
    public required float Strength { get; init; }
}

/// <summary>A hero's numbers in battle. The order in which bonuses are added, multiplied and rounded decides them.</summary>
public sealed class HeroStats
{
    private static readonly StatType[] BonusOrder =
    [
        StatType.Armor, StatType.AttackSpeed, StatType.CritDamage, StatType.CritRate, StatType.Damage, StatType.Health, StatType.DodgeRate,
        StatType.BlockRate, StatType.Vampirism, StatType.Toughness, StatType.Accuracy, StatType.StunResist,
    ];

    private HeroStats(Dictionary<StatType, double> basis, Dictionary<StatType, double> bonuses) => (Base, Bonuses) = (basis, bonuses);

    /// <summary>Before the relative bonuses; <see cref="StatType.AttackSpeed"/> is an interval in seconds.</summary>
    public Dictionary<StatType, double> Base { get; }

    /// <summary>Fractions of health, damage, armour and interval; amounts for all else.</summary>
    public Dictionary<StatType, double> Bonuses { get; }

    public double Health { get; private init; }

    public double Armor { get; private init; }

    public double Damage { get; private init; }

    public float AttackInterval { get; private init; }

    public double CritRate { get; private init; }

    public double Dodge { get; private init; }

    public double Block { get; private init; }

    public double CritRateCap { get; private init; }

    public double DodgeCap { get; private init; }

    public double BlockCap { get; private init; }

    public double CritDamage => Total(StatType.CritDamage);

    public double Vampirism => Total(StatType.Vampirism);

    public double Toughness => Total(StatType.Toughness);

    public double Accuracy => Total(StatType.Accuracy);

    public double StunResist => Total(StatType.StunResist);

    public static HeroStats Calculate(HeroStatSources from)
    {
        var (job, rules) = (from.Job, from.Configuration);
        var background = HeroBonuses.Backgrounds[from.Background];
        var talent = HeroBonuses.TalentFactor(from.Talent) - 1;

        var (promotions, level) = (from.JobLevel - 1, from.Level);
        var health = Math.Ceiling(rules.HeroHealthMultiplier * ((job.BaseHealthPercent + (job.PerLevelHealthPercent * promotions)) * level) * rules.HeroHealthBaseValue);
        var armor = Math.Ceiling(rules.HeroArmorMultiplier * ((job.BaseArmorPercent + (job.PerLevelArmorPercent * promotions)) * level) * rules.HeroArmorBaseValue);
        var damage = Math.Ceiling(rules.HeroDamageMultiplier * ((job.BaseDamagePercent + (job.PerLevelDamagePercent * promotions)) * level) * rules.HeroDamageBaseValue);

        var basis = new Dictionary<StatType, double>
        {
            [StatType.Health] = Grown(health + (health * from.Reincarnations * rules.HeroReincStatMultiplier), talent + background.GetValueOrDefault(StatType.Health)),
            [StatType.Armor] = Grown(armor + (armor * from.Reincarnations * rules.HeroReincStatMultiplier), talent + background.GetValueOrDefault(StatType.Armor)),
            [StatType.Damage] = Grown(damage + (damage * from.Reincarnations * rules.HeroReincStatMultiplier), talent + background.GetValueOrDefault(StatType.Damage)),
            [StatType.AttackSpeed] = from.AttackInterval * (1 - (double)background.GetValueOrDefault(StatType.AttackSpeed)),
            [StatType.CritDamage] = job.BaseCritDamage + 0.5f + (double)background.GetValueOrDefault(StatType.CritDamage),
            [StatType.CritRate] = job.BaseCritRate + 0.01f,
            [StatType.DodgeRate] = job.BaseDodge,
            [StatType.BlockRate] = job.BaseBlock,
            [StatType.Vampirism] = job.BaseVampirism + (double)background.GetValueOrDefault(StatType.Vampirism),
            [StatType.Toughness] = 0,
            [StatType.Accuracy] = 0,
            [StatType.StunResist] = 0,
        };

        var bonuses = new Dictionary<StatType, double>(BonusOrder.Length);
        foreach (var stat in BonusOrder)
        {
            basis[stat] = (basis[stat] * (from.BaseFactors?.GetValueOrDefault(stat, 1) ?? 1)) + Of(from.ItemAmounts, stat);
            bonuses[stat] = Of(from.OtherBonuses, stat) + WithSets(stat, Of(from.ItemBonuses, stat), from.SetBonuses?.GetValueOrDefault(stat) ?? 0);
        }

        // Slow weapons strike harder. The job's own interval counts, not the one that the skill tree has shortened.
        basis[StatType.Damage] += Math.Ceiling(damage * job.MainAttack.BaseCoolDown * 0.25);

        // What raises the chance of a crit, block or dodge in a background raises the cap, not the chance.
        var critCap = rules.BaseCritRateCap + background.GetValueOrDefault(StatType.CritRate);
        var blockCap = rules.BaseBlockCap + background.GetValueOrDefault(StatType.BlockRate);
        var dodgeCap = rules.BaseDodgeCap + background.GetValueOrDefault(StatType.DodgeRate);
        var interval = (float)basis[StatType.AttackSpeed] - (float)(basis[StatType.AttackSpeed] * bonuses[StatType.AttackSpeed]);
        return new HeroStats(basis, bonuses)
        {
            Health = Final(StatType.Health),
            Armor = Final(StatType.Armor),
            Damage = Final(StatType.Damage),
            AttackInterval = Math.Max(interval, (float)rules.BaseAttackSpeedCap),
            CritRate = Math.Min(basis[StatType.CritRate] + bonuses[StatType.CritRate], critCap),
            Block = Math.Min(basis[StatType.BlockRate] + bonuses[StatType.BlockRate], blockCap),
            Dodge = Math.Min(basis[StatType.DodgeRate] + bonuses[StatType.DodgeRate], dodgeCap),
            CritRateCap = critCap,
            BlockCap = blockCap,
            DodgeCap = dodgeCap,
        };

        double Final(StatType stat)
        {
            var value = Grown(basis[stat], bonuses[stat]);
            return Math.Ceiling(Math.Ceiling(value * (1 + Of(from.FormationBonuses, stat))) * from.Strength);
        }
    }

    private static double Grown(double value, double bonus) => value + Math.Ceiling(value * bonus);

    private static double Of(IReadOnlyDictionary<StatType, double>? bonuses, StatType stat) => bonuses?.GetValueOrDefault(stat) ?? 0;

    private static double WithSets(StatType stat, double items, double sets) => stat switch
    {
        StatType.Health or StatType.Damage or StatType.Armor or StatType.AttackSpeed => items + (items * sets),
        StatType.Toughness or StatType.Accuracy or StatType.StunResist => items + (items * sets) + sets,
        _ => items + sets,
    };

    private double Total(StatType stat) => Base[stat] + Bonuses[stat];
}
