/*
 * Turns the planned nodes into TemplateNodes and resolves what attributes and unset properties
 * point at. Build goes down the plan and gives each component actions for its values, its links
 * and its restoring; these run later on built components, so nothing here touches a real object.
 * Links are kept as paths of child indexes, so the planned tree must be complete before Build
 * starts, and its order of children and parts must be that of the built objects. What can't be
 * resolved goes to Fail while the work continues, and Compile throws all problems together.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Vellumbra.Content;

namespace Vellumbra.Templates;

internal sealed partial class TemplateCompiler
{
    /// <summary>
    /// Keeps parts and children in their planned order, because Reach later finds them by index. A
    /// node is active unless its attribute says exactly "false".
    /// </summary>
    private TemplateNode Build(PlannedNode planned)
    {
        var node = new TemplateNode(planned.Name)
        {
            Tag = planned.Element["tag"] ?? "",
            Layer = planned.Layer,
            Active = planned.Element["active"] != "false",
            Position = planned.Position,
            Rotation = planned.Rotation,
            Scale = planned.Scale,
        };
        foreach (var part in planned.Parts)
        {
            node.Parts.Add(Build(planned, part));
        }

        foreach (var child in planned.Children)
        {
            node.Children.Add(Build(child));
        }

        return node;
    }

    /// <summary>
    /// Sorts the class's properties: those set by attribute, by layout or by their own name become
    /// values or links, and only the rest are restored.
    /// </summary>
    private TemplatePart Build(PlannedNode node, PlannedPart part)
    {
        // The values that Place worked out run before those of the attributes.
        List<Action<Component>> values = [.. part.Values], links = [];
        List<ComponentProperty> untouched = [];
        // Placed properties count as set although they aren't among the part's attributes;
        // otherwise they would be restored like untouched ones.
        var isSet = part.Attributes.Select(pair => pair.Property).Concat(part.Placed).ToHashSet();

        // Listeners come last, so that they hear nothing of the template's own values.
        foreach (var (property, attribute) in part.Attributes.OrderBy(pair => pair.Property.IsListener))
        {
            // A link walks through the parents and children of a built object, so it is kept apart
            // from the values, which need only the component.
            if (HoldsLinks(property.Type))
            {
                if (LinkTo(node, property, attribute) is { } link)
                {
                    links.Add(link);
                }
            }
            else if (Value(node, property, attribute) is { } value)
            {
                values.Add(value);
            }
        }

        // The order is the reverse of the one above: listeners are restored first, so that they
        // don't hear the other properties being restored.
        foreach (var property in part.Class.Properties.Where(property => !isSet.Contains(property)).OrderBy(property => !property.IsListener))
        {
            // An unset property can be filled by its own name, from a template or from a node at
            // or below this one. Unlike LinkTo, this search doesn't go on from the root.
            if (property.Type == typeof(Template) && library.Has(property.Name))
            {
                values.Add(TemplateValue(property, property.Name));
            }
            else if (IsLink(property.Type) && Nearest(node, property.Name, property.Type) is { } found)
            {
                links.Add(property.Setter(Reach(node, found, property.Type)));
            }
            else if ((property.Type == typeof(Template) || HoldsLinks(property.Type)) && !property.IsOptional)
            {
                // Lists of links are not filled by name, so an unset one that isn't optional ends
                // here too.
                Fail(node.Element.Spot, $"{part.Class.Type.Name} needs a {property.Type.Name} named \"{property.Name}\".");
            }
            else
            {
                untouched.Add(property);
            }
        }

        // Most objects never come back to a pool.
        var restore = new Lazy<Action<Component>?>(() => Together([.. untouched.Select(property => property.Restorer()).OfType<Action<Component>>()]));
        return new TemplatePart(part.Class.Type, part.Class.Make, Together(values), Together(links), component => restore.Value?.Invoke(component));
    }

    /// <summary>
    /// Gives null for an empty list, so that a part without values or links carries no action.
    /// </summary>
    private static Action<Component>? Together(List<Action<Component>> actions)
    {
        var all = actions.ToArray();
        return all.Length == 0 ? null : component =>
        {
            foreach (var action in all)
            {
                action(component);
            }
        };
    }

    private static bool IsLink(Type type) => type == typeof(SceneObject) || type.IsAssignableTo(typeof(Component));

    private static bool HoldsLinks(Type type) => IsLink(type) || (ValueReader.ElementOf(type) is { } element && IsLink(element));

    /// <summary>
    /// Templates, pictures and listeners are tried before ValueReader, because their text is a name
    /// or a call to look up and not a value to parse. Null means that the problem has already been
    /// noted.
    /// </summary>
    private Action<Component>? Value(PlannedNode node, ComponentProperty property, ElementAttribute attribute)
    {
        var (type, text) = (property.Type, attribute.Value);
        if (type == typeof(Template))
        {
            if (library.Has(text))
            {
                return TemplateValue(property, text);
            }

            Fail(attribute.Spot, $"There is no template \"{text}\".");
        }
        else if (type == typeof(Picture))
        {
            if (library.Pack?.FindPicture(text) is { } picture)
            {
                return property.Setter(picture);
            }

            Fail(attribute.Spot, $"There is no picture \"{text}\".");
        }
        else if (property.IsListener)
        {
            return Calls(node, property, attribute);
        }
        else if (ValueReader.TryRead(type, text, out var value))
        {
            return property.Setter(value);
        }
        else
        {
            // A nullable type is named by what it wraps, so int? is reported as Int32.
            Fail(attribute.Spot, $"{attribute.Name}=\"{text}\" is no {(Nullable.GetUnderlyingType(type) ?? type).Name}.");
        }

        return null;
    }

    /// <summary>Looks the template up only when it is needed, so that two templates may name each other.</summary>
    private Action<Component> TemplateValue(ComponentProperty property, string name) => property.Setter(_ => library.Find(name));

    /// <summary>
    /// Reads one name, or several between commas if the property is a list. The names are resolved
    /// now, but the objects are fetched anew for each component that is set.
    /// </summary>
    private Action<Component>? LinkTo(PlannedNode node, ComponentProperty property, ElementAttribute attribute)
    {
        var element = ValueReader.ElementOf(property.Type);
        var reaches = new List<Func<Component, object?>>();
        foreach (var name in attribute.Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var type = element ?? property.Type;
            // What lies at or below the node wins over the same name elsewhere. With two nodes
            // "Icon", a component beside or above one of them gets that one, and only a miss leads
            // to a search of the whole template.
            if ((Nearest(node, name, type) ?? Nearest(Root(node), name, type)) is { } found)
            {
                reaches.Add(Reach(node, found, type));
            }
            else
            {
                Fail(attribute.Spot, $"There is no {type.Name} named \"{name}\".");
            }
        }

        return element != null ? property.Setter(component => ValueReader.ListOf(property.Type, element, [.. reaches.Select(reach => reach(component))]))
            : reaches is [var one] ? property.Setter(one) : null;
    }

    private static PlannedNode Root(PlannedNode node) => node.Parent == null ? node : Root(node.Parent);

    /// <summary>The node of the name that lies least deep below this one and has what is asked for.</summary>
    private static PlannedNode? Nearest(PlannedNode from, string name, Type type) =>
        from.Nearest().FirstOrDefault(node => node.Name == name && (type == typeof(SceneObject) || node.Parts.Exists(part => part.Class.Type.IsAssignableTo(type))));

    /// <summary>How to get from a component on one node of the built template to another node, or to a component there.</summary>
    private static Func<Component, object?> Reach(PlannedNode from, PlannedNode to, Type type)
    {
        // The part that both ways from the root share is not walked.
        int[] start = Way(from), path = Way(to);
        // From way [0, 2] to way [0, 1, 3] one step is shared, so the walk goes up once and then
        // down by children 1 and 3.
        var shared = start.Zip(path).TakeWhile(pair => pair.First == pair.Second).Count();
        var up = start.Length - shared;
        path = path[shared..];
        // -1 stands for the node itself, asked for as a SceneObject. Otherwise the first part of a
        // fitting type is taken, as in Nearest.
        var part = type == typeof(SceneObject) ? -1 : to.Parts.FindIndex(one => one.Class.Type.IsAssignableTo(type));
        return component =>
        {
            var at = component.Object;
            for (var i = 0; i < up; i++)
            {
                at = at.Parent!;
            }

            foreach (var child in path)
            {
                at = at.Children[child];
            }

            return part < 0 ? at : at.Components[part];
        };
    }

    /// <summary>
    /// The child indexes from the root to the node, empty for the root. A node is added to its
    /// parent only after its own planning, so this holds only once Plan is done.
    /// </summary>
    private static int[] Way(PlannedNode node) => node.Parent == null ? [] : [.. Way(node.Parent), node.Parent.Children.IndexOf(node)];

    /// <summary>Reads "Close; UIUpdater.OnTabChanged(HeroDetailsScript, $value)".</summary>
    private Action<Component>? Calls(PlannedNode node, ComponentProperty property, ElementAttribute attribute)
    {
        // The delegate's Invoke method tells what the listener receives: nothing, or one value
        // that the calls may pass on.
        var signature = property.Type.GetMethod("Invoke")!;
        if (signature.ReturnType != typeof(void) || signature.GetParameters().Length > 1)
        {
            Fail(attribute.Spot, $"{attribute.Name} can't be set to a call.");
            return null;
        }

        var valueType = signature.GetParameters().FirstOrDefault()?.ParameterType;
        var calls = new List<Func<Component, Action<object?>>>();
        foreach (var text in attribute.Value.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (Call(node, text, valueType, attribute.Spot) is { } call)
            {
                calls.Add(call);
            }
        }

        return property.Setter(component =>
        {
            // Each call is bound to the component that is being set, so objects built from the
            // same template don't share targets.
            var ready = calls.ConvertAll(call => call(component));
            return Listener(property.Type, valueType, ready.Count == 1 ? ready[0] : value => ready.ForEach(call => call(value)));
        });
    }

    /// <summary>
    /// Resolves one call to a method, a way to its target and a source for each argument. Method
    /// and argument texts are checked now, so a wrong name fails the compilation and not the first
    /// event.
    /// </summary>
    private Func<Component, Action<object?>>? Call(PlannedNode node, string text, Type? valueType, Spot spot)
    {
        var match = CallForm().Match(text);
        if (!match.Success)
        {
            Fail(spot, $"\"{text}\" is no call like Close or UIUpdater.OnTabChanged(HeroDetailsScript, $value).");
            return null;
        }

        var (className, name) = (match.Groups["target"].Value, match.Groups["method"].Value);
        // Null means that no parentheses were written, which differs from empty ones: "Close" may
        // take the event's value, "Close()" passes nothing.
        var texts = match.Groups["arguments"].Success ? ArgumentForm().Matches(match.Groups["arguments"].Value).Select(one => one.Value.Trim()).ToArray() : null;
        if (Target(node, className, name, texts?.Length, valueType) is not var (method, target))
        {
            Fail(spot, className.Length == 0 ? $"No component around this has a public method {name} that takes these arguments." : $"{className} is unknown here, or has no public method {name} that takes these arguments.");
            return null;
        }

        var parameters = method.GetParameters();
        // Without parentheses the event's value fills the first parameter if that one is required.
        // Takes has already made sure that no other is.
        texts ??= parameters.Length > 0 && !parameters[0].IsOptional ? ["$value"] : [];
        var arguments = new Func<Component, object?, object?>[parameters.Length];
        for (var i = 0; i < arguments.Length; i++)
        {
            if (i >= texts.Length)
            {
                // Parameters beyond the written arguments are optional, as Takes has checked, and
                // keep their declared default.
                var otherwise = parameters[i].DefaultValue;
                arguments[i] = (_, _) => otherwise;
            }
            else if (Argument(node, parameters[i].ParameterType, texts[i]) is { } argument)
            {
                arguments[i] = argument;
            }
            else
            {
                Fail(spot, $"{texts[i]} is no {parameters[i].ParameterType.Name} for {name}.");
                return null;
            }
        }

        // Target and arguments are fetched at each event, not when the listener is set, so the
        // paths must still fit the object tree then. DoNotWrapExceptions lets the method's own
        // exception through instead of a TargetInvocationException.
        return component => value => method.Invoke(target(component), BindingFlags.DoNotWrapExceptions, null, Array.ConvertAll(arguments, argument => argument(component, value)), null);
    }

    /// <summary>
    /// Without a class name the nearest component around the node that has the method; else the component of that class in
    /// the template, or the game's one instance of it.
    /// </summary>
    private (MethodInfo Method, Func<Component, object?> Target)? Target(PlannedNode node, string className, string name, int? count, Type? valueType)
    {
        // The node itself and its ancestors, the nearest first.
        var above = new List<PlannedNode>();
        for (var one = node; one != null; one = one.Parent)
        {
            above.Add(one);
        }

        // With a class name the search goes on from the root through the whole template, but an
        // ancestor's component still wins.
        foreach (var place in className.Length == 0 ? above : above.Concat(Root(node).Nearest()))
        {
            foreach (var part in place.Parts)
            {
                // Widgets are passed over when no class is named, so a bare "Close" reaches the
                // nearest other component that has such a method.
                if ((className.Length == 0 ? !part.Class.IsWidget : part.Class.Type.Name == className) && Method(part.Class.Type, name, count, valueType) is { } method)
                {
                    return (method, Reach(node, place, part.Class.Type));
                }
            }
        }

        if (library.Components(className) is [var single] && single.IsAssignableTo(typeof(ISingle)) && Method(single, name, count, valueType) is { } found)
        {
            // The instance is looked up when the call runs, because a template is compiled without
            // a game.
            return (found, component => component.Engine.One(single) ?? throw new InvalidOperationException($"This game has no {single.Name}."));
        }

        return null;
    }

    /// <summary>
    /// Among fitting overloads the one with the fewest parameters wins. Open generic methods are
    /// left out, since they can't be invoked.
    /// </summary>
    private static MethodInfo? Method(Type type, string name, int? count, Type? valueType) => type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
        .Where(method => method.Name == name && !method.ContainsGenericParameters && Takes(method.GetParameters(), count, valueType))
        .MinBy(method => method.GetParameters().Length);

    /// <summary>
    /// With one required and two optional parameters, one to three written arguments fit. Without
    /// parentheses nothing may be required except one parameter that accepts the event's value.
    /// Written arguments are only counted here; Call reads them by type.
    /// </summary>
    private static bool Takes(ParameterInfo[] parameters, int? count, Type? valueType)
    {
        var needed = parameters.Count(parameter => !parameter.IsOptional);
        return count is { } given ? given >= needed && given <= parameters.Length
            : needed == 0 || (needed == 1 && valueType != null && parameters[0].ParameterType.IsAssignableFrom(valueType));
    }

    /// <summary>
    /// Gives a source for one argument from the component and the event's value, or null if the
    /// text doesn't fit, which Call reports.
    /// </summary>
    private Func<Component, object?, object?>? Argument(PlannedNode node, Type type, string text)
    {
        if (text == "$value")
        {
            return static (_, value) => value;
        }

        if (IsLink(type))
        {
            // The same order as in LinkTo: first at or below the node, then the whole template.
            if ((Nearest(node, text, type) ?? Nearest(Root(node), text, type)) is { } found)
            {
                var reach = Reach(node, found, type);
                return (component, _) => reach(component);
            }

            // Another screen of the running game.
            return type == typeof(SceneObject) && library.Plan(text) is { } plan && Home(library, plan) != null
                ? (component, _) => component.Engine.Canvas.Screen(text) : null;
        }

        // The quotes only hold the text together, so 'a,b' arrives as a,b.
        return ValueReader.TryRead(type, text.Trim('\''), out var value) ? (_, _) => value : null;
    }

    /// <summary>
    /// Binds the call as the first argument of a static method, so that what remains has the
    /// signature of the listener's type. RunWith is made for the exact value type, because a
    /// delegate over object wouldn't accept a value type such as int.
    /// </summary>
    private static Delegate Listener(Type type, Type? valueType, Action<object?> call) => valueType == null
        ? Delegate.CreateDelegate(type, call, typeof(TemplateCompiler).GetMethod(nameof(Run), BindingFlags.NonPublic | BindingFlags.Static)!)
        : Delegate.CreateDelegate(type, call, typeof(TemplateCompiler).GetMethod(nameof(RunWith), BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(valueType));

    private static void Run(Action<object?> call) => call(null);

    private static void RunWith<T>(Action<object?> call, T value) => call(value);

    /// <summary>
    /// Target and arguments may be missing: "Close" has only a method. The arguments reach to the
    /// last closing parenthesis.
    /// </summary>
    [GeneratedRegex(@"^(?:(?<target>\w+)\.)?(?<method>\w+)(?:\((?<arguments>.*)\))?$")]
    private static partial Regex CallForm();

    /// <summary>
    /// A quoted stretch is one argument even with commas in it; otherwise commas divide.
    /// </summary>
    [GeneratedRegex("'[^']*'|[^,']+")]
    private static partial Regex ArgumentForm();
}
