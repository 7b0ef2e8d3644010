/*
 * Gives battle tests the means to enter a zone, start a fight and decide it at once. Enter opens
 * the zone in the wanted mode, Begin starts one of its stages, and Fight adds blows until the
 * result is open. FightRival prepares an opponent and starts a player fight instead. All of them
 * act on the shared managers, so a zone must be entered before Begin is called.
 */
namespace Vellumbra.Tests.Levels;

/// <summary>A player's game in which battles can be decided by a stroke.</summary>
public abstract class StageFixture : LevelFixture
{
    protected const int CreepLevel = 10;

    protected static StageCompletePopup Result => StageCompletePopup.Instance;

    protected static void Enter(int zoneId, ZoneMode mode = ZoneMode.Normal)
    {
        Stages.RestoreMapView();
        // Replaces whatever was recorded for this zone. A mode opens once the one before it is
        // won, so for any but the normal mode that one is entered as won.
        Stages.GetCurrentWorldProgress()!.CompletedZonesById[zoneId] = mode == ZoneMode.Normal ? [] : [mode - 1];
        Stages.EnterZone(Worlds[0], Worlds[0].ZoneDefinitions[zoneId], null, mode, autoConquest: false);
    }

    protected static FiniteStage Begin(int stageId, Coordinate tile, Action<bool>? done = null)
    {
        var stage = (FiniteStage)Worlds[0].TileDefinitions.Single(one => one.Id == stageId);
        // The callback is optional for tests, so an empty one stands in.
        Stages.StartStage(CreepLevel, stage, tile, done ?? (_ => { }));
        return stage;
    }

    /// <summary>Against a player with the same first hero.</summary>
    protected static void FightRival(PvPMode mode, HeroFormation formation, Action<BattleResult>? done = null)
    {
        var rival = new PlayerInfo { PlayerId = "rival", Name = "Rival" };
        // The opponent's heroes and items must be known under the rival's id before the stage
        // starts. The hero keeps its id, which is why one formation can serve both sides.
        Heroes.CacheOpponentHeroes(new() { PlayerId = rival.PlayerId, PlayerHeroes = [FirstHero.GetModel()] });
        Items.CachePlayerItems(new() { PlayerId = rival.PlayerId });
        Stages.StartPvpStage(Player, formation, rival, formation, mode, done);
    }

    protected void Fight(int stageId, Coordinate tile, bool win, Action<bool>? done = null)
    {
        Begin(stageId, tile, done);
        // Struck on each step, because later waves arrive only after the earlier ones have fallen.
        RunUntil(() => Strike(win ? UnitSide.Enemy : UnitSide.Player) && Result.IsOpen, 60);
    }

    /// <summary>Fells all of a side who are on the field, buildings too.</summary>
    protected static bool Strike(UnitSide side)
    {
        // The enemy's side includes heroes, since rivals fight with them. The side is checked as
        // well, so the player's own heroes survive a blow at the enemy.
        string[] tags = side == UnitSide.Player ? ["Hero"] : ["Creep", "Boss", "MainBase", "Hero"];
        foreach (var unit in tags.SelectMany(Engine.Current.Scene.WithTag).Select(one => one.Get<AIInterface>()!).Where(one => one.Side == side || one.IsBuilding))
        {
            unit.ApplyDamage(1e15, null, handleDeath: true);
        }

        // True in any case, so that the blow can stand in front of the real condition in RunUntil.
        return true;
    }
}
