namespace Vellumbra.World;

/// <summary>The page of the open zone: its map, its bonuses, and conquest that goes on by itself.</summary>
public sealed class WorldMapPanelScript : Single<WorldMapPanelScript>
{
    private const int SecondsToObject = 5;
    private const float LeastPlate = 84;
    private const float PlateBorder = 12;

    public Sprite Backdrop { get; set; }

    /// <summary>Hidden while a battle is fought.</summary>
    public SceneObject WorldMap { get; set; }

    public Label ZoneTitleLabel { get; set; }

    public WorldTileMapScript WorldTileMapScript { get; set; }

    public Label BonusesLabel { get; set; }

    public ScrollView BonusesScrollView { get; set; }

    /// <summary>Grows downwards with its lines.</summary>
    public Widget BonusesPlate { get; set; }

    public Toggle AutoConquestButton { get; set; }

    public Label AutoConquestLabel { get; set; }

    /// <summary>Shows only while conquest goes on by itself.</summary>
    public Toggle AutoRepeatButton { get; set; }

    /// <summary>The stage manager's own record, changed in place.</summary>
    public ZoneProgressionData? ZoneProgress { get; private set; }

    public void EnterZone(WorldDefinition world, ZoneDefinition zone, ZoneProgressionData progress)
    {
        ZoneProgress = progress;
        ZoneTitleLabel.Text = $"{zone.Name} - {progress.ZoneMode}";
        Backdrop.Picture = Engine.Content!.FindPicture($"sky-{world.Id}");
        UpdateBonusesLabel(progress.BonusEffects);
        WorldTileMapScript.GenerateMap(world, zone, progress);
        ShowAutoConquestState();
        SetWorldMapVisible(true);
    }

    public void SetWorldMapVisible(bool visible) => WorldMap.Active = visible;

    public void ChangeAutoConquestState(bool newState)
    {
        if (ZoneProgress == null)
        {
            return;
        }

        ZoneProgress.ShouldAutoConquest = newState;
        ShowAutoConquestState();
        if (newState)
        {
            WorldTileMapScript.ContinueAutoConquest();
        }
        else
        {
            StopRoutine(nameof(StartStageDelayed));
        }
    }

    public void ChangeAutoRepeatZoneState(bool newState) => StageManager.Instance.AutoRepeatZone = newState;

    /// <summary>Enters the chosen tile unless the player objects.</summary>
    public void StartStageAuto()
    {
        if (Object.IsActive)
        {
            StartRoutine(nameof(StartStageDelayed), StartStageDelayed());
        }
    }

    public void UpdateBonusesLabel(List<AppliedBonus> bonuses)
    {
        BonusesLabel.Text = bonuses.Count == 0
            ? "No Active Bonuses"
            : string.Concat(bonuses.Select(bonus => $"+{AppliedBonusHelper.GetGain(bonus.BonusType, bonus.PercentageAmount):P0} {bonus.BonusType}({bonus.Duration})\n"));

        // Each bonus ends its line, so that an empty one follows.
        var lines = bonuses.Count == 0 ? BonusesLabel.TextSize.Y : BonusesLabel.TextSize.Y * bonuses.Count / (bonuses.Count + 1);
        UiUtils.SetHeight(BonusesPlate, Math.Max(LeastPlate, lines + (2 * PlateBorder)));
        BonusesScrollView.Size = BonusesScrollView.Size with { Y = lines };
        BonusesScrollView.ResetPosition();
    }

    /// <summary>Whoever leaves the map, but not for a battle, wants to decide himself again.</summary>
    protected override void Disabled()
    {
        if (Engine.One<StageManager>() is { IsStageRunning: false })
        {
            ChangeAutoConquestState(false);
        }
    }

    private IEnumerator<Wait> StartStageDelayed()
    {
        for (var left = SecondsToObject; left > 0; left--)
        {
            AutoConquestLabel.Text = $"Auto Conquest ({left})";
            yield return Wait.Seconds(1);
        }

        if (ZoneProgress!.ShouldAutoConquest)
        {
            WorldTileMapScript.StartStage();
        }
    }

    private void ShowAutoConquestState()
    {
        var isOn = ZoneProgress!.ShouldAutoConquest;
        AutoConquestButton.Set(isOn, notify: false);
        AutoConquestLabel.Text = "Auto Conquest";
        AutoRepeatButton.Object.Active = isOn;
    }
}
