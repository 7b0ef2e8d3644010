/*
 * Turns the orders of BaseUnitController into clip and stance names on a single Figure. The shared
 * base looks that figure up and leaves the cosmetic hooks empty, so a subclass overrides just
 * those it has a clip for. Standing and walking are set as the figure's Stance, while an attack
 * goes through Play. A skill calls onHit in the same call that begins the attack clip, so its
 * effect does not wait for the picture.
 */
using Vellumbra.Figures;

namespace Vellumbra.Unreached;

/// <summary>Drives a body whose blows land as soon as they begin, whatever it shows.</summary>
public abstract class SimpleUnitController : BaseUnitController
{
    public Figure? Animator { get; protected set; }

    protected override void FindBody() => Animator = Object.GetBelow<Figure>(true);

    protected override void SetAnimationSpeed(float mainAttackCooldown)
    {
    }

    protected override void ResetAlpha()
    {
    }

    protected override void SetDefaultExpression()
    {
    }

    protected override void SetStunnedExpression()
    {
    }

    protected override void SetAnimationStateReady(bool ready)
    {
    }
}

/// <summary>For monsters with the clips "Idle", "Walk", "Attack" and "Dead". An attack is never cut short.</summary>
public sealed class RorizozaUnitController : SimpleUnitController
{
    public override void ResetAnimation() => PlayAnimation("Idle");

    protected override void FindBody()
    {
        base.FindBody();
        Animator?.Speed = 2;
        PlayAnimation("Idle");
    }

    protected override void SetStunnedExpression() => PlayAnimation("Idle");

    protected override void PlayRunAnimation(bool running) => PlayAnimation(running ? "Walk" : "Idle");

    protected override void SetAnimationStateIdle(bool idle)
    {
        // False changes nothing: the stance stays until another call sets it.
        if (idle)
        {
            PlayAnimation("Idle");
        }
    }

    protected override void PlaySkillAnimation(IReadOnlyList<string>? names, Action onHit)
    {
        PlayAnimation("Attack");
        // Runs even when PlayAnimation has returned early, so a blow counts without a figure or
        // during an earlier attack clip.
        onHit();
    }

    private void PlayAnimation(string name)
    {
        // A request made during an attack is dropped, not kept: "Walk" asked for then leaves
        // Stance as it was.
        if (Animator == null || Animator.Action == "Attack")
        {
            return;
        }

        if (name == "Attack")
        {
            Animator.Play(name);
        }
        else
        {
            Animator.Stance = name;
        }
    }
}

/// <summary>For bodies with the clips "idle", "walk" and "attack".</summary>
public sealed class PlainUnitController : SimpleUnitController
{
    public override void ResetAnimation()
    {
    }

    protected override void PlayRunAnimation(bool running) => Show(running ? "walk" : "idle");

    protected override void SetAnimationStateIdle(bool idle)
    {
        if (idle)
        {
            Show("idle");
        }
    }

    protected override void PlaySkillAnimation(IReadOnlyList<string>? names, Action onHit)
    {
        Animator?.Play("attack");
        onHit();
    }

    private void Show(string state) => Animator?.Stance = state;
}
