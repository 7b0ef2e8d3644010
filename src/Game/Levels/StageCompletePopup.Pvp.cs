/*
 * Fills the result popup after a fight against another player. Two entry points split by mode into
 * a ranked path, which shows how the rating has changed, and a classic path, in which a duel pays
 * nothing. Each path calls Begin first, then sets the rating or the loot, names the opponent and
 * shows the popup, and reports the fight to the counters and analytics last. The done callback
 * runs once on each path, after the loot has been awarded, and the action it returns is handed to
 * Show.
 */
using Vellumbra.Text;

namespace Vellumbra.Levels;

public sealed partial class StageCompletePopup
{
    /// <summary>
    /// Replaced by SetOpponent together with the caption, so that the button and its text speak of
    /// the same opponent. A click does nothing while it is null.
    /// </summary>
    private Action? opponentInfoAction;

    public Button OpponentInfoButton { get; set; }

    public Label OpponentInfoLabel { get; set; }

    /// <summary>A league's result shows the rating in place of the gains.</summary>
    public SceneObject ELOContainer { get; set; }

    /// <summary>What the fight has changed of the rating.</summary>
    public Label RatingLabel { get; set; }

    /// <summary>The rating after the fight.</summary>
    public Label RankLabel { get; set; }

    /// <param name="done">Keeps the result, as soon as the loot is known. It says what the result's button leads to.</param>
    public static void ShowPvpVictory(PlayerInfo opponent, Func<Action?> done, PvPMode mode)
    {
        if (PvPLevelManager.IsRanked(mode))
        {
            ShowELOPvpVictory(opponent, done, mode);
        }
        else
        {
            ShowClassicPvpVictory(opponent, done, mode);
        }
    }

    /// <summary>
    /// The result matters in ranked modes alone, where a draw is told apart from a loss. The
    /// classic path doesn't receive it and shows a defeat.
    /// </summary>
    public static void ShowPvpDefeat(PlayerInfo opponent, Func<Action?> done, PvPMode mode, WinningPlayer result)
    {
        if (PvPLevelManager.IsRanked(mode))
        {
            ShowELOPvpDefeat(opponent, done, mode, result);
        }
        else
        {
            ShowClassicPvpDefeat(opponent, done, mode);
        }
    }

    public void OnOpponentInfoClicked() => opponentInfoAction?.Invoke();

    /// <summary>
    /// The name goes through Markup.Literal here, as it does in the opponent captions. Keep to that
    /// in new texts that carry a player's name.
    /// </summary>
    private static string Defeated(PlayerInfo opponent) => $"You have defeated {Markup.Literal(opponent.Name)}";

    private static void ShowClassicPvpVictory(PlayerInfo opponent, Func<Action?> done, PvPMode mode)
    {
        var popup = Begin(won: true, "Victory!", Defeated(opponent), null);
        popup.ShowClassic(opponent, done, mode, BattleRewardCalculator.GetClassicPvpVictoryLoot);
        // The calculator is handed over uncalled, so that ShowClassic works out no loot for a
        // duel.
        popup.ReportFight(opponent, mode, won: true);
    }

    private static void ShowClassicPvpDefeat(PlayerInfo opponent, Func<Action?> done, PvPMode mode)
    {
        var popup = Begin(won: false, "Defeat", AllFallen, null);
        popup.ShowClassic(opponent, done, mode, BattleRewardCalculator.GetClassicPvpDefeatLoot);
        popup.ReportFight(opponent, mode, won: false);
    }

    private static void ShowELOPvpVictory(PlayerInfo opponent, Func<Action?> done, PvPMode mode)
    {
        var popup = Begin(won: true, "Victory!", Defeated(opponent), null);
        // Must come before the loot, which depends on the rating after the fight. With 1200 before
        // and 15 points for the win, 1215 goes into the calculation.
        var rating = popup.ShowRating(record => record.PointsForWin);
        popup.ShowRanked(opponent, done, mode, BattleRewardCalculator.GetELOPvpVictoryLoot(mode, rating));
        popup.ReportFight(opponent, mode, won: true);
    }

