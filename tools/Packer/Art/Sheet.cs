using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Vellumbra.Content;

namespace Vellumbra.Packer.Art;

/// <summary>An SVG file whose top-level groups are sprites. Where a group lies on the sheet is only for the eye.</summary>
public sealed partial class Sheet
{
    private static readonly XNamespace Svg = "http://www.w3.org/2000/svg";
    /// <summary>Pixels a canvas unit, where a sheet is drawn larger than it is shown. Most windows have half a pixel for a unit.</summary>
    private const float Sharpest = 1.25f;

    private static readonly string[] KnownData = ["data-size", "data-cut", "data-pivot", "data-tint", "data-density"];
    private static readonly string[] Shapes = ["path", "rect", "circle", "ellipse", "line", "polyline", "polygon", "use"];

    private readonly string file;
    private readonly string prefix;
    private readonly List<Problem> problems = [];

    private Sheet(string file, string prefix)
    {
        this.file = file;
        this.prefix = prefix;
    }

    /// <param name="file">Its name in the content folder, for messages.</param>
    /// <param name="prefix">The bundle and a slash, or nothing.</param>
    public static (IReadOnlyList<Sprite> Sprites, IReadOnlyList<Problem> Problems) Draw(string file, string prefix, string xml)
    {
        var sheet = new Sheet(file, prefix);
        var sprites = sheet.Draw(xml);
        return (sprites, sheet.problems);
    }

    private List<Sprite> Draw(string xml)
    {
        var sprites = new List<Sprite>();
        try
        {
            var root = XDocument.Parse(xml, LoadOptions.SetLineInfo).Root!;
            var scale = root.Attribute("data-scale") is { } unit ? Numbers(unit, 1)[0] : 1;
            var area = Numbers(root.Attribute("viewBox") ?? throw new FormatException("the sheet has no viewBox"), 4);
            var shared = root.Elements().Where(element => element.Name == Svg + "defs" || element.Name == Svg + "style").ToArray();
            OutlineBeneath(root, [.. OutlineFirst().Matches(string.Concat(root.Descendants(Svg + "style").Select(style => style.Value))).Select(match => match.Groups[1].Value)], inherited: false);
            foreach (var group in root.Elements(Svg + "g").Where(group => group.Attribute("id") is not null))
            {
                try
                {
                    sprites.Add(Draw(group, shared, area, scale));
                }
                catch (Exception e) when (e is FormatException or XmlException)
                {
                    Report(group, group.Attribute("id")!.Value, e.Message);
                }
            }

            if (sprites.Count == 0 && problems.Count == 0)
            {
                throw new FormatException("the sheet has no sprite: each top-level group with an id is one");
            }
        }
        catch (Exception e) when (e is FormatException or XmlException)
        {
            problems.Add(new Problem(file, "sheet", e.Message));
        }

        return sprites;
    }

