namespace Vellumbra.Tutorial;

/// <summary>
/// Leads new players through the game. Each tutorial begins by itself when its condition holds, one at a time, and runs to its end
/// once in a player's life. Its steps are a routine that reads like the script of a scene.
/// </summary>
public partial class TutorialManager : Single<TutorialManager>, IManager
{
    /// <summary>Who presses quickly spends hardly more between two battles.</summary>
    private const double SecondsBetweenLooks = 0.5;

    /// <summary>By the ids that the players' records name; the first whose condition holds begins.</summary>
    private readonly OrderedDictionary<int, (Func<bool> CanBegin, Func<IEnumerator<Wait>> Steps)> tutorials = [];

    /// <summary>Whatever became of them, they don't begin again before the next start.</summary>
    private readonly HashSet<int> begun = [];

    private Routine? running;

    /// <summary>What the tutorial goes on with, if it leaves the player alone until then.</summary>
    private Func<bool>? awaited;

    public bool IsTutorialRunning => running is { IsRunning: true };

    /// <summary>The list in the player's own record.</summary>
    public static List<int> GetCompletedTutorialIds() => ServerManager.Instance.PlayerInfo.CompletedTutorialIds ??= [];

    /// <summary>All that there are.</summary>
    public List<int> GetTutorialIds() => [.. tutorials.Keys];

    public static bool IsTutorialCompleted(int id) => GetCompletedTutorialIds().Contains(id);

    /// <summary>The player is still to be led into the first zone.</summary>
    public bool IsFirstZoneAhead() => !GameSettings.Instance.DisableTutorials && !IsTutorialCompleted(FirstZone) && !HasWonFirstZone();

    /// <summary>The player wants no more of it. He can switch the tutorials on again; then this one begins anew.</summary>
    public void ClearTutorialRunning()
    {
        begun.Clear();
        StopRoutine(nameof(Lead));
    }

    protected override void Created() => RegisterTutorials();

    protected override void Started() => StartRoutine(nameof(CheckTutorials), CheckTutorials());

    private IEnumerator<Wait> CheckTutorials()
    {
        while (!ManagersInitializer.IsGameReady)
        {
            yield return Wait.EndOfFrame;
        }

        while (true)
        {
            if (!GameSettings.Instance.DisableTutorials && !IsTutorialRunning && !IsAnyPopupOpen())
            {
                BeginNext();
            }

            yield return Wait.Seconds(SecondsBetweenLooks);
        }
    }

    private void BeginNext()
    {
        // Whoever has found his way through the first zone alone needs nobody to lead him there.
        if (HasWonFirstZone() && !IsTutorialCompleted(FirstZone))
        {
            MarkTutorialCompleted(FirstZone);
        }

        foreach (var (id, (canBegin, steps)) in tutorials)
        {
            if (!IsTutorialCompleted(id) && !begun.Contains(id) && canBegin())
            {
                begun.Add(id);

                // Else the next battle would begin by itself while the player reads.
                WorldMapPanelScript.Instance.ChangeAutoConquestState(false);
                running = StartRoutine(nameof(Lead), Lead(id, steps()));
                return;
            }
        }
    }

    private IEnumerator<Wait> Lead(int id, IEnumerator<Wait> steps)
    {
        awaited = null;
        while (steps.MoveNext())
        {
            yield return steps.Current;

            // It goes on in the step that finds it so: a moment later the player may have gone on himself.
            while (awaited?.Invoke() == false)
            {
                yield return Wait.Seconds(SecondsBetweenLooks);
            }

            awaited = null;
            RestoreButtons();
        }

        CompleteTutorial(id);
    }

    /// <summary>Keeps a tutorial from beginning again, also while it goes on: its gift is given once.</summary>
    private static void MarkTutorialCompleted(int id)
    {
        if (!IsTutorialCompleted(id))
        {
            GetCompletedTutorialIds().Add(id);
        }

        ServerManager.Instance.SavePlayerInfo(localOnly: true);
    }

    private static void CompleteTutorial(int id)
    {
        MarkTutorialCompleted(id);
        AnalyticsEvents.CustomEvent("TutorialComplete", longs: new() { ["TutorialId"] = id });
    }

    /// <summary>Better no tutorial than one that holds the player up.</summary>
    private void GiveUp(string reason)
    {
        Log.Warning($"A tutorial ends early: {reason}");
        StopRoutine(nameof(Lead));
    }
}
