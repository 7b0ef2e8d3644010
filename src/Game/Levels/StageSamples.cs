using Vellumbra.Content;

namespace Vellumbra.Levels;

/// <summary>A battle of each mode, for a player who has come far.</summary>
internal sealed class StageSamples : ISamples
{
    private const int Graveyard = 3;

    public IEnumerable<(string Name, Action<Engine> Show)> In(ContentPack content) =>
    [
        ("battle-tile", engine => ShowTile(engine, ZoneMode.Normal)),
        ("battle-horde", engine => ShowTile(engine, ZoneMode.Horde)),
        ("battle-survival", engine =>
        {
            var zone = Begin(engine).ZoneDefinitions.Single(one => one.ZoneType == ZoneType.Survival);
            StageManager.Instance.EnterZone(StageManager.Instance.GetCurrentWorld()!, zone, null, ZoneMode.Normal, false);
        }),
        ("battle-dungeon", engine =>
        {
            Begin(engine);
            StageManager.Instance.StartDungeon(StageManager.Instance.DungeonDefinitions.Values.First(StageManager.IsDungeonOpenToday).Id, 1);
        }),
        ("battle-duel", engine =>
        {
            Begin(engine);
            var (player, formation) = (ServerManager.Instance.PlayerInfo, HeroManager.Instance.GetFormation(FormationKey.PVE_1));
            var rival = new PlayerInfo { PlayerId = "rival", Name = "Countess Ysolde" };
            HeroManager.Instance.CacheOpponentHeroes(new() { PlayerId = rival.PlayerId, PlayerHeroes = [.. HeroManager.Instance.Heroes.Select(hero => hero.GetModel())] });
            ItemManager.Instance.CachePlayerItems(new() { PlayerId = rival.PlayerId, Items = [] });
            StageManager.Instance.StartPvpStage(player, formation, rival, formation, PvPMode.Duel, _ => StageManager.Instance.ReturnFromPvp(PvPMode.Duel));
        }),
    ];

    private static WorldDefinition Begin(Engine engine)
    {
        new LateStruggleSample().Show(engine);
        return StageManager.Instance.GetCurrentWorld()!;
    }

    private static void ShowTile(Engine engine, ZoneMode mode)
    {
        var world = Begin(engine);
        StageManager.Instance.GetCurrentWorldProgress()!.CompletedZonesById[0] = [ZoneMode.Normal];
        StageManager.Instance.EnterZone(world, world.ZoneDefinitions[0], null, mode, false);
        StageManager.Instance.StartStage(170, world.TileDefinitions.Single(stage => stage.Id == Graveyard), new(0, 1), _ => { });
    }
}
