/*
 * Runs a small web server on this machine whose answers come from a function of the test. Each
 * request is turned into text such as "PUT sociallogin/False", put in the queue behind Asked, and
 * given to that function. Requests may run side by side, so the function has to bear calls from
 * several threads.
 */
using System.Collections.Concurrent;
using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Hosting;

namespace Vellumbra.Tests.LocalServer;

/// <summary>A server that answers as the test says, with status 0 not at all, and remembers what it was asked.</summary>
internal sealed class StubServer : IDisposable
{
    private readonly WebApplication host;
    private readonly ConcurrentQueue<string> asked = new();

    public StubServer(Func<string, (int Status, string Body)> answer)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        // Port 0 lets the system choose a free one, so Url is known once the host has started.
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, 0));
        host = builder.Build();
        host.Run(context =>
        {
            // The slash in front is cut off, and a query is not part of the text.
            var request = $"{context.Request.Method} {context.Request.Path.Value![1..]}";
            asked.Enqueue(request);
            var (status, body) = answer(request);
            if (status == 0)
            {
                context.Abort();
                return Task.CompletedTask;
            }

            context.Response.StatusCode = status;
            // A 204 response may have no body, and writing one would throw.
            return status is 204 ? Task.CompletedTask : context.Response.WriteAsync(body);
        });
        host.Start();
    }

    public IReadOnlyCollection<string> Asked => asked;

    public string Url => host.Urls.Single();

    public void Dispose() => ((IDisposable)host).Dispose();
}
