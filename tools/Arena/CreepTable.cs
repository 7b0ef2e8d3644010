/*
 * Prints tables of the share of fights won, with a row for each hero level and a column for each
 * creep level. Print calls Fight for each cell, which plays 60 seeded games in parallel, and Win
 * plays one of them through the waves of the stage. Each game has its own engine, and only the bag
 * of results is shared between threads.
 */
using System.Collections.Concurrent;

namespace Vellumbra.Arena;

/// <summary>
/// How often heroes of a level win a tile: its waves one after the other, then its boss, without being healed in between.
/// They wear nothing, as the weakest player would come.
/// </summary>
internal static class CreepTable
{
    private const int Fights = 60;
    /// <summary>
    /// A wave gains one creep for each 20 levels, up to MaxCreepsPerLevel: level 11 gives 11 / 20 +
    /// 1 = 1 creep, level 41 gives 3 and level 91 gives 5.
    /// </summary>
    private const int CreepLevelsPerCreep = 20;

    private static readonly int[] CreepLevels = [1, 11, 21, 41, 61, 91];
    private static readonly int[] HeroLevels = [1, 2, 3, 5, 10, 15, 20, 30, 40, 50, 75, 100];

    public static void Print()
    {
        foreach (var (heroes, tile) in ((int, string)[])[(1, "Meadow"), (1, "Castle"), (3, "Graveyard"), (3, "Castle")])
        {
            Console.WriteLine($"\n{heroes} hero{(heroes > 1 ? "es" : "")}, {tile}\n");
            Console.WriteLine($"| hero level | {string.Join(" | ", CreepLevels.Select(level => $"creeps {level}"))} | seconds |");
            Console.WriteLine($"|---|{string.Concat(CreepLevels.Select(_ => "---|"))}---|");
            foreach (var heroLevel in HeroLevels)
            {
                var results = CreepLevels.Select(creepLevel => Fight(heroes, heroLevel, tile, creepLevel)).ToList();
                // The seconds span the row's creep levels, from the lowest average to the highest.
                Console.WriteLine($"| {heroLevel} | {string.Join(" | ", results.Select(result => $"{result.Share:P0}"))} | {results.Min(result => result.Seconds):N0} to {results.Max(result => result.Seconds):N0} |");
            }
        }
    }

    private static (double Share, double Seconds) Fight(int heroCount, int heroLevel, string tile, int creepLevel)
    {
        // The games end in any order on several threads, so the bag must be a concurrent one;
        // averages don't depend on the order.
        var results = new ConcurrentBag<(bool Won, double Seconds)>();
        Parallel.For(0, Fights, seed =>
        {
            using var game = new Game(seed + 1);
            var stage = GameDefinitions.LoadWorldDefinitions().SelectMany(world => world.TileDefinitions).OfType<FiniteStage>().First(stage => stage.Name == tile);
            var won = Win(game, heroCount, heroLevel, stage, creepLevel);
            // Lost fights count with their time too, so a short time may mean a quick defeat.
            results.Add((won, game.Engine.Time));
        });
        return (results.Average(result => result.Won ? 1 : 0), results.Average(result => result.Seconds));
    }

    private static bool Win(Game game, int heroCount, int heroLevel, FiniteStage stage, int creepLevel)
    {
        // The first hero, and whoever came to help.
        List<JobBasedHeroModel> team = [Training.Raise(6, heroLevel, TalentLevel.Poor, HeroBackground.Farmer)];
        while (team.Count < heroCount)
        {
            team.Add(Training.Raise(RandomGenerator.Random(HeroFactory.Instance.JobDefinitions).Id, heroLevel, TalentLevel.Mediocre, RandomGenerator.Random<HeroBackground>()));
        }

        // The heroes march in once, before the loop, so the same units meet each wave and carry
        // their wounds and losses along.
        var heroes = Game.March(team, stage.UsableMaps[0]);
        var middle = WaypointManager.Instance.GetBattlefieldCentre().Y;
        for (var level = 1; level <= stage.NumberOfLevels; level++)
        {
            // The last level holds the bosses in place of a wave: with 5 levels there are four
            // waves and then the bosses, with 1 only the bosses.
            var isLast = level == stage.NumberOfLevels;
            var enemies = (isLast ? Bosses(stage, creepLevel) : Wave(stage, creepLevel))
                .Select(enemy => BattleUnit.SpawnEnemy(enemy, WaypointManager.Instance.GetTopBasePosition() - new Vector2(0, 10), middle, isLast)).ToList();
            if (!game.Beat(heroes, enemies))
            {
                return false;
            }
        }

        return true;
    }

    private static IEnumerable<UnitViewModel> Wave(FiniteStage stage, int level) =>
        RandomGenerator.GetRandomEntries(stage.UnitTable, Math.Min((level / CreepLevelsPerCreep) + 1, GameStats.Configuration.MaxCreepsPerLevel))
            .Select(id => UnitFactory.Instance.BuildScaledCreep(level, level, id, stage.UnitHealthMultiplier, stage.UnitDamageMultiplier));

    private static IEnumerable<UnitViewModel> Bosses(FiniteStage stage, int level) =>
        stage.BossTable.SelectMany(boss => UnitFactory.Instance.BuildRandomBossCreeps(level, [boss.Key], 1, 1, boss.Value));
}
