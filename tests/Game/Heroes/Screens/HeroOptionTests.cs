/*
 * Tests what the options button and the farewell offer for a hero, by tapping through the dialogs
 * as a player would. OpenOption brings up the hero's page if needed and picks an entry, and the
 * tests then compare the hero, the roster and the item counts before and after. Chosen is the hero
 * shown on the page, FirstHero the fixture's own. Much of it concerns the moment at which
 * something is spent, kept or lost, so the order of the Yes, Escape and Apply steps matters.
 */
namespace Vellumbra.Tests.Heroes.Screens;

/// <summary>What else can be done for a hero: looks, talent, background, farewell.</summary>
public class HeroOptionTests : ScreenFixture
{
    private static JobBasedHeroViewModel Chosen => HeroDetailsScript.Instance.Hero!;

    [Fact]
    public void New_looks_cost_an_item_each_and_stay_only_if_the_player_keeps_them()
    {
        // Three items for two rerolls, so exactly 1 has to be left at the end.
        Items.AddItem(ItemHelper.COSMETIC_REROLL_ITEM_ID, 3, notify: false);
        var before = FirstHero.BodyParts;
        OpenOption("Change Appearance");
        Tap("FaceLockToggle");
        Tap("Reroll");
        Tap("Yes");
        // Leaving without Apply asks once more, then the earlier looks return, though the item
        // stays spent.
        Press(Key.Escape);
        Tap("Yes");
        Assert.Equal(before.Hair, FirstHero.BodyParts.Hair);

        OpenOption("Change Appearance");
        Tap("Reroll");
        Tap("Yes");
        Tap("Apply");
        Tap("Yes");
        // The face was locked in the first round and not touched in the second, yet the head is
        // expected to be unchanged, so the lock has to hold across both.
        Assert.Equal((before.Head, 1), (Chosen.BodyParts.Head, Items.GetItemCount(ItemHelper.COSMETIC_REROLL_ITEM_ID)));
        Assert.NotEqual(before.Hair, Chosen.BodyParts.Hair);
        // The roster holds one hero, the very one shown, so no changed copy may be left beside
        // him.
        Assert.Equal([Chosen], Heroes.Heroes);
    }

    [Fact]
    public void Talent_grows_for_its_price_and_ends_with_genius()
    {
        OpenOption("Enlighten");
        Tap("Enlighten");
        Assert.StartsWith("Not enough items.", OkayDialog.Instance.DialogText.Text);
        Press(Key.Enter);

        // Exactly the price of the next talent level, worked out while the hero still has the old
        // one.
        Items.AddItemStacks(GameDefinitions.GetTalentUpgradeCost(FirstHero), notify: true);
        OpenOption("Enlighten");
        Tap("Enlighten");
        Assert.Equal(TalentLevel.Mediocre, FirstHero.TalentLevel);

        // Genius is the highest talent, so the third choice of the menu must be disabled.
        FirstHero.TalentLevel = TalentLevel.Genius;
        Tap("Options");
        Assert.False(MultipleChoiceVerticalDialog.Instance.ButtonGrid.Object.GetAllBelow<Button>()[2].CanUse);
    }

    [Fact]
    public void A_background_comes_from_a_hero_of_the_same_talent()
    {
        // The archer gets the first hero's talent and the mage another, so the list of donors
        // below must hold the archer alone.
        var (donor, other) = (Hire("Archer"), Hire("Mage"));
        (donor.TalentLevel, other.TalentLevel) = (FirstHero.TalentLevel, TalentLevel.Genius);
        Items.AddItem(ItemHelper.BACKGROUND_CHANGE_ITEM_ID, 3, notify: false);
        Tap("HeroesButton");
        // Chosen explicitly, because the page may open on another hero of the roster.
        HeroSlotContainer.Instance.SelectHero(FirstHero);
        OpenOption("Change Background");
        Tap("Choose a Hero");
        Tap(Assert.Single(AssignHeroPopup.Instance.Grid.Object.Children));
        Tap("Choose", HeroDetailsPopup.Instance.Object);
        // Read before the change, to compare the preview with what the hero really becomes.
        var promised = ChangeBackgroundPopup.Instance.AfterHeroInfo.DescriptionLabel!.Text;
        Tap("Change");
        Tap("Yes");
        // The first Yes must not yet cost the donor; he goes with the second, which leaves 2 of 3
        // heroes.
        Assert.Contains(donor, Heroes.Heroes);
        Tap("Yes");
        Assert.Equal((HeroBackground.Vampire, 2), (FirstHero.HeroBackground, Heroes.Heroes.Count));
        Assert.StartsWith($"Background: {FirstHero.HeroBackground}\n", promised);
    }

