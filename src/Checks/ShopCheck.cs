/*
 * Checks the offers of both shop tables for ids, contents and conditions. Ids are compared across
 * the two tables together, while the contents are judged table by table. The gold offer and the
 * daily trades are looked for in one file alone. A pack with neither kind of offer yields nothing.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>The shop can fill its shelves every day, and no two offers share the count of their purchases.</summary>
public sealed class ShopCheck : TableCheck
{
    private const string Trades = "tables/shop_definitions/TradeItemDefinitions.json";
    private const int GoldOffer = 10000;

    /// <summary>Every day has one offer of each.</summary>
    private static readonly int[] TradedDaily =
        [ItemIds.SCROLL_ITEM_ID, ItemIds.CERTIFICATE_ITEM_ID, ItemIds.SKILL_BOOK_ITEM_ID, ItemIds.RECRUIT_REFRESH_ITEM_ID, ItemIds.PREMIUM_REFRESH_ITEM_ID];

    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        if (tables.ShopItems.Count + tables.ShopTrades.Count == 0)
        {
            return [];
        }

        // One list for both tables, so that an item offer and a trade with the same id count as a
        // repeat.
        var offers = tables.ShopItems.Select(row => new Row<int>(row.File, row.Place, row.Value.Id))
            .Concat(tables.ShopTrades.Select(row => new Row<int>(row.File, row.Place, row.Value.Id))).ToList();

        // Trades from other files keep to the general rules, but cannot stand in for the gold
        // offer or a daily one.
        var trades = tables.ShopTrades.Where(row => row.File == Trades).Select(row => row.Value).ToList();
        // Ids from 1000000 to 1000009 are taken: 1000009 fails and 1000010 passes. A league offer
        // needs either a rank or a rating, not both. A daily item must come first in exactly one
        // trade, so none and two are both faults; where it stands second, it does not count.
        return
        [
            .. Repeated(offers, id => id, "the id"),
            .. All(offers, id => id is >= 1_000_000 and < 1_000_010, "the offers of blueprints have the ids from 1000000 to 1000009"),
            .. All(tables.ShopItems, offer => offer.Items is not { Count: > 0 }, "it offers nothing"),
            .. All(tables.ShopTrades, trade => trade.GetItems is not { Count: > 0 } || trade.GiveItems is not { Count: > 0 }, "it must give something for something"),
            .. All(
                tables.ShopTrades, trade => !string.IsNullOrWhiteSpace(trade.EloRankingTableId) && (trade.MinELORank ?? trade.MinELORating) == null,
                "it must ask for a rank or a rating in the league"),
            .. trades.Count(trade => trade.Id == GoldOffer) == 1 ? Array.Empty<Problem>() : [new Problem(Trades, $"offer {GoldOffer}", "it must exist: it sells gold")],
            .. TradedDaily.Where(id => trades.Count(trade => trade.GetItems?.FirstOrDefault()?.Item?.ItemId == id) != 1)
                .Select(id => new Problem(Trades, "file", $"exactly one offer must give item {id} first")),
        ];
    }
}
