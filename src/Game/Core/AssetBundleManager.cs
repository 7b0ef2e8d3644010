using System.Globalization;
using System.Text.Json.Nodes;
using Vellumbra.Checks;

namespace Vellumbra.Core;

/// <summary>
/// Whose tables hold. A game plays by those it came with, and on somebody else's server by his. What differs is downloaded once
/// and kept for that server. It is played with only if all of it is there and this game can do with it.
/// </summary>
public class AssetBundleManager : Single<AssetBundleManager>, IManager
{
    private const string FolderName = "DownloadedAssetBundles";
    private const string Configuration = "configuration";
    private const string Balance = "StatConfiguration";

    /// <summary>The game's content with the server's tables, where those are others.</summary>
    private ContentPack? ofServer;

    /// <summary>The bundle of that name: the server's, or else the one that came with the program.</summary>
    public static AssetBundle GetDownloadedAssetBundle(string name) =>
        (Engine.Current.One<AssetBundleManager>()?.ofServer ?? Engine.Current.Content) is { } pack ? AssetBundle.Of(pack, name) : AssetBundle.Empty;

    /// <summary>Asks the server for all that differs from the game's own tables, and finds out what of it to download.</summary>
    public (List<StorageObject> Updatable, List<StorageObject> Remote) GetUpdatedAssetBundles()
    {
        LoadingScript.UpdateProgress("Checking for updates...", 0.01f);
        var remote = ServerManager.Instance.ListBundles().FindAll(one => StorageObject.BundleNames.Contains(one.Key) && one != StorageObject.Of(one.Key, ReadOwn(one.Key)));
        LoadingScript.UpdateProgress("Checking for updates...", 0.05f);
        return (remote.FindAll(HasAssetBundleUpdates), remote);
    }

    /// <exception cref="InvalidDataException">One is not what the server had offered: damaged on its way, or replaced meanwhile.</exception>
    public void DoDownloadAssetBundles(List<StorageObject> updatable)
    {
        var (total, before) = (updatable.Sum(one => one.Size), 0L);
        foreach (var (done, one) in updatable.Index())
        {
            LoadingScript.UpdateProgress($"Updating ({done + 1}/{updatable.Count})\n{before / 1024.0:N0}/{total / 1024.0:N0} kB", 0.05f + (0.15f * done / updatable.Count));
            var tables = ServerManager.Instance.DownloadBundle(one.Key);
            if (StorageObject.Of(one.Key, tables) != one)
            {
                throw new InvalidDataException($"{one.Key} is not what the server had offered.");
            }

            JsonFileStore.SaveToPath(tables, PathOf(one.Key));
            before += one.Size;
        }
    }

    /// <summary>Puts the server's tables in force.</summary>
    /// <param name="remote">What differs from the game's own.</param>
    /// <exception cref="ContentException">They ask for what this game doesn't have, or could stop it.</exception>
    public void LoadAllAssetBundles(List<StorageObject> remote)
    {
        if (remote.Count == 0)
        {
            return;
        }

        var texts = (from bundle in StorageObject.BundleNames
                     from table in remote.Exists(one => one.Key == bundle) ? ReadDownloaded(bundle)! : ReadOwn(bundle)
                     select KeyValuePair.Create($"{bundle}/{table.Key}", table.Value)).ToDictionary();
        texts[$"{Configuration}/{Balance}.json"] = KeepAddresses(texts[$"{Configuration}/{Balance}.json"]);
        var pack = Engine.Content!.With("tables/", texts);

        // What a newer game has would be taken for a mistake; the start ends with the reason anyway.
        if (!IsForNewerGame(ReadBalance(pack)) && ICheck.RunAll<TableCheck>(pack).ToList() is { Count: > 0 } problems)
        {
            throw new ContentException(string.Join('\n', problems));
        }

        ofServer = pack;
    }

    /// <exception cref="ContentException">The tables are made for a newer game. The player has been told.</exception>
    public void CheckForRequiredUpdates()
    {
        GameStats.Configuration = ReadBalance(ofServer ?? Engine.Content!);
        if (IsForNewerGame(GameStats.Configuration))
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

    /// <summary>Must the bundle be downloaded? Not when it is here, whole and unchanged.</summary>
    private static bool HasAssetBundleUpdates(StorageObject remote) => ReadDownloaded(remote.Key) is not { } tables || StorageObject.Of(remote.Key, tables) != remote;

    private static bool IsForNewerGame(StatConfiguration balance) => IsNewer(balance.RequiredBundleVersion, ServerManager.AppVersion);

    private static StatConfiguration ReadBalance(ContentPack pack) => AssetBundle.Of(pack, Configuration).Read<StatConfiguration>(Balance);

    private static Dictionary<string, string> ReadOwn(string bundle)
    {
        var content = Engine.Current.Content!;
        return content.Names($"tables/{bundle}/").ToDictionary(file => Path.GetFileName(file), content.Text);
    }

    private static Dictionary<string, string>? ReadDownloaded(string bundle) => JsonFileStore.LoadFromPath<Dictionary<string, string>>(PathOf(bundle));

    /// <summary>Each server has its own folder: players go from one to another, and home again.</summary>
    private static string PathOf(string bundle) => Path.Combine(JsonFileStore.DataFolder!, FolderName, $"{ServerManager.Instance.ServerNumber}", bundle);

    /// <summary>
    /// Where a login goes and which pages open is never for somebody else's server to say. Such addresses are all texts of the
    /// balance but one, and stay those of the game.
    /// </summary>
    private static string KeepAddresses(string balance)
    {
        var (kept, own) = (JsonNode.Parse(balance)!.AsObject(), ReadBalance(Engine.Current.Content!));
        foreach (var text in typeof(StatConfiguration).GetProperties().Where(one => one.PropertyType == typeof(string) && one.Name != nameof(StatConfiguration.RequiredBundleVersion)))
        {
            kept[text.Name] = (string?)text.GetValue(own);
        }

        return kept.ToJsonString();
    }
}
