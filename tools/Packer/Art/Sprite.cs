using System.Numerics;
using Vellumbra.Content;

namespace Vellumbra.Packer.Art;

/// <summary>One drawn group of a sheet: its pixels (RGBA, premultiplied) and what the game must know about it.</summary>
public sealed record Sprite(string Name, int Width, int Height, byte[] Pixels, Vector2 Size, Vector2 Pivot, Cut? Cut, string? Tint)
{
    public void Write(BinaryWriter writer)
    {
        writer.Write(Name);
        writer.Write(Width);
        writer.Write(Height);
        writer.Write(Pixels);
        foreach (var number in (ReadOnlySpan<float>)[Size.X, Size.Y, Pivot.X, Pivot.Y, Cut?.Left ?? -1, Cut?.Top ?? 0, Cut?.Right ?? 0, Cut?.Bottom ?? 0])
        {
            writer.Write(number);
        }

        writer.Write(Tint ?? "");
    }

    public static Sprite Read(BinaryReader reader)
    {
        var name = reader.ReadString();
        int width = reader.ReadInt32(), height = reader.ReadInt32();
        var pixels = reader.ReadBytes(width * height * 4);
        var size = new Vector2(reader.ReadSingle(), reader.ReadSingle());
        var pivot = new Vector2(reader.ReadSingle(), reader.ReadSingle());
        var cut = new Cut(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
        var tint = reader.ReadString();
        return new Sprite(name, width, height, pixels, size, pivot, cut.Left < 0 ? null : cut, tint.Length == 0 ? null : tint);
    }
}
