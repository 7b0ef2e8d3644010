/*
 * Moves bodies that are on show, apart from the rules of the skirmish. EyesBlink and
 * RandomCharacterController run on their own timers, while DemoHeroController waits to be called.
 * The timers and choices draw from Chance.Show and hand VisualController a fixed type, because its
 * PlayAttack and PlayDeath without one would draw from Chance.Game.
 */
using Vellumbra.Figures;

namespace Vellumbra.Unreached.Skirmish;

/// <summary>Closes a figure's eyes for a moment, now and then.</summary>
public sealed class EyesBlink : Component
{
    private float countdown;

    public Figure Eyes { get; set; }

    public Picture? OpenedEye { get; set; }

    public Picture? ClosedEye { get; set; }

    public float BlinkDuration { get; set; } = 0.1f;

    public float BlinkFrequencyMin { get; set; } = 2;

    public float BlinkFrequencyMax { get; set; } = 5;

    public void SetEyeSprite(Picture? picture) => Eyes.Dress("Eyes", picture);

    protected override void Started() => countdown = Pause();

    protected override void Frame()
    {
        countdown -= Engine.Delta;
        if (countdown < 0)
        {
            StartRoutine(nameof(Blink), Blink());
            // Counted from the closing of the eyes, so BlinkDuration is part of the pause and
            // should stay below BlinkFrequencyMin.
            countdown = Pause();
        }
    }

    private float Pause() => Chance.Show.Range(BlinkFrequencyMin, BlinkFrequencyMax);

    private IEnumerator<Wait> Blink()
    {
        SetEyeSprite(ClosedEye);
        yield return Wait.Seconds(BlinkDuration);
        SetEyeSprite(OpenedEye);
    }
}

/// <summary>Has a body do something else every few seconds.</summary>
public sealed class RandomCharacterController : Component
{
    public VisualController Anim { get; set; }

    protected override void Started() => StartRoutine(nameof(ActionLoop), ActionLoop());

    private IEnumerator<Wait> ActionLoop()
    {
        while (true)
        {
            // Waits first, so the body keeps its starting look for two to four seconds.
            yield return Wait.Seconds(Chance.Show.Range(2f, 4f));
            PlayRandomAction();
        }
    }

    private void PlayRandomAction()
    {
        // The upper bound is left out: 0 walks, 1 to 3 attack, cast or die, and 4 takes a hit,
        // each one time in five.
        var action = Chance.Show.Range(0, 5);
        if (action == 0)
        {
            Anim.PlayWalk();
            return;
        }

        // Replaces a walking or dead stance left from the last round, since attacks, casts and
        // hits do not set a stance themselves.
        Anim.PlayIdle();
        var type = Chance.Show.Range(0, 2);
        switch (action)
        {
            case 1:
                Anim.PlayAttack(type);
                break;
            case 2:
                Anim.PlayCast(type);
                break;
            case 3:
                Anim.PlayDeath(type);
                break;
            default:
                Anim.PlayHit();
                break;
        }
    }
}

/// <summary>One call for each thing that a body can do, for the buttons of a showcase.</summary>
public sealed class DemoHeroController : Component
{
    public VisualController Anim { get; set; }

    public void Walk() => Anim.PlayWalk();

    public void Idle() => Anim.PlayIdle();

    public void Hit() => Anim.PlayHit();

    public void Attack1() => Anim.PlayAttack(0);

    public void Attack2() => Anim.PlayAttack(1);

    public void Death1() => Anim.PlayDeath(0);

    /// <summary>
    /// Type 1 also mirrors the body, so a second call turns it back.
    /// </summary>
    public void Death2() => Anim.PlayDeath(1);

    public void Cast1() => Anim.PlayCast(0);

    public void Cast2() => Anim.PlayCast(1);
}
