/*
 * Plays through the shop by pressing what a player would press, from the first tap to the goods
 * and the money left. Row finds an offer on the shelf, Type enters a number, and WaitFor lets days
 * pass until an offer is there. Many tests move the clock 13 hours, from noon to one o'clock of
 * the next day, and run the game a little so that the open shop notices. Others call Restart to
 * see that purchases were saved.
 */
namespace Vellumbra.Tests.Shop;

/// <summary>An hour away from the game brings a new player 100 gold. The shop sells 5 gems for as much, five times a day.</summary>
public class ShopTests : ScreenFixture
{
    private const double Hour = 100;

    private static ShopManager Offers => ShopManager.Instance;

    private static ShopPopup Shop => ShopPopup.Instance;

    /// <summary>
    /// Reads the ids from the rows on display and not from ShopManager, so a sold-out offer must
    /// really be gone from the screen.
    /// </summary>
    private static IEnumerable<int> Trades => Shop.TradeGrid.Object.GetAllBelow<TradeShopSlot>().Select(row => row.Definition.Id);

    [Fact]
    public void Nobody_buys_what_he_cannot_pay_or_more_than_there_is()
    {
        Player.CaptainLevel = 14;
        WaitFor(ShopManager.GEM_TRADE_SHOP_ITEM_ID);
        // One gold short of a single purchase, so the number to buy falls to 0 and the button is
        // blocked. It is set after the waiting, which moves the clock by whole days.
        Gold = Hour - 1;
        Tap("Shop");
        Tap("Buy...", Row(ShopManager.GEM_TRADE_SHOP_ITEM_ID));
        Assert.Equal((0, false), (BuyMultiplePopupScript.Instance.NumberToBuy, BuyMultiplePopupScript.Instance.BuyButton.CanUse));
        Press(Key.Escape);

        // Enough gold for ten purchases, so from here on only the limit of five a day can stop the
        // player.
        Gold = (10 * Hour) + 1;
        Tap("Buy...", Row(ShopManager.GEM_TRADE_SHOP_ITEM_ID));
        Type("4");
        Tap("Buy", BuyMultiplePopupScript.Instance.Object);
        Tap("No");
        Assert.Equal((10 * Hour) + 1, Gold);

        Tap("Buy...", Row(ShopManager.GEM_TRADE_SHOP_ITEM_ID));
        Type("4");
        Tap("Buy", BuyMultiplePopupScript.Instance.Object);
        Tap("Yes");
        Assert.Equal("1 available today", Row(ShopManager.GEM_TRADE_SHOP_ITEM_ID).Get<TradeShopSlot>()!.UnderButtonLabel.Text);

        // The last one of today.
        Tap("Buy...", Row(ShopManager.GEM_TRADE_SHOP_ITEM_ID));
        // After four of five are bought, 99 is cut down to the one that is left.
        Type("99");
        Assert.Equal(1, BuyMultiplePopupScript.Instance.NumberToBuy);
        Tap("Buy", BuyMultiplePopupScript.Instance.Object);
        Tap("Yes");
        // Five purchases in all: 1001 - 500 = 501 gold, and 5 times 5 gems.
        Assert.Equal(((5 * Hour) + 1, 25), (Gold, Gems));
        Assert.DoesNotContain(ShopManager.GEM_TRADE_SHOP_ITEM_ID, Trades);

        Restart();
        Tap("Shop");
        Assert.DoesNotContain(ShopManager.GEM_TRADE_SHOP_ITEM_ID, Trades);
    }

    [Fact]
    public void Fragments_buy_the_blueprint_and_not_the_item()
    {
        Items.AddItem(ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, 999, notify: false);
        Tap("Shop");
        Tap("Blueprints");
        var offer = Offers.BlueprintShopItems[0];
        Tap("Buy", Row(offer.Id));
        Tap("Yes");
        var made = Workshops.BlueprintStacks.Single(stack => stack.Count == 1);
        Assert.Equal(offer.GetItems[0].Item.ItemId, CraftingHelper.GetBlueprint(made).ProducedItems[0].Item.ItemId);
        // 999 - 500 = 499 fragments are left, the bag got no finished item, and one of ten rows is
        // gone. The second purchase then fails by a single fragment.
        Assert.Equal((499, 0, 9), (Items.GetItemCount(ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID), Items.PlayerItems.Count, Trades.Count()));

        Tap("Buy", Row(Offers.BlueprintShopItems[1].Id));
        Assert.Equal("You do not have enough of the required item(s).\n\nBlueprint Fragment: [FF0000]499 / 500[-]", OkayDialog.Instance.DialogText.Text);
    }