    private static void ShowELOPvpDefeat(PlayerInfo opponent, Func<Action?> done, PvPMode mode, WinningPlayer result)
    {
        // A draw has its own title, text and points, but otherwise goes the way of a defeat: it
        // begins as not won, brings the defeat loot and is reported as "Lost".
        var isDraw = result == WinningPlayer.Draw;
        var popup = Begin(won: false, isDraw ? "Draw" : "Defeat", isDraw ? "You ran out of time." : AllFallen, null);
        // The returned rating is dropped, because the defeat loot doesn't depend on it.
        popup.ShowRating(record => isDraw ? record.PointsForDraw : record.PointsForLose);
        popup.ShowRanked(opponent, done, mode, BattleRewardCalculator.GetELOPvpDefeatLoot());
        popup.ReportFight(opponent, mode, won: false);
    }

    /// <summary>A duel between friends pays nothing.</summary>
    private void ShowClassic(PlayerInfo opponent, Func<Action?> done, PvPMode mode, Func<PlayerInfo, RewardBundle> getLoot)
    {
        var isDuel = mode == PvPMode.Duel;
        if (!isDuel)
        {
            Award(getLoot(opponent));
            SetNext("Find Opponents", () => Engine.One<PvPSummaryPanelScript>()?.QueueFindOpponents());
        }

        SetOpponent(opponent, $"Opponent ({Markup.Literal(opponent.Name)})", mode);
        // The argument calls done, so whatever it keeps already includes the loot awarded above.
        Show(ReturnToMap, done());
    }

    private void ShowRanked(PlayerInfo opponent, Func<Action?> done, PvPMode mode, RewardBundle loot)
    {
        AwardLoot(loot);
        // Null without a league script or an opponent record. The caption then ends in empty
        // brackets, as null is interpolated as nothing.
        var rating = Engine.One<RankedPvPScript>()?.OpponentRecord?.Record.Rating;
        SetOpponent(opponent, $"Opponent ({Markup.Literal(opponent.Name)}) ({rating})", mode);
        Show("Return to Menu", done());
        // Also true where there is no level manager at all. Only a manager that says the player
        // has given up holds the countdown back.
        if (Engine.One<PvPLevelManager>() is not { HasGivenUp: true })
        {
            BeginCountdown("On to the Next Opponent", () => Engine.One<RankedPvPScript>()?.FindOpponentAutoStart());
        }
    }

    /// <returns>The rating after the fight.</returns>
    private int ShowRating(Func<ELOOpponent, int> getPoints)
    {
        var league = Engine.One<RankedPvPScript>();
        // Without an opponent record no points are given and the change is 0. A missing record of
        // the player counts as a rating of 0. From 1200 with -12 points, the labels show -12 in
        // orange and 1188; a gain is shown in green without a plus sign.
        var change = league?.OpponentRecord is { } record ? getPoints(record) : 0;
        var rating = (league?.PrevPlayerRecord?.Rating ?? 0) + change;
        RatingLabel.Text = change > 0 ? UiUtils.GreenText($"{change}") : change < 0 ? UiUtils.OrangeText($"{change}") : "0";
        RankLabel.Text = $"{rating}";
        ELOContainer.Active = true;
        return rating;
    }

    private void SetOpponent(PlayerInfo opponent, string caption, PvPMode mode)
    {
        OpponentInfoLabel.Text = caption;
        OpponentInfoButton.Object.Active = true;
        // Captures the opponent and the mode, but looks up the formation key only when the button
        // is clicked.
        opponentInfoAction = () => PlayerDetailsPopupScript.Instance.Show(opponent, RankingService.GetDefenceFormationKey(mode)).WithFriendButton();
    }

    private void ReportFight(PlayerInfo opponent, PvPMode mode, bool won)
    {
        // Duels stay out of the statistics. The analytics event below is sent for them all the
        // same.
        if (mode != PvPMode.Duel)
        {
            // Each fight that isn't a duel counts as played, and a won one counts as won besides.
            // The kills count whatever the outcome.
            Count(RankingService.GetGamesPlayedStatistic(mode));
            Count(PlayerStatistic.HeroesKilled, kills);
            if (won)
            {
                Count(RankingService.GetGamesWonStatistic(mode));
            }
        }

        AnalyticsEvents.CustomEvent("PvP_Battle_Ended", new() { ["OpponentId"] = opponent.PlayerId, ["Outcome"] = won ? "Won" : "Lost" });
    }
}
