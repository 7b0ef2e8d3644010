using System.Collections.Concurrent;

namespace Vellumbra.Arena;

/// <summary>From which level on heroes win each rank of each dungeon more often than not. They wear nothing.</summary>
internal static class DungeonTable
{
    private const int Fights = 16;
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
                Console.Write($"{level}: {Team(level).Sum(hero => HeroFactory.Instance.GetPowerRating(hero, SimulationManager.PLAYER_ID, false)):N0}  ");
            }
        }

        Console.WriteLine("\n\n| dungeon | each rank: the hero level that wins it, or the share won where enemies grow with the player |\n|---|---|");
        foreach (var dungeon in dungeons)
        {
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

    /// <summary>More heroes fight together the further a player has come.</summary>
    private static List<JobBasedHeroModel> Team(int level) =>
        [.. Enumerable.Range(0, Math.Min(9, 1 + (level / 15))).Select(_ => Training.Raise(RandomGenerator.Random(HeroFactory.Instance.JobDefinitions).Id, level, TalentLevel.Talented, RandomGenerator.Random<HeroBackground>()))];

    private static double Share(DungeonDefinition dungeon, int rank, int level)
    {
        var won = new ConcurrentBag<bool>();
        Parallel.For(0, Fights, seed =>
        {
            using var game = new Game(seed + 1);
            won.Add(Win(game, dungeon, rank, level));
        });
        return won.Average(one => one ? 1 : 0);
    }

    private static bool Win(Game game, DungeonDefinition dungeon, int rank, int level)
    {
        var heroes = Game.March(Team(level), dungeon.MapName);
        var middle = WaypointManager.Instance.GetBattlefieldCentre();
        var power = FormationManager.Instance.GetFormationHeroes(SimulationManager.PLAYER_ID).Values.Sum(hero => hero.PowerRating);
        var stacks = dungeon.CreepStacksByLevel[rank];
        var scale = dungeon.UsePowerOffsets ? power * dungeon.DungeonLevelPowerOffetsByRank[rank] / stacks.Max(stack => stack.DesiredCreepPower) : 1;
        var enemies = new List<BattleUnit>();
        foreach (var stack in stacks)
        {
            var creepLevel = GameDefinitions.GetCreepLevelForPower(stack.CreepId, stack.DesiredCreepPower * scale, 1, 1, 1);
            for (var i = 0; i < stack.Count; i++)
            {
                enemies.Add(BattleUnit.SpawnEnemy(UnitFactory.Instance.BuildScaledCreep(creepLevel, creepLevel, stack.CreepId, stack.HealthMultiplier, stack.DamageMultiplier), middle, middle.Y, true));
            }
        }

        return game.Beat(heroes, enemies);
    }
}
