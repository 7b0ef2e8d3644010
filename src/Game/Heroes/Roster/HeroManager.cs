namespace Vellumbra.Heroes.Roster;

/// <summary>The player's heroes and the formations they stand in.</summary>
public partial class HeroManager : Single<HeroManager>
{
    /// <summary>Heroes that anybody may hold; levels and perks add to it.</summary>
    public const int MAX_HEROES_BASE = 30;

    public delegate void HeroesChangedHandler(IReadOnlyList<JobBasedHeroViewModel> heroes);

    public event HeroesChangedHandler? HeroesChanged;

    public List<JobBasedHeroViewModel> Heroes { get; private set; } = [];

    /// <summary>The player's heroes in the running battle and their bodies; the level managers keep it.</summary>
    public Dictionary<JobBasedHeroViewModel, SceneObject> HeroMap { get; } = [];

    /// <summary>The same for the opponent's heroes.</summary>
    public Dictionary<JobBasedHeroViewModel, SceneObject> OpponentHeroMap { get; } = [];

    /// <summary>Fills with each premium recruitment and raises the chance of a rare talent.</summary>
    public long SeraphMeterExperience { get; set; }

    public List<JobBasedHeroViewModel> RecruitableHeroes { get; set; } = [];

    /// <summary>When the recruits were last drawn.</summary>
    public DateTime LastRefresh => throw new NotImplementedException();

    public int? AvatarHeroId => throw new NotImplementedException();

    public void SetState(StateHeroData state) => throw new NotImplementedException();

    /// <summary>Asks for a save, or with <paramref name="now"/> writes at once. Only the local file; the server gets it with the next sync.</summary>
    public void SaveState(bool now) => throw new NotImplementedException();

    /// <summary>Tells the screens that heroes have come, gone or changed, and asks for a save.</summary>
    public void NotifyHeroesChanged() => HeroesChanged?.Invoke(Heroes);

    /// <summary>By position; a hero that the player does not have is left out.</summary>
    public OrderedDictionary<int, JobBasedHeroModel> GetPlayerHeroModels(string playerId, Dictionary<int, int> heroIdByPosition) =>
        throw new NotImplementedException();

    /// <summary>The roster's own heroes by position.</summary>
    public OrderedDictionary<int, JobBasedHeroViewModel> GetPlayerHeroViewModels(HeroFormation formation) => throw new NotImplementedException();

    /// <summary>New runtime heroes of any player by position, for a battle or a show.</summary>
    public OrderedDictionary<int, JobBasedHeroViewModel> GetPlayerHeroViewModels(
        string playerId, Dictionary<int, int> heroIdByPosition, bool includeZoneBonuses, bool deferStatCalc) => throw new NotImplementedException();

    /// <summary>The heroes of the single formation of old saves.</summary>
    public List<JobBasedHeroViewModel> GetPlayerActiveHeroesLegacy(string playerId) => throw new NotImplementedException();

    /// <summary>Keeps another player's heroes, so that they can be built.</summary>
    public void CacheOpponentHeroes(StateHeroData state) => throw new NotImplementedException();

    public HeroFormation GetFormation(FormationKey key) => throw new NotImplementedException();

    /// <summary>Stores a copy of the formation and makes it the active one.</summary>
    public void SaveFormation(FormationKey key, HeroFormation formation, bool save) => throw new NotImplementedException();

    public Dictionary<FormationKey, HeroFormation> GetPlayerFormations() => throw new NotImplementedException();

    /// <summary>The formation chosen last among those that begin with the given one.</summary>
    public FormationKey GetActiveFormationKey(FormationKey baseKey) => throw new NotImplementedException();

    public void SetActiveFormationKey(FormationKey baseKey, FormationKey key) => throw new NotImplementedException();

    /// <summary>The player's power: that of the strongest heroes that fit a formation.</summary>
    public double GetPlayerPowerIncludingInactive(bool includeZoneBonuses) => throw new NotImplementedException();

    /// <summary>The hero that stands for the player: the chosen one, else the strongest.</summary>
    public JobBasedHeroViewModel GetAvatarHero() => throw new NotImplementedException();

    public List<int> GetAllEquippedItemIds() => throw new NotImplementedException();

    /// <summary>The orbs placed in any job of any hero.</summary>
    public List<int> GetAllEquippedOrbIds() => throw new NotImplementedException();

    public bool IsItemEquipped(OwnedItem item) => throw new NotImplementedException();

    public JobBasedHeroModel? GetHeroWithEquipment(OwnedItem item) => throw new NotImplementedException();

    public JobBasedHeroViewModel CloneHero(JobBasedHeroViewModel hero) => throw new NotImplementedException();

    /// <summary>Forgets a body that has left the battle.</summary>
    public void RemoveHeroObject(SceneObject battleObject) => throw new NotImplementedException();
}
