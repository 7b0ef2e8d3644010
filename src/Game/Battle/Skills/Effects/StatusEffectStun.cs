namespace Vellumbra.Battle.Skills.Effects;

/// <summary>The mark above a stunned unit's head; while it lasts, the unit does nothing.</summary>
[Runs(FrameOrder.Countdowns)]
public sealed class StatusEffectStun : Component, IStatusEffect
{
    public SceneObject? SourceObject => null;

    public AIInterface Owner { get; private set; } = null!;

    public ActiveSkillModelBase? SkillModel => null;

    public int StackCount => 1;

    public void Apply(BaseUnitController controller, float duration, AIInterface owner) => throw new NotImplementedException();

    /// <summary>The stun lasts so long from now on, shorter or longer than before.</summary>
    public void ResetDuration(float duration) => throw new NotImplementedException();

    public void EndStun() => throw new NotImplementedException();

    public bool ConsumeStacks(int count) => throw new NotImplementedException();

    public void Remove() => throw new NotImplementedException();
}
