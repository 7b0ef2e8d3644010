/*
 * Fills the PvP screens with made-up data, so that they can be shown without a server.
 * SampleLeague supplies the time, the players and the league table, and each sample class gives
 * ScreenSample a routine for one screen. Most routines open the screen, drop the questions it has
 * asked, and then call the internal method that normally takes the server's answer. That order
 * matters: a question still pending could replace the sample data later. The two reward samples at
 * the end need no more than a Show call.
 */
namespace Vellumbra.Pvp;

/// <summary>What the screens of this area show without a server: a league of players with the sample's heroes for figures.</summary>
internal static class SampleLeague
{
    /// <summary>
    /// The order is the ranking, and Player puts the player's own id and name in the third place.
    /// Several samples rely on there being ten entries.
    /// </summary>
    private static readonly string[] Names =
        ["Caelwen", "MAXIMILIANTHEMAGNIFICENT", "", "Dunborn", "Brynayne", "Cordric", "Arvala", "Maren", "Osric", "Tamsin"];

    public static DateTime Now => ServerManager.Instance.GetServerNow();

    /// <summary>Ten players, the sample's own in the third place.</summary>
    public static List<PlayerInfo> Players => [.. Names.Select(Player)];

    /// <summary>
    /// Built anew at each read, with times relative to Now. The league lasts 16.8 + 7.2 = 24 hours,
    /// so its time bar stands at 7.2 / 24 = 0.3. Points fall by 230 a place, from 2840 for the
    /// first to 770 for the tenth, and the player's own entry has 2380.
    /// </summary>
    public static TimeBasedTournement Table => new()
    {
        PK = "league",
        Name = "Silver Challenger League",
        StartDateTime = Now.AddHours(-16.8),
        EndDateTime = Now.AddHours(7.2),
        LootTable = new()
        {
            RankToItemStack = new()
            {
                [1] = [new(ItemHelper.GEMS_ITEM_ID, 400), new(ItemHelper.TRANSMOG_ITEM_ID, 120), new(ItemHelper.SCROLL_ITEM_ID, 1), new(ItemHelper.DUNGEON_TOKEN_ITEM_ID, 25)],
                [2] = [new(ItemHelper.GEMS_ITEM_ID, 300)],
                [3] = [new(ItemHelper.GEMS_ITEM_ID, 240)],
                [11] = [new(ItemHelper.SCROLL_ITEM_ID, 3)],
                [1001] = [],
            },
        },
        Players = [.. Players.Select((player, i) => new RankingTablePlayer(player.PlayerId, "league") { Power = player.Power, Points = 2840 - (230 * i) })],
    };

    /// <summary>Opens the page of the fights at this part, as if the server never answered.</summary>
    public static void Open(SceneObject part)
    {
        MenuButtonPanelScript.Instance.PvpButton.Value = true;
        PvPMenuPanelScript.Instance.Show(part);
        SampleGame.DropQuestions(PvPMenuPanelScript.Instance);
    }

    private static PlayerInfo Player(string name, int i)
    {
        var own = ServerManager.Instance.PlayerInfo;
        // Heroes are used again in turn when there are fewer than ten: with four of them, index 5
        // gets hero 1. At least one is needed, as a count of zero cannot divide.
        var hero = HeroManager.Instance.Heroes[i % HeroManager.Instance.Heroes.Count];
        // The figures fall with the index i, so that the order holds in each column. The first has
        // 1024 wins of 2022 games, shown as 998 losses. For the player's own entry, DescribeFights
        // reads GameStats instead of these statistics.
        return new()
        {
            PlayerId = name == "" ? own.PlayerId : name,
            Name = name == "" ? own.Name : name,
            Power = 9_870_000 / (i + 1.5),
            CaptainLevel = 44 - i,
            AvatarBodyParts = hero.BodyParts,
            AvatarEquipment = CharacterAppearanceBuilder.ApplyEquippedItems(hero.ActiveJob.Job.DefaultEquipment, hero.EquippedItems, apply: true),
            AllTimeStatistics = new() { [PlayerStatistic.PvpGamesPlayed] = 2022, [PlayerStatistic.PvpGamesWon] = 1024 - (90 * i) },
            TotalTournementWins = 20 - i,
        };
    }
}

internal sealed class PvPMenuSample() : ScreenSample<PvPMenuPanelScript>(screen =>
{
    SampleLeague.Open(screen.ButtonPanel);
    screen.ShowStandings(SampleLeague.Table, new Dictionary<PvPMode, double> { [PvPMode.ELO_5v5] = 1208 }, new Dictionary<PvPMode, int> { [PvPMode.ELO_5v5] = 1345 });
});

