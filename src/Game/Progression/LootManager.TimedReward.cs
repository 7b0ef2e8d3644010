namespace Vellumbra.Progression;

/// <summary>A present that is ready after some hours, whether the game runs or not; then the next one begins.</summary>
public partial class LootManager
{
    private const int LeastMinutes = 60;
    private const int MostMinutes = 719;

    private static readonly (int ItemId, int MinutesEach)[] TimedRewards =
    [
        (ItemHelper.SKILL_BOOK_ITEM_ID, 1), (ItemHelper.SCROLL_ITEM_ID, 3), (ItemHelper.SKILL_RESET_ITEM_ID, 480), (ItemHelper.DUNGEON_TOKEN_ITEM_ID, 60),
        (ItemHelper.RECRUIT_REFRESH_ITEM_ID, 2),
    ];

    private DateTime loggedInRewardReady;

    public ClientItemStack LoggedInReward { get; private set; } = null!;

    /// <summary>Time left until it can be collected; never more than a new one takes, even when the clock was set back.</summary>
    public TimeSpan LoggedInRewardCountdown
    {
        get
        {
            var now = ServerManager.Instance.GetServerNow();
            var latest = now.AddMinutes(MostMinutes);
            loggedInRewardReady = loggedInRewardReady < latest ? loggedInRewardReady : latest;
            var left = loggedInRewardReady - now;
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    /// <summary>Draws the next one: the longer it takes, the more it is.</summary>
    public void ResetLoggedInReward()
    {
        var minutes = Chance.Game.Range(LeastMinutes, MostMinutes + 1);
        var (itemId, minutesEach) = RandomGenerator.Random(TimedRewards.Where(reward => reward.MinutesEach <= minutes));
        LoggedInReward = ItemHelper.CreateItemStack(itemId, Math.Ceiling((double)minutes / minutesEach));
        loggedInRewardReady = ServerManager.Instance.GetServerNow().AddMinutes(minutes);
        SaveTimer.Ask();
    }

    private void LoadLoggedInReward()
    {
        if (State is { LoggedInRewardItemStack: { } reward, LoggedInRewardCountdown: { } left } && !ItemHelper.HasNoDefinition(reward.Item))
        {
            LoggedInReward = ClientItemStack.FromModel(reward);
            loggedInRewardReady = State.LastUpdated + left;
        }
        else
        {
            ResetLoggedInReward();
        }
    }
}
