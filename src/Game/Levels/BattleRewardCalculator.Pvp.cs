/*
 * Works out the loot of fights against other players. Classic fights pay by the lower power of the
 * two players, ranked ones by a small share of the player's own base offline rates. Both go
 * through Pay for gold, experience and offline boosts, and a victory then puts its extra items in
 * front of these.
 */
namespace Vellumbra.Levels;

public static partial class BattleRewardCalculator
{
    /// <summary>
    /// Shares of the base offline rates: at a gold rate of 100,000 a victory pays 50 gold and a
    /// defeat 10.
    /// </summary>
    private const double LeagueWinShare = 0.0005;
    private const double LeagueLossShare = 0.0001;
    private const int LeagueParts = 20;

    /// <summary>The weaker of the two sets the price.</summary>
    public static RewardBundle GetClassicPvpVictoryLoot(PlayerInfo opponent)
    {
        var power = GetLowerPower(opponent);
        var gold = power * Rules.StageCompletePvpWinGoldRewardMultiplier;
        // Experience is derived from gold, so a change to the gold multiplier moves both.
        var loot = Pay(gold, gold * Rules.StageCompletePvpWinExpRewardMultiplier, 10);
        List<ClientItemStack> items = [];
        // One time in ten a rune replaces the shop tokens. If no rune of the drawn rarity is
        // found, neither is given.
        if (Chance.Game.Value > 0.9f)
        {
            var level = GetItemLevel();
            var rarity = Chance.Game.Value > 0.99f ? Rarity.Rare : Chance.Game.Value > 0.95f ? Rarity.Uncommon : Rarity.Common;
            if (ItemManager.Instance.GetRandomRuneItem(rarity) is { } rune)
            {
                // The division is between integers: level 25 gives the bounds 25 and 27, and below
                // level 10 both bounds are equal.
                items.Add(ItemHelper.CreateItemStack(rune, 1, Chance.Game.Range(level, level + (level / 10)), 0));
            }
        }
        else
        {
            items.Add(Some(ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, Chance.Game.Range(1, 5)));
        }

        // Each test draws anew and runs only if the one before failed: 5% certificate, 19% potion,
        // 19% buff, and 57% nothing.
        if (Chance.Game.Value > 0.95f)
        {
            items.Add(Some(ItemHelper.CERTIFICATE_ITEM_ID, 1));
        }
        else if (Chance.Game.Value > 0.8f)
        {
            items.Add(Some(ItemHelper.POTION_1_ITEM_ID, 1));
        }
        else if (Chance.Game.Value > 0.75f)
        {
            items.Add(Some(ItemHelper.GetRandomBuffItemId(Chance.Game.Value > 0.95f ? Rarity.Rare : Chance.Game.Value > 0.8f ? Rarity.Uncommon : Rarity.Common), 1));
        }

        items.Add(Some(ItemHelper.ITEM_PARTS_ITEM_ID, Math.Ceiling(Math.Pow(power, Rules.PvpWinItemPartsPower) * Rules.PvpWinItemPartsMultiplier)));
        items.Add(Some(ItemHelper.RUNE_PARTS_ITEM_ID, 1));
        loot.Items.InsertRange(0, items);
        return loot;
    }

    public static RewardBundle GetClassicPvpDefeatLoot(PlayerInfo opponent)
    {
        var gold = GetLowerPower(opponent) * Rules.StageCompletePvpLoseGoldRewardMultiplier;
        return Pay(gold, gold * Rules.StageCompletePvpLoseExpRewardMultiplier, 10);
    }

    /// <param name="rating">The player's after the victory. Only the first victories of a day bring what is due to it.</param>
    public static RewardBundle GetELOPvpVictoryLoot(PvPMode mode, int rating)
    {
        var loot = PayLeague(LeagueWinShare);
        var items = new List<ClientItemStack>();
        // This win is not counted yet, as Give does that later. With a limit of 5, a count of 4
        // still brings the league's items and a count of 5 the book.
        if (GameStats.GetDailyStatistic(RankingService.GetGamesWonStatistic(mode)) >= Rules.PvPCoinRewardsPerDay)
        {
            items.Add(Some(ItemHelper.SKILL_BOOK_ITEM_ID, 1));
        }
        else
        {
            // Takes the highest step strictly below the rating: with steps at 1000 and 1500, a
            // rating of 1500 still gets the first. Below the lowest step there are no league
            // items.
            items.AddRange((League.Of(mode).Loot.Where(step => step.Key < rating).OrderBy(step => step.Key).LastOrDefault().Value ?? []).Select(ItemHelper.CloneItemStack));
            if (Chance.Game.Value > 0.9f)
            {
                items.Add(Some(ItemHelper.CERTIFICATE_ITEM_ID, Chance.Game.Range(1, 3)));
            }
        }

        items.Add(Some(ItemHelper.ITEM_PARTS_ITEM_ID, LeagueParts));
        loot.Items.InsertRange(0, items);
        return loot;
    }

    public static RewardBundle GetELOPvpDefeatLoot() => PayLeague(LeagueLossShare);

    private static RewardBundle PayLeague(double share) => Pay(LootManager.Instance.BaseOfflineGoldRate * share, LootManager.Instance.BaseOfflineExpRate * share, 10);

    private static double GetLowerPower(PlayerInfo opponent) => Math.Min(ServerManager.Instance.PlayerInfo.Power, opponent.Power);
}
