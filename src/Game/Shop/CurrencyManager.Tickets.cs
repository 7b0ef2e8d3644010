namespace Vellumbra.Shop;

public partial class CurrencyManager
{
    /// <summary>The tickets that a refill sells.</summary>
    public const int BASE_MAX_TICKETS = 5;

    /// <summary>Nobody can buy a refill from here on.</summary>
    private const int MostTickets = 100;

    /// <summary>Up to here tickets come back by themselves.</summary>
    public int MaxPvpTickets { get; private set; } = BASE_MAX_TICKETS;

    /// <summary>When the wait for the next ticket began.</summary>
    public DateTime LastPvpTicketIncrement { get => field = DateTimeHelper.NotAfter(ServerManager.Instance.GetServerNow(), field); private set; }

    /// <summary>"3/5", or the time until the next ticket: one after the other is shown.</summary>
    public string PvpTicketText { get; private set; } = "";

    /// <summary>Offers a refill for gems.</summary>
    public void RestorePvpTickets()
    {
        if (HasEnough(CurrencyType.PvpTickets, MostTickets))
        {
            OkayDialog.Instance.Show("PvP Tickets cannot be restored when over 100.", null);
            return;
        }

        var price = GameStats.Configuration.PvpTicketRestoreGemCost;
        var canPay = HasEnough(CurrencyType.Crystal, price);
        AnalyticsEvents.CustomEvent("PvPTickets_Restore_Offered");
        YesNoDialog.Instance.Show(
            $"Buy {BASE_MAX_TICKETS} PvP Tickets for {(canPay ? $"{price} Gems" : $"[FF0000]{price} Gems[-]")}?",
            ConfirmRestorePvpTickets,
            () => AnalyticsEvents.CustomEvent("PvPTickets_Restore_Declined"));
        YesNoDialog.Instance.SetButtonsEnabled(canPay, negative: true);
        YesNoDialog.Instance.SetTitle("Restore Tickets");
    }

    /// <summary>A bought booster raises the cap at once, and fills what it adds.</summary>
    public void RaisePvpTicketCap()
    {
        RecalculateMaxPvpTickets();
        AddCurrency(CurrencyType.PvpTickets, GameStats.Configuration.MaxPvpTicketsStep, countAsEarned: true);
    }

    /// <summary>Gives the tickets that have come back since the last one; an absence counts whole, up to the cap.</summary>
    public void RefreshPvpTickets(bool showCountdown)
    {
        var now = ServerManager.Instance.GetServerNow();
        var tickets = GetCurrencyAmount(CurrencyType.PvpTickets);
        if (tickets >= MaxPvpTickets)
        {
            LastPvpTicketIncrement = now;
            ShowTickets($"{UiUtils.AbbreviateNumber(tickets)}/{MaxPvpTickets}");
            return;
        }

        var period = TimeSpan.FromMinutes(GameStats.Configuration.PvpTicketRestoreTimeMins) / (ItemManager.Instance.HasEnergySpeedBooster ? 2 : 1);
        var elapsed = now - LastPvpTicketIncrement;
        if (elapsed >= period)
        {
            var back = Math.Min(Math.Floor(elapsed / period), MaxPvpTickets - tickets);
            elapsed = TimeSpan.FromTicks(elapsed.Ticks % period.Ticks);
            LastPvpTicketIncrement = now - elapsed;
            tickets += back;
            AddCurrency(CurrencyType.PvpTickets, back, countAsEarned: true);
            Engine.One<TransientNotifcationPopup>()?.Show($"+{back} {CurrencyType.PvpTickets}", 4);
        }

        ShowTickets(showCountdown ? (period - elapsed).ToString("mm\\:ss") : $"{UiUtils.AbbreviateNumber(tickets)}/{MaxPvpTickets}");
    }

    private void ShowTickets(string text)
    {
        PvpTicketText = text;
        Engine.One<UIUpdater>()?.PvpTicketsAvailableLabel.Text = text;
    }

    private void ConfirmRestorePvpTickets()
    {
        if (TrySpend(CurrencyType.Crystal, GameStats.Configuration.PvpTicketRestoreGemCost))
        {
            AddCurrency(CurrencyType.PvpTickets, BASE_MAX_TICKETS, countAsEarned: true);
            AnalyticsEvents.CustomEvent("PvPTickets_Restore_Accepted");
        }
    }

    private void RecalculateMaxPvpTickets()
    {
        var step = GameStats.Configuration.MaxPvpTicketsStep;
        MaxPvpTickets = step + (step * (int)ItemManager.Instance.EnergyMaxBoosterCount);
    }

    /// <summary>Three seconds the count, three seconds the countdown.</summary>
    private IEnumerator<Wait> ShowPvpTickets()
    {
        for (var second = 0; ; second++)
        {
            RefreshPvpTickets(second / 3 % 2 == 1);
            yield return Wait.RealSeconds(1);
        }
    }
}