    [Fact]
    public void Several_things_can_pay_for_several()
    {
        var offer = Offers.TradeShopItems[1];
        // With one purchase a day the row asks for Yes or No at once, without a number to type.
        offer.MaxPurchasesPerDay = 1;
        (offer.GetItems[0], offer.GiveItems[0]) = (ItemHelper.CreateItemStack(ItemHelper.SCROLL_ITEM_ID, 2), ItemHelper.CreateItemStack(ItemHelper.GEMS_ITEM_ID, 30));
        offer.GetItems.Add(ItemHelper.CreateItemStack(ItemHelper.CERTIFICATE_ITEM_ID, 3));
        // The price now names gems twice, 30 and 30, and 5 item parts. The two must be added up.
        offer.GiveItems.AddRange([ItemHelper.CreateItemStack(ItemHelper.GEMS_ITEM_ID, 30), ItemHelper.CreateItemStack(ItemHelper.ITEM_PARTS_ITEM_ID, 5)]);
        Items.AddItem(ItemHelper.ITEM_PARTS_ITEM_ID, 7, notify: false);
        // 59 gems would cover either part of the price alone but not the 60 together, so the
        // purchase is refused. With 61 below, one gem is left.
        Gems = 59;
        Tap("Shop");
        var row = Shop.BundleGrid.Object.Children[0];
        Assert.Equal((2, 3), (row.Get<TradeShopSlot>()!.GetItemGrid.ItemGrid.Count, row.Get<TradeShopSlot>()!.GiveItemGrid!.ItemGrid.Count));
        Tap("Buy", row);
        Tap("Ok");

        Gems = 61;
        Tap("Buy", row);
        Tap("Yes");
        Assert.Equal(
            (1, 2, 2, 3),
            (Gems, Items.GetItemCount(ItemHelper.ITEM_PARTS_ITEM_ID), Items.GetItemCount(ItemHelper.SCROLL_ITEM_ID), Items.GetItemCount(ItemHelper.CERTIFICATE_ITEM_ID)));
    }

    [Fact]
    public void Gifts_are_for_those_who_listen_and_new_ones_come_tomorrow()
    {
        Tap("Shop");
        Tap("Daily");
        Assert.False(UIUpdater.Instance.ShopButtonIndicator.Active);
        // There are six gifts. Each needs the 5.1 seconds of listening before it can be collected,
        // and then leaves the grid.
        for (var left = 5; left >= 0; left--)
        {
            Tap(Shop.GiftGrid.Object.Children[0].GetBelow<ShopSlotScript>()!.CollectButtonLabel.Object);
            Game.Run(5.1);
            Tap("Collect");
            Assert.Equal(left, Shop.GiftGrid.Count);
        }

        Assert.True(Shop.NoItemsLabel.Active);
        Clock.Now += TimeSpan.FromHours(13);
        Game.Run(1.1);
        Assert.Equal((6, false), (Shop.GiftGrid.Count, Shop.NoItemsLabel.Active));

        // From here no time has to pass: a single tap collects the gift.
        Items.AddItem(ItemHelper.AD_REMOVAL_ITEM_ID, 1, notify: false);
        Tap("Items");
        Tap("Daily");
        Tap(Shop.GiftGrid.Object.Children[0].GetBelow<ShopSlotScript>()!.CollectButtonLabel.Object);
        // Six ads were heard out, and the gift taken without one counts as the seventh.
        Assert.Equal((5, 7), (Shop.GiftGrid.Count, GameStats.AllTimeStatistics[PlayerStatistic.AdsViewed]));
    }

