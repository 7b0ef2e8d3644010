using Vellumbra.Text;

namespace Vellumbra.Levels;

/// <summary>
/// Hands the field to the level manager of each kind of battle, and says what is kept when it is decided. All begin with
/// <see cref="Lead"/>, and all give way to <see cref="ResumeQuorrelStruggle"/>.
/// </summary>
public partial class StageManager
{
    private const string SurrenderQuestion = "Are you sure you want to surrender?";

    /// <summary>What is being fought for, or was last; none for dungeons and players.</summary>
    public StageBase? CurrentStage { get; private set; }

    /// <summary>A battle for a tile, in a survival zone or in a dungeon is under way.</summary>
    public bool IsStageRunning => CurrentLevelManager is not (null or QuorrelLevelManager or PvPLevelManager);

    public bool IsPvpRunning => CurrentLevelManager is PvPLevelManager;

    /// <summary>Enter the zone again when it has been won. Not saved.</summary>
    public bool AutoRepeatZone { get; set; }

    public bool IsBattleRunning() => IsStageRunning || IsPvpRunning;

    /// <summary>The player is in a battle, or reads how it has ended.</summary>
    public bool IsBattleSeen => IsBattleRunning() || Engine.One<StageCompletePopup>() is { IsOpen: true };

    public bool IsSurvivalRunning() => IsStageRunning && CurrentStage is ZorvaneStage;

    /// <summary>Begins the battle for a tile of the open zone.</summary>
    /// <param name="completion">Told whether it was won, when the player has seen the result; not when that has ended the zone.</param>
    public void StartStage(int creepLevel, StageBase stage, Coordinate tile, Action<bool> completion)
    {
        if (stage is not FiniteStage finite || CurrentZoneProgress is not { } zone)
        {
            return;
        }

        zone.CurrentTileWave = 1;
        Lead(FiniteLevelManager.Instance, stage)
            .SetTileSeed(RandomGenerator.GetTileSeed(tile.X, tile.Y))
            .StartStage(creepLevel, finite, zone, result => EndStage(result, finite, tile, completion));
    }

    /// <summary>Begins a run in the open survival zone, or goes on with it.</summary>
    /// <param name="completion">Told the wave that was reached; false if the run never began.</param>
    public void StartSurvival(int level, StageBase stage, Action<bool, int> completion)
    {
        if (stage is not ZorvaneStage survival || CurrentZoneProgress is not { } zone)
        {
            return;
        }

        Lead(ZorvaneLevelManager.Instance, stage).StartStage(level, survival, zone, result =>
        {
            completion(result.IsWon, ZorvaneLevelManager.Instance.CurrentLevel);
            result.AtHome = LeaveZone(completed: false);
        });
    }

    /// <summary>Whether the player may fight there now, if he can pay for it.</summary>
    public bool CanEnterDungeon(DungeonDefinition dungeon, int rank) =>
        IsDungeonOpenToday(dungeon)
        && ServerManager.Instance.PlayerInfo.CaptainLevel >= dungeon.HonourLevelRequired
        && rank <= GetDungeonProgress(dungeon.Id).Rank;

    public static bool IsDungeonOpenToday(DungeonDefinition dungeon) => dungeon.ActiveDaysOfWeek.Contains(ServerManager.Instance.GetServerNow().DayOfWeek);

    /// <summary>In a dungeon that nobody has entered yet, the first rank is open.</summary>
    public DungeonProgressData GetDungeonProgress(int dungeonId) =>
        DungeonProgressById.GetOrAdd(dungeonId, () => new() { DungeonId = dungeonId, Rank = 1, CompletionCountByRank = [] });

    /// <summary>Begins a fight in a dungeon. The caller has taken the price.</summary>
    public void StartDungeon(int dungeonId, int rank)
    {
        var dungeon = DungeonDefinitions[dungeonId];
        if (!CanEnterDungeon(dungeon, rank))
        {
            return;
        }

        BeginPaidFight(new() { DungeonId = dungeonId });
        Lead(DungeonLevelManager.Instance).StartStage(dungeon, rank, result =>
        {
            paidFight = null;
            result.LeadOn = ReturnFromDungeon;
            if (result.IsWon)
            {
                var counts = GetDungeonProgress(dungeonId).CompletionCountByRank ??= [];
                counts[rank] = counts.GetValueOrDefault(rank) + 1;
            }
        });
    }

    /// <param name="completion">Told in the step that decides the fight.</param>
    public void StartPvpStage(
        PlayerInfo attacker,
        HeroFormation attackerFormation,
        PlayerInfo defender,
        HeroFormation defenderFormation,
        PvPMode mode,
        Action<BattleResult>? completion)
    {
        if (mode != PvPMode.Duel)
        {
            BeginPaidFight(new() { Mode = mode, Opponent = defender.Name, OpponentPower = defender.Power });
        }

        var battle = Lead(PvPLevelManager.Instance);
        battle.SetAttacker(attacker, attackerFormation);
        battle.SetDefender(defender, defenderFormation);
        battle.StartPvpBattle(mode, result =>
        {
            paidFight = null;
            result.LeadOn = () => ReturnFromPvp(mode);
            completion?.Invoke(result);
        });
    }

