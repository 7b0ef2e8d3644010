/*
 * Turns each command of a draw list into quads in pixels and draws them in the order of the list.
 * Draw sends pictures through AddPicture and texts through AddText and AddLetters; both ways end
 * in AddQuad, which writes four corners and lengthens the last batch or opens a new one. Submit
 * then uploads the corners and draws batch by batch. The fields view, toPixels, used and batches
 * belong to one frame, so Draw sets them before it reads the first command.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Drawing;
using Vellumbra.Text;
using Color = Microsoft.Xna.Framework.Color;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Vellumbra.Desktop.Drawing;

/// <summary>
/// Shows a draw list. All corners of a frame go to the graphics card at once; what follows each other in the same texture
/// and clip area is one draw call. Glowing pictures need none of their own: with premultiplied colours, light without
/// opacity adds up.
/// </summary>
internal sealed class ListRenderer : IDisposable
{
    /// <summary>
    /// Four corners each make 64,000, so the highest index, 63,999, still fits the 16 bits of the
    /// index buffer. AddQuad opens a new batch when one is full.
    /// </summary>
    private const int MostQuads = 16_000;

    private static readonly Colour Ink = Colour.Parse("#1B1530");

    // Most windows show the canvas at about half its size; a level too coarse is worse than a little shimmer.
    private static readonly SamplerState Smooth = new()
    {
        Filter = TextureFilter.Linear,
        AddressU = TextureAddressMode.Clamp,
        AddressV = TextureAddressMode.Clamp,
        MipMapLevelOfDetailBias = -0.6f,
    };

    /// <summary>
    /// A mirrored place reverses the winding of a quad, so neither side is culled.
    /// </summary>
    private static readonly RasterizerState Clipped = new() { CullMode = CullMode.None, ScissorTestEnable = true };

    private readonly GraphicsDevice device;
    private readonly AtlasTextures pages;
    private readonly GlyphPages glyphs;
    private readonly SpriteEffect effect;
    private readonly IndexBuffer indices;
    private readonly Texture2D plain;
    private readonly List<Batch> batches = [];
    private DynamicVertexBuffer buffer;
    private VertexPositionColorTexture[] corners = new VertexPositionColorTexture[4 * 1024];
    private int used;
    private CanvasView view;
    private Matrix3x2 toPixels;
    private bool isResizing;

    public ListRenderer(GraphicsDevice device, AtlasTextures pages)
    {
        this.device = device;
        this.pages = pages;
        glyphs = new GlyphPages(device);
        effect = new SpriteEffect(device);
        plain = new Texture2D(device, 1, 1);
        plain.SetData([Color.White]);
        buffer = new DynamicVertexBuffer(device, typeof(VertexPositionColorTexture), corners.Length, BufferUsage.WriteOnly);
        indices = MakeIndices(device);
    }

    public void Draw(DrawList list, CanvasView canvas)
    {
        // Comes before view is overwritten, as it compares the old scale with the new.
        RenewLetters(canvas);
        view = canvas;
        toPixels = canvas.ToPixels;
        used = 0;
        batches.Clear();
        foreach (ref readonly var command in list.Commands)
        {
            if (command.Text == null)
            {
                AddPicture(command);
            }
            else
            {
                AddText(command, command.Text);
            }
        }

        if (used > 0)
        {
            Submit(list);
        }
    }

    public void Dispose()
    {
        glyphs.Dispose();
        effect.Dispose();
        plain.Dispose();
        buffer.Dispose();
        indices.Dispose();
    }

    /// <summary>Two triangles for each four corners.</summary>
    private static IndexBuffer MakeIndices(GraphicsDevice device)
    {
        // Corners 1 and 2 are the shared diagonal. Index 7 belongs to the second quad: 7 / 6 * 4
        // is 4, plus order[1], gives corner 5.
        ReadOnlySpan<int> order = [0, 1, 2, 2, 1, 3];
        var indices = new ushort[MostQuads * 6];
        for (var i = 0; i < indices.Length; i++)
        {
            indices[i] = (ushort)((i / 6 * 4) + order[i % 6]);
        }

        var buffer = new IndexBuffer(device, IndexElementSize.SixteenBits, indices.Length, BufferUsage.WriteOnly);
        buffer.SetData(indices);
        return buffer;
    }

    /// <summary>Each step of a resize needs letters of another size; when it has ended, only the last are worth keeping.</summary>
    private void RenewLetters(CanvasView canvas)
    {
        // With scales of 1, 1.1, 1.2 and 1.2 in four frames, the fourth is the first without a
        // change after one with it, and clears the pages.
        var changes = view.Scale != canvas.Scale;
        if (isResizing && !changes)
        {
            glyphs.Clear();
        }

        isResizing = changes;
    }

    private void AddPicture(in DrawCommand command)
    {
        // A negative page means a plain area: the single white texel leaves the command's colour
        // as it is, and clamping makes any source hit it.
        var texture = command.Page < 0 ? plain : pages[command.Page];
        var source = command.Source;
        Vector2 from = new((float)source.X / texture.Width, (float)source.Y / texture.Height);
        Vector2 to = new((float)(source.X + source.Width) / texture.Width, (float)(source.Y + source.Height) / texture.Height);
        var colour = Premultiplied(command.Colour, command.Glows);
        if (command.IsPiece)
        {
            // A piece has no transform: the rows of its matrix are three corners in canvas units
            // and Corner is the fourth, so the shape needn't be a parallelogram.
            var rows = command.Place;
            AddQuad(texture, command.Clip, ToPixel(rows.M11, rows.M12), ToPixel(rows.M21, rows.M22), ToPixel(rows.M31, rows.M32), ToPixel(command.Corner.X, command.Corner.Y), from, to, colour);
            return;
        }

        // The left matrix applies first: place, then canvas to pixels. across and up are edges, so
        // they leave out the translation.
        var place = command.Place * toPixels;
        var corner = Vector2.Transform(command.Corner, place);
        var across = new Vector2(place.M11, place.M12) * command.Size.X;
        var up = new Vector2(place.M21, place.M22) * command.Size.Y;
        AddQuad(texture, command.Clip, corner, corner + across, corner + up, corner + across + up, from, to, colour);

        Vector2 ToPixel(float x, float y) => Vector2.Transform(new Vector2(x, y), toPixels);
    }

    private void AddText(in DrawCommand command, TextLayout text)
    {
        // The canvas counts upwards and pixels downwards, so M22 is negative. At a scale of 0.5,
        // text at rest has 0.5 and -0.5; shrunk to 90 % it has 0.45 and counts as moving.
        var place = command.Place * toPixels;

        // Text at rest is drawn pixel by pixel. A tween only stretches what was drawn for the text at rest.
        var isAtRest = place.M12 == 0 && place.M21 == 0 && MathF.Abs(place.M11 - view.Scale) < 0.01f && MathF.Abs(place.M22 + view.Scale) < 0.01f;
        // The outline of all letters comes first, so that no outline covers a neighbour's fill.
        if (text.Outline > 0)
        {
            AddLetters(command, text, place, isAtRest, text.Outline * view.Scale, Ink);
        }

        AddLetters(command, text, place, isAtRest, 0, null);
    }

    private void AddLetters(in DrawCommand command, TextLayout text, in Matrix3x2 place, bool isAtRest, float outline, Colour? ink)
    {
        // Taken from the view's scale and not from place, so a tween asks for no new sizes. unit
        // makes up for it: at a scale of 0.5 it is 2, and 0.5 * 2 shows a glyph's pixel as one
        // pixel.
        var pixels = text.FontSize * view.Scale;
        var own = Premultiplied(ink is { } dark ? dark.WithAlpha(command.Colour.A) : command.Colour, glows: false);
        var unit = 1 / view.Scale;
        foreach (ref readonly var letter in text.Letters)
        {
            var pen = Vector2.Transform(letter.Place, place);
            var shift = 0;
            if (isAtRest)
            {
                // Splits the pen into a whole pixel and a fraction. If Shifts were 4, 10.3 would
                // give 41 steps: shift 1 and pixel 10. The mask needs a power of two and works
                // below zero too: step -1 gives shift 3 and pixel -1.
                var steps = (int)MathF.Round(pen.X * GlyphPages.Shifts);
                shift = steps & (GlyphPages.Shifts - 1);
                pen = new Vector2((steps - shift) / GlyphPages.Shifts, MathF.Round(pen.Y));
            }

            if (glyphs.Find(text.Face, letter.Glyph, pixels, outline, shift) is not { } drawn)
            {
                continue;
            }

            var colour = ink == null && letter.Colour is { } other ? Premultiplied(other.WithAlpha(command.Colour.A), glows: false) : own;
            var across = isAtRest ? Vector2.UnitX : new Vector2(place.M11, place.M12) * unit;
            var up = isAtRest ? -Vector2.UnitY : new Vector2(place.M21, place.M22) * unit;
            var source = drawn.Source;
            // Top counts downwards from the pen. At rest, with the pen at (10, 20), Left 1, Top
            // -12 and a height of 14, the lower left corner is (11, 22) and the upper edge lies at
            // 8.
            var corner = pen + (across * drawn.Left) - (up * (drawn.Top + source.Height));
            Vector2 from = new((float)source.X / drawn.Page.Width, (float)source.Y / drawn.Page.Height);
            Vector2 to = new((float)source.Right / drawn.Page.Width, (float)source.Bottom / drawn.Page.Height);
            (across, up) = (across * source.Width, up * source.Height);
            AddQuad(drawn.Page, command.Clip, corner, corner + across, corner + up, corner + across + up, from, to, colour);
        }
    }

    /// <param name="a">The lower left corner in pixels; then lower right, upper left, upper right.</param>
    /// <param name="from">The upper left corner within the texture.</param>
    private void AddQuad(Texture2D texture, int clip, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 from, Vector2 to, Color colour)
    {
        if (used + 4 > corners.Length)
        {
            Array.Resize(ref corners, corners.Length * 2);
        }

        // Batch is a struct: through the span, Quads++ changes the entry in the list, where the
        // indexer would give a copy.
        var last = batches.Count > 0 ? CollectionsMarshal.AsSpan(batches)[^1..] : default;
        // Compared with the last batch alone: joining an earlier one would change what covers
        // what.
        if (last.IsEmpty || last[0].Texture != texture || last[0].Clip != clip || last[0].Quads == MostQuads)
        {
            batches.Add(new Batch(texture, clip, used, 1));
        }
        else
        {
            last[0].Quads++;
        }

        var quad = corners.AsSpan(used, 4);
        used += 4;
        Set(ref quad[0], a, from.X, to.Y);
        Set(ref quad[1], b, to.X, to.Y);
        Set(ref quad[2], c, from.X, from.Y);
        Set(ref quad[3], d, to.X, from.Y);

        void Set(ref VertexPositionColorTexture vertex, Vector2 at, float u, float v)
        {
            vertex.Position.X = at.X;
            vertex.Position.Y = at.Y;
            vertex.Color = colour;
            vertex.TextureCoordinate.X = u;
            vertex.TextureCoordinate.Y = v;
        }
    }

    private void Submit(DrawList list)
    {
        if (buffer.VertexCount < corners.Length)
        {
            buffer.Dispose();
            buffer = new DynamicVertexBuffer(device, typeof(VertexPositionColorTexture), corners.Length, BufferUsage.WriteOnly);
        }

        buffer.SetData(corners, 0, used, SetDataOptions.Discard);
        device.SetVertexBuffer(buffer);
        device.Indices = indices;
        device.BlendState = BlendState.AlphaBlend;
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = Clipped;
        device.SamplerStates[0] = Smooth;
        effect.CurrentTechnique.Passes[0].Apply();
        foreach (var batch in batches)
        {
            device.ScissorRectangle = Area(list, batch.Clip);
            device.Textures[0] = batch.Texture;
            // Start is added to each index, so the same indices from 0 upwards serve every batch,
            // even beyond 65,535 corners.
            device.DrawIndexedPrimitives(PrimitiveType.TriangleList, batch.Start, 0, batch.Quads * 2);
        }
    }

    private Rectangle Area(DrawList list, int clip)
    {
        if (clip < 0)
        {
            return new Rectangle(0, 0, view.Width, view.Height);
        }

        var (corner, size) = list.Clips[clip];
        // The canvas's lower edge is the larger y in pixels. Edges are rounded, not sizes, so
        // areas that touch still do. An area outside the window becomes empty, and its batch shows
        // nothing.
        var lower = Vector2.Transform(corner, toPixels);
        var upper = Vector2.Transform(corner + size, toPixels);
        int left = (int)MathF.Round(lower.X), top = (int)MathF.Round(upper.Y);
        return Rectangle.Intersect(new Rectangle(left, top, (int)MathF.Round(upper.X) - left, (int)MathF.Round(lower.Y) - top), new Rectangle(0, 0, view.Width, view.Height));
    }

    private static Color Premultiplied(Colour colour, bool glows)
    {
        // Clamped first, so that each part fits a byte; the added 0.5 turns cutting off into
        // rounding. Opacity 0.5 makes full red 128. A glow gets alpha 0, so AlphaBlend keeps what
        // lies beneath and adds the colour.
        var light = Math.Clamp(colour.A, 0, 1) * 255;
        return new Color((byte)Part(colour.R), (byte)Part(colour.G), (byte)Part(colour.B), glows ? (byte)0 : (byte)(light + 0.5f));

        float Part(float part) => (Math.Clamp(part, 0, 1) * light) + 0.5f;
    }

    private record struct Batch(Texture2D Texture, int Clip, int Start, int Quads);
}
