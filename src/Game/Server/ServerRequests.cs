using System.Net;
using System.Net.Http.Headers;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;

namespace Vellumbra.Server;

/// <summary>
/// How requests travel: where the server is, who asks, when a request is sent again, and when the game gives up. Resources are
/// interpolated texts whose values are encoded, so that none of them can lead elsewhere.
/// </summary>
public sealed class ServerRequests
{
    /// <summary>Tries of one request in all; more only during a fight.</summary>
    private const int Attempts = 6;

    /// <summary>How many of them may ask for a new token.</summary>
    private const int TokenRefreshes = 2;

    private static readonly TimeSpan BlockingTimeout = TimeSpan.FromSeconds(15);
    private static readonly TimeSpan BackgroundTimeout = TimeSpan.FromSeconds(30);

    private HttpClient? client;

    public string BaseUrl { get; private set; } = "";

    public int ServerNumber { get; private set; }

    public string LoginId { get; set; } = "";

    public string AuthToken { get; private set; } = "";

    /// <summary>A fight needs no server, and by its end that may be back: meanwhile nothing is given up, unless the player waits for it.</summary>
    private static bool IsFighting => Engine.Current.One<StageManager>() is { IsBattleSeen: true } && Engine.Current.One<FullScreenLoadDialog>() is not { IsOpen: true };

    public static ServerException Failure(HttpMethod method, FormattableString resource, ServerResponse response, Exception? cause) =>
        new($"{method} {resource}: {(cause == null ? $"{Name(response)} {response.Content}" : cause.Message)}", cause);

    /// <exception cref="ArgumentException">The address is neither https nor on this computer, so that others could listen.</exception>
    public void SetBaseUrl(string url)
    {
        url = url.TrimEnd('/') + "/";
        if (client != null && url == BaseUrl)
        {
            return;
        }

        var address = new Uri(url);
        if (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback)
        {
            throw new ArgumentException($"The game server's address must begin with https: {url}", nameof(url));
        }

        if (BaseUrl.Length == 0 || new Uri(BaseUrl).Authority != address.Authority)
        {
            AuthToken = "";
        }

        BaseUrl = url;
        client = new HttpClient(new SocketsHttpHandler { UseProxy = !address.IsLoopback, AllowAutoRedirect = false })
        {
            BaseAddress = address,
            Timeout = Timeout.InfiniteTimeSpan,
        };
        client.DefaultRequestHeaders.Accept.Add(new MediaTypeWithQualityHeaderValue("application/json"));
        client.DefaultRequestHeaders.UserAgent.Add(new ProductInfoHeaderValue("Vellumbra", ServerManager.AppVersion));
    }

    /// <summary>
    /// Logs in with the secret of this installation; the server knows it from the first login on, and nobody else can log in
    /// as this player.
    /// </summary>
    public void RefreshAuthToken()
    {
        ServerNumber = ExecuteRequest<int>(HttpMethod.Get, $"auth/challenge/{LoginId}");
        AuthToken = ExecuteRequest<string>(HttpMethod.Post, $"auth/token", new TokenRequest(LoginId, Installation.Current.LoginSecret))
            ?? throw new ServerException("The game server did not accept the login.");
    }

    /// <summary>
    /// Asks and waits. A refusal is no answer: null or 0. Within a step of the game that is an error: screens ask with
    /// <see cref="Screen{T}.Ask"/>, all others with <see cref="Wait.For(Action)"/>.
    /// </summary>
    /// <exception cref="ServerException">The server can't be reached or fails; the player has been told and will have to restart.</exception>
    public T? ExecuteRequest<T>(HttpMethod method, FormattableString resource, object? body = null)
    {
        var response = Execute(method, resource, Write(body), BlockingTimeout);
        if (response.IsRefusal)
        {
            return default;
        }

        Exception? problem = response.Error;
        if (response.IsSuccess)
        {
            try
            {
                return response.Content.Length == 0 && default(T) is null ? default : ModelJson.Read<T>(response.Content, resource.Format);
            }
            catch (JsonException e)
            {
                problem = e;
            }
        }

        UiUtils.ShowTerminalConnectionDialog();
        throw Failure(method, resource, response, problem);
    }

    /// <summary>For answers that the game can do without: a failure is logged and gives none.</summary>
    public T? Try<T>(HttpMethod method, FormattableString resource, object? body = null, T? instead = default, string what = "", [CallerMemberName] string caller = "")
    {
        try
        {
            return ExecuteRequest<T>(method, resource, body);
        }
        catch (ServerException e)
        {
            MainThreadLog.Error($"{caller} failed to get{what}: {e.Message}");
            return instead;
        }
    }

