namespace Vellumbra.Server;

/// <summary>
/// What the server must hear of the player's fights. A report is kept with the player's records until the server has answered:
/// if the game ends before that, it goes out again with the next login. The server counts each once.
/// </summary>
public partial class ServerManager
{
    private FightReports reports = new();

    /// <summary>Reports how a fight against another player has ended.</summary>
    /// <param name="rankingTableId">The ranked league, or the day's.</param>
    /// <param name="points">For the league of the day.</param>
    /// <returns>Ends when the server has answered or is given up.</returns>
    public Task ReportBattle(string opponentId, string rankingTableId, WinningPlayer winner, int points)
    {
        reports.Battles.Add(Battle(GetPlayerId(), opponentId, rankingTableId, winner, points));
        KeepReports();
        return Send(reports.Battles[^1]);
    }

    /// <summary>Reports the wave that a survival run has reached.</summary>
    /// <returns>Whether the server has it.</returns>
    public Task<bool> ReportSurvival(int worldId, int wave)
    {
        reports.SurvivalRuns.Add(new() { WorldId = worldId, Wave = wave, Time = GetServerNow() });
        KeepReports();
        return Send(reports.SurvivalRuns[^1]);
    }

    private void KeepReports() => JsonFileStore.Keep(reports, GetPlayerId(), encipher: true);

    /// <summary>Those that the last game has left.</summary>
    private void SendReports()
    {
        reports = JsonFileStore.Load<FightReports>(GetPlayerId(), decipher: true) ?? new();

        // Last week's survival ranking has been paid.
        var monday = DateTimeHelper.GetLastWeekday(GetServerNow(), DayOfWeek.Monday);
        reports.SurvivalRuns.RemoveAll(run => run.Time < monday);
        reports.Battles.ForEach(battle => Send(battle));
        reports.SurvivalRuns.ForEach(run => Send(run));
    }

    private Task Send(BattleRecord battle)
    {
        var resource = battle.RankingTableId is PvpConstants.ELO_5v5_ID or PvpConstants.ELO_9v9_ID
            ? (FormattableString)$"elo/{battle.RankingTableId}/battle"
            : (FormattableString)$"tournementranking/battle";
        return RestRequestAsync(HttpMethod.Put, resource, battle, _ =>
        {
            reports.Battles.Remove(battle);
            KeepReports();
        });
    }

    private Task<bool> Send(SurvivalRun run) => Task.Run(() =>
    {
        if (SubmitSurvivalLevel(run.WorldId, GetPlayerId(), run.Wave) == null)
        {
            return false;
        }

        Engine.Post(() =>
        {
            reports.SurvivalRuns.Remove(run);
            KeepReports();
        });
        return true;
    });

    private sealed class FightReports
    {
        public List<BattleRecord> Battles { get; set; } = [];

        public List<SurvivalRun> SurvivalRuns { get; set; } = [];
    }

    private sealed class SurvivalRun
    {
        public int WorldId { get; set; }

        public int Wave { get; set; }

        public DateTime Time { get; set; }
    }
}
