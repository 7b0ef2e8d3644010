namespace Vellumbra.Heroes.Roster;

/// <summary>The player's heroes and the formations they stand in.</summary>
public partial class HeroManager : Single<HeroManager>, IKeepsRecords
{
    /// <summary>Heroes that anybody may hold; levels and perks add to it.</summary>
    public const int MAX_HEROES_BASE = 30;

    private readonly Dictionary<string, List<JobBasedHeroModel>> cachedPlayerHeroes = [];

    private StateHeroData? state;

    /// <summary>The highest id ever given: a record may still name a hero who is gone.</summary>
    private int lastHeroId;

    private bool powerChanged;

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
    public DateTime LastRefresh => state?.LastRefresh ?? default;

    public int? AvatarHeroId => state?.AvatarHeroId;

    /// <summary>The id for the next new hero: above every one given or still named somewhere.</summary>
    public int NextHeroId
    {
        get
        {
            var stages = Engine.One<StageManager>();
            IEnumerable<ZoneProgressionData?> runs = [stages?.CurrentZoneProgress, .. stages?.LevelState?.PlacesByServer?.Values.Select(place => place.ZoneProgress) ?? []];
            IEnumerable<int> named =
            [
                lastHeroId,
                AvatarHeroId ?? 0,
                .. Heroes.Select(hero => hero.Id),
                .. runs.SelectMany(run => run?.HeroHealthById?.Keys.AsEnumerable() ?? []),
            ];
            return named.Max() + 1;
        }
    }

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Heroes;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.HeroData);

    public void SetState(StateHeroData record)
    {
        state = RecordGuard.Need(record);
        record.PlayerHeroes ??= [];
        foreach (var model in record.PlayerHeroes)
        {
            RemoveMissingItems(model);
        }

        ForgetOldSkillTrees(record.PlayerHeroes);
        SeraphMeterExperience = record.SeraphMeterExperience;
        lastHeroId = record.PlayerHeroes.Select(hero => hero.Id).DefaultIfEmpty().Max();
        Heroes = [.. record.PlayerHeroes.Select(hero => HeroFactory.Instance.Build(hero, ServerManager.GetPlayerId(), deferStatCalc: true))];
        RecruitableHeroes = [.. (record.RecruitableHeroes ?? []).Select(HeroFactory.Instance.Build)];

        if (ServerManager.Instance.PlayerInfo.HeroFormations?.ContainsKey(FormationKey.PVE_1) != true)
        {
            SeraphMeterExperience = record.SeraphMeterExperience / 10;
            SaveFormation(FormationKey.PVE_1, FormationManager.GetOldFormation(ServerManager.GetPlayerId(), record.HeroIdsOfActiveSpells), save: false);
        }

        FormationManager.CleanPlayerFormations();
        ReturnToPveFormation();
    }

    /// <summary>While nobody fights other players or prepares for it, heroes count the runes and orbs of the formation that fights creeps.</summary>
    public void ReturnToPveFormation()
    {
        FormationManager.Instance.ActivateFormation(GetActiveFormationKey(FormationKey.PVE_1));
        Heroes.ForEach(hero => hero.RecalculateStats());
        powerChanged = true;

        // An open screen must let go of the heroes that it has shown so far.
        HeroesChanged?.Invoke(Heroes);
    }

    public void SaveState()
    {
        powerChanged = true;
        lastHeroId = NextHeroId - 1;
        if (state == null)
        {
            return;
        }

        state.SeraphMeterExperience = SeraphMeterExperience;
        state.PlayerHeroes = [.. Heroes.Select(hero => hero.GetModel())];
        if (Engine.One<SpellManager>() is { } spells)
        {
            state.HeroIdsOfActiveSpells = [.. spells.GetHeroIdsOfActiveSpells()];
        }

        ServerManager.Instance.SaveHeroData(state, localOnly: true);
    }

    /// <summary>The player's face or power may have changed: asks for a save, and shows them anew.</summary>
    public void MarkChanged()
    {
        powerChanged = true;
        SaveTimer.Ask();
    }

    /// <summary>Tells the screens that heroes have come, gone or changed, and asks for a save.</summary>
    public void NotifyHeroesChanged()
    {
        HeroesChanged?.Invoke(Heroes);
        MarkChanged();
    }

    /// <summary>After a change to one hero that may strengthen or weaken the whole party, as some orbs do.</summary>
    public void RefreshParty()
    {
        FormationManager.Instance.RefreshActiveFormation();
        Heroes.ForEach(hero => hero.Refresh());
        NotifyHeroesChanged();
    }

    /// <summary>Prices on the screens may have fallen.</summary>
    public void OnResearchCompleted(ResearchViewModel research)
    {
        if (research.ResearchType == ResearchType.DecreaseHeroUpgradeCost)
        {
            HeroesChanged?.Invoke(Heroes);
        }
    }

    public long GetSeraphMeterLevel() => (SeraphMeterExperience / GameStats.Configuration.HeroTalentPremiumRandomRange) + 1;

    /// <summary>The player's power costs a rebuild of the strongest heroes, so it is shown anew once a step at most.</summary>
    protected override void LateFrame()
    {
        if (powerChanged)
        {
            powerChanged = false;
            Engine.One<UIUpdater>()?.RefreshPlayerPower();
        }
    }

    private static void RemoveMissingItems(JobBasedHeroModel model)
    {
        foreach (var (slot, id) in (model.Equipment ?? []).ToList())
        {
            if (ItemManager.Instance.GetItem(id, ServerManager.GetPlayerId()) == null)
            {
                Log.Error($"Equipped item that does not exist in PlayerItems[{slot}, {id}]");
                model.Equipment!.Remove(slot);
            }
        }
    }
}
