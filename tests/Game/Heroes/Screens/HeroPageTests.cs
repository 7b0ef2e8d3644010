/*
 * Tests the heroes' page by its own buttons: levels and breakthroughs, promotion, skills, the
 * helmet, the sorted roster and renaming. The tests give the player exact amounts of gold or
 * items, tap, and compare the hero with what the page shows. Changes made directly to the model
 * need a moment of game time or a notification before the page follows. Two tests share a pattern
 * in which a requirement is refused, then met, then refused for the next reason.
 */
using Vellumbra.Figures;
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.Heroes.Screens;

/// <summary>The heroes' page, by its buttons.</summary>
public class HeroPageTests : LevelFixture
{
    private static HeroDetailsScript Page => HeroDetailsScript.Instance;

    [Fact]
    public void Gold_becomes_levels_up_to_the_cap_and_scrolls_break_it()
    {
        // Pays for exactly three levels. After the first, the price of the remaining two is left,
        // and the second button offers just those two.
        Gold = Price(1, 3);
        Tap("HeroesButton");
        Tap("Level Up");
        Assert.Equal((2, Price(2, 2)), (FirstHero.Level, Gold));
        Tap("Level Up x2");
        Assert.Equal((4, 0), (FirstHero.Level, Gold));
        Assert.Equal("4", Page.Object.Find("CharacterLevelLabel")!.Get<Label>()!.Text);
        // With no gold left, the single button is disabled and the one for several levels is
        // hidden.
        Assert.Equal((false, false), (Page.CharLevelUpButton.CanUse, Page.LevelUpButton10.Object.IsActive));

        // 4 + 45 = 49, one below the cap of 50, where the level button turns into the one for
        // breaking through.
        FirstHero.AddLevels(45);
        Gold = 1e12;
        // Time for the page to notice the new gold before the button is tapped.
        Game.Run(1);
        Tap("Level Up");
        Assert.Equal(50, FirstHero.Level);
        Tap("Break Through");
        Assert.Equal("Insufficient Scrolls. Scrolls can be purchased for Gems in the Store.", YesNoDialog.Instance.QuestionText.Text);
        Tap("Close");

        // Exactly the cost, so none may be left after the breakthrough.
        Items.AddItem(ItemHelper.SCROLL_ITEM_ID, GameDefinitions.GetReincarnationCost(FirstHero));
        Tap("Breakthrough");
        Tap("Break Through");
        Tap("Yes");
        Assert.True(Page.ReincarnationPanel.Object.IsActive);
        Tap("Hero");
        Tap("Level Up");
        // Level 51 proves that the cap is gone.
        Assert.Equal((51, 1, 0), (FirstHero.Level, FirstHero.ReincarnationCount, Items.GetItemCount(ItemHelper.SCROLL_ITEM_ID)));
    }

    [Fact]
    public void What_a_level_has_brought_shows_for_five_seconds()
    {
        // Pays for two levels, one for each part of the test.
        Gold = Price(1, 2);
        Tap("HeroesButton");
        var health = FirstHero.Health;
        Tap("Level Up");
        Assert.Equal((true, UiUtils.AbbreviateNumber(FirstHero.Health - health)), (Page.HealthGain.Object.IsActive, Page.HealthGain.NumberLabel.Text));
        // Just beyond the five seconds.
        Game.Run(5.1);
        Assert.False(Page.HealthGain.Object.IsActive);

        Tap("Level Up");
        // Closing and opening again takes less than five seconds, so the gain must be cleared by
        // this and not by the clock.
        Tap("HeroesButton");
        Tap("HeroesButton");
        Assert.False(Page.HealthGain.Object.IsActive);
    }

    [Fact]
    public void A_hidden_helmet_is_hidden_on_every_tab()
    {
        Wear(FirstHero, EquipmentSlot.Head, 1);
        Tap("HeroesButton");
        Assert.NotNull(Helmet());
        Tap("Equipment");
        Tap("Helmet");
        Tap("Hero");
        Assert.Null(Helmet());

        // Looks up the figure anew at each call and gives null when no helmet is drawn on it.
        static Picture? Helmet() => Page.HeroCard.Object.GetBelow<Figure>()!.WornIn("Helmet");
    }

