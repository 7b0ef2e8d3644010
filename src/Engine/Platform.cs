namespace Vellumbra;

/// <summary>
/// What a game asks of the computer it runs on. This one serves a game without a window; the window puts its own in place
/// with <see cref="Engine.SetOwn{T}"/>.
/// </summary>
public class Platform
{
    public static Platform Current => Engine.Current.Own<Platform>();

    /// <summary>Text that other programs share.</summary>
    public virtual string Clipboard { get; set; } = "";

    /// <summary>Can the game server be reached? The game brings its own.</summary>
    public virtual bool IsConnected => true;

    public bool HasQuit { get; private set; }

    /// <summary>Players have accounts, as phones have a service for them. Here is none, and nobody can sign in.</summary>
    public virtual bool HasGameService => false;

    public virtual string GameService => "Unknown Service";

    /// <summary>The account that is signed in.</summary>
    public virtual string? UserId => null;

    /// <summary>What the window shows, as PNG; none without a window.</summary>
    public virtual byte[]? TakePicture() => null;

    /// <summary>Ends the program after the present step.</summary>
    public virtual void Quit() => HasQuit = true;

    /// <param name="mayAsk">The service may show its own screen, however often the player has closed it.</param>
    public virtual Task<SignInStatus> SignIn(bool mayAsk) => Task.FromResult(SignInStatus.UiSignInRequired);

    /// <summary>Some services let players out only by their own screens.</summary>
    public virtual bool CanSignOut => HasGameService;

    public virtual void SignOut()
    {
    }

    /// <summary>A service counts what players do. Here is none.</summary>
    public virtual bool CountsEvents => false;

    /// <param name="parameters">Texts, whole numbers and fractions. May be called from any thread.</param>
    public virtual void CountEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters)
    {
    }

    /// <summary>Asks for the attention of a player who does not see the game.</summary>
    public virtual void CallPlayer(string title, string text)
    {
    }

    /// <summary>Shows a page of the web in the player's browser.</summary>
    /// <exception cref="ArgumentException">The address does not begin with https.</exception>
    public void OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme != Uri.UriSchemeHttps)
        {
            throw new ArgumentException($"Only pages whose address begins with https are opened: {address}", nameof(address));
        }

        OpenPage(page);
    }

    protected virtual void OpenPage(Uri page)
    {
    }

    /// <summary>Makes a web address shorter; may answer on any thread, or with nothing.</summary>
    public virtual Task<string?> Shorten(string address) => Task.FromResult<string?>(address);
}

/// <summary>How signing in to a game service has ended. What comes after the second is an error.</summary>
public enum SignInStatus
{
    Success,
    UiSignInRequired,
    DeveloperError,
    NetworkError,
    InternalError,
    Canceled,
    AlreadyInProgress,
    Failed,
    NotAuthenticated,
}
