/*
 * Builds the finished result for a tile, a survival run, a dungeon or a fight with another player.
 * The factories word the outcome, take any loot from BattleRewardCalculator and note the
 * statistics and the analytics event, but nothing is paid or counted until Give is called. Much of
 * the loot is drawn at random while the result is built, so a second call for the same battle may
 * bring other loot: build one result and keep it.
 */
using Vellumbra.Text;

namespace Vellumbra.Levels;

public sealed partial class BattleResult
{
    /// <param name="level">Of the creeps.</param>
    public static BattleResult OfTile(WinningPlayer winner, FiniteStage stage, int level, ZoneMode mode)
    {
        // Both must exist when a tile battle ends. The victory loot asks this progress whether the
        // zone is complete, so the result has to be built before the conquest is recorded, or the
        // first-conquest extras are lost.
        var (world, zone) = (StageManager.Instance.GetCurrentWorldProgress()!, StageManager.Instance.GetCurrentZone()!);
        var isWon = winner == WinningPlayer.Attacker;
        // Winning the final tile counts as a tile and a zone, and in an adaptive zone as a daily
        // zone too.
        var isConquest = isWon && stage.TileType == TileType.Final;
        var result = new BattleResult(winner, "All creeps eliminated.")
        {
            Icon = TileIcon(stage),
            Loot = isWon
                ? BattleRewardCalculator.GetStageVictoryLoot(stage, level, mode, world, zone)
                : BattleRewardCalculator.GetStageDefeatLoot(stage, level, mode, world, zone),
            Counts = new()
            {
                [PlayerStatistic.CreepsKilled] = Kills,
                [PlayerStatistic.TilesCompleted] = isWon ? 1 : 0,
                [PlayerStatistic.ZonesCompleted] = isConquest ? 1 : 0,
                [PlayerStatistic.DailyZonesCompleted] = isConquest && zone.ZoneType == ZoneType.AdaptiveTileMap ? 1 : 0,
            },
            Event = ("Tile_Stage_Ended", new() { ["TileName"] = stage.Name, ["ZoneMode"] = mode.ToString(), ["Outcome"] = NameOf(winner) }, null),
        };
        result.Mention(isWon ? null : DefeatAdvice.Find(stage, mode));
        return result;
    }

    /// <summary>Nobody loses there.</summary>
    public static BattleResult OfSurvival(ZorvaneStage stage, int wave) => new(WinningPlayer.Attacker, $"Congratulations on reaching wave {wave}")
    {
        Title = $"WAVE {wave}",
        Icon = TileIcon(stage),
        Loot = BattleRewardCalculator.GetSurvivalStageLoot(wave),
        Counts = new() { [PlayerStatistic.SurvivalGamesPlayed] = 1 },
        Event = ("Survival_Complete", null, null),
    };

    public static BattleResult OfDungeon(WinningPlayer winner, DungeonDefinition dungeon, int rank)
    {
        // Kills count even in a defeat, while the rank affects only the loot of a victory.
        var isWon = winner == WinningPlayer.Attacker;
        var result = new BattleResult(winner, "Boss defeated.")
        {
            Icon = PrefabFactory.Instance.GetLootItemSprite(dungeon.IconSpriteName),
            Loot = isWon ? BattleRewardCalculator.GetDungeonVictoryLoot(dungeon, rank) : BattleRewardCalculator.GetDungeonDefeatLoot(dungeon),
            Counts = new() { [PlayerStatistic.CreepsKilled] = Kills, [PlayerStatistic.DungeonsCompleted] = isWon ? 1 : 0 },
            Event = ("Dungeon_Ended", new() { ["DungeonName"] = dungeon.Name, ["Outcome"] = NameOf(winner) }, new() { ["DungeonId"] = dungeon.Id, ["DungeonRank"] = rank }),
        };
        result.Mention(isWon ? null : DefeatAdvice.Find(dungeon, rank));
        return result;
    }

    /// <summary>Against another player.</summary>
    public static BattleResult OfFight(WinningPlayer winner, PlayerInfo opponent, PvPMode mode)
    {
        var (isWon, league, name) = (winner == WinningPlayer.Attacker, League.Of(mode), Markup.Literal(opponent.Name));
        var result = new BattleResult(winner, $"You have defeated {name}")
        {
            Opponent = (opponent, $"Opponent ({name})", league.Defence),
            Event = ("PvP_Battle_Ended", new() { ["OpponentId"] = opponent.PlayerId, ["Outcome"] = NameOf(winner) }, null),
        };
        // A duel leaves with no loot and empty counts, so Give only sends its event.
        if (mode == PvPMode.Duel)
        {
            // Friends fight for fun.
            return result;
        }

        result.Counts = new() { [league.Played] = 1, [PlayerStatistic.HeroesKilled] = Kills, [league.Won] = isWon ? 1 : 0 };
        if (!PvPLevelManager.IsRanked(mode))
        {
            result.Loot = isWon ? BattleRewardCalculator.GetClassicPvpVictoryLoot(opponent) : BattleRewardCalculator.GetClassicPvpDefeatLoot(opponent);
            // The panel is looked up when the step begins, not now, and nothing happens if it is
            // gone by then.
            result.Next = new("Find Opponents", () => Engine.Current.One<PvPSummaryPanelScript>()?.QueueFindOpponents(), IsAutomatic: false);
            return result;
        }

        var page = Engine.Current.One<RankedPvPScript>();
        var offer = page?.OpponentRecord;
        // Without the ranked page or its offer the change is 0. The points are added as they
        // stand, so a defeat lowers the rating only if PointsForLose is negative: 1200 and -12
        // give 1188.
        var change = (isWon ? offer?.PointsForWin : winner == WinningPlayer.Draw ? offer?.PointsForDraw : offer?.PointsForLose) ?? 0;
        var rating = (page?.PrevPlayerRecord?.Rating ?? 0) + change;
        // Once this is set, even to a change of 0, Give no longer adds the loot to the offline
        // income.
        result.Rating = (rating, change);
        result.Opponent = (opponent, $"Opponent ({name}) ({offer?.Record.Rating})", league.Defence);
        result.Loot = isWon ? BattleRewardCalculator.GetELOPvpVictoryLoot(mode, rating) : BattleRewardCalculator.GetELOPvpDefeatLoot();
        result.Next = new("On to the next opponent", () => Engine.Current.One<RankedPvPScript>()?.FindOpponentAutoStart(), IsAutomatic: true);
        // The constructor words all but a win as a defeat, so a draw is reworded here. Its loot
        // stays that of a defeat.
        if (winner == WinningPlayer.Draw)
        {
            (result.Title, result.Description) = ("Draw", "You ran out of time.");
        }

        return result;
    }

    private static Picture? TileIcon(StageBase stage) => PrefabFactory.Instance.GetMapTileSprite(stage.TileSpriteName);

    /// <summary>
    /// There are only two outcomes for analytics: a draw is reported as Lost.
    /// </summary>
    private static string NameOf(WinningPlayer winner) => winner == WinningPlayer.Attacker ? "Won" : "Lost";
}