    [Fact]
    public void One_figure_stands_there_however_often_the_page_opens()
    {
        Tap("HeroesButton");
        Tap("HeroesButton");
        Tap("HeroesButton");
        // A page that built another figure on opening would hold more than one by now.
        Assert.Single(Page.HeroCard.Object.GetAllBelow<Figure>(true));
    }

    /// <summary>Each time one thing more is there, and the next is missed. Only the last press takes something.</summary>
    [Fact]
    public void A_promotion_asks_for_certificates_breakthroughs_and_skill_points()
    {
        Tap("HeroesButton");
        Tap("Promote");
        Assert.Equal("Insufficient Certificates. Certificates can be purchased for Gems in the Store.", Refusal());
        // The exact price, added once. That 0 are left at the end shows that the refused attempts
        // took none.
        Items.AddItem(ItemHelper.CERTIFICATE_ITEM_ID, ItemHelper.GetPromotionCost(1));
        Assert.StartsWith("Breakthrough requirement not met", Refusal());
        FirstHero.ReincarnationCount = 1;
        Assert.StartsWith("Skill point allocation requirement not met", Refusal());
        // Ten points in the first node of the first mastery level meet the last requirement.
        FirstHero.ActiveJob.MasteryTreeNodeLevelsByMasteryLevel[0][0] = 10;
        Assert.Null(Refusal());
        Assert.Equal((2, 0, false), (FirstHero.ActiveJob.JobLevel, Items.GetItemCount(ItemHelper.CERTIFICATE_ITEM_ID), PromoteHeroPopupScript.Instance.IsOpen));

        string? Refusal()
        {
            Tap("HeroDoPromotionButton");
            Tap("Yes");
            // A refusal can come in either dialog, so both are tried; null means that neither is
            // open. The text has to be read before Escape closes the dialog.
            var text = YesNoDialog.Instance.IsOpen ? YesNoDialog.Instance.QuestionText.Text : OkayDialog.Instance.IsOpen ? OkayDialog.Instance.DialogText.Text : null;
            Press(Key.Escape);
            return text;
        }
    }

    /// <summary>The hero still knows it after a restart, and casts it.</summary>
    [Fact]
    public void A_learnt_skill_goes_into_a_slot_and_into_battle()
    {
        Tap("HeroesButton");
        Tap("Class");
        Tap("Skills");
        Tap(HeroSkillTreePopupScript.Instance.SkillTreeGrid.Children[0]);
        Tap("Level Up");
        Press(Key.Escape);
        Press(Key.Escape);
        var slots = Page.HeroCard.HeroSummarySkillsGrid.Object.Children;
        // A hero of rank 1 has just the first slot, so the second must refuse.
        Tap(slots[1]);
        Assert.Equal("Skill slot locked. Unlocks at Promotion Rank 2.", OkayDialog.Instance.DialogText.Text);
        Press(Key.Enter);
        Tap(slots[0]);
        Tap("Apply");

        Restart();
        Load(new() { CurrentWorldDefinitionId = 0 });
        Stages.ResumeQuorrelStruggle();
        RunUntil(() => Heroes.HeroMap.Count > 0, 5);
        // Exactly one skill in battle, as one slot was filled.
        var skill = Assert.Single(Heroes.HeroMap.Keys.Single().Skills);
        Assert.Equal("Power Strike", skill.Name);
        // Waits first until the skill is ready, then until its cooldown runs again, which happens
        // when it has been cast.
        RunUntil(() => skill.CooldownRemaining <= 0, 60);
        RunUntil(() => skill.CooldownRemaining > 0, 60);

        Tap("HeroesButton");
        // Fetched again, because the slots found earlier belong to the page from before the
        // restart.
        Tap(Page.HeroCard.HeroSummarySkillsGrid.Object.Children[0]);
        Tap("Clear Slot");
        // -1 stands for an empty slot.
        Assert.Equal([-1, -1, -1], FirstHero.ActiveJob.AssignedSkillIds);
    }

