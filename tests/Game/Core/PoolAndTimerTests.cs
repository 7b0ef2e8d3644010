namespace Vellumbra.Tests.Core;

public class PoolAndTimerTests : EngineFixture
{
    private readonly SceneObject root;

    public PoolAndTimerTests() => root = new SceneObject("Root");

    [Fact]
    public void A_pool_that_may_not_grow_runs_out_until_something_comes_back()
    {
        var pools = root.Add<ObjectPoolManager>();
        pools.CreatePool("coins", new Template(new TemplateNode("Coin")), 2, grow: false);
        pools.CreatePool("coins", new Template(new TemplateNode("Other")), 9, grow: true);

        var first = pools.GetObject("coins")!;
        Assert.False(first.Active);
        Assert.Equal("Coin", pools.GetObject("coins")!.Name);
        Assert.Null(pools.GetObject("coins"));
        pools.ReturnObject(first);
        Assert.Same(first, pools.GetObject("coins"));
        Assert.Null(pools.GetObject("none"));
    }

    [Fact]
    public void An_object_that_is_switched_on_again_is_back_where_it_was_made()
    {
        var coin = new SceneObject("Coin", root);
        coin.Add<ReturnToPoolOnDisable>();
        coin.SetParent(new SceneObject("Purse"));
        coin.Active = false;
        coin.Active = true;
        Assert.Equal(root, coin.Parent);
    }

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
            if (second < secondsOfChanges)
            {
                SaveTimer.Ask();
            }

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

        public RecordOrder RecordOrder => RecordOrder.Rest;

        public void LoadRecords(LoadedGameData data)
        {
        }

        public void SaveRecords() => SavedAt = Engine.RealTime;
    }
}
