namespace Vellumbra.Tests.LocalServer;

public class RankingTests : ServerFixture
{
    private const string League = PvpConstants.ELO_9v9_ID;

    public RankingTests() => Client.CreateNewPlayer();

    [Theory]
    [InlineData(WinningPlayer.Attacker)]
    [InlineData(WinningPlayer.Defender)]
    [InlineData(WinningPlayer.Draw)]
    public void A_league_battle_changes_just_what_was_offered(WinningPlayer winner)
    {
        var offer = Client.GetEloOpponent(League, Client.LoginId)!;
        Assert.NotEqual(Client.LoginId, offer.PlayerInfo.PlayerId);
        var expected = 1000 + winner switch { WinningPlayer.Attacker => offer.PointsForWin, WinningPlayer.Defender => offer.PointsForLose, _ => offer.PointsForDraw };
        Assert.Equal(expected, Client.SaveEloBattleRecord(Client.LoginId, offer.PlayerInfo.PlayerId, League, winner)!.Rating);

        // A second report without a new offer counts for nothing.
        Time.Ahead += TimeSpan.FromMinutes(1);
        Assert.Equal(expected, Client.SaveEloBattleRecord(Client.LoginId, offer.PlayerInfo.PlayerId, League, WinningPlayer.Attacker)!.Rating);
    }

    [Fact]
    public void A_tournament_ends_after_a_day_and_pays_once()
    {
        var table = Client.JoinTournement(Client.LoginId);
        Assert.Equal(table.PK, Client.JoinTournement(Client.LoginId).PK);
        Assert.Equal(13, table.Players!.Count);
        Answer(done => Client.SendPvpBattleResult(Client.LoginId, "AI1", table.PK!, true, 400, done));

        Time.Ahead += TimeSpan.FromHours(25);
        Client.RefreshAuthToken();
        for (var i = 0; i < 2; i++)
        {
            Assert.Single(Client.GetMailboxItems()!, mail => mail.AttachedItems!.Exists(item => item.Count == 100));
        }

        var ended = Client.GetPvpHistory(Client.LoginId)!.Single();
        Assert.Equal((table.PK, 13), (ended.TournementId, ended.TotalPlayers));
        Assert.NotEqual(table.PK, Client.JoinTournement(Client.LoginId).PK);
        Assert.True(Client.GetTournement(table.PK!, true)!.HasBeenPaidOut);
    }

    [Fact]
    public void Guilds_hold_five_and_end_with_their_last_member()
    {
        var guild = Client.CreateGuild(Client.LoginId, "The Owls", "owl")!;
        Assert.Equal(guild.GuildId, Client.CreateGuild(Client.LoginId, "The Owls", "owl")!.GuildId);
        Assert.Equal(guild.GuildId, Client.GetPlayerInfo(false)!.GuildId);
        Assert.Null(Client.JoinGuild("wolves"));

        var others = Enumerable.Range(0, 5).Select(_ =>
        {
            var other = AnotherGame();
            other.Engine.MakeCurrent();
            other.CreateNewPlayer();
            var joined = other.JoinGuild(guild.GuildId) != null;
            Engine.MakeCurrent();
            return joined;
        });
        Assert.Equal([true, true, true, true, false], others);

        Client.PlayerInfo.GuildId = guild.GuildId;
        var rest = Client.LeaveGuild()!;
        Assert.Equal((4, GuildPlayerRank.Founder), (rest.RankByMemberPlayerId!.Count, rest.RankByMemberPlayerId.Values.First()));
    }
}
