/*
 * Spends what the player owns between battles, by working the game's managers, popups and dialogs
 * as clicks would. Grow is the round that the battle loop calls before a tile and again after a
 * defeat: it collects first, then hires, levels, teaches and trades, and now and then outfits the
 * heroes. TakeGift hands out the tutorials' presents, and DrinkPotion is called just before a
 * battle begins. Most steps end in Pass, which lets engine time run on, so that spending costs
 * hours of play too. The rounds share lastOutfit, levelsBought and the gifts still to come.
 */
namespace Vellumbra.Arena;

/// <summary>What the player makes of gold, books and finds.</summary>
internal sealed partial class JourneyPlayer
{
    private const int FamilySword = 7235;
    private const int SwordLevel = 42;
    private const int SpeedPotion = ItemHelper.POTION_1_ITEM_ID;
    private const double SecondsForLevel = 0.7;
    private const double SecondsForPage = 3;
    private const double SecondsForTutorial = 45;
    private const double SecondsBetweenOutfits = 600;

    /// <summary>Whoever can hire within so many hours saves for it.</summary>
    private const double PatienceForHero = 0.25;

    /// <summary>One level more is hardly felt, so many are.</summary>
    private const int LevelsToSee = 3;

    /// <summary>
    /// Engine time of the last outfitting. It starts at 0, so the first one waits until the engine
    /// has run for more than 600 seconds.
    /// </summary>
    private double lastOutfit;
    private int levelsBought;

    /// <summary>
    /// TakeGift hands out the first entry that is due and strikes it off, so the order matters: the
    /// three that wait for the first castle come one at a time, before successive tiles.
    /// </summary>
    private readonly List<(Func<bool> IsDue, Action Give)> gifts =
    [
        (() => Stages.IsZoneComplete(0, 0), Items(FamilySword, 1, SwordLevel)),
        (() => Stages.IsZoneComplete(0, 0), Items(SpeedPotion, 10)),
        (() => Stages.IsZoneComplete(0, 0), Items(ItemHelper.SKILL_BOOK_ITEM_ID, 1000)),
        (() => Honour >= 4, SendRecruit),
        (() => Honour >= 7, Items(ItemHelper.GEMS_ITEM_ID, 200)),
        (() => Roster.Heroes.Exists(hero => hero.CanBreakThrough), Items(ItemHelper.SCROLL_ITEM_ID, 1)),
        (() => Roster.Heroes.Exists(hero => hero.ReincarnationCount > 0), Items(ItemHelper.CERTIFICATE_ITEM_ID, 5)),
    ];

    private static HeroManager Roster => HeroManager.Instance;

