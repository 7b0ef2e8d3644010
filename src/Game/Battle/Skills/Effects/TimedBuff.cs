namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Raises or lowers one quantity of its unit for a while. Whoever computes the quantity asks for the sum of the buffs.</summary>
[Runs(FrameOrder.Countdowns)]
public sealed class TimedBuff : Component, IStatusEffect
{
    public BuffType BuffType { get; private set; }

    /// <summary>0.25 is a quarter more; below 0 it weakens.</summary>
    public float BuffPercentage { get; private set; }

    public float TimeRemaining { get; private set; }

    public SceneObject? SourceObject => null;

    public AIInterface Owner { get; private set; } = null!;

    public ActiveSkillModelBase? SkillModel { get; private set; }

    public int StackCount { get; private set; }

    public void Set(TimedBuffActiveSkillModel model, AIInterface owner) => throw new NotImplementedException();

    public void Refresh(TimedBuffActiveSkillModel model) => throw new NotImplementedException();

    public bool ConsumeStacks(int count) => throw new NotImplementedException();

    public void Remove() => throw new NotImplementedException();
}
