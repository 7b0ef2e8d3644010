using Vellumbra.Figures;

namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Marks a unit as somebody's illusion and colours it while it lasts.</summary>
[Runs(FrameOrder.Countdowns)]
public sealed class CloneEffect : Component
{
    private static readonly Colour PlayerTint = new(0, 1, 1, 0.6f);
    private static readonly Colour OtherTint = new(1, 0, 1, 0.6f);

    private readonly List<(Figure Figure, Colour Before)> tinted = [];

    /// <summary>Seconds.</summary>
    public float TimeRemaining { get; private set; }

    public void Set(float duration, UnitSide side)
    {
        TimeRemaining = duration;
        foreach (var figure in Object.GetAllBelow<Figure>(true))
        {
            tinted.Add((figure, figure.Colour));
            figure.Colour = side == UnitSide.Player ? PlayerTint : OtherTint;
        }
    }

    public void Remove() => Object.Remove(this);

    protected override void Frame()
    {
        TimeRemaining -= Engine.Delta;
        if (TimeRemaining <= 0)
        {
            Remove();
        }
    }

    // The body is used again: it must not keep the colour.
    protected override void Destroyed()
    {
        foreach (var (figure, before) in tinted)
        {
            figure.Colour = before;
        }
    }
}
