/*
 * Checks a loaded configuration and returns one message for each broken rule, or nothing when it
 * passes. Reflection finds the properties marked with PositiveAttribute, so marking a new numeric
 * one is enough to have it checked; the negated comparison reports NaN too. The other rules
 * compare keys with one another and give null when they hold, which OfType drops at the end.
 */
using System.Reflection;

namespace Vellumbra.Model;

public partial class StatConfiguration
{
    /// <summary>What would break the game, each with the name of its key. A configuration with problems must not be played with.</summary>
    public IEnumerable<string> Problems() => ((IEnumerable<string?>)
    [
        .. typeof(StatConfiguration).GetProperties().Where(key => key.IsDefined(typeof(PositiveAttribute)) && !(Convert.ToDouble(key.GetValue(this)) > 0))
            .Select(key => $"{key.Name} must be above 0."),
        Reaches(HeroTalentPTable?.Values, HeroTalentRandomRange) ? null : $"{nameof(HeroTalentPTable)} must ascend up to {nameof(HeroTalentRandomRange)}.",
        Reaches(HeroTalentPremiumPTable?.Values, HeroTalentPremiumRandomRange)
            ? null
            : $"{nameof(HeroTalentPremiumPTable)} must ascend up to {nameof(HeroTalentPremiumRandomRange)}.",
        SurvivalLootPartsPerWaveMin > SurvivalLootPartsPerWaveMax ? $"{nameof(SurvivalLootPartsPerWaveMin)} is above {nameof(SurvivalLootPartsPerWaveMax)}." : null,
        AdChestGemMin > AdChestGemMax ? $"{nameof(AdChestGemMin)} is above {nameof(AdChestGemMax)}." : null,
        ItemIdsInMiscChests is { Count: > 0 } ? null : $"{nameof(ItemIdsInMiscChests)} is empty.",
        LootTable5v5 is null || LootTable9v9 is null ? $"{nameof(LootTable5v5)} and {nameof(LootTable9v9)} must both be there." : null,
        VipPerksPerLevel is null || !VipPerksPerLevel.Keys.Order().SequenceEqual(Enumerable.Range(1, VipPerksPerLevel.Count))
            ? $"{nameof(VipPerksPerLevel)} must have the levels 1, 2, 3 and on without a gap."
            : null,
        HeroCountRequirementByWorldId is null || HeroLevelRequirementByWorldId is null
            || !HeroCountRequirementByWorldId.Keys.Order().SequenceEqual(HeroLevelRequirementByWorldId.Keys.Order())
            ? $"{nameof(HeroCountRequirementByWorldId)} and {nameof(HeroLevelRequirementByWorldId)} must have the same worlds."
            : null,
    ]).OfType<string>();

    /// <summary>
    /// True if the thresholds strictly ascend in table order and the last one covers the range, so
    /// that each roll finds a talent. With a range of 100, thresholds 60, 90, 100 pass, and a roll
    /// of 95 lands on the third; 60, 90 fail, as 95 would find none. A missing or empty table fails
    /// before its last entry is read.
    /// </summary>
    private static bool Reaches(IReadOnlyList<int>? thresholds, int range) =>
        thresholds is { Count: > 0 } && thresholds.Zip(thresholds.Skip(1)).All(pair => pair.First < pair.Second) && thresholds[^1] >= range;

    /// <summary>Rules divide or multiply by the key: left out, it would stop or empty the game.</summary>
    [AttributeUsage(AttributeTargets.Property)]
    private sealed class PositiveAttribute : Attribute;
}
