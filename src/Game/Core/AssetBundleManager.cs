using System.Globalization;
using System.Security.Cryptography;

namespace Vellumbra.Core;

/// <summary>What a store of bundles lists.</summary>
/// <param name="Key">The bundle's name, after the folder of the platform.</param>
/// <param name="ETag">The SHA-256 of the file, in hexadecimal digits.</param>
/// <param name="Size">Bytes.</param>
public sealed record StorageObject(string Key, string ETag, long Size)
{
    public string BundleName => Key[(Key.LastIndexOf('/') + 1)..];
}

/// <summary>A place that offers newer tables than the program came with.</summary>
public interface IBundleStore
{
    IReadOnlyList<StorageObject> List();

    Stream Open(StorageObject bundle);
}

/// <summary>
/// Where tables come from: the content beside the program, unless a newer bundle was downloaded. Without a store, as the
/// game is shipped, nothing is asked for or downloaded.
/// </summary>
public class AssetBundleManager : Single<AssetBundleManager>, IManager
{
    /// <summary>The bundles in the order of loading.</summary>
    public static IReadOnlyList<string> BundleNames { get; } =
    [
        "shop_definitions", "job_definitions", "job_skill_definitions", "creep_definitions", "world_definitions",
        "dungeon_definitions", "item_definitions", "configuration",
    ];

    private const string FolderName = "DownloadedAssetBundles";
    private const string ManifestName = "S3Manifest";

    public IBundleStore? Store { get; set; }

    private static string? Folder => JsonFileStore.DataFolder is { } data ? Path.Combine(data, FolderName) : null;

    private static string Manifest => Path.Combine(Folder!, ManifestName);

    /// <summary>The bundle of that name: the downloaded one, or else the one that came with the program.</summary>
    public static AssetBundle GetDownloadedAssetBundle(string name)
    {
        var loaded = Engine.Current.Own<Loaded>();
        lock (loaded)
        {
            if (!loaded.Bundles.TryGetValue(name, out var bundle))
            {
                loaded.Bundles[name] = bundle = Folder is { } folder && File.Exists(Path.Combine(folder, name))
                    ? AssetBundle.Open(Path.Combine(folder, name))
                    : Engine.Current.Content is { } content ? AssetBundle.Of(content, name) : AssetBundle.Empty;
            }

            return bundle;
        }
    }

    /// <summary>Must the bundle be downloaded? Not when the file of the last download is there whole.</summary>
    public static bool HasAssetBundleUpdates(StorageObject remote, IReadOnlyCollection<StorageObject>? local) =>
        local?.FirstOrDefault(one => one.Key == remote.Key) is not { } known
        || known.ETag != remote.ETag
        || new FileInfo(Path.Combine(Folder!, known.BundleName)) is not { Exists: true } file
        || file.Length != remote.Size;

    /// <summary>Finds out what to download: the bundles that are new, and all that the store offers.</summary>
    public IEnumerator<Wait> GetUpdatedAssetBundles(Action<IReadOnlyList<StorageObject>, IReadOnlyList<StorageObject>> callback)
    {
        if (Store == null || Folder == null)
        {
            callback([], []);
            yield break;
        }

        LoadingScript.UpdateProgress("Checking for updates...", 0.01f);
        var listing = Task.Run(() => Store.List());
        yield return Wait.For(listing);
        var remote = listing.Result.Where(one => BundleNames.Contains(one.BundleName)).ToList();
        var local = JsonFileStore.LoadFromPath<List<StorageObject>>(Manifest, decipher: true);
        LoadingScript.UpdateProgress("Checking for updates...", 0.05f);
        yield return Wait.Frame;
        callback([.. remote.Where(one => HasAssetBundleUpdates(one, local))], remote);
    }

    /// <summary>Downloads the new bundles. The manifest then names only those that are really here.</summary>
    public IEnumerator<Wait> DoDownloadAssetBundles(IReadOnlyList<StorageObject> updatable, IReadOnlyList<StorageObject> remote)
    {
        if (Store == null || Folder == null)
        {
            yield break;
        }

        Directory.CreateDirectory(Folder);
        var total = updatable.Sum(one => one.Size);
        long before = 0;
        var missing = new HashSet<string>();
        for (var i = 0; i < updatable.Count; i++)
        {
            var (one, done) = (updatable[i], i);
            var download = Task.Run(() => DownloadAssetBundle(one, total, before, (text, _) =>
                LoadingScript.UpdateProgress($"Updating ({done + 1}/{updatable.Count})\n{text}", 0.05f + (0.15f * done / updatable.Count))));
            yield return Wait.For(download);
            if (!download.IsCompletedSuccessfully)
            {
                missing.Add(one.Key);
            }

            before += one.Size;
        }

        var loaded = Engine.Own<Loaded>();
        lock (loaded)
        {
            loaded.Bundles.Clear();
        }

        JsonFileStore.SaveToPath(remote.Where(one => !missing.Contains(one.Key)).ToList(), Manifest, encipher: true);
    }

    /// <summary>Writes the bundle beside the old one and replaces that only by a whole and unchanged file.</summary>
    public void DownloadAssetBundle(StorageObject one, long totalSize, long downloadedBefore, Action<string, float> progress)
    {
        var path = Path.Combine(Folder!, one.BundleName);
        using (var source = Store!.Open(one))
        using (var file = File.Create(path + ".new"))
        {
            var block = new byte[81_920];
            for (int length; (length = source.Read(block)) > 0;)
            {
                file.Write(block, 0, length);
                var done = downloadedBefore + file.Length;
                progress($"{done / 1024.0:N0}/{totalSize / 1024.0:N0} kB", (float)done / totalSize);
            }

            file.Position = 0;
            if (file.Length != one.Size || !Convert.ToHexString(SHA256.HashData(file)).Equals(one.ETag, StringComparison.OrdinalIgnoreCase))
            {
                throw new InvalidDataException($"{one.Key} did not arrive whole.");
            }
        }

        File.Move(path + ".new", path, overwrite: true);
    }

    /// <exception cref="ContentException">The tables are made for a newer game. The player has been told.</exception>
    public void CheckForRequiredUpdates()
    {
        GameStats.Configuration = GetDownloadedAssetBundle("configuration").Read<StatConfiguration>("StatConfiguration");
        if (IsNewer(GameStats.Configuration.RequiredBundleVersion, ServerManager.AppVersion))
        {
            UiUtils.ShowUpdateDialog();
            throw new ContentException("Update required.");
        }
    }

    /// <summary>Compares as many parts as both have. A part of 20 or more carries over into the one before.</summary>
    internal static bool IsNewer(string? required, string current)
    {
        var parts = Parts(required).Zip(Parts(current)).ToList();
        return parts.Aggregate(0, (sum, part) => (sum * 20) + part.First) > parts.Aggregate(0, (sum, part) => (sum * 20) + part.Second);

        static IEnumerable<int> Parts(string? version) =>
            (version ?? "").Split('.', StringSplitOptions.RemoveEmptyEntries).Select(part => int.Parse(part, CultureInfo.InvariantCulture));
    }

    private sealed class Loaded
    {
        public Dictionary<string, AssetBundle> Bundles { get; } = [];
    }
}
