using System.Net;

namespace Vellumbra.Server;

/// <summary>
/// What the server must hear of the player's fights. A fight against another player is noted as lost when it begins, and its end
/// replaces that: whoever leaves it has given up. Each report is saved together with what the fight has cost or brought, then sent,
/// and kept until the server has answered: if the game ends before that, the next one sends it again. The server counts each once.
/// </summary>
public sealed class FightReporter(ServerManager server, ServerRequests requests)
{
    private FightReports reports = new();

    /// <summary>Of the fight that the player is in. It is not sent yet.</summary>
    private FightReport? running;

    /// <summary>
    /// Ends when the server knows of all fights that are over, or, with false, when it has no room for one; fails when it is given up.
    /// Until then its rankings say less than the player has seen, and a new opponent in a ranked league would displace the one whose
    /// fight is still to be counted.
    /// </summary>
    public Task<bool> Reporting { get; private set; } = Task.FromResult(true);

    /// <summary>Takes up what the last game could not tell the server any more.</summary>
    public void Begin()
    {
        reports = JsonFileStore.Load<FightReports>(ServerManager.GetPlayerId(), decipher: true) ?? new();
        SendReports();
    }

    /// <summary>Notes a fight against another player in the step in which it begins.</summary>
    /// <param name="rankingTableId">The ranked league, or the day's.</param>
    /// <param name="pointsForLoss">For the league of the day.</param>
    public void BeginBattle(string opponentId, string rankingTableId, int pointsForLoss) =>
        running = Note(new() { Battle = server.Battle(ServerManager.GetPlayerId(), opponentId, rankingTableId, WinningPlayer.Defender, pointsForLoss) });

    /// <summary>Reports how the fight has ended.</summary>
    /// <param name="points">For the league of the day.</param>
    public void EndBattle(WinningPlayer winner, int points)
    {
        (running!.Battle!.WinningPlayer, running.Battle.Points) = (winner, points);
        running = null;
        KeepReports();
        SendReports();
    }

    public void ReportSurvival(int worldId, int wave)
    {
        Note(new() { WorldId = worldId, Wave = wave });
        SendReports();
    }

    /// <summary>Sends what the server doesn't know yet. Another server's waits until the player is there again.</summary>
    /// <returns><see cref="Reporting"/></returns>
    public Task<bool> SendReports()
    {
        var fights = reports.Fights.FindAll(fight => fight != running && fight.Server == server.ServerNumber);
        if (fights.Count == 0)
        {
            return Reporting;
        }

        // The same step gives out what the fight has brought.
        var (earlier, saving) = (Reporting, new TaskCompletionSource<Task>());
        Engine.Current.Post(() => saving.SetResult(server.SaveManagersState()));
        return Reporting = Task.Run(() =>
        {
            Task.WaitAll(earlier, saving.Task.Unwrap());

            // One after another: what a ranked fight counts depends on the one before.
            return fights.TrueForAll(Send);
        });
    }

    private FightReport Note(FightReport fight)
    {
        (fight.Server, fight.Time) = (server.ServerNumber, server.GetServerNow());
        reports.Fights.Add(fight);
        KeepReports();
        return fight;
    }

    private void KeepReports() => JsonFileStore.Keep(reports, ServerManager.GetPlayerId(), encipher: true);

    /// <returns>False if the server has no room for it now.</returns>
    private bool Send(FightReport fight)
    {
        var method = fight.Battle == null ? HttpMethod.Get : HttpMethod.Put;
        FormattableString resource = fight.Battle?.RankingTableId switch
        {
            null => $"SurvivalRanking/submit/{ServerManager.GetPlayerId()}/{fight.WorldId}/{fight.Wave}?ended={fight.Time.Ticks}",
            var table when PvpConstants.RankedLeagues.Values.Contains(table) => $"elo/{table}/battle",
            _ => $"tournementranking/battle",
        };
        var response = requests.Send(method, resource, fight.Battle);
        if (!response.IsSuccess && !response.IsRefusal)
        {
            UiUtils.ShowConnectionLost("The game server does not answer. Please restart the game. Your last fight is saved: it counts as soon as you play there again.");
            throw ServerRequests.Failure(method, resource, response, response.Error);
        }

        server.ForgetSurvivalRanking(fight.WorldId);
        if (response.StatusCode == HttpStatusCode.Forbidden)
        {
            return false;
        }

        Engine.Current.Post(() =>
        {
            reports.Fights.Remove(fight);
            KeepReports();
        });
        return true;
    }

    private sealed class FightReports
    {
        public List<FightReport> Fights { get; set; } = [];
    }

    private sealed class FightReport
    {
        /// <summary>See <see cref="ServerManager.ServerNumber"/>.</summary>
        public int Server { get; set; }

        public DateTime Time { get; set; }

        /// <summary>None for a survival run.</summary>
        public BattleRecord? Battle { get; set; }

        public int WorldId { get; set; }

        public int Wave { get; set; }
    }
}
