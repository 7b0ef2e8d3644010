/*
 * Lets the player look at a job before the hero takes it, and passes the decision on to the
 * caller. Show stores the hero, the job and the callback, and Rebuild then fills the panel from
 * them: unlocks, requirements, the change in stats and the state of the button. The job is changed
 * here only on a deep copy, whose figures are set against those of the real hero. The real change
 * is left to the callback that Proceed invokes.
 */
namespace Vellumbra.Heroes.Jobs;

/// <summary>One job for one hero: what it grants, what it asks for, and what the hero would be in it.</summary>
public sealed class JobDetailsPanelScript : Popup<JobDetailsPanelScript>
{
    /// <summary>The level at which a skill or bonus comes does not dim it here.</summary>
    private const int AnyLevel = 100;

    /// <summary>
    /// Null until Show sets it together with the job and the callback; the methods below rely on
    /// that.
    /// </summary>
    private JobBasedHeroViewModel? hero;
    private JobViewModel? job;
    private Action<JobViewModel>? proceed;

    public JobIconScript JobIcon { get; set; }

    /// <summary>The hero as it would be in the job.</summary>
    public HeroInfoPanelScript HeroInfo { get; set; }

    public Grid SkillsGrid { get; set; }

    public Template SkillBoxPrefab { get; set; }

    public Grid StatsGrid { get; set; }

    public Template StatBoxPrefab { get; set; }

    public Grid RequiredJobsGrid { get; set; }

    public Template JobIconPrefab { get; set; }

    public Grid RequiredItemsGrid { get; set; }

    public Template NeedPrefab { get; set; }

    /// <summary>What else a job waits for, or that it asks for nothing.</summary>
    public Label RequirementLabel { get; set; }

    public ScrollView UnlocksScrollView { get; set; }

    public Grid UnlocksGrid { get; set; }

    public Template UnlockPrefab { get; set; }

    public Button ChangeJobButton { get; set; }

    public Label ChangeJobButtonLabel { get; set; }

    /// <summary>
    /// Level 0 means that the hero has never had the job. Only then do the job requirements, the
    /// release and the key item count.
    /// </summary>
    private bool IsNew => hero!.GetJobLevel(job!.Id) == 0;

    /// <param name="onProceed">Changes the job.</param>
    public JobDetailsPanelScript Show(JobBasedHeroViewModel hero, JobViewModel job, Action<JobViewModel> onProceed)
    {
        (this.hero, this.job, proceed) = (hero, job, onProceed);
        Rebuild();
        Open();
        // The view may still be scrolled from the job shown before.
        UnlocksScrollView.ResetPosition();
        return this;
    }

    public void Proceed()
    {
        // Closes first, so the callback can open something of its own afterwards.
        Close();
        proceed?.Invoke(job!);
    }

    protected override void Rebuild()
    {
        JobIcon.Set(job!);
        ShowUnlocks();
        ShowRequirements();
        ShowChange();
        ChangeJobButtonLabel.Text = IsNew ? "Unlock Job" : "Change Job";
        // A job that the hero has had can be taken again without further checks. A new one needs
        // each required level, which an empty list meets, and has to be released. Items play no
        // part in this test.
        ChangeJobButton.CanUse = !IsNew || ((job!.JobUnlockRequirements ?? []).All(IsMet) && HeroFactory.Instance.IsReleased(job.Id));
    }

    /// <summary>
    /// The key is a job's id and the value the lowest level that will do: for 3, level 3 passes and
    /// level 2 does not.
    /// </summary>
    private bool IsMet(KeyValuePair<int, int> required) => hero!.GetJobLevel(required.Key) >= required.Value;

    private void ShowUnlocks()
    {
        // Active skills appear in both grids, other unlocks only in UnlocksGrid.
        var unlocks = job!.JobSkills ?? [];
        SkillsGrid.Fill(unlocks.Where(unlock => unlock.Value is ActiveSkillModelBase), SkillBoxPrefab, (SkillBoxScript box, KeyValuePair<int, IJobUnlock> unlock) => ShowUnlock(box, unlock));
        UnlocksGrid.Fill(unlocks, UnlockPrefab, (SkillBoxScript box, KeyValuePair<int, IJobUnlock> unlock) => ShowUnlock(box, unlock));
    }

