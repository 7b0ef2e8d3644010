using System.Text.Json.Nodes;

namespace Vellumbra.Tests.LocalServer;

/// <summary>Compares what a player's folder holds at different times.</summary>
internal static class SavedGame
{
    /// <summary>What goes on with the clock.</summary>
    private static readonly string[] Clocks = ["LastUpdated", "LastEnergyIncrement", "LastPvpTicketIncrement", "LoggedInRewardCountdown"];

    /// <summary>The records by type.</summary>
    public static Dictionary<string, JsonNode> Read(string folder) => Directory.GetFiles(folder, "*-*.json").ToDictionary(
        file => Path.GetFileNameWithoutExtension(file).Split('-')[^1],
        file => JsonNode.Parse(File.ReadAllText(file) is ['{', ..] plain ? plain : StringCipher.Decrypt(File.ReadAllText(file)))!);

    /// <summary>Saves the running game, and reads that.</summary>
    public static Dictionary<string, JsonNode> Save(string folder)
    {
        var writing = ServerManager.Instance.SaveManagersState();
        SpinWait.SpinUntil(() => writing.IsCompleted);
        return Read(folder);
    }

    /// <summary>What is no longer there or has another value. Something may have been added.</summary>
    public static List<string> Lost(Dictionary<string, JsonNode> before, Dictionary<string, JsonNode> after) =>
        [.. before.SelectMany(record => Lost(record.Key, record.Value, after.GetValueOrDefault(record.Key)))];

    private static IEnumerable<string> Lost(string place, JsonNode? before, JsonNode? after) => (before, after) switch
    {
        (JsonObject old, JsonObject now) => old.Where(one => !Clocks.Contains(one.Key)).SelectMany(one => Lost($"{place}.{one.Key}", one.Value, now[one.Key])),
        (JsonArray old, JsonArray now) when old.Count == now.Count => old.Zip(now).SelectMany((one, i) => Lost($"{place}[{i}]", one.First, one.Second)),
        _ => JsonNode.DeepEquals(before, after) ? [] : [$"{place}: {before?.ToJsonString()} has become {after?.ToJsonString() ?? "nothing"}"],
    };
}
