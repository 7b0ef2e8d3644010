/*
 * Offers each map file of the content pack as a sample named "map:" plus the file name, shown
 * through a fresh MapManager.
 */
namespace Vellumbra.World;

/// <summary>Each battle map, empty.</summary>
public sealed class MapSamples : ISamples
{
    public IEnumerable<(string Name, Action<Engine> Show)> In(ContentPack content) => content.Names("maps/").Select(Path.GetFileNameWithoutExtension).Select(name => ($"map:{name}", (Action<Engine>)(engine =>
    {
        // The fixed seed lays the same ground each time.
        new SceneObject("Maps").Add<MapManager>().ChangeMap(name!, 1);
        engine.Camera.Position = engine.Camera.Position with { Y = 20 };
    })));
}
