using System.Numerics;

namespace Vellumbra;

/// <summary>Walks an object to a point, around others who steer too. It only says how far to go; whoever asks moves the object.</summary>
public sealed class Steering : Component
{
    private const float SettleSpeed = 1.5f;

    /// <summary>Who has hardly got anywhere for so long goes around those in the way.</summary>
    private const double PatienceSeconds = 1;

    private Vector2 lastSeen;
    private double watchedSince = double.NegativeInfinity;
    private double walkedAt = double.NegativeInfinity;
    private float detour;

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
        var turn = Engine.Contacts.Crowd.GiveWay(this, ahead);
        Watch(ahead, turn);
        if (detour != 0)
        {
            ahead = new Vector2(-ahead.Y, ahead.X) * detour;
        }

        var velocity = (ahead * Math.Min(Speed, distance / seconds)) + (turn * Speed);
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

    /// <summary>Neighbours who push from the front can hold one up for ever. He takes the side to which they leave more room.</summary>
    private void Watch(Vector2 ahead, Vector2 turn)
    {
        var now = Engine.Time;
        if (now - walkedAt > PatienceSeconds / 2)
        {
            (watchedSince, lastSeen, detour) = (now, Object.Position, 0);
        }
        else if (now - watchedSince >= PatienceSeconds)
        {
            if (Vector2.Distance(Object.Position, lastSeen) > Speed * 0.2f)
            {
                detour = 0;
            }
            else if (detour != 0)
            {
                // There was no way on that side either.
                detour = -detour;
            }
            else
            {
                detour = (ahead.X * turn.Y) - (ahead.Y * turn.X) < 0 ? -1 : 1;
            }

            (watchedSince, lastSeen) = (now, Object.Position);
        }

        walkedAt = now;
    }

    protected override void Enabled() => Engine.Contacts.Crowd.Add(this);

    protected override void Disabled() => Engine.Contacts.Crowd.Remove(this);
}
