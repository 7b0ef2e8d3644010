namespace Vellumbra.Tests.LocalServer;

/// <summary>The game ends before anybody leaves the result of a fight against another player.</summary>
public sealed class ClosedResultTests : HostFixture
{
    [Theory]
    [InlineData(PvPMode.ELO_5v5, WinningPlayer.Defender)]
    [InlineData(PvPMode.DailyTournament, WinningPlayer.Attacker)]
    public void The_next_game_stands_where_the_result_has_said(PvPMode mode, WinningPlayer winner)
    {
        double shown;
        var server = StartServer();
        using (var game = StartVeteran(server.Url, "Maren"))
        {
            var hand = new Hand(game.Engine);
            hand.Tap("PvP");
            Until(game, () => PvPMenuPanelScript.Instance.ELO5v5Rating.Text != "");
            if (mode == PvPMode.DailyTournament)
            {
                hand.Tap("Enter the league");
                Until(game, () => PvPSummaryPanelScript.Instance.League != null);
                hand.Tap("Find opponents");
                Until(game, () => OpponentSelectionPanelScript.Instance is { IsOpen: true, OpponentGrid.Count: > 0 });
                hand.Tap("Fight", OpponentSelectionPanelScript.Instance.OpponentGrid.Object.Children[0]);
            }
            else
            {
                hand.Tap("Enter 5v5");
                UntilAnswered(game, () => RankedPvPScript.Instance.PointsLabel.Text != "");
                hand.Tap("Find the next opponent");
            }

            var battle = PvPLevelManager.Instance;
            UntilAnswered(game, () =>
            {
                // On a busy machine a late answer can get in the way of the press.
                if (BattleSetupPanelScript.Instance.IsOpen && !FullScreenLoadDialog.Instance.IsOpen)
                {
                    hand.Tap("To Battle");
                }

                return battle.IsRunning && !battle.AreAllEnemiesDead();
            });
            var losers = winner == WinningPlayer.Attacker ? battle.EnemyHeroes : battle.PlayerHeroes;
            losers.Values.ToList().ForEach(unit => unit.Ai.Value!.ApplyDamage(1e15, null, true));
            Until(game, () => StageCompletePopup.Instance.IsOpen);
            shown = mode == PvPMode.DailyTournament ? 400 : int.Parse(StageCompletePopup.Instance.RankLabel.Text);
            server.Dispose();
            if (mode == PvPMode.DailyTournament)
            {
                // A report that finds no server goes out again with the next login, and only then.
                ServerManager.Instance.ReportBattle("AI1", ServerManager.Instance.PlayerInfo.PvpLeagueId!, WinningPlayer.Attacker, 50);
                shown += 50;
            }
        }

        using var next = StartServer();
        for (var i = 0; i < 2; i++)
        {
            using var again = Start(Task.FromResult(next.Url), () => ManagersInitializer.IsGameReady, "Maren");
            Until(again, () => Task.Run(() => Ask(mode)).Result == shown);
        }
    }

    private static double? Ask(PvPMode mode)
    {
        var (server, player) = (ServerManager.Instance, ServerManager.GetPlayerId());
        return mode == PvPMode.DailyTournament
            ? server.GetTournement(server.PlayerInfo.PvpLeagueId!, refresh: true)?.Players!.Find(one => one.PlayerId == player)?.Points
            : server.GetEloRecord(League.Of(mode).TableId, player)?.Rating;
    }
}
