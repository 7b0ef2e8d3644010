using System.Reflection;

namespace Vellumbra.Templates;

/// <summary>The closed list of component classes that template files may name. No other type can be reached from a file.</summary>
internal static class ComponentNames
{
    private static readonly Lazy<Dictionary<string, List<Type>>> Shipped = new(() => Index(Assemblies().SelectMany(assembly => assembly.GetTypes())));

    public static IReadOnlyList<Type> Find(string name) => Shipped.Value.GetValueOrDefault(name) ?? [];

    public static Dictionary<string, List<Type>> Index(IEnumerable<Type> types) => types
        .Where(type => type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsAssignableTo(typeof(Component)) && type.GetConstructor([]) != null)
        .GroupBy(type => type.Name).ToDictionary(group => group.Key, group => group.ToList());

    private static IEnumerable<Assembly> Assemblies()
    {
        yield return typeof(Engine).Assembly;
        Assembly game;
        try
        {
            game = Assembly.Load("Vellumbra.Game");
        }
        catch (FileNotFoundException)
        {
            // The engine's own tests and tools run without the game.
            yield break;
        }

        yield return game;
    }
}
