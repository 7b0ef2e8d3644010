using System.Net;

namespace Vellumbra.Server;

/// <summary>
/// What the server must hear of the player's fights. A report is saved together with what the fight has brought, then sent, and kept
/// until the server has answered: if the game ends before that, the next one sends it again. The server counts each once.
/// </summary>
public partial class ServerManager
{
    private FightReports reports = new();

    /// <summary>
    /// Ends when the server knows of all fights, and fails when it is given up. Until then its rankings say less than the player has
    /// seen, and a new opponent in a ranked league would displace the one whose fight is still to be counted.
    /// </summary>
    public Task Reporting { get; private set; } = Task.CompletedTask;

    /// <summary>Reports how a fight against another player has ended.</summary>
    /// <param name="rankingTableId">The ranked league, or the day's.</param>
    /// <param name="points">For the league of the day.</param>
    public void ReportBattle(string opponentId, string rankingTableId, WinningPlayer winner, int points) =>
        Report(new() { Battle = Battle(GetPlayerId(), opponentId, rankingTableId, winner, points) });

    /// <summary>Reports the wave that a survival run has reached.</summary>
    public void ReportSurvival(int worldId, int wave) => Report(new() { WorldId = worldId, Wave = wave });

    private void Report(FightReport fight)
    {
        (fight.Server, fight.Time) = (ServerNumber, GetServerNow());
        reports.Fights.Add(fight);
        KeepReports();

        // The same step gives out what the fight has brought.
        var saving = new TaskCompletionSource<Task>();
        Engine.Post(() => saving.SetResult(SaveManagersState()));
        Send(fight, saving.Task.Unwrap());
    }

    private void KeepReports() => JsonFileStore.Keep(reports, GetPlayerId(), encipher: true);

    /// <summary>Those that the last game has left, unless another server is meant.</summary>
    private void SendReports()
    {
        reports = JsonFileStore.Load<FightReports>(GetPlayerId(), decipher: true) ?? new();

        // Last week's survival ranking has been paid.
        var monday = DateTimeHelper.GetLastWeekday(GetServerNow(), DayOfWeek.Monday);
        reports.Fights.RemoveAll(fight => fight.Battle == null && fight.Time < monday);
        reports.Fights.FindAll(fight => fight.Server == ServerNumber).ForEach(fight => Send(fight, Task.CompletedTask));
    }

    /// <summary>One after another: what a ranked fight counts depends on the one before.</summary>
    private void Send(FightReport fight, Task saving)
    {
        var earlier = Reporting;
        Reporting = Task.Run(() =>
        {
            Task.WaitAll(earlier, saving);
            var method = fight.Battle == null ? HttpMethod.Get : HttpMethod.Put;
            FormattableString resource = fight.Battle?.RankingTableId switch
            {
                null => $"SurvivalRanking/submit/{GetPlayerId()}/{fight.WorldId}/{fight.Wave}",
                PvpConstants.ELO_5v5_ID or PvpConstants.ELO_9v9_ID => $"elo/{fight.Battle.RankingTableId}/battle",
                _ => $"tournementranking/battle",
            };
            var response = Execute(method, resource, Write(fight.Battle), BackgroundTimeout);
            if (!response.IsSuccess && !response.IsRefusal)
            {
                UiUtils.ShowLastMessage("The game server does not answer. Please restart the game. Your last fight is saved: it counts as soon as you play there again.");
                throw Failure(method, resource, response, response.Error);
            }

            ForgetSurvivalRanking(fight.WorldId);
            if (response.StatusCode != HttpStatusCode.Forbidden)
            {
                // Else the server has no room for it now.
                Engine.Post(() =>
                {
                    reports.Fights.Remove(fight);
                    KeepReports();
                });
            }
        });
    }

    private sealed class FightReports
    {
        public List<FightReport> Fights { get; set; } = [];
    }

    private sealed class FightReport
    {
        /// <summary>See <see cref="ServerNumber"/>.</summary>
        public int Server { get; set; }

        public DateTime Time { get; set; }

        /// <summary>None for a survival run.</summary>
        public BattleRecord? Battle { get; set; }

        public int WorldId { get; set; }

        public int Wave { get; set; }
    }
}
