/*
 * Holds the step routines that teach hiring, breakthroughs, promotion and skills, together with
 * the lookups they need. Lead runs a routine one yielded Wait at a time, so the steps happen in
 * the order written and each one finds the screens as the step before left them. A routine marks
 * its tutorial completed before it hands anything out, which keeps the same gift from being given
 * twice. IsAt and IsReadyToPromote serve both the questions about the whole list and the search
 * for the hero to tap, so both go by the same rule.
 */
namespace Vellumbra.Tutorial;

/// <summary>How heroes grow: a second one, breakthroughs, ranks, and what they learn.</summary>
public partial class TutorialManager
{
    /// <summary>
    /// Compared for equality, together with a breakthrough count of 0. The speech in BreakThrough
    /// spells the number out, so the two must change together.
    /// </summary>
    private const int BreakthroughLevel = 50;

    /// <summary>So long a hero who has grown can be seen before anybody speaks.</summary>
    private const double SecondsOfCheers = 1.4;

    private static List<JobBasedHeroViewModel> Heroes => HeroManager.Instance.Heroes;

    /// <summary>
    /// The tutorial is marked as done before the hire, so a player who is short of gold ends it
    /// here too and isn't led through it again.
    /// </summary>
    private IEnumerator<Wait> RecruitHero()
    {
        yield return Say($"Congratulations on reaching honour level {ServerManager.Instance.PlayerInfo.CaptainLevel}! Every 4 honour levels, you'll be able to add a new hero to the formation, up to a maximum of 9 heroes.\n\nLet's recruit one now.");
        yield return Tap("HeroesButton");
        yield return Say("Heroes are varied. When selecting heroes, be sure to check their Natural Talent Level and Family Background. These values have a huge impact on base stats.");
        yield return Tap("HeroRecruitButton");
        yield return Say("Since you are just getting started - I have someone special I'd like to introduce you to!");
        // Has to run before HireCost is read below, since it makes the popup turn to the hero
        // whose price is meant.
        SetRecruitableHero();
        MarkTutorialCompleted(Recruit);
        // In the other routines Announce asks for the save along with the gift. Nothing is
        // announced here, so the step asks for itself; with the mark saved, a restart doesn't put
        // another talented hero at the door.
        SaveTimer.AskNow();
        yield return Say("Go ahead and recruit them.");

        // Who has spent his gold finds the hero at the door when he has more.
        var cost = RecruitHeroPopupScript.Instance.RecruitableHeroInfoScript.HireCost;
        if (!CurrencyManager.Instance.HasEnoughGold(cost))
        {
            // Adds in the gold still waiting in achievements: at a cost of 1,000 with 300
            // uncollected, owning 700 is enough for the encouraging answer.
            var canPay = CurrencyManager.Instance.HasEnoughGold(cost - AchievementManager.Instance.GetUncollected(ItemHelper.GOLD_ITEM_ID));
            yield return Say($"You're short of Gold, but they will wait. {(canPay ? "Collect what lies ready under Awards: that is enough!" : $"Come back when you have {UiUtils.AbbreviateNumber(cost)}.")}");
        }
        else
        {
            yield return Tap("RecruitHeroButton");

            // Enter, with which many go on, would send the next flyers.
            yield return LetLook(RecruitHeroPopupScript.WelcomeSeconds);

            // A beginner doesn't live long.
            RecruitHeroPopupScript.Instance.Close();
            // Takes the last of the list for the newcomer, so this relies on a hire being
            // appended.
            HeroSlotContainer.Instance.SelectHero(Heroes[^1]);
            HeroDetailsScript.Instance.ShowHeroDetailsPanel();
        }
    }

    private IEnumerator<Wait> BreakThrough()
    {
        yield return Say("Well done getting one of your heroes to level 50! They can now execute a breakthrough. Let's do just that.");
        // Pointing at a hero is only needed where there is a choice.
        if (Heroes.Count > 1)
        {
            yield return HighlightHeroInSelection(BreakthroughLevel, 0);
        }

        yield return Say("Oh, before I forget - breakthrough of a hero requires a Scroll of Breakthrough. They can normally be attained by conquering stages or crafting. I'll give you one this time though.");
        MarkTutorialCompleted(Breakthrough);
        // The arguments are item, base level and amount: one scroll of base level 1. It is added
        // as the call is made, before the announcement is waited for.
        yield return GiveItem(ItemHelper.SCROLL_ITEM_ID, 1, 1);
        yield return Tap("HeroReincarnateButton");
        // The button named after the text is looked up as the line is spoken. If it isn't found,
        // the speaker merely stands clear of nothing, whereas the Tap below would throw.
        yield return Say("A breakthrough of a hero will give them a permanent boost to Health, Armor and Damage. Each breakthrough also increases the level cap of the hero by 50.", "HeroDoReincarnateButton");
        yield return Tap("HeroDoReincarnateButton");
        yield return Tap("ConfirmationDialogYesButton");
        yield return LetLook(SecondsOfCheers);
        yield return Say("A breakthrough of a hero also awards you with Skill Books. This item can later be used to level up their Mastery Tree!");
    }

