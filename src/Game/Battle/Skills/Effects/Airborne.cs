namespace Vellumbra.Battle.Skills.Effects;

/// <summary>
/// Shows its object above the one that it hangs on, however that is turned. Units and missiles have their place on the
/// ground; arrows are seen to fly at the height of a hand.
/// </summary>
[Runs(FrameOrder.Movers)]
public sealed class Airborne : Component
{
    public float Height { get; set; } = 1.2f;

    protected override void Enabled() => Rise();

    protected override void LateFrame()
    {
        if (Engine.IsShown)
        {
            Rise();
        }
    }

    private void Rise() => Object.Position = Object.Parent!.Position + new Vector2(0, Height);
}
