using Vellumbra.Content;

namespace Vellumbra;

/// <summary>
/// Something to look at by itself, with the data it needs. Each class that implements this, beside what it shows, can be
/// opened by its name: <c>dotnet run --project tools/Gallery -- NAME</c>.
/// </summary>
public interface ISample : ISamples
{
    string Name { get; }

    /// <summary>Builds it in a game that has the content and nothing else.</summary>
    void Show(Engine engine);

    IEnumerable<(string Name, Action<Engine> Show)> ISamples.In(ContentPack content) => [(Name, Show)];
}

/// <summary>Things of one kind that are shown alike, such as all effects of skills.</summary>
public interface ISamples
{
    IEnumerable<(string Name, Action<Engine> Show)> In(ContentPack content);
}
