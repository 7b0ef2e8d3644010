/*
 * Turns each registered call into an endpoint whose requests all take the same path through Map.
 * The token gives the player, the body is read whole within its limit, the handler runs inside
 * Database.Together, and its result is written out. A Refusal thrown on the way becomes its own
 * status and text, and malformed JSON a plain 400. Other failures are reported and thrown on,
 * unless the request was aborted.
 */
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Data.Sqlite;
using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Hosting;

/// <summary>
/// Where the server's parts say which calls they answer. An answer has status 200, whatever it holds; each call is one
/// transaction, and needs a token unless it is open.
/// </summary>
internal sealed class Routes(IEndpointRouteBuilder endpoints, Database database, Logins logins, ServerOptions options)
{
    /// <summary>Bytes of a body, unless the call says otherwise.</summary>
    private const int UsualSize = 64 << 10;

    /// <summary>
    /// The limit of 0 refuses a GET that carries even one byte of body.
    /// </summary>
    public void Get<T>(string path, Func<Call, T> answer, bool isOpen = false) => Map("GET", path, answer, 0, isOpen);

    public void Put<T>(string path, Func<Call, T> answer, int size = UsualSize, bool isOpen = false) => Map("PUT", path, answer, size, isOpen);

    public void Post<T>(string path, Func<Call, T> answer, bool isOpen = false) => Map("POST", path, answer, UsualSize, isOpen);

    private void Map<T>(string method, string path, Func<Call, T> answer, int size, bool isOpen) => endpoints.MapMethods(path, [method], async context =>
    {
        var response = context.Response;
        try
        {
            // An open call goes on with an empty player if the token is missing or expired; others
            // end here, before their body is read.
            var player = logins.PlayerOf(context.Request.Headers.Authorization) ?? (isOpen ? "" : throw Refusal.NotYours);
            // The body is in memory before the transaction begins, so a slow sender can't hold it
            // open.
            var call = new Call(context, player, await Read(context.Request, size), options.AllowsTools);
            var result = database.Together(() => answer(call));
            response.ContentType = "application/json; charset=utf-8";
            // A lazy sequence is run through only here, after Together has returned.
            var text = result switch
            {
                Json json => json.Text,
                Done => [],
                _ => JsonSerializer.SerializeToUtf8Bytes(result, ModelJson.Options),
            };
            // The text is complete by now, so a failure to serialize comes before anything is
            // sent.
            response.ContentLength = text.Length;
            await response.Body.WriteAsync(text);
        }
        catch (Refusal refusal)
        {
            await Refuse(response, refusal);
        }
        catch (JsonException)
        {
            await Refuse(response, new Refusal());
        }
        catch (SqliteException e) when (Database.CannotWrite(e))
        {
            // Asking again does not help, and a game that can't be stored here can still be played.
            await Refuse(response, new Refusal($"The game server can't store anything: {Database.Describe(e)}", 403));
        }
        catch (Exception e) when (!context.RequestAborted.IsCancellationRequested)
        {
            // The game only learns that something has failed.
            options.Report(new InvalidOperationException($"{method} {context.Request.Path} failed.", e));
            throw;
        }
    });

    private static Task Refuse(HttpResponse response, Refusal refusal)
    {
        response.StatusCode = refusal.Status;
        response.ContentType = "text/plain; charset=utf-8";
        return response.WriteAsync(refusal.Message);
    }

    private static async Task<byte[]> Read(HttpRequest request, int size)
    {
        if (request.ContentLength is { } length)
        {
            // The declared length is checked before the array is made, so a large claim costs no
            // memory.
            var known = new byte[length <= size ? length : throw new Refusal()];
            await request.Body.ReadExactlyAsync(known);
            return known;
        }

        // Without a declared length the bytes are counted as they come; no body at all gives an
        // empty array.
        using var body = new MemoryStream();
        var block = new byte[4096];
        for (int read; (read = await request.Body.ReadAsync(block)) > 0;)
        {
            // The sum is checked before writing: with a limit of 65,536, that many bytes pass and
            // one more is refused.
            body.Write(block, 0, body.Length + read <= size ? read : throw new Refusal());
        }

        return body.ToArray();
    }
}
