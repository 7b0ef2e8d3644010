/*
 * Draws one trade, tells what keeps the player from it, and starts the purchase. SetItem stores
 * the offer, draws the lasting parts in UpdateUI and has PassTime renew the rest every second.
 * GetObstacle is the one full check of level, league and dates: the popup sorts by it through
 * MeetsRequirements, and BuyItem asks it again at the press. Ranks and ratings come from
 * RankingService, where a missing entry counts as zero.
 */
namespace Vellumbra.Shop;

/// <summary>An offer that the player pays with what he owns.</summary>
public sealed class TradeShopSlot : Component
{
    private static readonly Colour TooMuch = Colour.Parse("FF8A66");

    public TradeShopItem Definition { get; private set; }

    /// <summary>Sells the blueprint of the item, not the item.</summary>
    public bool IsBlueprintItem { get; private set; }

    public Label OfferName { get; set; }

    public ItemDisplayGridScript GetItemGrid { get; set; }

    /// <summary>The price, where it may be several things; else its picture and number stand on the button.</summary>
    public ItemDisplayGridScript? GiveItemGrid { get; set; }

    public Sprite? PriceIcon { get; set; }

    public Label? PriceLabel { get; set; }

    public Button BuyButton { get; set; }

    public Label BuyButtonLabel { get; set; }

    public Label UnderButtonLabel { get; set; }

    public Label RequirementLabel { get; set; }

    /// <summary>Why the player can't have the offer, in a sentence; nothing when he can. Where a level is asked for as well, the league only keeps out who stands too low in it.</summary>
    public static string? GetObstacle(TradeShopItem offer)
    {
        var (place, rating) = (RankingService.EloRanks.GetValueOrDefault(PvPMode.ELO_5v5), RankingService.EloRatings.GetValueOrDefault(PvPMode.ELO_5v5));
        // Zero means no place yet. That shuts the player out only where no level is asked for.
        var (now, needsPlace) = (ServerManager.Instance.GetServerNow(), offer.MinCharacterLevel == null);
        // The first obstacle found is the one told: level, then rank, then rating, and dates only
        // if none of these stands in the way. With a lowest rank of 100, place 120 is refused and
        // place 80 goes on to the rating. A least rating of 0 is raised to 1, so an unrated player
        // is still refused where a place is needed. A blank league skips rank and rating.
        return offer switch
        {
            { MinCharacterLevel: { } level } when GetHighestLevel() < level => $"To purchase this item, you require at least one hero to be level {level}.",
            { EloRankingTableId: var league } when !string.IsNullOrWhiteSpace(league) => offer switch
            {
                { MinELORank: { } lowest } when place > lowest || (place <= 0 && needsPlace) => $"To purchase this item, a minimum {league} ranking of {lowest} is required.",
                { MinELORating: { } least } when rating < Math.Max(1, least) && (rating > 0 || needsPlace) => $"To purchase this item, a minimum {league} rating of {least} is required.",
                _ => null,
            },
            _ => null,
        } ?? (offer.StartAvailableDate > now ? $"This item is not available until {offer.StartAvailableDate}." : offer.EndAvailableDate < now ? "This item is no longer available." : null);
    }

    public void SetItem(TradeShopItem definition, bool isBlueprintItem)
    {
        (Definition, IsBlueprintItem) = (definition, isBlueprintItem);
        UpdateUI();
        Every(1, PassTime);
    }

    public void BuyItem()
    {
        // Asked anew at each press, since dates pass and ranks may arrive after the row was drawn.
        if (GetObstacle(Definition) is { } obstacle)
        {
            OkayDialog.Instance.Show(obstacle);
        }
        else if (Definition.MaxPurchasesPerDay == 1)
        {
            // With one purchase a day there is no amount to choose, so the dialog is passed over.
            ShopManager.Instance.PurchaseShopItem(Definition, 1, IsBlueprintItem);
        }
        else
        {
            BuyMultiplePopupScript.Instance.Show(Definition, PurchaseAmount);
        }
    }

