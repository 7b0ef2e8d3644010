using Vellumbra.Drawing;

namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Puts a passing effect away once its particles have flown: a hit, a puff of smoke, a death.</summary>
public sealed class AutoDestruct : Component
{
    private const double Pause = 0.5;

    /// <summary>Goes back to the pool instead of being destroyed.</summary>
    public bool OnlyDeactivate { get; set; } = true;

    /// <summary>Whose end is awaited, along with that of all below it; if nothing is said, all that the object has.</summary>
    public Particles? DestructWhenNotAlive { get; set; }

    protected override void Enabled() => StartRoutine(nameof(Watch), Watch());

    private IEnumerator<Wait> Watch()
    {
        do
        {
            yield return Wait.Seconds(Pause);
        }
        while ((DestructWhenNotAlive?.Object ?? Object).GetAllBelow<Particles>().Exists(static one => one.IsAlive));

        if (OnlyDeactivate)
        {
            Engine.Pools.Return(Object);
        }
        else
        {
            Object.Destroy();
        }
    }
}
