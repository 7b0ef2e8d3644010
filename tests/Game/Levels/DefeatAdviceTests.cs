/*
 * Loses fights on purpose and checks the advice at the end of the result text. Each test first
 * arranges what is left to the player: books and skills, unvisited tiles, gold, room to grow, or
 * other zones and modes. The wins recorded for earlier zones must be in place before Enter, and
 * tiles are marked as done before the fight is lost. Kind sorts tiles into finds, battles and the
 * castle for this.
 */
namespace Vellumbra.Tests.Levels;

/// <summary>A beaten player gives nothing up as long as something is left where he is.</summary>
public class DefeatAdviceTests : StageFixture
{
    /// <summary>
    /// Expected after advice that leads out of a zone whose other tiles are done; the case where
    /// all of them are left goes without it.
    /// </summary>
    private const string NewBeginning = "\nBut this zone begins anew when you leave it.";

    /// <summary>The player has used what he had.</summary>
    public DefeatAdviceTests() => Items.RemoveItem(ItemHelper.SKILL_BOOK_ITEM_ID, Items.GetItemCount(ItemHelper.SKILL_BOOK_ITEM_ID));

    [Fact]
    public void What_lies_ready_comes_before_all_ways()
    {
        // The same fight is lost three times, with one thing put right in between. The advice goes
        // from books for an empty slot to a skill for it, and is gone once the skill is assigned.
        Items.AddItem(ItemHelper.SKILL_BOOK_ITEM_ID, 100, notify: false);
        Enter(0);
        Fight(0, new(0, 1), win: false);
        Assert.EndsWith($"{FirstHero.Name} has an empty skill slot, and you have the books for it.", Result.Description.Text);
        Tap("Return to Map");

        var skill = FirstHero.GetSkillTree().SkillNodes.Values.OfType<ActiveSkillTreeNode>().First(node => node.NodeTier == 1);
        Assert.True(Heroes.LevelUpSkillTreeNode(skill, FirstHero));
        Fight(0, new(0, 1), win: false);
        Assert.EndsWith("and you have a skill for it.", Result.Description.Text);
        Tap("Return to Map");

        FirstHero.ActiveJob.AssignedSkillIds[0] = skill.Id;
        Fight(0, new(0, 1), win: false);
        Assert.DoesNotContain("slot", Result.Description.Text);
    }

    /// <summary>
    /// The cases give the order of the advice: a free find, an easier battle, gold for stronger
    /// heroes, then another mode or zone. A loss at the Slime Bog skips the battles left, as none
    /// there is offered as easier.
    /// </summary>
    [Theory]
    [InlineData("castle", "find", true, "The * nearby can be taken without a fight.")]
    [InlineData("battle", "find", true, "The * nearby can be taken without a fight.")]
    [InlineData("castle", "find, battle", true, "The * nearby is easier, and pays well.")]
    [InlineData("Graveyard", "battle", true, "The * nearby is easier, and pays well.")]
    [InlineData("Slime Bog", "battle", true, "Your gold can make them stronger.")]
    [InlineData("castle", "", true, "Your gold can make them stronger.")]
    [InlineData("castle", "", false, "First Steps in Horde mode is easier, and pays well." + NewBeginning)]
    [InlineData("castle", "", false, "Lower Fields can be won again, and pays each time." + NewBeginning, ZoneMode.Horde, ZoneMode.Endurance)]
    [InlineData("first", "all", false, "First Steps in Horde mode is easier, and pays well.")]
    public void What_is_near_comes_first(string lost, string left, bool canGrow, string advice, params ZoneMode[] won)
    {
        Stages.RestoreMapView();
        // Counts both earlier zones as won in normal mode, plus the modes in won. With Horde and
        // Endurance won as well, the advice turns from a new mode to winning a zone again.
        var zones = Stages.GetCurrentWorldProgress()!.CompletedZonesById;
        (zones[0], zones[1]) = ([ZoneMode.Normal, .. won], [ZoneMode.Normal, .. won]);
        Enter(2);
        var tiles = WorldTileMapScript.Instance.TilesList;
        // Marks as done what isn't to be left. Contains looks for the kind within the text, so
        // "find, battle" keeps both kinds and an empty text keeps none; the castle always stays.
        foreach (var tile in tiles.Where(tile => left != "all" && !left.Contains(Kind(tile)) && Kind(tile) != "castle"))
        {
            Stages.UpdateCurrentZoneCoordinate(tile.Coordinate);
        }

        CurrencyManager.Instance.AddGold(1e6);
        // There is gold in every case, so heroes at their highest level are what rules out the
        // advice to spend it.
        HeroManager.Instance.Heroes.ForEach(hero => hero.Level = canGrow ? 1 : hero.MaxLevel);
        var place = tiles.Find(tile => lost == "first" ? tile.Y == 1 : tile.Stage.Name == lost || Kind(tile) == lost)!;
        Fight(place.Stage.Id, place.Coordinate, win: false);

        // The star becomes a pattern for a name that starts with a capital, and the final $ makes
        // sure that nothing follows the advice.
        Assert.Matches($"eliminated.\n{advice.Replace("*", "[A-Z].*")}$", Result.Description.Text);
    }

