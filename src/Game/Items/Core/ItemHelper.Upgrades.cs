/*
 * Works out what upgrades and promotions cost and how far an item can be upgraded. Parts and time
 * are both summed over the levels from the item's own up to the one before the target. Checking,
 * taking and refunding parts share one price method, so they agree as long as item and target stay
 * the same.
 */
namespace Vellumbra.Items.Core;

public abstract partial class ItemHelper
{
    /// <summary>
    /// A rarity of value 2 allows (2 + 1) * 50 = 150 levels.
    /// </summary>
    public static int GetMaxUpgradeLevel(ItemBase item) => ((int)item.Rarity + 1) * 50;

    public static int GetMaxUpgradeLevel(OwnedItem item) => GetItemBase(item) is { } definition ? GetMaxUpgradeLevel(definition) : 0;

    /// <summary>
    /// From level 3 to 5 this is 1 + 12 + 16 = 29 parts. The 1 keeps the step from 0 to 1 from
    /// being free, and is also the price when the target isn't above the item's level.
    /// </summary>
    public static List<ClientItemStack> GetUpgradeRequiredItems(OwnedItem item, int targetLevel) =>
        [CreateItemStack(ITEM_PARTS_ITEM_ID, 1 + LevelsBelowTarget(item, targetLevel).Sum(level => 4 * level))];

    public static bool HasUpgradeRequiredItems(OwnedItem item, int targetLevel) =>
        ItemManager.Instance.HasItemStacks(GetUpgradeRequiredItems(item, targetLevel));

    public static void ConsumeUpgradeRequiredItems(OwnedItem item, int targetLevel) =>
        ItemManager.Instance.RemoveItemStack(GetUpgradeRequiredItems(item, targetLevel), notify: true);

    /// <summary>
    /// Matches what was taken only while the item still has the upgrade level it had then.
    /// </summary>
    public static void RefundUpgradeRequiredItems(OwnedItem item, int targetLevel) =>
        ItemManager.Instance.AddItemStacks(GetUpgradeRequiredItems(item, targetLevel), notify: true);

    /// <summary>The highest level that the player's parts reach.</summary>
    public static int GetMaxAffordableUpgradeLevel(OwnedItem item)
    {
        var highest = GetMaxUpgradeLevel(item);
        var level = item.ItemUpgradeLevel;
        // Tests the whole price from the item's own level, not one step. With 29 parts at level 3,
        // level 5 fits and level 6 needs 49. The loop may pass the maximum by one, which Math.Min
        // takes back.
        while (level <= highest && HasUpgradeRequiredItems(item, level + 1))
        {
            level++;
        }

        return Math.Min(level, highest);
    }

    /// <summary>
    /// From level 3 to 5 this is 80 + 100 = 180 seconds.
    /// </summary>
    public static int GetUpgradeTimeSeconds(OwnedItem item, int targetLevel) => LevelsBelowTarget(item, targetLevel).Sum(GetSecondsToNextUpgrade);

    public static int GetSecondsToNextUpgrade(int level) => (20 * level) + 20;

    /// <summary>Certificates for the next level in a job.</summary>
    public static int GetPromotionCost(int jobLevel) => (int)Math.Ceiling(GameStats.Configuration.HeroCharPromoteCostMultiplier * jobLevel);

    /// <summary>
    /// Math.Round takes halves to the even number, so 2.5 becomes 2, while the skill points are
    /// rounded up.
    /// </summary>
    public static int GetPromotionReincarnationsRequired(int jobLevel) => (int)Math.Round(GameStats.Configuration.HeroPromotionReinPerLevel * jobLevel);

    public static int GetPromotionSkillPointsRequired(int jobLevel) => (int)Math.Ceiling(GameStats.Configuration.HeroPromotionSkillPointsPerLevel * jobLevel);

    /// <summary>From the item's own level on.</summary>
    private static IEnumerable<int> LevelsBelowTarget(OwnedItem item, int target) => Enumerable.Range(item.ItemUpgradeLevel, Math.Max(0, target - item.ItemUpgradeLevel));
}
