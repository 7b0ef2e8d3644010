using Vellumbra.Drawing;
using Vellumbra.Text;

namespace Vellumbra.Heroes.Jobs;

/// <summary>All jobs, a row for each tier, with lines to those that they require. Here a hero changes its job.</summary>
public sealed class JobsPopupScript : Popup<JobsPopupScript>
{
    /// <summary>From this tier on, a job that is new to the hero takes as many tokens as its tier.</summary>
    private const int FirstPaidTier = 3;

    /// <summary>From left to right in each tier, so that few lines cross.</summary>
    private static readonly int[] Order = [25, 1, 6, 3, 2, 4, 5, 7, 8, 28, 29, 30];

    private JobBasedHeroViewModel? hero;

    /// <summary>The hero in its present job.</summary>
    public HeroInfoPanelScript HeroInfo { get; set; }

    public Label NameLabel { get; set; }

    public ItemNeedScript TokenItemDisplay { get; set; }

    public ScrollView JobsScrollView { get; set; }

    public Table Tiers { get; set; }

    public TreeLines LineContainer { get; set; }

    public Grid T1JobsGrid { get; set; }

    public Grid T2JobsGrid { get; set; }

    public Grid T3JobsGrid { get; set; }

    public Grid T4JobsGrid { get; set; }

    public Grid T5JobsGrid { get; set; }

    public Template JobIconPrefab { get; set; }

    public Particles LevelUpEffect { get; set; }

    /// <summary>The tokens for which the hero may take up the job; none for one that it has had.</summary>
    public static int GetTokenCost(JobBasedHeroViewModel hero, JobViewModel job) =>
        job.StarRating >= FirstPaidTier && hero.GetJobLevel(job.Id) == 0 ? job.StarRating : 0;

    public JobsPopupScript Show(JobBasedHeroViewModel hero)
    {
        this.hero = hero;
        Rebuild();
        Open();
        JobsScrollView.CentreOn(Tiers.Object.GetAllBelow<JobIconScript>().First(tile => tile.Job!.Id == hero.ActiveJob.Job.Id).Object);
        return this;
    }

    protected override void Rebuild()
    {
        NameLabel.Text = Markup.Literal(hero!.Name);
        HeroInfo.SetHero(hero, showEquipment: true, skipProgress: true);
        TokenItemDisplay.Set(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID);
        var tiles = new Dictionary<int, Widget>();
        foreach (var (i, grid) in new[] { T1JobsGrid, T2JobsGrid, T3JobsGrid, T4JobsGrid, T5JobsGrid }.Index())
        {
            var jobs = HeroFactory.Instance.JobDefinitionVMs.Where(job => job.StarRating == i + 1).OrderBy(job => Array.IndexOf(Order, job.Id));
            grid.Fill(jobs, JobIconPrefab, (JobIconScript tile, JobViewModel job) =>
            {
                tile.Set(job, ShowJobDetails, hero.GetJobLevel(job.Id));
                tile.SetHighlighted(job == hero.ActiveJob.Job);
                tiles[job.Id] = tile.Get<Widget>()!;
            });
        }

        Tiers.Reposition();
        LineContainer.Join(tiles, id => HeroFactory.Instance.GetJob(id).JobUnlockRequirements?.Keys, id => hero.GetJobLevel(id) > 0);
    }

    private void ShowJobDetails(JobViewModel job) => JobDetailsPanelScript.Instance.Show(hero!, job, ChangeJob);

    private void ChangeJob(JobViewModel job)
    {
        if (ItemManager.Instance.HasItemStack(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID, GetTokenCost(hero!, job)))
        {
            var unusable = hero!.GetUnusableEquipment(job).Select(item => ItemHelper.GetItemBase(item)!.Name).ToList();
            var loss = unusable.Count > 0 ? $"\n\nWhat the new job can't use goes back into the bag: {string.Join(", ", unusable)}." : "";
            YesNoDialog.Instance.Show($"Change {hero.Name}'s job from {hero.ActiveJob.Job.Name} to {job.Name}?{loss}", () => ConfirmJobChange(job));
        }
        else
        {
            RefuseWithoutTokens();
        }
    }

    private void ConfirmJobChange(JobViewModel job)
    {
        // The tokens may be gone by now.
        if (GetTokenCost(hero!, job) is > 0 and var cost && !ItemManager.Instance.TrySpend(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID, cost))
        {
            RefuseWithoutTokens();
            return;
        }

        hero!.ChangeJob(job);
        HeroManager.Instance.RefreshParty();
        HeroDetailsScript.Instance.ShowHeroDetailsPanel();
        Rebuild();
        LevelUpEffect.Play();
        UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.PromoteClips);
        TransientNotifcationPopup.Instance.Show($"{hero.Name} has a new job: {job.Name}!");
    }

    private static void RefuseWithoutTokens() => OkayDialog.Instance.Show("Sorry, you do not have enough Job Change Tokens.");
}
