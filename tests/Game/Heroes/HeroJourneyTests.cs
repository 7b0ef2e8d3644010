/*
 * Plays one long run through the hero screens: recruit, change a job, pass the level cap, learn a
 * skill, then restart and fight. Each helper starts on the screen the one before it left open, so
 * their order can't be changed freely. Gold and items are given at the start, and the rest is done
 * by taps and keys.
 */
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.Heroes;

/// <summary>A new player's first weeks with his heroes, by the buttons alone.</summary>
public class HeroJourneyTests : StageFixture
{
    private static HeroDetailsScript Page => HeroDetailsScript.Instance;

    [Fact]
    public void Two_heroes_grow_and_learn_and_fight_as_they_were_taught_also_after_a_restart()
    {
        Player.CaptainLevel = 4;
        CurrencyManager.Instance.AddGold(1e12);
        Items.AddItem(ItemHelper.RECRUIT_REFRESH_ITEM_ID, 10, notify: false);
        Items.AddItem(ItemHelper.SCROLL_ITEM_ID, 1, notify: false);
        Tap("HeroesButton");
        Recruit();
        TakeUpAnotherJob(Choose(1));
        GrowBeyondTheCap(Choose(0));
        // This works on the hero still shown on the page, number 0, whose skill is looked for in
        // the battle below.
        LearnTheFirstSkill();

        Tap("Formation");
        var places = FormationPopupScript.Instance.FormationScript.Formation.HeroIdByPosition;
        Assert.Equal([0, 1], places.Values.Order());
        Tap("CloseButton", FormationPopupScript.Instance.Object);

        var before = State();
        Restart();
        Assert.Equal(before, State());

        Load(new() { CurrentWorldDefinitionId = 0 });
        Enter(0);
        Begin(0, new(0, 0));
        RunUntil(() => Heroes.HeroMap.Count == 2, 5);
        // Hero 0 must bring exactly the one skill he was taught.
        var skill = Assert.Single(Heroes.HeroMap.Keys.Single(hero => hero.Id == 0).Skills);
        // A cooldown above nine tenths of its full length means the skill has just been cast.
        RunUntil(() => skill.CooldownRemaining > 0.9 * skill.BaseCoolDown, 60);

        // One line of text for each hero, so a failed comparison shows at once what the restart
        // changed.
        string State() => string.Join('\n', Heroes.Heroes.Select(hero => $"{hero.Level} {hero.ReincarnationCount} {hero.ActiveJob.Job.Name} {hero.PowerRating} {string.Join(',', hero.ActiveJob.AssignedSkillIds)}"));
    }

    private void Recruit()
    {
        Tap("Recruit");
        Tap("Send", RecruitHeroPopupScript.Instance.RefreshItemBox.Object);
        Game.Run(2);
        Tap("Hire");
        Press(Key.Escape);
        Assert.Equal(2, Heroes.Heroes.Count);
    }

    private JobBasedHeroViewModel Choose(int id)
    {
        Tap(HeroSlotContainer.Instance.HeroSelectionGrid.Show<JobBasedHeroViewModel>(hero => hero.Id == id)!);
        // The hero is read from the page, so later checks look at the one the taps really change.
        return Page.Hero!;
    }

    /// <summary>Jobs of the first tier are open to everybody.</summary>
    private void TakeUpAnotherJob(JobBasedHeroViewModel hero)
    {
        Tap("Job");
        var job = JobsPopupScript.Instance.Object.GetAllBelow<JobIconScript>().First(tile => tile.Job!.StarRating == 1 && tile.Job != hero.ActiveJob.Job);
        Tap(job.Object);
        Tap("Unlock Job");
        Tap("Yes");
        Press(Key.Escape);
        // The old job is kept beside the new one, hence two.
        Assert.Equal((job.Job, 2), (hero.ActiveJob.Job, hero.Jobs.Count));
    }

    private void GrowBeyondTheCap(JobBasedHeroViewModel hero)
    {
        // Level 50 is the cap. The check for 51 after a single further level also proves that the
        // steps of ten stop at exactly 50.
        while (hero.Level < 50)
        {
            Tap("LevelUpButton10");
        }

        Tap("Break Through");
        Tap("Yes");
        Tap("Level Up");
        Assert.Equal((51, 1), (hero.Level, hero.ReincarnationCount));
    }

    private void LearnTheFirstSkill()
    {
        Tap("Class");
        Tap("Skills");
        Tap(HeroSkillTreePopupScript.Instance.SkillTreeGrid.Children[0]);
        Tap("Level Up");
        Press(Key.Escape);
        Press(Key.Escape);
        // Learning comes first, in the tree; the skill is then put into the hero's first slot from
        // his card.
        Tap(Page.HeroCard.HeroSummarySkillsGrid.Object.Children[0]);
        Tap("Apply");
    }
}
