namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Stays where it was placed, or with its target, and strikes all within again and again.</summary>
[Runs(FrameOrder.Movers)]
public sealed class ZoneAoe : Component
{
    public UnitSide Owner { get; set; }

    public bool ShouldTrackTarget { get; set; }
}
