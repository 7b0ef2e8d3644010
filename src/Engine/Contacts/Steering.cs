using System.Numerics;

namespace Vellumbra;

/// <summary>Walks an object to a point, around others who steer too. It only says how far to go; whoever asks moves the object.</summary>
public sealed class Steering : Component
{
    private const float SettleSpeed = 1.5f;

    /// <summary>How much room the object wants around itself.</summary>
    public float Radius { get; set; } = 0.5f;

    public Vector2 Target { get; set; }

    /// <summary>Units in a second with a free way.</summary>
    public float Speed { get; set; }

    /// <summary>The most that it does while it gives way.</summary>
    public float MaxSpeed { get; set; }

    /// <summary>Where the object was when the crowd was last put in order.</summary>
    internal Vector2 Place { get; set; }

    internal int Rank { get; set; }

    /// <summary>The way to go in so much game time.</summary>
    public Vector2 Movement(float seconds)
    {
        var way = Target - Object.Position;
        var distance = way.Length();
        if (distance < 1e-4f)
        {
            return Vector2.Zero;
        }

        var ahead = way / distance;
        var velocity = (ahead * Math.Min(Speed, distance / seconds)) + (Engine.Contacts.Crowd.GiveWay(this, ahead) * Speed);
        var speed = velocity.Length();
        return velocity * (speed > MaxSpeed ? MaxSpeed / speed * seconds : seconds);
    }

    /// <summary>The way to go, slowly, for one who stands too close to others; zero where there is room.</summary>
    public Vector2 Apart(float seconds)
    {
        var away = Engine.Contacts.Crowd.GiveWay(this, Vector2.Zero);
        return away.LengthSquared() < 1 ? Vector2.Zero : Vector2.Normalize(away) * (SettleSpeed * seconds);
    }

    /// <summary>The way, slowly, to a better place nearby; zero for one who has about reached it.</summary>
    public Vector2 Settle(Vector2 place, float seconds)
    {
        var way = place - Object.Position;
        return way.LengthSquared() < 0.1f ? Vector2.Zero : Vector2.Normalize(way) * (SettleSpeed * seconds);
    }

    protected override void Enabled() => Engine.Contacts.Crowd.Add(this);

    protected override void Disabled() => Engine.Contacts.Crowd.Remove(this);
}
