using Vellumbra.LocalServer.Hosting;

namespace Vellumbra.LocalServer.Calls;

/// <summary>Hands out the tables that came with this server, so that all who join it play by the same rules.</summary>
internal sealed class Tables(ServerContent content)
{
    public void Map(Routes routes)
    {
        routes.Get("tables", _ => content.Bundles.Select(bundle => StorageObject.Of(bundle.Key, bundle.Value)));
        routes.Get("tables/{bundle}", call => content.Bundles.GetValueOrDefault(call.Text("bundle")) ?? throw new Refusal());
    }
}
