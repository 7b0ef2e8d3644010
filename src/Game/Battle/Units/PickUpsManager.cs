namespace Vellumbra.Battle.Units;

/// <summary>Puts treasure chests on the battlefield when a level begins.</summary>
public sealed class PickUpsManager : Single<PickUpsManager>, IManager
{
    private const double LeastChestValue = 50_000;

    /// <summary>Chests lie this far from the bases, and between these two edges.</summary>
    private const float RoomAtBases = 15;
    private const float LeftEdge = 3;
    private const float RightEdge = 17;

    /// <summary>One chest of the batch may still offer more for watching an ad.</summary>
    public bool AdChestAvailable { get; set; }

    public void SpawnPickUps(int count, int maxCrystals, bool noCrystals, bool adChestAllowed)
    {
        AdChestAvailable = adChestAllowed;
        var goldAmount = GameStats.Configuration.FiniteChestGoldMultiplier * Math.Max(LeastChestValue, LootManager.Instance.GetOfflineGoldPerMinute());
        var waypoints = WaypointManager.Instance;
        for (var i = 0; i < count; i++)
        {
            var template = PrefabFactory.Instance.GetRandomPickupPrefab();
            var x = Chance.Game.Range(LeftEdge, RightEdge);
            var y = Chance.Game.Range(waypoints.TopBaseWaypoint!.Position.Y - RoomAtBases, waypoints.BottomBaseWaypoint!.Position.Y + RoomAtBases);
            var spawned = SceneObjectUtils.Spawn(template, new Vector2(x, y));
            var chest = spawned.Get<TouchToCollectScript>()!;
            if (chest.ResourceType == CurrencyType.Gold)
            {
                chest.GoldAmount = goldAmount;
            }
            else if (chest.ResourceType == CurrencyType.Crystal && !noCrystals)
            {
                chest.CrystalAmount = chest.CrystalAmount < 1 ? 0 : Chance.Game.Range(1, maxCrystals + 1);
            }

            spawned.Active = true;
        }
    }
}
