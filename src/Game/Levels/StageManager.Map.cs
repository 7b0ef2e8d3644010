namespace Vellumbra.Levels;

/// <summary>Moving over worlds and zones. Whenever the player is on the map, the endless struggle goes on behind it.</summary>
public partial class StageManager
{
    public void SelectWorld(WorldDefinition world)
    {
        CurrentWorldDefinitionId = world.Id;
        ShowWorld(world);
        Engine.One<WorldZoneSelectScript>()?.SetVisible(true);
        ResumeQuorrelStruggle();
    }

    /// <param name="progress">A run to go on with; without one, the zone begins anew.</param>
    public void EnterZone(WorldDefinition world, ZoneDefinition zone, ZoneProgressionData? progress, ZoneMode mode, bool autoConquest)
    {
        if (zone.ZoneType == ZoneType.TileMap && !GameDefinitions.IsZoneModeUnlocked(world.Id, zone.Id, mode))
        {
            OkayDialog.Instance.Show("Unable to enter zone. The previous mode in this zone must first be completed.", null);
            return;
        }

        CurrentWorldDefinitionId = world.Id;
        GetOrCreateProgress(world);
        CurrentZoneProgress = progress ?? new()
        {
            ZoneId = zone.Id,
            ZoneMode = mode,
            CompletedTiles = [],
            BonusEffects = [],
            AccumulatedItems = [],
            ShouldAutoConquest = autoConquest,
            CurrentTileWave = 1,
        };
        if (zone.ZoneType == ZoneType.Survival)
        {
            StartSurvival(world, zone);
        }
        else
        {
            Engine.One<WorldMapPanelScript>()?.EnterZone(world, zone, CurrentZoneProgress);
            ShowMapTabAfresh();
        }

        SaveTimer.Ask();
    }

    /// <param name="completed">The zone was won, not left.</param>
    public void ExitZone(bool completed)
    {
        var show = LeaveZone(completed);
        ResumeQuorrelStruggle();
        show();
    }

    /// <summary>The player is in no zone any more, and one that he has won is his.</summary>
    /// <returns>Shows him the worlds, and what the zone has brought.</returns>
    private Action LeaveZone(bool completed)
    {
        AnalyticsEvents.CustomEvent("Zone_Exit_Manual");
        var showRewards = completed ? CompleteZone() : null;
        (LastZoneProgress, CurrentZoneProgress) = (CurrentZoneProgress, null);
        SaveTimer.Ask();
        return () =>
        {
            ShowMapTabAfresh();
            Engine.One<WorldZoneSelectScript>()?.Refresh();
            showRewards?.Invoke();
        };
    }

    public void ConfirmExitZone()
    {
        Engine.One<WorldMapPanelScript>()?.ChangeAutoConquestState(false);
        var potions = CurrentZoneProgress is { BonusEffects.Count: > 0 } ? "\n\nPotions and other bonuses that are active here end as well." : "";
        YesNoDialog.Instance.Show($"Are you sure you want to exit the zone?\n\n(All progress in this zone will be lost.){potions}", () => ExitZone(false));
    }

    /// <summary>The short way to the next fight: outside a zone, the first one that is not won yet.</summary>
    public void ToBattle()
    {
        if (!IsInZone())
        {
            var worlds = WorldDefinitions.Values.OrderBy(world => world.Id).ToList();
            var world = worlds.Find(one => !IsWorldComplete(one.Id)) ?? worlds[^1];
            var zone = MapZones(world).OrderBy(one => one.Id).FirstOrDefault(one => !IsZoneComplete(world.Id, one.Id))
                ?? world.ZoneDefinitions.Single(one => one.ZoneType == ZoneType.AdaptiveTileMap);
            SelectWorld(world);
            EnterZone(world, zone, null, ZoneMode.Normal, autoConquest: false);
        }

        Engine.One<UIUpdater>()?.SetWorldOrZoneVisibility(true);
        Engine.One<WorldTileMapScript>()?.SelectRandomNextTile();
    }

    /// <summary>Conquers the zone that was left last once more, by itself.</summary>
    public void RepeatZone()
    {
        if (LastZoneProgress is { } last && GetCurrentWorld() is { } world)
        {
            EnterZone(world, world.ZoneDefinitions[last.ZoneId!.Value], null, last.ZoneMode, autoConquest: true);
            Engine.One<WorldTileMapScript>()?.ContinueAutoConquest();
        }
    }

