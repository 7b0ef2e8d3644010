namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Keeps its unit from casting anything but its main attack.</summary>
[Runs(FrameOrder.Countdowns)]
public sealed class Silence : Component, IStatusEffect
{
    public SceneObject? SourceObject => null;

    public AIInterface Owner { get; private set; } = null!;

    public ActiveSkillModelBase? SkillModel { get; private set; }

    public int StackCount { get; private set; }

    public bool ConsumeStacks(int count) => throw new NotImplementedException();

    public void Remove() => throw new NotImplementedException();
}
