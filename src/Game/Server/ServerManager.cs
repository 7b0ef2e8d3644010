namespace Vellumbra.Server;

/// <summary>
/// The way to the game server, and who plays. Besides <see cref="PlayerInfo"/> and what it remembers of others, all that changes lies
/// with those whom it asks: <see cref="ServerRequests"/>, <see cref="PlayerRecords"/>, <see cref="ProgressSync"/>, <see cref="Login"/>
/// and <see cref="FightReporter"/>. Calls that return an answer wait for it: make them on a worker, behind a wait screen.
/// </summary>
public partial class ServerManager : Single<ServerManager>, IManager
{
    private readonly ServerRequests requests = new();
    private readonly KnownAnswers answers = new();
    private readonly ServerClock clock;
    private readonly PlayerRecords records;
    private readonly ProgressSync progress;
    private readonly Login login;

    public ServerManager()
    {
        clock = new(requests);
        records = new(requests, clock);
        progress = new(this, requests, records);
        login = new(this, records);
        Fights = new(this, requests);
    }

    /// <summary>The managers have their records: chat, mail and rankings may begin to ask the server.</summary>
    public event Action? LoggedIn
    {
        add => login.LoggedIn += value;
        remove => login.LoggedIn -= value;
    }

    public static string AppVersion { get; } = typeof(ServerManager).Assembly.GetName().Version!.ToString(3);

    public FightReporter Fights { get; }

    /// <summary>Where the game server is: in the game's own process, or where the player wants to play.</summary>
    public string BaseUrl => requests.BaseUrl;

    /// <summary>Tells servers apart, wherever they are found: a player can take his game from one to another.</summary>
    public int ServerNumber => requests.ServerNumber;

    /// <summary>Shown by the loading screen, so that nobody takes a trial for the real game.</summary>
    public bool IsTestServer => !BaseUrl.Contains("prod");

    public string AuthToken => requests.AuthToken;

    /// <summary>Whom to log in: this installation's own player, or that of a linked account.</summary>
    public string LoginId => requests.LoginId;

    public string DeviceId { get; private set; } = "";

    /// <summary>What the server's clock is ahead of this computer's.</summary>
    public TimeSpan ServerTimeOffset => clock.Offset;

    /// <summary>The managers have their records, and the game has begun.</summary>
    public bool IsLoggedIn => login.IsLoggedIn;

    public LoadedGameData? LoadedGameData => login.LoadedGameData;

    /// <param name="id">Blank for this installation's own player.</param>
    public void SetLoginId(string? id)
    {
        DeviceId = Installation.Current.DeviceId;
        requests.LoginId = string.IsNullOrWhiteSpace(id) ? DeviceId : id;
    }

    public void SetBaseUrl(string url) => requests.SetBaseUrl(url);

    public void RefreshAuthToken() => requests.RefreshAuthToken();

    /// <inheritdoc cref="Login.Connect"/>
    public Task Connect(Task<string> url) => login.Connect(url);

    /// <inheritdoc cref="Login.InitialiseServerConnection"/>
    public IEnumerator<Wait> InitialiseServerConnection(Task connecting) => login.InitialiseServerConnection(connecting);

    /// <inheritdoc cref="Login.LoadServerData"/>
    public IEnumerator<Wait> LoadServerData() => login.LoadServerData();

    /// <inheritdoc cref="Login.LoadDebug"/>
    public void LoadDebug() => login.LoadDebug();

    public void CreateNewPlayer() => login.CreateNewPlayer();

    /// <inheritdoc cref="Login.Initialize"/>
    public bool Initialize(bool isAway) => login.Initialize(isAway);

    /// <inheritdoc cref="Login.Welcome"/>
    public void Welcome() => login.Welcome();

    public T? ExecuteRequest<T>(HttpMethod method, FormattableString resource, object? body = null) => requests.ExecuteRequest<T>(method, resource, body);

    public void ExecuteRequest(HttpMethod method, FormattableString resource, object? body = null) => requests.ExecuteRequest(method, resource, body);

    /// <inheritdoc cref="KnownAnswers.Get"/>
    public T? GetCachedRequest<T>(string key, Func<T?> fetch) where T : class => answers.Get(key, fetch);

    /// <summary>The moment that counts for every rule of the game and every date in a record, in universal time.</summary>
    public DateTime GetServerNow() => clock.Now;

    /// <inheritdoc cref="ServerClock.Sync"/>
    public bool SyncServerTime() => clock.Sync();

    /// <summary>Tells those who run the server of something that went wrong here.</summary>
    public void SendLogLine(string logEvent, string message, string? error, string? stackTrace, Action<ServerResponse>? completion = null)
    {
        try
        {
            var isKnown = !string.IsNullOrWhiteSpace(PlayerInfo.PlayerId);
            requests.RestRequestAsync(HttpMethod.Put, $"system/sendlog", new LogLine
            {
                Event = logEvent,
                Message = message,
                Error = error,
                StackTrace = stackTrace,
                Timestamp = GetServerNow(),
                PlayerId = isKnown ? PlayerInfo.PlayerId : "UNKNOWN",
                PlayerName = isKnown ? PlayerInfo.Name : "UNKNOWN",
            }, completion);
        }
        catch (Exception e)
        {
            MainThreadLog.Error($"SendLogLine failed to put: {e.Message}");
        }
    }
}
