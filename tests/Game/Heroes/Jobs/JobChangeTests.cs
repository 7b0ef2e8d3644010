/*
 * Covers the jobs popup and the details panel: what a job requires and costs, what it promises,
 * and what a hero keeps when he changes. Some tests go through the buttons; others open the popup
 * or panel directly and set jobs with Take, which goes round price and requirements. Results are
 * read from the hero, from the formation that would fight, and from the dialogs.
 */
namespace Vellumbra.Tests.Heroes.Jobs;

/// <summary>How a hero comes to another job.</summary>
public class JobChangeTests : ScreenFixture
{
    private static double Tokens => Items.GetItemCount(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID);

    /// <summary>The next battle's hero has the new job, also after a restart, and finds its old one as it was.</summary>
    [Fact]
    public void A_swordsman_becomes_a_villager_and_a_swordsman_again()
    {
        // Level 3 marks the old job, so that the end of the test can tell it was kept and not
        // begun anew.
        FirstHero.ActiveJob.JobLevel = 3;
        Tap("HeroesButton");
        Tap("Job");
        Choose("Villager");
        Tap("Unlock Job");
        Assert.Equal($"Change {FirstHero.Name}'s job from Swordsman to Villager?", YesNoDialog.Instance.QuestionText.Text);
        Tap("Yes");
        // The first round looks before a restart, the second after it. The last Restart leaves a
        // fresh main screen for the way back.
        for (var start = 0; start < 2; start++)
        {
            FormationManager.Instance.ActivateFormation(FormationKey.PVE_1);
            Assert.Equal(("Villager", 1), (FormationManager.Instance.GetActiveFormationHeroes(true)[4].ActiveJob.Job.Name, FirstHero.ActiveJob.JobLevel));
            Restart();
        }

        Tap("HeroesButton");
        Tap("Job");
        Choose("Swordsman");
        // The button has another caption this time, because the hero already holds this job.
        Tap("Change Job");
        Tap("Yes");
        Assert.Equal(("Swordsman", 3), (FirstHero.ActiveJob.Job.Name, FirstHero.ActiveJob.JobLevel));
        Assert.Equal("Swordsman", HeroDetailsScript.Instance.HeroCard.HeroInfo.JobLabel!.Text);
    }

    [Fact]
    public void The_ways_of_the_job_beneath_the_pointer_shine()
    {
        JobsPopupScript.Instance.Show(FirstHero);
        Game.Run(1);
        var lines = JobsPopupScript.Instance.LineContainer.Object.GetAllBelow<Line>();
        Assert.DoesNotContain(lines, line => line.Alpha == 1);
        // The tile is taken from a line, so at least one line must shine.
        var tile = lines[0].From!;
        Game.Input.PointerMove(tile.Object.Position);
        Game.Run(0.1);
        // Works both ways: lines that touch the tile have full alpha, and the others must not.
        Assert.All(lines, line => Assert.Equal(line.From == tile || line.To == tile, line.Alpha == 1));
    }

    /// <summary>A host may teach more jobs than there are tiles in a row.</summary>
    [Fact]
    public void Every_job_has_its_place()
    {
        // A clone with an id of its own adds one job to the first tier without touching the
        // shipped definition.
        var more = DeepCloneHelper.DeepClone(HeroFactory.Instance.JobDefinitions.First(job => job.StarRating == 1));
        more.Id = 99;
        HeroFactory.Instance.SetJobDefinitions([.. HeroFactory.Instance.JobDefinitions, more]);
        FirstHero.ChangeJob(FindJob("Villager"));
        JobsPopupScript.Instance.Show(FirstHero);
        var tiles = JobsPopupScript.Instance.Tiers.Object.GetAllBelow<JobIconScript>().ConvertAll(tile => tile.Get<Widget>()!);
        // No tile may cover the position of another, or a tap there would reach the wrong job.
        Assert.All(tiles, tile => Assert.DoesNotContain(tiles, other => other != tile && other.Contains(tile.Object.Position)));
        Assert.True(JobsPopupScript.Instance.JobsScrollView.HasMore());
    }

    [Fact]
    public void A_high_job_takes_tokens_once()
    {
        // Both jobs are needed before the popup lets Lancer be chosen. Guard is taken last and so
        // is the active job.
        Take("Woodcutter", 5);
        Take("Guard", 5);
        // The stock is emptied first so that exactly three tokens remain, one less than the price
        // of four.
        Items.RemoveItem(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID, Tokens, notify: false);
        Items.AddItem(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID, 3, notify: false);
        JobsPopupScript.Instance.Show(FirstHero);
        Unlock();
        Assert.Equal("Sorry, you do not have enough Job Change Tokens.", OkayDialog.Instance.DialogText.Text);
        Press(Key.Enter);

        Items.AddItem(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID, 1, notify: false);
        Unlock();
        // The tokens vanish while the question is open. The price must be checked again on yes, so
        // the hero stays a Guard and is told why.
        Items.RemoveItem(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID, 4, notify: false);
        Tap("Yes");
        Assert.Equal(("Guard", true), (FirstHero.ActiveJob.Job.Name, OkayDialog.Instance.IsOpen));
        Press(Key.Enter);

        Items.AddItem(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID, 4, notify: false);
        Unlock();
        Tap("Yes");
        Assert.Equal(("Lancer", 0), (FirstHero.ActiveJob.Job.Name, Tokens));
        Take("Guard", 5);
        // A job once unlocked costs nothing on return, even after the hero has left it for
        // another.
        Assert.Equal(0, JobsPopupScript.GetTokenCost(FirstHero, FindJob("Lancer")));

        void Unlock()
        {
            Choose("Lancer");
            Tap("Unlock Job");
        }
    }

