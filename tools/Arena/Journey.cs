namespace Vellumbra.Arena;

/// <summary>How long players take for what the game has to offer: an account is played from its first minute on, by the game's own rules.</summary>
internal static class Journey
{
    private const double FirstHours = 2;

    public static void Print(double hours)
    {
        var folder = Directory.CreateTempSubdirectory("vellumbra-journey").FullName;
        var clock = new PlayClock();
        Console.WriteLine("| hours of play | milestone | the player's own |\n|---|---|---|");
        Accounts.Play(folder, clock, engine =>
        {
            var player = new JourneyPlayer(engine, clock);
            player.Play(hours);
            player.Diary.PrintWaits(FirstHours);
            engine.Failures.ToList().ForEach(Console.WriteLine);
        });
        Directory.Delete(folder, recursive: true);
    }
}