    private Sprite Draw(XElement group, XElement[] shared, float[] area, float scale)
    {
        var id = group.Attribute("id")!.Value;
        if (group.Attributes().FirstOrDefault(data => data.Name.LocalName.StartsWith("data-", StringComparison.Ordinal) && !KnownData.Contains(data.Name.LocalName)) is { } unknown)
        {
            throw new FormatException($"{unknown.Name} means nothing here; known are {string.Join(", ", KnownData)}");
        }

        if (group.Descendants(Svg + "text").Any())
        {
            throw new FormatException("pictures hold no text");
        }

        var place = Vector2.Zero;
        if (group.Attribute("transform") is { } transform)
        {
            var match = Translation().Match(transform.Value);
            place = match.Success ? new Vector2(Number(match.Groups[1].Value), match.Groups[2].Success ? Number(match.Groups[2].Value) : 0)
                : throw new FormatException("a sprite's own transform is only its place on the sheet: translate(x y), or turn a group inside it");
        }

        var size = group.Attribute("data-size") is { } sized ? Numbers(sized, 2) : null;
        var density = group.Attribute("data-density") is { } dense ? Numbers(dense, 1)[0] : Math.Min(1, Sharpest * scale);
        using var drawing = new Drawing(group, shared, area);
        var (corner, width, height) = size is null
            ? Surroundings(drawing, area, density)
            : (place, (int)MathF.Ceiling(size[0] * density), (int)MathF.Ceiling(size[1] * density));

        // One pixel more on each side shows whether anything is cut off.
        corner -= new Vector2(1 / density);
        var pixels = drawing.Rasterise(corner, width + 2, height + 2, density);
        var (left, top, right, bottom) = Drawn(pixels, width + 2, height + 2);
        if (left == 0 || top == 0 || right == width + 2 || bottom == height + 2)
        {
            throw new FormatException($"the drawing reaches beyond {(size is null ? "the sheet's viewBox" : "data-size")} and would be cut off");
        }

        // A sprite of a given size is exactly that box; any other is what was drawn, and a clear pixel around it so that its edges stay smooth when it turns.
        (left, top, right, bottom) = size is null ? (left - 1, top - 1, right + 1, bottom + 1) : (1, 1, width + 1, height + 1);
        pixels = Part(pixels, width + 2, left, top, right, bottom);
        corner += new Vector2(left, top) / density;
        (width, height) = (right - left, bottom - top);

        if (Math.Max(width, height) > Atlas.LargestSprite)
        {
            throw new FormatException($"{width} by {height} pixels do not fit on a page: give it a data-density below 1");
        }

        var units = size is null ? new Vector2(width, height) / density : new Vector2(size[0], size[1]);
        var pivot = units / 2;
        if (group.Attribute("data-pivot") is { } joint)
        {
            var point = Numbers(joint, 2);
            pivot = new Vector2(point[0] + place.X - corner.X, units.Y - (point[1] + place.Y - corner.Y));
        }

        Cut? cut = null;
        if (group.Attribute("data-cut") is { } borders)
        {
            var cuts = Numbers(borders, 4);
            cut = new Cut(cuts[0] * scale, cuts[1] * scale, cuts[2] * scale, cuts[3] * scale);
            if (size is null || cuts[0] + cuts[2] >= size[0] || cuts[1] + cuts[3] >= size[1])
            {
                throw new FormatException("data-cut (left, top, right, bottom) must leave a middle inside data-size");
            }
        }

        return new Sprite(prefix + id, width, height, pixels, units * scale, pivot * scale, cut, group.Attribute("data-tint")?.Value);
    }

    /// <summary>The part of the sheet that holds the drawing, found on a small copy because most sprites are far smaller than their sheet.</summary>
    private static (Vector2 Corner, int Width, int Height) Surroundings(Drawing drawing, float[] area, float density)
    {
        const int Coarse = 8;
        int width = (int)MathF.Ceiling(area[2] * density / Coarse), height = (int)MathF.Ceiling(area[3] * density / Coarse);
        var (left, top, right, bottom) = Drawn(drawing.Rasterise(new Vector2(area[0], area[1]), width, height, density / Coarse), width, height);
        (left, top, right, bottom) = (Math.Max(0, left - 1), Math.Max(0, top - 1), Math.Min(width, right + 1), Math.Min(height, bottom + 1));
        return (new Vector2(area[0], area[1]) + (new Vector2(left, top) * Coarse / density), (right - left) * Coarse, (bottom - top) * Coarse);
    }

    /// <summary>The drawing library knows no paint-order: draw the outline as a shape of its own beneath the filled one.</summary>
    private static void OutlineBeneath(XElement parent, HashSet<string> classes, bool inherited)
    {
        foreach (var element in parent.Elements().Where(element => element.Name.LocalName is not ("style" or "clipPath" or "mask")).ToArray())
        {
            var first = inherited
                || element.Attribute("paint-order")?.Value.StartsWith("stroke", StringComparison.Ordinal) == true
                || (element.Attribute("class")?.Value.Split(' ').Any(classes.Contains) ?? false);
            if (first && Shapes.Contains(element.Name.LocalName))
            {
                var outline = new XElement(element);
                outline.SetAttributeValue("id", null);
                outline.SetAttributeValue("style", element.Attribute("style")?.Value + ";fill:none");
                element.AddBeforeSelf(outline);
                element.SetAttributeValue("style", element.Attribute("style")?.Value + ";stroke:none");
            }
            else
            {
                OutlineBeneath(element, classes, first);
            }
        }
    }

    private static (int Left, int Top, int Right, int Bottom) Drawn(byte[] pixels, int width, int height)
    {
        int left = width, top = height, right = 0, bottom = 0;
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                if (pixels[(((y * width) + x) * 4) + 3] != 0)
                {
                    (left, right, top, bottom) = (Math.Min(left, x), Math.Max(right, x + 1), Math.Min(top, y), y + 1);
                }
            }
        }

        return right > 0 ? (left, top, right, bottom) : throw new FormatException("nothing is drawn inside the sprite's area");
    }

    private static byte[] Part(byte[] pixels, int width, int left, int top, int right, int bottom)
    {
        var row = (right - left) * 4;
        var part = new byte[row * (bottom - top)];
        for (var y = top; y < bottom; y++)
        {
            pixels.AsSpan(((y * width) + left) * 4, row).CopyTo(part.AsSpan((y - top) * row));
        }

        return part;
    }

    private static float[] Numbers(XAttribute attribute, int count)
    {
        float[] numbers = [.. attribute.Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(Number)];
        return numbers.Length == count ? numbers : throw new FormatException($"{attribute.Name} needs {count} numbers, not \"{attribute.Value}\"");
    }

    private static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"\"{text}\" is no number");

    private void Report(XElement element, string id, string reason) =>
        problems.Add(new Problem(file, $"line {((IXmlLineInfo)element).LineNumber}, {id}", reason));

    [GeneratedRegex(@"^\s*translate\(\s*([^\s,)]+)(?:[\s,]+([^\s,)]+))?\s*\)\s*$")]
    private static partial Regex Translation();

    [GeneratedRegex(@"\.([\w-]+)\s*\{[^}]*paint-order:\s*stroke")]
    private static partial Regex OutlineFirst();
}
