using System.Globalization;

namespace Vellumbra.Core;

/// <summary>Brings the parts of a game together: managers, interface, and the player's records for them.</summary>
public class ManagersInitializer : Single<ManagersInitializer>
{
    /// <summary>A gap between two steps that no slow computer explains: it was asleep, or its clock was set.</summary>
    private static readonly TimeSpan Sleep = TimeSpan.FromSeconds(30);

    /// <summary>The way to the server comes first: others wait for its login from their first moment on.</summary>
    private static readonly List<Type> Managers =
    [
        .. typeof(IManager).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IManager)))
            .OrderBy(type => type != typeof(ServerManager)).ThenBy(type => type.Name, StringComparer.Ordinal),
    ];

    private DateTimeOffset lastStep;
    private Routine? waking;

    /// <summary>False also in games that have no player: tests and simulated battles.</summary>
    public static bool IsGameReady => Engine.Current.One<ManagersInitializer>() is { IsInitialized: true };

    /// <summary>The managers have the player's records and the game is in sight. Before that nothing is saved.</summary>
    public bool IsInitialized { get; internal set; }

    /// <summary>Makes one of each manager that the game does not have yet.</summary>
    public static void AddManagers(SceneObject root)
    {
        foreach (var manager in Managers.Where(type => root.Engine.One(type) == null))
        {
            root.Add((Component)Activator.CreateInstance(manager)!);
        }
    }

    /// <summary>Makes the managers and all screens.</summary>
    public void BuildGame()
    {
        AddManagers(Object);
        Engine.Canvas.Build("Interface");
    }

    /// <summary>For those who look after a server: adds so many players that the computer plays.</summary>
    public void AddGeneratedPlayers(string count) => StartRoutine("add players", AddPlayers(int.Parse(count, CultureInfo.InvariantCulture)));

    /// <summary>The player's game begins, or goes on.</summary>
    public void BeginGame()
    {
        StageManager.Instance.CheckDailyReset();
        StageManager.Instance.RestoreMapView();
        BgmScript.Instance.Initialise();
        IsInitialized = true;
        StageManager.Instance.CountLeftFight();
        var (server, name) = (ServerManager.Instance, ServerManager.Instance.PlayerInfo.Name);
        server.SyncSaveStateToServer(() => server.TakeServersName(name));
        server.Welcome();
    }

    protected override void Frame()
    {
        var now = Engine.Wall.GetUtcNow();
        if (IsInitialized && lastStep != default && (now - lastStep).Duration() > Sleep && waking is not { IsRunning: true })
        {
            waking = StartRoutine("wake", WakeUp());
        }

        lastStep = now;
    }

    private IEnumerator<Wait> AddPlayers(int count)
    {
        AppliedBonusHelper.PauseGame();
        var items = ItemManager.Instance.ItemIndex.Values.OfType<EquipmentItem>().ToList();
        for (var i = 1; i <= count; i++)
        {
            OkayDialog.Instance.Show($"Adding player {i}/{count}", Cancel).SetButtonText("Cancel");
            yield return Wait.For(ServerManager.Instance.AddELOPvpPlayers(HeroFactory.Instance.JobDefinitions, items));
        }

        OkayDialog.Instance.Close();

        void Cancel()
        {
            StopRoutine("add players");
            Engine.TimeScale = AppliedBonusHelper.GetGameSpeed();
        }
    }

    /// <summary>Time has passed that the game did not see. Nothing goes on before it knows how much.</summary>
    private IEnumerator<Wait> WakeUp()
    {
        if (!UiUtils.CheckInternetConnection())
        {
            yield break;
        }

        var speed = Engine.TimeScale;
        AppliedBonusHelper.PauseGame();
        FullScreenLoadDialog.Instance.Show("Resuming...");
        var asking = Task.Run(ServerManager.Instance.SyncServerTime);
        yield return Wait.For(asking);
        FullScreenLoadDialog.Instance.Close();
        if (asking is { IsCompletedSuccessfully: true, Result: false } && !StageManager.Instance.IsBattleSeen)
        {
            // The player has been told that the game can't go on after this battle.
            yield break;
        }

        // Whoever had stopped it before gives it back himself, and may have done so meanwhile.
        if (speed > 0)
        {
            Engine.TimeScale = speed;
        }

        ServerManager.Instance.HandleApplicationPause(false);
    }
}
