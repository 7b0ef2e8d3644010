/*
 * Keeps the chat rooms in the database and maps the routes that read, write and report lines.
 * Reading goes by the time a line arrived at the server, while a line's own key is built from the
 * timestamp it was sent with and its author. Report takes that key apart again to find whom the
 * report is about, so Say and Report must agree on its form.
 */
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Calls;

/// <summary>The chat rooms: what is said, who may speak, and what players report.</summary>
internal sealed class Chat(Database database, Players players, TimeProvider clock)
{
    private const int LongestMessage = 500;
    private const int MostLines = 200;

    /// <summary>Lines that arrived shortly before are given again: the games' clocks differ, and they drop doubles.</summary>
    private static readonly TimeSpan Overlap = TimeSpan.FromSeconds(5);

    public void Map(Routes routes)
    {
        // The inner query takes the newest lines and the outer one turns them back to oldest
        // first. When more than 200 are waiting, the older ones are left out.
        routes.Get("chat/room/{room}/since/{ticks}", call => database.Rows(
            $"select line from (select id, line from chat where room = $1 and arrived > $2 order by id desc limit {MostLines}) order by id",
            row => row.GetRecord<ChatMessageLine>(0),
            call.Id("room"), call.Number("ticks") - Overlap.Ticks));
        // The caller's own lines don't count as unread.
        routes.Get("chat/room/{room}/count/{ticks}", call =>
            database.Number("select count(*) from chat where room = $1 and arrived > $2 and player <> $3", call.Id("room"), call.Number("ticks"), call.Player));
        routes.Put("chat/room/{room}", call => Say(call, call.Read<ChatMessageLine>()));
        routes.Post("chat/report", Report);
    }

    private ChatMessageLine Say(Call call, ChatMessageLine line)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        var author = players.Find(call.Player) ?? throw new Refusal();
        if (database.Number("select muted_until from players where id = $1", call.Player) > now.Ticks)
        {
            throw new Refusal("You can't write here at the moment.", 403);
        }

        var message = (line.Message ?? "").Trim();
        // Measured after trimming, so a message of blanks counts as empty; 500 characters pass and
        // 501 are refused.
        if (message.Length is 0 or > LongestMessage)
        {
            throw new Refusal(message.Length == 0 ? "There is no message to send." : "The message is too long.");
        }

        // Room, author and name are set from the route and the player's record, whatever the
        // caller sent in these fields. The timestamp stays as sent.
        line.ChatRoomId = call.Id("room");
        line.PlayerId = author.PlayerId;
        line.PlayerName = author.Name;
        line.Message = message;
        line.PK = $"CHAT_{line.ChatRoomId}";
        line.SK = $"{line.Timestamp.Ticks}_{line.PlayerId}";
        database.Run(
            "insert or ignore into chat (room, arrived, player, stamp, line) values ($1, $2, $3, $4, $5)",
            line.ChatRoomId, now, line.PlayerId, line.Timestamp, ModelJson.Write(line));
        return line;
    }

    private Done Report(Call call)
    {
        var report = call.Read<ReportedChatMessage>();
        report.ReportingPlayerId = call.Player;
        // Splits at the first underscore only, so an author's id may contain more of them. The
        // reported player comes from the stored line; a key without an underscore names nobody.
        report.ReportedPlayerId = report.MessageSK?.Split('_', 2) is [var stamp, var author]
            ? database.Row("select player from chat where player = $1 and stamp = $2", row => row.GetString(0), author, stamp)
            : null;
        report.Timestamp = clock.GetUtcNow().UtcDateTime;
        database.Run("insert or ignore into chat_reports (player, line, report) values ($1, $2, $3)", call.Player, report.MessageSK ?? "", ModelJson.Write(report));
        return default;
    }
}
