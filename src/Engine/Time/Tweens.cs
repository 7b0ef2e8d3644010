namespace Vellumbra;

/// <summary>An action on an object, due once at a moment of game time or again and again in real time.</summary>
public sealed class Timer
{
    internal Timer(SceneObject on, double due, Action action, double period = 0) => (On, Due, Action, Period) = (on, due, action, period);

    public bool IsRunning { get; internal set; } = true;

    internal SceneObject On { get; }

    internal double Due { get; set; }

    internal Action Action { get; }

    /// <summary>Real seconds from one run to the next; 0 for an action that runs once.</summary>
    internal double Period { get; }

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

    /// <summary>
    /// Runs the action now and then again after so many real seconds each. It rests while the object is switched off, runs at
    /// once when that is back, and ends when it is reused or destroyed. The same action started anew takes the place of the old one.
    /// </summary>
    public Timer Every(SceneObject on, double seconds, Action action)
    {
        timers.Find(timer => timer.IsRunning && timer.On == on && timer.Period > 0 && timer.Action.Method == action.Method)?.Stop();
        var timer = new Timer(on, engine.RealTime + seconds, action, seconds);
        timers.Add(timer);
        action();
        return timer;
    }

    public bool IsMoving(object target) => tweens.Exists(tween => tween.IsRunning && ReferenceEquals(tween.Target, target));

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

        for (var i = 0; i < timers.Count; i++)
        {
            if (ReferenceEquals(timers[i].On, target))
            {
                timers[i].IsRunning = false;
            }
        }
    }

    /// <summary>Stops what waits for its one run; what repeats only rests.</summary>
    internal void SwitchOff(SceneObject on)
    {
        for (var i = 0; i < timers.Count; i++)
        {
            if (timers[i].On == on && timers[i].Period == 0)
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
            if (!timer.IsRunning)
            {
                continue;
            }

            if (timer.Period > 0)
            {
                if (timer.On.IsActive && engine.RealTime >= timer.Due - 1e-6)
                {
                    timer.Due = engine.RealTime + timer.Period;
                    engine.Guard(timer.Action);
                }
            }
            else if (engine.Time >= timer.Due - 1e-6)
            {
                timer.IsRunning = false;
                engine.Guard(timer.Action);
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
}
