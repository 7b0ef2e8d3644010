using System.Net;

namespace Vellumbra.Server;

/// <summary>What the game server plays by, for those who play on somebody else's.</summary>
public partial class ServerManager
{
    /// <summary>Describes the bundles that the server has; an older one names none.</summary>
    /// <exception cref="ServerException">It does not say.</exception>
    public List<StorageObject> ListBundles() => AskForTables<List<StorageObject>>($"tables");

    /// <summary>The texts of a bundle by file. Whoever asks looks whether they are the ones that the server has named.</summary>
    /// <exception cref="ServerException">They did not arrive.</exception>
    public Dictionary<string, string> DownloadBundle(string name) => AskForTables<Dictionary<string, string>>($"tables/{name}");

    private T AskForTables<T>(FormattableString resource) where T : new() => requests.Send(HttpMethod.Get, resource) switch
    {
        { IsSuccess: true } answer => ModelJson.Read<T>(answer.Content, resource.Format) ?? new(),
        { StatusCode: HttpStatusCode.NotFound } => new(),
        var answer => throw ServerRequests.Failure(HttpMethod.Get, resource, answer, answer.Error),
    };
}
