namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Carries the unit that it hangs on to a target and strikes it on contact.</summary>
[Runs(FrameOrder.Movers)]
public sealed class Charge : Component;
