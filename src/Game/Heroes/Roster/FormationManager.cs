namespace Vellumbra.Heroes.Roster;

/// <summary>
/// Who stands where, for each player whose heroes are fighting or shown. Positions 0 to 8 are three rows of three, the
/// first row in front. Nothing here is saved: the formations themselves belong to the player's record.
/// </summary>
public sealed class FormationManager
{
    /// <summary>Formations for the league of five hold no more heroes.</summary>
    private const int LeagueHeroes = 5;

    private readonly Dictionary<string, ActiveFormation> active = [];

    public static FormationManager Instance => Engine.Current.Own<FormationManager>();

    /// <summary>Makes it the player's active formation. Its heroes are built when somebody asks for them.</summary>
    public void SetActiveFormation(string playerId, FormationKey key, HeroFormation formation)
    {
        active[playerId] = new(playerId, key, formation);
        if (playerId == ServerManager.GetPlayerId())
        {
            Engine.Current.One<SpellManager>()?.SetActiveSpells(formation);
        }
    }

    /// <summary>The same for the player's own formation; one that is missing begins as a copy of the first of its kind.</summary>
    public void ActivateFormation(FormationKey key) =>
        SetActiveFormation(ServerManager.GetPlayerId(), key, GetFormation(ServerManager.Instance.PlayerInfo, key));

    /// <summary>During a battle it stays as it has taken the field; coming home refreshes it.</summary>
    public void RefreshActiveFormation()
    {
        if (Engine.Current.One<StageManager>()?.IsBattleRunning() != true && active.TryGetValue(ServerManager.GetPlayerId(), out var own))
        {
            ActivateFormation(own.Key);
        }
    }

    public HeroFormation GetFormation(PlayerInfo player, FormationKey key)
    {
        var formations = player.HeroFormations ??= [];
        return formations.GetOrAdd(key, () => FirstOf(player, formations, key));
    }

    /// <summary>The heroes of old saves by their places.</summary>
    public static OrderedDictionary<int, JobBasedHeroViewModel> GetLegacyFormation(string playerId) =>
        new(HeroManager.Instance.GetPlayerActiveHeroesLegacy(playerId).DistinctBy(hero => hero.FormationPosition)
            .Select(hero => KeyValuePair.Create(hero.FormationPosition, hero)));

    /// <summary>The single formation of old saves, and of a new player's first hero.</summary>
    public static HeroFormation GetOldFormation(string playerId, List<int>? spells) => new()
    {
        HeroIdByPosition = GetLegacyFormation(playerId).ToDictionary(place => place.Key, place => place.Value.Id),
        RuneIdByPosition = playerId == ServerManager.GetPlayerId() ? new(RuneManager.Instance.GetEquippedRunes()) : [],
        HeroIdsOfActiveSpells = [.. spells ?? []],
    };

    /// <summary>The heroes of the player's active formation by position, without the bonuses of the zone.</summary>
    public OrderedDictionary<int, JobBasedHeroViewModel> GetFormationHeroes(string playerId) => active.GetValueOrDefault(playerId)?.Heroes ?? [];

    public OrderedDictionary<int, JobBasedHeroViewModel> GetActiveFormationHeroes(bool includeZoneBonuses)
    {
        var own = active.GetValueOrDefault(ServerManager.GetPlayerId());
        return (includeZoneBonuses ? own?.HeroesWithZoneBonuses : own?.Heroes) ?? [];
    }

    /// <summary>Is there somebody in the player's active formation to fight? If not, he is told.</summary>
    public bool CheckHasHeroes()
    {
        if (GetActiveFormationHeroes(false).Count > 0)
        {
            return true;
        }

        OkayDialog.Instance.Show("There are no heroes in the selected formation. Please add some heroes or switch formation and try again.");
        return false;
    }

    /// <summary>Rune slots 0 to 2 belong to the rows, 3 to 5 to the columns.</summary>
    public Dictionary<int, OwnedItem?> GetFormationRunes(string playerId) => active.GetValueOrDefault(playerId)?.Runes ?? [];

    public OwnedItem? GetFormationRune(string playerId, int runeSlot) => active.GetValueOrDefault(playerId)?.Runes.GetValueOrDefault(runeSlot);

    /// <summary>-1 for a hero outside its player's active formation.</summary>
    public int GetFormationPosition(JobBasedHeroViewModel hero)
    {
        foreach (var (position, id) in active.GetValueOrDefault(hero.PlayerId)?.Formation.HeroIdByPosition ?? [])
        {
            if (id == hero.Id)
            {
                return position;
            }
        }

        return -1;
    }

