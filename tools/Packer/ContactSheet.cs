using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;
using Vellumbra.Content;

namespace Vellumbra.Packer;

/// <summary>All pictures of a pack on one large picture, with names, joints and cuts, to look them over.</summary>
public static class ContactSheet
{
    private const int Width = 1600, Gap = 16, Caption = 20;

    /// <param name="prefix">Only the pictures whose names begin so: "hero_equipment/" for a bundle.</param>
    public static void Draw(ContentPack pack, string prefix, string file)
    {
        var pages = pack.Pages.Select(page =>
        {
            var bitmap = new SKBitmap(new SKImageInfo(page.Width, page.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
            Marshal.Copy(page.Read(), 0, bitmap.GetPixels(), page.Width * page.Height * 4);
            return SKImage.FromBitmap(bitmap);
        }).ToArray();

        using var typeface = SKTypeface.FromStream(new MemoryStream(pack.Bytes("fonts/OpenSans-SemiBold.ttf")));
        using var font = new SKFont(typeface, 12);
        var places = new List<(Picture Picture, float X, float Y, float Scale)>();
        float x = Gap, y = Gap, row = 0;
        foreach (var picture in pack.Pictures(prefix))
        {
            var scale = Math.Min(1, 400f / Math.Max(picture.Source.Width, picture.Source.Height));
            float width = Math.Max(picture.Source.Width * scale, font.MeasureText(picture.Name[prefix.Length..])), height = picture.Source.Height * scale;
            if (x + width + Gap > Width)
            {
                (x, y, row) = (Gap, y + row + Caption + Gap, 0);
            }

            places.Add((picture, x, y, scale));
            (x, row) = (x + width + Gap, Math.Max(row, height));
        }

        using var bitmap = new SKBitmap(Width, (int)(y + row + Caption + Gap));
        using var canvas = new SKCanvas(bitmap);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var mark = new SKPaint { Color = SKColors.Cyan };
        canvas.Clear(new SKColor(0x6E, 0x7B, 0x75));
        foreach (var (picture, left, top, scale) in places)
        {
            var source = SKRect.Create(picture.Source.X, picture.Source.Y, picture.Source.Width, picture.Source.Height);
            var target = SKRect.Create(left, top, source.Width * scale, source.Height * scale);
            canvas.DrawImage(pages[picture.Page], source, target, new SKSamplingOptions(SKFilterMode.Linear));
            var unit = new Vector2(target.Width, target.Height) / picture.Size;
            if (picture.Cut is { } cut)
            {
                foreach (var tick in (ReadOnlySpan<float>)[cut.Left, picture.Size.X - cut.Right])
                {
                    canvas.DrawRect(left + (tick * unit.X), top - 6, 1, 6, mark);
                }

                foreach (var tick in (ReadOnlySpan<float>)[cut.Top, picture.Size.Y - cut.Bottom])
                {
                    canvas.DrawRect(left - 6, top + (tick * unit.Y), 6, 1, mark);
                }
            }
            else if (picture.Pivot != picture.Size / 2)
            {
                canvas.DrawCircle(left + (picture.Pivot.X * unit.X), target.Bottom - (picture.Pivot.Y * unit.Y), 3, mark);
            }

            canvas.DrawText(picture.Name[prefix.Length..], left, target.Bottom + 14, SKTextAlign.Left, font, ink);
        }

        using var png = File.Create(file);
        bitmap.Encode(png, SKEncodedImageFormat.Png, 100);
    }
}
