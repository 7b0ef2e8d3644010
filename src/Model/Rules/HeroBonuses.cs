/*
 * Holds fixed lookup tables for a hero's background and talent, and computes how a job value is
 * distributed at a promotion level. The fractions of each background add up to 0.3, whether on one
 * stat or split over two. The inner dictionaries can be written to and are shared by all readers,
 * so a caller that wants to change one must copy it first.
 */
namespace Vellumbra.Rules;

/// <summary>What a hero's origin and talent are worth.</summary>
public static class HeroBonuses
{
    /// <summary>Each background's bonuses, as fractions.</summary>
    public static IReadOnlyDictionary<HeroBackground, OrderedDictionary<StatType, float>> Backgrounds { get; } =
        new Dictionary<HeroBackground, OrderedDictionary<StatType, float>>
        {
            [HeroBackground.Beggar] = new() { [StatType.Health] = 0.15f, [StatType.Damage] = 0.15f },
            [HeroBackground.Blacksmith] = new() { [StatType.Armor] = 0.3f },
            [HeroBackground.Brawler] = new() { [StatType.Damage] = 0.1f, [StatType.Health] = 0.2f },
            [HeroBackground.Chemist] = new() { [StatType.Damage] = 0.3f },
            [HeroBackground.Clerk] = new() { [StatType.DodgeRate] = 0.15f, [StatType.Health] = 0.15f },
            [HeroBackground.Farmer] = new() { [StatType.Health] = 0.3f },
            [HeroBackground.Merchant] = new() { [StatType.CritRate] = 0.15f, [StatType.Health] = 0.15f },
            [HeroBackground.Noble] = new() { [StatType.Armor] = 0.15f, [StatType.Health] = 0.15f },
            [HeroBackground.Nurse] = new() { [StatType.Damage] = 0.15f, [StatType.Vampirism] = 0.15f },
            [HeroBackground.Vampire] = new() { [StatType.Vampirism] = 0.3f },
        };

    /// <summary>A factor on the hero's growth.</summary>
    public static float TalentFactor(TalentLevel talent) => talent switch
    {
        TalentLevel.Poor => 0.75f,
        TalentLevel.Talented => 1.25f,
        TalentLevel.Gifted => 1.5f,
        TalentLevel.Genius => 1.75f,
        _ => 1,
    };

    /// <summary>Mean and spread, over all jobs, of a base value that grows with the job's promotion level, 1 to 10.</summary>
    public static (double Average, double Deviation) AtPromotionLevel(IEnumerable<(float Base, float PerLevel)> jobs, int level)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(level, 1);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(level, 10);
        // Level 1 gives the base itself: a base of 10 with 2 per level is 16 at level 4. The array
        // keeps the jobs from being enumerated again for the average, the sum and the length.
        // Without any job, Average throws.
        var values = jobs.Select(job => job.Base + (job.PerLevel * (level - 1))).ToArray();
        double average = values.Average();
        // Divides by the full count, not by one less: values 2 and 4 have the average 3 and the
        // deviation 1.
        return (average, Math.Sqrt(values.Sum(value => (value - average) * (value - average)) / values.Length));
    }
}
