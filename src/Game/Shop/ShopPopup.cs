/*
 * Shows the stalls of the shop and, in the chosen one, the offers that can be had now. The tabs,
 * the filters and the answer about ranks change state and call MarkChanged; Rebuild then draws
 * everything from tab, itemFilters and the managers. It fills the four grids first, since the
 * merchant's words and place depend on the number of rows and the height of the table. Rows watch
 * their own offers and call RefreshCurrentTab when one runs out, so that the next Rebuild leaves
 * it out. PassTime runs beside this once a second and touches only the labels of time and money.
 */
namespace Vellumbra.Shop;

/// <summary>
/// Rebuild puts the member's name into the title, so Blueprint gives "Blueprint Shoppe", and
/// renaming a member changes what the player reads. Only Items and Chests have words of their own
/// there.
/// </summary>
public enum ShopTab
{
    Items,
    Blueprint,
    Daily,
    PvP,
    Event,
    Chests,
}

/// <summary>The shop. Each tab is a stall with offers of its own; those that ask too much of the player stand behind the others.</summary>
public sealed class ShopPopup : Popup<ShopPopup>
{
    /// <summary>With no more offers than this, the merchant himself can be seen below them.</summary>
    private const float RoomBesideMerchant = 800;

    /// <summary>
    /// Read for the PvP stall alone, and changed in place by ItemToggleChanged.
    /// </summary>
    private readonly ItemFilter itemFilters = ItemFilter.CreateAllInclusive();
    private ShopTab tab;

    public Toggle Items { get; set; }

    public Toggle Blueprint { get; set; }

    public Toggle Daily { get; set; }

    public Toggle PvP { get; set; }

    public Toggle Event { get; set; }

    public Toggle Chests { get; set; }

    public Label ShopLabel { get; set; }

    public Label RestockLabel { get; set; }

    /// <summary>Gold and gems, as the bar says that the popup covers; a stall with a coin of its own shows that instead.</summary>
    public SceneObject Money { get; set; }

    public Label GoldLabel { get; set; }

    public Label GemLabel { get; set; }

    public Sprite BlueprintFragmentItemDisplay { get; set; }

    public Sprite FragmentIcon { get; set; }

    public Label FragmentLabel { get; set; }

    public SceneObject GiftHint { get; set; }

    /// <summary>Above the offers, where the PvP stall has its filters.</summary>
    public SceneObject Awning { get; set; }

    public SceneObject PvPFilterGrid { get; set; }

    public ScrollView VertScrollView { get; set; }

    /// <summary>Holds the packs, the gifts and the trades.</summary>
    public Table Table { get; set; }

    public Grid PackGrid { get; set; }

    public Grid GiftGrid { get; set; }

    public Grid TradeGrid { get; set; }

    /// <summary>Trades of more than one thing for another.</summary>
    public Grid BundleGrid { get; set; }

    public Template PackPrefab { get; set; }

    public Template SlotPrefab { get; set; }

    public Template TradeSlotPrefab { get; set; }

    public Template BundleSlotPrefab { get; set; }

    public SceneObject NoItemsLabel { get; set; }

    public SceneObject Merchant { get; set; }

    public Label SpeechLabel { get; set; }

    public SceneObject DailyButtonIndicator { get; set; }

    /// <summary>
    /// Dates count here too, not just level and league: whatever GetObstacle has a sentence for
    /// makes this false.
    /// </summary>
    public static bool MeetsRequirements(TradeShopItem offer) => TradeShopSlot.GetObstacle(offer) == null;

    /// <summary>Opens the first stall.</summary>
    public ShopPopup Show(Action? closeCallback = null)
    {
        WhenClosed = closeCallback;
        Open();
        ShowGemItems();
        Every(1, PassTime);

        // On any stall, an offer may ask for a place in the league.
        if (ServerManager.Instance.IsLoggedIn && Platform.Current.IsConnected)
        {
            // The answer itself is not used: GetObstacle reads ranks and ratings from
            // RankingService, so the offers must be sorted and drawn again once these have come. A
            // rank that is missing there counts as zero.
            Ask(RankingService.RefreshEloData, _ => MarkChanged(), "Loading...");
        }

        return this;
    }

    public void ShowMarket() => Show();

    public void ShowGemItems() => Choose(Items);

    public void ShowBlueprintItems() => Choose(Blueprint);

