/*
 * Stores each letter as JSON in a row whose flags say whether it was read, collected or deleted.
 * Send adds rows, the two GET calls show them after Opening has run, and Mark changes the flags.
 * Deleted letters stay in the table and are only left out.
 */
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Calls;

/// <summary>The mailboxes. Rewards of every kind come this way, and each can be taken once.</summary>
internal sealed class Mail(Database database, TimeProvider clock)
{
    /// <summary>The player is about to look at his letters: what is due to him should lie among them.</summary>
    public event Action<string>? Opening;

    public void Map(Routes routes)
    {
        // Open is an argument here, so it runs before the query, and letters sent by its handlers
        // are already in this answer.
        routes.Get("mail/{player}", call => database.Rows(
            "select id, mail, was_read, was_collected from mail where player = $1 and was_deleted = 0 order by id desc",
            row =>
            {
                if (row.GetRecord<MailboxItem>(1) is not { } mail)
                {
                    return null;
                }

                (mail.PK, mail.SK) = ($"MAIL_{mail.PlayerId}", $"{row.GetInt64(0)}");
                (mail.HasRead, mail.HasCollectedItems) = (row.GetBoolean(2), row.GetBoolean(3));
                return mail;
            },
            Open(call.Own())));
        routes.Get("mail/{player}/count", call =>
            database.Number("select count(*) from mail where player = $1 and was_read = 0 and was_collected = 0 and was_deleted = 0", Open(call.Own())));
        routes.Post("mail/read", call => Mark(call, "was_read = 1", "1"));
        // The condition is tested in the update itself: a second collect matches no row and is
        // refused, so the flag is set once.
        routes.Post("mail/collect", call => Mark(call, "was_collected = 1, was_read = 1", "was_collected = 0 and was_deleted = 0"));
        routes.Post("mail/delete", call => Mark(call, "was_deleted = 1", "1"));
    }

    public void Send(string player, string? subject, string? message, List<ItemStack>? items) => database.Run(
        "insert into mail (player, mail) values ($1, $2)", player, ModelJson.Write(new MailboxItem
        {
            PlayerId = player,
            Timestamp = clock.GetUtcNow().UtcDateTime,
            Subject = subject,
            Message = message,
            AttachedItems = items ?? [],
        }));

    private string Open(string player)
    {
        Opening?.Invoke(player);
        return player;
    }

    /// <summary>
    /// SK carries the row's id, as the list gave it out. Both texts go into the SQL as they are, so
    /// pass only constants; matching the player keeps others' letters out of reach.
    /// </summary>
    private Done Mark(Call call, string change, string condition) =>
        long.TryParse(call.Read<MailboxItem>().SK, out var id)
        && database.Run($"update mail set {change} where id = $1 and player = $2 and {condition}", id, call.Player) == 1
            ? default
            : throw new Refusal("This mail is no longer there.");
}
