namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Something that acts on a unit for a while: a buff, a shield, a stun, damage over time.</summary>
public interface IStatusEffect
{
    /// <summary>Where the effect came from, if that still exists.</summary>
    SceneObject? SourceObject { get; }

    /// <summary>The unit that carries it.</summary>
    AIInterface Owner { get; }

    /// <summary>The skill that made it; none for a stun.</summary>
    ActiveSkillModelBase? SkillModel { get; }

    int StackCount { get; }

    /// <summary>Takes stacks away; true when the request was carried out.</summary>
    bool ConsumeStacks(int count);

    void Remove();
}
