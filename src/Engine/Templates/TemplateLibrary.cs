using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Xml;
using Vellumbra.Content;

namespace Vellumbra.Templates;

/// <summary>
/// All templates of a content pack by name. A file holds one template, or several within <c>Templates</c>. What stands within
/// <c>Styles</c>, also there, is only for use inside templates. Read once and shared by all games and threads.
/// </summary>
public sealed class TemplateLibrary
{
    private static readonly ConditionalWeakTable<ContentPack, TemplateLibrary> ByPack = new();

    private readonly Dictionary<string, Element> plans = [];
    private readonly SortedSet<string> names = new(StringComparer.Ordinal);
    private readonly Dictionary<string, List<Type>> moreComponents;
    private readonly ConcurrentDictionary<string, Lazy<Template>> ready = new();

    /// <param name="files">The templates' files and their texts.</param>
    /// <param name="pack">Where pictures are looked up, if any.</param>
    /// <param name="moreComponents">Classes that may be named besides those of the engine and the game.</param>
    /// <exception cref="ContentException">A file is not well-formed, or two templates have the same name.</exception>
    public TemplateLibrary(IEnumerable<(string File, string Text)> files, ContentPack? pack = null, params Type[] moreComponents)
    {
        Pack = pack;
        this.moreComponents = ComponentNames.Index(moreComponents);
        var problems = new List<string>();
        foreach (var (file, text) in files)
        {
            try
            {
                var root = Element.Read(file, text);
                var isStyle = root.Kind == "Styles";
                foreach (var plan in isStyle || root.Kind == "Templates" ? root.Children : [root])
                {
                    if (plan.Kind == "Styles")
                    {
                        plan.Children.ForEach(style => Add(style, isStyle: true, problems));
                    }
                    else
                    {
                        Add(plan, isStyle, problems);
                    }
                }
            }
            catch (XmlException e)
            {
                problems.Add($"{file}({e.LineNumber}): {e.Message}");
            }
        }

        ContentProblems.Throw(problems);
    }

    /// <summary>The names of all templates, in ordinal order.</summary>
    public IReadOnlyCollection<string> Names => names;

    internal ContentPack? Pack { get; }

    public static TemplateLibrary Of(ContentPack pack) =>
        ByPack.GetValue(pack, static pack => new TemplateLibrary(pack.Names("templates/").Where(name => name.EndsWith(".xml", StringComparison.Ordinal)).Select(name => (name, pack.Text(name))), pack));

    public bool Has(string name) => names.Contains(name);

    /// <exception cref="ContentException">There is no such template, or something in it does not resolve.</exception>
    public Template Find(string name)
    {
        if (!ready.TryGetValue(name, out var template))
        {
            template = Has(name)
                ? ready.GetOrAdd(name, new Lazy<Template>(() => new TemplateCompiler(this).Compile(plans[name])))
                : throw new ContentException($"There is no template \"{name}\".");
        }

        return template.Value;
    }

    /// <summary>Makes all screens ready for use, on several processors before they are needed.</summary>
    public void Prepare() => Parallel.ForEach(Screens(), one => Find(one.Screen));

    /// <summary>The screens that the game hangs into the named nodes of its scene, in ordinal order.</summary>
    public IEnumerable<(string Screen, string Node)> Screens() =>
        from name in names let node = TemplateCompiler.Home(this, plans[name]) where node != null select (name, node);

    internal Element? Plan(string name) => plans.GetValueOrDefault(name);

    internal IReadOnlyList<Type> Components(string name) => moreComponents.GetValueOrDefault(name) ?? ComponentNames.Find(name);

    private void Add(Element plan, bool isStyle, List<string> problems)
    {
        if (plan["name"] is not { } name)
        {
            problems.Add($"{plan.Spot}: The {plan.Kind} needs a name.");
        }
        else if (TemplateCompiler.IsBuiltIn(name) || (Components(name).Count > 0 && !IsScreenOf(name)))
        {
            problems.Add($"{plan.Spot}: \"{name}\" is a component's name, which this would take from it.");
        }
        else if (!plans.TryAdd(name, plan))
        {
            problems.Add($"{plan.Spot}: There is another \"{name}\" at {plans[name].Spot}.");
        }
        else if (!isStyle)
        {
            names.Add(name);
        }

        // A screen is called like the class that it is.
        bool IsScreenOf(string component) => plan["class"]?.Split(' ').Contains(component) == true;
    }
}

internal static class ContentProblems
{
    public static void Throw(IReadOnlyCollection<string> problems)
    {
        if (problems.Count > 0)
        {
            throw new ContentException(string.Join('\n', problems));
        }
    }
}
