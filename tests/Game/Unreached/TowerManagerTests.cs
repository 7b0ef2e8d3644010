/*
 * Checks which of the player's towers count for a lane and how the tower manager adds up their
 * buffs.
 */
namespace Vellumbra.Tests.Unreached;

public sealed class TowerManagerTests : PlayerFixture
{
    [Fact]
    public void A_lane_gains_from_its_active_towers()
    {
        new SceneObject("Towers").Add<TowerFactory>();
        var towers = new SceneObject("Manager").Add<TowerManager>();
        // Two towers count for the left lane, 0.1 + 0.05 = 0.15; the health tower stands in no
        // lane, one armour tower is inactive and the other is on the right. The sum is compared
        // rounded, as float addition is inexact.
        towers.SetState(new()
        {
            PlayerTowers =
            [
                Tower(BuffType.DamageBoost, 0.1f, Lane.Left), Tower(BuffType.DamageBoost, 0.05f, Lane.Left), Tower(BuffType.HealthBoost, 0.5f, null),
                Tower(BuffType.ArmorBoost, 0.5f, Lane.Left, false), Tower(BuffType.ArmorBoost, 0.5f, Lane.Right),
            ],
        });
        var buff = Assert.Single(towers.GetPlayerTowerBuffs(Lane.Left));
        Assert.Equal((BuffType.DamageBoost, 0.15f), (buff.Key, MathF.Round(buff.Value, 3)));
        Assert.Empty(towers.GetPlayerTowerBuffs(Lane.Middle));
        towers.SetState(null);
        Assert.Empty(towers.Towers);
    }

    /// <summary>
    /// At upgrade level 1 the share per level is the whole buff.
    /// </summary>
    private static BuffTowerModel Tower(BuffType type, float perLevel, Lane? lane, bool isActive = true) =>
        new() { Name = "Tower", BuildingPrefabName = "Barracks", TowerSpriteName = "Heart", TowerTileShroudName = "Heart", BuffType = type, BuffPercentagePerLevel = perLevel, UpgradeLevel = 1, Lane = lane, IsActive = isActive };
}