    /// <summary>Sends something that must arrive, and waits.</summary>
    /// <exception cref="ServerException">It did not arrive, or was refused.</exception>
    public void ExecuteRequest(HttpMethod method, FormattableString resource, object? body = null)
    {
        var response = Execute(method, resource, Write(body), BlockingTimeout);
        if (!response.IsSuccess)
        {
            throw Failure(method, resource, response, response.Error);
        }
    }

    /// <summary>
    /// Sends without waiting. The completion runs in the game's own step with success or refusal; when the server stays
    /// silent the game ends with a message instead.
    /// </summary>
    /// <returns>Ends when the server has answered or is given up.</returns>
    public Task RestRequestAsync(HttpMethod method, FormattableString resource, object? body, Action<ServerResponse>? completion)
    {
        // What is sent is the body as it is now, however it changes until it is on its way.
        var text = Write(body);
        return Task.Run(() =>
        {
            var response = Execute(method, resource, text, BackgroundTimeout);
            if (!response.IsSuccess && !response.IsRefusal)
            {
                UiUtils.ShowConnectionLost("Connection to server lost. Please restart the game.");
            }
            else if (completion != null)
            {
                Engine.Current.Post(() => completion(response));
            }
        });
    }

    /// <summary>Asks and waits. Whoever calls this says what a failure means.</summary>
    public ServerResponse Send(HttpMethod method, FormattableString resource, object? body = null) => Execute(method, resource, Write(body), BackgroundTimeout);

    private static string Name(ServerResponse response) => Enum.IsDefined(response.StatusCode) ? response.StatusCode.ToString() : $"{(int)response.StatusCode}";

    private static string? Write(object? body) => body == null ? null : JsonSerializer.Serialize(body, body.GetType(), ModelJson.Options);

    /// <summary>Asks until there is an answer or a refusal, or asking again is of no use.</summary>
    private ServerResponse Execute(HttpMethod method, FormattableString resource, string? body, TimeSpan timeout)
    {
        if (Engine.IsStepping)
        {
            Engine.Current.Report(new InvalidOperationException($"{method} {resource} is waited for within a step of the game: the picture can stand still for {Attempts * timeout.TotalSeconds} s."));
        }

        var (isRepeated, failures, refreshes) = (false, 0, 0);
        while (true)
        {
            var response = Send(method, resource, body, timeout) with { IsRepeated = isRepeated };
            if (response.IsSuccess || response.IsRefusal)
            {
                return response;
            }

            var isTokenOld = response.StatusCode == HttpStatusCode.Unauthorized;
            var line = $"{method} {resource.Format}/{string.Join(',', resource.GetArguments())} - Attempt {failures + refreshes} failed - "
                + (isTokenOld ? "Not authenticated." : $"{Name(response)} - {response.StatusDescription}");
            Engine.Current.Post(() => Log.Warning(line));

            if (isTokenOld)
            {
                // A server that was restarted knows no token: that is its first sign of life, not one failure more.
                if (refreshes == TokenRefreshes || resource.Format.StartsWith("auth/") || !TryRefreshAuthToken())
                {
                    return response;
                }

                refreshes++;
                continue;
            }

            failures++;
            var isSilent = response.StatusCode == 0;
            if (failures >= Attempts && !(isSilent && IsFighting))
            {
                return response;
            }

            if (isSilent)
            {
                // Who plays already can wait for half a minute while it is restarted; who wants to begin would rather know.
                isRepeated = true;
                Task.Delay(TimeSpan.FromMilliseconds((ManagersInitializer.IsGameReady ? 500 : 125) << Math.Min(failures, Attempts - 1)), Engine.Current.Wall).Wait();
            }
        }
    }

    private bool TryRefreshAuthToken()
    {
        try
        {
            RefreshAuthToken();
            return true;
        }
        catch (ServerException e)
        {
            MainThreadLog.Error(e.Message);
            return false;
        }
    }

    private ServerResponse Send(HttpMethod method, FormattableString resource, string? body, TimeSpan timeout)
    {
        using var end = new CancellationTokenSource(timeout);
        try
        {
            using var request = Build(method, resource, body);
            using var answer = (client ?? throw new InvalidOperationException("The game server's address is not known yet.")).Send(request, end.Token);
            using var content = new StreamReader(answer.Content.ReadAsStream(end.Token));
            return new ServerResponse(answer.StatusCode, answer.ReasonPhrase ?? "", content.ReadToEnd());
        }
        catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException)
        {
            return new ServerResponse(0, e.Message, "", e);
        }
    }

    private HttpRequestMessage Build(HttpMethod method, FormattableString resource, string? body)
    {
        var request = new HttpRequestMessage(method, string.Format(resource.Format, [.. resource.GetArguments().Select(value => (object)Uri.EscapeDataString($"{value}"))]));
        if (AuthToken.Length > 0)
        {
            request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", AuthToken);
        }

        if (body != null)
        {
            request.Content = new StringContent(body, Encoding.UTF8, "application/json");
        }

        return request;
    }
}