    /// <summary>How many heroes may stand in it. Only against creeps does that grow with the captain's level.</summary>
    public static int GetMaxHeroes(FormationKey key, int captainLevel) => key switch
    {
        >= FormationKey.ELO_5V5_PVP_1 => LeagueHeroes,
        >= FormationKey.CLASSIC_PVP_1 => Formations.Positions,
        _ => GameDefinitions.GetFormationSlotCount(captainLevel),
    };

    /// <summary>With fewer heroes it can't be saved.</summary>
    public static int GetLeastHeroes(FormationKey key) => key switch
    {
        >= FormationKey.ELO_5V5_PVP_1 => LeagueHeroes,
        >= FormationKey.CLASSIC_PVP_1 => 3,
        _ => 0,
    };

    public static List<FormationKey> GetFormationsWithHero(int heroId) =>
        [.. HeroManager.Instance.GetPlayerFormations().Where(entry => entry.Value.HeroIdByPosition.ContainsValue(heroId)).Select(entry => entry.Key)];

    public void RemoveHeroFromAllFormations(int heroId)
    {
        foreach (var formation in HeroManager.Instance.GetPlayerFormations().Values)
        {
            Remove(formation, id => id == heroId);
        }

        RefreshActiveFormation();
    }

    /// <summary>Takes heroes that the player no longer has out of all formations.</summary>
    public static void CleanPlayerFormations()
    {
        HashSet<int> owned = [.. HeroManager.Instance.Heroes.Select(hero => hero.Id)];
        foreach (var formation in HeroManager.Instance.GetPlayerFormations().Values)
        {
            Remove(formation, id => !owned.Contains(id));
        }
    }

    private static void Remove(HeroFormation formation, Predicate<int> isGone)
    {
        foreach (var (position, _) in formation.HeroIdByPosition.Where(place => isGone(place.Value)).ToList())
        {
            formation.HeroIdByPosition.Remove(position);
        }

        formation.HeroIdsOfActiveSpells?.RemoveAll(isGone);
    }

    private static HeroFormation FirstOf(PlayerInfo player, Dictionary<FormationKey, HeroFormation> formations, FormationKey key)
    {
        if (key > FormationKey.ELO_5V5_PVP_1 && formations.TryGetValue(FormationKey.ELO_5V5_PVP_1, out var first))
        {
            return DeepCloneHelper.DeepClone(first);
        }

        if (!formations.TryGetValue(FormationKey.PVE_1, out first))
        {
            return GetOldFormation(player.PlayerId, null);
        }

        var copy = DeepCloneHelper.DeepClone(first);
        if (key >= FormationKey.ELO_5V5_PVP_1)
        {
            int[] heroes = [.. copy.HeroIdByPosition.Values.Take(LeagueHeroes)];
            Remove(copy, id => !heroes.Contains(id));
        }

        return copy;
    }

    private sealed class ActiveFormation(string playerId, FormationKey key, HeroFormation formation)
    {
        private OrderedDictionary<int, JobBasedHeroViewModel>? heroes;
        private OrderedDictionary<int, JobBasedHeroViewModel>? heroesWithZoneBonuses;

        public FormationKey Key { get; } = key;

        /// <summary>The object itself: an editor that moves heroes in it changes who stands where at once.</summary>
        public HeroFormation Formation { get; } = formation;

        public Dictionary<int, OwnedItem?> Runes { get; } = RuneManager.Instance.GetRunes(playerId, formation.RuneIdByPosition);

        public OrderedDictionary<int, JobBasedHeroViewModel> Heroes
        {
            get
            {
                if (heroes == null)
                {
                    // Each hero's numbers depend on the orbs of all: they must be found here while the numbers are worked out.
                    heroes = HeroManager.Instance.GetPlayerHeroViewModels(playerId, Formation.HeroIdByPosition, deferStatCalc: true);
                    foreach (var hero in heroes.Values)
                    {
                        hero.RecalculateStats();
                    }
                }

                return heroes;
            }
        }

        public OrderedDictionary<int, JobBasedHeroViewModel> HeroesWithZoneBonuses =>
            heroesWithZoneBonuses ??= HeroManager.Instance.GetPlayerHeroViewModels(playerId, Formation.HeroIdByPosition, includeZoneBonuses: true);
    }
}
