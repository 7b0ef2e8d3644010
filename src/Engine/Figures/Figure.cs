namespace Vellumbra.Figures;

/// <summary>
/// A jointed body that is dressed slot by slot and moved by clips. It stands on its object's place, faces right, and turns
/// when its scale is mirrored. Clips and their events run in every game; poses are worked out only when it is drawn.
/// </summary>
public sealed partial class Figure : Component, IMovesFigure
{
    public const string Idle = "Idle";

    /// <summary>The stance in which the legs go on while the rest of the body acts.</summary>
    public const string Run = "Run";

    private FigureRig? rig;
    private FigureClip? stanceClip;
    private float stanceTime;
    private FigureClip? action;
    private float actionTime;
    private float actionSpeed;
    private int nextEvent;
    private Action<string>? eventReached;
    private Action? ended;
    private Action? dropped;

    /// <summary>The name of its file among the content's figures.</summary>
    public string Definition
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                rig = Engine.Content is { } pack && value.Length > 0 ? FigureRig.Find(pack, value) : null;
                StopAction();
                Undress();
                ChooseStance();
            }
        }
    } = "";

    /// <summary>What is held, such as "Bow": clips that have a form for it take that.</summary>
    public string WeaponType
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                ChooseStance();
            }
        }
    } = "";

    /// <summary>The clip that plays on beneath all actions. One that doesn't loop stays at its end; one that the figure lacks is "Idle".</summary>
    public string Stance
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                ChooseStance();
            }
        }
    } = Idle;

    /// <summary>How fast all clips go by, the stance's too.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The clip that the stance has come down to.</summary>
    public string? StanceClip => stanceClip?.Definition.Name;

    /// <summary>How long the stance's clip takes.</summary>
    public float StanceSeconds => stanceClip?.Definition.Length ?? 0;

    /// <summary>The clip of the action that plays now, if any.</summary>
    public string? Action => action?.Definition.Name;

    public bool HasClip(string clip) => rig?.FindClip(clip, WeaponType) != null;

    /// <summary>Plays a clip once over the stance. It replaces one that still plays, whose events are then lost. Each play ends in one of two ways.</summary>
    /// <param name="eventReached">Told each event of the clip once, at its time.</param>
    /// <param name="ended">Called when the clip has come to its end.</param>
    /// <param name="dropped">Called when it goes before that: for another clip, or because the figure stops.</param>
    /// <returns>False when the figure has no such clip; nothing happens then.</returns>
    public bool Play(string clip, float speed = 1, Action<string>? eventReached = null, Action? ended = null, Action? dropped = null)
    {
        if (rig?.FindClip(clip, WeaponType) is not { } found)
        {
            return false;
        }

        StopAction();
        BeginBlend();
        (action, actionTime, actionSpeed, nextEvent) = (found, 0, speed, 0);
        (this.eventReached, this.ended, this.dropped) = (eventReached, ended, dropped);
        return true;
    }

    /// <summary>Goes back to the stance; what the action had still to tell is lost.</summary>
    public void StopAction()
    {
        if (action != null)
        {
            BeginBlend();
            var told = dropped;
            (action, eventReached, ended, dropped) = (null, null, null, null);
            told?.Invoke();
        }
    }

    void IMovesFigure.Move(float seconds)
    {
        seconds *= Speed;
        if (stanceClip != null)
        {
            stanceTime += seconds;
            var length = stanceClip.Definition.Length;
            if (stanceTime >= length)
            {
                stanceTime = stanceClip.Definition.Loop ? stanceTime % length : length;
            }
        }

        if (action != null)
        {
            MoveAction(seconds);
        }
    }

    protected override void Enabled() => stanceTime = stanceClip is { Definition.Loop: true } ? Chance.Show.Value * stanceClip.Definition.Length : 0;

    protected override void Disabled()
    {
        StopAction();
        Stance = Idle;
        Expression = DefaultExpression;
        Flash = 0;
        hasPose = false;
    }

    protected override void Reset() => Undress();

    private void ChooseStance()
    {
        if ((rig?.FindClip(Stance, WeaponType) ?? rig?.FindClip(Idle, WeaponType)) is { } found && found != stanceClip)
        {
            BeginBlend();
            (stanceClip, stanceTime) = (found, 0);
        }
    }

    private void MoveAction(float seconds)
    {
        var playing = action!;
        actionTime += seconds * actionSpeed;
        var events = playing.Definition.Events;
        while (nextEvent < events.Count && events[nextEvent].Time <= actionTime)
        {
            // Whoever is told may start another clip.
            eventReached?.Invoke(events[nextEvent++].Name);
            if (action != playing || nextEvent == 0)
            {
                return;
            }
        }

        if (actionTime >= playing.Definition.Length)
        {
            var told = ended;
            dropped = null;
            StopAction();
            told?.Invoke();
        }
    }
}
