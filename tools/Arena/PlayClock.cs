namespace Vellumbra.Arena;

/// <summary>A wall clock that goes as fast as a game is played, for the game and its server.</summary>
internal sealed class PlayClock : TimeProvider
{
    private static readonly DateTimeOffset MondayEvening = new(2030, 3, 4, 18, 0, 0, TimeSpan.Zero);

    /// <summary>The server reads it on threads of its own.</summary>
    private long ticks;

    public void Advance(double seconds) => Interlocked.Add(ref ticks, TimeSpan.FromSeconds(seconds).Ticks);

    public override DateTimeOffset GetUtcNow() => MondayEvening.AddTicks(Interlocked.Read(ref ticks));
}
