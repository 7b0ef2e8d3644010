namespace Vellumbra.Model;

public static partial class GameStats
{
    /// <summary>What a ranked win in the league of five pays, by the rating that must be passed.</summary>
    public static Dictionary<int, List<ClientItemStack>> LootTable5v5 => Own.LootTable5v5 ??= Stacks(Configuration.LootTable5v5);

    /// <summary>The same for the league of nine.</summary>
    public static Dictionary<int, List<ClientItemStack>> LootTable9v9 => Own.LootTable9v9 ??= Stacks(Configuration.LootTable9v9);

    /// <summary>0 for a level or perk that does not exist.</summary>
    public static double GetVipPerkValue(VipPerk perk, int vipLevel) => Economy.VipPerkValue(Configuration, perk, vipLevel);

    /// <summary>What a hero returns when it is let go.</summary>
    public static List<ClientItemStack> GetRetireWorth(JobBasedHeroViewModel hero, bool excludeTalentTokens)
    {
        // A whole number would mean one mastery level; 1.0 is a factor on all of them.
        var spent = new HeroSpending(
            GameDefinitions.GetTotalReincarnationCost(hero),
            GameDefinitions.GetBooksSpentOnMastery(hero, factor: 1) + GameDefinitions.GetBooksSpentOnSkills(hero, factor: 1),
            GameDefinitions.GetTotalPromotionCost(hero),
            GameDefinitions.GetMasteryItemsSpent(hero, 1.0));
        var worth = Economy.RetireWorth(
            Configuration, spent, hero.TalentLevel, GetVipPerkValue(VipPerk.HeroRetireItemReturn, GameDefinitions.GetVipLevel()));

        List<(int Item, double Amount)> items =
        [
            (ItemHelper.SCROLL_ITEM_ID, worth.Scrolls),
            (ItemHelper.SKILL_BOOK_ITEM_ID, worth.Books),
            (ItemHelper.CERTIFICATE_ITEM_ID, worth.Certificates),
            (ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, worth.MasteryCertificates),
        ];
        if (!excludeTalentTokens && hero.TalentLevel is TalentLevel.Gifted)
        {
            items.Add((ItemHelper.GIFTED_SKIP_ITEM_ID, 1));
        }
        else if (!excludeTalentTokens && hero.TalentLevel is TalentLevel.Genius)
        {
            items.Add((ItemHelper.BACKGROUND_CHANGE_ITEM_ID, 1));
        }

        return GameDefinitions.Stacks(items);
    }

    public static int GetMaxVaultLevel() => Economy.MaxVaultLevel;

    /// <summary>How long the vault gathers loot.</summary>
    public static TimeSpan GetVaultCapacity(int level) => Economy.VaultCapacity(level);

    /// <summary>Gems for the next level of the player's vault.</summary>
    public static int GetVaultUpgradeCost() => Economy.VaultUpgradeCost(LootManager.Instance.LootVaultLevel);

    private static Dictionary<int, List<ClientItemStack>> Stacks(OrderedDictionary<int, Dictionary<int, double>> table) =>
        table.ToDictionary(
            entry => entry.Key, entry => entry.Value.Select(item => ItemHelper.CreateItemStack(item.Key, item.Value, 1, 0)).ToList());
}
