/*
 * Carries a chosen tile from the decision to enter it through to the hero standing on it.
 * StartStage remembers the tile in entered and either fights, grants a bonus or merely walks; all
 * of these end in CompleteSelectedTile, directly or through the callback of the battle. When the
 * walk is over, ContinueAutoConquest picks the next tile and has the map panel count down to
 * StartStage again, which closes the loop while automatic conquest is on.
 */
namespace Vellumbra.World;

/// <summary>What the player does on a tile, and conquest that goes on by itself.</summary>
public partial class WorldTileMapScript
{
    /// <summary>What the battle is for. Another tile may be chosen before it begins.</summary>
    private StageTileScript? entered;

    /// <summary>Fights for the chosen tile, takes what lies there, or just goes there.</summary>
    public void StartStage()
    {
        if (IsBusy() || Selected is not { } tile)
        {
            return;
        }

        if (!CanEnterTile(tile))
        {
            // For a tile out of reach this is only a look at the enemy, without leave to proceed;
            // tiles that hold no battle show nothing.
            ShowSetup(tile, canEnter: false);
            return;
        }

        // Kept apart from Selected, because the battle ends later and its callback must complete
        // the tile that was fought for.
        entered = tile;
        // A completed tile is only walked over, so its bonus is not paid a second time.
        var (moveOnly, isAutomatic) = (IsTileComplete(tile), ZoneProgress!.ShouldAutoConquest);
        AnalyticsEvents.CustomEvent(
            "Stage_Start", new() { ["StageType"] = tile.Stage.GetType().Name, ["AutoConquest"] = $"{isAutomatic}", ["MoveOnly"] = $"{moveOnly}" });
        if (moveOnly)
        {
            CompleteSelectedTile(true);
            return;
        }

        // The automatic case must stand before the plain one, which would otherwise catch every
        // battle and open the setup panel.
        switch (tile.Stage)
        {
            case FiniteStage when isAutomatic:
                StartStageBattleAuto();
                break;
            case FiniteStage:
                ShowSetup(tile, canEnter: true);
                break;
            case CurrencyBonusStage bonus:
                // Gold takes precedence: crystals are given only if the stage has no gold reward
                // above zero.
                var (currency, amount) = bonus.GoldReward > 0 ? (CurrencyType.Gold, GetGold(bonus, tile.Level)) : (CurrencyType.Crystal, GetGems(bonus));
                CurrencyManager.Instance.AddCurrency(currency, amount, countAsEarned: true);
                CompleteSelectedTile(true);
                break;
            case BonusEffectStage bonus:
                AppliedBonusHelper.AddOrIncrementEffect(bonus.BonusType, bonus.Duration, bonus.PercentageAmount, stack: true);
                CompleteSelectedTile(true);
                break;
        }
    }

    /// <summary>Chooses one of the tiles that lie nearer to the castle, wherever the player has scrolled to.</summary>
    public void SelectRandomNextTile()
    {
        ScrollView.CentreOn(CurrentTile!);
        var current = ZoneProgress!.CurrentTile;
        var isInLastRow = current.Y == CurrentZoneDefinition!.TilesHeight - 1;
        // Upwards by one row, or to the right once the top row is reached. From (1, 2), with a row
        // above, the choice is between (0, 3) and (1, 3); (2, 3) is no neighbour, since odd rows
        // are shifted.
        var next = RandomGenerator.Random(TilesList.Where(tile =>
            AreNeighbours(current, tile.Coordinate) && (isInLastRow ? tile.Y == current.Y && tile.X > current.X : tile.Y > current.Y)));
        // Selecting the chosen tile again would let go of it, and StartStage would then find
        // nothing to enter.
        if (next != Selected)
        {
            SelectTile(next, force: true);
        }
    }

    /// <summary>The zone's bonuses last for so many battles, lost ones too.</summary>
    public void TickZoneBonuses()
    {
        var bonuses = ZoneProgress!.BonusEffects;
        // Counts down before removing, so a bonus with Duration 1 is gone after this battle and
        // one with 3 has two left. The list is the zone's own record and is changed in place.
        bonuses.ForEach(bonus => bonus.Duration--);
        bonuses.RemoveAll(bonus => bonus.Duration <= 0);
        WorldMapPanelScript.Instance.UpdateBonusesLabel(bonuses);
    }