    public void ShowDailyItems() => Choose(Daily);

    public void ShowPvPItems() => Choose(PvP);

    public void ShowEventItems() => Choose(Event);

    public void ShowChestItems() => Choose(Chests);

    /// <summary>Called by each tab. Of the two that a press changes, only the one that goes on matters.</summary>
    public void ShowTab(ShopTab chosen, bool isOn)
    {
        if (isOn)
        {
            tab = chosen;
            // The place scrolled to in the last stall means nothing in the list of another.
            VertScrollView.ResetPosition();
            MarkChanged();
        }
    }

    /// <summary>What is for sale has changed, or what the player can pay.</summary>
    public void RefreshCurrentTab() => MarkChanged();

    /// <summary>Shows equipment of these types in the PvP stall, or hides it.</summary>
    public void ItemToggleChanged(EquipmentType[] equipmentTypes, bool state)
    {
        // Both branches are set operations, so adding a type that is in already, or removing one
        // that is not, changes nothing.
        if (state)
        {
            itemFilters.EquipmentTypes.UnionWith(equipmentTypes);
        }
        else
        {
            itemFilters.EquipmentTypes.ExceptWith(equipmentTypes);
        }

        VertScrollView.ResetPosition();
        MarkChanged();
    }

    protected override void Rebuild()
    {
        var shop = ShopManager.Instance;
        // Looking at the daily stall clears the flag; any other stall leaves it as it was. This
        // comes before the indicator is set, so the mark goes out in the same pass.
        shop.HasNewGifts &= tab != ShopTab.Daily;
        DailyButtonIndicator.Active = shop.HasNewGifts;
        ShopLabel.Text = tab switch { ShopTab.Items => "Item Shoppe", ShopTab.Chests => "Chest Shoppe", _ => $"{tab} Shoppe" };
        // Packs are filed under true, single gifts under false. On the event stall even an offer
        // of one item is a pack; on the daily stall one item makes a gift, two or more a pack.
        // Elsewhere the lookup is empty and its missing keys yield empty sequences, so both grids
        // are emptied.
        var gifts = ForSale(tab switch { ShopTab.Event => shop.GetSpecialOffers(), ShopTab.Daily => shop.DailyShopItems, _ => [] })
            .ToLookup(offer => tab == ShopTab.Event || offer.Items.Count > 1);
        PackGrid.Fill(gifts[true], PackPrefab, (ShopSlotScript row, ShopItemViewModel offer) => row.SetItem(offer));
        GiftGrid.Fill(gifts[false], SlotPrefab, (ShopSlotScript row, ShopItemViewModel offer) => row.SetItem(offer));
        // Both sides are counted together: one thing for one makes 2 and takes the small slot, two
        // for one or one for two makes 3 and takes the bundle slot.
        var trades = ForSale(GetTrades()).ToLookup(offer => offer.GetItems.Count + offer.GiveItems.Count > 2);
        TradeGrid.Fill<TradeShopSlot, TradeShopItem>(trades[false], TradeSlotPrefab, ShowTrade);
        BundleGrid.Fill<TradeShopSlot, TradeShopItem>(trades[true], BundleSlotPrefab, ShowTrade);
        // Has to follow the filling of the grids and precede ShowMerchant, which measures the
        // table.
        Table.Reposition();
        ShowHead();
        ShowMerchant(gifts.Any(kind => kind.Any(ShopManager.NeedsAd)));
    }

    /// <summary>
    /// An offer that is sold out, not yet begun or over is left out, not greyed.
    /// </summary>
    private static IEnumerable<T> ForSale<T>(IEnumerable<T> offers) where T : ShopOffer => offers.Where(offer => offer.IsForSale);

    /// <summary>
    /// Only the first stack counts, so the list may not be empty. The kind of item is not looked
    /// at: 5 of one thing sort before 10 of another.
    /// </summary>
    private static double CostOf(TradeShopItem offer) => offer.GiveItems[0].Count;

    /// <summary>
    /// False sorts before true, hence descending. The sort is stable, so where no ThenBy follows,
    /// as on the Items stall, offers keep the manager's order within both halves.
    /// </summary>
    private static IOrderedEnumerable<TradeShopItem> PossibleFirst(IEnumerable<TradeShopItem> offers) => offers.OrderByDescending(MeetsRequirements);

