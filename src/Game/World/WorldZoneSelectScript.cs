namespace Vellumbra.World;

/// <summary>Where the player chooses among worlds and zones.</summary>
public sealed class WorldZoneSelectScript : Screen<WorldZoneSelectScript>
{
    private const int StarsToOpen = 10;

    // Counted from the first zone of a world: what opens, and the zone that must be won for it in any mode.
    private const int SurvivalZone = 10;
    private const int SurvivalKey = 4;
    private const int DailyZone = 11;
    private const int DailyKey = 9;

    private const float SecondsToRead = 3;

    public WorldDefinition? CurrentWorldDefinition { get; private set; }

    /// <summary>The stage manager's own record.</summary>
    public WorldProgressionData? CurrentWorldProgress { get; private set; }

    public Sprite Backdrop { get; set; }

    public Label WorldNameLabel { get; set; }

    /// <summary>In the order of the zones along the road.</summary>
    public ZoneSelectButtonScript[] ZoneButtons { get; set; }

    public ZoneInfoDisplayScript ZoneInfoDisplayScript { get; set; }

    public SurvivalZoneInfoDisplayScript SurvivalZoneInfoDisplayScript { get; set; }

    public AdaptiveZoneInfoDisplay AdaptiveZoneInfoDisplay { get; set; }

    public Button PrevZoneButton { get; set; }

    public Button NextZoneButton { get; set; }

    /// <summary>Lies over a world that is not open yet, and takes the presses.</summary>
    public SceneObject ZoneLockShroud { get; set; }

    public Label ZoneLockLabel { get; set; }

    public WorldStarsRewardBar WorldStarsRewardBar { get; set; }

    public void SetWorld(WorldDefinition world, WorldProgressionData progress)
    {
        (CurrentWorldDefinition, CurrentWorldProgress) = (world, progress);
        Refresh();
    }

    /// <summary>Shows the present world with its first zone that is still to be won.</summary>
    public void Refresh()
    {
        if (!IsOpen || CurrentWorldDefinition is not { } world)
        {
            return;
        }

        WorldNameLabel.Text = world.Name;
        Backdrop.Picture = Engine.Content!.FindPicture($"land-{world.Id}");
        PrevZoneButton.CanUse = FindWorld(-1) != null;
        NextZoneButton.CanUse = FindWorld(1) != null;
        ReloadZoneButtons();
        SetWorldLockShroud();
        SelectZone(GetNextUncompletedZone(), !ZoneLockShroud.Active);
        WorldStarsRewardBar.Set(world, CurrentWorldProgress!);
    }

    /// <summary>Opens the map's page, or closes it.</summary>
    public void SetVisible(bool visible) => Engine.One<UIUpdater>()?.SetWorldOrZoneVisibility(visible);

    /// <summary>The zones' buttons show records that have changed.</summary>
    public void ReloadZoneButtons()
    {
        Rebuild();
        RefreshSurvivalButton();
    }

    /// <param name="showEnter">The zone can be entered.</param>
    public void SelectZone(ZoneDefinition zone, bool showEnter)
    {
        foreach (var button in ZoneButtons)
        {
            button.SetSelected(button.ZoneDefinition == zone);
        }

        ZoneInfoDisplayScript.Object.Active = zone.ZoneType == ZoneType.TileMap;
        SurvivalZoneInfoDisplayScript.Object.Active = zone.ZoneType == ZoneType.Survival;
        AdaptiveZoneInfoDisplay.Object.Active = zone.ZoneType == ZoneType.AdaptiveTileMap;
        var world = CurrentWorldDefinition!;
        switch (zone.ZoneType)
        {
            case ZoneType.Survival:
                SurvivalZoneInfoDisplayScript.Setup(world, zone);
                break;
            case ZoneType.AdaptiveTileMap:
                AdaptiveZoneInfoDisplay.Setup(world, zone);
                break;
            default:
                ZoneInfoDisplayScript.Setup(world, zone, showEnter, CompletedModes(zone), GetNextUncompletedModeForZone(zone));
                break;
        }
    }

