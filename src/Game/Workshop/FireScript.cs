namespace Vellumbra.Workshop;

/// <summary>Lets the light of a forge burn unsteadily.</summary>
public sealed class FireScript : Component
{
    protected override void Frame()
    {
        var time = (float)Engine.RealTime;
        Get<Sprite>()!.Alpha = 0.5f + (0.25f * MathF.Sin(time * 7)) + (0.15f * MathF.Sin(time * 17));
    }
}
