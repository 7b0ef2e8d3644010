namespace Vellumbra.Rules;

/// <summary>What it brings to invite somebody. Both get the same.</summary>
public static class Invitations
{
    /// <summary>Of the invited player. Who has come so far can't say any more who invited him.</summary>
    public const int LevelOfBonus = 15;

    /// <summary>When he has come.</summary>
    public static List<ItemStack> Welcome => [new(ItemIds.GEMS_ITEM_ID, 500)];

    /// <summary>When he has come far.</summary>
    public static List<ItemStack> Bonus => [new(ItemIds.REFERRAL_ITEM_ID, 1), new(ItemIds.BACKGROUND_CHANGE_ITEM_ID, 1), new(ItemIds.GEMS_ITEM_ID, 1000)];
}
