namespace Vellumbra.Tests.LocalServer;

/// <summary>Fights against other players are decided while the server is away, and the game ends before anybody leaves the result.</summary>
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
            server.Dispose();
            var losers = winner == WinningPlayer.Attacker ? battle.EnemyHeroes : battle.PlayerHeroes;
            losers.Values.ToList().ForEach(unit => unit.Ai.Value!.ApplyDamage(1e15, null, true));
            Until(game, () => StageCompletePopup.Instance.IsOpen);
            shown = mode == PvPMode.DailyTournament ? 400 : int.Parse(StageCompletePopup.Instance.RankLabel.Text);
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
