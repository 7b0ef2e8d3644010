/*
 * Checks the rules that GameDefinitions derives from progress, configuration and chance: which
 * zones are open, how creeps grow, how VIP levels are reached and how worlds are generated. Each
 * test puts the state it needs into the managers or builds small definitions, then asks
 * GameDefinitions for the result. The rules are tried at their edges, just below and just at a
 * threshold, so a change in rounding or in a comparison shows.
 */
namespace Vellumbra.Tests.World;

public class GameDefinitionsTests : PlayerFixture
{
    [Theory]
    [InlineData(0, 0, ZoneMode.Normal, true)]
    [InlineData(0, 3, ZoneMode.Normal, true)]
    [InlineData(0, 4, ZoneMode.Normal, false)]
    [InlineData(0, 2, ZoneMode.Horde, true)]
    [InlineData(0, 2, ZoneMode.Endurance, false)]
    [InlineData(0, 9, ZoneMode.Endurance, true)]
    [InlineData(0, 3, ZoneMode.Horde, false)]
    [InlineData(1, 0, ZoneMode.Normal, true)]
    [InlineData(1, 1, ZoneMode.Normal, false)]
    [InlineData(2, 0, ZoneMode.Normal, false)]
    public void Zones_and_modes_open_one_after_the_other(int world, int zone, ZoneMode mode, bool isOpen)
    {
        // Zone 2 won in normal mode opens zone 3 and its own horde mode, but not endurance, which
        // waits for horde. Zone 9 won opens the first zone of world 1. World 2 stays shut because
        // nothing is won in world 1.
        StageManager.Instance.WorldProgress[0] = new()
        {
            CompletedZonesById = new() { [2] = [ZoneMode.Normal], [9] = [ZoneMode.Normal, ZoneMode.Horde] },
        };

        Assert.Equal(isOpen, GameDefinitions.IsZoneModeUnlocked(world, zone, mode));
    }

    [Fact]
    public void Creeps_come_in_growing_waves()
    {
        // The samples fit one creep more for every 20 levels with a limit of ten: 199 gives 1 + 9
        // = 10, and 1000 stays at 10.
        Assert.Equal([1, 2, 10, 10], new[] { 19, 20, 199, 1000 }.Select(GameDefinitions.GetCreepsPerLevel));

        FiniteStage stage = new() { NumberOfLevels = 5 };
        // Horde has a single level whatever the stage says, and endurance has three times the
        // stage's five.
        Assert.Equal([5, 1, 15], Enum.GetValues<ZoneMode>().Select(mode => GameDefinitions.GetStageLevelCount(stage, mode)));

        // The fraction is dropped after the sum, not before. Zone 1 gives 10.9 + 0.5 = 11.4 and so
        // 11, where 10 + 0.5 would have given 10.
        WorldDefinition world = new() { BaseCreepLevelByMode = new() { [ZoneMode.Normal] = 10.9 }, CreepLevelPerZoneByMode = new() { [ZoneMode.Normal] = 0.5 } };
        Assert.Equal([10, 11], new[] { 0, 1 }.Select(zone => GameDefinitions.GetBaseCreepLevel(world, new() { Id = zone }, ZoneMode.Normal)));
    }

    [Fact]
    public void A_creep_is_found_that_matches_a_power()
    {
        // The power sought is 5000 × 0.5 = 2500. Creep levels are whole steps, so the creep built
        // from the answer may miss it by a tenth.
        var level = GameDefinitions.GetCreepLevelForPower(1, 5000, 0.5f, 1, 1);
        Assert.Equal(2500, UnitFactory.Instance.BuildScaledCreep(level, level, 1, 1, 1).PowerRating, tolerance: 250);

        var world = GameDefinitions.LoadWorldDefinitions().Single(one => one.Id == 0);
        Assert.Equal(100, GameDefinitions.GetAdaptiveCreepLevel(world));
    }

    /// <summary>A day played is worth 20, a purchase 500, a booster 1000; levels begin at 500, 1000, 2000 and so on.</summary>
    [Theory]
    [InlineData(24.9, 0, 0, 0, 0)]
    [InlineData(25, 0, 0, 0, 1)]
    [InlineData(0, 0, 0, 1999, 2)]
    [InlineData(0, 5, 1, 0, 3)]
    [InlineData(0, 900, 0, 0, 4)]
    public void Vip_levels_come_from_play_and_purchases(double days, int purchases, int boosters, int extra, int level)
    {
        // Four levels exist, without perks. They also set the limit: 900 purchases are worth
        // 450000 and still give level 4.
        GameStats.Configuration.VipPerksPerLevel = Enumerable.Range(1, 4).ToDictionary(one => one, _ => new Dictionary<VipPerk, double>());
        // Days count from the creation of the player: 24.9 days make 498 points, just too few, and
        // 25 make 500. Five purchases and a booster make 3500, between the 2000 of level 3 and the
        // 4000 of level 4.
        Player.CreationTime = Clock.Now - TimeSpan.FromDays(days);
        Player.ExtraVipExperience = extra;
        GameStats.IncrementStatistic(PlayerStatistic.ItemsPurchased, purchases);
        Items.AddItem(ItemHelper.ENERGY_MAX_BOOSTER_ITEM_ID, boosters, notify: false);

        Assert.Equal(level, GameDefinitions.GetVipLevel());
    }

    [Fact]
    public void Drawn_worlds_are_always_the_same_and_each_zone_has_a_castle_and_a_stage_for_all_its_tiles()
    {
        var before = Chance.Game.State;
        var worlds = GameDefinitions.GenerateWorldDefinitions();
        Assert.Equal(before, Chance.Game.State);
        // The ids run from 0 to 11 and from 13 to 72. No zone has the id 12.
        Assert.Equal(Enumerable.Range(0, 12).Concat(Enumerable.Range(13, 60)), worlds.Values.SelectMany(world => world.ZoneDefinitions).Select(zone => zone.Id));
        foreach (var (id, again) in GameDefinitions.GenerateWorldDefinitions())
        {
            // The name may differ between two runs, so it is copied before the rest is compared as
            // text.
            again.Name = worlds[id].Name;
            Assert.Equal(ModelJson.Write(worlds[id]), ModelJson.Write(again));
            foreach (var zone in again.ZoneDefinitions.Where(zone => zone.ZoneType != ZoneType.Survival))
            {
                var types = zone.TileDefinitionIds.Select(tile => again.TileDefinitions.Single(stage => stage.Id == tile).TileType);
                // Tile types with a weight above zero, and the final one, must have a stage among
                // the zone's tiles. What remains after taking away the types present is what a
                // draw could ask for in vain.
                Assert.Empty(zone.TileTypeProbabilityTable!.Where(entry => entry.Value > 0).Select(entry => entry.Key).Append(TileType.Final).Except(types));
            }
        }
    }
}
