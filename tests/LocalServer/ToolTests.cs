/*
 * Tests the tools with which a game fills and maintains its server: making players, recalculating
 * their power and simulating leagues. The constructor moves the client from the fixture's first
 * server to one that allows tools, then logs in and initialises the managers, as the tools work
 * through them. Much of the work reaches the server later than the call, so the tests ask again in
 * Until until the result is there.
 */
namespace Vellumbra.Tests.LocalServer;

/// <summary>Players that the game makes for its server.</summary>
public class ToolTests : ServerFixture
{
    public ToolTests()
    {
        new SceneObject("Interface").Add<ManagersInitializer>();
        ManagersInitializer.AddManagers(Client.Object);
        ServerManager.LoadConfiguration();
        // The first server runs on until Dispose; the client has to be sent to the new one by
        // SetBaseUrl before it logs in.
        Server = StartServer("tools", tools: true);
        Client.SetBaseUrl(Server.Url);
        LogIn();
        // Told is given as the message, so a failure shows what the player would have read.
        Assert.True(Client.Initialize(isAway: false), Told);
    }

    [Fact]
    public void A_made_player_is_a_full_opponent_and_can_be_made_anew()
    {
        ManagersInitializer.Instance.AddGeneratedPlayers("1");
        Assert.Equal("Adding player 1/1", Told);
        // The progress dialog closes when the work is done, and the time scale must then be above
        // 0 again.
        Until(() => Told == "");
        Assert.True(Engine.TimeScale > 0);
        PlayerInfo? made = null;
        // The rivals written by hand have ids beginning with AI, so the first other one is the
        // player just made.
        Until(() => (made = Client.ExecuteRequest<List<PlayerInfo>>(HttpMethod.Get, $"playerinfo/aiplayers")!.Find(player => !player.PlayerId.StartsWith("AI"))) != null);
        // The player may be listed before his loot and heroes have arrived, so both are awaited
        // before they are examined.
        Until(() => Client.GetLootData(made!.PlayerId, localOnly: false, refresh: true) != null && Client.GetHeroData(made.PlayerId, localOnly: false) != null);
        Assert.InRange(made!.CaptainLevel, 32, 49);
        Assert.True(made.Power > 0);
        Assert.Equal((9, 5), (made.HeroFormations![FormationKey.CLASSIC_PVP_DEFENCE].HeroIdByPosition.Count, made.HeroFormations[FormationKey.ELO_5V5_PVP_DEFENCE].HeroIdByPosition.Count));
        Assert.NotNull(made.AvatarEquipment);
        var items = Client.GetLootData(made.PlayerId, localOnly: false, refresh: true)!.Items;
        Assert.Equal(items.Count, items.Select(item => item.Id).Distinct().Count());
        Assert.True(Client.GetEloRecord(PvpConstants.ELO_5v5_ID, made.PlayerId)!.Rating > 0);

        var name = made.Name;
        foreach (var routine in (IEnumerator<Wait>[])[Client.RecalculateAIPlayersStats(), Client.RecalculatePlayersPower()])
        {
            var recalculating = Client.StartRoutine("power", routine);
            Until(() => !recalculating.IsRunning);
            // The stored power has to equal the sum over the heroes in his formation. It is asked
            // for repeatedly, as the saving may end after the routine.
            Until(() => Client.GetPlayerInfo(made.PlayerId, localOnly: false)!.Power == FormationManager.Instance.GetFormationHeroes(made.PlayerId).Values.Sum(hero => hero.PowerRating));
        }

        Assert.Contains(Engine.Log.Lines, line => line.Text.StartsWith("Completed "));
        Assert.Equal(name, Client.GetPlayerInfo(made.PlayerId, localOnly: false)!.Name);
    }

    /// <summary>Some of them seem to have played this minute, on other days others.</summary>
    [Fact]
    public void A_player_of_the_computer_can_always_be_changed()
    {
        // Moves on by whole days until AI1 seems to have played within the last minute, the case
        // in which a change could be refused as out of date.
        while (Client.GetServerNow() - Rival().LastUpdated > TimeSpan.FromMinutes(1))
        {
            Time.Ahead += TimeSpan.FromDays(1);
        }

        var changed = Rival();
        changed.Power = 12345;
        Client.SavePlayerInfo(changed, localOnly: false, forceSyncFromServer: false);
        // Rival asks the server anew, so this proves that the change was stored there and not just
        // in the object at hand.
        Until(() => Rival().Power == 12345);

        PlayerInfo Rival() => Client.GetPlayerInfo("AI1", localOnly: false)!;
    }

    [Fact]
    public void Simulated_leagues_end_where_nobody_has_a_formation()
    {
        new SceneObject("Simulation").Add<SimulationManager>().SimulateRandomELOBattles(PvPMode.ELO_9v9);
        // The log line shows that the simulation ended for want of fighters, so the count of 0 is
        // not merely read too early.
        Until(() => Engine.Log.Lines.Any(line => line.Text == "The server names no two players who could fight."));
        Assert.Equal(0, SimulationManager.Instance.SimulationCount);
    }

    [Fact]
    public void A_simulated_league_gives_points_to_everyone_but_the_player()
    {
        var league = Client.JoinTournement(Client.LoginId);

        // Whom the computer plays shows half of his points after half of the day.
        Time.Ahead = TimeSpan.FromHours(12);
        // Counted after the clock was moved, so that points which come with the time of day are
        // not taken for simulated ones.
        var before = Players().Sum(player => player.Points);
        SimulationManager.SimulateLeague(league, 10);
        Until(() => Players().Sum(player => player.Points) > before + 900);
        // The player is in the league too, but a simulation must not play for him.
        Assert.Equal(0, Players().Single(player => player.PlayerId == Client.LoginId).Points);

        List<RankingTablePlayer> Players() => Client.GetTournement(league.PK!, refresh: true)!.Players!;
    }
}
