using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>The shop can fill its shelves every day, and no two offers share the count of their purchases.</summary>
public sealed class ShopCheck : TableCheck
{
    private const string Trades = "tables/shop_definitions/TradeItemDefinitions.json";
    private const string Daily = "tables/shop_definitions/DailyItemDefinitions.json";
    private const int GoldOffer = 10000;
    private const int DailyOffers = 6;

    /// <summary>Every day has one offer of each.</summary>
    private static readonly int[] TradedDaily =
        [ItemIds.SCROLL_ITEM_ID, ItemIds.CERTIFICATE_ITEM_ID, ItemIds.SKILL_BOOK_ITEM_ID, ItemIds.RECRUIT_REFRESH_ITEM_ID, ItemIds.PREMIUM_REFRESH_ITEM_ID];

    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        if (tables.ShopItems.Count + tables.ShopTrades.Count == 0)
        {
            yield break;
        }

        var offers = tables.ShopItems.Select(row => new Row<int>(row.File, row.Place, row.Value.Id))
            .Concat(tables.ShopTrades.Select(row => new Row<int>(row.File, row.Place, row.Value.Id))).ToList();
        foreach (var problem in Repeated(offers, id => id, "the id"))
        {
            yield return problem;
        }

        foreach (var offer in offers.Where(offer => offer.Value is >= 1_000_000 and < 1_000_010))
        {
            yield return offer.Problem("the offers of blueprints have the ids from 1000000 to 1000009");
        }

        foreach (var row in tables.ShopItems.Where(row => row.Value.Items is not { Count: > 0 }))
        {
            yield return row.Problem("it offers nothing");
        }

        foreach (var row in tables.ShopTrades.Where(row => row.Value.GetItems is not { Count: > 0 } || row.Value.GiveItems is not { Count: > 0 }))
        {
            yield return row.Problem("it must give something for something");
        }

        // Orbs have no level.
        var outgrown = tables.Items.Select(item => item.Value).OfType<GachaLootBoxItem>().Where(box => box.LootBoxType != LootBoxType.MasteryOrbBlueprint).Select(box => box.Id).ToList();
        foreach (var row in tables.ShopTrades.Where(row => row.Value.GetItems?.Exists(stack => outgrown.Contains(stack.Item.ItemId)) == true))
        {
            yield return row.Problem("heroes outgrow what is in this box: sell a random one, whose levels follow theirs");
        }

        foreach (var row in tables.ShopTrades.Where(row =>
            !string.IsNullOrWhiteSpace(row.Value.EloRankingTableId) && (row.Value.MinELORank ?? row.Value.MinELORating) == null))
        {
            yield return row.Problem("it must ask for a rank or a rating in the league");
        }

        var trades = tables.ShopTrades.Where(row => row.File == Trades).Select(row => row.Value).ToList();
        if (trades.Count(trade => trade.Id == GoldOffer) != 1)
        {
            yield return new Problem(Trades, $"offer {GoldOffer}", "it must exist: it sells gold");
        }

        foreach (var id in TradedDaily.Where(id => trades.Count(trade => trade.GetItems?.FirstOrDefault()?.Item?.ItemId == id) != 1))
        {
            yield return new Problem(Trades, "file", $"exactly one offer must give item {id} first");
        }

        if (tables.ShopItems.Count(row => row.File == Daily) < DailyOffers)
        {
            yield return new Problem(Daily, "file", $"it must have {DailyOffers} offers at least");
        }
    }
}