    /// <summary>Skill 3 has replaced skill 0 and excludes skill 4; a skill that the tree no longer has leaves its slot empty.</summary>
    [Fact]
    public void A_slot_offers_only_skills_that_fit_beside_the_others()
    {
        var job = FirstHero.ActiveJob;
        // Of these learnt skills, 3 is already in the first slot, 0 is replaced by it and 4
        // excluded, which leaves 5 alone. With one candidate there is nothing to page through, so
        // the next button is disabled.
        foreach (var node in new[] { 0, 3, 4, 5 })
        {
            job.SkillTreeNodeLevels[node] = 1;
        }

        (job.JobLevel, job.AssignedSkillIds[0], job.AssignedSkillIds[1]) = (2, 3, 777);
        Tap("HeroesButton");
        Tap(Page.HeroCard.HeroSummarySkillsGrid.Object.Children[1]);
        Assert.False(HeroSpellSelectPopup.Instance.NextButton.CanUse);
        Tap("Apply");
        Assert.Equal([3, 5, -1], job.AssignedSkillIds);
    }

    [Fact]
    public void The_roster_is_sorted_and_keeps_the_chosen_hero()
    {
        var (archer, mage) = (Hire("Archer"), Hire("Mage"));
        archer.AddLevels(9);
        mage.TalentLevel = TalentLevel.Genius;
        // Sorting by power uses the rating, which has to take in the new levels and talent first.
        Heroes.Heroes.ForEach(hero => hero.Refresh());
        Tap("HeroesButton");
        Assert.Same(mage, Page.Hero);
        // The button names the order now in force. By power the archer of level 10 leads; the
        // first press goes on to talent, where the genius leads.
        Assert.Equal(archer, Tiles().First().Hero);

        Tap("SORT: Power");
        Assert.Equal(mage, Tiles().First().Hero);
        Tap("SORT: Talent");
        Tap("SORT: Level");
        Assert.Equal(["Archer", "Mage", "Swordsman"], Tiles().Select(tile => tile.Hero!.ActiveJob.Job.Name));

        Tap(Tiles().Single(tile => tile.Hero == archer).Object);
        Tap("Retire");
        Press(Key.Escape);
        // The archer's object is replaced by a copy with the same id. The page must find its hero
        // again by id and not hold on to the old object.
        Heroes.ReplaceHeroViewModel(Heroes.CloneHero(archer));
        Heroes.Heroes.Remove(mage);
        // The mage was taken straight out of the list, so the page has to be told.
        Heroes.NotifyHeroesChanged();
        Game.Step();
        Assert.Equal((archer.Id, false), (Page.Hero!.Id, Page.Hero == archer));
        Assert.Equal("Heroes\n(2/30)", HeroSlotContainer.Instance.TitleLabel.Text);

        static IEnumerable<HeroSmallIconScript> Tiles() => HeroSlotContainer.Instance.HeroSelectionGrid.Object.Children.Select(tile => tile.Get<HeroSmallIconScript>()!);
    }

    [Theory]
    [InlineData("Ko", "Must be at least 3 characters.")]
    [InlineData("Aldobrandino", "Name cannot exceed 10 characters.")]
    [InlineData("Zoë", null)]
    public void A_hero_is_renamed_with_letters_of_any_language(string name, string? problem)
    {
        Tap("HeroesButton");
        Tap("Options");
        Tap("Rename");
        Tap("Yes");
        InputDialogScript.Instance.InputBox.Value = name;
        Tap("Accept");
        Assert.Equal(problem, OkayDialog.Instance.IsOpen ? OkayDialog.Instance.DialogText.Text : null);
        // A refused name must leave the hero's name as it was.
        Assert.Equal(problem == null, FirstHero.Name == name);
    }

    /// <summary>
    /// What it costs to go up the given number of levels from the given level.
    /// </summary>
    private static double Price(int level, int levels) => GameDefinitions.GetHeroMultiLevelUpCost(level, levels, 0);
}
