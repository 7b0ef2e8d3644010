namespace Vellumbra.Heroes.Roster;

/// <summary>
/// Who stands where, for each player whose heroes are fighting or shown. Positions 0 to 8 are three rows of three, the
/// first row in front. Nothing here is saved: the formations themselves belong to the player's record.
/// </summary>
public partial class FormationManager : Single<FormationManager>
{
    /// <summary>Makes it the player's active formation and builds its heroes.</summary>
    public void SetActiveFormation(string playerId, FormationKey key, HeroFormation formation) => throw new NotImplementedException();

    /// <summary>The same for the player's own formation; one that is missing begins as a copy of the first of its kind.</summary>
    public void ActivateFormation(FormationKey key) => throw new NotImplementedException();

    public void RefreshActiveFormation() => throw new NotImplementedException();

    public HeroFormation GetFormation(PlayerInfo player, FormationKey key) => throw new NotImplementedException();

    /// <summary>The heroes of the player's active formation by position, without the bonuses of the zone.</summary>
    public OrderedDictionary<int, JobBasedHeroViewModel> GetFormationHeroes(string playerId) => throw new NotImplementedException();

    public OrderedDictionary<int, JobBasedHeroViewModel> GetActiveFormationHeroes(bool includeZoneBonuses) => throw new NotImplementedException();

    /// <summary>Rune slots 0 to 2 belong to the rows, 3 to 5 to the columns.</summary>
    public Dictionary<int, OwnedItem?> GetFormationRunes(string playerId) => throw new NotImplementedException();

    public OwnedItem? GetFormationRune(string playerId, int runeSlot) => throw new NotImplementedException();

    /// <summary>-1 for a hero outside its player's active formation.</summary>
    public int GetFormationPosition(JobBasedHeroViewModel hero) => throw new NotImplementedException();

    public static List<FormationKey> GetFormationsWithHero(int heroId) => throw new NotImplementedException();

    public void RemoveHeroFromAllFormations(int heroId) => throw new NotImplementedException();

    /// <summary>Takes heroes that the player no longer has out of all formations.</summary>
    public static void CleanPlayerFormations() => throw new NotImplementedException();
}
