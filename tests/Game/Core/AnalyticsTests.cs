/*
 * Puts a Counter in the platform's place, which keeps the parameters of each event by its name.
 * Before the managers are initialised an event carries only what the caller gave; afterwards the
 * player's progress is added.
 */
namespace Vellumbra.Tests.Core;

public class AnalyticsTests : PlayerFixture
{
    [Fact]
    public void Events_tell_how_far_the_player_has_come()
    {
        var counter = new Counter();
        Game.SetOwn<Platform>(counter);
        AnalyticsEvents.CustomEvent("Early", new() { ["Way"] = "left" });
        Assert.Equal([KeyValuePair.Create("Way", (object)"left")], counter.Events["Early"]);

        new SceneObject("Initializer").Add<ManagersInitializer>().IsInitialized = true;
        Player.AllTimeStatistics = new() { [PlayerStatistic.ZonesCompleted] = 7 };
        Player.CreationTime = Clock.Now.AddDays(-1.5);
        AnalyticsEvents.CustomEvent("Late", longs: new() { ["HonourLevel"] = 99 });
        var late = counter.Events["Late"].ToDictionary();
        // The values are compared boxed, so their types count too: 99L is a long and 7.0 a double.
        // A statistic without an entry, such as AdsViewed, is sent as 0.0.
        Assert.Equal(
            ["Me", 99L, 1L, 0L, 1.5, 7.0, 0.0],
            new[] { "PlayerName", "HonourLevel", "TotalHeroCount", "MaxDungeonRank", "DaysPlayed", "ZonesCompleted", "AdsViewed" }.Select(key => late[key]));
    }

    private sealed class Counter : Platform
    {
        public Dictionary<string, IReadOnlyList<KeyValuePair<string, object>>> Events { get; } = [];

        public override bool CountsEvents => true;

        public override void CountEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters) => Events[name] = parameters;
    }
}
