namespace Vellumbra.Battle.Units;

/// <summary>An effect that raises or lowers one of its unit's values while it lasts.</summary>
public interface IBonusEffect : IStatusEffect
{
    BuffType BuffType { get; }

    /// <summary>What it adds now, with all its stacks: 0.2 is a fifth more.</summary>
    float BuffPercentage { get; }
}
