namespace Vellumbra.Heroes.Screens;

/// <summary>The chosen hero: who it is, what it can do, and the skills it takes into battle.</summary>
public sealed class HeroCardScript : Component
{
    /// <summary>The ranks that open the skill slots.</summary>
    private static readonly int[] SlotRanks = [1, 2, 4];

    private JobBasedHeroViewModel? hero;

    public HeroInfoPanelScript HeroInfo { get; set; }

    public Label NameLabel { get; set; }

    public Grid HeroSummarySkillsGrid { get; set; }

    public Template SkillBoxPrefab { get; set; }

    public void Set(JobBasedHeroViewModel hero)
    {
        this.hero = hero;
        NameLabel.Text = Text.Markup.Literal(hero.Name);
        HeroInfo.SetHero(hero, true, false);

        // The job's spell follows the slots.
        HeroSummarySkillsGrid.Fill(Enumerable.Range(0, SlotRanks.Length + 1), SkillBoxPrefab, (SkillBoxScript box, int slot) =>
        {
            if (slot < SlotRanks.Length)
            {
                ShowSlot(box, slot);
            }
            else
            {
                box.Set(UnitFactory.Build(hero.ActiveJob.Job.SpellSkill), hero, spell => SkillViewModelPopupScript.Instance.Show(spell!, hero, true), true);
            }
        });
    }

    private void ShowSlot(SkillBoxScript box, int slot)
    {
        var (job, rank) = (hero!.ActiveJob, SlotRanks[slot]);
        var node = job.AssignedSkillIds[slot];
        if (job.JobLevel < rank)
        {
            box.SetLocked(_ => OkayDialog.Instance.Show($"Skill slot locked. Unlocks at Promotion Rank {rank}."), rank);
        }
        else if (hero.GetActiveSkillNode(node) == null || job.SkillTreeNodeLevels.GetValueOrDefault(node) < 1)
        {
            box.SetPlaceholder(_ => HeroSpellSelectPopup.Instance.Show(hero, slot), "Touch to Select");
        }
        else
        {
            box.SetFromSkillNode(node, hero, _ => HeroSpellSelectPopup.Instance.Show(hero, slot), false);
        }
    }
}
