using Vellumbra.LocalServer;

namespace Vellumbra.Arena;

/// <summary>Real games with a server of their own, played without a window.</summary>
internal static class Accounts
{
    private const int StepsPerMinute = 3600;

    /// <summary>Makes a saved game of a player who has come so far; the game opens it with <c>--data</c>.</summary>
    public static void Write(int honour, string folder) => Play(folder, TimeProvider.System, _ => Veteran.Grow(honour));

    /// <summary>Lets the monkey loose, and tells what broke.</summary>
    public static void Torment(int honour, int seed, int minutes)
    {
        var folder = Directory.CreateTempSubdirectory("vellumbra-monkey").FullName;
        Play(folder, TimeProvider.System, engine =>
        {
            Veteran.Grow(honour);
            using var scope = engine.GameChance.Seeded(seed);
            engine.IsShown = true;
            engine.Scene.Roots[0].Add<TestMonkey>();
            var pressed = new SortedDictionary<string, int>();
            engine.Canvas.Pressed += control => pressed[control.Object.Name] = pressed.GetValueOrDefault(control.Object.Name) + 1;
            for (var minute = 1; minute <= minutes; minute++)
            {
                // By steps, since time may stand still behind a message.
                for (var step = 0; step < StepsPerMinute; step++)
                {
                    engine.Step();
                }

                Console.WriteLine($"honour {honour}, seed {seed}, minute {minute}: {engine.Failures.Count} errors, {GC.GetTotalMemory(true) >> 20} MB");
            }

            Console.WriteLine($"Pressed: {string.Join(", ", pressed.Select(one => $"{one.Key} {one.Value}"))}");
            engine.Failures.ToList().ForEach(Console.WriteLine);
        });
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Begins the game of the player whose folder it is, or of a new one.</summary>
    public static void Play(string folder, TimeProvider clock, Action<Engine> play)
    {
        Directory.CreateDirectory(folder);
        using var server = GameServer.Start(new ServerOptions
        {
            DataFolder = folder,
            Content = ServerContent.OfPack(),
            Clock = clock,
        });
        using var game = new GameHost(ContentPack.Shipped, folder, Task.FromResult(server.Url));
        game.Engine.Wall = clock;
        game.Begin();
        while (!ManagersInitializer.IsGameReady)
        {
            game.Engine.Step();
            Thread.Sleep(1);
            if (game.Engine.Failures is [var failure, ..])
            {
                throw new InvalidOperationException("The game can't begin.", failure);
            }
        }

        play(game.Engine);
    }
}
