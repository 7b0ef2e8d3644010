/*
 * Compiles one element in two passes. Expand replaces an element by the style or template it
 * names, and Plan makes the tree of PlannedNodes, with Place working out positions and sizes from
 * the parent's space on the way down. Build then resolves names and calls, which needs the whole
 * tree. The problems and the nesting depth are kept in fields, so each compilation takes a new
 * compiler. Most problems are only collected and thrown at the end of Compile; a template that
 * contains itself throws at once.
 */
using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Widgets;

namespace Vellumbra.Templates;

/// <summary>
/// Turns an element of a template file into a template. First the nodes with their places and components are planned, then
/// attributes, links by name and calls are resolved, because they may point anywhere in the template.
/// </summary>
internal sealed partial class TemplateCompiler(TemplateLibrary library)
{
    /// <summary>
    /// Counts levels of elements as well as styles within styles, so it also limits how deep a
    /// plain template may go.
    /// </summary>
    private const int DeepestNesting = 100;

    /// <summary>
    /// These are read by the node itself. On an element that becomes a node, every other attribute
    /// must be a property of one of its components.
    /// </summary>
    private static readonly HashSet<string> NodeAttributes =
        ["name", "class", "tag", "layer", "active", "in", "slot", "at", "left", "top", "right", "bottom", "size", "scale", "rotation"];

    /// <summary>
    /// Collected over both passes, so that one run reports as many problems as it can.
    /// </summary>
    private readonly List<string> problems = [];
    /// <summary>
    /// Raised by Expand and Plan together, so that a template is caught whether it contains itself
    /// as its own kind or among its children.
    /// </summary>
    private int nesting;

    /// <summary>Elements that are neither a component nor a template: a bare node, and a panel that doesn't clip.</summary>
    public static bool IsBuiltIn(string kind) => kind is "Node" or "Screen";

    /// <summary>The scene node that the screen hangs in, if it is one.</summary>
    public static string? Home(TemplateLibrary library, Element plan)
    {
        // An element without "in" takes it from the style that it is made of, and so on. The limit
        // of 20 steps ends a circle of styles, which Expand reports only when one is compiled.
        for (var depth = 0; plan["in"] == null && depth < 20 && library.Plan(plan.Kind) is { } style; depth++)
        {
            plan = style;
        }

        return plan["in"];
    }

    public Template Compile(Element root)
    {
        // Works on a copy, because Plan and Expand add attributes and children, while the
        // library's element is used again wherever another template names it.
        root = Expand(root.Copy());

        // A row has its own size; screens and scenes are measured by the canvas.
        var isOnCanvas = root.Kind == "Screen" || (root.Kind == "Node" && root["size"] == null);
        // The root's layer passes down to all nodes that don't name their own.
        var planned = Plan(root, null, isOnCanvas ? Space.Canvas : null, IsBuiltIn(root.Kind) || Single(root.Kind)?.IsWidget == true ? Layers.UI : Layers.Default);
        var node = Build(planned);
        // Must follow Build, which adds the problems of links and calls, and come before the
        // template is handed out.
        ContentProblems.Throw(problems);
        return new Template(node);
    }

    private void Fail(Spot spot, string problem) => problems.Add($"{spot}: {problem}");

    /// <summary>Puts what a style or another template says in the element's place, changed by what the element itself says.</summary>
    private Element Expand(Element element)
    {
        if (library.Plan(element.Kind) is not { } style)
        {
            return element;
        }

        // A circle would otherwise recurse until the stack overflows.
        if (nesting > DeepestNesting)
        {
            // Ends the search at once: there would be no end of the same.
            throw new ContentException($"{element.Spot}: {element.Kind} contains itself.");
        }

        nesting++;
        var expanded = Expand(style.Copy());
        nesting--;
        expanded.Set(element.Attributes.FindAll(attribute => !attribute.Name.Contains('.')));
        // "title.text" sets "text" on the node "title" of the style. This happens before the
        // element's own children are added, so only nodes of the style are found.
        foreach (var attribute in element.Attributes.Where(attribute => attribute.Name.Contains('.')))
        {
            // Only the first dot divides: "a.b.c" gives "b.c" to node "a", which passes it on when
            // Plan expands that node.
            var dot = attribute.Name.IndexOf('.');
            if (expanded.Find(attribute.Name[..dot]) is { } inner)
            {
                inner.Set(attribute with { Name = attribute.Name[(dot + 1)..] });
            }
            else
            {
                Fail(attribute.Spot, $"{element.Kind} has no node \"{attribute.Name[..dot]}\".");
            }
        }

        (Slot(expanded) ?? expanded).Children.AddRange(element.Children);
        return expanded;
    }

    /// <summary>Where a style wants the children of those who use it.</summary>
    private static Element? Slot(Element element) =>
        element["slot"] == "true" ? element : element.Children.Select(Slot).FirstOrDefault(found => found != null);