    /// <summary>If the last game has left a fight that was paid for, it counts as given up there, and brings what a defeat brings.</summary>
    public void CountLeftFight()
    {
        var fight = paidFight;
        paidFight = null;
        if (fight?.Opponent is { } opponent)
        {
            PayForLeftFight($"against {Markup.Literal(opponent)}", BattleResult.OfFight(WinningPlayer.Defender, new() { Name = opponent, Power = fight.OpponentPower }, fight.Mode));
        }
        else if (fight != null && DungeonDefinitions.TryGetValue(fight.DungeonId, out var dungeon))
        {
            PayForLeftFight($"in {dungeon.Name}", BattleResult.OfDungeon(WinningPlayer.Defender, dungeon, 1));
        }
    }

    /// <summary>Opens the page of the fights against other players. Duels don't begin there.</summary>
    public void ReturnFromPvp(PvPMode mode)
    {
        if (mode != PvPMode.Duel && Engine.One<MenuButtonPanelScript>() is { PvpButton.Value: false } buttons)
        {
            buttons.TogglePvpButton();
        }
    }

    /// <summary>Opens the page of the dungeons.</summary>
    public void ReturnFromDungeon() => Engine.One<MenuButtonPanelScript>()?.ToggleDungeonButton();

    public void AbandonGame() => YesNoDialog.Instance.Show(SurrenderQuestion, SurrenderBattle);

    public void SurrenderBattle() => CurrentLevelManager?.Surrender();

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
        CurrentLevelManager?.OnCreepDeath(killed, killer);
        if (killer?.Get<AIInterface>() is { } killerAi && killed.Get<AIInterface>() is { } victim)
        {
            Engine.One<StatTracker>()?.RecordKill(killerAi.Combatant, victim.Combatant);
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

    private static void PayForLeftFight(string where, BattleResult defeat)
    {
        defeat.Give();
        LootRewardPopup.Instance.Show(defeat.Loot!.Items, null, "Defeat", $"The game was closed during your fight {where}. That counts as giving up.");
    }

    /// <summary>The price and what it was paid for are saved together.</summary>
    private void BeginPaidFight(PaidFight fight)
    {
        paidFight = fight;
        ServerManager.Instance.SaveManagersState();
    }

    private void StartSurvival(WorldDefinition world, ZoneDefinition zone)
    {
        var stage = world.TileDefinitions.Single(one => one.Id == zone.TileDefinitionIds.Single());
        StartSurvival(1, stage, (hasFought, wave) =>
        {
            if (hasFought)
            {
                ServerManager.Instance.Fights.ReportSurvival(world.Id, wave);
                StartRoutine(nameof(SaveSurvivalRecord), SaveSurvivalRecord());
            }
        });
    }

    private IEnumerator<Wait> SaveSurvivalRecord()
    {
        while (IsStageRunning)
        {
            yield return Wait.Frame;
        }

        // It is kept here already: a server that does not answer holds up nobody.
        FullScreenLoadDialog.Instance.Show("Saving survival record...");
        yield return Wait.For(Task.WhenAny(ServerManager.Instance.Fights.Reporting, Task.Delay(TimeSpan.FromSeconds(3), Engine.Wall)));
        FullScreenLoadDialog.Instance.Close();
        Engine.One<WorldZoneSelectScript>()?.ReloadZoneButtons();
    }

    /// <summary>Makes it the present battle: what ran before ends without a result, and the menus make room.</summary>
    private T Lead<T>(T battle, StageBase? stage = null) where T : ILevelManager
    {
        CurrentLevelManager?.Stop();
        (CurrentLevelManager, CurrentStage) = (battle, stage);
        Engine.One<WorldMapPanelScript>()?.SetWorldMapVisible(false);
        Engine.One<MenuButtonPanelScript>()?.ShowGameButtons();
        if (Engine.One<UIUpdater>() is { } bars)
        {
            bars.SetQuorrelStruggleOverlayVisibility(false);
            bars.SetGameMenuVisibility(true);
            bars.SetSpeedUpAvailable(0);
        }

        return battle;
    }

    private void EndStage(BattleResult result, FiniteStage stage, Coordinate tile, Action<bool> completion)
    {
        if (result.IsWon && stage.TileType == TileType.Final)
        {
            ConquerZone(result);
            return;
        }

        result.LeadOn = () =>
        {
            ShowZoneMap();
            completion(result.IsWon);
        };
        if (result.IsWon)
        {
            UpdateCurrentZoneCoordinate(tile);
            result.Next = IsAutoConquestOn() ? new("On to the next tile", null, IsAutomatic: true) : null;
        }
        else
        {
            Engine.One<WorldMapPanelScript>()?.ChangeAutoConquestState(false);
        }

        Engine.One<WorldTileMapScript>()?.TickZoneBonuses();
    }

    private void ConquerZone(BattleResult result)
    {
        var (world, zone, mode) = (GetCurrentWorld()!, GetCurrentZone()!, CurrentZoneProgress!.ZoneMode);
        result.AtHome = LeaveZone(completed: true);
        if (AutoRepeatZone)
        {
            result.Next = new("Into the same zone again", RepeatZone, IsAutomatic: true);
        }
        else if (zone.ZoneType == ZoneType.TileMap && !IsLastOfWorld(zone.Id) && GameDefinitions.IsZoneModeUnlocked(world.Id, zone.Id + 1, mode))
        {
            result.Next = new("Next Zone", EnterNextZone, IsAutomatic: false);
        }
    }
}
