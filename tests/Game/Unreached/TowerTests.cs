/*
 * Builds towers from the factory's models and checks their kinds, texts and numbers of units;
 * xUnit creates the class anew for each case, so each starts with a fresh factory.
 */
namespace Vellumbra.Tests.Unreached;

public class TowerTests : PlayerFixture
{
    private readonly TowerFactory factory;

    public TowerTests()
    {
        factory = new SceneObject("Towers").Add<TowerFactory>();
        factory.CreateTowerModels();
    }

    [Fact]
    public void All_towers_can_be_built()
    {
        var towers = factory.TowerModels.Select(factory.Build).ToList();

        Assert.Equal((9, 6), (towers.OfType<UnitSpawnTowerViewModel>().Count(), towers.OfType<BuffTowerViewModel>().Count()));
        Assert.Equal("Spawns 2 Skeleton Warrior every 10 seconds.", towers[1].Description);
        Assert.Equal("Boosts damage done by all friendly units in its lane by 25.00%", towers[7].Description);
    }

    /// <summary>
    /// Units do not rise one for one with the level: level 3 sends 3, level 7 only 4.
    /// </summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(3, 3)]
    [InlineData(7, 4)]
    public void A_tower_sends_more_units_as_it_rises(int level, int units)
    {
        var tower = (UnitSpawnTowerViewModel)factory.Build(factory.TowerModels[1].Clone());
        tower.UpgradeLevel = level;

        Assert.Equal(units, tower.NumberOfSpawns);
    }

    [Fact]
    public void A_random_tower_is_a_copy()
    {
        // If the random tower shared its model with the list, this upgrade would show up in the
        // list as well.
        factory.GetRandomTower(3).Upgrade();

        Assert.Equal(("Ogre Den", 1), (factory.TowerModels[0].Name, factory.TowerModels[0].UpgradeLevel));
    }
}
