namespace Vellumbra.Arena;

/// <summary>
/// From which level on heroes win each tile of a zone more often than not, in each mode, by the game's own battles. They wear
/// nothing.
/// </summary>
internal static class ZoneTable
{
    private const int Fights = 20;
    private const int FightsForCastle = 12;

    /// <summary>Nobody likes to watch one battle for longer.</summary>
    private const double LongestBattle = 600;

    private static readonly int[] HeroLevels = [1, 3, 5, 8, 12, 16, 20, 25, 30, 40, 50, 60, 75, 100, 125, 150, 200, 250, 300, 400];

    public static void Print(int[] zoneIds)
    {
        var (battles, undecided) = (0, 0);
        Console.WriteLine("| zone | tile | normal | horde | endurance |\n|---|---|---|---|---|");
        foreach (var zoneId in zoneIds)
        {
            WorldDefinition world;
            using (new Game(1))
            {
                world = GameDefinitions.LoadWorldDefinitions()[0];
            }

            var zone = world.ZoneDefinitions[zoneId];
            foreach (var stage in world.GetStages(zone).OfType<FiniteStage>())
            {
                Console.Write($"| {zone.Name} | {stage.Name} |");
                foreach (var mode in Enum.GetValues<ZoneMode>())
                {
                    var level = HeroLevels[0];
                    Outcome[] results = [];
                    foreach (var next in HeroLevels.TakeWhile(_ => results.Count(result => result.Won) < Fights / 2))
                    {
                        (level, results) = (next, Game.PlayMany(Fights, seed => Fight(0, zoneId, stage.Id, mode, next, () => Training.Team(next), seed)));
                        battles += Fights;
                        undecided += results.Count(result => result.Seconds >= LongestBattle);
                    }

                    Console.Write($" {level}, {results.Min(result => result.Seconds):N0} to {results.Max(result => result.Seconds):N0} s |");
                }

                Console.WriteLine();
            }
        }

        Console.WriteLine($"\n{undecided} of {battles} battles were undecided after {LongestBattle:N0} s.");
    }

    /// <summary>How strong the bosses of each tile are, by what the game shows. No castle should be weaker than a tile on its way.</summary>
    public static void PrintBosses()
    {
        Console.WriteLine("| zone | mode | power of the bosses |\n|---|---|---|");
        using var game = new Game(1);
        foreach (var world in GameDefinitions.LoadWorldDefinitions())
        {
            foreach (var zone in world.ZoneDefinitions.Where(zone => zone.ZoneType == ZoneType.TileMap))
            {
                foreach (var mode in Enum.GetValues<ZoneMode>())
                {
                    var level = GameDefinitions.GetWorldCreepLevel(world, zone, mode);
                    var powers = world.GetStages(zone).OfType<FiniteStage>().Select(stage =>
                        (stage, Power: Enumerable.Range(0, 12).Average(seed => new TileEnemies(stage, level, seed, mode).GetBosses().Sum(boss => boss.PowerRating))));
                    Console.WriteLine($"| {zone.Name} | {mode} | " + string.Join(", ", powers.Select(tile => $"{tile.stage.Name} {tile.Power / 1000:N0}K")) + " |");
                }
            }
        }
    }

    /// <summary>Half of the heroes of which level win the castle of each zone in both worlds, and how long it takes them.</summary>
    public static void PrintCastles()
    {
        Console.WriteLine("| zone | castle | level | seconds |\n|---|---|---|---|");
        List<WorldDefinition> worlds;
        using (new Game(1))
        {
            worlds = GameDefinitions.LoadWorldDefinitions();
        }

        var level = 1;
        foreach (var (world, zone) in worlds.SelectMany(world => world.ZoneDefinitions.Where(zone => zone.ZoneType == ZoneType.TileMap).Select(zone => (world, zone))))
        {
            var castle = world.GetCastle(zone);

            // Each castle asks for more than the one before, or nearly so.
            for (level = Math.Max(1, level * 9 / 10); ; level += Math.Max(1, level / 16))
            {
                var results = Game.PlayMany(FightsForCastle, seed => Fight(world.Id, zone.Id, castle.Id, ZoneMode.Normal, level, () => Training.Team(level, CountHeroes(level)), seed));
                if (results.Count(result => result.Won) >= FightsForCastle / 2)
                {
                    Console.WriteLine($"| {zone.Name} | {castle.Name} | {level} | {results.Average(result => result.Seconds):N0} |");
                    break;
                }
            }
        }
    }

    /// <summary>As many as players have by the time they have brought them so far.</summary>
    private static int CountHeroes(int level) => GameDefinitions.GetFormationSlotCount(GetHonour(level));

    private static int GetHonour(int level) => Enumerable.Range(1, 60).First(honour => Veteran.GetHeroLevel(honour) >= level);

    private static Outcome Fight(int worldId, int zoneId, int stageId, ZoneMode mode, int level, Func<List<JobBasedHeroModel>> team, int seed)
    {
        using var engine = new Engine(seed) { Content = ContentPack.Shipped };
        new PlayerGame(1, team).Show(engine);
        ServerManager.Instance.PlayerInfo.CaptainLevel = GetHonour(level);
        var stages = StageManager.Instance;
        stages.SelectWorld(stages.WorldDefinitions[worldId]);
        var world = stages.GetCurrentWorld()!;
        var zone = world.ZoneDefinitions[zoneId];
        stages.GetCurrentWorldProgress()!.CompletedZonesById[zoneId] = [ZoneMode.Normal, ZoneMode.Horde];
        stages.GetCurrentWorldProgress()!.CompletedZonesById[zoneId - 1] = [ZoneMode.Normal];
        stages.EnterZone(world, zone, null, mode, false);
        var stage = world.TileDefinitions.Single(stage => stage.Id == stageId);

        // The place decides who the boss is, and a castle has only one.
        var tile = stage.TileType == TileType.Final ? new Coordinate(zone.TilesWidth - 1, zone.TilesHeight - 1) : new(0, seed);
        stages.StartStage(GameDefinitions.GetBaseCreepLevel(world, zone, mode), stage, tile, _ => { });
        var seconds = PlayerGame.AwaitResult(LongestBattle);
        return new(GameStats.AllTimeStatistics[PlayerStatistic.TilesCompleted] > 0, seconds);
    }

    private readonly record struct Outcome(bool Won, double Seconds);
}