    private void ShowUnlock(SkillBoxScript box, KeyValuePair<int, IJobUnlock> unlock)
    {
        switch (unlock.Value)
        {
            case ActiveSkillModelBase skill:
                // The box takes a runtime skill, so one is built from the definition just to be
                // displayed.
                box.Set(UnitFactory.Build(skill), unlock.Key, AnyLevel, hero!);
                break;
            case StatJobUnlock stat:
                box.Set(stat, unlock.Key, PrefabFactory.Instance.GetSkillIconSprite(UiUtils.GetStatIconName(stat.StatType)), AnyLevel);
                break;
            case UnitJobUnlock unit:
                box.Set(unit, unlock.Key, PrefabFactory.Instance.GetSkillIconSprite("HoomanSword"), AnyLevel, UnitFactory.Instance.GetCreepModel(unit.CreepDefinitionId)!);
                break;
        }
    }

    private void ShowRequirements()
    {
        var jobs = job!.JobUnlockRequirements ?? [];
        var tokens = JobsPopupScript.GetTokenCost(hero!, job);
        List<(int Id, int Count)> items = tokens > 0 ? [(ItemHelper.JOB_CHANGE_TOKEN_ITEM_ID, tokens)] : [];
        // Tokens can be asked for any job, the key item only for a new one. With a cost of 2
        // tokens and a key item, a new job lists both, and one that the hero has had lists just
        // the tokens.
        if (IsNew && job.JobUnlockItemId is { } key)
        {
            items.Add((key, 1));
        }

        RequiredJobsGrid.Fill(jobs, JobIconPrefab, (JobIconScript tile, KeyValuePair<int, int> required) =>
        {
            // Without a click action the tile takes no presses. The level shown is the one to be
            // reached, not the hero's.
            tile.Set(HeroFactory.Instance.GetJob(required.Key), null, required.Value);
            if (!IsMet(required))
            {
                // Wraps the text that Set has just written, so it has to come after it: "Level 3"
                // becomes "[FF0000]Level 3[-]", which is red.
                tile.LevelLabel!.Text = $"[FF0000]{tile.LevelLabel.Text}[-]";
            }
        });
        RequiredItemsGrid.Fill(items, NeedPrefab, (ItemNeedScript need, (int Id, int Count) item) =>
        {
            need.Set(item.Id, item.Count);
            need.Caption!.Text = ItemManager.Instance.ItemIndex[item.Id].Name;
        });
        // The job's own text goes first. Without one, the label speaks only if both lists are
        // empty, and is blank otherwise.
        RequirementLabel.Text = job.JobUnlockRequirement ?? (jobs.Count + items.Count == 0 ? "Nothing. Every hero can have this job." : "");
    }

    /// <summary>Compares the hero with a copy in the other job. Looking at a job leaves no trace.</summary>
    private void ShowChange()
    {
        JobBasedHeroViewModel changed;
        // With a fixed seed, what is drawn at random for the copy comes out the same at each look.
        using (Chance.Game.Seeded(0))
        {
            // ChangeJob below must not reach the model of the real hero, hence the deep clone.
            changed = HeroFactory.Instance.Build(DeepCloneHelper.DeepClone(hero!.GetModel()));
            changed.IsPreview = true;
            changed.ChangeJob(job!);
            // Comes after the change of job, so that the figures read below belong to the new job.
            changed.Refresh();
        }

        HeroInfo.SetHero(changed, showEquipment: true, skipProgress: true);
        (Picture? Icon, string Caption, Func<JobBasedHeroViewModel, double> Of, Func<double, string> Write)[] stats =
        [
            (null, "PWR", one => one.PowerRating, Short),
            (Icon("heart"), "", one => one.Health, Short),
            (Icon("skull"), "", one => one.Damage, Short),
            (Icon("shield"), "", one => one.Armor, Short),
            (null, "ATK\nSPD", one => one.MainAttack.BaseCoolDown, seconds => $"{seconds:N2}"),
            (null, "DPS", one => one.DamagePerSecond, Short),
        ];
        // Each entry reads its figure from both heroes with the same function, the copy first and
        // the real hero second.
        StatsGrid.Fill(stats, StatBoxPrefab, (StatBoxScript box, (Picture? Icon, string Caption, Func<JobBasedHeroViewModel, double> Of, Func<double, string> Write) stat) =>
            box.Set(stat.Icon, stat.Caption, UiUtils.FormatStatChange(stat.Of(changed), stat.Of(hero), stat.Write)));

        static string Short(double value) => UiUtils.AbbreviateNumber(value);
        static Picture Icon(string name) => PrefabFactory.Instance.GetStatIconSprite($"Icon_{name}");
    }
}
