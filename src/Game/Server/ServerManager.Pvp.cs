namespace Vellumbra.Server;

/// <summary>Leagues, tournaments, leaderboards and survival rankings.</summary>
public partial class ServerManager
{
    private static readonly TimeSpan TournementAge = TimeSpan.FromMinutes(15);

    /// <summary>Shortly before its end a tournament changes too fast to show an old one.</summary>
    private static readonly TimeSpan TournementRest = TimeSpan.FromMinutes(10);

    private DateTime lastTournementFetch;

    /// <summary>Reports a league battle; the league works out the ratings.</summary>
    public ELORecord? SaveEloBattleRecord(string attackerId, string defenderId, string rankingTableId, WinningPlayer winner) =>
        requests.ExecuteRequest<ELORecord>(HttpMethod.Put, $"elo/{rankingTableId}/battle", Battle(attackerId, defenderId, rankingTableId, winner, 0));

    public ELOOpponent? GetEloOpponent(string rankingTableId, string playerId) =>
        requests.Try<ELOOpponent>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}/opponent");

    public (ELORecord? Record, ELOOpponent? Opponent) GetEloRecordAndOpponent(string rankingTableId)
    {
        var pair = requests.Try<ELOMatchup>(HttpMethod.Get, $"elo/{rankingTableId}/matchup");
        return (pair?.Item1, pair?.Item2);
    }

    public ELORecord? GetEloRecord(string rankingTableId, string playerId) => requests.Try<ELORecord>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}");

    /// <summary>The player's place in the league, 1 for the best; -1 for none.</summary>
    public double GetEloRating(string rankingTableId, string playerId) =>
        requests.Try<double>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}/rank", instead: -1);

    public ELORecordPage? GetEloRecordPage(string rankingTableId, int page) => requests.Try<ELORecordPage>(HttpMethod.Get, $"elo/{rankingTableId}/page/{page}");

    public ELORecordPage? GetEloRecordPageOfPlayer(string rankingTableId, string playerId) =>
        requests.Try<ELORecordPage>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}/page");

    /// <summary>The latest attacks on the player.</summary>
    public List<BattleRecord>? GetBattleRecords(string rankingTableId, string playerId) =>
        requests.Try<List<BattleRecord>>(HttpMethod.Get, $"elo/{rankingTableId}/player/{playerId}/battles");

    public List<PvpHistory>? GetPvpHistory(string playerId) => requests.Try<List<PvpHistory>>(HttpMethod.Get, $"pvphistory/{playerId}");

    /// <summary>Reports a tournament battle and the points it brought.</summary>
    public Task SendPvpBattleResult(
        string attackerId, string defenderId, string rankingTableId, bool attackerWon, int points, Action<ServerResponse>? completion) =>
        requests.RestRequestAsync(
            HttpMethod.Put, $"tournementranking/battle",
            Battle(attackerId, defenderId, rankingTableId, attackerWon ? WinningPlayer.Attacker : WinningPlayer.Defender, points), completion);

    public TimeBasedTournement? GetTournement(string id, bool refresh)
    {
        var (key, now) = (TournementKey(id), GetServerNow());
        if (refresh || (now - lastTournementFetch).Duration() > TournementAge || answers.Find<TimeBasedTournement>(key)?.EndDateTime - now <= TournementRest)
        {
            answers.Forget(key);
        }

        return answers.Get(key, () =>
        {
            var tournement = requests.Try<TimeBasedTournement>(HttpMethod.Get, $"tournementranking/{id}");
            lastTournementFetch = tournement == null ? lastTournementFetch : now;
            return tournement;
        });
    }

    /// <summary>The tournament that the player is in from now on.</summary>
    public TimeBasedTournement JoinTournement(string playerId)
    {
        // A league is put together by strength, and what the server knows of it may be a quarter of an hour old.
        requests.ExecuteRequest(HttpMethod.Put, $"playerinfo/{playerId}", GetPlayerInfo(localOnly: true));
        var tournement = requests.ExecuteRequest<TimeBasedTournement>(HttpMethod.Get, $"tournementranking/join/{playerId}")
            ?? throw new ServerException("The server found no tournament.");
        answers.Forget(TournementKey(tournement.PK!));
        answers.Get(TournementKey(tournement.PK!), () => tournement);
        PlayerInfo.PvpLeagueId = tournement.PK;
        return tournement;
    }

    /// <summary>Counts the player's tournament if it has ended, and leaves it.</summary>
    public void CompletePvpTournement()
    {
        var (player, id) = (PlayerInfo, PlayerInfo.PvpLeagueId);

        // A server that does not answer has not forgotten it: it is counted next time.
        var tournement = string.IsNullOrWhiteSpace(id) ? null : requests.ExecuteRequest<TimeBasedTournement>(HttpMethod.Get, $"tournementranking/{id}");
        if (tournement?.EndDateTime > GetServerNow())
        {
            // Its server had only been away for a while. Whoever leads at the end has won.
            return;
        }

        var players = tournement?.Players;
        lock (player)
        {
            // Somebody else has found out at the same time that it has ended.
            if (player.PvpLeagueId != id)
            {
                return;
            }

            player.PvpLeagueId = null;
        }

        if (players?.Exists(row => row.PlayerId == player.PlayerId && row.Points > 0) == true && player.CountedPvpLeagueIdsByServer?.GetValueOrDefault(ServerNumber) != id)
        {
            var isWinner = RankingService.GetRank(player.PlayerId, players) == 1;
            Engine.Post(() =>
            {
                (player.CountedPvpLeagueIdsByServer ??= [])[ServerNumber] = id!;
                GameStats.IncrementStatistic(PlayerStatistic.TournamentsPlayed, 1);
                if (isWinner)
                {
                    GameStats.IncrementStatistic(PlayerStatistic.TournamentsWon, 1);
                    player.TotalTournementWins++;
                }

                // Once the player is in the next league, nobody knows any more that this one was to be counted.
                SaveTimer.AskNow();
            });
        }
    }

    public List<PlayerInfo>? GetTournementOpponents(string rankingTableId, string playerId) =>
        requests.ExecuteRequest<List<PlayerInfo>>(HttpMethod.Get, $"tournementranking/{rankingTableId}/getopponents/{playerId}");

    public LeaderboardResult? GetLeaderboard(string playerId, LeaderboardType type, int count) =>
        requests.Try<LeaderboardResult>(HttpMethod.Get, $"leaderboard/{type}/{playerId}/{count}", what: " history");

    /// <summary>The running ranking of a world.</summary>
    public SurvivalZoneRanking? GetSurvivalRankingTable(int worldDefinitionId, bool refresh)
    {
        if (refresh)
        {
            ForgetSurvivalRanking(worldDefinitionId);
        }

        return answers.Get(SurvivalKey(worldDefinitionId), () =>
            requests.ExecuteRequest<SurvivalZoneRanking>(HttpMethod.Get, $"SurvivalRanking/lookup/{worldDefinitionId}"));
    }

    /// <summary>Any ranking, running or ended, without its players.</summary>
    public SurvivalZoneRanking? GetSurvivalRankingTable(string survivalTablePk) => answers.Get($"survival {survivalTablePk}", () =>
        requests.ExecuteRequest<SurvivalZoneRanking>(HttpMethod.Get, $"SurvivalRanking/def/{survivalTablePk}"));

    public SurvivalZoneRanking? GetSurvivalRankingTableWithPlayers(string survivalTablePk) => answers.Get($"survival players {survivalTablePk}", () =>
        requests.ExecuteRequest<SurvivalZoneRanking>(HttpMethod.Get, $"SurvivalRanking/{survivalTablePk}"));

    /// <summary>The player's place, 1 for the best; -1 for none.</summary>
    public int GetSurvivalRank(string survivalTablePk, string playerId) =>
        requests.ExecuteRequest<int>(HttpMethod.Get, $"SurvivalRanking/{survivalTablePk}/rank/{playerId}");

    /// <summary>The player has changed it.</summary>
    internal void ForgetSurvivalRanking(int worldDefinitionId) => answers.Forget(SurvivalKey(worldDefinitionId));

    internal BattleRecord Battle(string attackerId, string defenderId, string rankingTableId, WinningPlayer winner, int points) => new()
    {
        RankingTableId = rankingTableId,
        CreationTime = GetServerNow(),
        AttackingPlayerId = attackerId,
        DefendingPlayerId = defenderId,
        WinningPlayer = winner,
        Points = points,
    };

    private static string TournementKey(string id) => $"tournement {id}";

    private static string SurvivalKey(int worldDefinitionId) => $"survival world {worldDefinitionId}";
}
