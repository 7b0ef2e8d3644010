namespace Vellumbra.Heroes.Roster;

public partial class HeroManager
{
    /// <summary>By position; whom the player does not have is left out.</summary>
    public OrderedDictionary<int, JobBasedHeroModel> GetPlayerHeroModels(string playerId, Dictionary<int, int>? heroIdByPosition)
    {
        var models = new OrderedDictionary<int, JobBasedHeroModel>();
        foreach (var (position, id) in heroIdByPosition ?? [])
        {
            if (position is >= 0 and < Formations.Positions && Find(id) is { } model)
            {
                models.Add(position, model);
            }
        }

        return models;

        // The player's own record is only as new as the last save; the heroes themselves are what they are now.
        JobBasedHeroModel? Find(int id) => IsLocal(playerId)
            ? Heroes.Find(hero => hero.Id == id)?.GetModel()
            : Cached(playerId).Find(hero => hero.Id == id);
    }

    /// <summary>The roster's own heroes by position.</summary>
    public OrderedDictionary<int, JobBasedHeroViewModel> GetPlayerHeroViewModels(HeroFormation formation) =>
        new(formation.HeroIdByPosition.Select(place => KeyValuePair.Create(place.Key, Heroes.Single(hero => hero.Id == place.Value))));

    /// <summary>New runtime heroes of any player by position, for a battle or a show.</summary>
    public OrderedDictionary<int, JobBasedHeroViewModel> GetPlayerHeroViewModels(
        string playerId, Dictionary<int, int>? heroIdByPosition, bool includeZoneBonuses = false, bool deferStatCalc = false) =>
        new(GetPlayerHeroModels(playerId, heroIdByPosition).Select(place =>
            KeyValuePair.Create(place.Key, HeroFactory.Instance.Build(place.Value, playerId, includeZoneBonuses, deferStatCalc))));

    /// <summary>The heroes of the single formation of old saves.</summary>
    public List<JobBasedHeroViewModel> GetPlayerActiveHeroesLegacy(string playerId) => IsLocal(playerId)
        ? Heroes.FindAll(hero => hero.IsActive && hero.FormationPosition != -1)
        : [.. Cached(playerId)
            .Where(hero => hero.IsActive && hero.FormationPosition != -1)
            .Select(hero => HeroFactory.Instance.Build(hero, playerId))];

    /// <summary>Keeps another player's heroes, so that they can be built.</summary>
    public void CacheOpponentHeroes(StateHeroData record)
    {
        if (!IsLocal(record.PlayerId))
        {
            List<JobBasedHeroModel> heroes = [.. record.PlayerHeroes ?? []];
            heroes.ForEach(HeroFactory.Instance.TakeUpKnownJob);
            cachedPlayerHeroes[record.PlayerId] = heroes;
        }
    }

    /// <summary>One that was never made begins as a copy of the first of its kind.</summary>
    public HeroFormation GetFormation(FormationKey key) => FormationManager.Instance.GetFormation(ServerManager.Instance.PlayerInfo, key);

    /// <summary>Stores a copy and makes the given formation the active one: what is edited further is not stored until the next save.</summary>
    public void SaveFormation(FormationKey key, HeroFormation formation, bool save)
    {
        var player = ServerManager.Instance.PlayerInfo;
        (player.HeroFormations ??= [])[key] = DeepCloneHelper.DeepClone(formation);
        FormationManager.Instance.SetActiveFormation(ServerManager.GetPlayerId(), key, formation);
        if (save)
        {
            ServerManager.Instance.SavePlayerInfo(localOnly: true);
        }
    }

    public Dictionary<FormationKey, HeroFormation> GetPlayerFormations() => ServerManager.Instance.PlayerInfo.HeroFormations ??= [];

    /// <summary>The formation chosen last among those that begin with the given one.</summary>
    public FormationKey GetActiveFormationKey(FormationKey baseKey) =>
        ServerManager.Instance.PlayerInfo.ActiveFormations?.TryGetValue(baseKey, out var key) == true ? key : baseKey;

    public void SetActiveFormationKey(FormationKey baseKey, FormationKey key)
    {
        (ServerManager.Instance.PlayerInfo.ActiveFormations ??= [])[baseKey] = key;
        ServerManager.Instance.SavePlayerInfo(localOnly: true);
    }

    /// <summary>The player's power: that of the strongest heroes that fit a formation.</summary>
    public double GetPlayerPowerIncludingInactive(bool includeZoneBonuses)
    {
        var strongest = Heroes
            .Select(hero => (Hero: hero, Power: hero.PowerRating))
            .OrderByDescending(one => one.Power)
            .Take(GameDefinitions.GetFormationSlotCount(ServerManager.Instance.PlayerInfo.CaptainLevel));
        return includeZoneBonuses
            ? strongest.Sum(one => one.Power)
            : strongest.Sum(one => HeroFactory.Instance.GetPowerRating(one.Hero.GetModel(), ServerManager.GetPlayerId(), includeZoneBonuses: false));
    }

    /// <summary>The hero that stands for the player: the chosen one, else the strongest.</summary>
    public JobBasedHeroViewModel GetAvatarHero() =>
        Heroes.Find(hero => hero.Id == AvatarHeroId) ?? Heroes.MaxBy(hero => hero.PowerRating) ?? throw new InvalidOperationException("The player has no heroes.");

    /// <summary>What any hero wears, here or left behind.</summary>
    public List<int> GetAllEquippedItemIds() => [.. Heroes.SelectMany(hero => hero.EquippedItems.Values).Select(item => item.Id), .. LeftBehind.Instance.Items];

    /// <summary>The orbs placed in any job of any hero, here or left behind.</summary>
    public List<int> GetAllEquippedOrbIds() => [.. Heroes.SelectMany(hero => hero.Jobs).SelectMany(job => job.MasteryOrbs.Values), .. LeftBehind.Instance.Items];

    public bool IsItemEquipped(OwnedItem item) => Wearer(item) != null;

    public JobBasedHeroModel? GetHeroWithEquipment(OwnedItem item) => Wearer(item)?.GetModel();

    public JobBasedHeroViewModel CloneHero(JobBasedHeroViewModel hero) => HeroFactory.Instance.Build(hero.GetModel());

    /// <summary>Forgets a body that has left the battle.</summary>
    public void RemoveHeroObject(SceneObject battleObject)
    {
        if (HeroMap.Count > 0)
        {
            Remove(HeroMap);
            Remove(OpponentHeroMap);
        }

        void Remove(Dictionary<JobBasedHeroViewModel, SceneObject> map)
        {
            foreach (var (hero, _) in map.Where(entry => entry.Value == battleObject))
            {
                map.Remove(hero);
            }
        }
    }

    private static bool IsLocal(string playerId) => playerId == ServerManager.GetPlayerId();

    private List<JobBasedHeroModel> Cached(string playerId) =>
        cachedPlayerHeroes.GetValueOrDefault(playerId) ?? throw new ArgumentException("Trying to access player that has not been loaded.", nameof(playerId));

    private JobBasedHeroViewModel? Wearer(OwnedItem item) => Heroes.Find(hero => hero.Wears(item));
}
