/*
 * Plays the endless struggle for 20 minutes of engine time with each pair of captain and hero
 * level, and prints a Markdown row for each. Every row has an engine of its own, and its figures
 * come from comparing the field before and after each short run.
 */
namespace Vellumbra.Arena;

/// <summary>How the endless struggle goes for players who have come so far.</summary>
internal static class StruggleTable
{
    private const double Minutes = 20;

    public static void Print()
    {
        Console.WriteLine("| captain level | hero level | heroes | enemies beaten a minute | minutes until all have fallen |\n|---|---|---|---|---|");
        foreach (var (captain, level) in ((int, int)[])[(1, 1), (1, 5), (4, 15), (8, 40), (16, 120), (32, 400), (49, 800)])
        {
            using var engine = new Engine(1) { Content = ContentPack.Shipped };
            var count = GameDefinitions.GetFormationSlotCount(captain);
            new PlayerGame(captain, () => Training.Team(level, count)).Show(engine);
            var (falls, kills, before) = (0, 0, 0);
            var wasDown = false;
            while (engine.Time < Minutes * 60)
            {
                engine.Run(1);
                var struggle = QuorrelLevelManager.Instance;
                var alive = struggle.Enemies.Count(enemy => !enemy.IsDead);
                // Only a drop counts: from 5 alive to 3 adds 2, from 3 to 6 adds nothing.
                kills += Math.Max(0, before - alive);
                before = alive;
                // A fall counts once, when the team goes down, however many samples it stays down.
                var isDown = struggle.PlayerHeroes.Count > 0 && struggle.AreAllPlayerHeroesDead();
                falls += isDown && !wasDown ? 1 : 0;
                wasDown = isDown;
            }

            Console.WriteLine($"| {captain} | {level} | {count} | {kills / Minutes:N1} | {(falls == 0 ? $"over {Minutes}" : $"{Minutes / falls:N1}")} |");
        }
    }
}
