/*
 * Moves the Shooter along a FlightPath begun in Enabled, one step each Frame, until it arrives,
 * dies or is switched off; then Finish leaves EndPrefab and lets the effect fade.
 */
namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Carries the unit that it hangs on to a place.</summary>
[Runs(FrameOrder.Movers)]
public sealed class MoveTo : SkillEffect
{
    private FlightPath path;

    /// <summary>Left where the move ends.</summary>
    public Template? EndPrefab { get; set; }

    /// <summary>Units in a second.</summary>
    public float Speed { get; set; } = 1;

    public Vector2 EndPosition { get; set; }

    public bool ShouldUseBezierCurve { get; set; } = true;

    public void SpawnEndPrefab() => Show(EndPrefab, Object.Position, null);

    protected override void Enabled()
    {
        base.Enabled();
        if (Shooter is { } moved)
        {
            // Shooter and EndPosition must be set before switching on; later changes to
            // EndPosition do not bend the path.
            path = FlightPath.Begin(moved.Position, EndPosition, Engine.Time);
        }
    }

    protected override void Frame()
    {
        if (IsFinished)
        {
            return;
        }

        // Time decides, not distance left: 5 units at speed 10 take half a second.
        var t = path.Progress(Engine.Time, Speed);
        if (t < 1 && Shooter is { IsActive: true } moved && moved.Get<AIInterface>()?.IsDead() == false)
        {
            moved.Position = BaseUnitController.StayInSight(moved.Position, path.At(t, ShouldUseBezierCurve));
        }
        else
        {
            Finish();
        }
    }

    protected override IEnumerator<Wait> WaitAndDestroy()
    {
        SpawnEndPrefab();
        return FadeAndReturn();
    }
}
