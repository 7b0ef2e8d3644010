namespace Vellumbra.Levels;

/// <summary>Which world, zone and battle the player is in, and what has been won there.</summary>
public partial class StageManager : Single<StageManager>, IKeepsRecords
{
    /// <inheritdoc cref="StateLevelData.PaidFight"/>
    private PaidFight? paidFight;

    /// <summary>Runs the present battle.</summary>
    public ILevelManager? CurrentLevelManager { get; private set; }

    public int? CurrentWorldDefinitionId { get; private set; }

    /// <summary>The zone that the player is in; none outside a zone.</summary>
    public ZoneProgressionData? CurrentZoneProgress { get; private set; }

    /// <summary>The zone that was left last, since the start of the game.</summary>
    public ZoneProgressionData? LastZoneProgress { get; private set; }

    public Dictionary<int, WorldProgressionData> WorldProgress { get; private set; } = [];

    public IReadOnlyDictionary<int, WorldDefinition> WorldDefinitions { get; private set; } = new Dictionary<int, WorldDefinition>();

    public Dictionary<int, DungeonProgressData> DungeonProgressById { get; private set; } = [];

    public IReadOnlyDictionary<int, DungeonDefinition> DungeonDefinitions { get; private set; } = new Dictionary<int, DungeonDefinition>();

    public int RemainingFreeDungeonsToday { get; set; }

