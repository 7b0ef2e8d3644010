/*
 * Prints the power of a team at each hero level, then a row for each dungeon with one entry per
 * rank. Share plays 16 seeded games for an entry and Win plays one through the real dungeon flow,
 * with a clock set to a day when the dungeon is open.
 */
namespace Vellumbra.Arena;

/// <summary>From which level on heroes win each rank of each dungeon more often than not. They wear nothing.</summary>
internal static class DungeonTable
{
    private const int Fights = 16;
    private const double LongestFight = 180;
    private const int LevelWhereEnemiesGrow = 50;

    private static readonly int[] HeroLevels = [5, 10, 15, 20, 30, 40, 50, 75, 100, 150, 200, 300, 400, 600, 800, 1000, 1500, 2000];

    public static void Print()
    {
        List<DungeonDefinition> dungeons;
        using (new Game(1))
        {
            dungeons = GameDefinitions.LoadDungeonDefinitions();
            foreach (var level in HeroLevels)
            {
                Console.Write($"{level}: {Training.Team(level).Sum(hero => HeroFactory.Instance.GetPowerRating(hero, SimulationManager.PLAYER_ID, false)):N0}  ");
            }
        }

        Console.WriteLine("\n\n| dungeon | each rank: the hero level that wins it, or the share won where enemies grow with the player |\n|---|---|");
        foreach (var dungeon in dungeons)
        {
            // The search goes on from the level that won the rank before and never goes back,
            // which assumes that ranks don't get easier. If rank 1 needs 20, rank 2 is first tried
            // at 20. Eight wins of 16 are enough to stop. When 1500 fails too, 2000 is printed
            // without being fought.
            var from = 0;
            Console.Write($"| {dungeon.Name} |");
            foreach (var rank in dungeon.CreepStacksByLevel.Keys)
            {
                if (dungeon.UsePowerOffsets)
                {
                    Console.Write($" {Share(dungeon, rank, LevelWhereEnemiesGrow):P0}");
                    continue;
                }

                while (from < HeroLevels.Length - 1 && Share(dungeon, rank, HeroLevels[from]) < 0.5)
                {
                    from++;
                }

                Console.Write($" {HeroLevels[from]}");
            }

            Console.WriteLine(" |");
        }
    }

    private static double Share(DungeonDefinition dungeon, int rank, int level) =>
        Game.PlayMany(Fights, seed => Win(dungeon, rank, level, seed)).Average(won => won ? 1 : 0);

    private static bool Win(DungeonDefinition dungeon, int rank, int level, int seed)
    {
        using var engine = new Engine(seed) { Content = ContentPack.Shipped, Wall = new DayOf(dungeon) };
        var game = new PlayerGame(dungeon.HonourLevelRequired, () => Training.Team(level));
        game.Show(engine);
        var progress = StageManager.Instance.GetDungeonProgress(dungeon.Id);
        progress.Rank = rank;
        StageManager.Instance.StartDungeon(dungeon.Id, rank);
        PlayerGame.AwaitResult(LongestFight);
        // A win is read from the recorded completions, so a fight without a result in the time
        // allowed counts as lost.
        return progress.CompletionCountByRank!.ContainsKey(rank);
    }

    /// <summary>A day on which the dungeon is open.</summary>
    private sealed class DayOf(DungeonDefinition dungeon) : TimeProvider
    {
        private static readonly DateTimeOffset Sunday = new(2030, 3, 3, 12, 0, 0, TimeSpan.Zero);

        /// <summary>
        /// DayOfWeek counts from Sunday as 0, so a first open day of 3 gives the Wednesday after.
        /// The list must not be empty.
        /// </summary>
        public override DateTimeOffset GetUtcNow() => Sunday.AddDays((int)dungeon.ActiveDaysOfWeek[0]);
    }
}
