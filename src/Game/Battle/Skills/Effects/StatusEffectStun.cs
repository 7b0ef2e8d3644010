namespace Vellumbra.Battle.Skills.Effects;

/// <summary>The mark above a stunned unit's head; while it lasts, the unit does nothing. It hangs on the unit and comes from a pool.</summary>
[Runs(FrameOrder.Countdowns)]
public sealed class StatusEffectStun : StatusEffect
{
    /// <summary>How far above the unit's place the mark stands, for a unit of scale 1.</summary>
    public const float Height = 3;

    /// <summary>They circle about the head, however low the creature is.</summary>
    public SceneObject Stars { get; set; }

    public BaseUnitController Controller { get; private set; }

    /// <summary>Seconds.</summary>
    public float Duration { get; private set; } = 1;

    public void Apply(BaseUnitController controller, float duration, AIInterface owner)
    {
        Begin(owner, null);
        Controller = controller;
        Stars.LocalPosition = new Vector2(0, owner.Top - Height - 0.5f);
        controller.AddStun();
        ResetDuration(duration);
        Register();
    }

    /// <summary>The stun lasts so long from now on, shorter or longer than before.</summary>
    public void ResetDuration(float duration)
    {
        Duration = duration;
        Engine.Tweens.StopAll(Object);
        After(duration, EndStun);
    }

    public void EndStun() => Remove();

    public override bool ConsumeStacks(int count)
    {
        EndStun();
        return true;
    }

    protected override void LateFrame()
    {
        if (Controller.IsDead || Owner.IsDead())
        {
            EndStun();
        }
        else
        {
            Object.Position = Owner.Object.Position + new Vector2(0, Height * Owner.Object.LocalScale.Y);
        }
    }

    protected override void Release()
    {
        Engine.Tweens.StopAll(Object);
        Controller.RemoveStun();
    }

    protected override void Discard() => Engine.Pools.Return(Object);

    protected override void Disabled() => Remove();
}
