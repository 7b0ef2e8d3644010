namespace Vellumbra.Shop;

/// <summary>Purchases: for a moment of the player's time, or for what he owns.</summary>
public partial class ShopManager
{
    /// <summary>Who has paid to be spared the ads gets his daily gifts at once.</summary>
    public static bool NeedsAd(ShopItemViewModel offer) => !ItemManager.Instance.HasAdRemovalItem || offer.MaxPurchasesPerDay == null;

    /// <summary>Gives the offer's items to those who watch an ad.</summary>
    public void PurchaseShopItem(ShopItemViewModel offer)
    {
        if (!NeedsAd(offer))
        {
            GrantShopItem(offer);
            return;
        }

        AnalyticsEvents.CustomEvent("Shop_Item_Clicked", new() { ["Description"] = offer.Description, ["AdPlacementId"] = $"{offer.AdPlacementId}" });
        AdManager.Instance.ShowShopItemAd(() => GrantShopItem(offer));
    }

    /// <summary>The player has earned the offer. What would be no use to him, or more than he may have, is neither given nor counted.</summary>
    public void GrantShopItem(ShopItemViewModel offer)
    {
        var isOwned = offer.Items[0].Item.ItemId switch
        {
            ItemHelper.AD_REMOVAL_ITEM_ID => ItemManager.Instance.HasAdRemovalItem,
            ItemHelper.ENERGY_SPEED_BOOSTER_ITEM_ID => ItemManager.Instance.HasEnergySpeedBooster,
            _ => false,
        };
        if (isOwned || offer.IsSoldOut)
        {
            return;
        }

        GameStats.IncrementStatistic(PlayerStatistic.AdsViewed, 1);
        if (offer.MaxPurchasesEver != null)
        {
            LootManager.Instance.AddTotalPurchase($"{offer.Id}");
        }

        LootManager.Instance.RemoveActiveLimitedTimePurchase(offer.Id);
        Give(offer.Items);
        Count(offer, 1);
        LootRewardPopup.Instance.Show(offer.Items, null, "Gift", offer.Description);
    }

    /// <summary>Asks, and on yes exchanges what the player has for what the offer gives.</summary>
    /// <param name="isBlueprintItem">He gets the blueprint of the item that the offer names.</param>
    public void PurchaseShopItem(TradeShopItem offer, int count, bool isBlueprintItem)
    {
        Report("Shop_Trade_Asked");
        var price = ItemHelper.Total(offer.GiveItems, count);
        if (ItemManager.Instance.HasItemStacks(price))
        {
            YesNoDialog.Instance.Show($"Confirm purchase?\n\n{Describe(ItemHelper.Total(offer.GetItems, count))}{(isBlueprintItem ? " (blueprint)" : "")}\nfor {Describe(price)}", Trade, () => Report("Shop_Trade_Declined"));
        }
        else
        {
            UiUtils.TellTooFewItems(price);
        }

        void Trade()
        {
            if (!UiUtils.TryPay(price))
            {
                return;
            }

            Report("Shop_Trade_Confirmed");
            var bought = ItemHelper.Total(offer.GetItems, count);
            var item = ItemHelper.GetItemBase(bought[0].Item)!;
            if (isBlueprintItem)
            {
                WorkshopManager.Instance.AddBlueprint(CraftingHelper.GetBlueprint(item).Id, 1, notify: true);
            }
            else
            {
                Give(bought);
                SceneObjectUtils.SpawnCollectibles(ShopPopup.Instance.Object.Position, bought);
            }

            Count(offer, count);
            SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, "pay");
            TransientNotifcationPopup.Instance.Show($"Purchased {UiUtils.AbbreviateNumber(bought[0].Count)} {item.Name}(s)");
        }

        void Report(string name) =>
            AnalyticsEvents.CustomEvent(name, new() { ["Description"] = offer.Description }, new() { ["ItemId"] = offer.Id, ["Count"] = count });
    }

    private static string Describe(List<ClientItemStack> stacks) =>
        string.Join(", ", stacks.Select(stack => $"{UiUtils.AbbreviateNumber(stack.Count)} x {ItemHelper.GetItemBase(stack.Item)!.Name}"));

    private static void Give(List<ClientItemStack> items)
    {
        ItemManager.Instance.AddItemStacks(items, notify: true);
        for (var pouches = items.Where(stack => stack.Item.ItemId == ItemHelper.ENERGY_MAX_BOOSTER_ITEM_ID).Sum(stack => stack.Count); pouches > 0; pouches--)
        {
            CurrencyManager.Instance.RaisePvpTicketCap();
        }
    }

    /// <summary>What lay on yesterday's shelves uses up none of today's offers, which may have its id.</summary>
    private void Count(ShopOffer offer, int count)
    {
        if (!BlueprintShopItems.Concat<ShopOffer>(DailyShopItems).Any(other => other.Id == offer.Id && other != offer))
        {
            LootManager.Instance.AddShopItemPurchasesToday(offer.Id, count);
        }

        SaveTimer.Ask();
        ShopPopup.Instance.RefreshCurrentTab();
    }
}
