using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Vellumbra.Packer.Art;

/// <summary>One group of a sheet, ready to be turned into pixels. Places are in the sheet's own units.</summary>
public sealed class Drawing : IDisposable
{
    /// <summary>Somewhat more than the sheet, or nothing could be found to reach beyond its edge.</summary>
    private const float Margin = 32;

    private readonly SKSvg svg = new();
    private readonly Vector2 corner;

    public Drawing(XElement group, IEnumerable<XElement> shared, float[] viewBox)
    {
        XNamespace ns = group.Name.Namespace;
        corner = new Vector2(viewBox[0], viewBox[1]) - new Vector2(Margin);
        float width = viewBox[2] + (2 * Margin), height = viewBox[3] + (2 * Margin);
        var document = new XElement(
            ns + "svg",
            new XAttribute("width", width),
            new XAttribute("height", height),
            new XAttribute("viewBox", string.Create(CultureInfo.InvariantCulture, $"{corner.X} {corner.Y} {width} {height}")),
            shared,
            group);
        if (svg.FromSvg(document.ToString(SaveOptions.DisableFormatting)) is null)
        {
            throw new FormatException("the drawing cannot be read");
        }
    }

    /// <summary>RGBA, premultiplied.</summary>
    /// <param name="from">The upper left corner of the part to draw.</param>
    /// <param name="density">Pixels a unit.</param>
    public byte[] Rasterise(Vector2 from, int width, int height, float density)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(density);
        canvas.Translate(corner.X - from.X, corner.Y - from.Y);
        canvas.DrawPicture(svg.Picture);
        canvas.Flush();
        return bitmap.Bytes;
    }

    public void Dispose() => svg.Dispose();
}
