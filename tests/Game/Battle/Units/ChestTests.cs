/*
 * Spawns batches of chests and checks what they pay into the player's gold and gems, collected
 * either directly or by a touch. The constructor sets up a map 80 high and the camera, through
 * which the pointer positions are converted.
 */
namespace Vellumbra.Tests.Battle.Units;

public sealed class ChestTests : PlayerFixture
{
    public ChestTests()
    {
        var map = new SceneObject("Battle").Add<WaypointManager>();
        map.UpdateWaypoints([], [], [], new SceneObject("Top") { LocalPosition = new Vector2(9, 80) }, new SceneObject("Bottom"));
        Game.Camera.Position = new Vector2(9.5f, 40);
    }

    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(1, 7, true)]
    [InlineData(1, 1, false)]
    public void One_crystal_chest_of_a_batch_may_pay_more(double chance, int expected, bool allowed)
    {
        var balance = GameStats.Configuration;
        (balance.AdChestChance, balance.AdChestGemMin, balance.AdChestGemMax) = (chance, 7, 7);
        // With least and most both 7 the richer payment has no spread: chance 1 gives 7 for the
        // first crystal chest and 1 for the second, 8 together. With chance 0, or when it is not
        // allowed, both pay 1.
        var chests = Spawn(12, allowed).Where(chest => chest.ResourceType == CurrencyType.Crystal).ToList();
        Assert.NotEmpty(chests);
        var before = Gems;
        chests[0].DoCollect(true);
        Assert.Equal(expected, Gems - before);
        chests[1].DoCollect(true);
        Assert.Equal(expected + 1, Gems - before);
    }

    [Fact]
    public void A_touch_collects_a_chest_once()
    {
        GameStats.Configuration.FiniteChestGoldMultiplier = 10;
        var chests = Spawn(12, false);
        var chest = chests.First(chest => chest.ResourceType == CurrencyType.Gold);
        Assert.True(chest.GoldAmount >= 500_000);
        Assert.InRange(chest.Object.Position.X, 3, 17);
        Assert.InRange(chest.Object.Position.Y, 15, 65);

        var (before, gold) = (Gold, chest.GoldAmount);
        // The chosen chest lies where the camera looks and the others 20 higher, so that a touch
        // at height 41 concerns this one: first 5.5 to its side, which is too far, then 1 above
        // it.
        chests.ForEach(one => one.Object.Position = new Vector2(9.5f, one == chest ? 40 : 60));
        Game.Input.PointerDown(Game.Camera.ToCanvas(new Vector2(4, 41)));
        Game.Run(0.1);
        Assert.Equal(before, Gold);
        Game.Input.PointerMove(Game.Camera.ToCanvas(new Vector2(9.5f, 41)));
        Game.Run(0.5);
        // The pointer stays down beside the chest for half a second, yet the gold comes in once.
        Assert.Equal(before + gold, Gold);
    }

    private static List<TouchToCollectScript> Spawn(int count, bool adChests)
    {
        PickUpsManager.Instance.SpawnPickUps(count, 1, noCrystals: false, adChests);
        return Engine.Current.Scene.FindAll<TouchToCollectScript>();
    }
}
