namespace Vellumbra.Shop;

/// <summary>
/// Offers rewards for watching ads, which are the game's own: <see cref="MerchantPopup"/>. Each place that offers one keeps an
/// ad ready, and whoever asks for it says what the reward is.
/// </summary>
public class AdManager : Single<AdManager>, IManager
{
    /// <summary>Real seconds, once more for each try that has failed.</summary>
    private const double RetrySeconds = 20;

    private readonly Slot battleChest = new("battle chest");
    private readonly Slot offlineLoot = new("offline loot");
    private readonly Slot shopItem = new("shop item");

    /// <summary>Ask before promising the player anything.</summary>
    public bool HasBattleChestAd => battleChest.IsLoaded;

    /// <summary>Runs the action when the player has earned the reward.</summary>
    public void ShowBattleChestAd(Action onReward) => Show(battleChest, onReward);

    /// <inheritdoc cref="ShowBattleChestAd"/>
    public void ShowOfflineLootAd(Action onReward) => Show(offlineLoot, onReward);

    /// <inheritdoc cref="ShowBattleChestAd"/>
    public void ShowShopItemAd(Action onReward) => Show(shopItem, onReward);

    protected override void Created()
    {
        Load(offlineLoot);
        Load(battleChest);
        Load(shopItem);
    }

    private void Show(Slot slot, Action onReward)
    {
        if (slot.IsLoaded)
        {
            MerchantPopup.Instance.Show(() => Reward(onReward), () => Load(slot));
        }
        else
        {
            OkayDialog.Instance.Show("Ads were unable to load. Please try again in a minute, ensuring you have a stable internet connection.", () => Load(slot));
        }
    }

    private static void Reward(Action onReward)
    {
        onReward();
        SaveTimer.AskNow();
        TransientNotifcationPopup.Instance.Show("Thanks for the support!");
    }

    /// <summary>Without a server nobody can vouch for the reward.</summary>
    private void Load(Slot slot, int attempt = 1)
    {
        StopRoutine(slot.Name);
        slot.IsLoaded = Platform.Current.IsConnected;
        if (!slot.IsLoaded)
        {
            AnalyticsEvents.CustomEvent(
                "AD_FAILED_LOAD", new() { ["Message"] = "The game server can't be reached.", ["internetReachability"] = "NotReachable" }, appendKeyMetrics: false);
            StartRoutine(slot.Name, LoadAgain(slot, attempt));
        }
    }

    private IEnumerator<Wait> LoadAgain(Slot slot, int attempt)
    {
        yield return Wait.RealSeconds(attempt * RetrySeconds);
        Load(slot, attempt + 1);
    }

    private sealed class Slot(string name)
    {
        public string Name => name;

        public bool IsLoaded { get; set; }
    }
}