    /// <summary>More of it would be no use to the player.</summary>
    private static bool HasEnough(TradeShopItem offer) =>
        ShopManager.MaxItems.TryGetValue(offer.Id, out var most) && ItemManager.Instance.HasItemStack(offer.GetItems[0].Item.ItemId, most);

    /// <summary>
    /// Sets the toggle and not tab, which only ShowTab changes. The mark is set here as well, so
    /// that choosing the stall that is already on draws it anew.
    /// </summary>
    private void Choose(Toggle stall)
    {
        stall.Value = true;
        MarkChanged();
    }

    /// <summary>
    /// These are the offers before ForSale has sifted them. The PvP stall drops what the player has
    /// enough of and what the filters exclude; an offer of several things stays if one of them is
    /// wanted.
    /// </summary>
    private IEnumerable<TradeShopItem> GetTrades() => tab switch
    {
        ShopTab.Items => PossibleFirst(ShopManager.Instance.GetAllGemItems()),
        ShopTab.Blueprint => ShopManager.Instance.BlueprintShopItems.OrderBy(CostOf),
        ShopTab.PvP => PossibleFirst(ShopManager.Instance.PvpItemDefinitions.Where(offer => !HasEnough(offer) && offer.GetItems.Exists(IsWanted))).ThenBy(CostOf),
        ShopTab.Event => PossibleFirst(ShopManager.Instance.EventItemDefinitions).ThenBy(CostOf),
        ShopTab.Chests => PossibleFirst(ShopManager.Instance.ChestItemDefinitions).ThenBy(CostOf),
        _ => [],
    };

    /// <summary>
    /// What is not equipment passes whatever the filters say.
    /// </summary>
    private bool IsWanted(ClientItemStack stack) => ItemHelper.GetItem<EquipmentItem>(stack.Item) == null || itemFilters.Matches(stack.Item);

    private void ShowTrade(TradeShopSlot row, TradeShopItem offer) => row.SetItem(offer, tab == ShopTab.Blueprint);

    private void ShowHead()
    {
        int? coin = tab switch
        {
            ShopTab.Blueprint => ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID,
            ShopTab.PvP => ItemHelper.PVP_SHOP_TOKEN_ITEM_ID,
            _ => null,
        };
        // Without a coin, icon and number keep their last values, but the display that holds them
        // is hidden below.
        if (coin is { } id)
        {
            FragmentIcon.Picture = UiUtils.GetItemIcon(ItemManager.Instance.ItemIndex[id]);
            FragmentLabel.Text = UiUtils.AbbreviateNumber(ItemManager.Instance.GetItemCount(id));
        }

        BlueprintFragmentItemDisplay.Object.Active = coin != null;
        GiftHint.Active = tab == ShopTab.Daily;
        Money.Active = coin == null && tab != ShopTab.Daily;
        PvPFilterGrid.Active = tab == ShopTab.PvP;
        Awning.Active = tab != ShopTab.PvP;
    }

    private void ShowMerchant(bool asksToListen)
    {
        // Counts the rows of the present Rebuild, so the grids must have been filled before.
        var hasOffers = PackGrid.Count + GiftGrid.Count + TradeGrid.Count + BundleGrid.Count > 0;
        // The daily stall says on a label that it is empty; on the others the merchant says so,
        // which is why his first sentence leaves that stall out.
        NoItemsLabel.Active = tab == ShopTab.Daily && !hasOffers;
        Merchant.Active = Table.Extent.Size.Y <= RoomBesideMerchant;
        SpeechLabel.Text = !hasOffers && tab != ShopTab.Daily ? "Nothing of that kind today. Please come again!"
            : asksToListen ? "Listen to me for five seconds, and one of these is yours!"
            : "Always a pleasure to see you!";
    }

    private void PassTime()
    {
        // Counts to the next midnight by the server's time, not by the player's clock: at 21:30
        // there are 2 hours and 30 minutes left.
        var now = ServerManager.Instance.GetServerNow();
        RestockLabel.Text = $"Restock in\n{UiUtils.FormatDuration(now.Date.AddDays(1) - now)}";
        (GoldLabel.Text, GemLabel.Text) = (UIUpdater.Instance.GoldAvailableLabel.Text, UIUpdater.Instance.CrystalAvailableLabel.Text);
    }
}
