using System.Net;

namespace Vellumbra.Server;

/// <summary>What came back for a request. Status 0: nothing came, and <see cref="Error"/> says why.</summary>
public sealed record ServerResponse(HttpStatusCode StatusCode, string StatusDescription, string Content, Exception? Error = null)
{
    /// <summary>The request had been sent before, and no answer came: it may have done its work already.</summary>
    public bool IsRepeated { get; init; }

    public bool IsSuccess => StatusCode == HttpStatusCode.OK;

    /// <summary>The server understood and said no; the content may tell the player why. Asking again is of no use.</summary>
    public bool IsRefusal => StatusCode is HttpStatusCode.BadRequest or HttpStatusCode.Forbidden;

    /// <summary>For what the server does only once: a refusal after a lost answer says that it is done.</summary>
    public ServerResponse Once() => StatusCode == HttpStatusCode.BadRequest && IsRepeated ? this with { StatusCode = HttpStatusCode.OK } : this;
}

/// <summary>The server could not be reached, failed, or refused what must not be refused.</summary>
public sealed class ServerException(string message, Exception? cause = null) : Exception(message, cause);
