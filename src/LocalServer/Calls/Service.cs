/*
 * Registers the calls for the time and the log, which need no token, and two player lists that
 * exist only while tools are allowed.
 */
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Calls;

/// <summary>The clock, the games' log, and what only those who look after the server may ask.</summary>
internal sealed class Service(Database database, Players players, TimeProvider clock, bool allowsTools)
{
    private const int LogSize = 16 << 10;
    private const int MostLines = 10_000;

    public void Map(Routes routes)
    {
        routes.Get("time", _ => clock.GetUtcNow().UtcDateTime, isOpen: true);
        routes.Put("system/sendlog", Log, LogSize, isOpen: true);
        if (allowsTools)
        {
            routes.Get("playerinfo/aiplayers", _ => players.All("is_human = 0"));
            routes.Get("system/getplayers/lastupdated/{minutes}", call => players.All("updated > $1", Before(call.Number("minutes"))));
        }
    }

    private DateTime Before(long minutes)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        // The clamp keeps the result between year 1 and now: -5 counts as 0, and a huge number
        // gives the earliest date instead of an exception.
        return now.AddMinutes(-Math.Clamp(minutes, 0, now.Ticks / TimeSpan.TicksPerMinute));
    }

    private Done Log(Call call)
    {
        database.Run("insert into log (line) values ($1)", ModelJson.Write(call.Read<LogLine>()));
        // Trims by id after each insert: once the highest is 10,005, rows up to 5 go.
        database.Run($"delete from log where id <= (select max(id) from log) - {MostLines}");
        return default;
    }
}
