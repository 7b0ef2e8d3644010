/*
 * Shows the timed present with its countdown and hands it over when it is ready. RefreshDisplay
 * runs each second while this is enabled, and LootManager calls it too. CollectItem gives the
 * present, has LootManager draw the next one and refreshes at once. Equipment is shown and given
 * as a blueprint, so both methods ask PlanOf.
 */
namespace Vellumbra.Progression;

/// <summary>Beside the battle: a present, and how long it still takes.</summary>
public sealed class LoginTimeRewardScript : Single<LoginTimeRewardScript>
{
    /// <summary>
    /// The present now in the box; null before the first refresh, which therefore fills it.
    /// </summary>
    private ClientItemStack? shown;

    public ItemDisplayBoxScript ItemDisplay { get; set; }

    public Label TimerText { get; set; }

    public SceneObject CanCollectOverlay { get; set; }

    protected override void Enabled() => Every(1, RefreshDisplay);

    public void RefreshDisplay()
    {
        // Before the loot record is loaded there is no present to show, so the display waits for a
        // later call.
        if (Engine.One<LootManager>() is not { IsInitialized: true } loot)
        {
            return;
        }

        // The countdown stops at zero and does not go below it, so equality is enough.
        var isReady = loot.LoggedInRewardCountdown == TimeSpan.Zero;
        // The overlay still holds the readiness of the last refresh, so it is compared here and
        // set only at the end. The box is filled again when the present or its readiness changes,
        // not at each tick.
        if (shown != loot.LoggedInReward || CanCollectOverlay.Active != isReady)
        {
            shown = loot.LoggedInReward;
            if (PlanOf(shown) is { } plan)
            {
                ItemDisplay.Set(plan, isReady ? _ => CollectItem() : null);
            }
            else
            {
                ItemDisplay.Set(shown.Item, shown.Count, isReady ? _ => CollectItem() : null);
            }
        }

        TimerText.Text = UiUtils.FormatDuration(loot.LoggedInRewardCountdown);
        CanCollectOverlay.Active = isReady;
    }

    /// <summary>In place of equipment, the player gets its blueprint.</summary>
    private static ClientBlueprintStack? PlanOf(ClientItemStack reward) =>
        ItemHelper.GetItem<EquipmentItem>(reward.Item) is { } equipment ? CraftingHelper.CreateBlueprintStack(CraftingHelper.GetBlueprint(equipment), 1) : null;

    private void CollectItem()
    {
        // Read before the reset below, which puts the next present in its place.
        var reward = LootManager.Instance.LoggedInReward;
        if (PlanOf(reward) is { } plan)
        {
            LootRewardPopup.Instance.Show([], [plan], "Bonus", "Logged in time bonus");
            WorkshopManager.Instance.AddBlueprint(plan.BlueprintId, 1, notify: true);
        }
        else
        {
            LootRewardPopup.Give([reward], "Bonus", "Logged in time bonus");
        }

        LootManager.Instance.ResetLoggedInReward();
        RefreshDisplay();
    }
}
