using System.Reflection;

namespace Vellumbra.Model;

public partial class StatConfiguration
{
    /// <summary>What would break the game, each with the name of its key. A configuration with problems must not be played with.</summary>
    public IEnumerable<string> Problems()
    {
        foreach (var key in typeof(StatConfiguration).GetProperties().Where(key => key.IsDefined(typeof(PositiveAttribute))))
        {
            if (!(Convert.ToDouble(key.GetValue(this)) > 0))
            {
                yield return $"{key.Name} must be above 0.";
            }
        }

        if (!Reaches(HeroTalentPTable?.Values, HeroTalentRandomRange))
        {
            yield return $"{nameof(HeroTalentPTable)} must ascend up to {nameof(HeroTalentRandomRange)}.";
        }

        if (!Reaches(HeroTalentPremiumPTable?.Values, HeroTalentPremiumRandomRange))
        {
            yield return $"{nameof(HeroTalentPremiumPTable)} must ascend up to {nameof(HeroTalentPremiumRandomRange)}.";
        }

        if (SurvivalLootPartsPerWaveMin > SurvivalLootPartsPerWaveMax)
        {
            yield return $"{nameof(SurvivalLootPartsPerWaveMin)} is above {nameof(SurvivalLootPartsPerWaveMax)}.";
        }

        if (AdChestGemMin > AdChestGemMax)
        {
            yield return $"{nameof(AdChestGemMin)} is above {nameof(AdChestGemMax)}.";
        }

        if (ItemIdsInMiscChests is not { Count: > 0 })
        {
            yield return $"{nameof(ItemIdsInMiscChests)} is empty.";
        }

        if (LootTable5v5 is null || LootTable9v9 is null)
        {
            yield return $"{nameof(LootTable5v5)} and {nameof(LootTable9v9)} must both be there.";
        }

        if (VipPerksPerLevel is null || !VipPerksPerLevel.Keys.Order().SequenceEqual(Enumerable.Range(1, VipPerksPerLevel.Count)))
        {
            yield return $"{nameof(VipPerksPerLevel)} must have the levels 1, 2, 3 and on without a gap.";
        }

        if (HeroCountRequirementByWorldId is null || HeroLevelRequirementByWorldId is null
            || !HeroCountRequirementByWorldId.Keys.Order().SequenceEqual(HeroLevelRequirementByWorldId.Keys.Order()))
        {
            yield return $"{nameof(HeroCountRequirementByWorldId)} and {nameof(HeroLevelRequirementByWorldId)} must have the same worlds.";
        }
    }

    private static bool Reaches(IReadOnlyList<int>? thresholds, int range) =>
        thresholds is { Count: > 0 } && thresholds.Zip(thresholds.Skip(1)).All(pair => pair.First < pair.Second) && thresholds[^1] >= range;

    /// <summary>Rules divide or multiply by the key: left out, it would stop or empty the game.</summary>
    [AttributeUsage(AttributeTargets.Property)]
    private sealed class PositiveAttribute : Attribute;
}
