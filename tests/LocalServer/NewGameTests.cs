namespace Vellumbra.Tests.LocalServer;

/// <summary>The whole game as it is shipped, without its screens.</summary>
public class NewGameTests : ServerFixture
{
    [Fact]
    public void EveryManagerTakesTheRecordsOfANewPlayerAndKeepsThem()
    {
        var managers = new SceneObject("Managers");
        foreach (var type in typeof(IManager).Assembly.GetTypes().Where(type => type.IsAssignableTo(typeof(IManager)) && type is { IsAbstract: false } && type != typeof(ServerManager) && type != typeof(PrefabFactory)))
        {
            managers.Add((Component)Activator.CreateInstance(type)!);
        }

        ServerManager.LoadConfiguration();
        LogIn();
        Assert.True(Client.Initialize(), Told);
        Assert.Equal("Swordsman", Assert.Single(HeroManager.Instance.Heroes).ActiveJob.Job.Name);
        Assert.NotEmpty(RandomGenerator.BossModifiers);

        var name = HeroManager.Instance.Heroes[0].Name = "Anna";
        CurrencyManager.Instance.AddGold(70);
        foreach (var manager in Engine.Scene.FindAll<IKeepsRecords>(alsoInactive: true))
        {
            manager.SaveRecords();
        }

        LogIn();
        Assert.True(Client.Initialize(), Told);
        Assert.Equal((name, 70), (HeroManager.Instance.Heroes[0].Name, CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold)));
    }
}
