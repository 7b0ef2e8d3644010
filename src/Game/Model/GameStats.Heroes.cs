/*
 * Turns a hero's background, talent and worn equipment, and the jobs' values at a promotion level,
 * into numbers and display text. The rules come from HeroBonuses and ItemSets; the code here
 * fetches heroes' items and job definitions and passes them on. Whatever concerns sets starts at
 * Worn, so piece counts, bonuses and descriptions rest on the same equipment. Nothing is cached
 * here: each call reads the current state again.
 */
namespace Vellumbra.Model;

public static partial class GameStats
{
    /// <summary>What each background raises, without the stats that it does not.</summary>
    public static IReadOnlyDictionary<HeroBackground, OrderedDictionary<StatType, float>> BackgroundStatModifiers => HeroBonuses.Backgrounds;

    /// <summary>The background's bonuses for every stat, 0 where it has none.</summary>
    public static Dictionary<StatType, float> GetBackgroundBonuses(HeroBackground background)
    {
        // Zeros go in first, as the background's own table leaves out the stats it does not raise.
        // A background without an entry in that table throws.
        var bonuses = Filled(0f);
        foreach (var (stat, bonus) in HeroBonuses.Backgrounds[background])
        {
            bonuses[stat] = bonus;
        }

        return bonuses;
    }

    public static float GetTalentMultiplier(TalentLevel talent) => HeroBonuses.TalentFactor(talent);

    /// <summary>Pieces worn of each set; what takes both hands counts twice.</summary>
    public static OrderedDictionary<EquipmentCategory, int> GetCountByEquipmentCategory(JobBasedHeroViewModel hero) => ItemSets.Count(Worn(hero));

    /// <summary>What all sets in force add to each stat.</summary>
    public static Dictionary<StatType, float> GetItemSetBonuses(JobBasedHeroViewModel hero)
    {
        // The += below reads the old value first, so each stat needs its entry beforehand. Two
        // sets that raise one stat by 0.05 and 0.03 give 0.08.
        var sum = Filled(0f);
        foreach (var (stat, bonus) in GetItemSetBonusesByCategory(hero).Values.SelectMany(bonuses => bonuses))
        {
            sum[stat] += bonus;
        }

        return sum;
    }

    /// <summary>The sets in force with their bonuses.</summary>
    public static OrderedDictionary<EquipmentCategory, OrderedDictionary<StatType, float>> GetItemSetBonusesByCategory(JobBasedHeroViewModel hero) =>
        ItemSets.Active(Worn(hero));

    /// <summary>A line for each set in force.</summary>
    public static string GetActiveSetBonusDescription(JobBasedHeroViewModel hero)
    {
        // Counted from the same worn items as the sets below, so that each set in force finds its
        // key here; a missing one would throw.
        var counts = GetCountByEquipmentCategory(hero);
        return string.Join('\n', GetItemSetBonusesByCategory(hero).Select(set =>
            UiUtils.ColorizeText($"{set.Key} ({counts[set.Key]}) - {Listed(set.Value.Select(bonus => (bonus.Key, bonus.Value)))}", set.Key)));
    }

    /// <summary>What a set gives at each number of pieces; those that the hero wears are bright.</summary>
    public static string GetDescription(EquipmentCategory category, JobBasedHeroViewModel? hero)
    {
        // Leaves before the bonuses of the category are looked up below.
        if (category == EquipmentCategory.Basic)
        {
            return "";
        }

        // Without a hero, or without a piece of this category, the count is 0 and tiers that ask
        // for one or more pieces turn grey.
        var pieces = hero is null ? 0 : GetCountByEquipmentCategory(hero).GetValueOrDefault(category);
        // Each line shows the full bonus of its tier, not what it adds to the tier before: 0.1 at
        // a factor of 0.5 reads as 5 percent.
        var tiers = ItemSets.Tiers.Select(tier => UiUtils.WhiteOrGreyText(
            $"({tier.Pieces}) - {Listed(ItemSets.Bonuses[category].Select(bonus => (bonus.Stat, bonus.Bonus * tier.Factor)))}",
            pieces >= tier.Pieces));
        return string.Join('\n', [$"Item Affinity - {UiUtils.ColoredName(category)}", .. tiers]);
    }

    public static double GetAverageHealthPercentagePerPromotionLevel(int level) => HealthAt(level).Average;

    public static double GetDeviationHealthPercentagePerPromotionLevel(int level) => HealthAt(level).Deviation;

    public static double GetAverageDamagePercentagePerPromotionLevel(int level) => DamageAt(level).Average;

    public static double GetDeviationDamagePercentagePerPromotionLevel(int level) => DamageAt(level).Deviation;

    public static double GetAverageArmorPercentagePerPromotionLevel(int level) => ArmorAt(level).Average;

    public static double GetDeviationArmorPercentagePerPromotionLevel(int level) => ArmorAt(level).Deviation;

    /// <summary>
    /// Average and deviation are computed together over all jobs, so each of the two public getters
    /// runs the whole calculation and keeps one half.
    /// </summary>
    private static (double Average, double Deviation) HealthAt(int level) =>
        HeroBonuses.AtPromotionLevel(Jobs.Select(job => (job.BaseHealthPercent, job.PerLevelHealthPercent)), level);

    private static (double Average, double Deviation) DamageAt(int level) =>
        HeroBonuses.AtPromotionLevel(Jobs.Select(job => (job.BaseDamagePercent, job.PerLevelDamagePercent)), level);

    private static (double Average, double Deviation) ArmorAt(int level) =>
        HeroBonuses.AtPromotionLevel(Jobs.Select(job => (job.BaseArmorPercent, job.PerLevelArmorPercent)), level);

    private static IReadOnlyList<JobViewModel> Jobs => HeroFactory.Instance.JobDefinitionVMs;

    /// <summary>
    /// P2 multiplies by 100 and follows the current culture, so bonuses must come as fractions:
    /// 0.125 becomes 12.50 percent.
    /// </summary>
    private static string Listed(IEnumerable<(StatType Stat, float Bonus)> bonuses) =>
        string.Join(", ", bonuses.Select(bonus => $"{bonus.Bonus:P2} {bonus.Stat}"));

    /// <summary>
    /// OfType drops both the nulls of items without a definition and whatever is not equipment, so
    /// neither counts towards a set.
    /// </summary>
    private static IEnumerable<EquipmentItem> Worn(JobBasedHeroViewModel hero) =>
        hero.EquippedItems.Values.Select(Definition).OfType<EquipmentItem>();

    /// <summary>None for an item that the game no longer has.</summary>
    private static ItemBase? Definition(OwnedItem item) => ItemManager.Instance.ItemIndex.GetValueOrDefault(item.ItemId);

    /// <summary>
    /// Gives callers a map that they can add to without checking for keys. The same value goes to
    /// each key, so a reference type would be shared between the stats.
    /// </summary>
    private static Dictionary<StatType, T> Filled<T>(T value)
    {
        var map = new Dictionary<StatType, T>();
        map.PopulateWithValues(() => value);
        return map;
    }
}
