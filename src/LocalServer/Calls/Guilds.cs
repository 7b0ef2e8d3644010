/*
 * Lists, founds and fills guilds on call, and puts in those of the content at seeding. A guild's
 * name, flag and settings lie as JSON in guilds, its members in guild_members. So Store writes a
 * guild without its members, Enter adds them one by one, and WithMembers puts list and status back
 * before an answer goes out. Enter and Leave also note the change in the player's own info.
 */
using Microsoft.Data.Sqlite;
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;
using Vellumbra.Rules;

namespace Vellumbra.LocalServer.Calls;

/// <summary>Small groups of players. A guild without members is gone.</summary>
internal sealed class Guilds(Database database, Players players, ServerContent content, TimeProvider clock)
{
    private const int LongestFlagName = 64;

    public void Map(Routes routes)
    {
        routes.Get("guild", _ => database.Rows("select * from guilds order by name collate nocase", Read).ConvertAll(WithMembers));
        routes.Get("guild/{guild}", call => Find(call.Id("guild")) ?? throw new Refusal());
        routes.Put("guild/create/{player}", call => Create(call.Own(), call.Read<GuildInformation>()));
        routes.Put("guild/{guild}/member/{player}/join", call => Join(Find(call.Id("guild")) ?? throw new Refusal(), call.Own()));
        routes.Put("guild/{guild}/member/{player}/leave", call => Leave(Find(call.Id("guild")) ?? throw new Refusal(), call.Own()));
    }

    public void Seed()
    {
        // The filter is lazy, so Find runs as each guild's turn comes: an id that is already
        // stored, even by this loop, is skipped with its members.
        foreach (var guild in (content.Tables.Guilds ?? []).Where(guild => Find(guild.GuildId) == null))
        {
            // Taken out first, because Store sets the list on this same object to null.
            var members = guild.RankByMemberPlayerId ?? [];
            Store(guild);
            foreach (var (member, rank) in members)
            {
                Enter(guild.GuildId, member, rank);
            }
        }
    }

    /// <summary>One that can't be read loses its flag, not its members.</summary>
    private static GuildInformation Read(SqliteDataReader row) => row.GetRecord<GuildInformation>(2) ?? new GuildInformation
    {
        GuildId = row.GetString(0),
        GuildName = row.GetString(1),
        GuildSettings = new GuildSettings { ShouldAutoAccept = true },
    };

    private GuildInformation Create(string player, GuildInformation wish)
    {
        if (GuildOf(player) is { } own)
        {
            // Asking again for the same name gets the guild that is already there; a founder or
            // member who wants another name is refused.
            return own.GuildName == wish.GuildName ? own : throw new Refusal();
        }

        // A missing flag name fails here like one of 65 characters, while 64 still pass. Names
        // that differ only in the case of ASCII letters count as taken.
        if (!Names.OfGuild.IsMatch(wish.GuildName ?? "") || wish.GuildFlagSpriteName is not { Length: <= LongestFlagName } || content.IsBadWord(wish.GuildName!)
            || database.Number("select count(*) from guilds where name = $1 collate nocase", wish.GuildName) > 0)
        {
            throw new Refusal();
        }

        var guild = new GuildInformation
        {
            GuildId = Guid.NewGuid().ToString("N"),
            GuildName = wish.GuildName!,
            GuildFlagSpriteName = wish.GuildFlagSpriteName,
            CreationTime = clock.GetUtcNow().UtcDateTime,
            GuildSettings = new GuildSettings { ShouldAutoAccept = true },
        };
        Store(guild);
        Enter(guild.GuildId, player, GuildPlayerRank.Founder);
        return WithMembers(guild);
    }

    private GuildInformation Join(GuildInformation guild, string player)
    {
        // Comes before the other checks, or a member of a full guild would be refused when he
        // joins again.
        if (guild.RankByMemberPlayerId!.ContainsKey(player))
        {
            return guild;
        }

        // Power equal to the minimum is enough. Who is in another guild has to leave that first.
        if (guild.RankByMemberPlayerId.Count >= GuildInformation.MostMembers || guild.GuildSettings!.IsInvitationOnly || GuildOf(player) != null
            || players.Find(player) is not { } applicant || applicant.Power < guild.GuildSettings.MinimumPower)
        {
            throw new Refusal();
        }

        Enter(guild.GuildId, player, GuildPlayerRank.Member);
        return WithMembers(guild);
    }

    /// <summary>When the founder goes, the oldest member takes his place.</summary>
    private GuildInformation Leave(GuildInformation guild, string player)
    {
        // If he is no member, no row goes and nothing else is touched.
        if (database.Run("delete from guild_members where player = $1 and guild = $2", player, guild.GuildId) > 0)
        {
            players.Change(player, one => one.GuildId = null);
            // Runs after each departure, whoever left. The lowest rank number comes first, and the
            // time of joining decides only between equals: of ranks 2, 1 and 1, the earlier 1
            // becomes 0.
            database.Run(
                "update guild_members set rank = 0 where player = (select player from guild_members where guild = $1 order by rank, joined limit 1)", guild.GuildId);
            database.Run("delete from guilds where id = $1 and not exists (select 1 from guild_members where guild = $1)", guild.GuildId);
        }

        // When the last member has left, the guild's row is gone, but the answer still describes
        // it, with an empty list.
        return WithMembers(guild);
    }

    private GuildInformation? GuildOf(string player) => players.GuildOf(player) is { } id ? Find(id) : null;

    private GuildInformation? Find(string id) =>
        database.Row("select * from guilds where id = $1", Read, id) is { } guild ? WithMembers(guild) : null;

    private GuildInformation WithMembers(GuildInformation guild)
    {
        guild.RankByMemberPlayerId = database.Rows(
            "select player, rank from guild_members where guild = $1 order by rank, joined",
            row => (Player: row.GetString(0), Rank: (GuildPlayerRank)row.GetInt32(1)), guild.GuildId).ToDictionary(member => member.Player, member => member.Rank);
        // Full is asked first, so a full guild that is also by invitation shows as Full.
        guild.GuildListStatus = guild.RankByMemberPlayerId.Count >= GuildInformation.MostMembers ? GuildListStatus.Full
            : guild.GuildSettings!.IsInvitationOnly ? GuildListStatus.Closed : GuildListStatus.Accepting;
        return guild;
    }

    private void Store(GuildInformation guild)
    {
        (guild.PK, guild.SK) = ("GUILD", guild.GuildId);
        // Join and WithMembers use the settings without a check for null, so none may be stored
        // without them.
        guild.GuildSettings ??= new GuildSettings();
        guild.RankByMemberPlayerId = null;
        database.Run("insert into guilds (id, name, guild) values ($1, $2, $3)", guild.GuildId, guild.GuildName, ModelJson.Write(guild));
    }

    private void Enter(string guild, string player, GuildPlayerRank rank)
    {
        database.Run("insert or ignore into guild_members (player, guild, rank, joined) values ($1, $2, $3, $4)", player, guild, (int)rank, clock.GetUtcNow().UtcDateTime);
        players.Change(player, one => one.GuildId = guild);
    }
}