    /// <summary>On from the zone that was left last, in its mode.</summary>
    public void EnterNextZone()
    {
        if (LastZoneProgress is not { } last || WorldDefinitions.GetValueOrDefault(CurrentWorldDefinitionId ?? 0) is not { } world
            || MapZones(world).FirstOrDefault(one => one.Id == last.ZoneId + 1) is not { } zone)
        {
            return;
        }

        AnalyticsEvents.CustomEvent("EnterNextZone", new() { ["ZoneMode"] = last.ZoneMode.ToString() }, new() { ["WorldId"] = world.Id, ["ZoneId"] = zone.Id });
        EnterZone(world, zone, null, last.ZoneMode, autoConquest: false);
    }

    /// <summary>At the start of the game: everything as it was left.</summary>
    public void RestoreMapView()
    {
        if (GetCurrentWorld() is not { } world)
        {
            SelectWorld(WorldDefinitions.Values.First());
            return;
        }

        ResumeQuorrelStruggle();
        ShowWorld(world);
        if (CurrentZoneProgress is not { } progress)
        {
            ShowMapTabAfresh();
            return;
        }

        EnterZone(world, GetCurrentZone()!, progress, progress.ZoneMode, autoConquest: false);
        Engine.One<WorldTileMapScript>()?.ContinueAutoConquest();
    }

    /// <summary>Opens the map of the zone that the player is in.</summary>
    public void ShowZoneMap()
    {
        if (IsInZone())
        {
            Engine.One<UIUpdater>()?.SetWorldOrZoneVisibility(true);
        }
    }

    /// <summary>
    /// Home: the endless struggle on a fresh field, the menus and the map around it, and the heroes as they stand against
    /// creeps. Every battle gives way to it, however it ends.
    /// </summary>
    public void ResumeQuorrelStruggle()
    {
        CurrentLevelManager?.Stop();
        CurrentLevelManager = Engine.One<QuorrelLevelManager>();
        HeroManager.Instance.ReturnToPveFormation();
        AppliedBonusHelper.ResetGameSpeed();
        Engine.One<UIUpdater>()?.SetGameMenuVisibility(false);
        Engine.One<MenuButtonPanelScript>()?.ShowMenuButtons();
        Engine.One<WorldMapPanelScript>()?.SetWorldMapVisible(true);
        CurrentLevelManager?.Resume();
    }

    private void ShowWorld(WorldDefinition world)
    {
        var progress = GetOrCreateProgress(world);
        Engine.One<WorldZoneSelectScript>()?.SetWorld(world, progress);
    }

    /// <summary>Opens the map. Its tab's listeners hear only of a change; as long as there is no map to show, the battle stays in sight.</summary>
    private void ShowMapTabAfresh()
    {
        Engine.One<UIUpdater>()?.SetWorldOrZoneVisibility(false);
        if (Engine.One<WorldZoneSelectScript>() != null)
        {
            Engine.One<UIUpdater>()?.SetWorldOrZoneVisibility(true);
        }
    }

    internal WorldProgressionData GetOrCreateProgress(WorldDefinition world) => WorldProgress.GetOrAdd(world.Id, () =>
    {
        var progress = new WorldProgressionData { WorldDefinitionId = world.Id, CompletedZonesById = [] };
        FillDailyValues(progress);
        return progress;
    });

    /// <returns>Shows what that has brought, if anything.</returns>
    private Action? CompleteZone()
    {
        var (zone, progress) = (GetCurrentZone()!, GetCurrentWorldProgress()!);
        switch (zone.ZoneType)
        {
            case ZoneType.AdaptiveTileMap:
                progress.DailyZoneConquestCount++;
                return BattleRewardCalculator.CollectAnyAvailableAdaptiveZoneRewards(progress.WorldDefinitionId, zone.Id);
            case ZoneType.TileMap:
                progress.CompletedZonesById[zone.Id] = [.. progress.CompletedZonesById.GetValueOrDefault(zone.Id, []).Union([CurrentZoneProgress!.ZoneMode])];
                break;
        }

        return null;
    }
}