    [Fact]
    public void Of_two_tiles_the_nearer_one_is_told()
    {
        Stages.RestoreMapView();
        Stages.GetCurrentWorldProgress()!.CompletedZonesById[0] = [ZoneMode.Normal];
        Enter(1);
        // Sorted by row, so that FindLast below takes the Barley Field with the highest Y, far
        // from the Pasture in row 1.
        var tiles = WorldTileMapScript.Instance.TilesList.OrderBy(tile => tile.Y).ToList();
        StageTileScript[] left = [tiles.Find(tile => tile.Stage.Name == "Pasture" && tile.Y == 1)!, tiles.FindLast(tile => tile.Stage.Name == "Barley Field")!];
        tiles.Where(tile => !left.Contains(tile) && Kind(tile) != "castle").Select(tile => tile.Coordinate).ToList().ForEach(Stages.UpdateCurrentZoneCoordinate);
        WorldTileMapScript.Instance.GenerateMap(Worlds[0], Worlds[0].ZoneDefinitions[1], Stages.CurrentZoneProgress!);
        // The castle is looked up again because the map has just been generated anew.
        var castle = WorldTileMapScript.Instance.TilesList.Find(tile => Kind(tile) == "castle")!;
        Fight(castle.Stage.Id, castle.Coordinate, win: false);
        Assert.EndsWith("The Barley Field nearby is easier, and pays well.", Result.Description.Text);
    }

    /// <summary>
    /// Gold helps just where the dungeon doesn't grow with the heroes. At rank 1 there is no lower
    /// level to name, so with nothing else to say the text ends at "eliminated."; from rank 2,
    /// level 1 is offered.
    /// </summary>
    [Theory]
    [InlineData(1, true, false, "\nYour gold can make them stronger.")]
    [InlineData(1, true, true, "")]
    [InlineData(1, false, false, "")]
    [InlineData(2, false, false, "\nLevel 1 is easier.")]
    public void A_dungeon_has_easier_levels(int rank, bool canGrow, bool growsToo, string advice)
    {
        var dungeon = Stages.DungeonDefinitions.Values.First(one => StageManager.IsDungeonOpenToday(one) && one.UsePowerOffsets == growsToo);
        (Player.CaptainLevel, Stages.GetDungeonProgress(dungeon.Id).Rank) = (dungeon.HonourLevelRequired, rank);
        CurrencyManager.Instance.AddGold(1e6);
        FirstHero.Level = canGrow ? 1 : FirstHero.MaxLevel;
        Stages.RestoreMapView();
        Stages.StartDungeon(dungeon.Id, rank);
        // Strike stands first, so the player's side is hit at each check until the result opens,
        // with 60 as the limit.
        RunUntil(() => Strike(UnitSide.Player) && Result.IsOpen, 60);
        Assert.EndsWith($"eliminated.{advice}", Result.Description.Text);
    }

    /// <summary>
    /// What isn't a FiniteStage counts as a find whatever its tile type; the castle is told from
    /// other battles by the type Final.
    /// </summary>
    private static string Kind(StageTileScript tile) => tile.Stage is not FiniteStage ? "find" : tile.Stage.TileType == TileType.Final ? "castle" : "battle";
}