    /// <summary>Tells what opens a zone that is shut.</summary>
    public void ShowKey(ZoneDefinition zone) => TransientNotifcationPopup.Instance.Show(
        $"Conquer {CurrentWorldDefinition!.ZoneDefinitions[GetKey(zone.Id)].Name} to unlock {zone.Name}", SecondsToRead);

    /// <summary>Shows the player's place in the survival zone, if he can go there and the server can be asked.</summary>
    public void RefreshSurvivalButton()
    {
        var worldId = CurrentWorldDefinition!.Id;
        if (Array.Find(ZoneButtons, one => one is { IsOpen: true, ZoneDefinition.ZoneType: ZoneType.Survival }) is not { } button)
        {
            return;
        }

        if (Platform.Current.IsConnected)
        {
            Ask(() => ServerManager.Instance.GetSurvivalRankingTable(worldId, refresh: false), button.ShowRank, failed: () => button.ShowRank(null));
        }
        else
        {
            button.ShowRank(null);
        }
    }

    public void NextWorld() => StepTo(1);

    public void PrevWorld() => StepTo(-1);

    protected override void Enabled() => Refresh();

    protected override void Rebuild()
    {
        var zones = CurrentWorldDefinition?.ZoneDefinitions ?? [];
        foreach (var (i, button) in ZoneButtons.Index())
        {
            button.Object.Active = i < zones.Count;
            if (button.Object.Active)
            {
                button.Set(zones[i], CurrentWorldProgress!, IsZoneEnabled(i));
            }
        }
    }

    private WorldDefinition? FindWorld(int step) => StageManager.Instance.WorldDefinitions.GetValueOrDefault(CurrentWorldDefinition!.Id + step);

    private void StepTo(int step)
    {
        if (FindWorld(step) is { } world)
        {
            StageManager.Instance.SelectWorld(world);
        }
    }

    private List<ZoneMode> CompletedModes(ZoneDefinition zone) => CurrentWorldProgress!.CompletedZonesById.GetValueOrDefault(zone.Id) ?? [];

    private bool IsZoneEnabled(int zoneId) => zoneId switch
    {
        0 => true,
        SurvivalZone or DailyZone => CurrentWorldProgress!.CompletedZonesById.ContainsKey(GetKey(zoneId)),
        _ => CurrentWorldProgress!.IsZoneComplete(GetKey(zoneId), ZoneMode.Normal),
    };

    /// <summary>The survival and the daily zone open sideways from the road; along it, each zone opens the next.</summary>
    private static int GetKey(int zoneId) => zoneId switch
    {
        SurvivalZone => SurvivalKey,
        DailyZone => DailyKey,
        _ => zoneId - 1,
    };

    private void SetWorldLockShroud()
    {
        var world = CurrentWorldDefinition!;
        ZoneLockShroud.Active = !GameDefinitions.IsZoneModeUnlocked(world.Id, 0, ZoneMode.Normal);
        if (ZoneLockShroud.Active)
        {
            var stages = StageManager.Instance;
            var previous = stages.WorldDefinitions[world.Id - 1];
            var stars = stages.WorldProgress.TryGetValue(previous.Id, out var progress) ? GameDefinitions.GetCollectedStarsForWorld(progress) : 0;

            // Stars of the harder modes don't open the way through the last zone.
            ZoneLockLabel.Text = stars < StarsToOpen
                ? $"Get {StarsToOpen} stars in {previous.Name} to unlock this zone"
                : $"Conquer {previous.ZoneDefinitions[DailyKey].Name} in {previous.Name} to unlock this zone";
        }
    }

    private ZoneDefinition GetNextUncompletedZone()
    {
        var zones = CurrentWorldDefinition!.ZoneDefinitions;
        return zones.Find(zone => zone.ZoneType == ZoneType.TileMap && CompletedModes(zone).Count == 0)
            ?? zones.Find(zone => zone.ZoneType == ZoneType.AdaptiveTileMap)
            ?? zones[0];
    }

    private ZoneMode GetNextUncompletedModeForZone(ZoneDefinition zone) => Enum.GetValues<ZoneMode>().Except(CompletedModes(zone)).FirstOrDefault();
}