    [Fact]
    public void A_blueprint_of_yesterday_uses_up_none_of_today()
    {
        // Enough for two blueprints at 500 each: one confirmed after midnight and one bought from
        // the new shelf.
        Items.AddItem(ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, 1000, notify: false);
        Tap("Shop");
        Tap("Blueprint");
        Tap("Buy", Shop.TradeGrid.Object.Children[0]);
        // Midnight passes while the question is still open. The old offer is delivered, but the
        // new shelf keeps all ten rows.
        Clock.Now += TimeSpan.FromHours(13);
        Game.Step();
        Tap("Yes");
        Game.Step();
        Assert.Equal((10, 1), (Shop.TradeGrid.Count, Workshops.BlueprintStacks.Count));
        Tap("Buy", Shop.TradeGrid.Object.Children[0]);
        Tap("Yes");
        Game.Step();
        Assert.Equal(9, Shop.TradeGrid.Count);
    }

    [Fact]
    public void A_timed_pack_can_be_had_once()
    {
        LootManager.Instance.SetActiveLimitedTimePurchase(ShopManager.TIMED_PACK_1_ID, Clock.Now.AddHours(30));
        Game.Step();
        var sign = LimitedTimePurchasesManager.Instance.Table.Object.Children[1];
        // The countdown shows whole hours above 24 and does not turn them into days.
        Assert.Equal("30:00:00", sign.Get<LimitedTimePurchaseScript>()!.CountdownTimer.Text);
        Tap(sign);
        Assert.Equal(("Event Shoppe", 2), (Shop.ShopLabel.Text, Shop.PackGrid.Count));

        Tap("Watch Ad", Shop.PackGrid.Object.Children[0]);
        Game.Run(5.1);
        Assert.Equal((300, 1), (Gems, Shop.PackGrid.Count));
        Assert.Empty(LimitedTimePurchasesManager.Instance.Table.Object.Children);

        // Not even if it opened again.
        Restart();
        // The pack is opened with the same id as before. Only the other pack is on show, so the
        // purchase was remembered over the restart.
        LootManager.Instance.SetActiveLimitedTimePurchase(ShopManager.TIMED_PACK_1_ID, Clock.Now.AddHours(30));
        Tap("Shop");
        Tap("Event");
        Assert.Equal(1, Shop.PackGrid.Count);
        // Three days outlast the 30 hours, and the other pack has gone as well.
        Clock.Now += TimeSpan.FromDays(3);
        Game.Run(1.1);
        Assert.Equal(0, Shop.PackGrid.Count);
    }

    [Fact]
    public void Who_has_paid_for_quiet_sees_no_ad_before_a_pack()
    {
        Items.AddItem(ItemHelper.AD_REMOVAL_ITEM_ID, 1, notify: false);
        foreach (var pack in Offers.TimedShopItemDefinitions)
        {
            LootManager.Instance.SetActiveLimitedTimePurchase(pack.Id, Clock.Now.AddHours(30));
        }

        Tap("Shop");
        Tap("Event");
        // All the packs are open at the same time, and each one collected leaves the grid until it
        // is empty. Game.Run is not called, so no ad could have been heard out.
        for (var left = Offers.TimedShopItemDefinitions.Count - 1; left >= 0; left--)
        {
            Assert.Equal("Always a pleasure to see you!", Shop.SpeechLabel.Text);
            Tap("Collect", Shop.PackGrid.Object.Children[0]);
            Press(Key.Escape);
            Assert.Equal(left, Shop.PackGrid.Count);
        }
    }

    [Fact]
    public void A_ticket_pouch_holds_more_at_once()
    {
        // Without tokens the purchase ends in a message. It is repeated after 300 are added, and
        // then the cap rises from 5 to 10.
        Offers.PurchaseShopItem(Offers.PvpItemDefinitions.Single(offer => offer.Id == 20041), 1, isBlueprintItem: false);
        Tap("Ok");
        Items.AddItem(ItemHelper.PVP_SHOP_TOKEN_ITEM_ID, 300, notify: false);
        Offers.PurchaseShopItem(Offers.PvpItemDefinitions.Single(offer => offer.Id == 20041), 1, isBlueprintItem: false);
        Tap("Yes");
        Assert.Equal(10, CurrencyManager.Instance.MaxPvpTickets);
    }

