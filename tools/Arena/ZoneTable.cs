namespace Vellumbra.Arena;

/// <summary>How hard the zones of both worlds are. No tile on the way should be harder than its castle.</summary>
internal static class ZoneTable
{
    private const int Fights = 16;

    /// <summary>Nobody likes to watch one battle for longer.</summary>
    private const double LongestBattle = 600;

    /// <summary>How strong the bosses of each castle and of the tiles before it are, by what the game shows.</summary>
    public static void PrintBosses()
    {
        using var game = new Game(1);
        Console.WriteLine("| zone | mode | power of the bosses |\n|---|---|---|");
        foreach (var (world, zone) in GetZones())
        {
            foreach (var mode in Enum.GetValues<ZoneMode>())
            {
                var level = GameDefinitions.GetWorldCreepLevel(world, zone, mode);
                var powers = GetTiles(world, zone).Select(tile => (tile.Key.Name, Power: tile.Max(place =>
                    new TileEnemies(tile.Key, level, RandomGenerator.GetTileSeed(place.X, place.Y), mode).GetBosses().Sum(boss => boss.PowerRating))));
                Console.WriteLine($"| {zone.Name} | {mode} | {string.Join(", ", powers.Select(tile => $"{tile.Name} {tile.Power / 1000:N0}K"))} |");
            }
        }
    }

    /// <summary>At which level half of the heroes win a castle, and how many of the same heroes win the tiles before it. They wear nothing.</summary>
    /// <param name="names">Of the zones; without any, all.</param>
    public static void PrintBattles(ZoneMode mode, string[] names)
    {
        using var game = new Game(1);
        Console.WriteLine("| zone | level | battles won, and seconds |\n|---|---|---|");
        foreach (var (world, zone) in GetZones().Where(one => names.Length == 0 || names.Contains(one.Zone.Name)))
        {
            List<IGrouping<FiniteStage, Coordinate>> tiles = [.. GetTiles(world, zone)];
            var (tooLow, level) = (1, GameStats.Configuration.HeroMaxCharacterLevel);
            while (level > (tooLow * 1.1) + 1)
            {
                var between = (int)Math.Round(Math.Sqrt((double)tooLow * level));
                (tooLow, level) = Fight(tiles[0], between).Won < 0.5 ? (between, level) : (tooLow, between);
            }

            var results = tiles.Select(tile => (tile.Key.Name, Result: Fight(tile, level)));
            Console.WriteLine($"| {zone.Name} | {level} | {string.Join(", ", results.Select(tile => $"{tile.Name} {tile.Result.Won:P0} {tile.Result.Seconds:N0} s"))} |");

            (double Won, double Seconds) Fight(IGrouping<FiniteStage, Coordinate> tile, int level)
            {
                // As many heroes as players have by the time they have brought them so far.
                var honour = Enumerable.Range(1, 60).First(honour => Veteran.GetHeroLevel(honour) >= level);
                List<Coordinate> places = [.. tile];
                var battles = Game.PlayMany(Fights, seed => Play(honour, level, world.Id, zone.Id, mode, tile.Key.Id, places[seed % places.Count], seed));
                return (battles.Average(battle => battle.Won ? 1 : 0), battles.Average(battle => battle.Seconds));
            }
        }
    }

    private static IEnumerable<(WorldDefinition World, ZoneDefinition Zone)> GetZones() =>
        GameDefinitions.LoadWorldDefinitions().SelectMany(world => world.ZoneDefinitions.Where(zone => zone.ZoneType == ZoneType.TileMap).Select(zone => (world, zone)));

    /// <summary>The battles of a zone and where they are fought, which decides who the bosses are. The castle comes first.</summary>
    private static IEnumerable<IGrouping<FiniteStage, Coordinate>> GetTiles(WorldDefinition world, ZoneDefinition zone)
    {
        var stages = ZoneLayout.DrawStages(world, zone, zone.Seed);
        return from x in Enumerable.Range(0, zone.TilesWidth)
               from y in Enumerable.Range(0, zone.TilesHeight)
               group new Coordinate(x, y) by (FiniteStage)stages[x, y] into tile
               orderby tile.Key.TileType == TileType.Final descending
               select tile;
    }

    private static (bool Won, double Seconds) Play(int honour, int level, int worldId, int zoneId, ZoneMode mode, int stageId, Coordinate place, int seed)
    {
        using var engine = new Engine(seed) { Content = ContentPack.Shipped };
        new PlayerGame(1, () => Training.Team(level, GameDefinitions.GetFormationSlotCount(honour))).Show(engine);
        ServerManager.Instance.PlayerInfo.CaptainLevel = honour;
        var stages = StageManager.Instance;
        stages.SelectWorld(stages.WorldDefinitions[worldId]);
        var world = stages.GetCurrentWorld()!;
        var zone = world.ZoneDefinitions[zoneId];
        stages.GetCurrentWorldProgress()!.CompletedZonesById[zoneId] = [ZoneMode.Normal, ZoneMode.Horde];
        stages.GetCurrentWorldProgress()!.CompletedZonesById[zoneId - 1] = [ZoneMode.Normal];
        stages.EnterZone(world, zone, null, mode, false);
        stages.StartStage(GameDefinitions.GetBaseCreepLevel(world, zone, mode), world.TileDefinitions.Single(stage => stage.Id == stageId), place, _ => { });
        var seconds = PlayerGame.AwaitResult(LongestBattle);
        return (GameStats.AllTimeStatistics[PlayerStatistic.TilesCompleted] > 0, seconds);
    }
}
