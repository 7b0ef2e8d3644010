using System.Numerics;
using Vellumbra.Content;

namespace Vellumbra.Drawing;

/// <summary>
/// Sparks, smoke, leaves: many small pictures that fly off and fade. Lengths are units of the battlefield, and two numbers
/// are the least and the most. Nothing flies in a game that nobody looks at.
/// </summary>
public sealed class Particles : Component, IDrawn
{
    private const int Most = 300;

    private readonly List<Particle> flying = [];
    private float due;
    private float passed;
    private bool isPlaying;

    public Picture? Picture { get; set; }

    /// <summary>Begins whenever the object is switched on.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>How many fly off together at the beginning.</summary>
    public int Burst { get; set; }

    /// <summary>How many follow each second.</summary>
    public float Rate { get; set; }

    /// <summary>How long more of them follow; 0 for as long as nobody stops it.</summary>
    public float Seconds { get; set; }

    /// <summary>Seconds that each lives.</summary>
    public Vector2 Life { get; set; } = new(0.4f, 0.7f);

    public Vector2 Speed { get; set; } = new(1, 2);

    /// <summary>Degrees, counter-clockwise from the object's right.</summary>
    public float Direction { get; set; } = 90;

    /// <summary>Degrees around the direction.</summary>
    public float Spread { get; set; } = 360;

    /// <summary>They start within this distance.</summary>
    public float Radius { get; set; }

    /// <summary>Width at the beginning.</summary>
    public Vector2 Size { get; set; } = new(0.3f, 0.5f);

    /// <summary>Width at the end, against that at the beginning.</summary>
    public float Growth { get; set; } = 1;

    /// <summary>Degrees a second.</summary>
    public Vector2 Spin { get; set; }

    /// <summary>Pull downwards; negative for smoke.</summary>
    public float Weight { get; set; }

    /// <summary>The part of its speed that each loses in a second.</summary>
    public float Drag { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    public bool Glows { get; set; }

    /// <summary>They move along with the object instead of staying where they were set free.</summary>
    public bool Follows { get; set; }

    public int Depth { get; set; } = FieldDepth.Effects;

    /// <summary>Something flies, or still will.</summary>
    public bool IsAlive => isPlaying || flying.Count > 0;

    public void Play()
    {
        if (!Engine.IsShown)
        {
            return;
        }

        (isPlaying, passed, due) = (true, 0, Burst);
        Emit();
    }

    /// <summary>Sets no more free; those that fly may end.</summary>
    public void Stop() => isPlaying = false;

    /// <summary>Stops and takes away what flies.</summary>
    public void Clear()
    {
        isPlaying = false;
        flying.Clear();
    }

    public void Draw(DrawList list)
    {
        if (Picture == null)
        {
            return;
        }

        var height = Picture.Size.Y / Picture.Size.X;
        foreach (var one in flying)
        {
            var age = one.Age / one.Life;
            var size = one.Size * (1 + ((Growth - 1) * age));
            var place = Matrix3x2.CreateScale(size, size * height) * Matrix3x2.CreateRotation(one.Angle) * Matrix3x2.CreateTranslation(one.Place);

            // The first half shows in full, so that a spark is seen at all.
            list.Picture(Picture, Follows ? place * Object.World : place, Vector2.One, Colour.WithAlpha(Colour.A * Math.Min(1, 2 * (1 - age))), Glows);
        }
    }

    protected override void Enabled()
    {
        if (PlaysAtOnce)
        {
            Play();
        }
    }

    protected override void Disabled() => Clear();

    protected override void Frame()
    {
        if (!IsAlive)
        {
            return;
        }

        var seconds = Engine.Delta;
        var slower = MathF.Max(0, 1 - (Drag * seconds));
        for (var i = flying.Count - 1; i >= 0; i--)
        {
            var one = flying[i];
            one.Age += seconds;
            if (one.Age >= one.Life)
            {
                flying.RemoveAt(i);
                continue;
            }

            one.Speed = (one.Speed * slower) - new Vector2(0, Weight * seconds);
            one.Place += one.Speed * seconds;
            one.Angle += one.Spin * seconds;
            flying[i] = one;
        }

        if (isPlaying)
        {
            passed += seconds;
            due += Rate * seconds;
            Emit();
            isPlaying = Rate > 0 && (Seconds <= 0 || passed < Seconds);
        }
    }

    private void Emit()
    {
        var chance = Chance.Show;
        var from = Follows ? Matrix3x2.Identity : Object.World;
        var scale = new Vector2(from.M11, from.M12).Length();
        for (; due >= 1; due--)
        {
            if (flying.Count >= Most)
            {
                continue;
            }

            var angle = (Direction + (Spread * (chance.Value - 0.5f))) * (MathF.PI / 180);
            var way = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            flying.Add(new Particle
            {
                Place = Vector2.Transform(chance.InCircle() * Radius, from),
                Speed = Vector2.TransformNormal(way * chance.Range(Speed.X, Speed.Y), from),
                Life = MathF.Max(0.01f, chance.Range(Life.X, Life.Y)),
                Size = chance.Range(Size.X, Size.Y) * scale,
                Angle = Spin == Vector2.Zero ? MathF.Atan2(from.M12, from.M11) : chance.Range(0, MathF.Tau),
                Spin = chance.Range(Spin.X, Spin.Y) * (MathF.PI / 180),
            });
        }
    }

    private struct Particle
    {
        public Vector2 Place;
        public Vector2 Speed;
        public float Age;
        public float Life;
        public float Size;
        public float Angle;
        public float Spin;
    }
}
