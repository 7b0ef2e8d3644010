/*
 * Draws the day's blueprints, gifts and trades with a seed made from the server's date, and adapts
 * some offers to the player when they are asked for. RestockIfNewDay runs the three refreshes in a
 * fixed order and then has the screens redraw; before its first run the lists are empty. Gifts and
 * timed packs are copied before they change, but the fixed trades are the definitions themselves,
 * so a count written into them stays there.
 */
namespace Vellumbra.Shop;

/// <summary>Fills the shelves anew each day, for all players alike.</summary>
public partial class ShopManager
{
    private const int DailyOffers = 6;
    private const int FirstBlueprintOfferId = 1_000_000;
    private const int GemTradeCaptainLevel = 14;

    /// <summary>These can be bought every day.</summary>
    private static readonly int[] TradedDaily =
    [
        ItemHelper.SCROLL_ITEM_ID, ItemHelper.CERTIFICATE_ITEM_ID, ItemHelper.SKILL_BOOK_ITEM_ID, ItemHelper.RECRUIT_REFRESH_ITEM_ID, ItemHelper.PREMIUM_REFRESH_ITEM_ID,
    ];

    /// <summary>Gifts for those who listen to the merchant.</summary>
    public IReadOnlyList<ShopItemViewModel> DailyShopItems { get; private set; } = [];

    public IReadOnlyList<TradeShopItem> TradeShopItems { get; private set; } = [];

    /// <summary>They name the items that the blueprints make.</summary>
    public IReadOnlyList<TradeShopItem> BlueprintShopItems { get; private set; } = [];

    public DateTime LastRestockDate { get; private set; }

    /// <summary>There are gifts that the player has not looked at.</summary>
    public bool HasNewGifts
    {
        get;
        set
        {
            field = value;
            Engine.One<UIUpdater>()?.ShopButtonIndicator.Active = value;
        }
    }

    /// <returns>Whether it is a new day, with new offers.</returns>
    public bool RestockIfNewDay()
    {
        var today = ServerManager.Instance.GetServerNow().Date;
        if (LastRestockDate == today)
        {
            return false;
        }

        // A date's ticks do not fit an int; the cast keeps the low 32 bits, which are the same all
        // day.
        using (Chance.Game.Seeded(unchecked((int)today.Ticks)))
        {
            // What these take from Chance.Game comes from one sequence, so another order or an
            // extra draw changes the offers that follow.
            RefreshBlueprintShopItems();
            RefreshDailyShopItems();
            RefreshTradeShopItems();
        }

        // Set only after the refreshes: if one of them throws, the day is not marked as done and
        // the next call tries again.
        LastRestockDate = today;
        HasNewGifts = DailyShopItems.Any(offer => offer.IsForSale);
        Engine.One<LimitedTimePurchasesManager>()?.Reload();
        Engine.One<ShopPopup>()?.RefreshCurrentTab();
        return true;
    }

    /// <summary>Today's trades, with the gold that an hour brings this player now.</summary>
    public IEnumerable<TradeShopItem> GetAllGemItems()
    {
        // The counts are written at each call, while the level below is tested only when the
        // result is enumerated.
        foreach (var offer in TradeShopItems)
        {
            if (offer.Id == GOLD_TRADE_SHOP_ITEM_ID)
            {
                offer.GetItems[0].Count = LootManager.Instance.BaseOfflineGoldRate;
            }
            else if (offer.Id == GEM_TRADE_SHOP_ITEM_ID)
            {
                offer.GiveItems[0].Count = LootManager.Instance.BaseOfflineGoldRate;
            }
        }

        return TradeShopItems.Where(offer => offer.Id != GEM_TRADE_SHOP_ITEM_ID || ServerManager.Instance.PlayerInfo.CaptainLevel >= GemTradeCaptainLevel);
    }

