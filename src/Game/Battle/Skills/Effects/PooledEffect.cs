using Vellumbra.Drawing;

namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Something that is shown in battle for a while, fades, and goes back to its pool.</summary>
public abstract class PooledEffect : Component
{
    private const double Pause = 0.5;

    /// <summary>Taken away at the end.</summary>
    public Particles[] ParticleSystemsToStopOnDestroy { get; set; } = [];

    /// <summary>May fade at the end; all that the template has, if it names none.</summary>
    public Particles[] ParticleSystemsToWaitForOnDestroy { get; set; } = [];

    /// <summary>The effect has done its work and only fades.</summary>
    protected bool IsFinished { get; set; }

    protected void Finish()
    {
        IsFinished = true;
        StartRoutine(nameof(WaitAndDestroy), WaitAndDestroy());
    }

    /// <summary>Returns the object once all particles and the trail have faded.</summary>
    protected virtual IEnumerator<Wait> WaitAndDestroy()
    {
        ClearParticles();
        foreach (var particles in ParticleSystemsToWaitForOnDestroy)
        {
            particles.Stop();
        }

        foreach (var motion in Object.GetAllBelow<Motion>())
        {
            motion.Leave();
        }

        while (Array.Exists(ParticleSystemsToWaitForOnDestroy, static one => one.IsAlive) || Object.GetBelow<Trail>()?.IsAlive == true)
        {
            yield return Wait.Seconds(Pause);
        }

        if (Engine.IsShown)
        {
            yield return Wait.Seconds(Motion.LeaveSeconds);
        }

        Engine.Pools.Return(Object);
    }

    /// <summary>The release of missiles and of what carries a unit: half a second at least, two and a half at most.</summary>
    protected IEnumerator<Wait> FadeAndReturn()
    {
        ClearParticles();
        for (var attemptsRemaining = 3; Array.Exists(ParticleSystemsToWaitForOnDestroy, static one => one.IsAlive); attemptsRemaining--)
        {
            foreach (var particles in ParticleSystemsToWaitForOnDestroy)
            {
                if (attemptsRemaining > 0)
                {
                    particles.Stop();
                }
                else
                {
                    particles.Clear();
                }
            }

            yield return Wait.Seconds(Pause);
        }

        yield return Wait.Seconds(Pause);
        Engine.Pools.Return(Object);
    }

    /// <summary>Leaves another effect at the place, if there is one to leave.</summary>
    protected void Show(Template? effect, Vector2 at, Vector2? scale)
    {
        if (effect == null)
        {
            return;
        }

        var shown = SceneObjectUtils.Spawn(effect, at);
        if (scale is { } size)
        {
            shown.LocalScale = size;
        }

        shown.Active = true;
    }

    protected override void Created()
    {
        if (ParticleSystemsToStopOnDestroy.Length + ParticleSystemsToWaitForOnDestroy.Length == 0)
        {
            ParticleSystemsToWaitForOnDestroy = [.. Object.GetAllBelow<Particles>(true)];
        }
    }

    protected override void Enabled() => IsFinished = false;

    private void ClearParticles()
    {
        foreach (var particles in ParticleSystemsToStopOnDestroy)
        {
            particles.Clear();
        }
    }
}