    /// <summary>
    /// Called back with the amount chosen in the dialog. The cast drops a fraction: 3.9 would
    /// become 3.
    /// </summary>
    public void PurchaseAmount(double amount) => ShopManager.Instance.PurchaseShopItem(Definition, (int)amount, isBlueprintItem: false);

    /// <summary>
    /// At least 1, so an offer that asks for level 1 is open to a player without any record.
    /// </summary>
    private static double GetHighestLevel() => Math.Max(1, GameStats.AllTimeStatistics[PlayerStatistic.MaxEverCharacterLevel]);

    private void UpdateUI()
    {
        // Icon and number on the button show this first stack alone; GiveItems may not be empty.
        var price = Definition.GiveItems[0];
        OfferName.Text = Definition.Description;
        if (IsBlueprintItem)
        {
            GetItemGrid.Set([], null, [CraftingHelper.CreateBlueprintStack(CraftingHelper.GetBlueprint(ItemHelper.GetItemBase(Definition.GetItems[0].Item)!), 1)]);
        }
        else
        {
            GetItemGrid.Set(Definition.GetItems);
        }

        GiveItemGrid?.Set(Definition.GiveItems);
        PriceIcon?.Picture = UiUtils.GetItemIcon(ItemHelper.GetItemBase(price.Item)!);
        PriceLabel?.Text = UiUtils.AbbreviateNumber(price.Count);
        // The dots announce the dialog for amounts. The condition must stay the same as in
        // BuyItem.
        BuyButtonLabel.Text = Definition.MaxPurchasesPerDay == 1 ? "Buy" : "Buy...";
        // A level, where one is asked for, decides alone here, then a rank within a named league;
        // other offers go by the full check. With a lowest rank of 100, place 80 passes, 120 and 0
        // do not.
        BuyButton.CanUse = Definition switch
        {
            { MinCharacterLevel: { } level } => GetHighestLevel() >= level,
            { MinELORank: { } lowest } when !string.IsNullOrWhiteSpace(Definition.EloRankingTableId) => RankingService.EloRanks.GetValueOrDefault(PvPMode.ELO_5v5) is > 0 and var place && place <= lowest,
            _ => ShopPopup.MeetsRequirements(Definition),
        };

        // Worked out after the button, whose state also picks the colour of this text.
        var requirement = DescribeRequirement();
        RequirementLabel.Object.Active = requirement != "";
        UiUtils.ShowPrice(RequirementLabel, UiUtils.WhiteOrGreyText(requirement, BuyButton.CanUse));
    }

    /// <summary>
    /// Takes level before league, as the button does, so text and colour speak of the same
    /// requirement. A highest level of 12 with 20 asked for reads "12/20". A missing league counts
    /// as blank and gives no text, which hides the label.
    /// </summary>
    private string DescribeRequirement() => Definition switch
    {
        { MinCharacterLevel: { } level } => $"Hero\nLevel\n{GetHighestLevel()}/{level}",
        { EloRankingTableId: var league } when string.IsNullOrWhiteSpace(league) => "",
        { EloRankingTableId: var league, MinELORank: { } lowest } => $"{league}\nRank\n{lowest}",
        { EloRankingTableId: var league } => $"{league}\nRating\n{Definition.MinELORating}",
    };

    private void PassTime()
    {
        UnderButtonLabel.Text = Definition.DescribeAvailability("{0} available today");
        // Looks at all that must be given for one unit, not just the stack on the button, and
        // again each second, as the player's stock may change meanwhile.
        PriceLabel?.Colour = ItemManager.Instance.HasItemStacks(Definition.GiveItems) ? Colour.White : TooMuch;
        if (!Definition.IsForSale)
        {
            ShopPopup.Instance.RefreshCurrentTab();
        }
    }
}
