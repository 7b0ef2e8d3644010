namespace Vellumbra.Pvp;

/// <summary>What comes between the choice of an opponent and the battle.</summary>
internal static class BattleSetup
{
    private const int SecondsToObject = 5;
    private const int LeastHeroesOfDuel = 3;

    /// <param name="opponent">His heroes and items are known already.</param>
    /// <param name="attack">The first of the formations to choose from.</param>
    /// <param name="leastHeroes">Without so many there is no battle.</param>
    /// <param name="autoProceed">Begin unless the player objects.</param>
    /// <param name="proceed">Begins it.</param>
    /// <param name="cancel">Runs when the player stays out of it.</param>
    public static void Show(PlayerInfo opponent, FormationKey attack, int leastHeroes, bool autoProceed, Action proceed, Action? cancel)
    {
        var panel = BattleSetupPanelScript.Instance.Show(proceed, cancel)
            .WithAttackerFormation(attack)
            .WithDefenderFormation(opponent, attack)
            .WithProceedCondition(() => HasEnoughHeroes(leastHeroes));
        if (autoProceed)
        {
            panel.WithAutoProceed(SecondsToObject);
        }
    }

    /// <summary>The same for a fight that friends and the daily league know.</summary>
    public static void ShowDuel(PlayerInfo opponent, Action proceed) => Show(opponent, FormationKey.CLASSIC_PVP_1, LeastHeroesOfDuel, false, proceed, null);

    /// <summary>Sends the formation that the player has chosen against the opponent's defence.</summary>
    /// <param name="attack">The first of the formations that he could choose from.</param>
    /// <param name="completion">See <see cref="StageManager.StartPvpStage"/>.</param>
    public static void Begin(PlayerInfo opponent, FormationKey attack, PvPMode mode, Action<WinningPlayer> completion)
    {
        var player = ServerManager.Instance.PlayerInfo;
        var attackers = HeroManager.Instance.GetFormation(HeroManager.Instance.GetActiveFormationKey(attack));

        // Where the daily league holds no equal, players meet themselves.
        var defenders = opponent.PlayerId == player.PlayerId ? attackers : FormationManager.Instance.GetFormation(opponent, RankingService.GetDefenceFormationKey(mode));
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
