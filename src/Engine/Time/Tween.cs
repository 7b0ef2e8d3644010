using System.Numerics;

namespace Vellumbra;

/// <summary>How a tween's value moves between its ends.</summary>
public enum Ease
{
    Out,
    Linear,
    InOut,
    OutBack,
    OutBounce,
    InBounce,
}

/// <summary>
/// Moves a value over time. Runs on game time and eases out unless told otherwise; stops with its target, then without
/// completing. Settings are chained: <c>Tween.Move(coin, place, 0.5f).Delay(0.1f).Then(Collect);</c>
/// </summary>
public sealed class Tween
{
    private readonly Action<float> set;
    private readonly Action? begin;
    private Action? completed;
    private Ease ease = Ease.Out;
    private float wait;
    private bool isEndless;
    private bool backAndForth;
    private bool hasBegun;

    private Tween(object target, float seconds, Action<float> set, Action? begin = null)
    {
        Target = target;
        Seconds = seconds;
        this.set = set;
        this.begin = begin;
        Engine.Current.Tweens.Add(this);
    }

    internal object Target { get; }

    internal float Seconds { get; }

    internal bool IsReal { get; private set; }

    /// <summary>In seconds. A float would stand still after some days of an endless loop.</summary>
    internal double Passed { get; private set; }

    public bool IsRunning { get; internal set; } = true;

    /// <summary>From one number to another.</summary>
    public static Tween Value(object target, float from, float to, float seconds, Action<float> set) =>
        new(target, seconds, t => set(from + ((to - from) * t)));

    /// <summary>The object's local place, from where it is when the tween begins.</summary>
    public static Tween Move(SceneObject target, Vector2 to, float seconds)
    {
        var from = Vector2.Zero;
        return new(target, seconds, t => target.LocalPosition = Vector2.Lerp(from, to, t), () => from = target.LocalPosition);
    }

    /// <summary>The object's place in the scene.</summary>
    public static Tween MoveInScene(SceneObject target, Vector2 to, float seconds)
    {
        var from = Vector2.Zero;
        return new(target, seconds, t => target.Position = Vector2.Lerp(from, to, t), () => from = target.Position);
    }

    public static Tween Scale(SceneObject target, Vector2 to, float seconds)
    {
        var from = Vector2.One;
        return new(target, seconds, t => target.LocalScale = Vector2.Lerp(from, to, t), () => from = target.LocalScale);
    }

    /// <summary>Swells by the strength and swings back to the scale it had.</summary>
    public static Tween Punch(SceneObject target, Vector2 strength, float seconds, int swings, float elasticity = 0.5f)
    {
        var from = Vector2.One;
        return new Tween(target, seconds, t =>
        {
            var swing = MathF.Sin(t * MathF.PI * swings) * (1 - t);
            target.LocalScale = from + (strength * (swing > 0 ? swing : swing * elasticity));
        }, () => from = target.LocalScale).Eased(Ease.Linear);
    }

    /// <summary>Through all points on a smooth curve.</summary>
    public static Tween Path(SceneObject target, IReadOnlyList<Vector2> points, float seconds) => new(target, seconds, t =>
    {
        var along = t * (points.Count - 1);
        var i = Math.Clamp((int)along, 0, points.Count - 2);
        var u = along - i;
        var (a, b, c, d) = (points[Math.Max(0, i - 1)], points[i], points[i + 1], points[Math.Min(points.Count - 1, i + 2)]);
        target.Position = 0.5f * ((2 * b) + ((c - a) * u) + (((2 * a) - (5 * b) + (4 * c) - d) * u * u) + (((3 * b) - a - (3 * c) + d) * u * u * u));
    });

    public Tween Eased(Ease how)
    {
        ease = how;
        return this;
    }

    public Tween Delay(float seconds)
    {
        wait = seconds;
        return this;
    }

    /// <summary>Runs on real time, also while the game is paused.</summary>
    public Tween Real()
    {
        IsReal = true;
        return this;
    }

    /// <summary>Repeats without end.</summary>
    public Tween Loop(bool andBack = true)
    {
        (isEndless, backAndForth) = (true, andBack);
        return this;
    }

    public Tween Then(Action action)
    {
        completed += action;
        return this;
    }

    /// <summary>Ends the tween where it is, without its completion.</summary>
    public void Stop() => IsRunning = false;

    internal void Step(float seconds)
    {
        Passed += seconds;
        if (Passed < wait)
        {
            return;
        }

        if (!hasBegun)
        {
            hasBegun = true;
            begin?.Invoke();
        }

        var turns = Seconds <= 0 ? double.PositiveInfinity : (Passed - wait) / Seconds;
        var isOver = !isEndless && turns >= 1;
        var turn = isOver ? 0 : (int)turns;
        var at = isOver ? 1 : (float)(turns - turn);
        set(Curve(backAndForth && turn % 2 == 1 ? 1 - at : at));
        if (isOver && IsRunning)
        {
            IsRunning = false;
            completed?.Invoke();
        }
    }

    private float Curve(float t) => ease switch
    {
        Ease.Linear => t,
        Ease.InOut => t * t * (3 - (2 * t)),
        Ease.OutBack => 1 + (2.7f * MathF.Pow(t - 1, 3)) + (1.7f * MathF.Pow(t - 1, 2)),
        Ease.OutBounce => Bounce(t),
        Ease.InBounce => 1 - Bounce(1 - t),
        _ => t * (2 - t),
    };

    private static float Bounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => (7.5625f * (t - (1.5f / 2.75f)) * (t - (1.5f / 2.75f))) + 0.75f,
        < 2.5f / 2.75f => (7.5625f * (t - (2.25f / 2.75f)) * (t - (2.25f / 2.75f))) + 0.9375f,
        _ => (7.5625f * (t - (2.625f / 2.75f)) * (t - (2.625f / 2.75f))) + 0.984375f,
    };
}
