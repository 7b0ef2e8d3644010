/*
 * Manages the table of daily presents and the player's place in it. LoadLoginBonus takes the table
 * from the record or builds one; CollectLoginBonus gives the next day's present and, after the
 * last, draws a new table. Both builders go through BeginLoginBonus, which sets the count to 0 and
 * the last collect to now. The table lives in LoginBonusRewardByDay and goes back into the record
 * when the loot is saved.
 */
namespace Vellumbra.Progression;

/// <summary>The login bonus: a present a day, from a table of twenty. When all have been collected, a new table is drawn.</summary>
public partial class LootManager
{
    public const int LoginBonusDays = 20;

    private static readonly (int ItemId, double Amount)[] OrdinaryLoginBonuses =
    [
        (ItemHelper.RECRUIT_REFRESH_ITEM_ID, 50), (ItemHelper.PREMIUM_REFRESH_ITEM_ID, 1), (ItemHelper.CERTIFICATE_ITEM_ID, 10),
        (ItemHelper.SCROLL_ITEM_ID, 100), (ItemHelper.SKILL_BOOK_ITEM_ID, 2000), (ItemHelper.COSMETIC_REROLL_ITEM_ID, 10),
        (ItemHelper.DUNGEON_TOKEN_ITEM_ID, 10), (ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID, 3), (ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, 1),
        (ItemHelper.TRANSMOG_ITEM_ID, 3),
    ];

    /// <summary>By day, from 1.</summary>
    public Dictionary<int, ClientItemStack> LoginBonusRewardByDay { get; private set; } = [];

    /// <summary>What an ordinary day of a drawn table may bring.</summary>
    public List<ClientItemStack> LoginBonusRewardPool { get; private set; } = [];

    public int LoginBonusDaysCollected => State.LoginBonusDaysCollected;

    /// <summary>
    /// Reading it also corrects the record: a last collect that lies after the server's time is
    /// pulled back, so a clock set back cannot hold up the bonus for long.
    /// </summary>
    public DateTime LastLoginBonusCollect => State.LastLoginBonusCollect = DateTimeHelper.NotAfter(ServerManager.Instance.GetServerNow(), State.LastLoginBonusCollect);

    /// <summary>
    /// Compares dates, not hours: collected at 23:50, the next bonus is due ten minutes later.
    /// </summary>
    public bool IsLoginBonusDue => ServerManager.Instance.GetServerNow().Date > LastLoginBonusCollect.Date;

    /// <summary>False when today's bonus has been collected.</summary>
    public bool CollectLoginBonus()
    {
        if (!IsLoginBonusDue)
        {
            return false;
        }

        State.LastLoginBonusCollect = ServerManager.Instance.GetServerNow().Date;
        // Counts up first, as the days begin at 1: with 4 collected, the count becomes 5 and day 5
        // is given.
        var reward = LoginBonusRewardByDay[++State.LoginBonusDaysCollected];
        LootRewardPopup.Give([reward], "Login Bonus", $"Day {LoginBonusDaysCollected} Login Bonus");
        if (LoginBonusDaysCollected >= LoginBonusDays)
        {
            // The count returns to 0 here, so the title of the popup above has to be made before.
            BuildRandomLoginBonusRewards();
        }

        UpdateLoginBonusIndicator();
        return true;
    }

    public void UpdateLoginBonusIndicator() => Engine.One<UIUpdater>()?.LoginBonusAvailableIndicator.Active = IsLoginBonusDue;

    /// <summary>
    /// The days count from 1, the list from 0: day 1 takes entry 0.
    /// </summary>
    public void BuildDefaultLoginBonusRewards() => BeginLoginBonus(day => Stack(LoginBonuses.First[day - 1]));

    /// <summary>
    /// Five days are fixed; the other fifteen are drawn from a pool of eleven, so presents repeat
    /// within a table.
    /// </summary>
    public void BuildRandomLoginBonusRewards() => BeginLoginBonus(day => day switch
    {
        4 or 8 => ItemHelper.CreateLootBox(Rarity.Rare, LootBoxType.Misc),
        12 or 16 => ItemHelper.CreateLootBox(Rarity.Epic, LootBoxType.Misc),
        LoginBonusDays => ItemHelper.CreateLootBox(Rarity.Legendary, LootBoxType.Rune),
        _ => RandomGenerator.Random(LoginBonusRewardPool),
    });

    public void BuildLoginBonusRewardPool() => LoginBonusRewardPool = [.. OrdinaryLoginBonuses.Select(Stack), ItemHelper.CreateLootBox(Rarity.Rare, LootBoxType.Misc)];

    private static ClientItemStack Stack((int ItemId, double Amount) reward) => ItemHelper.CreateItemStack(reward.ItemId, reward.Amount);

    /// <summary>The first day of a new table comes tomorrow.</summary>
    private void BeginLoginBonus(Func<int, ClientItemStack> reward)
    {
        // Day numbers are the keys, 1 to 20 without a gap, which CollectLoginBonus relies on.
        LoginBonusRewardByDay = Enumerable.Range(1, LoginBonusDays).ToDictionary(day => day, reward);
        State.LoginBonusDaysCollected = 0;
        State.LastLoginBonusCollect = ServerManager.Instance.GetServerNow();
        UpdateLoginBonusIndicator();
        SaveTimer.Ask();
    }

    private void LoadLoginBonus()
    {
        // Has to come first, since a random table draws from this pool.
        BuildLoginBonusRewardPool();
        // A record without a table gets the default one, which starts a new player.
        if (State.LoginBonusRewardByDay is not { Count: > 0 } table)
        {
            BuildDefaultLoginBonusRewards();
        }
        else if (Enumerable.Range(1, LoginBonusDays).Any(day => !table.TryGetValue(day, out var reward) || ItemHelper.HasNoDefinition(reward.Item)))
        {
            // One missing day or one item without a definition replaces the whole table, and the
            // progress in it starts again at 0.
            BuildRandomLoginBonusRewards();
        }
        else
        {
            LoginBonusRewardByDay = table.ToDictionary(day => day.Key, day => ClientItemStack.FromModel(day.Value));
        }
    }
}