    [Fact]
    public void Exchanges_get_dearer_until_the_day_ends()
    {
        Gems = 50;
        Tap("Shop");
        Tap("ConvertButton");
        var scales = StoreConvertPanel.Instance;
        Assert.Equal(("16", false), (scales.GemToGoldCost.Text, scales.GoldToGemButton.CanUse));
        Tap("GemToGoldButton");
        Tap("GemToGoldButton");
        // The price grows by 16 each time: 50 - 16 - 32 = 2 gems are left, and the next exchange
        // would cost 48. The colour mark shows that the player cannot pay.
        Assert.Equal(("[FF0000]48[-]", false, 2), (scales.GemToGoldCost.Text, scales.GemToGoldButton.CanUse, Gems));
        Tap("GoldToGemButton");
        // Changing gold back brings 10 gems, 2 + 10 = 12, far fewer than the 48 spent.
        Assert.Equal(12, Gems);

        Clock.Now += TimeSpan.FromHours(13);
        Game.Run(1.1);
        // The new day puts the price back to 16, still marked because only 12 gems are there. At
        // one o'clock 23 hours remain.
        Assert.Equal(("[FF0000]16[-]", "23 hour(s), 0 minute(s), 0 second(s)"), (scales.GemToGoldCost.Text, scales.ResetTimeLabel.Text));
    }

    [Fact]
    public void Who_lacks_something_is_led_to_the_shop_and_sees_on_his_return_what_he_has_bought()
    {
        // Empties the bag first, so that each of the three windows starts with 0 of what it needs.
        Items.SetState(Items.ItemIndex.Values, [], null);
        var (recruits, promotion, skill) = (RecruitHeroPopupScript.Instance, PromoteHeroPopupScript.Instance, SkillTreeNodePopup.Instance);
        ComesBack(ItemHelper.RECRUIT_REFRESH_ITEM_ID, recruits.RefreshItemBox, recruits.Show);
        ComesBack(ItemHelper.CERTIFICATE_ITEM_ID, promotion.PromoteItemDisplay, () => promotion.Show(FirstHero));
        ComesBack(ItemHelper.SKILL_BOOK_ITEM_ID, skill.UpgradeItemDisplay, () => skill.Show(FirstHero.GetSkillTree().SkillNodes.Values.First(), FirstHero, canLevelUp: true, 0, () => { }));

        // Opens a window that lacks something, follows the offer to the shop, and comes back with
        // Escape. The item is added directly while the shop is open. The window is not opened a
        // second time, so it must renew its own count on return.
        void ComesBack(int item, ItemNeedScript need, Action open)
        {
            open();
            Assert.StartsWith("[FF0000]0 /", need.Amount.Text);
            UiUtils.OfferShop("Scrolls");
            Tap("Show Me");
            Assert.Equal((true, "Item Shoppe"), (Shop.IsOpen, Shop.ShopLabel.Text));
            Items.AddItem(item, 500, notify: false);
            Press(Key.Escape);
            Assert.StartsWith("500 /", need.Amount.Text);
        }
    }

    /// <summary>Until the shop has the offer.</summary>
    private void WaitFor(int offerId)
    {
        // Ends only when the offer is on the shelf, so the id must be one that the shop sells on
        // some day. The clock stays where the search ended, and callers must expect a later date.
        while (!Offers.TradeShopItems.Any(offer => offer.Id == offerId))
        {
            Clock.Now += TimeSpan.FromDays(1);
            Offers.RestockIfNewDay();
        }
    }

    /// <summary>
    /// The window for buying several must already be open. The number is passed on as typed, and
    /// the limit is applied by that window after Accept.
    /// </summary>
    private void Type(string number)
    {
        Tap("NumberButton", BuyMultiplePopupScript.Instance.Object);
        InputDialogScript.Instance.InputBox.Value = number;
        Tap("Accept");
    }

    /// <summary>
    /// The shop must be open and the offer on the current shelf. Otherwise there is no row to
    /// return, and the test fails where it uses the result.
    /// </summary>
    private static SceneObject Row(int offerId) => Shop.TradeGrid.Show<TradeShopItem>(offer => offer.Id == offerId)!;
}
