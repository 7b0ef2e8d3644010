/*
 * Lists twenty login rewards in order, each an item id and an amount, with three premium refreshes
 * at every fourth entry from the first on.
 */
namespace Vellumbra.Rules;

/// <summary>What a new player gets for coming back, day by day.</summary>
public static class LoginBonuses
{
    /// <summary>
    /// Entries are told apart by position alone, so inserting one shifts all that follow.
    /// </summary>
    public static readonly IReadOnlyList<(int ItemId, double Amount)> First =
    [
        (ItemIds.PREMIUM_REFRESH_ITEM_ID, 3), (600000, 1), (600006, 1), (600013, 1), (ItemIds.PREMIUM_REFRESH_ITEM_ID, 3),
        (600001, 1), (600017, 1), (600010, 1), (ItemIds.PREMIUM_REFRESH_ITEM_ID, 3), (600001, 1),
        (600006, 1), (600013, 1), (ItemIds.PREMIUM_REFRESH_ITEM_ID, 3), (600016, 1), (600006, 1),
        (600010, 1), (ItemIds.PREMIUM_REFRESH_ITEM_ID, 3), (600001, 1), (600006, 1), (600015, 1),
    ];
}
