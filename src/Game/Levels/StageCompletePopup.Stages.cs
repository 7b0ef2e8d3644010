/*
 * Presents the end of battles against creeps: a stage or a dungeon, won or lost, and a survival
 * run. Each entry point calls Begin, awards the loot and shows the popup with the action that done
 * returns, then raises the counters and sends one analytics event. Defeats also add advice before
 * the popup is shown. Only a stage victory can lead on to another battle, by a countdown or a
 * button.
 */
namespace Vellumbra.Levels;

public sealed partial class StageCompletePopup
{
    private const string ReturnToMap = "Return to Map";
    private const string AllFallen = "All of your heroes were eliminated.";

    /// <param name="done">Keeps what was won, as soon as the loot is known. It says what the result's button leads to.</param>
    /// <param name="level">Of the creeps.</param>
    public static void ShowVictory(FiniteStage stage, Func<Action?>? done, int level, ZoneMode mode)
    {
        var stages = StageManager.Instance;
        // Needs a zone in progress; without one the next line throws before the popup is begun.
        // Run, zone, flags and loot are all taken before done is called, so they describe the
        // battle just fought even if done moves the progress on.
        var (run, zone) = (stages.CurrentZoneProgress!, stages.GetCurrentZone()!);
        var (isFinal, goesOn) = (stage.TileType == TileType.Final, run.ShouldAutoConquest);
        var popup = Begin(won: true, "Victory!", "All creeps eliminated.", TileIcon(stage));
        var loot = BattleRewardCalculator.GetStageVictoryLoot(stage, level, mode, stages.GetCurrentWorldProgress()!, zone);
        // Kept in a variable because both the button and the countdown to the next tile use it,
        // while done must run only once.
        var leadOn = done?.Invoke();
        popup.Award(loot);
        popup.Show(ReturnToMap, leadOn);
        // In auto conquest a tile that isn't the last counts down to leadOn, and the final one
        // repeats the zone if that is switched on. Otherwise a final tile falls through to the
        // next case and may offer the next zone. That takes a tile map that isn't the last of its
        // world and a following zone open in this mode: after zone 4, zone 5 is asked for.
        if (goesOn && (!isFinal || stages.AutoRepeatZone))
        {
            popup.BeginCountdown(isFinal ? "Into the Same Zone Again" : "On to the Next Tile", isFinal ? stages.RepeatZone : leadOn);
        }
        else if (isFinal && zone.ZoneType == ZoneType.TileMap && !stages.IsLastOfWorld(zone.Id) && GameDefinitions.IsZoneModeUnlocked(stages.GetCurrentWorld()!.Id, zone.Id + 1, mode))
        {
            popup.SetNext("Next Zone", stages.EnterNextZone);
        }

        // The counters add up: the final tile of an adaptive map raises tiles, zones and daily
        // zones by one each.
        Count(PlayerStatistic.TilesCompleted);
        if (isFinal)
        {
            Count(PlayerStatistic.ZonesCompleted);
            if (zone.ZoneType == ZoneType.AdaptiveTileMap)
            {
                Count(PlayerStatistic.DailyZonesCompleted);
            }
        }

        popup.ReportStage(stage, mode, "Won");
    }

    public static void ShowDefeat(FiniteStage stage, Func<Action?>? done, int level, ZoneMode mode)
    {
        var stages = StageManager.Instance;
        var popup = Begin(won: false, "Defeat", AllFallen, TileIcon(stage));
        // A defeat is awarded loot too, from a calculation of its own.
        popup.Award(BattleRewardCalculator.GetStageDefeatLoot(stage, level, mode, stages.GetCurrentWorldProgress()!, stages.GetCurrentZone()!));
        popup.Mention(DefeatAdvice.Find(stage, mode));
        // Without a done callback the popup gets null, and so no action to lead on to.
        popup.Show(ReturnToMap, done?.Invoke());
        popup.ReportStage(stage, mode, "Lost");
    }

    /// <summary>
    /// A survival run has no defeat: whichever wave it reached, it is shown as won. The kills are
    /// counted here, because ReportStage isn't used.
    /// </summary>
    public static void ShowSurvivalComplete(ZorvaneStage stage, Func<Action?>? done, int wave)
    {
        var popup = Begin(won: true, $"WAVE {wave}", $"Congratulations on reaching wave {wave}", TileIcon(stage));
        popup.Award(BattleRewardCalculator.GetSurvivalStageLoot(wave));
        popup.Show(ReturnToMap, done?.Invoke());
        Count(PlayerStatistic.CreepsKilled, popup.kills);
        Count(PlayerStatistic.SurvivalGamesPlayed);
        AnalyticsEvents.CustomEvent("Survival_Complete");
    }

    public static void ShowDungeonVictory(DungeonDefinition dungeon, Func<Action?>? done, int rank)
    {
        var popup = Begin(won: true, "Victory!", "Boss defeated.", DungeonIcon(dungeon));
        popup.Award(BattleRewardCalculator.GetDungeonVictoryLoot(dungeon, rank));
        popup.Show(ReturnToMap, done?.Invoke());
        Count(PlayerStatistic.DungeonsCompleted);
        popup.ReportDungeon(dungeon, rank, "Won");
    }

    public static void ShowDungeonDefeat(DungeonDefinition dungeon, Func<Action?>? done, int rank)
    {
        var popup = Begin(won: false, "Defeat", AllFallen, DungeonIcon(dungeon));
        // The rank has no part in the loot of a defeat. It only serves the advice and the report.
        popup.Award(BattleRewardCalculator.GetDungeonDefeatLoot(dungeon));
        popup.Mention(DefeatAdvice.Find(dungeon, rank));
        popup.Show(ReturnToMap, done?.Invoke());
        popup.ReportDungeon(dungeon, rank, "Lost");
    }

    private static Picture? TileIcon(StageBase stage) => PrefabFactory.Instance.GetMapTileSprite(stage.TileSpriteName);

    private static Picture? DungeonIcon(DungeonDefinition dungeon) => PrefabFactory.Instance.GetLootItemSprite(dungeon.IconSpriteName);

    private static void Count(PlayerStatistic statistic, double amount = 1) => GameStats.IncrementStatistic(statistic, amount);

    /// <summary>
    /// Called for victories and defeats alike, so creeps killed in a lost battle count as well.
    /// </summary>
    private void ReportStage(FiniteStage stage, ZoneMode mode, string outcome)
    {
        Count(PlayerStatistic.CreepsKilled, kills);
        AnalyticsEvents.CustomEvent("Tile_Stage_Ended", new() { ["TileName"] = stage.Name, ["ZoneMode"] = mode.ToString(), ["Outcome"] = outcome });
    }

    private void ReportDungeon(DungeonDefinition dungeon, int rank, string outcome)
    {
        Count(PlayerStatistic.CreepsKilled, kills);
        // Texts and numbers go in separate dictionaries, so a new numeric value belongs in the
        // second one.
        AnalyticsEvents.CustomEvent(
            "Dungeon_Ended", new() { ["DungeonName"] = dungeon.Name, ["Outcome"] = outcome }, new() { ["DungeonId"] = dungeon.Id, ["DungeonRank"] = rank });
    }
}
