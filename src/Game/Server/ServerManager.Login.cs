namespace Vellumbra.Server;

/// <summary>How the game becomes a logged-in player's.</summary>
public partial class ServerManager
{
    /// <summary>The managers have their records: chat, mail and rankings may begin to ask the server.</summary>
    public event Action? LoggedIn
    {
        add => login.LoggedIn += value;
        remove => login.LoggedIn -= value;
    }

    /// <summary>The managers have their records, and the game has begun.</summary>
    public bool IsLoggedIn => login.IsLoggedIn;

    public LoadedGameData? LoadedGameData => login.LoadedGameData;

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
}
