/*
 * Shows the top players of three leaderboards, with the player's own rank beside them. Show first
 * picks the boards of the day, then opens the power board; the tabs come in through ShowBoard,
 * which looks up the type in the boards array. ShowLeaderboard clears the list and asks the server
 * for the ranking and its players, and ShowPlayers draws the answer.
 */
namespace Vellumbra.Pvp;

/// <summary>The best players of all: by power, and in two other things that change every day.</summary>
public sealed class HallOfFamePopup : Popup<HallOfFamePopup>
{
    private const int Top = 10;

    /// <summary>Some would always show the same players, others what players have paid for.</summary>
    private static readonly LeaderboardType[] NeverOfTheDay =
    [
        LeaderboardType.Power, LeaderboardType.TournamentWins, LeaderboardType.ItemsPurchased, LeaderboardType.AdsViewed,
        LeaderboardType.TotalGoldEarned, LeaderboardType.TotalGemsEarned, LeaderboardType.MaxEverCharacterLevel, LeaderboardType.MaxHeroReincarnation,
    ];

    /// <summary>
    /// One for each tab. The first stays Power; PickRandomLeaderboards overwrites the other two, so
    /// it must run before ShowBoard reads them.
    /// </summary>
    private readonly LeaderboardType[] boards = [LeaderboardType.Power, LeaderboardType.Power, LeaderboardType.Power];

    public Label TitleText { get; set; }

    public Toggle PowerTab { get; set; }

    public ScrollView ScrollView { get; set; }

    public Grid Grid { get; set; }

    public Template LineItemPrefab { get; set; }

    public Label EmptyLabel { get; set; }

    public Label YourRankLabel { get; set; }

    public Label TotalRanks { get; set; }

    public Label RandomButton1Label { get; set; }

    public Label RandomButton2Label { get; set; }

    public void Show()
    {
        Open();
        PickRandomLeaderboards();
        // Set without notice, because the next line loads the board itself; a notice could load it
        // a second time.
        PowerTab.Set(on: true, notify: false);
        ShowBoard(0, isChosen: true);
    }

    /// <summary>
    /// Does nothing for a tab that is being left, so a change of tabs loads just the new board. The
    /// board must be 0, 1 or 2.
    /// </summary>
    public void ShowBoard(int board, bool isChosen)
    {
        if (isChosen)
        {
            ShowLeaderboard(boards[board]);
        }
    }

    internal void ShowPlayers(LeaderboardResult result, List<PlayerInfo> players)
    {
        // Ranks count from 1; anything lower means that the player has none.
        YourRankLabel.Text = result.PlayerRank < 1 ? "N/A" : $"{result.PlayerRank:N0}";
        TotalRanks.Text = $"of {result.TotalPlayers:N0}";
        // The join keeps the ranking's order and drops entries without a known player. Places are
        // counted after it, over the rows that are left.
        var known = (result.Leaderboard ?? []).Join(players, item => item.PlayerId, player => player.PlayerId, (item, player) => (Player: player, item.Value));
        Grid.Fill(known.Index(), LineItemPrefab, (LineItemSummaryScript row, (int Index, (PlayerInfo Player, double Value) Item) one) =>
            row.SetLeader(one.Item.Player, one.Index + 1, "VALUE", one.Item.Value));
        EmptyLabel.Object.Active = Grid.Count == 0;
    }

    private static string GetLeaderboardName(LeaderboardType type) => type switch
    {
        LeaderboardType.ReincarnationCount => "Breakthrough Count",
        LeaderboardType.MaxHeroReincarnation => "Max Hero Breakthrough",
        _ => UiUtils.SplitCamelCase($"{type}"),
    };

    /// <summary>The same for everybody until midnight.</summary>
    private void PickRandomLeaderboards()
    {
        // The seed is the number of whole days up to the server's date, so it is equal at 00:01
        // and 23:59 and one higher the next day. Server time keeps a device's own clock out of it.
        var chance = new Chance((int)(ServerManager.Instance.GetServerNow().Date.Ticks / TimeSpan.TicksPerDay));
        List<LeaderboardType> types = [.. Enum.GetValues<LeaderboardType>().Except(NeverOfTheDay)];
        boards[1] = chance.Pick(types);
        // Taken out so that the second pick can't repeat the first; at least two types must
        // therefore remain outside NeverOfTheDay.
        types.Remove(boards[1]);
        boards[2] = chance.Pick(types);
        (RandomButton1Label.Text, RandomButton2Label.Text) = (GetLeaderboardName(boards[1]), GetLeaderboardName(boards[2]));
    }

    private void ShowLeaderboard(LeaderboardType type)
    {
        TitleText.Text = UiUtils.SplitCamelCase($"{type}").ToUpperInvariant();
        (YourRankLabel.Text, TotalRanks.Text) = ("N/A", "");
        Grid.Clear();
        ScrollView.ResetPosition();
        EmptyLabel.Object.Active = false;
        var (server, player) = (ServerManager.Instance, ServerManager.GetPlayerId());
        AskToShow(
            () =>
            {
                // Without an answer, an empty result leads to the empty label instead of a
                // failure.
                var result = server.GetLeaderboard(player, type, Top) ?? new();
                return (Result: result, Players: server.GetPlayerInfo([.. (result.Leaderboard ?? []).Select(item => item.PlayerId)]));
            },
            answer => ShowPlayers(answer.Result, answer.Players),
            "Loading...");
    }
}