    /// <summary>
    /// The element must already be expanded. Adds the parts first, then the place, then the
    /// attributes, and goes to the children last, because they need the space that Place returns.
    /// </summary>
    private PlannedNode Plan(Element element, PlannedNode? parent, Space? space, int layer)
    {
        var node = new PlannedNode(element, parent) { Layer = layer };
        // Without a "layer" the parent's stays. A negative number from Find means that the name is
        // unknown.
        if (element["layer"] is { } layerName && (node.Layer = Layers.Find(layerName)) < 0)
        {
            Fail(element.Spot, $"There is no layer \"{layerName}\".");
        }

        if (element.Kind == "Screen")
        {
            node.Parts.Add(new PlannedPart(ComponentClass.Of(typeof(ClipPanel))));
            element.Attributes.Add(new ElementAttribute("clips", "false", element.Spot));
            // Must come before Place reads the size. Without a space around it there is nothing to
            // take 100% of, so the size is left out.
            if (element["size"] == null && space != null)
            {
                element.Attributes.Add(new ElementAttribute("size", "100%,100%", element.Spot));
            }
        }
        else if (element.Kind != "Node")
        {
            AddPart(node, element.Kind, element.Spot);
        }
        else if (element["size"] != null || element["left"] != null || element["right"] != null || element["top"] != null || element["bottom"] != null)
        {
            // "at" alone doesn't bring an Area: such a node only shifts its children.
            node.Parts.Add(new PlannedPart(ComponentClass.Of(typeof(Area))));
        }

        // These follow the element's own component, so that one stays first, where Place looks for
        // the widget and Assign begins its search.
        foreach (var name in (element["class"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            AddPart(node, name, element.Spot);
        }

        var inner = Place(node, space);
        foreach (var attribute in element.Attributes)
        {
            if (!NodeAttributes.Contains(attribute.Name))
            {
                Assign(attribute, element.Kind, node.Parts);
            }
        }

        nesting++;
        foreach (var child in element.Children)
        {
            var expanded = Expand(child);
            // Only a child that names exactly one component, and no widget, becomes a part of this
            // node. An unknown or ambiguous name is planned as a node, where AddPart reports it.
            if (IsBuiltIn(expanded.Kind) || Single(expanded.Kind) is not { IsWidget: false })
            {
                node.Children.Add(Plan(expanded, node, inner, node.Layer));
            }
            else
            {
                AddPart(node, expanded.Kind, expanded.Spot);
                foreach (var attribute in expanded.Attributes)
                {
                    // Here all attributes go to the component just added, even those that a node
                    // would keep, such as "size".
                    Assign(attribute, expanded.Kind, [node.Parts[^1]]);
                }
            }
        }

        nesting--;
        return node;
    }

    private void AddPart(PlannedNode node, string name, Spot spot)
    {
        if (Single(name) is { } found)
        {
            node.Parts.Add(new PlannedPart(found));
        }
        else
        {
            Fail(spot, library.Components(name).Count > 1
                ? $"There are several components {name}: {string.Join(", ", library.Components(name))}."
                : $"There is no widget, component or template \"{name}\".");
        }
    }

    private ComponentClass? Single(string name) => library.Components(name) is [var type] ? ComponentClass.Of(type) : null;

    /// <summary>
    /// The first part that has the property takes the attribute; later parts with the same property
    /// don't get it.
    /// </summary>
    private void Assign(ElementAttribute attribute, string kind, IEnumerable<PlannedPart> parts)
    {
        foreach (var part in parts)
        {
            if (part.Class.Property(attribute.Name) is { } property)
            {
                part.Attributes.Add((property, attribute));
                return;
            }
        }

        Fail(attribute.Spot, $"{kind} has no property \"{attribute.Name}\".");
    }

    /// <summary>Works out where the node lies, and the space that its children have.</summary>
    private Space? Place(PlannedNode node, Space? space)
    {
        var element = node.Element;
        var (x, y) = Pair(element, "at");
        var (width, height) = Pair(element, "size");
        var anchors = new Anchors
        {
            X = x,
            Y = y,
            Left = Length(element, "left"),
            Right = Length(element, "right"),
            Top = Length(element, "top"),
            Bottom = Length(element, "bottom"),
            Width = width ?? default,
            Height = height ?? default,
        };
        // Goes on with an empty space after this, so that further problems are still found.
        if (anchors.IsFluid && space == null)
        {
            Fail(element.Spot, $"{node.Name} is measured by its parent, which has no size.");
        }

        // A bare node without a place of its own leaves its children's as they are; a picture brings its size along.
        if (node.Parts is not [{ Class.IsWidget: true } first, ..])
        {
            anchors = anchors with { X = x ?? default(Length), Y = y ?? default(Length) };
        }
        else if (element["size"] == null && element["picture"] is { } name && first.Class.Property("picture") != null && library.Pack?.FindPicture(name) is { } picture)
        {
            // A picture that isn't found is not reported here, but when Value reads the attribute.
            anchors = anchors with { Width = new Length(picture.Size.X), Height = new Length(picture.Size.Y) };
        }

        var (place, size) = anchors.In(space?.Corner ?? default, space?.Size ?? default);
        node.Position = place;
        node.Scale = Vector(element, "scale", Vector2.One);
        node.Rotation = Length(element, "rotation")?.Units ?? 0;
        if (node.Parts is not [{ Class.IsWidget: true } widget, ..])
        {
            // The children are measured by the same outer space, seen from this node: with the
            // corner at (-50, -20) and the node at (10, 5) it becomes (-60, -25).
            return space is { } outer ? new Space(outer.Corner - place, outer.Size) : null;
        }

        if (anchors.IsFluid && node.Parent?.Parts is [{ Class.IsWidget: true }, ..])
        {
            widget.Place("anchors", anchors);
        }

        // A text that lies at one edge begins or ends there.
        Lean("align", anchors.Left, anchors.Right);
        // A widget with a height keeps its vertical setting even if it hangs at one edge.
        if (size.Y == 0)
        {
            Lean("vertical", anchors.Top, anchors.Bottom);
        }

        if (size != Vector2.Zero)
        {
            widget.Place("size", size);
            // A widget's children count from its middle: a size of 200 by 80 puts the corner at
            // (-100, -40). Without a size they get no space, and fluid ones fail.
            return new Space(-size / 2, size);
        }

        return null;

        void Lean(string name, Length? start, Length? end)
        {
            // Applies only if exactly one of the two edges is given, the element doesn't set the
            // property itself, and the widget has it.
            if (element[name] == null && start != null != (end != null) && widget.Class.Property(name) is { } property)
            {
                var edge = (name, start) switch { ("align", null) => "right", ("align", _) => "left", (_, null) => "bottom", _ => "top" };
                // Added as text, so that Build reads it like a written attribute.
                widget.Attributes.Add((property, new ElementAttribute(name, edge, element.Spot)));
            }
        }
    }

    private Length? Length(Element element, string name)
    {
        if (element[name] is not { } text)
        {
            return null;
        }

        // The prefix is needed, because Length alone means this method here.
        if (!Widgets.Length.TryParse(text, out var length))
        {
            Fail(element.Spot, $"{name}=\"{text}\" is no length like 120, 50% or 100%-60.");
        }

        return length;
    }

    private (Length? X, Length? Y) Pair(Element element, string name)
    {
        if (element[name] is not { } text)
        {
            return default;
        }

        // Both halves must be there and readable; there is no pair with only one.
        if (text.Split(',') is [var first, var second] && Widgets.Length.TryParse(first, out var x) && Widgets.Length.TryParse(second, out var y))
        {
            return (x, y);
        }

        Fail(element.Spot, $"{name}=\"{text}\" is no pair of lengths like 120,50%.");
        return default;
    }

    private Vector2 Vector(Element element, string name, Vector2 otherwise)
    {
        if (element[name] is not { } text)
        {
            return otherwise;
        }

        // One number stands for both, so "2" is read as "2,2".
        if (!ValueReader.TryRead(typeof(Vector2), text.Contains(',') ? text : $"{text},{text}", out var value))
        {
            Fail(element.Spot, $"{name}=\"{text}\" is no pair of numbers.");
            return otherwise;
        }

        return (Vector2)value!;
    }

    /// <summary>The stretch of a node's own coordinates that its children are placed in.</summary>
    private readonly record struct Space(Vector2 Corner, Vector2 Size)
    {
        /// <summary>
        /// Across, the middle is zero and the edges lie half a width to each side; the other axis
        /// starts at zero.
        /// </summary>
        public static readonly Space Canvas = new(new Vector2(-Widgets.Canvas.Width / 2, 0), new Vector2(Widgets.Canvas.Width, Widgets.Canvas.Height));
    }

    private sealed record PlannedPart(ComponentClass Class)
    {
        public List<(ComponentProperty Property, ElementAttribute Attribute)> Attributes { get; } = [];

        public List<Action<Component>> Values { get; } = [];

        /// <summary>The properties that say where a widget lies.</summary>
        public List<ComponentProperty> Placed { get; } = [];

        /// <summary>
        /// The widget's class must have the property. It is also noted in Placed, so that Build
        /// neither restores it nor fills it by name.
        /// </summary>
        public void Place(string name, object value)
        {
            var property = Class.Property(name)!;
            Placed.Add(property);
            Values.Add(property.Setter(value));
        }
    }

    private sealed class PlannedNode(Element element, PlannedNode? parent)
    {
        public Element Element { get; } = element;

        public PlannedNode? Parent { get; } = parent;

        public string Name => Element.Name;

        public int Layer { get; set; }

        public Vector2 Position { get; set; }

        public Vector2 Scale { get; set; }

        public float Rotation { get; set; }

        public List<PlannedPart> Parts { get; } = [];

        public List<PlannedNode> Children { get; } = [];

        /// <summary>The node and all below it, the nearest first.</summary>
        public IEnumerable<PlannedNode> Nearest()
        {
            // Goes level by level, so a child comes before any grandchild, and of two on the same
            // level the one written first. Links by name rely on this order when a name occurs
            // twice.
            var queue = new Queue<PlannedNode>([this]);
            while (queue.TryDequeue(out var next))
            {
                yield return next;
                next.Children.ForEach(queue.Enqueue);
            }
        }
    }
}
