/*
 * Shows the table of login presents and lets the player take the one that is due. All its data
 * comes from LootManager; SetRewardsDisplay reads it afresh each second and after each collect, so
 * the popup keeps no state of its own.
 */
namespace Vellumbra.Progression;

/// <summary>The login bonus: twenty presents, of which each day brings one.</summary>
public sealed class LoginBonusPopupScript : Popup<LoginBonusPopupScript>
{
    public Grid RewardItemGrid { get; set; }

    public Template LoginDay { get; set; }

    public ProgressBar ProgressBar { get; set; }

    public Label ProgressBarText { get; set; }

    public Button CollectButton { get; set; }

    public Label CollectButtonLabel { get; set; }

    private static LootManager Loot => LootManager.Instance;

    public void Show()
    {
        Open();
        // Repeats so that a popup left open past midnight offers the next day by itself.
        Every(1, SetRewardsDisplay);
    }

    public void ShowInfoPopup() => OkayDialog.Instance.Show("One bonus is awarded per day, upon login.\n\nBonuses are refreshed upon collection of all 20 days.");

    public void Collect()
    {
        Loot.CollectLoginBonus();
        // After the twentieth present this already shows the new table, at day 0 of 20.
        SetRewardsDisplay();
    }

    private void SetRewardsDisplay()
    {
        var (collected, days) = (Loot.LoginBonusDaysCollected, LootManager.LoginBonusDays);
        // With 4 collected and a bonus due, days 1 to 4 are marked as collected and day 5 alone
        // gets the Collect action.
        RewardItemGrid.Fill(Loot.LoginBonusRewardByDay.OrderBy(day => day.Key), LoginDay, (LoginDayScript cell, KeyValuePair<int, ClientItemStack> day) =>
            cell.Set(day.Key, day.Value, day.Key <= collected, Loot.IsLoginBonusDue && day.Key == collected + 1 ? Collect : null));
        (ProgressBar.Value, ProgressBarText.Text) = ((float)collected / days, $"Progress: Day {collected}/{days}");
        CollectButton.CanUse = Loot.IsLoginBonusDue;
        CollectButtonLabel.Text = Loot.IsLoginBonusDue ? $"Collect Day {collected + 1}" : "Come back tomorrow";
    }
}
