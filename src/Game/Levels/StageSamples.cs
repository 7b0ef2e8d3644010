/*
 * Brings the game into a prepared state and shows a named battle or battle result in it. Each
 * action first sets the game up through Begin or Fight, because the later steps read the world,
 * heroes and open zone from shared singletons such as StageManager. The battle entries then start
 * a fight through StageManager, while the result entries hand a ready-made BattleResult to
 * StageCompletePopup.
 */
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
            // Entering a survival zone starts its run at once, at level 1, so no StartStage call
            // follows as it does for a tile.
            StageManager.Instance.EnterZone(StageManager.Instance.GetCurrentWorld()!, zone, null, ZoneMode.Normal, autoConquest: false);
        }),
        ("battle-dungeon", engine =>
        {
            Begin(engine);
            // First throws if no dungeon is open today. Rank 1 passes the rank check even in a
            // dungeon without progress, which is created with rank 1.
            StageManager.Instance.StartDungeon(StageManager.Instance.DungeonDefinitions.Values.First(StageManager.IsDungeonOpenToday).Id, 1);
        }),
        ("battle-duel", engine =>
        {
            Begin(engine);
            var (player, formation) = (ServerManager.Instance.PlayerInfo, HeroManager.Instance.GetFormation(FormationKey.PVE_1));
            var rival = new PlayerInfo { PlayerId = "rival", Name = "Countess Ysolde" };
            // Both sides use the same formation, so the rival gets the models of the player's
            // heroes under his own id before the fight starts.
            HeroManager.Instance.CacheOpponentHeroes(new() { PlayerId = rival.PlayerId, PlayerHeroes = [.. HeroManager.Instance.Heroes.Select(hero => hero.GetModel())] });
            ItemManager.Instance.CachePlayerItems(new() { PlayerId = rival.PlayerId, Items = [] });
            StageManager.Instance.StartPvpStage(player, formation, rival, formation, PvPMode.Duel, null);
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
        // EnterZone refuses a map zone whose mode is locked, so the first mode is marked as won
        // before Horde is asked for. Without an open zone, StartStage would return without a
        // battle.
        StageManager.Instance.GetCurrentWorldProgress()!.CompletedZonesById[0] = [ZoneMode.Normal];
        StageManager.Instance.EnterZone(world, world.ZoneDefinitions[0], null, mode, autoConquest: false);
        StageManager.Instance.StartStage(170, world.TileDefinitions.Single(stage => stage.Id == Graveyard), new(0, 1), _ => { });
    }
}

/// <summary>Ends of battles.</summary>
internal sealed class ResultSamples : ISamples
{
    private const int Castle = 10;
    private const int Mine = 5;

    public IEnumerable<(string Name, Action<Engine> Show)> In(ContentPack content) =>
    [
        (nameof(StageCompletePopup), engine => Show(BattleResult.OfTile(WinningPlayer.Attacker, Fight(engine, Castle), 200, ZoneMode.Endurance))),
        ("defeat", engine => Show(BattleResult.OfTile(WinningPlayer.Defender, Fight(engine, Mine), 20, ZoneMode.Normal))),
        ("duel-victory", engine =>
        {
            // Called only for the state it sets up; the stage it returns is not needed for a duel.
            Fight(engine, Castle);
            Show(BattleResult.OfFight(WinningPlayer.Attacker, new() { PlayerId = "friend", Name = "Wendric" }, PvPMode.Duel));
        }),
        ("league-victory", engine =>
        {
            Fight(engine, Castle);
            var league = RankedPvPScript.Instance;
            (league.PrevPlayerRecord, league.OpponentRecord) = (new() { Rating = 1468 }, new() { Record = new() { Rating = 1510 }, PointsForWin = 14 });
            Show(BattleResult.OfFight(WinningPlayer.Attacker, new() { PlayerId = "rival", Name = "MAXIMILIANTHEMAGNIFICENT" }, PvPMode.ELO_5v5));
        }),
    ];

    private static void Show(BattleResult result) => StageCompletePopup.Instance.Show(result);

    private static FiniteStage Fight(Engine engine, int stageId)
    {
        SampleGame.Start(engine);
        var worlds = GameDefinitions.LoadWorldDefinitions().ToDictionary(world => world.Id);
        var stages = StageManager.Instance;
        // The progress leaves WorldDefinitionId at 0, which matches its key, so SetState finds the
        // world and fills in the daily values.
        stages.SetState(new() { CurrentWorldDefinitionId = 0, WorldProgress = new() { [0] = new() { CompletedZonesById = new() { [1] = [ZoneMode.Normal] } } } }, worlds, []);
        stages.EnterZone(worlds[0], worlds[0].ZoneDefinitions[2], null, ZoneMode.Normal, autoConquest: false);
        foreach (var (i, hero) in HeroManager.Instance.Heroes.Index())
        {
            // Gives falling counts in list order: 14 for the first hero, 13 for the second, 12 for
            // the third.
            StatTracker.Instance.Kills[hero] = 14 - i;
        }

        return (FiniteStage)worlds[0].TileDefinitions.Single(stage => stage.Id == stageId);
    }
}
