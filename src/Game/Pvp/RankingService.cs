namespace Vellumbra.Pvp;

/// <summary>
/// What all that concerns rankings has in common. Ratings, points and places are the server's; what asks it says so, and is
/// for workers: screens call it through their <c>Ask</c>.
/// </summary>
public static partial class RankingService
{
    private const int Top = 10;

    /// <summary>The player's ratings in the ranked leagues, as the last refresh found them; below 1 for none.</summary>
    public static IReadOnlyDictionary<PvPMode, int> EloRatings => Own.Ratings;

    /// <summary>The player's places in the ranked leagues; below 1 for none.</summary>
    public static IReadOnlyDictionary<PvPMode, double> EloRanks => Own.Ranks;

    /// <summary>The survival panel has to wait until it has ended.</summary>
    public static bool IsProcessingSurvivalTables => Own.IsProcessingSurvivalTables;

    private static State Own => Engine.Current.Own<State>();

    /// <summary>The ranked league's table; nothing for the other modes.</summary>
    public static string GetEloTableId(PvPMode mode) => League.Of(mode).TableId;

    public static FormationKey GetDefenceFormationKey(PvPMode mode) => League.Of(mode).Defence;

    public static PlayerStatistic GetGamesWonStatistic(PvPMode mode) => League.Of(mode).Won;

    public static PlayerStatistic GetGamesPlayedStatistic(PvPMode mode) => League.Of(mode).Played;

    /// <summary>Asks the server how the player stands in the ranked leagues.</summary>
    /// <returns>The ratings, which are kept here with the places.</returns>
    public static IReadOnlyDictionary<PvPMode, int> RefreshEloData()
    {
        var (server, player) = (ServerManager.Instance, ServerManager.GetPlayerId());

        // Whoever asks for the first time gets a rating, and with it a place.
        Own.Ratings = PvpConstants.RankedLeagues.ToDictionary(league => league.Key, league => server.GetEloRecord(league.Value, player)?.Rating ?? 0);
        Own.Ranks = PvpConstants.RankedLeagues.ToDictionary(league => league.Key, league => server.GetEloRating(league.Value, player));
        return Own.Ratings;
    }

    /// <summary>The player's place by points, from 1; -1 for somebody who is not in the table.</summary>
    public static int GetRank(string playerId, IEnumerable<RankingTablePlayer> players) => Places.Of(playerId, players);

    /// <summary>The best players of a table, or those whom the player knows, himself among them; the first first. Asks the server.</summary>
    public static List<PlayerInfo> GetPlayers(RankingTable table, bool isTopTen)
    {
        var (server, player) = (ServerManager.Instance, ServerManager.GetPlayerId());
        var ranked = (table.Players ?? []).OrderByDescending(one => one.Points).Select(one => one.PlayerId);
        return server.GetPlayerInfo([.. isTopTen ? ranked.Take(Top) : ranked.Intersect([player, .. SocialManager.Instance.FindFriends()])]);
    }

    public static List<ClientItemStack> GetLootForRank(LootTable table, int rank) => Places.Loot(table, rank).ToClientRecord();

    /// <summary>Adds the second to the first, like items together.</summary>
    public static void MergeHashSets(ICollection<ClientItemStack> target, IEnumerable<ClientItemStack> source)
    {
        foreach (var (item, count) in source.Select(stack => (stack.Item, stack.Count)))
        {
            var stack = target.SingleOrDefault(one => one.Item.ItemId == item.ItemId);
            if (stack == null)
            {
                target.Add(stack = ItemHelper.ToItemStack(item, 0));
            }

            stack.Count += count;
        }
    }

    /// <summary>Leaves the survival rankings that have ended, so that the next ones can be entered. Their rewards come by mail. Asks the server.</summary>
    public static void ProcessSurvivalTables()
    {
        var (own, server) = (Own, ServerManager.Instance);
        if (own.IsProcessingSurvivalTables)
        {
            return;
        }

        own.IsProcessingSurvivalTables = true;
        try
        {
            var player = server.PlayerInfo;
            var ended = (player.SurvivalLeagueIdsByWorldId ?? [])
                .Where(entry => !(server.GetSurvivalRankingTable(entry.Value)?.EndDateTime > server.GetServerNow())).ToList();
            if (ended.Count > 0)
            {
                Engine.Current.Post(() =>
                {
                    player.SurvivalLeagueIdsByWorldId = new(player.SurvivalLeagueIdsByWorldId!.Except(ended));
                    server.SavePlayerInfo(localOnly: true);
                });
            }
        }
        finally
        {
            own.IsProcessingSurvivalTables = false;
        }
    }

    private sealed class State
    {
        public IReadOnlyDictionary<PvPMode, int> Ratings { get; set; } = new Dictionary<PvPMode, int>();

        public IReadOnlyDictionary<PvPMode, double> Ranks { get; set; } = new Dictionary<PvPMode, double>();

        public bool IsProcessingSurvivalTables { get; set; }
    }
}