    /// <summary>On to the next tile, without asking.</summary>
    public void ContinueAutoConquest()
    {
        if (ZoneProgress is { ShouldAutoConquest: true })
        {
            SelectRandomNextTile();
            WorldMapPanelScript.Instance.StartStageAuto();
        }
    }

    /// <summary>
    /// The level adds to the reward rather than multiplying it: a reward of 100 with a multiplier
    /// of 5 gives 150 at level 10.
    /// </summary>
    internal static double GetGold(CurrencyBonusStage stage, int level) => stage.GoldReward + (GameStats.Configuration.FiniteGoldBonusTileMultiplier * level);

    internal static double GetGems(CurrencyBonusStage stage) => stage.GemReward * GameStats.Configuration.FiniteGemBonusTileMultiplier;

    /// <summary>Shows who waits on the tile, and whom the player would send.</summary>
    private void ShowSetup(StageTileScript tile, bool canEnter)
    {
        if (tile.Stage is FiniteStage stage)
        {
            // The last link can only switch the label off: the hero's own tile cannot be entered
            // either, but it is not too far away.
            BattleSetupPanelScript.Instance.Show(StartStageBattle, null)
                .WithAttackerFormation(FormationKey.PVE_1)
                .WithStage(stage, tile.Level, RandomGenerator.GetTileSeed(tile.X, tile.Y), tile.ZoneMode)
                .WithProceedButton(canEnter)
                .WithProceedCondition(CheckWorldEntryRequirement)
                .TooFarLabel.Active &= !IsOwn(tile);
        }
    }

    private void StartStageBattleAuto()
    {
        // Must come before the check, which counts the heroes of the active formation.
        FormationManager.Instance.ActivateFormation(HeroManager.Instance.GetActiveFormationKey(FormationKey.PVE_1));
        if (CheckWorldEntryRequirement())
        {
            StartStageBattle();
        }
        else
        {
            // Ends the loop, or the same refusal would come up again after the next countdown.
            WorldMapPanelScript.Instance.ChangeAutoConquestState(false);
        }
    }

    private void StartStageBattle()
    {
        ServerManager.Instance.SyncSaveStateToServerIfDue();
        StageManager.Instance.StartStage(entered!.Level, entered.Stage, entered.Coordinate, OnStageComplete);
    }

    private void OnStageComplete(bool won) => CompleteSelectedTile(won);

    /// <summary>There must be heroes, and they must be strong enough for the world.</summary>
    private bool CheckWorldEntryRequirement()
    {
        if (!FormationManager.Instance.CheckHasHeroes())
        {
            return false;
        }

        var (rules, world) = (GameStats.Configuration, CurrentWorldDefinition!);
        var level = rules.HeroLevelRequirementByWorldId.GetValueOrDefault(world.Id);
        var count = rules.HeroCountRequirementByWorldId.GetValueOrDefault(world.Id);
        // A world without an entry yields 0 for both numbers and lets any formation with heroes
        // pass. If 3 heroes of level 40 are asked for, levels 45, 40 and 39 count as 2 and are
        // refused.
        if (FormationManager.Instance.GetActiveFormationHeroes(false).Values.Count(hero => hero.Level >= level) >= count)
        {
            return true;
        }

        OkayDialog.Instance.Show($"Requirement: {count} heroes with a minimum level of {level} are required to enter {world.Name}");
        return false;
    }

    private void CompleteSelectedTile(bool markComplete)
    {
        // Also after a defeat: the hero is put back on the tile he came from, since CurrentTile
        // changes only in MoveAvatar, which needs an avatar to move.
        CreateAvatar();
        if (markComplete)
        {
            StageManager.Instance.UpdateCurrentZoneCoordinate(entered!.Coordinate);
            MoveAvatar(entered.Object, ContinueAutoConquest);
            // Runs at once, while the walk takes a second, so it clears the old choice before
            // ContinueAutoConquest makes a new one.
            DeselectTile();
        }
    }
}
