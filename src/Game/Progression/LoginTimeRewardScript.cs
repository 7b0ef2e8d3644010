namespace Vellumbra.Progression;

/// <summary>Beside the battle: a present, and how long it still takes.</summary>
public sealed class LoginTimeRewardScript : Single<LoginTimeRewardScript>
{
    private ClientItemStack? shown;

    public ItemDisplayBoxScript ItemDisplay { get; set; }

    public Label TimerText { get; set; }

    public SceneObject CanCollectOverlay { get; set; }

    protected override void Enabled() => Every(1, RefreshDisplay);

    public void RefreshDisplay()
    {
        if (Engine.One<LootManager>() is not { IsInitialized: true } loot)
        {
            return;
        }

        var isReady = loot.LoggedInRewardCountdown == TimeSpan.Zero;
        if (shown != loot.LoggedInReward || CanCollectOverlay.Active != isReady)
        {
            shown = loot.LoggedInReward;
            ItemDisplay.Set(shown.Item, shown.Count, isReady ? _ => CollectItem() : null);
        }

        TimerText.Text = UiUtils.FormatDuration(loot.LoggedInRewardCountdown);
        CanCollectOverlay.Active = isReady;
    }

    private void CollectItem()
    {
        var reward = LootManager.Instance.LoggedInReward;
        LootRewardPopup.Instance.Show([reward], null, "Bonus", "Logged in time bonus");
        ItemManager.Instance.AddItem(reward.Item, reward.Count, notify: true);
        LootManager.Instance.ResetLoggedInReward();
        RefreshDisplay();
    }
}