    [Fact]
    public void A_farewell_shows_first_what_it_brings()
    {
        Hire("Archer").TalentLevel = TalentLevel.Genius;
        Tap("HeroesButton");
        // No hero is chosen first, so the test relies on the page opening on the archer.
        Tap("Retire");
        Assert.Equal("Retire Hero?", LootRewardPopup.Instance.TitleLabel.Text);
        Tap("Retire", LootRewardPopup.Instance.Object);
        Tap("Yes");
        // The hero is gone once it is confirmed, before the reward is collected. After Collect the
        // page has to move on to a hero who is still there.
        Assert.Equal([FirstHero], Heroes.Heroes);
        Tap("Collect");
        Assert.Same(FirstHero, Chosen);
    }

    /// <summary>He can still go back to it, and have most of the books returned.</summary>
    [Fact]
    public void A_farewell_tells_of_what_an_earlier_job_has_taken()
    {
        var leaver = Hire("Archer");
        // The point is spent while Archer is the active job, so after the change it belongs to an
        // earlier one. The other way round, it would count for the job he has now.
        leaver.ActiveJob.MasteryTreeNodeLevelsByMasteryLevel[0][0] = 1;
        leaver.ChangeJob(FindJob("Mage"));
        Tap("HeroesButton");
        Tap("Retire");
        Assert.EndsWith(", except for earlier jobs", LootRewardPopup.Instance.InfoLabel.Text);
        Tap("Retire", LootRewardPopup.Instance.Object);
        Assert.StartsWith("WARNING: ", YesNoDialog.Instance.QuestionText.Text);
    }

    /// <summary>Whoever only looks must find the hero, the player's statistics and the next draw as they were.</summary>
    [Fact]
    public void Looking_changes_nothing()
    {
        Tap("HeroesButton");
        // Taken with the page already open, so that opening it is not part of the comparison.
        var before = State();
        Tap("GalleryButton");
        Tap("Stats", HeroListPopupScript.Instance.HeroGrid.Show<JobViewModel>(job => !HeroFactory.Instance.IsReleased(job.Id))!);
        Tap("Skill Tree");
        // Three popups lie on top of each other here, the skill tree, the job's page and the
        // gallery, and one Escape closes one of them.
        Press(Key.Escape);
        Press(Key.Escape);
        Press(Key.Escape);
        Tap("Promote");
        Press(Key.Escape);
        Tap("Stats");
        Press(Key.Escape);
        OpenOption("Change Background");
        Press(Key.Escape);
        OpenOption("Change Appearance");
        Press(Key.Escape);

        Assert.Equal(before, State());

        // The state of the random generator is included, because a preview that draws a number
        // would change the next real draw even if the hero stayed the same.
        static string State() => ModelJson.Write(FirstHero.GetModel()) + Chance.Game.State + string.Join(' ', GameStats.AllTimeStatistics);
    }

    private void OpenOption(string name)
    {
        // The button is pressed just when the page is closed, so a hero chosen earlier stays
        // chosen.
        if (!HeroDetailsScript.Instance.IsOpen)
        {
            Tap("HeroesButton");
        }

        Tap("Options");
        Tap(name);
    }
}
