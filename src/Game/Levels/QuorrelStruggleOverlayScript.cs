namespace Vellumbra.Levels;

/// <summary>Stands beside the endless struggle: what comes in by itself in an hour, and the vault in which it gathers.</summary>
public sealed class QuorrelStruggleOverlayScript : Single<QuorrelStruggleOverlayScript>
{
    private const double RefreshSeconds = 10;

    /// <summary>Per hour, whatever the name says.</summary>
    public Label GoldPerMinLabel { get; set; }

    /// <summary>Per hour.</summary>
    public Label ExpPerMinLabel { get; set; }

    /// <summary>Shown while there is something to collect.</summary>
    public SceneObject NotificationIcon { get; set; }

    /// <summary>Grows as the vault fills.</summary>
    public SceneObject ChestGlow { get; set; }

    public void Refresh()
    {
        if (Engine.One<LootManager>() is not { IsInitialized: true } loot)
        {
            return;
        }

        var rates = loot.GetOfflineLootPerMinute(false);
        GoldPerMinLabel.Text = PerHour(ItemHelper.GOLD_ITEM_ID);
        ExpPerMinLabel.Text = PerHour(ItemHelper.EXPERIENCE_ITEM_ID);
        NotificationIcon.Active = ChestGlow.Active = loot.HasOfflineLootAvailable();
        if (ChestGlow.Active)
        {
            ChestGlow.LocalScale = new Vector2(1 + (2 * loot.GetOfflineLootFillFraction()));
        }

        string PerHour(int itemId) => $"{UiUtils.AbbreviateNumber(rates.Single(rate => rate.Item.ItemId == itemId).Count, 2)}/hr";
    }

    protected override void Enabled() => StartRoutine(nameof(RefreshLoop), RefreshLoop());

    private IEnumerator<Wait> RefreshLoop()
    {
        while (Engine.One<LootManager>() is not { IsInitialized: true })
        {
            yield return Wait.Frame;
        }

        while (true)
        {
            Refresh();
            yield return Wait.Seconds(RefreshSeconds);
        }
    }
}
