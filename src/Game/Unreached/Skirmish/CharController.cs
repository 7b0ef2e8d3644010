/*
 * Passes orders to the Walker and the Fighter, and turns the messages they send back into looks.
 * AttackTarget begins a hunt, OnReachedTarget lets the blows start, and OnTargetOutOfReach resumes
 * the hunt, so the two take turns until the target dies or another order comes. A new order first
 * goes through Stop, which ends both.
 */
namespace Vellumbra.Unreached.Skirmish;

/// <summary>Takes a skirmish character's orders, and keeps its walking, fighting and looks in step.</summary>
public sealed class CharController : Component, ISkirmishListener
{
    private Alive? target;

    /// <summary>From an order until it has been carried out.</summary>
    public bool HasOrder { get; private set; }

    /// <summary>Also once it has been removed.</summary>
    public bool IsDead => Get<Alive>() is not { IsDead: false };

    private VisualController Visual => Get<VisualController>()!;

    private Walker Walker => Get<Walker>()!;

    private Fighter Fighter => Get<Fighter>()!;

    public void AttackTarget(Alive target)
    {
        // Repeating the order for the same target must not restart a hunt or a swing under way.
        if (target != this.target)
        {
            Stop();
            this.target = target;
            Walker.StartHunting(target);
            // Set last, because Stop clears it, both itself and through the OnStopWalking message.
            HasOrder = true;
        }
    }

    public void MoveToPoint(Vector2 point)
    {
        Stop();
        Walker.WalkTo(point);
        HasOrder = true;
    }

    public void Stop()
    {
        target = null;
        Fighter.StopAttacking();
        Walker.StopHunting();
        Walker.StopWalking();
        HasOrder = false;
    }

    void ISkirmishListener.OnStartWalking(bool left)
    {
        if (!IsDead)
        {
            Visual.SetFacingLeft(left);
            Visual.PlayWalk();
        }
    }

    void ISkirmishListener.OnStopWalking()
    {
        if (!IsDead)
        {
            Visual.PlayIdle();
            // The end of a hunt's walk counts too, so HasOrder is already false while the blows
            // fall.
            HasOrder = false;
        }
    }

    void ISkirmishListener.OnReachedTarget(Alive target)
    {
        if (!IsDead && target.Exists)
        {
            Face(target);
            Fighter.StartAttacking(target);
        }
    }

    void ISkirmishListener.OnAttack(Alive target)
    {
        if (!IsDead && target.Exists)
        {
            Face(target);
            Visual.PlayAttack();
        }
    }

    void ISkirmishListener.OnTargetOutOfReach(Alive target)
    {
        if (!IsDead && target.Exists)
        {
            // Goes straight to the Walker, since AttackTarget would ignore a target that is
            // already set.
            Walker.StartHunting(target);
        }
    }

    void ISkirmishListener.OnTargetDied(Alive target) => HasOrder = false;

    void ISkirmishListener.OnHit(Fighter attacker)
    {
        if (!IsDead)
        {
            Visual.PlayHit();
        }
    }

    void ISkirmishListener.OnDeath()
    {
        // IsDead is true by now, so the OnStopWalking sent from here does not set the idle stance.
        Stop();
        Get<Collider>()?.IsOn = false;
        Visual.PlayDeath();
    }

    private void Face(Alive other) => Visual.SetFacingLeft(other.Object.Position.X < Object.Position.X);
}
