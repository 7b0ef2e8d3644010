/*
 * Walks by blending between two fixed points in Frame, at a rate worked out when the walk begins.
 * Hunting sits on top: HuntLoop calls WalkTo again every half second, until CanHit holds, then
 * stops and reports OnReachedTarget. Listeners therefore hear OnStartWalking at each new aim, not
 * once per hunt.
 */
namespace Vellumbra.Unreached.Skirmish;

/// <summary>Walks a skirmish character straight to a point, or after a target until a blow would reach it.</summary>
public sealed class Walker : Component
{
    private const float SecondsBetweenAims = 0.5f;

    private Vector2 from;
    private Vector2 to;
    private Vector2 aimOffset;
    private float progress;
    private float rate;
    private bool isWalking;
    private bool isHunting;

    /// <summary>Units a second sideways; up and down it goes slower.</summary>
    public float WalkSpeed { get; set; } = 1;

    /// <summary>Aim at any of the target's spots instead of the nearest.</summary>
    public bool HuntRandomAttackSpot { get; set; } = true;

    public void WalkTo(Vector2 point)
    {
        if (Get<Alive>()!.IsDead)
        {
            return;
        }

        (from, to, progress, isWalking) = (Object.Position, point, 0, true);
        var way = to - from;
        var distance = way.Length();
        // Share of the way per second. For a way of (3, 4) at WalkSpeed 1 it is (0.6 + 0.4 * 0.6)
        // / 5 = 0.168, about six seconds. A way of no length gives infinity, and the next Frame
        // arrives.
        rate = (0.6f + (0.4f * Math.Abs(distance > 0 ? way.X / distance : 1))) * WalkSpeed / distance;
        Object.Tell(one => one.OnStartWalking(to.X < from.X));
    }

    public void StopWalking()
    {
        isWalking = false;
        // Sent even if no walk was under way.
        Object.Tell(one => one.OnStopWalking());
    }

    public void StartHunting(Alive target)
    {
        isHunting = true;
        StartRoutine(nameof(HuntLoop), HuntLoop(target));
    }

    public void StopHunting()
    {
        isHunting = false;
        StopRoutine(nameof(HuntLoop));
    }

    protected override void Created() => aimOffset = new Vector2(Chance.Game.Range(-0.1f, 0.1f), Chance.Game.Range(-0.1f, 0.1f));

    protected override void Frame()
    {
        if (!isWalking)
        {
            return;
        }

        progress += Engine.Delta * rate;
        if (progress < 1)
        {
            Object.Position = Vector2.Lerp(from, to, progress);
        }
        else
        {
            Object.Position = to;
            StopWalking();
        }
    }

    private IEnumerator<Wait> HuntLoop(Alive target)
    {
        // The spot is chosen once per hunt, but its position is read at each aim, so a moving
        // target is followed.
        var spot = HuntRandomAttackSpot ? target.GetRandomAttackableSpot() : target.GetClosestAttackableSpot(Object.Position)!;
        while (isHunting && target.Exists && !Object.CanHit(target.Object.Position))
        {
            WalkTo(spot.Position + aimOffset);
            yield return Wait.Seconds(SecondsBetweenAims);
        }

        StopWalking();
        if (isHunting)
        {
            // Cleared before the message, so that a listener can begin a new hunt from it. The
            // message also comes when the target has been removed, so listeners check Exists.
            isHunting = false;
            Object.Tell(one => one.OnReachedTarget(target));
        }
    }
}
