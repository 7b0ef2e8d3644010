/*
 * Puts battles on the screen without a server. BattleSample leaves its fight to SimulationManager,
 * while the struggle samples log an invented player in through OfflineGame and then open the map.
 * They differ only in name, captain's level and the function that makes the heroes.
 */
namespace Vellumbra.Tools;

/// <summary>Nine against nine in full swing.</summary>
internal sealed class BattleSample() : Sample("nine-against-nine", engine =>
{
    new SceneObject("Simulation").Add<SimulationManager>().SimulateTeams(9, 60);
    engine.TimeScale = AppliedBonusHelper.GetBaseGameSpeed();
    engine.Templates.Find("StatMeterPanel").Build();
});

/// <summary>The endless struggle of a player with these heroes.</summary>
public abstract class StruggleSample(string name, int captainLevel, Func<List<JobBasedHeroModel>> makeHeroes) : ISample
{
    public string Name => name;

    public void Show(Engine engine)
    {
        OfflineGame.Start();
        engine.Canvas.Build("Interface");
        var player = new PlayerInfo { PlayerId = "sample", Name = "Wendric", CaptainLevel = captainLevel, CreationTime = DateTime.UnixEpoch };
        // The heroes are made only now, because their makers read factories that OfflineGame.Start
        // has filled. LogIn adds a new player's records for the kinds not given here.
        OfflineGame.LogIn(new() { PlayerInfo = player, StateHeroData = new() { PlayerId = player.PlayerId, PlayerHeroes = makeHeroes() } });
        var worlds = GameDefinitions.LoadWorldDefinitions().ToDictionary(world => world.Id);
        StageManager.Instance.SetState(new() { PlayerId = player.PlayerId, LastDailyReset = DateTime.UtcNow }, worlds, GameDefinitions.LoadDungeonDefinitions());
        // Comes after SetState, which hands over the worlds and dungeons.
        StageManager.Instance.RestoreMapView();
    }
}

/// <summary>As somebody sees it who has just begun.</summary>
internal sealed class FirstStruggleSample() : StruggleSample("struggle", 1, () => RandomGenerator.CreateDefaultHeroes(null));

/// <summary>As it is much later.</summary>
internal sealed class LateStruggleSample() : StruggleSample("struggle-late", 40, () =>
{
    var heroes = RandomGenerator.GetRandomHeroes(HeroFactory.Instance.JobDefinitions, ItemManager.Instance.ItemIndex.Values, 9, 60, 90, 2, 5);
    foreach (var (i, hero) in heroes.Index())
    {
        // Numbered from 0 in list order, so that no two share an id; formations refer to heroes by
        // it.
        hero.Id = i;
    }

    return heroes;
});