    private IEnumerator<Wait> PromoteHero()
    {
        yield return Say("Commander, it looks like one of your heroes is eligible for promotion!");
        if (Heroes.Count > 1)
        {
            yield return HighlightHeroForPromotionInSelection();
        }

        // Comes before the speaker points at the promotion button and waits for a tap on it: a
        // target that can't be pressed ends the whole tutorial through GiveUp.
        HeroDetailsScript.Instance.ShowHeroDetailsPanel();
        yield return Say("Promotion significantly increases job related base stats and unlocks skill slots at ranks 2 and 4.", "HeroOpenPromotionButton");
        yield return Tap("HeroOpenPromotionButton");
        yield return Say("Promoting a hero requires them to have attained a certain number of skill points and breakthroughs.");
        yield return Say("It also requires a certain number of Certificates of Promotion. Here's one to get you started.");
        // If the tutorial is given up before this step, it stays unmarked and can begin anew after
        // a restart. From here on it counts as done, even if the promotion is never carried out.
        MarkTutorialCompleted(Promotion);
        yield return GiveItem(ItemHelper.CERTIFICATE_ITEM_ID, 1, 5);
        yield return Tap("HeroDoPromotionButton");
        yield return Tap("ConfirmationDialogYesButton");
        yield return LetLook(SecondsOfCheers);
        yield return Say("That's it! Your hero has been promoted. Continue reincarnating and promoting your heroes in order to have the strongest team!");
    }

    private IEnumerator<Wait> LearnSkill()
    {
        yield return Say("Now that you know the basics, let's talk about your hero's class skills and mastery.");
        yield return Tap("HeroClassButton");
        yield return Say("Each hero has a mastery tree that allows you to unlock nodes in order to increase certain stats and make your hero truly unique.");
        yield return Say("Mastery trees are unique to each hero, but share similar traits for each class (e.g. a Guard may have more armor nodes, whereas a Mage may have more damage nodes).");
        yield return Say("Heroes will also be able to equip powerful Mastery Orbs as they reach certain Mastery Levels. These orbs can further alter stats and skills in special ways.");
        yield return Tap("HeroClassSkillsButton");
        yield return Say("Heroes can equip skills that are cast automatically during battle. These skills are based on job and can be unlocked and upgraded via the skill tree.");
        yield return Say("Both mastery and skill nodes are unlocked using Skill Books. These can be earned from battles or crafted.");
        yield return Say("Now, touch the hero's first unlockable skill. I'll give you some skill books to use as well.");
        MarkTutorialCompleted(ClassSkills);
        yield return GiveItem(ItemHelper.SKILL_BOOK_ITEM_ID, 1, 1000);
        yield return HighlightFirstSkillInSkillTree();
        yield return Say("Let's unlock this skill now.", "SkillTreeNodePopupUpgradeButton");
        yield return Tap("SkillTreeNodePopupUpgradeButton");
        yield return Say("Great. Now all that's left is to equip the skill.");
        // The node's popup is closed first and the skill tree after it, so that the summary button
        // can be reached for the steps on the skill slot.
        yield return Tap("SkillTreeNodePopupCloseButton");
        yield return Tap("HeroSkillTreeCloseButton");
        yield return Tap("HeroSummaryButton");
        yield return HighlightFirstSkillSlot();
        yield return Say("You can change the skill in this slot by using the left and right arrows at the top.");
        yield return Say("Since you only have a single skill, press the button to update the slot.", "HeroSkillApplyButton");
        yield return Tap("HeroSkillApplyButton");
        yield return Say("That's it! Your hero will now start using this skill automatically in battle!\n\nNow, let's clear the rest of this zone.");
    }

    /// <summary>Somebody talented stands at the door. Whom the player's flyers have brought before waits behind him.</summary>
    private static void SetRecruitableHero()
    {
        var hero = HeroFactory.Instance.GetNewHero(HeroManager.Instance.NextHeroId, TalentLevel.Talented, ServerManager.GetPlayerId());
        // The newcomer goes in front of those already waiting, and only then is the popup told to
        // show the next recruit.
        HeroManager.Instance.SetRecruitableHeroes([hero, .. HeroManager.Instance.RecruitableHeroes]);
        RecruitHeroPopupScript.Instance.ShowNextRecruit();
    }

    private static bool HasHeroAtLevelAndReincarnations(int level, int reincarnations) => Heroes.Exists(hero => IsAt(hero, level, reincarnations));

    private static bool HasHeroReadyToPromote() => Heroes.Exists(IsReadyToPromote);

    /// <summary>
    /// Both numbers must match exactly: for level 50 and 0 breakthroughs, a hero at 50 and 0 fits,
    /// but one at 49 and 0 or at 50 and 1 doesn't.
    /// </summary>
    private static bool IsAt(JobBasedHeroViewModel hero, int level, int reincarnations) => hero.Level == level && hero.ReincarnationCount == reincarnations;

    /// <summary>For the first time.</summary>
    private static bool IsReadyToPromote(JobBasedHeroViewModel hero) => hero.ActiveJob.JobLevel == 1 && hero.CanBePromoted;

    private Wait HighlightHeroInSelection(int level, int reincarnations) => TapHero(hero => IsAt(hero, level, reincarnations));

    private Wait HighlightHeroForPromotionInSelection() => TapHero(IsReadyToPromote);

    /// <summary>
    /// The search runs when the tap is prepared, and again if the dialog closes without a tap. If
    /// no hero fits, the result is null and WaitForTap gives the tutorial up.
    /// </summary>
    private Wait TapHero(Predicate<JobBasedHeroViewModel> isMeant) => Tap(() => HeroSlotContainer.Instance.HeroSelectionGrid.Show(isMeant)?.Get<Control>(), "The hero");

    /// <summary>
    /// Passes over nodes of other kinds until it meets an active skill.
    /// </summary>
    private Wait HighlightFirstSkillInSkillTree() => Tap(
        () => HeroSkillTreePopupScript.Instance.SkillTreeGrid.GetAllBelow<SkillTreeNodeScript>().Find(node => node.Node is ActiveSkillTreeNode)?.Get<Control>(), "The first skill");

    private Wait HighlightFirstSkillSlot() => Tap(() => HeroDetailsScript.Instance.HeroCard.HeroSummarySkillsGrid.Object.GetBelow<SkillBoxScript>()?.Get<Control>(), "The first skill slot");
}
