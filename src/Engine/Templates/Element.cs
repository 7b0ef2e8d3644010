/*
 * Turns the XML text of a template into a tree of mutable elements in which each element and
 * attribute remembers its file and line. Read builds the tree with a stack of the elements still
 * open and returns its root. Copy then gives a separate tree to change, Find searches below an
 * element, and Set overrides attributes while keeping places along an axis consistent.
 */
using System.Xml;

namespace Vellumbra.Templates;

/// <summary>Where something stands in a template file, for the messages.</summary>
internal readonly record struct Spot(string File, int Line)
{
    public override string ToString() => $"{File}({Line})";
}

internal sealed record ElementAttribute(string Name, string Value, Spot Spot);

/// <summary>An element of a template file. Attributes keep their own spot, because styles bring theirs from other files.</summary>
internal sealed class Element(string kind, Spot spot)
{
    /// <summary>What the element is: a widget, a component, a style or another template.</summary>
    public string Kind { get; set; } = kind;

    public Spot Spot { get; } = spot;

    public List<ElementAttribute> Attributes { get; } = [];

    public List<Element> Children { get; } = [];

    public string? this[string name] => Attributes.Find(attribute => attribute.Name == name)?.Value;

    /// <summary>
    /// Without a name attribute the kind stands in, so Find("Button") also matches an unnamed
    /// Button element.
    /// </summary>
    public string Name => this["name"] ?? Kind;

    public static Element Read(string file, string text)
    {
        using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { IgnoreComments = true, IgnoreWhitespace = true, IgnoreProcessingInstructions = true });
        var lines = (IXmlLineInfo)reader;
        var open = new Stack<Element>();
        while (reader.Read())
        {
            var spot = new Spot(file, lines.LineNumber);
            switch (reader.NodeType)
            {
                case XmlNodeType.Element:
                    var element = new Element(reader.Name, spot);
                    // Must be asked before the loop below moves the reader onto the attributes,
                    // where it no longer answers for the element.
                    var isEmpty = reader.IsEmptyElement;
                    while (reader.MoveToNextAttribute())
                    {
                        element.Attributes.Add(new ElementAttribute(reader.Name, reader.Value, new Spot(file, lines.LineNumber)));
                    }

                    if (open.TryPeek(out var above))
                    {
                        above.Children.Add(element);
                    }

                    // An empty element has no end node to pop it, so it must not be pushed; as the
                    // root it is already the whole tree.
                    if (!isEmpty)
                    {
                        open.Push(element);
                    }
                    else if (open.Count == 0)
                    {
                        return element;
                    }

                    break;
                case XmlNodeType.EndElement:
                    // The reader itself rejects mismatched tags, so the top of the stack is the
                    // element that ends here.
                    var closed = open.Pop();
                    if (open.Count == 0)
                    {
                        return closed;
                    }

                    break;
                case XmlNodeType.Text or XmlNodeType.CDATA:
                    throw new XmlException($"Text belongs into an attribute: text=\"{reader.Value.Trim()}\"", null, lines.LineNumber, lines.LinePosition);
            }
        }

        throw new XmlException("The file is empty.");
    }

    public Element Copy()
    {
        var copy = new Element(Kind, Spot);
        copy.Attributes.AddRange(Attributes);
        // Children are copied in depth because they can be changed; the attributes are immutable
        // records, so both lists can share them.
        copy.Children.AddRange(Children.Select(child => child.Copy()));
        return copy;
    }

    public Element? Find(string name)
    {
        foreach (var child in Children)
        {
            if (child.Name == name)
            {
                return child;
            }

            if (child.Find(name) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>Sets attributes. A place along an axis replaces all places that the element had along it.</summary>
    public void Set(params IReadOnlyCollection<ElementAttribute> attributes)
    {
        foreach (var attribute in attributes)
        {
            string[] replaced = attribute.Name switch
            {
                "at" => ["at", "left", "top", "right", "bottom"],
                "left" or "right" => ["left", "right"],
                "top" or "bottom" => ["top", "bottom"],
                _ => [attribute.Name],
            };
            Attributes.RemoveAll(old => replaced.Contains(old.Name));
        }

        // Added only after all removals, so left and right given in one call both stay. With
        // left=1 and right=2 present, setting only left=5 drops both old places and leaves left=5.
        Attributes.AddRange(attributes);
    }
}
