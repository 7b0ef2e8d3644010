namespace Vellumbra.Server;

/// <summary>How the game becomes a logged-in player's: token, records and definitions, and their way to the managers.</summary>
public partial class ServerManager
{
    private static readonly Type[] RecordTypes = [typeof(PlayerInfo), .. RecordKind.All.Select(kind => kind.Type)];

    /// <summary>What the player is to be told about the saved game when it begins.</summary>
    private string? damage;

    /// <summary>The managers have their records: chat, mail and rankings may begin to ask the server.</summary>
    public event Action? LoggedIn;

    /// <summary>Gets the token with which all else is asked for, on a worker.</summary>
    /// <param name="url">The server's address, as soon as it listens.</param>
    public Task Connect(Task<string> url) => Task.Run(() =>
    {
        SetLoginId(null);
        SetBaseUrl(url.Result);
        RefreshAuthToken();
    });

    /// <summary>Waits for <see cref="Connect"/>.</summary>
    /// <exception cref="ServerException">That failed; the player has been told.</exception>
    public IEnumerator<Wait> InitialiseServerConnection(Task connecting)
    {
        LoadingScript.UpdateProgress("Connecting...", 0);
        yield return Wait.For(connecting);
        StopOn(connecting, "Load0Failed");
    }

    /// <summary>Reads the definitions and the player's records into <see cref="LoadedGameData"/>; a new player gets new ones.</summary>
    /// <exception cref="ServerException">That failed; the player has been told.</exception>
    public IEnumerator<Wait> LoadServerData()
    {
        LoadingScript.UpdateProgress("Connecting to game server...", 0.5f);
        var definitions = Task.Run(ReadDefinitions);
        var asking = Task.Run(() =>
        {
            RefuseNewerGame();
            return SyncServerTime() && GetPlayerInfo(localOnly: false) is { } player ? player : throw new ServerException("The server does not say who is playing, or when.");
        });
        var loading = Task.Run(() => asking.Result.IsAccountLocked ? null : LoadRecords(asking.Result));
        yield return Wait.For(asking);
        StopOn(asking, "GetPlayerInfoFailed");
        if (asking.Result.IsAccountLocked)
        {
            UiUtils.ShowAccountLockedDialog();
            throw new ServerException("Account is locked.");
        }

        yield return Wait.For(loading);
        StopOn(loading, "LoadUserDataFailed");
        yield return Wait.For(definitions);
        StopOn(definitions, "LoadUserDataFailed");

        LoadedGameData = new LoadedGameData(loading.Result!, definitions.Result);
        LoadingScript.UpdateProgress("Loading...", 0.75f);
    }

    /// <summary>Makes this the player whose game it is.</summary>
    public void SetPlayerInfo(PlayerInfo record)
    {
        PlayerInfo = record;
        GameStats.SetStats(record);
        Engine.Post(() => PlayerInfoChanged?.Invoke(record));
    }

    /// <summary>Hands the loaded records to the managers and begins the game.</summary>
    /// <returns>False if that failed; the player has been told why, and what can be done.</returns>
    public bool Initialize()
    {
        try
        {
            foreach (var manager in IKeepsRecords.All)
            {
                manager.LoadRecords(LoadedGameData!);
            }
        }
        catch (ContentException e)
        {
            UiUtils.ShowLastMessage(e.Message);
            return false;
        }
        catch (Exception e)
        {
            Log.Error($"{e.Message}\n{e.StackTrace}");
            SendLogLine("DataCorrupted", "Data Corrupted", e.Message, e.StackTrace);
            StartRoutine("restore", Restore());
            return false;
        }

        IsLoggedIn = true;
        reports = JsonFileStore.Load<FightReports>(GetPlayerId(), decipher: true) ?? new();
        SendReports();
        LoggedIn?.Invoke();
        Task.Run(RankingService.ProcessSurvivalTables);
        return true;
    }

    /// <summary>Tells a player whose saved game was damaged what has become of it, and asks a new one for his name.</summary>
    public void Welcome()
    {
        if (damage == null)
        {
            WelcomeGuest();
            return;
        }

        OkayDialog.Instance.Show(damage, WelcomeGuest).SetTitle("Saved Game");
        damage = null;
    }

