/*
 * Moves a traveller along a path towards one target, frame by frame. Enabled fixes the aim and
 * starts the path, so traveller and target must be set before the effect is switched on. Frame
 * then checks the target, advances the path and, at its end, calls Arrive before Finish. HitTarget
 * is not called here; a subclass decides when the hit lands.
 */
namespace Vellumbra.Battle.Skills.Effects;

/// <summary>What flies to one unit: a missile, or the caster itself. It ends without a hit when the target dies on the way.</summary>
[Runs(FrameOrder.Movers)]
public abstract class TargetedFlight : SkillEffect
{
    private ObjectRef target;
    private Vector2 targetOffset;
    private FlightPath path;

    /// <summary>The shooter's side.</summary>
    public UnitSide Owner { get; set; }

    public ICombatant FiringUnit { get; set; }

    public float DamagePercentage { get; set; } = 1;

    public float PushbackForce { get; set; } = 2;

    /// <summary>Units in a second.</summary>
    public float Speed { get; set; } = 1;

    public SceneObject? TargetObject
    {
        get => target.Value;
        set => target = value;
    }

    public bool TracksTarget { get; set; } = true;

    public bool ShouldUseBezierCurve { get; set; } = true;

    /// <summary>What is moved.</summary>
    protected abstract SceneObject? Traveller { get; }

    public virtual void HitTarget(AIInterface target)
    {
        // Uses the stored FiringUnit and Owner, not the shooter's components, so these skills do
        // not depend on the shooter still being active.
        SkillViewModel.ApplyOnHitSkills(FiringUnit, Owner, Shooter, target.Object, [target.Object]);
        SpawnCollisionEffect();
        Strike(target);
    }

    /// <summary>Shows the hit where the flight is seen to end.</summary>
    public void SpawnCollisionEffect() =>
        Show(CollisionPrefab, (Object.GetBelow<Airborne>()?.Object ?? Object).Position, Object.LocalScale.X > 0.1f ? Object.LocalScale : null);

    protected virtual void Arrive(AIInterface target)
    {
    }

    protected override void Enabled()
    {
        base.Enabled();
        if (Traveller is { } traveller && TargetObject is { } aim)
        {
            // Picked once per flight and added again whenever the end follows the target, so the
            // aim point does not jitter.
            targetOffset = new Vector2(Chance.Game.Range(-0.5f, 0.5f), Chance.Game.Range(0.5f, 2f));
            path = FlightPath.Begin(traveller.Position, aim.Position + targetOffset, Engine.Time);
        }
    }

    protected override void Frame()
    {
        if (IsFinished)
        {
            return;
        }

        // Checked before progress, so a target that dies in the last frame is not hit either.
        if (Traveller is not { } traveller || TargetObject is not { IsActive: true } aim
            || aim.Get<AIInterface>() is not { } unit || unit.IsDead())
        {
            Finish();
            return;
        }

        var t = path.Progress(Engine.Time, Speed);
        if (t >= 1)
        {
            Arrive(unit);
            Finish();
            return;
        }

        if (TracksTarget)
        {
            path.End = aim.Position + targetOffset;
        }

        var next = path.At(t, ShouldUseBezierCurve);
        // Only a traveller other than this object is held by StayInSight; a missile moves freely.
        traveller.Position = traveller == Object ? next : BaseUnitController.StayInSight(traveller.Position, next);
    }

    protected override IEnumerator<Wait> WaitAndDestroy() => FadeAndReturn();
}
