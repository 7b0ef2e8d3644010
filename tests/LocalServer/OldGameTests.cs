using System.Text.Json.Nodes;

namespace Vellumbra.Tests.LocalServer;

/// <summary>Whoever has played before an update goes on where he was.</summary>
public sealed class OldGameTests : HostFixture
{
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
            before = SavedGame.Read(folder);
        }

        Clock.Ahead = before["PlayerInfo"]["LastUpdated"]!.GetValue<DateTime>() - ForwardClock.Start;
        using var server = StartServer();
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
        Assert.False(OkayDialog.Instance.IsOpen, OkayDialog.Instance.DialogText.Text);
        var lost = SavedGame.Lost(before, SavedGame.Save(folder));
        Assert.Empty(Directory.GetFiles(folder, "*.damaged*"));
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }
}
