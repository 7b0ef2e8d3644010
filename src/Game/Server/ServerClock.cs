namespace Vellumbra.Server;

/// <summary>The server's clock, reckoned from this computer's.</summary>
public sealed class ServerClock(ServerRequests requests)
{
    /// <summary>What it is ahead of this computer's.</summary>
    public TimeSpan Offset { get; private set; }

    public DateTime Now => Here + Offset;

    private static DateTime Here => Engine.Current.Wall.GetUtcNow().UtcDateTime;

    /// <returns>False if the server can't be asked; the player has been told and will have to restart.</returns>
    public bool Sync()
    {
        var before = Here;
        var time = GetServerTime();
        if (time == DateTime.MinValue)
        {
            return false;
        }

        // The server looked at its clock at some moment in between. What agrees with that stays: a clock that went back by a slow
        // answer would make new records older than what they replace.
        Offset = TimeSpan.FromTicks(Math.Max((time - Here).Ticks, Math.Min(Offset.Ticks, (time - before).Ticks)));
        return true;
    }

    /// <summary>The server's clock, or the earliest of all dates when it can't be asked.</summary>
    private DateTime GetServerTime() => requests.Try<DateTime>(HttpMethod.Get, $"time", what: " time");
}