    /// <summary>Jobs are given with the hero's level in them.</summary>
    [Theory]
    [InlineData("Mage", "", false)]
    [InlineData("Mage", "Villager 2", false)]
    [InlineData("Mage", "Villager 3", true)]
    [InlineData("Sunguard", "Guard 6, Cleric 6", false)]
    [InlineData("Sunguard", "Guard 6, Cleric 6, Sealed Letter", true)]
    [InlineData("Shinigami", "Rogue 5", false)]
    [InlineData("Shinigami", "Rogue 5, Shinigami 1", true)]
    public void A_job_waits_until_the_hero_has_what_it_requires(string job, string held, bool isOpen)
    {
        // An empty text gives no entries, so the hero is tested as he begins.
        foreach (var one in held.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            if (one == "Sealed Letter")
            {
                // The item's id comes from the job itself, so this entry works only for jobs that
                // name an unlock item.
                Items.AddItem(FindJob(job).JobUnlockItemId!.Value, 1, notify: false);
            }
            else
            {
                // The last character is the level and the two last are cut from the name:
                // "Villager 3" gives Villager and 3. Levels must have one digit.
                Take(one[..^2], one[^1] - '0');
            }
        }

        Assert.Equal(isOpen, JobDetailsPanelScript.Instance.Show(FirstHero, FindJob(job), _ => { }).ChangeJobButton.CanUse);
    }

    /// <summary>An orb that strengthens the whole party belongs to the job that holds it.</summary>
    [Fact]
    public void A_new_job_is_as_strong_in_battle_as_it_was_promised()
    {
        Items.AddItem(Items.ItemIndex.Values.OfType<PartyStatMultiplierOrb>().MaxBy(orb => orb.StatMultipliers.GetValueOrDefault(StatType.Health))!.Id, 1, notify: false);
        // The slot holds the id of the owned item, not of its definition, so this must directly
        // follow AddItem, which puts the orb last in the list.
        FirstHero.ActiveJob.MasteryOrbs[0] = Items.PlayerItems[^1].Id;
        // A second fighter is needed, because the orb's effect on the whole party must show on him
        // as well.
        Heroes.GetFormation(FormationKey.PVE_1).HeroIdByPosition[0] = Hire("Archer").Id;
        Heroes.RefreshParty();
        JobsPopupScript.Instance.Show(FirstHero);
        Choose("Villager");
        // The promise is read before the change, since afterwards the panel would compare with the
        // new job.
        var promised = JobDetailsPanelScript.Instance.StatsGrid.Object.Children[0].Get<StatBoxScript>()!.NumberLabel.Text;
        Tap("Unlock Job");
        Tap("Yes");

        FormationManager.Instance.ActivateFormation(FormationKey.PVE_1);
        // Sorted by id, so that the first is the hero who changed and the list lines up with
        // Heroes.Heroes.
        var fighters = FormationManager.Instance.GetFormationHeroes("me").Values.OrderBy(hero => hero.Id).ToList();
        // The label shows the new power and then a bracket; only the part before it is compared.
        Assert.StartsWith($"{UiUtils.AbbreviateNumber(fighters[0].PowerRating)}[", promised);
        Assert.Equal(fighters.Select(hero => hero.PowerRating), Heroes.Heroes.Select(hero => hero.PowerRating));
    }

    [Fact]
    public void Looking_at_jobs_leaves_no_trace()
    {
        FirstHero.ActiveJob.JobLevel = 4;
        var before = Trace();
        foreach (var job in HeroFactory.Instance.JobDefinitionVMs)
        {
            JobDetailsPanelScript.Instance.Show(FirstHero, job, _ => { });
            Game.Step();
        }

        Assert.Equal(before, Trace());

        // The random state is included, so a preview that draws even one number is noticed.
        static (string, string, ulong) Trace() => (ModelJson.Write(FirstHero.GetModel()), ModelJson.Write(Player), Chance.Game.State);
    }

    private static void Take(string job, int level)
    {
        FirstHero.ChangeJob(FindJob(job));
        // The level belongs to the active job, so it can only be set after the change.
        FirstHero.ActiveJob.JobLevel = level;
    }

    private void Choose(string job) => Tap(JobsPopupScript.Instance.Object.GetAllBelow<JobIconScript>().Single(tile => tile.Job!.Name == job).Object);
}
