/*
 * Holds the one script that brings a database file to the form the server stores its data in.
 * Database runs it in Connect each time it opens the file, after the soundness check and the
 * switch to the wal journal, and before any other call can use the connection. Each create is
 * skipped when its name already exists, so a new file gets all the tables while an existing one
 * keeps its rows. An error here makes Connect dispose the connection and throw.
 */
namespace Vellumbra.LocalServer.Storage;

/// <summary>
/// What the server stores. Times are ticks of universal time; records are the JSON texts that the game sent. A file of an earlier
/// version keeps its tables as they are: what is new goes into a table of its own, never into another column.
/// </summary>
internal static class Schema
{
    /// <summary>
    /// SQLite doesn't compare columns when it skips a create, so a column added to a table here
    /// would be missing in existing files, and queries naming it would fail. The synchronous
    /// setting isn't kept in the file and must be given on each connection; normal with a wal
    /// journal can lose the latest commits in a power cut, but leaves the file whole. An integer
    /// primary key gets its number from SQLite when an insert leaves it out. A second chat line
    /// with the same player and stamp is refused, as is a second prize for the same ranking and
    /// player.
    /// </summary>
    public const string Sql = """
        pragma synchronous = normal;

        create table if not exists players (
            id text primary key, name text not null unique, info text not null, power real not null, level integer not null,
            is_human integer not null, updated integer not null, muted_until integer not null default 0) without rowid;
        create index if not exists players_power on players (is_human, power);
        create table if not exists logins (player text primary key, secret blob not null) without rowid;
        create table if not exists records (player text, kind text, record blob not null, primary key (player, kind));

        create table if not exists chat (
            id integer primary key, room text not null, arrived integer not null, player text not null, stamp integer not null, line text not null,
            unique (player, stamp));
        create index if not exists chat_arrived on chat (room, arrived);
        create table if not exists chat_reports (player text, line text, report text not null, primary key (player, line)) without rowid;
        create table if not exists mail (
            id integer primary key, player text not null, mail text not null, was_read integer not null default 0,
            was_collected integer not null default 0, was_deleted integer not null default 0);
        create index if not exists mail_player on mail (player);
        create table if not exists guilds (id text primary key, name text not null, guild text not null) without rowid;
        create table if not exists guild_members (player text primary key, guild text not null, rank integer not null, joined integer not null) without rowid;
        create table if not exists code_uses (code text, player text, used integer not null, primary key (code, player)) without rowid;
        create table if not exists referrals (player text primary key, referrer text not null, is_active integer not null default 0) without rowid;

        create table if not exists elo (
            league text, player text, rating integer not null, wins integer not null default 0, losses integer not null default 0,
            created integer not null, updated integer not null, opponent text, for_win integer not null default 0,
            for_lose integer not null default 0, for_draw integer not null default 0, primary key (league, player)) without rowid;
        create index if not exists elo_rating on elo (league, rating);
        create table if not exists battles (
            id integer primary key, ranking text not null, attacker text not null, defender text not null, fought integer not null,
            winner integer not null, points integer not null, unique (ranking, attacker, fought));
        create index if not exists battles_defender on battles (ranking, defender);

        create table if not exists rankings (
            id text primary key, kind text not null, world integer not null, name text not null, starts integer not null, ends integer not null,
            is_paid integer not null default 0) without rowid;
        create table if not exists ranking_players (
            ranking text, player text, power real not null, points real not null, is_human integer not null, primary key (ranking, player)) without rowid;
        create index if not exists ranking_players_player on ranking_players (player);

        -- Who has got his prize. An earlier version paid all players of a ranking together, and said so there.
        create table if not exists prizes (ranking text, player text, primary key (ranking, player)) without rowid;

        create table if not exists log (id integer primary key, line text not null);
        """;
}
