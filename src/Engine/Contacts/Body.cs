using System.Numerics;

namespace Vellumbra;

/// <summary>Lets an object be pushed: it slides and soon comes to rest. Its mass is 1; switched off, it can't be moved.</summary>
public sealed class Body : Component
{
    /// <summary>How fast a body comes to rest: a push of so much moves it by about 1 unit.</summary>
    public const float Drag = 6;

    private Vector2 force;

    /// <summary>Units in a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>A single push.</summary>
    public void Push(Vector2 impulse) => Velocity += IsEnabled ? impulse : Vector2.Zero;

    /// <summary>A force that lasts for one contact step; whoever presses on has to call again in each.</summary>
    public void Press(Vector2 newtons) => force += IsEnabled ? newtons : Vector2.Zero;

    internal void Move()
    {
        if (force == Vector2.Zero && Velocity == Vector2.Zero)
        {
            return;
        }

        Velocity = (Velocity + (force * Contacts.StepSeconds)) / (1 + (Drag * Contacts.StepSeconds));
        force = Vector2.Zero;
        if (Velocity.LengthSquared() < 1e-4f)
        {
            Velocity = Vector2.Zero;
            return;
        }

        Object.Position += Velocity * Contacts.StepSeconds;
    }

    protected override void Disabled() => Velocity = force = Vector2.Zero;
}
