using Vellumbra.Text;

namespace Vellumbra.Levels;

/// <summary>
/// What a beaten player is told to do next. It must not cost more than it brings: whoever leaves a zone begins it anew, so what
/// can still be had in it comes first.
/// </summary>
internal static class DefeatAdvice
{
    private const string Grow = "Your gold can make them stronger.";

    public static string? Find(FiniteStage lost, ZoneMode mode)
    {
        var elsewhere = FindEasierZone(mode) ?? FindWonZone();
        return FindEmptySlot()
            ?? FindNearTile(lost)
            ?? (CanFightersGrow(all: elsewhere != null) ? Grow : null)
            ?? (elsewhere == null || !IsLeavingDear() ? elsewhere : $"{elsewhere}\nBut this zone begins anew when you leave it.");
    }

    /// <summary>Some dungeons grow with the heroes: there, gold doesn't help.</summary>
    public static string? Find(DungeonDefinition dungeon, int rank) =>
        FindEmptySlot() ?? (!dungeon.UsePowerOffsets && CanFightersGrow(all: rank > 1) ? Grow : rank > 1 ? $"Level {rank - 1} is easier." : null);

    /// <summary>One of those who were sent could have had another skill.</summary>
    private static string? FindEmptySlot()
    {
        var heroes = FormationManager.Instance.GetActiveFormationHeroes(false).Values.Where(HeroCardScript.HasEmptySkillSlot).ToList();
        return heroes.Find(hero => hero.GetUnlockedUnassignedAnyUsableActiveSkillNodes(-1).Count > 0) is { } learnt ? Tell(learnt, "a skill")
            : heroes.Find(CanLearnSkill) is { } pupil ? Tell(pupil, "the books")
            : null;

        static string Tell(JobBasedHeroViewModel hero, string what) => $"{Markup.Literal(hero.Name)} has an empty skill slot, and you have {what} for it.";
    }

    private static bool CanLearnSkill(JobBasedHeroViewModel hero)
    {
        var (job, books) = (hero.ActiveJob, ItemManager.Instance.GetItemCount(ItemHelper.SKILL_BOOK_ITEM_ID));
        return hero.GetSkillTree().SkillNodes.Values.Any(node => node is ActiveSkillTreeNode and not ActiveSkillReplaceNode
            && !SkillTreeHelper.IsSkillNodeLearnt(job, node.Id)
            && SkillTreeHelper.IsSkillNodeOpen(job, node)
            && SkillTreeHelper.GetNodeUpgradeCost(node, 0, 0) <= books);
    }

    /// <summary>What lies there for the taking, or an easier battle: the one with the shortest way. That way is free.</summary>
    private static string? FindNearTile(FiniteStage lost)
    {
        var map = WorldTileMapScript.Instance;
        var near = map.TilesList.FindAll(map.CanReachTile).OrderBy(tile => Vector2.Distance(tile.Object.Position, map.CurrentTile!.Position)).ToList();
        if (near.Find(tile => tile.Stage is not FiniteStage) is { } find)
        {
            return $"The {find.Stage.Name} nearby can be taken without a fight.";
        }

        var easiest = near.Select(tile => (FiniteStage)tile.Stage).MinBy(GetEffort);
        return easiest != null && GetEffort(easiest).CompareTo(GetEffort(lost)) < 0 ? $"The {easiest.Name} nearby is easier, and pays well." : null;
    }

    /// <summary>Castles ask for the most, then tiles with many waves.</summary>
    private static (bool, int) GetEffort(FiniteStage stage) => (stage.TileType == TileType.Final, stage.NumberOfLevels);

    /// <summary>The player has gold for another level of one of those whom he has sent, or of all.</summary>
    private static bool CanFightersGrow(bool all)
    {
        var costs = FormationManager.Instance.GetActiveFormationHeroes(false).Values
            .Where(hero => hero.Level < hero.MaxLevel)
            .Select(hero => GameDefinitions.GetHeroLevelUpCost(hero.Level, hero.ReincarnationCount))
            .ToList();
        return costs.Count > 0 && CurrencyManager.Instance.HasEnoughGold(all ? costs.Sum() : costs.Min());
    }

    /// <summary>Whoever doesn't get on has mostly overlooked that won zones can be won in other ways.</summary>
    private static string? FindEasierZone(ZoneMode lost)
    {
        var stages = StageManager.Instance;
        var level = GameDefinitions.GetBaseCreepLevel(stages.GetCurrentWorld()!, stages.GetCurrentZone()!, lost);
        return (from world in stages.WorldDefinitions.Values
                from zone in StageManager.MapZones(world)
                from mode in (ZoneMode[])[ZoneMode.Horde, ZoneMode.Endurance]
                where GameDefinitions.IsZoneModeUnlocked(world.Id, zone.Id, mode) && !stages.IsZoneComplete(world.Id, zone.Id, mode)
                let itsLevel = GameDefinitions.GetWorldCreepLevel(world, zone, mode)
                where itsLevel < level
                orderby itsLevel
                select $"{zone.Name} in {mode} mode is easier, and pays well.").FirstOrDefault();
    }

    /// <summary>The best-paid of those that the player has won.</summary>
    private static string? FindWonZone()
    {
        var stages = StageManager.Instance;
        return (from world in stages.WorldDefinitions.Values
                from zone in StageManager.MapZones(world)
                where stages.IsZoneComplete(world.Id, zone.Id)
                orderby GameDefinitions.GetWorldCreepLevel(world, zone, ZoneMode.Normal) descending
                select $"{zone.Name} can be won again, and pays each time.").FirstOrDefault();
    }

    private static bool IsLeavingDear() => StageManager.Instance.CurrentZoneProgress is { CompletedTiles.Count: > 0 } or { BonusEffects.Count: > 0 };
}
