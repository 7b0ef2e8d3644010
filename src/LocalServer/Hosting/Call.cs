using System.Globalization;
using System.Text;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Vellumbra.LocalServer.Hosting;

/// <summary>A request as the server's parts see it: who asks, the values of the path, and the body.</summary>
internal sealed class Call(HttpContext context, string player, byte[] body, bool allowsTools)
{
    /// <summary>Whose token it is; nothing else says who asks.</summary>
    public string Player => player;

    public byte[] Body => body;

    public string Text(string name) => context.GetRouteValue(name) as string ?? "";

    /// <summary>Ids are letters, digits, "_" and "-".</summary>
    public string Id(string name) => Ids.IsId(Text(name)) ? Text(name) : throw new Refusal();

    /// <summary>The player in the path, who must be the one that asks.</summary>
    public string Own() => Id("player") == player || allowsTools ? Text("player") : throw Refusal.NotYours;

    public void MustBeOwn(string? id)
    {
        if (id != player && !allowsTools)
        {
            throw Refusal.NotYours;
        }
    }

    public long Number(string name) => long.TryParse(Text(name), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : throw new Refusal();

    /// <summary>A time from the query, if there is one.</summary>
    public long? Ticks(string name) => long.TryParse(context.Request.Query[name], CultureInfo.InvariantCulture, out var ticks) ? ticks : null;

    public T Read<T>() where T : class => ModelJson.Read<T>(Encoding.UTF8.GetString(body)) ?? throw new Refusal();
}

/// <summary>An answer that is JSON already.</summary>
internal readonly record struct Json(byte[] Text)
{
    /// <summary>"There is none."</summary>
    public static Json None { get; } = new("null"u8.ToArray());
}

/// <summary>An answer without a text.</summary>
internal readonly record struct Done;