internal sealed class DailyLeagueSample() : ScreenSample<PvPSummaryPanelScript>(screen =>
{
    SampleLeague.Open(screen.Object);
    /// <summary>
    /// Open drops what the menu panel has asked. The league screen asks its own question in
    /// Refresh, which needs this second call.
    /// </summary>
    SampleGame.DropQuestions(screen);
    screen.ShowLeague(SampleLeague.Table);
});

internal sealed class OpponentsSample() : ScreenSample<OpponentSelectionPanelScript>(screen =>
{
    SampleLeague.Open(screen.Object);
    screen.SetWithRelativePower(SampleLeague.Table, 7);
    SampleGame.DropQuestions(screen);
    screen.ReloadOpponents([.. SampleLeague.Players.Take(3)]);
});

internal sealed class LeagueRankingSample() : ScreenSample<RankPanelScript>(screen =>
{
    SampleLeague.Open(screen.Object);
    screen.Set(SampleLeague.Table, 3);
    /// <summary>
    /// Set has just asked for the top ten through Load, so the questions can be dropped only after
    /// it.
    /// </summary>
    SampleGame.DropQuestions(screen);
    screen.ReloadOpponents(SampleLeague.Players);
});

internal sealed class RankedLeagueSample() : ScreenSample<RankedPvPScript>(screen =>
{
    /// <summary>
    /// Chosen before the screen opens, because Enabled reads the league of the current mode when it
    /// asks for the ranking.
    /// </summary>
    screen.SetMode(PvPMode.ELO_5v5);
    SampleLeague.Open(screen.Object);
    SampleGame.DropQuestions(screen);
    var players = SampleLeague.Players;
    screen.ShowStanding(new() { Rating = 1345 }, 1208);
    /// <summary>
    /// The fifth record has no fights at all, which makes ReloadRankings show a dash in place of a
    /// win rate.
    /// </summary>
    var records = players.Select((player, i) => new ELORecord { PlayerId = player.PlayerId, Rating = 1352 - (3 * i), Wins = i == 4 ? 0 : 1024 + i, Losses = i == 4 ? 0 : 998 });
    /// <summary>
    /// The page starts at rank 1206, so the player's own entry, at index 2, gets 1208, the same
    /// rank that ShowStanding was given.
    /// </summary>
    screen.ReloadRankings(new(new() { PageStartRank = 1206, PageNumber = 60, Records = [.. records] }, players));
});

internal sealed class AttacksSample() : ScreenSample<BattleRecordHistoryPopupScript>(screen =>
{
    screen.Show("league", "sample");
    SampleGame.DropQuestions(screen);
    var players = SampleLeague.Players;
    /// <summary>
    /// The battles lie 9 hours apart, from now back to 81 hours ago. The winner runs through the
    /// values 1, 2, 0 and round again, so each outcome appears.
    /// </summary>
    screen.LoadHistory(
        [.. players.Select((player, i) => new BattleRecord
        {
            AttackingPlayerId = player.PlayerId,
            CreationTime = SampleLeague.Now.AddHours(-9 * i),
            WinningPlayer = (WinningPlayer)((i + 1) % 3),
        })],
        players);
});

internal sealed class PastLeaguesSample() : ScreenSample<PvpHistoryPopupScript>(screen =>
{
    screen.Show();
    SampleGame.DropQuestions(screen);
    var players = SampleLeague.Players;
    /// <summary>
    /// LeagueStarRequirements must have at least ten keys for ElementAt to succeed. The first
    /// league has rank 0, which the popup shows as N/A. The leagues ended 9, 34, 59 hours ago and
    /// so on, so they are already in the order that ShowLeagues sorts by.
    /// </summary>
    screen.ShowLeagues(
        [.. players.Select((player, i) => new PvpHistory
        {
            Name = PvpConstants.LeagueStarRequirements.Keys.ElementAt(i),
            PlayerRank = i,
            TopTenPlayerIds = [player.PlayerId],
            EndDateTime = SampleLeague.Now.AddHours(-9 - (25 * i)),
        })],
        players);
});

internal sealed class HallOfFameSample() : ScreenSample<HallOfFamePopup>(screen =>
{
    screen.Show();
    SampleGame.DropQuestions(screen);
    var players = SampleLeague.Players;
    /// <summary>
    /// Power serves as the value, so the list falls from first to last. The player's own entry is
    /// third, matching the PlayerRank given below.
    /// </summary>
    List<LeaderboardResultItem> best = [.. players.Select(player => new LeaderboardResultItem(player.PlayerId) { Value = player.Power })];
    screen.ShowPlayers(new() { PlayerRank = 3, TotalPlayers = 1204, Leaderboard = best }, players);
});

internal sealed class RankingRewardsSample() : ScreenSample<RankingTableRewardPopup>(screen => screen.Show(SampleLeague.Table));

internal sealed class RatingRewardsSample() : ScreenSample<EloLootListPopup>(screen => screen.Show(PvPMode.ELO_5v5));
