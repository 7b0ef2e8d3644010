namespace Vellumbra.Battle.Units;

/// <summary>Drives a unit: it picks targets, walks and starts casts.</summary>
[Runs(FrameOrder.Controllers)]
public abstract partial class BaseUnitController : Component
{
    public int StunCount { get; set; }

    public int SilenceCount { get; set; }
}
