/*
 * Measures when SaveTimer saves, with a Manager that notes the real time at which its SaveState is
 * called. The test asks once a second for a while and steps the engine until that happens.
 */
namespace Vellumbra.Tests.Core;

public class PoolAndTimerTests : EngineFixture
{
    private readonly SceneObject root;

    public PoolAndTimerTests() => root = new SceneObject("Root");

    /// <summary>Saves 10 seconds after the last change, and 30 after the first when they never stop.</summary>
    [Theory]
    [InlineData(1, 10)]
    [InlineData(5, 14)]
    [InlineData(60, 30)]
    public void Changes_are_saved_soon_but_not_each_of_them(int secondsOfChanges, int savedAt)
    {
        root.Add<ManagersInitializer>().IsInitialized = true;
        root.Add<ServerManager>().SetLoginId(null);
        ServerManager.Instance.SetPlayerInfo(new PlayerInfo { PlayerId = ServerManager.Instance.LoginId, Name = "ANN" });
        root.Add<SaveTimer>();
        var manager = root.Add<Manager>();
        for (var second = 0; manager.SavedAt == null; second++)
        {
            // With 5 seconds of changes the last request comes at second 4, so the save is due at
            // 4 + 10 = 14. With 60 the limit of 30 from the first request comes sooner.
            if (second < secondsOfChanges)
            {
                SaveTimer.Ask();
            }

            // Game time stands still, so the timer has to count real time.
            Engine.TimeScale = 0;
            for (var i = 0; i < 60; i++)
            {
                Engine.Step();
            }
        }

        Assert.Equal(savedAt, manager.SavedAt.Value, 0.1);
    }

    private sealed class Manager : Component, IKeepsRecords
    {
        public double? SavedAt { get; private set; }

        public RecordOrder RecordOrder => RecordOrder.Shop;

        public void LoadRecords(LoadedGameData data)
        {
        }

        public void SaveState() => SavedAt = Engine.RealTime;
    }
}
