namespace Vellumbra.Pvp;

/// <summary>What comes between the choice of an opponent and the battle.</summary>
internal static class BattleSetup
{
    private const int SecondsToObject = 5;

    /// <param name="opponent">His heroes and items are known already.</param>
    /// <param name="mode">Says which formations there are to choose from, and how many heroes it takes.</param>
    /// <param name="proceed">Begins it.</param>
    /// <param name="cancel">Runs when the player stays out of it.</param>
    /// <param name="autoProceed">Begin unless the player objects.</param>
    public static void Show(PlayerInfo opponent, PvPMode mode, Action proceed, Action? cancel = null, bool autoProceed = false)
    {
        var league = League.Of(mode);
        var panel = BattleSetupPanelScript.Instance.Show(proceed, cancel)
            .WithAttackerFormation(league.Attack)
            .WithDefenderFormation(opponent, league.Attack)
            .WithProceedCondition(() => HasEnoughHeroes(league.Heroes));
        if (autoProceed)
        {
            panel.WithAutoProceed(SecondsToObject);
        }
    }

    /// <summary>Sends the formation that the player has chosen against the opponent's defence.</summary>
    /// <param name="completion">See <see cref="StageManager.StartPvpStage"/>.</param>
    public static void Begin(PlayerInfo opponent, PvPMode mode, Action<BattleResult>? completion)
    {
        var (player, league) = (ServerManager.Instance.PlayerInfo, League.Of(mode));
        var attackers = HeroManager.Instance.GetFormation(HeroManager.Instance.GetActiveFormationKey(league.Attack));

        // Where the daily league holds no equal, players meet themselves.
        var defenders = opponent.PlayerId == player.PlayerId ? attackers : FormationManager.Instance.GetFormation(opponent, league.Defence);
        StageManager.Instance.StartPvpStage(player, attackers, opponent, defenders, mode, completion);
    }

    private static bool HasEnoughHeroes(int least)
    {
        if (FormationManager.Instance.GetActiveFormationHeroes(false).Count >= least)
        {
            return true;
        }

        OkayDialog.Instance.Show($"{least} heroes of any level are required to enter this Arena!");
        return false;
    }
}
