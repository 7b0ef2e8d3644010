namespace Vellumbra.Tools;

/// <summary>Nine against nine in full swing.</summary>
internal sealed class BattleSample() : Sample("nine-against-nine", engine =>
{
    new SceneObject("Simulation").Add<SimulationManager>().SimulateTeams(9, 60);
    engine.TimeScale = AppliedBonusHelper.GetBaseGameSpeed();
    engine.Templates.Find("StatMeterPanel").Build();
});

/// <summary>The endless struggle as somebody sees it who has just begun.</summary>
public class StruggleSample : ISample
{
    public virtual string Name => "struggle";

    protected virtual int CaptainLevel => 1;

    public void Show(Engine engine)
    {
        OfflineGame.Start();
        engine.Canvas.Build("Interface");
        var player = new PlayerInfo { PlayerId = "sample", Name = "Wendric", CaptainLevel = CaptainLevel, CreationTime = DateTime.UnixEpoch };
        OfflineGame.LogIn(new() { PlayerInfo = player, StateHeroData = new() { PlayerId = player.PlayerId, PlayerHeroes = MakeHeroes() } });
        var worlds = GameDefinitions.LoadWorldDefinitions().ToDictionary(world => world.Id);
        StageManager.Instance.SetState(new() { PlayerId = player.PlayerId, LastDailyReset = DateTime.UtcNow }, worlds, GameDefinitions.LoadDungeonDefinitions());
        StageManager.Instance.RestoreMapView();
    }

    protected virtual List<JobBasedHeroModel> MakeHeroes() => RandomGenerator.CreateDefaultHeroes(null);
}

/// <summary>The endless struggle as it is much later.</summary>
public sealed class LateStruggleSample : StruggleSample
{
    public override string Name => "struggle-late";

    protected override int CaptainLevel => 40;

    protected override List<JobBasedHeroModel> MakeHeroes()
    {
        var heroes = RandomGenerator.GetRandomHeroes(HeroFactory.Instance.JobDefinitions, ItemManager.Instance.ItemIndex.Values, 9, 60, 90, 2, 5);
        foreach (var (i, hero) in heroes.Index())
        {
            hero.Id = i;
        }

        return heroes;
    }
}
