/*
 * Holds an offer in the form the shop works with, and translates it from and to its definition
 * record. FromModel and ToModel mirror each other field by field, and a trip through both makes a
 * second offer, which the restock needs before it changes counts or end dates. A property added to
 * only one of them is lost on that trip.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vellumbra.Shop;

/// <summary>An offer of the shop that is paid by watching an ad.</summary>
public class ShopItemViewModel : ShopOffer
{
    public string? LongDescription { get; set; }

    /// <summary>What one purchase gives; the first stack decides which special cases apply.</summary>
    public required List<ClientItemStack> Items { get; set; }

    /// <summary>What a paid offer adds to the VIP experience follows from it.</summary>
    public double Price { get; set; }

    public string? AdPlacementId { get; set; }

    /// <summary>
    /// Null sets no limit for good, and GrantShopItem then adds nothing to the total purchases.
    /// </summary>
    public int? MaxPurchasesEver { get; set; }

    public string? SaleText { get; set; }

    /// <summary>
    /// Without MaxPurchasesEver the comparison with null is false, so the base rule decides alone.
    /// With a limit of 1, one recorded purchase sells the offer out.
    /// </summary>
    public override bool IsSoldOut => base.IsSoldOut || LootManager.Instance.GetTotalPurchases($"{Id}") >= MaxPurchasesEver;

    [return: NotNullIfNotNull(nameof(record))]
    public static ShopItemViewModel? FromModel(ShopItemDefinition? record) => record is null ? null : new()
    {
        Id = record.Id,
        Description = record.Description,
        LongDescription = record.LongDescription,
        Items = record.Items.ToClientRecord(),
        Price = record.Price,
        AdPlacementId = record.AdPlacementId,
        MaxPurchasesPerDay = record.MaxPurchasesPerDay,
        MaxPurchasesEver = record.MaxPurchasesEver,
        SaleText = record.SaleText,
        StartAvailableDate = record.StartAvailableDate,
        EndAvailableDate = record.EndAvailableDate,
    };

    [return: NotNullIfNotNull(nameof(offer))]
    public static ShopItemDefinition? ToModel(ShopItemViewModel? offer) => offer is null ? null : new()
    {
        Id = offer.Id,
        Description = offer.Description,
        LongDescription = offer.LongDescription,
        Items = offer.Items.ToModelRecord(),
        Price = offer.Price,
        AdPlacementId = offer.AdPlacementId,
        MaxPurchasesPerDay = offer.MaxPurchasesPerDay,
        MaxPurchasesEver = offer.MaxPurchasesEver,
        SaleText = offer.SaleText,
        StartAvailableDate = offer.StartAvailableDate,
        EndAvailableDate = offer.EndAvailableDate,
    };
}
