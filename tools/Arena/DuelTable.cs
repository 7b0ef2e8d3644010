/*
 * Prints a table of duels by team size and hero level, where each cell averages 60 seeded games
 * played in parallel.
 */
namespace Vellumbra.Arena;

/// <summary>How long teams of like strength fight each other, and how often time runs out.</summary>
internal static class DuelTable
{
    private const int Fights = 60;

    public static void Print()
    {
        int[] levels = [5, 40, 150, 600];
        Console.WriteLine($"| heroes | {string.Join(" | ", levels.Select(level => $"level {level}"))} |\n|---|{string.Concat(levels.Select(_ => "---|"))}");
        foreach (var heroes in (int[])[1, 3, 5, 9])
        {
            Console.WriteLine($"| {heroes} | {string.Join(" | ", levels.Select(level => Describe(heroes, level)))} |");
        }
    }

    private static string Describe(int heroes, int level)
    {
        var results = Game.PlayMany(Fights, seed =>
        {
            // Both teams are raised inside the seeded game with the same level and size, so only
            // chance sets them apart.
            using var game = new Game(seed);
            return game.Fight(Training.Team(level, heroes), Training.Team(level, heroes));
        });
        // Each draw counts as 1 and any other end as 0, so 15 draws in 60 fights print as 25 %.
        return $"{results.Average(result => result.Seconds):N0} s, {results.Average(result => result.Winner == WinningPlayer.Draw ? 1 : 0):P0} draws";
    }
}
