namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Carries the unit that it hangs on to a place.</summary>
[Runs(FrameOrder.Movers)]
public sealed class MoveTo : Component;
