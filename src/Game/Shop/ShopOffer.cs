namespace Vellumbra.Shop;

/// <summary>What all offers of the shop have in common. Limits and dates that are absent do not limit.</summary>
public abstract class ShopOffer
{
    /// <summary>Purchases are counted by it, so no two offers of whatever kind share one.</summary>
    public int Id { get; set; }

    public required string Description { get; set; }

    public int? MaxPurchasesPerDay { get; set; }

    public DateTime? StartAvailableDate { get; set; }

    public DateTime? EndAvailableDate { get; set; }

    /// <summary>How often the player may still take it today; nothing for as often as he likes.</summary>
    public int? PurchasesLeft => MaxPurchasesPerDay - LootManager.Instance.GetShopItemPurchasesToday(Id);

    /// <summary>The player has had all that he may have of it.</summary>
    public virtual bool IsSoldOut => PurchasesLeft <= 0;

    public bool IsForSale => !IsSoldOut && !(StartAvailableDate >= ServerManager.Instance.GetServerNow()) && !(TimeLeft <= TimeSpan.Zero);

    private TimeSpan? TimeLeft => EndAvailableDate - ServerManager.Instance.GetServerNow();

    /// <summary>The time until it ends; of an offer without end, how often it can still be had.</summary>
    /// <param name="count">"{0} available".</param>
    public string DescribeAvailability(string count) =>
        TimeLeft is { } time ? UiUtils.FormatDuration(time) : PurchasesLeft is > 0 and var left ? string.Format(count, left) : "";
}
