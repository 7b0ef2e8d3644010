namespace Vellumbra.Levels;

/// <summary>Begins battles and ends them: each hands the field to the level manager of its kind, and comes back to the map.</summary>
public partial class StageManager
{
    private const string SurrenderQuestion = "Are you sure you want to surrender?";

    private Coordinate foughtFor;

    /// <summary>What is being fought for, or was last.</summary>
    public StageBase? CurrentStage { get; internal set; }

    /// <summary>A battle for a tile, in a survival zone or in a dungeon is under way, or its result is still to be seen.</summary>
    public bool IsStageRunning { get; internal set; }

    public bool IsPvpRunning { get; private set; }

    /// <summary>Enter the zone again when it has been won. Not saved.</summary>
    public bool AutoRepeatZone { get; set; }

    public bool IsBattleRunning() => IsStageRunning || IsPvpRunning;

    public bool IsSurvivalRunning() => IsStageRunning && CurrentStage is ZorvaneStage;

    /// <summary>Begins the battle for a tile of the open zone.</summary>
    /// <param name="completion">Told whether it was won; not when that has ended the zone.</param>
    public void StartStage(int creepLevel, StageBase stage, Coordinate tile, Action<bool> completion)
    {
        if (stage is not FiniteStage finite || CurrentZoneProgress is not { } zone)
        {
            return;
        }

        PrepareStage(stage);
        zone.CurrentTileWave = 1;
        var battle = Lead(FiniteLevelManager.Instance);
        battle.SetTileSeed(RandomGenerator.GetTileSeed(tile.X, tile.Y)).StartStage(creepLevel, finite, zone, (won, _) => EndStage(won, finite, tile, completion));
        foughtFor = tile;
        ShowBattleInterface();
    }

    /// <summary>A won tile is the player's at once: he may close the game while he still looks at the result. A castle ends its zone.</summary>
    public void KeepWonTile()
    {
        if (CurrentStage is FiniteStage { TileType: not TileType.Final })
        {
            UpdateCurrentZoneCoordinate(foughtFor);
        }
    }

    /// <summary>Begins a run in the open survival zone, or goes on with it.</summary>
    /// <param name="completion">Told the wave that was reached; false if the run never began.</param>
    public void StartSurvival(int level, StageBase stage, Action<bool, int> completion)
    {
        if (stage is not ZorvaneStage survival || CurrentZoneProgress is not { } zone)
        {
            return;
        }

        PrepareStage(stage);
        Lead(ZorvaneLevelManager.Instance).StartStage(level, survival, zone, (hasFought, wave) =>
        {
            completion(hasFought, wave);
            ExitZone(completed: false);
            IsStageRunning = false;
        });
        ShowBattleInterface();
    }

    /// <summary>Whether the player may fight there now, if he can pay for it.</summary>
    public bool CanEnterDungeon(DungeonDefinition dungeon, int rank) =>
        IsDungeonOpenToday(dungeon)
        && ServerManager.Instance.PlayerInfo.CaptainLevel >= dungeon.HonourLevelRequired
        && rank <= GetDungeonProgress(dungeon.Id).Rank;

    public static bool IsDungeonOpenToday(DungeonDefinition dungeon) => dungeon.ActiveDaysOfWeek.Contains(ServerManager.Instance.GetServerNow().DayOfWeek);

    /// <summary>In a dungeon that nobody has entered yet, the first rank is open.</summary>
    public DungeonProgressData GetDungeonProgress(int dungeonId)
    {
        if (!DungeonProgressById.TryGetValue(dungeonId, out var progress))
        {
            DungeonProgressById[dungeonId] = progress = new() { DungeonId = dungeonId, Rank = 1, CompletionCountByRank = [] };
        }

        return progress;
    }

    /// <summary>Begins a fight in a dungeon. The caller has taken the price.</summary>
    public void StartDungeon(int dungeonId, int rank)
    {
        var dungeon = DungeonDefinitions[dungeonId];
        if (!CanEnterDungeon(dungeon, rank))
        {
            return;
        }

        StopBattles();
        (IsStageRunning, IsPvpRunning, CurrentStage) = (true, false, null);
        AppliedBonusHelper.ResetGameSpeed();
        Lead(DungeonLevelManager.Instance).StartStage(dungeon, rank, (won, _) =>
        {
            if (won)
            {
                var counts = GetDungeonProgress(dungeonId).CompletionCountByRank ??= [];
                counts[rank] = counts.GetValueOrDefault(rank) + 1;
            }

            IsStageRunning = false;
            ReturnFromDungeon();
            SaveState(false);
        });
        ShowBattleInterface();
    }

    /// <param name="completion">Told who has won when the player has seen it; the caller then leads back to the menus.</param>
    public void StartPvpStage(
        PlayerInfo attacker,
        HeroFormation attackerFormation,
        PlayerInfo defender,
        HeroFormation defenderFormation,
        PvPMode mode,
        Action<WinningPlayer> completion)
    {
        StopBattles();
        (IsStageRunning, IsPvpRunning, CurrentLevelManager) = (false, true, null);
        Engine.One<WorldZoneSelectScript>()?.SetVisible(false);
        AppliedBonusHelper.ResetGameSpeed();
        var battle = PvPLevelManager.Instance;
        battle.SetAttacker(attacker, attackerFormation);
        battle.SetDefender(defender, defenderFormation);
        battle.StartPvpBattle(mode, winner =>
        {
            completion(winner);
            IsPvpRunning = false;
        });
        ShowBattleInterface();
    }