    /// <summary>Sells this today, before everything else.</summary>
    public void PutInFront(int itemId)
    {
        // First throws if no trade gives this item as its first. The filter below takes the offer
        // from its old place, so it is not listed twice.
        var offer = TradeItemDefinitions.First(offer => offer.GetItems[0].Item.ItemId == itemId);
        TradeShopItems = [offer, .. TradeShopItems.Where(other => other != offer)];
        Engine.One<ShopPopup>()?.RefreshCurrentTab();
    }

    /// <summary>The packs that are open to the player, each until its own end, and what an event offers.</summary>
    public IEnumerable<ShopItemViewModel> GetSpecialOffers()
    {
        var ends = LootManager.Instance.GetActiveLimitedTimePurchases();
        // The list must be made here: a lazy query would copy the packs again when read, and the
        // end dates set below would be lost.
        var packs = TimedShopItemDefinitions.Where(pack => ends.ContainsKey(pack.Id)).Select(Copy).ToList();
        packs.ForEach(pack => pack.EndAvailableDate = ends[pack.Id]);
        return packs.Concat(EventShopItemDefinitions);
    }

    private static ShopItemViewModel Copy(ShopItemViewModel offer) => ShopItemViewModel.FromModel(ShopItemViewModel.ToModel(offer));

    private void RefreshBlueprintShopItems()
    {
        var prices = GameStats.Configuration;
        // Ten offers, with the same ids every day: 1000000 to 1000003 are rare, up to 1000006
        // epic, up to 1000009 legendary.
        BlueprintShopItems =
        [
            .. Enumerable.Repeat((Rarity.Rare, prices.BlueprintShopRareFragmentCost), 4)
                .Concat(Enumerable.Repeat((Rarity.Epic, prices.BlueprintShopEpicFragmentCost), 3))
                .Concat(Enumerable.Repeat((Rarity.Legendary, prices.BlueprintShopLegendaryFragmentCost), 3))
                .Select((kind, index) => OfferBlueprint(FirstBlueprintOfferId + index, kind.Item1, kind.Item2)),
        ];
    }

    private static TradeShopItem OfferBlueprint(int id, Rarity rarity, int fragments)
    {
        var blueprint = Chance.Game.Value > 0.95 ? CraftingHelper.GetRandomRuneBlueprint(rarity) : CraftingHelper.GetRandomEquipmentBlueprint(rarity);
        // The offer shows the item made, not the blueprint; the purchase finds the blueprint again
        // from that item.
        var made = CraftingHelper.GetProducedItems(blueprint, 1, -1)[0];
        return new()
        {
            Id = id,
            Description = ItemHelper.GetItemBase(made.Item)!.Name,
            GetItems = [made],
            GiveItems = [ItemHelper.CreateItemStack(ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, fragments)],
            MaxPurchasesPerDay = 1,
        };
    }

    /// <summary>The higher the player's VIP level, the larger the gifts.</summary>
    private void RefreshDailyShopItems()
    {
        var factor = 1 + GameStats.GetVipPerkValue(VipPerk.DailyItems, GameDefinitions.GetVipLevel());
        DailyShopItems = RandomGenerator.Random(DailyItemDefinitions, DailyOffers, allowDuplicates: false, null).ConvertAll(Copy);
        foreach (var stack in DailyShopItems.SelectMany(offer => offer.Items))
        {
            // With a perk value of 0.25, a count of 3 becomes 3.75 and is rounded to 4, but 2
            // becomes 2.5 and is rounded to 2, as halves go to the even number.
            stack.Count = Math.Round(stack.Count * factor);
        }
    }

    private void RefreshTradeShopItems()
    {
        // Single throws unless exactly one definition matches, so each item in TradedDaily needs
        // one trade, and no more, that gives it first.
        List<TradeShopItem> always =
        [
            TradeItemDefinitions.Single(offer => offer.Id == GOLD_TRADE_SHOP_ITEM_ID),
            .. TradedDaily.Select(item => TradeItemDefinitions.Single(offer => offer.GetItems[0].Item.ItemId == item)),
        ];
        TradeShopItems = [.. always, .. RandomGenerator.Random(TradeItemDefinitions, 3, allowDuplicates: false, always)];
    }
}
