namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Stands between its unit and the hits that it takes.</summary>
[Runs(FrameOrder.Countdowns)]
public sealed class Shield : Component, IStatusEffect
{
    public ShieldType ShieldType { get; private set; }

    public SceneObject? SourceObject { get; private set; }

    public AIInterface Owner { get; private set; } = null!;

    public ActiveSkillModelBase? SkillModel { get; private set; }

    public int StackCount => 1;

    /// <summary>Decides all that becomes of a hit. The damage is what armour has left of it.</summary>
    public void InterceptDamage(double damage, ElementType element, bool crit, float vampirism, bool trueDamage, SceneObject aggressorObject) =>
        throw new NotImplementedException();

    public bool ConsumeStacks(int count) => throw new NotImplementedException();

    public void Remove() => throw new NotImplementedException();
}
