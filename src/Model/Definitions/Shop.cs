namespace ZorvaneServer.Model.Model.Shop;

/// <summary>An offer for a price. A limit or date that is absent does not limit.</summary>
public class ShopItemDefinition
{
    public int Id { get; set; }
    public string Description { get; set; }
    public string? LongDescription { get; set; }
    public List<ItemStack> Items { get; set; }
    public double Price { get; set; }
    public string? AdPlacementId { get; set; }
    public int? MaxPurchasesPerDay { get; set; }
    public int? MaxPurchasesEver { get; set; }
    public string? SaleText { get; set; }
    public DateTime? StartAvailableDate { get; set; }
    public DateTime? EndAvailableDate { get; set; }
}

/// <summary>An exchange of items for items.</summary>
public class ShopTradeItemDefinition
{
    public int Id { get; set; }
    public string Description { get; set; }

    /// <summary>What the player receives; the first stack decides which offer it is to some rules.</summary>
    public List<ItemStack> GetItems { get; set; }

    /// <summary>What the player gives.</summary>
    public List<ItemStack> GiveItems { get; set; }

    public int? MaxPurchasesPerDay { get; set; }
    public int? MinELORating { get; set; }
    public int? MinELORank { get; set; }

    /// <summary>The league whose rating and rank count.</summary>
    public string? EloRankingTableId { get; set; }

    public int? MinCharacterLevel { get; set; }
    public DateTime? StartAvailableDate { get; set; }
    public DateTime? EndAvailableDate { get; set; }
}