    /// <summary>Back to the page of the fights against other players; from a duel, to the endless struggle.</summary>
    public void ReturnFromPvp(PvPMode mode)
    {
        ShowMenuButtons();
        if (mode != PvPMode.Duel && Engine.One<MenuButtonPanelScript>() is { PvpButton.Value: false } buttons)
        {
            buttons.TogglePvpButton();
        }

        ResumeQuorrelStruggle();
    }

    /// <summary>Back to the page of the dungeons.</summary>
    public void ReturnFromDungeon()
    {
        ShowMenuButtons();
        Engine.One<MenuButtonPanelScript>()?.ToggleDungeonButton();
        ResumeQuorrelStruggle();
    }

    public void AbandonGame() => YesNoDialog.Instance.Show(SurrenderQuestion, SurrenderBattle);

    public void SurrenderBattle()
    {
        if (IsPvpRunning)
        {
            PvPLevelManager.Instance.Surrender();
        }
        else
        {
            CurrentLevelManager?.Surrender();
        }
    }

    /// <summary>A battle has ended by itself: the question whether to give it up is settled.</summary>
    public void DropSurrenderQuestion()
    {
        if (Engine.One<YesNoDialog>() is { IsOpen: true } question && question.QuestionText.Text == SurrenderQuestion)
        {
            question.Close();
        }
    }

    /// <summary>Told of every unit that falls in battle.</summary>
    public void OnCreepDeath(SceneObject killed, SceneObject? killer)
    {
        if (IsPvpRunning)
        {
            PvPLevelManager.Instance.OnCreepDeath(killed, killer);
        }
        else
        {
            CurrentLevelManager?.OnCreepDeath(killed, killer);
        }

        if (killer?.Get<AIInterface>() is { } killerAi)
        {
            Engine.One<StatTracker>()?.RecordKill(killerAi.Combatant, killed.Get<AIInterface>()?.Combatant);
        }
    }

    /// <summary>Makes the running battle wait for a creep that was called into it.</summary>
    public void AddSpawnedCreep(SceneObject creep)
    {
        if (IsStageRunning)
        {
            CurrentLevelManager?.AddNewCreep(creep);
        }
    }

    private void StartSurvival(WorldDefinition world, ZoneDefinition zone)
    {
        var stage = world.TileDefinitions.Single(one => one.Id == zone.TileDefinitionIds.Single());
        StartSurvival(1, stage, (hasFought, wave) =>
        {
            if (hasFought)
            {
                StartRoutine(nameof(SaveSurvivalRecord), SaveSurvivalRecord(world.Id, wave));
            }
        });
    }

    private IEnumerator<Wait> SaveSurvivalRecord(int worldId, int wave)
    {
        FullScreenLoadDialog.Instance.Show("Saving survival record...");
        var playerId = ServerManager.GetPlayerId();
        var saving = Task.Run(() => ServerManager.Instance.SubmitSurvivalLevel(worldId, playerId, wave));
        yield return Wait.For(saving);
        FullScreenLoadDialog.Instance.Close();
        if (saving is not { IsCompletedSuccessfully: true, Result: not null })
        {
            Engine.One<TransientNotifcationPopup>()?.Show("Your survival record could not be saved.", 4);
        }

        Engine.One<WorldZoneSelectScript>()?.ReloadZoneButtons();
    }

    private void PrepareStage(StageBase stage)
    {
        StopBattles();
        (CurrentStage, IsStageRunning, IsPvpRunning) = (stage, true, false);
        Engine.TimeScale = AppliedBonusHelper.GetGameSpeed();
    }

    private void StopBattles()
    {
        Engine.One<PvPLevelManager>()?.StopBattle();
        CurrentLevelManager?.Stop();
        StatTracker.Instance.ResetStats();
    }

    private T Lead<T>(T battle) where T : ILevelManager
    {
        CurrentLevelManager = battle;
        return battle;
    }

    private void ShowBattleInterface()
    {
        Engine.One<WorldMapPanelScript>()?.SetWorldMapVisible(false);
        Engine.One<MenuButtonPanelScript>()?.ShowGameButtons();
        if (Engine.One<UIUpdater>() is { } bars)
        {
            bars.SetQuorrelStruggleOverlayVisibility(false);
            bars.SetGameMenuVisibility(true);
            bars.SetSpeedUpAvailable(0);
        }
    }

    private void EndStage(bool won, FiniteStage stage, Coordinate tile, Action<bool> completion)
    {
        if (won && stage.TileType == TileType.Final)
        {
            var (world, zone, mode) = (GetCurrentWorld()!, GetCurrentZone()!, CurrentZoneProgress!.ZoneMode);
            ExitZone(completed: true);
            if (AutoRepeatZone)
            {
                EnterZone(world, zone, null, mode, autoConquest: true);
                Engine.One<WorldTileMapScript>()?.ContinueAutoConquest();
            }
        }
        else
        {
            if (won)
            {
                UpdateCurrentZoneCoordinate(tile);
            }
            else
            {
                Engine.One<WorldMapPanelScript>()?.ChangeAutoConquestState(false);
            }

            ShowZoneMap();
            completion(won);
        }

        // Last: when the map's panel is hidden without a battle, it ends the conquest without asking.
        IsStageRunning = false;
    }
}