    /// <summary>The record in which all this is kept.</summary>
    public StateLevelData? LevelState { get; private set; }

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Levels;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.LevelData, data.WorldDefinitionsById, data.DungeonDefinitions);

    public void SetState(StateLevelData state, IReadOnlyDictionary<int, WorldDefinition> worlds, IEnumerable<DungeonDefinition> dungeons)
    {
        LevelState = RecordGuard.Need(state);
        RemainingFreeDungeonsToday = state.DungeonProgress == null ? GameDefinitions.GetDailyDungeonTokens(false) : state.RemainingFreeDungeonsToday;
        WorldDefinitions = worlds;
        WorldProgress = state.WorldProgress ?? [];
        CurrentZoneProgress = state.CurrentZoneProgress;
        CurrentWorldDefinitionId = state.CurrentWorldDefinitionId;
        paidFight = state.PaidFight;
        DungeonProgressById = (state.DungeonProgress ?? []).ToDictionary(dungeon => dungeon.DungeonId);
        DungeonDefinitions = dungeons.ToDictionary(dungeon => dungeon.Id);
        Engine.One<UIUpdater>()?.SetGameMenuVisibility(false);
        foreach (var progress in WorldProgress.Values)
        {
            FillDailyValues(progress);
        }

        // The first tutorial leads into the first zone from outside.
        if (Engine.One<TutorialManager>()?.IsFirstZoneAhead() == true)
        {
            (CurrentZoneProgress, CurrentWorldDefinitionId) = (null, 0);
        }
    }

    public void SaveState()
    {
        if (LevelState == null)
        {
            return;
        }

        ResetDailyZoneProgress();
        LevelState.CurrentWorldDefinitionId = CurrentWorldDefinitionId;
        LevelState.CurrentZoneProgress = CurrentZoneProgress;
        LevelState.PaidFight = paidFight;
        LevelState.WorldProgress = WorldProgress;
        LevelState.DungeonProgress = [.. DungeonProgressById.Values];
        LevelState.RemainingFreeDungeonsToday = RemainingFreeDungeonsToday;
        ServerManager.Instance.SaveLevelData(LevelState, localOnly: true);
    }

    /// <summary>Begins a new day if the game was closed when it came. Breakthroughs since yesterday still count for the daily zone.</summary>
    public void CheckDailyReset()
    {
        if (IsDailyResetDue())
        {
            BeginDay();
        }
    }

    /// <summary>Begins a new day if it has come, and asks for a save.</summary>
    public void ResetDailyZoneProgress()
    {
        if (!IsDailyResetDue())
        {
            return;
        }

        BeginDay();
        foreach (var progress in WorldProgress.Values)
        {
            progress.DailyZoneReinCountAtStart = GameDefinitions.GetMaxHeroBreakthroughCount();
        }

        SaveTimer.Ask();
    }

    public DateTime GetNextDailyReset() => DayOfLastReset().AddDays(1);

    /// <summary>The player has taken the tile of the open zone and stands on it.</summary>
    public void UpdateCurrentZoneCoordinate(Coordinate tile)
    {
        if (!CurrentZoneProgress!.CompletedTiles.Contains(tile))
        {
            CurrentZoneProgress.CompletedTiles.Add(tile);
        }

        CurrentZoneProgress.CurrentTile = tile;
        SaveTimer.Ask();
    }

    /// <summary>In the first mode, if no other is given.</summary>
    public bool IsZoneComplete(int worldId, int zoneId, ZoneMode mode = ZoneMode.Normal) =>
        WorldProgress.GetValueOrDefault(worldId)?.IsZoneComplete(zoneId, mode) == true;

    /// <summary>Every zone with a map was won in the first mode.</summary>
    public bool IsWorldComplete(int worldId) =>
        WorldProgress.GetValueOrDefault(worldId) is { CompletedZonesById.Count: > 0 }
        && MapZones(WorldDefinitions[worldId]).All(zone => IsZoneComplete(worldId, zone.Id));

    public bool IsLastOfWorld(int zoneId) => GetCurrentWorld() is { } world && zoneId == MapZones(world).Max(zone => zone.Id);

    public WorldDefinition? GetCurrentWorld() => CurrentWorldDefinitionId is { } id ? WorldDefinitions.GetValueOrDefault(id) : null;

    public WorldProgressionData? GetCurrentWorldProgress() => CurrentWorldDefinitionId is { } id ? WorldProgress.GetValueOrDefault(id) : null;

    public ZoneDefinition? GetCurrentZone() => CurrentZoneProgress?.ZoneId is { } id ? GetCurrentWorld()?.ZoneDefinitions[id] : null;

    public bool IsInZone() => CurrentZoneProgress != null;

    public bool IsAutoConquestOn() => CurrentZoneProgress is { ShouldAutoConquest: true };

    internal static IEnumerable<ZoneDefinition> MapZones(WorldDefinition world) => world.ZoneDefinitions.Where(zone => zone.ZoneType == ZoneType.TileMap);

    private DateTime DayOfLastReset() => (LevelState!.LastDailyReset ?? LevelState.LastUpdated).Date;

    /// <summary>Also when the clock was set back, or there would be none until the day of the last one has come again.</summary>
    private bool IsDailyResetDue() => LevelState != null && DayOfLastReset() != ServerManager.Instance.GetServerNow().Date;

    private void BeginDay()
    {
        foreach (var progress in WorldProgress.Values)
        {
            progress.DailyZoneCollectedRewards.Clear();
            progress.DailyZoneConquestCount = 0;
            progress.DailyZoneBaseLevel = null;
            FillDailyValues(progress);
        }

        RemainingFreeDungeonsToday = GameDefinitions.GetDailyDungeonTokens(true);
        LevelState!.LastDailyReset = ServerManager.Instance.GetServerNow().Date;
    }

    /// <summary>What the daily zone needs. The progress in a world that the game no longer has stays as it is, in case it comes back.</summary>
    private void FillDailyValues(WorldProgressionData progress)
    {
        progress.CollectedRewardStars ??= [];
        progress.DailyZoneCollectedRewards ??= [];
        if (!WorldDefinitions.TryGetValue(progress.WorldDefinitionId, out var world))
        {
            return;
        }

        if (progress.DailyZoneBaseLevel is null or 0)
        {
            progress.DailyZoneBaseLevel = (int)GameDefinitions.GetAdaptiveCreepLevel(world);
        }

        if (progress.DailyZoneReinCountAtStart is null or < 0)
        {
            progress.DailyZoneReinCountAtStart = GameDefinitions.GetMaxHeroBreakthroughCount();
        }
    }
}
