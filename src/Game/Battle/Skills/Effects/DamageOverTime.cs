namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Hurts or heals its unit again and again for a while.</summary>
public sealed class DamageOverTime : Component, IStatusEffect
{
    public SceneObject? SourceObject { get; private set; }

    public AIInterface Owner { get; private set; } = null!;

    public ActiveSkillModelBase? SkillModel { get; private set; }

    public int StackCount { get; private set; }

    public bool ConsumeStacks(int count) => throw new NotImplementedException();

    public void Remove() => throw new NotImplementedException();
}
