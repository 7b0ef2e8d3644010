using System.Net;

namespace Vellumbra.Server;

/// <summary>What came back for a request. Status 0: nothing came, and <see cref="Error"/> says why.</summary>
public sealed record ServerResponse(HttpStatusCode StatusCode, string StatusDescription, string Content, Exception? Error = null)
{
    public bool IsSuccess => StatusCode == HttpStatusCode.OK;

    /// <summary>The server understood and said no; the content may tell the player why. Asking again is of no use.</summary>
    public bool IsRefusal => StatusCode is HttpStatusCode.BadRequest or HttpStatusCode.Forbidden;
}

/// <summary>The server could not be reached, failed, or refused what must not be refused.</summary>
public sealed class ServerException(string message, Exception? cause = null) : Exception(message, cause);
