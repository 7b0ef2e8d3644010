namespace Vellumbra.Pvp;

/// <summary>What comes between the choice of an opponent and the battle.</summary>
internal static class BattleSetup
{
    private const int SecondsToObject = 5;

    /// <param name="opponent">His heroes and items are known already.</param>
    /// <param name="attack">The first of the formations to choose from.</param>
    /// <param name="leastHeroes">Without so many there is no battle.</param>
    /// <param name="autoProceed">Begin unless the player objects.</param>
    /// <param name="proceed">Begins it.</param>
    /// <param name="cancel">Runs when the player stays out of it.</param>
    public static void Show(PlayerInfo opponent, FormationKey attack, int leastHeroes, bool autoProceed, Action proceed, Action cancel)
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
