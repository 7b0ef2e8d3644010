/*
 * Fills the panel for one zone and lets the player change the mode and enter. Setup keeps the
 * world, zone, won modes and chosen mode in fields, then branches on the zone's type: a tile map
 * is described from its stages at once, a survival zone through the ranking table it asks the
 * server for. A mode button leads to SetZoneMode, which runs Setup again on the stored fields, and
 * EnterSelectedZone hands the same fields to the stage manager. Setup must therefore come before
 * EnterSelectedZone.
 */
namespace Vellumbra.World;

/// <summary>Tells about a zone with a map: who waits there, what he leaves behind, and in which modes it was won. Of other zones it knows little.</summary>
public sealed class ZoneInfoDisplayScript : Screen<ZoneInfoDisplayScript>
{
    private WorldDefinition? world;
    private ZoneDefinition? zone;
    private List<ZoneMode> completed = [];
    private ZoneMode selectedMode;

    public Label ZoneModeLabel { get; set; }

    public Label Description { get; set; }

    /// <summary>The castle at the zone's end.</summary>
    public Sprite Icon { get; set; }

    public Label AveragePowerLabel { get; set; }

    public ItemDisplayGridScript RewardItemGrid { get; set; }

    /// <summary>One of those who wait there stands here.</summary>
    public Widget EnemiesGrid { get; set; }

    public ZoneModeProperty[] ModeButtons { get; set; }

    public Button EnterButton { get; set; }

    /// <summary>In the place of the button: what opens the zone in this mode.</summary>
    public Label NotOpen { get; set; }

    public void Setup(WorldDefinition world, ZoneDefinition zone, bool showEnter, List<ZoneMode> completed, ZoneMode mode)
    {
        (this.world, this.zone, this.completed, selectedMode) = (world, zone, completed, mode);
        // Both branches below write over this name; it stays for a zone of another type.
        ZoneModeLabel.Text = zone.Name;
        // The preview is added as a child on each Setup, so the one from the last zone or mode has
        // to go first.
        SceneObjectUtils.ClearChildren(EnemiesGrid.Object);
        if (zone.ZoneType == ZoneType.TileMap)
        {
            DisplayTileMapZone(showEnter, mode);
        }
        else if (zone.ZoneType == ZoneType.Survival)
        {
            DisplaySurvivalZone();
        }
    }

    /// <summary>
    /// Pressing the mode already shown does nothing, and so does a press before the first Setup.
    /// Otherwise the right to enter is worked out anew for the new mode, while the won modes are
    /// carried over.
    /// </summary>
    public void SetZoneMode(ZoneMode mode)
    {
        if (world != null && zone != null && mode != selectedMode)
        {
            Setup(world, zone, GameDefinitions.IsZoneModeUnlocked(world.Id, zone.Id, mode), completed, mode);
        }
    }

    public void EnterSelectedZone()
    {
        AnalyticsEvents.CustomEvent("Zone_Enter_Manual", new() { ["ZoneMode"] = selectedMode.ToString() }, new() { ["WorldId"] = world!.Id, ["ZoneId"] = zone!.Id });
        StageManager.Instance.EnterZone(world, zone, null, selectedMode, autoConquest: false);
    }

    private void DisplayTileMapZone(bool showEnter, ZoneMode mode)
    {
        List<FiniteStage> stages = [.. world!.GetStages(zone!).OfType<FiniteStage>()];
        var last = world.GetCastle(zone!);
        Icon.Picture = PrefabFactory.Instance.GetMapTileSprite(last.TileSpriteName);
        ZoneModeLabel.Text = $"{zone!.Name} - {mode}";
        Description.Text = $"Defeat the Enemy {last.Name}\nTile Count: {zone.TilesWidth * zone.TilesHeight}";
        AveragePowerLabel.Text = UiUtils.AbbreviateNumber(GameDefinitions.GetAverageWavePower(world, zone, mode), 2);
        RewardItemGrid.Set(ItemHelper.ToClientItemStacks([.. stages.SelectMany(stage => stage.LootTable ?? []).Select(loot => loot.Key).Distinct()]));
        // Takes the first unit of the first stage that has any, so the zone needs at least one
        // finite stage with a unit; First throws on an empty sequence.
        UiUtils.CreateCreepPreview(EnemiesGrid.Object, EnemiesGrid, stages.SelectMany(stage => stage.UnitTable.Keys).First(), 1);
        foreach (var button in ModeButtons)
        {
            button.Object.Active = true;
            button.Set(button.ZoneMode == mode, completed.Contains(button.ZoneMode), GameDefinitions.IsZoneModeUnlocked(world.Id, zone.Id, button.ZoneMode));
        }

        EnterButton.Object.Active = showEnter;
        // Counting one back from the mode relies on the enum listing the modes in the order in
        // which they open. Normal is handled apart because no mode comes before it.
        NotOpen.Text = showEnter ? "" : mode == ZoneMode.Normal ? "Not open yet" : $"Conquer {zone.Name} in {mode - 1} mode to unlock {mode}";
    }

    private void DisplaySurvivalZone()
    {
        RewardItemGrid.Set([]);
        // Single demands exactly one such stage among the world's tiles and throws on none or
        // several.
        Icon.Picture = PrefabFactory.Instance.GetMapTileSprite(world!.TileDefinitions.OfType<ZorvaneStage>().Single().TileSpriteName);
        ZoneModeLabel.Text = "Fight your way through increasingly difficult waves of enemies";
        EnterButton.Object.Active = true;
        NotOpen.Text = "";
        Array.ForEach(ModeButtons, button => button.Object.Active = false);
        var worldId = world.Id;
        Ask(() => ServerManager.Instance.GetSurvivalRankingTable(worldId, refresh: false), ShowRank, failed: () => ShowRank(null));
    }

    private void ShowRank(SurvivalZoneRanking? ranking)
    {
        var players = ranking?.Players ?? [];
        // A failed request arrives here as null and becomes an empty list, so it reads the same as
        // a player without a rank.
        Description.Text = players.Find(one => one.PlayerId == ServerManager.GetPlayerId()) is { } own
            ? $"You have reached wave {own.Points} and are ranked {RankingService.GetRank(own.PlayerId, players)} globally"
            : "Complete survival mode to get a rank and compete for loot and glory!";
    }
}
