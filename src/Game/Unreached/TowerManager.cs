namespace Vellumbra.Unreached;

/// <summary>Keeps the player's towers and says what those of a lane add up to.</summary>
public sealed class TowerManager : Single<TowerManager>
{
    /// <summary>Hears the whole list when a tower has been added.</summary>
    public event Action<IReadOnlyList<TowerViewModel>>? TowersChanged;

    public event Action<TowerViewModel>? TowerChanged;

    public List<TowerViewModel> Towers { get; private set; } = [];

    public void SetState(StateTowerData? state) => Towers = state == null ? GetDefaultTowers() : [.. (state.PlayerTowers ?? []).Select(BuildTower)];

    /// <summary>Towers are part of no record that the player could change yet.</summary>
    public void SaveState()
    {
    }

    public List<TowerViewModel> GetDefaultTowers() => TowerFactory.GetDefaultTowers();

    public TowerViewModel BuildTower(TowerModelBase model) => TowerFactory.Instance.Build(model);

    public IEnumerable<TowerViewModel> GetPlayersActiveTowers() => Towers.Where(tower => tower.IsActive);

    /// <summary>What the active towers of the lane raise, and by how much; a tower without a lane raises nothing.</summary>
    public Dictionary<BuffType, float> GetPlayerTowerBuffs(Lane lane) => GetPlayersActiveTowers()
        .OfType<BuffTowerViewModel>()
        .Where(tower => tower.Lane == lane)
        .GroupBy(tower => tower.BuffType)
        .ToDictionary(kind => kind.Key, kind => kind.Sum(tower => tower.BuffPercentage));

    public bool AddTower(TowerViewModel tower)
    {
        Towers.Add(tower);
        TowersChanged?.Invoke(Towers);
        return true;
    }

    public void NotifyTowerChanged(TowerViewModel tower) => TowerChanged?.Invoke(tower);

    /// <summary>No research changes towers.</summary>
    public void ApplyResearch(ResearchViewModel research)
    {
    }
}
