namespace Vellumbra.Arena;

/// <summary>What the player makes of gems, and of parts.</summary>
internal sealed partial class JourneyPlayer
{
    private const int HonourForWorkshop = 13;

    /// <summary>Gems kept for flyers and scrolls.</summary>
    private const double Reserve = 200;

    /// <summary>More gems than this for an hour's gold are too many.</summary>
    private const double DearestHour = 100;

    private const int MasteryRecipe = 900009;

    /// <summary>From the shop's stall, as long as it has any, until one owns so many.</summary>
    private void Buy(int itemId, double needed)
    {
        var shop = ShopManager.Instance;
        while (Count(itemId) < needed
            && shop.GetAllGemItems().FirstOrDefault(offer => offer.GetItems[0].Item.ItemId == itemId) is { IsForSale: true } offer
            && ItemManager.Instance.HasItemStacks(offer.GiveItems))
        {
            shop.PurchaseShopItem(offer, 1, isBlueprintItem: false);
            YesNoDialog.Instance.YesClicked();
            Pass(SecondsForPage);
        }
    }

    /// <summary>Books when the next lesson is too dear, then gold.</summary>
    private void SpendGems()
    {
        if (Count(ItemHelper.GEMS_ITEM_ID) < Reserve)
        {
            return;
        }

        Buy(ItemHelper.SKILL_BOOK_ITEM_ID, Roster.Heroes.SelectMany(Lessons).Select(lesson => lesson.Price).DefaultIfEmpty().Min());
        Buy(ItemHelper.GOLD_ITEM_ID, double.PositiveInfinity);
        var (stall, exchange) = (StoreConvertPanel.Instance, CurrencyManager.Instance);
        stall.Show();
        while (exchange.GetGemsToGoldCost() <= Math.Min(DearestHour, Count(ItemHelper.GEMS_ITEM_ID) - Reserve))
        {
            stall.ConvertGemToGold();
            Pass(SecondsForLevel);
        }

        stall.Close();
    }

    /// <summary>Takes what is ready, and begins what the gems are enough for.</summary>
    private void Research()
    {
        foreach (var research in Honour < HonourForWorkshop ? [] : ResearchManager.Instance.ResearchViewModelBases)
        {
            if (ResearchManager.Instance.CompleteUpgrade(research))
            {
                Diary.Tell();
                Pass(SecondsForLevel);
            }

            if (!research.IsUpgrading && Count(ItemHelper.GEMS_ITEM_ID) - (Reserve / 2) >= research.UpgradeCost && ResearchManager.Instance.Upgrade(research))
            {
                Pass(SecondsForLevel);
            }
        }
    }

    /// <summary>Books that teach nobody anything become mastery certificates; all other parts go into what the heroes wear, the lowest first.</summary>
    private void Forge()
    {
        if (Honour < HonourForWorkshop)
        {
            return;
        }

        var workshops = WorkshopManager.Instance;
        if (workshops.Workshops.Count < GameStats.Configuration.MaxWorkshopCount && Count(ItemHelper.GEMS_ITEM_ID) - Reserve >= WorkshopCalculator.GetNewWorkshopCost().Count)
        {
            WorkshopPanelScript.Instance.NewWorkshop.AddNewWorkshop();
            YesNoDialog.Instance.YesClicked();
            Diary.Reach($"{workshops.Workshops.Count} workshops");
            Pass(SecondsForPage);
        }

        foreach (var workshop in workshops.Workshops.Where(workshop => workshop.WorkQueue.Count == 0))
        {
            var recipe = workshops.GetBlueprint(MasteryRecipe);
            if (Count(ItemHelper.SKILL_BOOK_ITEM_ID) >= recipe.RequiredItems[0].Count)
            {
                workshops.StartProduction(workshop, recipe, 1);
            }
            else if (Roster.Heroes.SelectMany(hero => hero.EquippedItems.Values).Where(item => !workshops.IsBeingUpgraded(item)).MinBy(item => item.ItemUpgradeLevel) is { } item)
            {
                workshops.StartProduction(workshop, item, ItemHelper.GetMaxAffordableUpgradeLevel(item));
            }
        }
    }
}
