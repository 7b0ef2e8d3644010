using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vellumbra.Server;

/// <summary>How the game becomes a logged-in player's: token, records and definitions, and their way to the managers.</summary>
public sealed class Login(ServerManager server, PlayerRecords records)
{
    /// <summary>What the player is to be told about the saved game when it begins.</summary>
    private string? damage;

    public event Action? LoggedIn;

    public bool IsLoggedIn { get; private set; }

    /// <summary>The records and definitions of the last login, until the managers have taken them.</summary>
    public LoadedGameData? LoadedGameData { get; private set; }

    /// <summary>Gets the token with which all else is asked for, on a worker.</summary>
    /// <param name="url">The server's address, as soon as it listens.</param>
    public Task Connect(Task<string> url) => Task.Run(() =>
    {
        server.SetLoginId(null);
        server.SetBaseUrl(url.Result);
        server.RefreshAuthToken();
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
        var definitions = Task.Run(ServerManager.ReadDefinitions);
        var asking = Task.Run(() =>
        {
            RefuseNewerGame();
            return server.SyncServerTime() && server.GetPlayerInfo(localOnly: false) is { } player ? player : throw new ServerException("The server does not say who is playing, or when.");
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

    /// <summary>
    /// For developers: logs in without the loading screen, on the server that the balance names. When this returns all is there, and
    /// <see cref="Initialize"/> can follow.
    /// </summary>
    public void LoadDebug()
    {
        ServerManager.GenerateMasteryOrbs();
        ServerManager.LoadConfiguration();
        Connect(Task.FromResult(GameStats.Configuration.GameServerUrl)).GetAwaiter().GetResult();
        server.SyncServerTime();
        LoadedGameData = new LoadedGameData(LoadRecords(server.GetPlayerInfo(localOnly: false)!), ServerManager.ReadDefinitions());
        GameSettings.Load();
    }

    /// <summary>Hands the loaded records to the managers and begins the game.</summary>
    /// <param name="isAway">The server is somebody else's.</param>
    /// <returns>False if that failed; the player has been told why, and what can be done.</returns>
    public bool Initialize(bool isAway)
    {
        try
        {
            LoadedGameData!.LevelData.MoveTo(isAway ? server.ServerNumber : 0);
            foreach (var manager in IKeepsRecords.All)
            {
                manager.LoadRecords(LoadedGameData);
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
            AnalyticsEvents.CustomEvent("DataCorrupted", new() { ["message"] = e.Message, ["stacktrace"] = $"{e.StackTrace}", ["PlayerId"] = server.LoginId });
            server.SendLogLine("DataCorrupted", "Data Corrupted", e.Message, e.StackTrace);
            if (isAway)
            {
                // His tables may be the reason, and the copy there is never newer than what the player has himself.
                UiUtils.ShowLastMessage("Your saved game can't be opened on this game server. Nothing in it has changed: you can go on at home.");
            }
            else
            {
                server.StartRoutine("restore", Restore());
            }

            return false;
        }

        IsLoggedIn = true;
        server.Fights.Begin();
        LoggedIn?.Invoke();
        Task.Run(RankingService.ProcessSurvivalTables);
        return true;
    }

    /// <summary>Makes the records of a new player and sends them to the server.</summary>
    public void CreateNewPlayer()
    {
        server.SetPlayerInfo(new PlayerInfo
        {
            PlayerId = server.LoginId,
            Name = $"{Names.Guest}{(int)Random.Shared.NextInt64(int.MinValue, int.MaxValue + 1L)}",
            CaptainLevel = 1,
            IsHuman = true,
            CreationTime = server.GetServerNow(),
            ReferrerPlayerId = server.Referrer?.PlayerId,
            ClientVersion = ServerManager.AppVersion,
        });
        server.SavePlayerInfo(server.PlayerInfo, localOnly: true, forceSyncFromServer: false);
        CompleteLocalRecords();
        server.SendLogLine("NewPlayer", server.LoginId, null, null);
        server.SyncStateToServerInternal(forceSyncFromServer: false);
        AnalyticsEvents.CustomEvent("NewPlayer", appendKeyMetrics: false);
    }

    /// <summary>Takes all records from the server. The local ones are set aside; what the server lacks begins anew.</summary>
    public void RestoreFromServer()
    {
        var player = server.GetPlayerInfo(localOnly: false);
        var states = RecordKind.All
            .Select(kind => server.ExecuteRequest<JsonObject>(HttpMethod.Get, $"{kind.Path}/{server.LoginId}")?.Deserialize(kind.Type, ModelJson.Options))
            .OfType<StateBase>().Where(state => !string.IsNullOrWhiteSpace(state.PlayerId)).ToList();
        JsonFileStore.SetAside(server.LoginId, PlayerRecords.Types);
        Engine.Current.One<LeftBehind>()?.Forget();
        server.SavePlayerInfo(string.IsNullOrWhiteSpace(player?.PlayerId) ? server.PlayerInfo : player, localOnly: true, forceSyncFromServer: false);
        states.ForEach(state => records.Save(state, localOnly: true));

        CompleteLocalRecords();
        server.SyncStateToServerInternal(forceSyncFromServer: false);
    }

    /// <summary>Tells a player whose saved game was damaged what has become of it, and asks a new one for his name.</summary>
    public void Welcome()
    {
        if (damage == null)
        {
            server.WelcomeGuest();
            return;
        }

        OkayDialog.Instance.Show(damage, server.WelcomeGuest).SetTitle("Saved Game");
        damage = null;
    }

    /// <summary>A record broke a manager. The server's take the place of the local ones, but older ones only if the player wants it.</summary>
    private IEnumerator<Wait> Restore()
    {
        var asking = Task.Run(() => server.GetPlayerInfo(localOnly: false));
        yield return Wait.For(asking);
        if (asking.IsCompletedSuccessfully && asking.Result is { } copy && copy.LastUpdated < server.PlayerInfo.LastUpdated)
        {
            yield return UiUtils.AwaitAnswer(goOn => YesNoDialog.Instance
                .Show($"Your saved game can't be opened. The server has an older copy, of {Moment(copy.LastUpdated)}. Go back to it?", goOn, Platform.Current.Quit)
                .SetButtonTexts("Go Back", "Quit"));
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
                server.SendLogLine(logEvent, logEvent, cause.Message, cause.StackTrace);
                UiUtils.ShowTerminalConnectionDialog();
            }

            throw new ServerException(cause.Message, cause);
        }
    }

    /// <summary>What a newer version has saved can hold what this one doesn't know. It is left as it is.</summary>
    private void RefuseNewerGame()
    {
        var version = JsonFileStore.LoadPart<SavedBy>(server.LoginId, typeof(PlayerInfo), decipher: true)?.ClientVersion;
        if (Version.TryParse(version, out var saved) && saved > Version.Parse(ServerManager.AppVersion))
        {
            throw new InvalidDataException($"This game was saved by a newer version of Vellumbra, {version}. Please start that one: this is {ServerManager.AppVersion}.");
        }
    }

    /// <summary>
    /// The server does not know the player. Whoever has played here already keeps his game: only a server that lost its
    /// own records, or a new one, can be the reason.
    /// </summary>
    private void BringPlayerToServer()
    {
        if (server.GetPlayerInfo(localOnly: true)?.PlayerId == server.LoginId)
        {
            CompleteLocalRecords();
            server.SyncStateToServerInternal(forceSyncFromServer: false);
            return;
        }

        LoadingScript.UpdateProgress("Creating new player...", 0.51f);
        CreateNewPlayer();
    }

    /// <summary>Gives the player what a new one begins with wherever the local records hold nothing, and writes them all.</summary>
    private void CompleteLocalRecords()
    {
        foreach (var kind in RecordKind.All.Where(kind => JsonFileStore.Load(server.LoginId, kind.Type, decipher: true) == null))
        {
            records.Save(NewPlayer.Make(kind), localOnly: true);
        }

        JsonFileStore.WriteKept().Wait();
    }

    /// <summary>
    /// From the local files. When one is missing or damaged, all are taken from the copy of the last save, or else from the
    /// server; from there also when the server wants its own records to be taken.
    /// </summary>
    private AggregateStateData LoadRecords(PlayerInfo onServer)
    {
        LoadingScript.UpdateProgress("Loading User Data...", 0.52f);
        var hasPlayedHere = JsonFileStore.HasAny(server.LoginId, PlayerRecords.Types);
        var state = records.ReadAll();
        if (hasPlayedHere && HasLost(state))
        {
            state = JsonFileStore.TakeCopy(server.LoginId, PlayerRecords.Types) ? records.ReadAll() : state;
            damage = DescribeDamage(HasLost(state) ? onServer : state.PlayerInfo);
        }

        if (hasPlayedHere && !state.IsValid() && !HasLost(state))
        {
            // What is missing now came with this version.
            CompleteLocalRecords();
            state = records.ReadAll();
        }

        var social = Engine.Current.One<SocialManager>();
        if (string.IsNullOrWhiteSpace(onServer.PlayerId))
        {
            social?.LoadReferrer(social.ReferrerFromLink);
            BringPlayerToServer();
            state = records.ReadAll();
        }
        else if (!state.IsValid() || state.PlayerInfo.ForceSyncFromServer || onServer.ForceSyncFromServer || social is { ForceStarted: true })
        {
            RestoreFromServer();
            state = records.ReadAll();
        }

        // Each server has its own guilds and leagues. The last game may have ended between the entry into one and the next save.
        (state.PlayerInfo.GuildId, state.PlayerInfo.PvpLeagueId) = (onServer.GuildId, onServer.PvpLeagueId);
        if (string.IsNullOrEmpty(state.PlayerInfo.Name))
        {
            state.PlayerInfo.Name = onServer.Name ?? Names.Guest;
        }

        social?.LoadReferrer(state.PlayerInfo.ReferrerPlayerId);
        server.SetPlayerInfo(state.PlayerInfo);
        return state;
    }

    /// <summary>Whether a record was there once and is no more.</summary>
    private bool HasLost(AggregateStateData state) =>
        state.PlayerInfo == null || RecordKind.All.Any(kind => state.Get(kind) == null && JsonFileStore.WasSaved(server.LoginId, kind.Type));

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
