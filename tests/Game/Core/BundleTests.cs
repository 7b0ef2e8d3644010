using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Vellumbra.Tests.Core;

/// <summary>Newer tables from a store: what is downloaded, and what is never believed.</summary>
public sealed class BundleTests : EngineFixture, IBundleStore
{
    private readonly string folder = Directory.CreateTempSubdirectory("vellumbra").FullName;
    private readonly Dictionary<string, byte[]> offered = [];
    private readonly List<string> opened = [];
    private readonly AssetBundleManager manager;
    private bool isCut;

    public BundleTests()
    {
        JsonFileStore.DataFolder = folder;
        manager = new SceneObject("Root").Add<AssetBundleManager>();
        manager.Store = this;
        offered["Linux/configuration"] = Zip("bad-words.txt", "first");
        offered["Linux/item_definitions"] = Zip("ItemDefinitions.json", "[]");
        offered["Linux/secrets"] = [1];
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Only_what_is_new_and_whole_is_taken()
    {
        Assert.Equal(["Linux/configuration", "Linux/item_definitions"], Update());
        Assert.Equal("first", AssetBundleManager.GetDownloadedAssetBundle("configuration").Text("bad-words"));
        Assert.Empty(Update());

        offered["Linux/configuration"] = Zip("bad-words.txt", "other");
        File.Delete(Path.Combine(folder, "DownloadedAssetBundles", "item_definitions"));
        isCut = true;
        Assert.Equal(2, Update().Count);
        isCut = false;
        Assert.Equal(2, Update().Count);
        Assert.Empty(Update());
        Assert.Equal("other", AssetBundle.Open(Path.Combine(folder, "DownloadedAssetBundles", "configuration")).Text("bad-words"));
    }

    [Theory]
    [InlineData("1.3", "1.2.9", true)]
    [InlineData("1.2", "1.2.5", false)]
    [InlineData("1.25", "2.0", true)]
    [InlineData("", "1.0.0", false)]
    public void Versions_are_compared_by_their_common_parts(string required, string current, bool isNewer) => Assert.Equal(isNewer, AssetBundleManager.IsNewer(required, current));

    public IReadOnlyList<StorageObject> List() =>
        [.. offered.Select(one => new StorageObject(one.Key, Convert.ToHexString(SHA256.HashData(one.Value)), one.Value.Length))];

    public Stream Open(StorageObject bundle)
    {
        opened.Add(bundle.Key);
        var bytes = offered[bundle.Key];
        return new MemoryStream(isCut ? bytes[..^1] : bytes);
    }

    private static byte[] Zip(string name, string text)
    {
        var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
        using (var entry = zip.CreateEntry(name).Open())
        {
            entry.Write(Encoding.UTF8.GetBytes(text));
        }

        return bytes.ToArray();
    }

    private List<string> Update()
    {
        opened.Clear();
        ExpectsFailures |= isCut;
        var routine = manager.StartRoutine("update", Steps());
        for (var i = 0; i < 5000 && routine.IsRunning; i++)
        {
            Engine.Step();
            Thread.Sleep(1);
        }

        Assert.False(routine.IsRunning);
        return [.. opened];

        IEnumerator<Wait> Steps()
        {
            IReadOnlyList<StorageObject> updatable = [], remote = [];
            yield return Wait.For(manager.StartRoutine("check", manager.GetUpdatedAssetBundles((some, all) => (updatable, remote) = (some, all))));
            yield return Wait.For(manager.StartRoutine("download", manager.DoDownloadAssetBundles(updatable, remote)));
        }
    }
}
