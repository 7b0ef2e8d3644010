/*
 * Checks how HeroStats.Calculate turns a HeroStatSources into final numbers. Each test fills a
 * source object with the shared Rules and a job from the Job helper, calls Calculate and compares
 * one or more results. Rules has multipliers of 1 and round base values, so the expected numbers
 * can be worked out by hand. Health and damage come out rounded up to whole numbers.
 */
namespace Vellumbra.Tests.Heroes.Roster;

public class HeroStatsTests
{
    private static readonly StatConfiguration Rules = new()
    {
        HeroHealthMultiplier = 1,
        HeroArmorMultiplier = 1,
        HeroDamageMultiplier = 1,
        HeroHealthBaseValue = 100,
        HeroArmorBaseValue = 5,
        HeroDamageBaseValue = 10,
        HeroReincStatMultiplier = 0.5,
        BaseCritRateCap = 0.5,
        BaseDodgeCap = 0.5,
        BaseBlockCap = 0.5,
        BaseAttackSpeedCap = 0.25,
    };

    [Fact]
    public void Health_is_worked_out_step_by_step()
    {
        // The sources come in one after the other: 100 × 10 × (1.25 + 2 × 0.125) = 1500, doubled
        // by two reincarnations at 0.5 each, × 1.25 for the talent, × 1.25 for the orbs = 4687.5,
        // + 10 from items = 4697.5, × 1.5 for runes = 7046.25, × 1.125 for the formation =
        // 7927.03, halved by strength = 3963.5. Rounded up, these are the expected numbers.
        var orbs = Health(1.25);
        var items = Health(10);
        var runes = Health(0.5);
        var formation = Health(0.125);
        (double Expected, HeroStatSources From)[] steps =
        [
            (1500, Hero()),
            (3000, Hero(reincarnations: 2)),
            (3750, Hero(2, TalentLevel.Talented)),
            (4688, Hero(2, TalentLevel.Talented, orbs)),
            (4698, Hero(2, TalentLevel.Talented, orbs, items)),
            (7047, Hero(2, TalentLevel.Talented, orbs, items, runes)),
            (7928, Hero(2, TalentLevel.Talented, orbs, items, runes, formation)),
            (3964, Hero(2, TalentLevel.Talented, orbs, items, runes, formation, strength: 0.5f)),
        ];

        Assert.Equal(steps.Select(step => step.Expected), steps.Select(step => HeroStats.Calculate(step.From).Health));
    }

    /// <summary>Talent and background are added in single precision, and rounding up shows it.</summary>
    [Fact]
    public void The_first_hero_has_106_health() =>
        Assert.Equal(106, HeroStats.Calculate(new()
        {
            Configuration = Rules,
            Job = Job(new() { BaseHealthPercent = 1 }),
            JobLevel = 1,
            Level = 1,
            Talent = TalentLevel.Poor,
            Background = HeroBackground.Farmer,
            AttackInterval = 1,
            Strength = 1,
        }).Health);

    [Fact]
    public void Rates_and_the_interval_stop_at_their_caps()
    {
        // Crit adds up to 0.4 + 0.5 = 0.9 and is cut to 0.65, which lies above the base cap of
        // 0.5. Dodge stays at 0.2, below its cap, and block falls from 0.9 to 0.5. For the
        // interval the cap is a floor: it cannot get shorter than 0.25.
        var stats = HeroStats.Calculate(new()
        {
            Configuration = Rules,
            Job = Job(new() { BaseCritRate = 0.4f, BaseDodge = 0.2f, BaseBlock = 0.9f }),
            JobLevel = 1,
            Level = 1,
            Background = HeroBackground.Merchant,
            AttackInterval = 2,
            OtherBonuses = new Dictionary<StatType, double> { [StatType.CritRate] = 0.5, [StatType.AttackSpeed] = 0.9 },
            Strength = 1,
        });

        Assert.Equal(0.65, stats.CritRate, 6);
        Assert.Equal(0.2, stats.Dodge, 6);
        Assert.Equal(0.5, stats.Block);
        Assert.Equal(0.25f, stats.AttackInterval);
    }

    [Theory]
    [InlineData(StatType.Health, 0.1, 0.2f, 0.12)]
    [InlineData(StatType.CritRate, 0, 0.05f, 0.05)]
    [InlineData(StatType.Toughness, 0.2, 0.1f, 0.32)]
    public void Sets_raise_the_items_own_bonuses_or_the_hero(StatType stat, double items, float sets, double expected)
    {
        // The stat decides how a set counts. Health from items is scaled, 0.1 × 1.2 = 0.12. Crit
        // rate gains the set's value outright, since scaling an item bonus of 0 would leave 0.
        // Toughness compounds, 1.2 × 1.1 - 1 = 0.32.
        var stats = HeroStats.Calculate(new()
        {
            Configuration = Rules,
            Job = Job(new()),
            JobLevel = 1,
            Level = 1,
            AttackInterval = 1,
            ItemBonuses = new Dictionary<StatType, double> { [stat] = items },
            SetBonuses = new Dictionary<StatType, float> { [stat] = sets },
            Strength = 1,
        });

        Assert.Equal(expected, stats.Bonuses[stat], 6);
    }

    /// <summary>A job that strikes every two seconds gains half its base damage, one that strikes every second a quarter.</summary>
    [Theory]
    [InlineData(2, 15)]
    [InlineData(1, 13)]
    public void Slow_weapons_strike_harder(float interval, double expected) =>
        Assert.Equal(expected, HeroStats.Calculate(new()
        {
            Configuration = Rules,
            Job = Job(new() { BaseDamagePercent = 1 }, interval),
            JobLevel = 1,
            Level = 1,
            Talent = TalentLevel.Mediocre,
            Background = HeroBackground.Farmer,
            AttackInterval = 0.5f,
            Strength = 1,
        }).Damage);

    /// <summary>
    /// Without arguments it gives the hero of 1500 health on which the steps build. Groups left at
    /// null count as no bonus.
    /// </summary>
    private static HeroStatSources Hero(
        int reincarnations = 0,
        TalentLevel talent = TalentLevel.Mediocre,
        Dictionary<StatType, double>? orbs = null,
        Dictionary<StatType, double>? items = null,
        Dictionary<StatType, double>? runes = null,
        Dictionary<StatType, double>? formation = null,
        float strength = 1) => new()
        {
            Configuration = Rules,
            Job = Job(new() { BaseHealthPercent = 1.25f, PerLevelHealthPercent = 0.125f }),
            JobLevel = 3,
            Level = 10,
            Reincarnations = reincarnations,
            Talent = talent,
            Background = HeroBackground.Vampire,
            AttackInterval = 1,
            BaseFactors = orbs,
            ItemAmounts = items,
            OtherBonuses = runes,
            FormationBonuses = formation,
            Strength = strength,
        };

    private static Dictionary<StatType, double> Health(double value) => new() { [StatType.Health] = value };

    /// <summary>
    /// The interval goes into the job's main attack and decides the extra damage of slow weapons:
    /// 10 × 1.5 = 15 at two seconds, 10 × 1.25 = 12.5, rounded up to 13, at one. It is separate
    /// from the AttackInterval of the sources. The definition passed in is changed, so callers hand
    /// over a new one.
    /// </summary>
    private static JobViewModel Job(JobTypeDefinition definition, float interval = 1)
    {
        definition.MainAttack = new BasicMeleeActiveSkillModel { BaseCoolDown = interval };
        return new(definition, null, null);
    }
}
