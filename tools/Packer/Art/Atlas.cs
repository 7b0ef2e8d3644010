using System.Numerics;
using System.Runtime.InteropServices;
using Vellumbra.Content;

namespace Vellumbra.Packer.Art;

/// <summary>Lays sprites side by side on a few pages, those of one bundle together, and makes the smaller copies of each page.</summary>
public sealed class Atlas
{
    public const int PageSize = 2048;

    /// <summary>Sprites are framed by their own edge pixels, and frames lie on multiples of four: so two halvings mix no neighbours in.</summary>
    private const int Frame = 2, Grid = 4;

    public const int LargestSprite = PageSize - (2 * Frame);

    private readonly List<Page> pages = [];
    private readonly List<Picture> pictures = [];

    public Atlas(IEnumerable<IEnumerable<Sprite>> bundles)
    {
        foreach (var bundle in bundles)
        {
            foreach (var sprite in bundle.OrderByDescending(sprite => sprite.Height).ThenBy(sprite => sprite.Name, StringComparer.Ordinal))
            {
                Add(sprite);
            }
        }
    }

    public IReadOnlyList<Picture> Pictures => pictures;

    public IReadOnlyList<(int Width, int Height)> PageSizes => [.. pages.Select(page => (PageSize, page.Height))];

    /// <summary>The pixels of a page at full size, half size and so on down to a single pixel.</summary>
    public IEnumerable<byte[]> Levels(int page)
    {
        var pixels = pages[page].Pixels[..(PageSize * pages[page].Height * 4)];
        int width = PageSize, height = pages[page].Height;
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

    private void Add(Sprite sprite)
    {
        int width = UpToGrid(sprite.Width + (2 * Frame)), height = UpToGrid(sprite.Height + (2 * Frame));

        // Only the last two pages are tried, or the pictures of one bundle would end up on all of them.
        var number = Math.Max(0, pages.Count - 2);
        (int X, int Y)? place = null;
        for (; place is null; number++)
        {
            if (number == pages.Count)
            {
                pages.Add(new Page());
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
        });
    }

    private static int UpToGrid(int length) => (length + Grid - 1) / Grid * Grid;

    private sealed class Page
    {
        /// <summary>How far each column of the grid is filled.</summary>
        private readonly int[] filled = new int[PageSize / Grid];

        public byte[] Pixels { get; } = new byte[PageSize * PageSize * 4];

        /// <summary>A power of two that holds all that was placed.</summary>
        public int Height => (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(Grid, filled.Max()));

        /// <summary>The highest free place, of equal ones the leftmost.</summary>
        public (int X, int Y)? Place(int width, int height)
        {
            int columns = width / Grid, bestColumn = -1, bestY = PageSize - height + 1;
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

        public void Draw(Sprite sprite, int left, int top, int width, int height)
        {
            var source = MemoryMarshal.Cast<byte, uint>(sprite.Pixels);
            var page = MemoryMarshal.Cast<byte, uint>(Pixels.AsSpan());
            for (var y = 0; y < height; y++)
            {
                var row = Math.Clamp(y - Frame, 0, sprite.Height - 1) * sprite.Width;
                for (var x = 0; x < width; x++)
                {
                    page[((top + y) * PageSize) + left + x] = source[row + Math.Clamp(x - Frame, 0, sprite.Width - 1)];
                }
            }
        }
    }
}
