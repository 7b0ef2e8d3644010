namespace Vellumbra.Core;

/// <summary>
/// The first screen. Logs in, reads the player's records and the definitions, builds the game behind itself, and gives way to
/// it. Each step begins when the one before has ended; one that fails has told the player and ends the start.
/// </summary>
public class LoadingScript : Single<LoadingScript>
{
    private const string TipsFile = "tables/configuration/tips.txt";

    /// <summary>Real seconds, here and behind the screen: the player waits for nothing but them.</summary>
    private const float FadeSeconds = 0.25f;

    /// <summary>The depth of the screen while the game shines through it, whatever opens there.</summary>
    private const int AboveAll = 4000;

    public Label TipsLabel { get; set; }

    public Label VersionLabel { get; set; }

    public Label CurrentlyLoadingLabel { get; set; }

    /// <summary>Shown when the server is none that a game is played on.</summary>
    public Label QABuildLabel { get; set; }

    public ProgressBar ProgressBar { get; set; }

    public Sprite Backdrop { get; set; }

    public Widget BlackTransition { get; set; }

    /// <summary>Says what is being done, and how much of the start lies behind. From any thread, also in a game without this screen.</summary>
    public static void UpdateProgress(string text, float value)
    {
        var engine = Engine.Current;
        engine.Post(() =>
        {
            if (engine.One<LoadingScript>() is { } screen)
            {
                screen.CurrentlyLoadingLabel.Text = text;
                screen.ProgressBar.Value = value;
            }
        });
    }

    /// <param name="connecting">Ends when the player is logged in.</param>
    /// <param name="isAway">The server is somebody else's.</param>
    public void Begin(Task connecting, bool isAway) => StartRoutine("start", Load(connecting, isAway));

    protected override void Created()
    {
        VersionLabel.Text = $"Version {ServerManager.AppVersion}";
        TipsLabel.Text = $"Tip: {Chance.Show.Pick(Engine.Content!.Text(TipsFile).Split('\n', StringSplitOptions.RemoveEmptyEntries))}";
        QABuildLabel.Object.Active = false;
        FadeOut(BlackTransition);
    }

    private static Tween FadeOut(Widget widget) =>
        Tween.Value(widget, 1, 0, FadeSeconds, alpha => widget.Alpha = alpha).Eased(Ease.Linear).Real();

    /// <summary>Takes over the rules and prices of the server. Where that fails, the player reads it and plays by his own.</summary>
    private static IEnumerator<Wait> TakeTables()
    {
        var bundles = AssetBundleManager.Instance;
        var checking = Task.Run(bundles.GetUpdatedAssetBundles);
        yield return Wait.For(checking);
        if (checking.IsCompletedSuccessfully && Math.Round(checking.Result.Updatable.Sum(one => one.Size) / 1e6, 2) is > 1 and var megabytes)
        {
            Engine.Current.Templates.Find("YesNoDialog").Build(OkayDialog.Instance.Object.Parent);
            yield return UiUtils.AwaitAnswer(goOn => YesNoDialog.Instance
                .Show($"Updated packages are required for download\n\nThese total {megabytes}MB\n\nIs it okay to proceed?", goOn, Platform.Current.Quit)
                .SetTitle("Download Required"));
        }

        UpdateProgress("Downloading bundles...", 0.05f);
        var taking = Task.Run(() =>
        {
            bundles.DoDownloadAssetBundles(checking.Result.Updatable);
            bundles.LoadAllAssetBundles(checking.Result.Remote);
        });
        yield return Wait.For(taking);
        if (taking.IsFaulted)
        {
            yield return UiUtils.AwaitAnswer(goOn => OkayDialog.Instance.Show(
                "The rules and prices of this game server could not be taken over, so you play by your own. Restart the game to try again. If that does not help, get the version of Vellumbra that the host has.",
                goOn));
        }
    }

    private IEnumerator<Wait> Load(Task connecting, bool isAway)
    {
        // The window may open only now.
        yield return Wait.Frame;
        if (!UiUtils.CheckInternetConnection())
        {
            yield break;
        }

        // The server, the tables and the building of the game don't wait for each other longer than they must.
        var server = ServerManager.Instance;
        var bundles = AssetBundleManager.Instance;
        var login = StartRoutine("connect", server.InitialiseServerConnection(connecting));
        if (isAway)
        {
            yield return Wait.For(login);
            if (server.AuthToken.Length > 0)
            {
                yield return Wait.For(StartRoutine("update", TakeTables()));
            }
        }

        UpdateProgress("Loading bundles...", 0.15f);
        var tables = Task.Run(() =>
        {
            bundles.CheckForRequiredUpdates();
            ServerManager.LoadConfiguration();
        });
        yield return Wait.For(tables);
        if (tables.Exception?.GetBaseException() is { } problem)
        {
            UiUtils.ShowLastMessage(problem.Message);
            yield break;
        }

        yield return Wait.For(login);
        if (server.AuthToken.Length == 0)
        {
            yield break;
        }

        UpdateProgress("Signing in...", 0.5f);
        yield return UiUtils.AwaitAnswer(goOn => SocialManager.Instance.Authenticate(goOn, interactive: false));

        QABuildLabel.Object.Active = server.IsTestServer;
        QABuildLabel.Text = server.BaseUrl;
        var reading = StartRoutine("read", server.LoadServerData());

        // All at once: a message that opened meanwhile would be lost among the new screens.
        GameSettings.Load();
        ManagersInitializer.Instance.BuildGame();
        yield return Wait.For(reading);
        UpdateProgress("Loading Assets...", 0.8f);
        if (server.LoadedGameData == null)
        {
            yield break;
        }

        UpdateProgress("Initializing...", 1);
        if (!server.Initialize(isAway))
        {
            yield break;
        }

        while (IKeepsRecords.All.Any(manager => !manager.IsReady))
        {
            yield return Wait.Frame;
        }

        ManagersInitializer.Instance.BeginGame();
        Backdrop.Solid = false;
        Get<ClipPanel>()!.Depth = AboveAll;
        FadeOut(Get<Widget>()!).Then(Object.Parent!.Destroy);
    }
}
