namespace Vellumbra;

/// <summary>A sequence of steps with waits between them; it ends with the component that started it.</summary>
public sealed class Routine
{
    internal Routine(Component owner, string name, IEnumerator<Wait> steps) => (Owner, Name, Steps) = (owner, name, steps);

    public string Name { get; }

    public bool IsRunning { get; internal set; } = true;

    internal Component Owner { get; }

    internal IEnumerator<Wait> Steps { get; }

    internal Wait Wait { get; set; }

    internal double Due { get; set; }

    /// <summary>The step in which the wait began.</summary>
    internal long Since { get; set; }

    /// <summary>Inside its own step: a routine stopped now is disposed only when the step has returned.</summary>
    internal bool IsStepping { get; set; }
}

/// <summary>The running routines of a game, stepped in the order of their start.</summary>
public sealed class Routines(Engine engine)
{
    private readonly List<Routine> running = [];

    /// <summary>What a routine has waited for, work or another routine, has ended: the next step leads it on.</summary>
    public bool AreAnswered => running.Exists(static routine => routine.Wait.On is Task { IsCompleted: true } or Routine { IsRunning: false });

    internal Routine Start(Component owner, string name, IEnumerator<Wait> steps)
    {
        Stop(owner, name);
        var routine = new Routine(owner, name, steps);
        if (!owner.Object.IsActive)
        {
            engine.Report(new InvalidOperationException($"The routine \"{name}\" of {owner.GetType().Name} can't run: {owner.Object.Name} is switched off."));
            End(routine);
            return routine;
        }

        running.Add(routine);
        Advance(routine);
        return routine;
    }

    /// <param name="name">Without it, all of the owner's routines end.</param>
    internal void Stop(Component owner, string? name = null)
    {
        for (var i = running.Count - 1; i >= 0; i--)
        {
            if (running[i].Owner == owner && (name == null || running[i].Name == name))
            {
                End(running[i]);
            }
        }
    }

    internal void Step()
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            if (running[i] is { IsRunning: true } routine && IsOver(routine))
            {
                Advance(routine);
            }
        }

        running.RemoveAll(static r => !r.IsRunning);
    }

    internal void EndFrame()
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            if (running[i] is { IsRunning: true, Wait.What: Wait.Kind.EndOfFrame } routine)
            {
                Advance(routine);
            }
        }
    }

    private bool IsOver(Routine routine) => routine.Wait.What switch
    {
        Wait.Kind.Frame => true,
        Wait.Kind.Seconds => engine.Time >= routine.Due - 1e-6,
        Wait.Kind.RealSeconds => engine.RealTime >= routine.Due - 1e-6,
        Wait.Kind.Task => routine.Since < engine.StepCount && ((Task)routine.Wait.On!).IsCompleted,
        Wait.Kind.Routine => !((Routine)routine.Wait.On!).IsRunning,
        _ => false,
    };

    private void Advance(Routine routine)
    {
        if (routine.Wait.On is Task { Exception: { } failure })
        {
            engine.Report(failure);
        }

        routine.IsStepping = true;
        var goesOn = false;
        try
        {
            goesOn = routine.Steps.MoveNext();
        }
        catch (Exception e)
        {
            engine.Report(e);
        }

        routine.IsStepping = false;
        if (!goesOn || !routine.IsRunning)
        {
            routine.IsRunning = true;
            End(routine);
            return;
        }

        (routine.Wait, routine.Since) = (routine.Steps.Current, engine.StepCount);
        routine.Due = routine.Wait.Length + (routine.Wait.What == Wait.Kind.RealSeconds ? engine.RealTime : engine.Time);
    }

    private void End(Routine routine)
    {
        if (!routine.IsRunning)
        {
            return;
        }

        routine.IsRunning = false;
        if (!routine.IsStepping)
        {
            engine.Guard(routine.Steps.Dispose);
        }
    }
}