    /// <summary>A record broke a manager. The server's take the place of the local ones, but older ones only if the player wants it.</summary>
    private IEnumerator<Wait> Restore()
    {
        var asking = Task.Run(() => GetPlayerInfo(localOnly: false));
        yield return Wait.For(asking);
        if (asking.IsCompletedSuccessfully && asking.Result is { } copy && copy.LastUpdated < PlayerInfo.LastUpdated)
        {
            var mayGoBack = false;
            YesNoDialog.Instance
                .Show($"Your saved game can't be opened. The server has an older copy, of {Moment(copy.LastUpdated)}. Go back to it?", () => mayGoBack = true, Platform.Current.Quit)
                .SetButtonTexts("Go Back", "Quit");
            while (!mayGoBack)
            {
                yield return Wait.Frame;
            }
        }

        yield return Wait.For(RestoreFromServer);
        UiUtils.ShowLastMessage("Local data appears to have been corrupted. Please restart the game to reload from the server.");
    }

    /// <summary>Tells the server and the player when the work has failed, and ends the routine that waited for it.</summary>
    private void StopOn(Task work, string logEvent)
    {
        if (work.Exception?.GetBaseException() is { } cause)
        {
            if (cause is ContentException or InvalidDataException or IOException or UnauthorizedAccessException)
            {
                UiUtils.ShowLastMessage(cause.Message);
            }
            else
            {
                SendLogLine(logEvent, logEvent, cause.Message, cause.StackTrace);
                UiUtils.ShowTerminalConnectionDialog();
            }

            throw new ServerException(cause.Message, cause);
        }
    }

    /// <summary>What a newer version has saved can hold what this one doesn't know. It is left as it is.</summary>
    private void RefuseNewerGame()
    {
        if (JsonFileStore.LoadPart<SavedBy>(LoginId, typeof(PlayerInfo), decipher: true)?.ClientVersion is { } version && AssetBundleManager.IsNewer(version, AppVersion))
        {
            throw new InvalidDataException($"This game was saved by a newer version of Vellumbra, {version}. Please start that one: this is {AppVersion}.");
        }
    }

    /// <summary>
    /// The server does not know the player. Whoever has played here already keeps his game: only a server that lost its
    /// own records, or a new one, can be the reason.
    /// </summary>
    private void BringPlayerToServer()
    {
        if (GetPlayerInfo(localOnly: true)?.PlayerId == LoginId)
        {
            CompleteLocalRecords();
            SyncStateToServerInternal(forceSyncFromServer: false);
            return;
        }

        LoadingScript.UpdateProgress("Creating new player...", 0.51f);
        CreateNewPlayer();
    }

    /// <summary>
    /// From the local files. When one is missing or damaged, all are taken from the copy of the last save, or else from the
    /// server; from there also when the server wants its own records to be taken.
    /// </summary>
    private AggregateStateData LoadRecords(PlayerInfo onServer)
    {
        LoadingScript.UpdateProgress("Loading User Data...", 0.52f);
        var hasPlayedHere = JsonFileStore.HasAny(LoginId, RecordTypes);
        var state = ReadLocalRecords();
        if (hasPlayedHere && HasLost(state))
        {
            state = JsonFileStore.TakeCopy(LoginId, RecordTypes) ? ReadLocalRecords() : state;
            damage = DescribeDamage(HasLost(state) ? onServer : state.PlayerInfo);
        }

        if (hasPlayedHere && !state.IsValid() && !HasLost(state))
        {
            // What is missing now came with this version.
            CompleteLocalRecords();
            state = ReadLocalRecords();
        }

        var social = Engine.One<SocialManager>();
        if (string.IsNullOrWhiteSpace(onServer.PlayerId))
        {
            social?.LoadReferrer(social.ReferrerFromLink);
            BringPlayerToServer();
            state = ReadLocalRecords();
        }
        else if (!state.IsValid() || state.PlayerInfo.ForceSyncFromServer || onServer.ForceSyncFromServer || social is { ForceStarted: true })
        {
            RestoreFromServer();
            state = ReadLocalRecords();
        }

        // The last game may have ended between the entry into a guild and the next save.
        state.PlayerInfo.GuildId = onServer.GuildId;
        social?.LoadReferrer(state.PlayerInfo.ReferrerPlayerId);
        SetPlayerInfo(state.PlayerInfo);
        return state;
    }

    /// <summary>Whether a record was there once and is no more.</summary>
    private bool HasLost(AggregateStateData state) =>
        state.PlayerInfo == null || RecordKind.All.Any(kind => state.Get(kind) == null && JsonFileStore.WasSaved(LoginId, kind.Type));

    private static string DescribeDamage(PlayerInfo copy) =>
        "Part of your saved game was damaged. " + (copy.LastUpdated == default
            ? "There is no copy of it, so it begins anew."
            : $"Luckily there is a copy: you go on from {Moment(copy.LastUpdated)}.");

    private static string Moment(DateTime time) => $"{time.ToLocalTime():d MMMM, HH:mm}";

    private sealed class SavedBy
    {
        public string? ClientVersion { get; set; }
    }
}
