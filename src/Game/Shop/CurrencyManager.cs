namespace Vellumbra.Shop;

/// <summary>Gold, gems and tickets.</summary>
public partial class CurrencyManager : Single<CurrencyManager>;
