using System.Text.Json.Nodes;

namespace Vellumbra.Tests.LocalServer;

/// <summary>Whoever has played before an update goes on where he was.</summary>
public sealed class OldGameTests : HostFixture
{
    /// <summary>What goes on with the clock.</summary>
    private static readonly string[] Clocks = ["LastUpdated", "LastEnergyIncrement", "LastPvpTicketIncrement", "LoggedInRewardCountdown"];

    /// <summary>Data folders as earlier versions have left them, by the day of the last save.</summary>
    public static TheoryData<string> Games => [.. Directory.GetDirectories(Path.Combine(AppContext.BaseDirectory, "Saves")).Select(folder => Path.GetFileName(folder))];

    /// <summary>Also what another server still has to answer: a letter and the report of a fight.</summary>
    [Theory]
    [MemberData(nameof(Games))]
    public void A_game_of_an_earlier_version_is_opened_as_it_was(string name) => Open(name, "none");

    /// <summary>A kind of record that came after the last save is in none of its files.</summary>
    [Fact]
    public void What_a_saved_game_never_had_is_not_missing() => Open("2026-12-31", "StateWorkshopData");

    private void Open(string name, string later)
    {
        var folder = FolderOf("player");
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Saves", name)).Where(file => !file.Contains(later)))
        {
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        }

        var copy = Path.Combine(folder, "saved.json");
        File.WriteAllLines(copy, File.ReadAllLines(copy).Where(line => !line.Contains(later)));
        Dictionary<string, JsonNode> before;
        using (new Engine())
        {
            JsonFileStore.OpenFolder(folder);
            before = Read(folder);
        }

        Clock.Ahead = before["PlayerInfo"]["LastUpdated"]!.GetValue<DateTime>() - ForwardClock.Start;
        using var server = StartServer();
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
        Assert.False(OkayDialog.Instance.IsOpen, OkayDialog.Instance.DialogText.Text);
        var writing = ServerManager.Instance.SaveManagersState();
        SpinWait.SpinUntil(() => writing.IsCompleted);
        var after = Read(folder);
        Assert.Empty(Directory.GetFiles(folder, "*.damaged*"));
        var lost = before.SelectMany(record => Lost(record.Key, record.Value, after.GetValueOrDefault(record.Key))).ToList();
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    /// <summary>The records by type.</summary>
    private static Dictionary<string, JsonNode> Read(string folder) => Directory.GetFiles(folder, "*-*.json").ToDictionary(
        file => Path.GetFileNameWithoutExtension(file).Split('-')[1],
        file => JsonNode.Parse(File.ReadAllText(file) is ['{', ..] plain ? plain : StringCipher.Decrypt(File.ReadAllText(file)))!);

    /// <summary>What is no longer there or has another value. A newer version may have added something.</summary>
    private static IEnumerable<string> Lost(string place, JsonNode? before, JsonNode? after) => (before, after) switch
    {
        (JsonObject old, JsonObject now) => old.Where(one => !Clocks.Contains(one.Key)).SelectMany(one => Lost($"{place}.{one.Key}", one.Value, now[one.Key])),
        (JsonArray old, JsonArray now) when old.Count == now.Count => old.Zip(now).SelectMany((one, i) => Lost($"{place}[{i}]", one.First, one.Second)),
        _ => JsonNode.DeepEquals(before, after) ? [] : [$"{place}: {before?.ToJsonString()} has become {after?.ToJsonString() ?? "nothing"}"],
    };
}
