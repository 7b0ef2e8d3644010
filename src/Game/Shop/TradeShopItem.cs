using System.Diagnostics.CodeAnalysis;

namespace Vellumbra.Shop;

/// <summary>An exchange of items for items. Requirements that are absent ask for nothing.</summary>
public class TradeShopItem : ShopOffer
{
    /// <summary>What the player receives, for each unit; the first stack names the offer.</summary>
    public required List<ClientItemStack> GetItems { get; set; }

    /// <summary>What the player gives, for each unit.</summary>
    public required List<ClientItemStack> GiveItems { get; set; }

    public int? MinELORating { get; set; }

    /// <summary>The lowest place that may still buy.</summary>
    public int? MinELORank { get; set; }

    /// <summary>Unless blank, rank or rating are asked for.</summary>
    public string? EloRankingTableId { get; set; }

    /// <summary>A level that one hero must ever have reached.</summary>
    public int? MinCharacterLevel { get; set; }

    [return: NotNullIfNotNull(nameof(record))]
    public static TradeShopItem? FromModel(ShopTradeItemDefinition? record) => record is null ? null : new()
    {
        Id = record.Id,
        Description = record.Description,
        GetItems = record.GetItems.ToClientRecord(),
        GiveItems = record.GiveItems.ToClientRecord(),
        MaxPurchasesPerDay = record.MaxPurchasesPerDay,
        MinELORating = record.MinELORating,
        MinELORank = record.MinELORank,
        EloRankingTableId = record.EloRankingTableId,
        MinCharacterLevel = record.MinCharacterLevel,
        StartAvailableDate = record.StartAvailableDate,
        EndAvailableDate = record.EndAvailableDate,
    };

    [return: NotNullIfNotNull(nameof(offer))]
    public static ShopTradeItemDefinition? ToModel(TradeShopItem? offer) => offer is null ? null : new()
    {
        Id = offer.Id,
        Description = offer.Description,
        GetItems = offer.GetItems.ToModelRecord(),
        GiveItems = offer.GiveItems.ToModelRecord(),
        MaxPurchasesPerDay = offer.MaxPurchasesPerDay,
        MinELORating = offer.MinELORating,
        MinELORank = offer.MinELORank,
        EloRankingTableId = offer.EloRankingTableId,
        MinCharacterLevel = offer.MinCharacterLevel,
        StartAvailableDate = offer.StartAvailableDate,
        EndAvailableDate = offer.EndAvailableDate,
    };
}
