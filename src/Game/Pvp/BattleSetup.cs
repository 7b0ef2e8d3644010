namespace Vellumbra.Pvp;

/// <summary>What comes between the choice of an opponent and the battle.</summary>
internal static class BattleSetup
{
    /// <summary>Goes on at once: the panel that shows both formations is still to come.</summary>
    /// <param name="opponent">His heroes and items are known already.</param>
    /// <param name="attack">The first of the formations to choose from.</param>
    /// <param name="leastHeroes">Without so many there is no battle.</param>
    /// <param name="autoProceed">Begin after 5 s unless the player objects.</param>
    /// <param name="proceed">Begins it.</param>
    /// <param name="cancel">Runs when the player stays out of it.</param>
    [Soon]
    public static void Show(PlayerInfo opponent, FormationKey attack, int leastHeroes, bool autoProceed, Action proceed, Action cancel)
    {
        FormationManager.Instance.ActivateFormation(HeroManager.Instance.GetActiveFormationKey(attack));
        if (FormationManager.Instance.GetActiveFormationHeroes(false).Count >= leastHeroes)
        {
            proceed();
        }
        else
        {
            OkayDialog.Instance.Show($"{leastHeroes} heroes of any level are required to enter this Arena!");
            cancel();
        }
    }
}
