/*
 * Runs the packer on small content folders and reads the result back through ContentPack. Each
 * test writes its sources with Write, calls Pack, which returns the problems found, and then opens
 * PackFile. Content, cache and pack lie in one temporary folder for each test, which Dispose
 * removes, so a pack has to be closed before the test ends. Repeated calls to Pack within a test
 * share the cache and the old pack.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Vellumbra.Checks;
using Vellumbra.Content;
using Vellumbra.Packer;
using Vellumbra.Sound;

namespace Vellumbra.Tests;

public sealed class PackerTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so tests that run side by side don't meet in one
    /// folder.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("vellumbra-pack").FullName;

    private string PackFile => Path.Combine(folder, ContentPack.FileName);

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void What_is_packed_can_be_read()
    {
        Write("tables/jobs/6.json", "{ \"Name\": \"Höhlenbär\" }");
        Write("tables/jobs/25.json", "{}");
        Write("tables/README.md", "for people");
        Write("art/frame.svg", Sheet("""<g id="frame" data-size="40 20" data-cut="8 6 9 7" transform="translate(30 10)"><rect width="40" height="20" fill="#F00"/></g>"""));
        Write("art/hero/doll.svg", Sheet(
            """<g id="doll.Arm" data-density="1" data-pivot="20 12" data-tint="skin"><rect x="16" y="10" width="8" height="30" fill="#00F"/></g><g id="doll.Leg"><rect x="16" y="8" width="8" height="32"/></g>""",
            "data-scale=\"0.5\""));
        Write("sounds/blip.json", """{ "volume": 0.5, "tones": [ { "pitch": "A5", "length": 0.1 } ] }""");
        Assert.Empty(Pack());

        using var pack = ContentPack.Open(PackFile);
        Assert.Equal("{ \"Name\": \"Höhlenbär\" }", pack.Text("tables/jobs/6.json"));
        // Names come in the order of text, not of numbers, so 25 stands before 6. The README is
        // not packed.
        Assert.Equal(["tables/jobs/25.json", "tables/jobs/6.json"], pack.Names("tables/"));
        Assert.Throws<ContentException>(() => pack.Text("tables/jobs/7.json"));

        var frame = pack.FindPicture("frame")!;
        // Without a data-pivot the pivot is the middle of the picture.
        Assert.Equal((new Vector2(40, 20), new Cut(8, 6, 9, 7), new Vector2(20, 10)), (frame.Size, frame.Cut, frame.Pivot));
        Assert.Equal((40, 20), (frame.Source.Width, frame.Source.Height));
        // The second pixel lies just outside the 40 by 20 picture and is still red: the edge is
        // repeated there, so smoothing doesn't pull in a neighbour on the page.
        Assert.Equal((0xFF0000FF, 0xFF0000FF), (Pixel(pack, frame, 0, 0), Pixel(pack, frame, 40, 20)));

        // The sheet is twice as large as what it shows. A body keeps one clear pixel around it, and if it asks for no more, a quarter of a pixel more for each unit than the canvas has.
        var arm = pack.Pictures("hero/")[0];
        Assert.Equal(("hero/doll.Arm", "skin", null), (arm.Name, arm.Tint, arm.Cut));
        // The sheet's scale makes 8 by 30 into 4 by 15. One clear pixel is half a unit here, and
        // one on either side gives 5 by 16. The pivot is 4 and 2 sheet units from the corner, so
        // 2.5 from the left and 1.5 from the top. Its height is counted from the bottom: 16 - 1.5
        // = 14.5.
        Assert.Equal((new Vector2(5, 16), new Vector2(2.5f, 14.5f)), (arm.Size, arm.Pivot));
        Assert.Equal((0u, 0xFFFF0000), (Pixel(pack, arm, 0, 0), Pixel(pack, arm, 1, 1)));
        var leg = pack.FindPicture("hero/doll.Leg")!;
        // 4 by 16 units at 1.25 pixels each are 5 by 20, and the clear pixel on either side makes
        // 7 by 22.
        Assert.Equal((7, 22), (leg.Source.Width, leg.Source.Height));

        var blip = MemoryMarshal.Cast<byte, short>(SoundClip.Find(pack, "blip")!.Samples).ToArray();
        Assert.InRange(blip.Length, 2000, 3000);
        // Half the volume is about half of 32,767, the largest 16-bit sample.
        Assert.InRange(blip.Max(), 15000, 16500);
    }

    /// <summary>At the start, the window unpacks its pictures while the game reads what there is.</summary>
    [Fact]
    public async Task Pages_that_are_opened_disturb_nobody_who_reads_a_table()
    {
        var text = string.Concat(Enumerable.Range(0, 20_000));
        Write("tables/a.json", text);
        Write("art/a.svg", Sheet("""<g id="a"><circle cx="50" cy="50" r="9"/></g>"""));
        Assert.Empty(Pack());

        using var pack = ContentPack.Open(PackFile);
        var reading = Task.Run(() => Assert.All(Enumerable.Range(0, 1000), _ => Assert.True(pack.Text("tables/a.json") == text)));
        // Opens the page again and again for as long as the other thread reads, so the two overlap
        // on the same pack.
        while (!reading.IsCompleted)
        {
            pack.Pages[0].Open().Dispose();
        }

        // Awaiting brings a failed assertion from the reading thread into this test.
        await reading;
    }

    [Theory]
    [InlineData("art/a.svg", """<g id="x" data-size="10 10" data-cut="5 5 5 5"><rect width="10" height="10"/></g>""", "x", "data-cut")]
    [InlineData("art/a.svg", """<g id="x" data-size="10 10"><rect width="11" height="10"/></g>""", "x", "cut off")]
    [InlineData("art/a.svg", """<g id="x" data-sise="10 10"><rect width="10" height="10"/></g>""", "x", "data-sise")]
    [InlineData("art/a.svg", """<g id="x"/>""", "x", "nothing")]
    [InlineData("art/a.svg", "<g id=", "sheet", "")]
    [InlineData("sounds/s.json", """{ "tones": [ { "pitch": "H5" } ] }""", "tones[0].pitch", "H5")]
    [InlineData("sounds/s.json", """{ "tracks": [ { "instrument": "harp", "plays": "a" } ] }""", "recipe", "harp")]
    [InlineData("figures/f.json", """{ "parts": [ { "name": "Arm", "parent": "Body", "joint": [0, 0] } ] }""", "figure", "Arm")]
    public void What_is_wrong_is_named_and_leaves_the_old_pack(string file, string text, string place, string reason)
    {
        Write("tables/a.json", "old");
        Assert.Empty(Pack());
        // This change is sound but is packed together with the faulty file. That the pack still
        // says "old" at the end shows that one problem holds back everything.
        Write("tables/a.json", "new");
        Write(file, file.EndsWith(".svg", StringComparison.Ordinal) ? Sheet(text) : text);

        var problem = Assert.Single(Pack());
        Assert.Equal(file, problem.File);
        Assert.Contains(place, problem.Place);
        Assert.Contains(reason, problem.Reason);
        using var pack = ContentPack.Open(PackFile);
        Assert.Equal("old", pack.Text("tables/a.json"));
    }

    [Fact]
    public void Only_what_changed_is_drawn_again()
    {
        Write("art/a.svg", Sheet("""<g id="a"><circle cx="50" cy="50" r="9"/></g>"""));
        Write("art/b.svg", Sheet("""<g id="b"><circle cx="50" cy="50" r="9"/></g>"""));
        Assert.Empty(Pack());
        var first = Drawn();

        Write("tables/a.json", "{}");
        Assert.Empty(Pack());
        Assert.Equal(first, Drawn());

        Write("art/b.svg", Sheet("""<g id="b"><circle cx="50" cy="50" r="8"/></g>"""));
        Assert.Empty(Pack());
        Assert.Equal(first.Length, Drawn().Length);
        // The drawing of a is untouched and is the one entry both lists share. That of b has been
        // replaced without leaving its old file behind, as the count is the same.
        Assert.Single(first.Intersect(Drawn()));
    }

    [Fact]
    public void A_missing_or_damaged_pack_is_told_in_plain_words()
    {
        Assert.Contains("missing", Assert.Throws<ContentException>(() => ContentPack.Open(PackFile)).Message);
        Write("tables/a.json", "{}");
        Assert.Empty(Pack());
        var whole = File.ReadAllBytes(PackFile);
        // A pack is a zip archive, whose directory stands at the end, so even the loss of the last
        // byte must be noticed on opening.
        foreach (var length in (int[])[0, 100, whole.Length / 2, whole.Length - 1])
        {
            File.WriteAllBytes(PackFile, whole[..length]);
            Assert.Contains("damaged", Assert.Throws<ContentException>(() => ContentPack.Open(PackFile)).Message);
        }
    }

    private static string Sheet(string groups, string attributes = "") => $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" {attributes}>{groups}</svg>""";

    private static uint Pixel(ContentPack pack, Picture picture, int x, int y)
    {
        var page = pack.Pages[picture.Page];
        // A page has four bytes a pixel, row after row. Read as a little-endian number, red is the
        // lowest byte and alpha the highest, so opaque red is 0xFF0000FF. The position is not
        // checked against the picture, which lets a test look just past its edge.
        return MemoryMarshal.Cast<byte, uint>(page.Read())[((picture.Source.Y + y) * page.Width) + picture.Source.X + x];
    }

    /// <summary>
    /// A new packer for each call means that only the folders carry anything from one run to the
    /// next.
    /// </summary>
    private IReadOnlyList<Problem> Pack() => new ContentPacker(Path.Combine(folder, "content"), Path.Combine(folder, "cache")).Pack(PackFile);

    /// <summary>
    /// Joins each cache file's name with its time of writing, so a drawing that is made again shows
    /// up even under the same name.
    /// </summary>
    private string[] Drawn() => [.. Directory.GetFiles(Path.Combine(folder, "cache")).Select(file => $"{file} {File.GetLastWriteTimeUtc(file):O}").Order()];

    private void Write(string name, string text)
    {
        var file = Path.Combine(folder, "content", name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
