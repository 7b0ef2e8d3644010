using System.Numerics;
using System.Runtime.InteropServices;
using Vellumbra.Content;

namespace Vellumbra.Packer.Art;

/// <summary>Lays sprites side by side on a few pages, those of one group together, and makes the smaller copies of each page.</summary>
public sealed class Atlas
{
    /// <summary>What every graphics card takes.</summary>
    private const int LargestPage = 4096;

    /// <summary>Sprites are framed by their own edge pixels, and frames lie on multiples of four: so two halvings mix no neighbours in.</summary>
    private const int Frame = 2, Grid = 4;

    public const int LargestSprite = LargestPage - (2 * Frame);

    private readonly List<Page> pages = [];
    private readonly List<Picture> pictures = [];

    public Atlas(IEnumerable<IEnumerable<Sprite>> groups)
    {
        foreach (var group in groups)
        {
            var first = pages.Count;
            var width = group.Max(sprite => UpToGrid(sprite.Width + (2 * Frame)));
            var area = group.Sum(sprite => sprite.Width * sprite.Height);
            pages.Add(new Page(group.Count() == 1 ? width : (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(Math.Sqrt(area), width))));
            foreach (var sprite in group.OrderByDescending(sprite => sprite.Height).ThenBy(sprite => sprite.Name, StringComparer.Ordinal))
            {
                Add(sprite, first);
            }
        }
    }

    public IReadOnlyList<Picture> Pictures => pictures;

    public IReadOnlyList<(int Width, int Height)> PageSizes => [.. pages.Select(page => (page.Width, page.Height))];

    /// <summary>The pixels of a page at full size, half size and so on down to a single pixel.</summary>
    public IEnumerable<byte[]> Levels(int page)
    {
        int width = pages[page].Width, height = pages[page].Height;
        var pixels = pages[page].Pixels[..(width * height * 4)];
        yield return pixels;
        while (width > 1 || height > 1)
        {
            int halfWidth = Math.Max(1, width / 2), halfHeight = Math.Max(1, height / 2);
            var half = new byte[halfWidth * halfHeight * 4];
            int right = width > 1 ? 4 : 0, down = height > 1 ? width * 4 : 0;
            for (var y = 0; y < halfHeight; y++)
            {
                int from = y * 2 * width * 4, to = y * halfWidth * 4;
                for (var x = 0; x < halfWidth; x++, from += 8, to += 4)
                {
                    for (var channel = 0; channel < 4; channel++)
                    {
                        var at = from + channel;
                        half[to + channel] = (byte)((pixels[at] + pixels[at + right] + pixels[at + down] + pixels[at + right + down] + 2) / 4);
                    }
                }
            }

            (pixels, width, height) = (half, halfWidth, halfHeight);
            yield return pixels;
        }
    }

    /// <param name="number">The first page of its group.</param>
    private void Add(Sprite sprite, int number)
    {
        int width = UpToGrid(sprite.Width + (2 * Frame)), height = UpToGrid(sprite.Height + (2 * Frame));
        (int X, int Y)? place = null;
        for (; place is null; number++)
        {
            if (number == pages.Count)
            {
                pages.Add(new Page(LargestPage));
            }

            place = pages[number].Place(width, height);
        }

        number--;
        pages[number].Draw(sprite, place.Value.X, place.Value.Y, width, height);
        pictures.Add(new Picture
        {
            Name = sprite.Name,
            Page = number,
            Source = new PixelArea(place.Value.X + Frame, place.Value.Y + Frame, sprite.Width, sprite.Height),
            Size = sprite.Size,
            Pivot = sprite.Pivot,
            Cut = sprite.Cut,
            Tint = sprite.Tint,
            IsOpaque = !MemoryMarshal.Cast<byte, uint>(sprite.Pixels).ContainsAnyInRange(0u, 0xFEFFFFFFu),
        });
    }

    private static int UpToGrid(int length) => (length + Grid - 1) / Grid * Grid;

    private sealed class Page(int width)
    {
        /// <summary>How far each column of the grid is filled.</summary>
        private readonly int[] filled = new int[width / Grid];

        public byte[] Pixels { get; } = new byte[width * LargestPage * 4];

        public int Width => width;

        /// <summary>Can be halved a few times.</summary>
        public int Height => (filled.Max() + 63) / 64 * 64;

        /// <summary>The highest free place, of equal ones the leftmost.</summary>
        public (int X, int Y)? Place(int across, int height)
        {
            int columns = across / Grid, bestColumn = -1, bestY = LargestPage - height + 1;
            for (var column = 0; column + columns <= filled.Length; column++)
            {
                var y = filled.AsSpan(column, columns).ToArray().Max();
                if (y < bestY)
                {
                    (bestColumn, bestY) = (column, y);
                }
            }

            if (bestColumn < 0)
            {
                return null;
            }

            filled.AsSpan(bestColumn, columns).Fill(bestY + height);
            return (bestColumn * Grid, bestY);
        }

        public void Draw(Sprite sprite, int left, int top, int across, int height)
        {
            var source = MemoryMarshal.Cast<byte, uint>(sprite.Pixels);
            var page = MemoryMarshal.Cast<byte, uint>(Pixels.AsSpan());
            for (var y = 0; y < height; y++)
            {
                var row = Math.Clamp(y - Frame, 0, sprite.Height - 1) * sprite.Width;
                for (var x = 0; x < across; x++)
                {
                    page[((top + y) * Width) + left + x] = source[row + Math.Clamp(x - Frame, 0, sprite.Width - 1)];
                }
            }
        }
    }
}
