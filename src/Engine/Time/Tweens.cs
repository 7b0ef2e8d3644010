namespace Vellumbra;

/// <summary>A one-shot action on an object, due at a moment of game time.</summary>
public sealed class Timer
{
    internal Timer(SceneObject on, double due, Action action) => (On, Due, Action) = (on, due, action);

    public bool IsRunning { get; internal set; } = true;

    internal SceneObject On { get; }

    internal double Due { get; }

    internal Action Action { get; }

    public void Stop() => IsRunning = false;
}

/// <summary>The running timers and tweens of a game.</summary>
public sealed class Tweens(Engine engine)
{
    private readonly List<Timer> timers = [];
    private readonly List<Tween> tweens = [];

    /// <summary>Runs the action after so many game seconds unless the object is switched off, reused or destroyed before.</summary>
    public Timer After(SceneObject on, double seconds, Action action)
    {
        var timer = new Timer(on, engine.Time + seconds, action);
        timers.Add(timer);
        return timer;
    }

    /// <summary>Stops everything that moves the target, and its timers, without completing any of it.</summary>
    public void StopAll(object target)
    {
        for (var i = 0; i < tweens.Count; i++)
        {
            if (ReferenceEquals(tweens[i].Target, target))
            {
                tweens[i].IsRunning = false;
            }
        }

        if (target is SceneObject on)
        {
            StopTimers(on);
        }
    }

    internal void StopTimers(SceneObject on)
    {
        for (var i = 0; i < timers.Count; i++)
        {
            if (timers[i].On == on)
            {
                timers[i].IsRunning = false;
            }
        }
    }

    internal void Add(Tween tween) => tweens.Add(tween);

    internal void Step()
    {
        // Timers set by a timer wait for the next step, so that one of 0 seconds can't fire again in the same pass.
        var count = timers.Count;
        for (var i = 0; i < count; i++)
        {
            var timer = timers[i];
            if (timer.IsRunning && engine.Time >= timer.Due - 1e-6)
            {
                timer.IsRunning = false;
                Guard(timer.Action);
            }
        }

        timers.RemoveAll(static t => !t.IsRunning);

        count = tweens.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = tweens[i];
            if (!tween.IsRunning)
            {
                continue;
            }

            try
            {
                tween.Step(tween.IsReal ? (float)Engine.StepSeconds : engine.Delta);
            }
            catch (Exception e)
            {
                tween.IsRunning = false;
                engine.Report(e);
            }
        }

        tweens.RemoveAll(static t => !t.IsRunning);
    }

    private void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            engine.Report(e);
        }
    }
}
