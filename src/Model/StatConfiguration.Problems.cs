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

        if (!Reaches(HeroTalentPTable, HeroTalentRandomRange))
        {
            yield return $"{nameof(HeroTalentPTable)} must ascend up to {nameof(HeroTalentRandomRange)}.";
        }

        if (!Reaches(HeroTalentPremiumPTable, HeroTalentPremiumRandomRange))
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

        if (!Ascends(LootTable5v5?.Keys))
        {
            yield return $"{nameof(LootTable5v5)} must have ratings that ascend.";
        }

        if (!Ascends(LootTable9v9?.Keys))
        {
            yield return $"{nameof(LootTable9v9)} must have ratings that ascend.";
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

    private static bool Reaches(OrderedDictionary<TalentLevel, int>? thresholds, int range) =>
        Ascends(thresholds?.Values) && thresholds!.GetAt(thresholds.Count - 1).Value >= range;

    private static bool Ascends(IReadOnlyList<int>? values) =>
        values is { Count: > 0 } && values.Zip(values.Skip(1)).All(pair => pair.First < pair.Second);

    /// <summary>Rules divide or multiply by the key: left out, it would stop or empty the game.</summary>
    [AttributeUsage(AttributeTargets.Property)]
    private sealed class PositiveAttribute : Attribute;
}