    private static double Gold => CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold);

    /// <summary>
    /// The floor of 0.1 hours keeps the first minutes from dividing by almost nothing: 1,000 gold
    /// after 0.05 hours counts as 10,000 an hour, not 20,000.
    /// </summary>
    private double GoldPerHour => TotalGold / Math.Max(0.1, Hour);

    private static double Count(int itemId) => ItemManager.Instance.GetItemCount(itemId);

    private void Grow()
    {
        // The first tutorial leads straight to the first castle.
        if (!Stages.IsZoneComplete(0, 0))
        {
            return;
        }

        // What is collected and unpacked here can be spent by the steps below in the same round.
        // SpendGems comes after levels and lessons, so the gold and books it brings wait for those
        // of the next round.
        Collect();
        OpenBoxes();
        Hire();
        BuyLevels();
        Learn();
        Research();
        SpendGems();
        // Outfitting takes seconds for every hero, so it is not part of each round. Forge follows
        // it because it improves what the heroes wear, which Outfit may just have changed.
        if (engine.RealTime - lastOutfit > SecondsBetweenOutfits)
        {
            lastOutfit = engine.RealTime;
            Outfit();
            Forge();
        }

        UIUpdater.Instance.CloseTabs();
        CloseAll();
    }

    /// <summary>Rewards of tasks, the day's present, and what the vault holds.</summary>
    private void Collect()
    {
        var tasks = AchievementManager.Instance;
        // The finished tasks are listed before the first is collected, since collecting changes
        // which are open; one that becomes complete through this waits for the next round.
        foreach (var task in Enum.GetValues<AchievementType>().SelectMany(tasks.GetOpenAchievements).Where(tasks.IsComplete).ToList())
        {
            tasks.TryCollect(task);
            Diary.Tell();
            Pass(SecondsForLevel);
        }

        LootManager.Instance.CollectLoginBonus();
        // Emptying the vault costs the time of a page, so it is left until it is at least half
        // full.
        if (LootManager.Instance.GetOfflineLootFillFraction() >= 0.5)
        {
            LootManager.Instance.CollectOfflineLoot(false);
            Pass(SecondsForPage);
        }
    }

    private void OpenBoxes()
    {
        foreach (var stack in ItemManager.Instance.GetMiscItems().Where(stack => ItemManager.Instance.ItemIndex[stack.Item.ItemId] is RandomLootBoxItem or GachaLootBoxItem or SpecificItemsLootBox))
        {
            ItemManager.Instance.UseItem(stack.Item.ItemId, stack.Count, stack.Item.ItemBaseLevel, stack.Item.ItemUpgradeLevel);
            Diary.Tell();
            CloseAll();
        }
    }

    private void Hire()
    {
        // Honour limits how many heroes can stand in a formation, and nobody is hired beyond that.
        // A round hires one hero at most.
        if (Roster.Heroes.Count >= GameDefinitions.GetFormationSlotCount(Honour))
        {
            return;
        }

        if (Roster.RecruitableHeroes.Count == 0)
        {
            Buy(ItemHelper.RECRUIT_REFRESH_ITEM_ID, RecruitHeroPopupScript.FlyersPerRecruit);
        }

        var door = RecruitHeroPopupScript.Instance;
        // All is true for an empty list too, so this also fetches somebody when nobody is at the
        // door. It goes on until one better than Poor has come or the flyers run out; in the
        // latter case a Poor one may be hired below.
        while (Roster.RecruitableHeroes.All(hero => hero.TalentLevel == TalentLevel.Poor) && Count(ItemHelper.RECRUIT_REFRESH_ITEM_ID) >= RecruitHeroPopupScript.FlyersPerRecruit)
        {
            door.Show();
            door.StartRefreshHeroes();
            Pass(SecondsForPage);
        }

        if (Roster.RecruitableHeroes.Count > 0 && Gold >= HirePrice)
        {
            door.Show();
            door.RecruitableHeroInfoScript.Hire();
            Diary.Reach($"{Roster.Heroes.Count} heroes");
            Pass(SecondsForPage);
        }

        CloseAll();
    }

    private static double HirePrice
    {
        // The price is known to the popup, which has to be shown to read it and is closed again
        // afterwards. Callers make sure first that there is a recruit to be priced.
        get
        {
            RecruitHeroPopupScript.Instance.Show();
            var price = RecruitHeroPopupScript.Instance.RecruitableHeroInfoScript.HireCost;
            RecruitHeroPopupScript.Instance.Close();
            return price;
        }
    }

    /// <summary>The weakest first.</summary>
    private void BuyLevels()
    {
        // Finds the cheapest breakthrough that any hero is ready for and buys scrolls up to that
        // number. If nobody is ready, DefaultIfEmpty yields 0 and nothing is bought.
        if (Roster.Heroes.Where(hero => hero.CanBreakThrough).Select(GameDefinitions.GetReincarnationCost).DefaultIfEmpty().Min() is > 0 and var scrolls)
        {
            Buy(ItemHelper.SCROLL_ITEM_ID, scrolls);
        }

        var isHiring = Roster.RecruitableHeroes.Count > 0 && Roster.Heroes.Count < GameDefinitions.GetFormationSlotCount(Honour);
        // Holds back the price of a waiting recruit if a quarter of an hour's gold exceeds it. At
        // 10,000 gold an hour a price of 2,400 is saved for, while one of 3,000 is ignored and
        // levels may use up everything.
        var savings = isHiring && HirePrice < GoldPerHour * PatienceForHero ? HirePrice : 0;
        // Takes the lowest hero who can still advance, and looks again after every purchase. If
        // his level is too dear the loop ends, even if another hero's would be affordable. A
        // breakthrough costs scrolls, so gold is not asked for there.
        while (Roster.Heroes.Where(hero => hero.Level < hero.MaxLevel || CanBreakThrough(hero)).MinBy(hero => hero.Level) is { } hero
            && (hero.Level >= hero.MaxLevel || Gold - savings >= GameDefinitions.GetHeroLevelUpCost(hero.Level, hero.ReincarnationCount)))
        {
            var page = OpenPage(hero);
            if (hero.Level < hero.MaxLevel)
            {
                page.LevelUpChar();
                TellLevel(hero.Level);
                Pass(SecondsForLevel);
            }
            else
            {
                page.Reincarnate();
                YesNoDialog.Instance.YesClicked();
                Diary.Reach("first breakthrough");
                Pass(SecondsForPage);
            }
        }
    }

    private void TellLevel(int level)
    {
        Diary.Tell();
        // Counts levels over all heroes together, so every third purchase is a step in the diary,
        // whoever it was for.
        if (++levelsBought % LevelsToSee == 0)
        {
            Diary.Step();
        }

        if (level == 2 || level % 10 == 0)
        {
            Diary.Reach($"level {level}");
        }
    }

    /// <summary>
    /// BuyLevels does not check the price of a breakthrough itself and relies on the scrolls being
    /// counted here.
    /// </summary>
    private static bool CanBreakThrough(JobBasedHeroViewModel hero) => hero.CanBreakThrough && Count(ItemHelper.SCROLL_ITEM_ID) >= GameDefinitions.GetReincarnationCost(hero);

    private HeroDetailsScript OpenPage(JobBasedHeroViewModel hero)
    {
        // The time of a page is charged just for opening it; going from one hero to the next while
        // it is open costs nothing.
        if (!HeroDetailsScript.Instance.IsOpen)
        {
            UIUpdater.Instance.Object.Find("HeroesButton")!.Get<Toggle>()!.Value = true;
            Pass(SecondsForPage);
        }

        HeroSlotContainer.Instance.SelectHero(hero);
        return HeroDetailsScript.Instance;
    }

    /// <summary>Always the cheapest that any hero can learn; skills go into free slots.</summary>
    private void Learn()
    {
        // The lessons are gathered anew each time, because one lesson can unlock others and change
        // prices. With none left, FirstOrDefault gives an empty tuple, which the test for Node
        // catches.
        while (Roster.Heroes.SelectMany(Lessons).OrderBy(lesson => lesson.Price).FirstOrDefault() is { Node: not null } lesson
            && lesson.Price <= Count(ItemHelper.SKILL_BOOK_ITEM_ID))
        {
            var (hero, node, _) = lesson;
            Roster.LevelUpNode(node, hero, hero.ActiveJob.MasteryLevel);
            var slots = hero.ActiveJob.AssignedSkillIds;
            // A slot holding -1 is free. The list is changed in place, and one lesson fills one
            // slot at most.
            if (slots.IndexOf(-1) is >= 0 and var free && hero.GetUnlockedUnassignedAnyUsableActiveSkillNodes(-1).FirstOrDefault() is { } skill)
            {
                slots[free] = skill.Id;
                Diary.Reach("first skill");
            }

            hero.Refresh();
            Diary.Tell();
            Pass(SecondsForLevel);
        }

        foreach (var hero in Roster.Heroes.Where(CanRaiseMastery).ToList())
        {
            HeroSkillTreePopupScript.Instance.Show(hero).LevelUpMastery();
            YesNoDialog.Instance.YesClicked();
            Diary.Reach("first mastery");
            Pass(SecondsForPage);
            CloseAll();
        }

        foreach (var hero in Roster.Heroes.Where(hero => hero.CanBePromoted).ToList())
        {
            var price = ItemHelper.GetPromotionCost(hero.ActiveJob.JobLevel);
            Buy(ItemHelper.CERTIFICATE_ITEM_ID, price);
            // Buy may stop short when the stall is empty or the gems run out, so the certificates
            // are counted again before the promotion is asked for.
            if (Count(ItemHelper.CERTIFICATE_ITEM_ID) >= price)
            {
                OpenPage(hero).PromptLevelUpJob();
                YesNoDialog.Instance.YesClicked();
                Diary.Reach("first promotion");
                Pass(SecondsForPage);
            }
        }
    }

    private static bool CanRaiseMastery(JobBasedHeroViewModel hero)
    {
        var (job, mastery) = (hero.ActiveJob, hero.ActiveJob.MasteryLevel);
        // The test against the highest level has to come first, as the cost is looked up for the
        // level above the present one.
        return mastery < SkillTreeHelper.HighestMasteryLevel && job.GetMasteryPoints(mastery) >= SkillTreeHelper.PointsRequired
            && ItemManager.Instance.HasItemStack(GameDefinitions.GetMasteryLevelUpCost(mastery + 1));
    }

    private static IEnumerable<(JobBasedHeroViewModel Hero, ISkillTreeNode Node, double Price)> Lessons(JobBasedHeroViewModel hero)
    {
        var (job, mastery) = (hero.ActiveJob, hero.ActiveJob.MasteryLevel);
        var tier = SkillTreeHelper.GetCurrentTier(hero, mastery);
        // Skill nodes are open up to one tier above the mastery level, so mastery 2 allows tiers
        // up to 3, and each node they require must have been learnt at least once. No list of
        // requirements counts as an empty one.
        var skills = hero.GetSkillTree().SkillNodes.Values
            .Where(node => node.NodeTier <= mastery + 1 && (node.RequiredNodeIds ?? []).All(id => job.SkillTreeNodeLevels.GetValueOrDefault(id) > 0));
        // The mastery tree adds just the nodes of the current tier. Nodes at their top level drop
        // out, and the price is that of the next level.
        return skills.Concat(hero.GetMasteryTree(mastery).SkillNodes.Values.Where(node => node.NodeTier == tier))
            .Where(node => job.GetNodeLevel(node, mastery) < node.NumberOfLevels)
            .Select(node => (hero, node, SkillTreeHelper.GetNodeUpgradeCost(node, job.GetNodeLevel(node, mastery), mastery)));
    }

    /// <summary>The best equipment for everybody, by what it adds in all.</summary>
    private void Outfit()
    {
        // Heroes of the highest level come first and so have the first choice of the equipment.
        foreach (var hero in Roster.Heroes.OrderByDescending(hero => hero.Level).ToList())
        {
            OpenPage(hero).EquipmentPanel.ConfirmAutoEquipHighestLevel();
            // The button is found by its place, the second in the dialog; if the choices were
            // reordered, this would press another one without any error.
            MultipleChoiceVerticalDialog.Instance.ButtonGrid.Object.Children[1].Get<Button>()!.PressByPlayer();
            Pass(SecondsForPage);
        }
    }

    private static void DrinkPotion()
    {
        // A potion is spent only while no speed bonus is running. CurrentZoneProgress must exist,
        // so this has to be called inside a zone.
        if (!Stages.CurrentZoneProgress!.BonusEffects.Exists(bonus => bonus.BonusType == BonusType.GameSpeed))
        {
            ItemManager.Instance.UseItem(SpeedPotion, 1, 1, 0);
        }
    }

    /// <summary>What the next tutorial gives, as soon as it would begin.</summary>
    private void TakeGift()
    {
        // If nothing is due, Find returns an empty tuple without an action. The gift is struck off
        // before it is given, so it can't come twice.
        if (gifts.Find(gift => gift.IsDue()) is { Give: not null } gift)
        {
            gifts.Remove(gift);
            gift.Give();
            Diary.Tell();
            Pass(SecondsForTutorial);
        }
    }

    /// <summary>
    /// Builds the action without running it: the items arrive when TakeGift calls it.
    /// </summary>
    private static Action Items(int itemId, int amount, int level = 1) => () => ItemManager.Instance.AddItem(itemId, amount, level);

    /// <summary>
    /// Puts a single Talented hero at the door in place of whoever was there. Hire then has no
    /// reason to refresh, and the round that follows the gift can already take him.
    /// </summary>
    private static void SendRecruit() =>
        Roster.SetRecruitableHeroes([HeroFactory.Instance.GetNewHero(Roster.NextHeroId, TalentLevel.Talented, ServerManager.GetPlayerId())]);
}
