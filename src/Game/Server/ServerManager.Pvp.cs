namespace Vellumbra.Server;

/// <summary>Leagues, tournaments, leaderboards and survival rankings.</summary>
public partial class ServerManager
{
    private static readonly TimeSpan TournementAge = TimeSpan.FromMinutes(15);

    /// <summary>Shortly before its end a tournament changes too fast to show an old one.</summary>
    private static readonly TimeSpan TournementRest = TimeSpan.FromMinutes(10);

    private readonly Dictionary<string, TimeBasedTournement> tournementCache = [];
    private DateTime lastTournementFetch;

    /// <summary>Reports a league battle; the league works out the ratings.</summary>
    public ELORecord? SaveEloBattleRecord(string attackerId, string defenderId, string rankingTableId, WinningPlayer winner) =>
        ExecuteRequest<ELORecord>(HttpMethod.Put, $"elo/{rankingTableId}/battle", Battle(attackerId, defenderId, rankingTableId, winner, 0));

    public ELOOpponent? GetEloOpponent(string rankingTableId, string playerId) =>
        Try<ELOOpponent>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}/opponent");

    public (ELORecord? Record, ELOOpponent? Opponent) GetEloRecordAndOpponent(string rankingTableId)
    {
        var pair = Try<ELOMatchup>(HttpMethod.Get, $"elo/{rankingTableId}/matchup");
        return (pair?.Item1, pair?.Item2);
    }

    public ELORecord? GetEloRecord(string rankingTableId, string playerId) => Try<ELORecord>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}");

    /// <summary>The player's place in the league, 1 for the best; -1 for none.</summary>
    public double GetEloRating(string rankingTableId, string playerId) =>
        Try<double>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}/rank", instead: -1);

    public ELORecordPage? GetEloRecordPage(string rankingTableId, int page) => Try<ELORecordPage>(HttpMethod.Get, $"elo/{rankingTableId}/page/{page}");

    public ELORecordPage? GetEloRecordPageOfPlayer(string rankingTableId, string playerId) =>
        Try<ELORecordPage>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}/page");

    /// <summary>The latest attacks on the player.</summary>
    public List<BattleRecord>? GetBattleRecords(string rankingTableId, string playerId) =>
        Try<List<BattleRecord>>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}/battles");

    public List<PvpHistory>? GetPvpHistory(string playerId) => Try<List<PvpHistory>>(HttpMethod.Get, $"pvphistory/{playerId}");

    /// <summary>Reports a tournament battle and the points it brought.</summary>
    public Task SendPvpBattleResult(
        string attackerId, string defenderId, string rankingTableId, bool attackerWon, int points, Action<ServerResponse>? completion) =>
        RestRequestAsync(
            HttpMethod.Put, $"tournementranking/battle",
            Battle(attackerId, defenderId, rankingTableId, attackerWon ? WinningPlayer.Attacker : WinningPlayer.Defender, points), completion);

    public TimeBasedTournement? GetTournement(string id, bool refresh)
    {
        lock (tournementCache)
        {
            var now = GetServerNow();
            if (refresh || (now - lastTournementFetch).Duration() > TournementAge || (tournementCache.TryGetValue(id, out var old) && old.EndDateTime - now <= TournementRest))
            {
                tournementCache.Remove(id);
            }

            if (tournementCache.TryGetValue(id, out var known))
            {
                return known;
            }

            var tournement = Try<TimeBasedTournement>(HttpMethod.Get, $"tournementranking/{id}");
            if (!string.IsNullOrWhiteSpace(tournement?.PK))
            {
                tournementCache[tournement.PK] = tournement;
                lastTournementFetch = now;
            }

            return tournement;
        }
    }

    /// <summary>The tournament that the player is in from now on.</summary>
    public TimeBasedTournement JoinTournement(string playerId)
    {
        // A league is put together by strength, and what the server knows of it may be a quarter of an hour old.
        ExecuteRequest(HttpMethod.Put, $"playerinfo/{playerId}", GetPlayerInfo(localOnly: true));
        var tournement = ExecuteRequest<TimeBasedTournement>(HttpMethod.Get, $"tournementranking/join/{playerId}")
            ?? throw new ServerException("The server found no tournament.");
        lock (tournementCache)
        {
            tournementCache[tournement.PK!] = tournement;
        }

        PlayerInfo.PvpLeagueId = tournement.PK;
        return tournement;
    }

    /// <summary>Counts the player's tournament, which has ended, and leaves it.</summary>
    public void CompletePvpTournement()
    {
        var (player, id) = (PlayerInfo, PlayerInfo.PvpLeagueId);
        var players = string.IsNullOrWhiteSpace(id) ? null : GetTournement(id, refresh: true)?.Players;
        lock (tournementCache)
        {
            // Somebody else has found out at the same time that it has ended.
            if (player.PvpLeagueId != id)
            {
                return;
            }

            player.PvpLeagueId = null;
        }

        if (players?.Exists(row => row.PlayerId == player.PlayerId && row.Points > 0) == true)
        {
            var isWinner = RankingService.GetRank(player.PlayerId, players) == 1;
            Engine.Post(() =>
            {
                GameStats.IncrementStatistic(PlayerStatistic.TournamentsPlayed, 1);
                if (isWinner)
                {
                    GameStats.IncrementStatistic(PlayerStatistic.TournamentsWon, 1);
                    player.TotalTournementWins++;
                }
            });
        }
    }

    public List<PlayerInfo>? GetTournementOpponents(string rankingTableId, string playerId) =>
        ExecuteRequest<List<PlayerInfo>>(HttpMethod.Get, $"tournementranking/{rankingTableId}/getopponents/{playerId}");

    public LeaderboardResult? GetLeaderboard(string playerId, LeaderboardType type, int count) =>
        Try<LeaderboardResult>(HttpMethod.Get, $"leaderboard/{type}/{playerId}/{count}");

    /// <summary>The running ranking of a world.</summary>
    public SurvivalZoneRanking? GetSurvivalRankingTable(int worldDefinitionId, bool refresh)
    {
        if (refresh)
        {
            ForgetSurvivalRanking(worldDefinitionId);
        }

        return GetCachedRequest(SurvivalKey(worldDefinitionId), () =>
            ExecuteRequest<SurvivalZoneRanking>(HttpMethod.Get, $"SurvivalRanking/lookup/{worldDefinitionId}"));
    }

    /// <summary>Any ranking, running or ended, without its players.</summary>
    public SurvivalZoneRanking? GetSurvivalRankingTable(string survivalTablePk) => GetCachedRequest($"survival {survivalTablePk}", () =>
        ExecuteRequest<SurvivalZoneRanking>(HttpMethod.Get, $"SurvivalRanking/def/{survivalTablePk}"));

    public SurvivalZoneRanking? GetSurvivalRankingTableWithPlayers(string survivalTablePk) => GetCachedRequest($"survival players {survivalTablePk}", () =>
        ExecuteRequest<SurvivalZoneRanking>(HttpMethod.Get, $"SurvivalRanking/{survivalTablePk}"));

    /// <summary>The player's place, 1 for the best; -1 for none.</summary>
    public int GetSurvivalRank(string survivalTablePk, string playerId) =>
        ExecuteRequest<int>(HttpMethod.Get, $"SurvivalRanking/{survivalTablePk}/rank/{playerId}");

    private void ForgetSurvivalRanking(int worldDefinitionId)
    {
        lock (requestCacheLock)
        {
            requestCache.Remove(SurvivalKey(worldDefinitionId));
        }
    }

    private static string SurvivalKey(int worldDefinitionId) => $"survival world {worldDefinitionId}";

    private BattleRecord Battle(string attackerId, string defenderId, string rankingTableId, WinningPlayer winner, int points) => new()
    {
        RankingTableId = rankingTableId,
        CreationTime = GetServerNow(),
        AttackingPlayerId = attackerId,
        DefendingPlayerId = defenderId,
        WinningPlayer = winner,
        Points = points,
    };
}
