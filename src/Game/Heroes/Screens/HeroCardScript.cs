/*
 * Draws the card of one hero: name, info panel, and a row of four boxes, three for assigned skills
 * and the last for the job's spell. Set does the whole redraw and hands each skill box to
 * ShowSlot, which shows it as locked, empty or filled. The hero and rank of the last Set are kept
 * so that the next one can tell a promotion from a change of hero.
 */
using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>The chosen hero: who it is, what it can do, and the skills it takes into battle.</summary>
public sealed class HeroCardScript : Component
{
    /// <summary>The ranks that open the skill slots.</summary>
    private static readonly int[] SlotRanks = [1, 2, 4];

    private JobBasedHeroViewModel? hero;
    private int rank;

    public HeroInfoPanelScript HeroInfo { get; set; }

    public Label NameLabel { get; set; }

    public Grid HeroSummarySkillsGrid { get; set; }

    public Template SkillBoxPrefab { get; set; }

    /// <summary>The hero could take another skill into battle.</summary>
    public static bool HasEmptySkillSlot(JobBasedHeroViewModel hero) =>
        SlotRanks.Where((rank, slot) => hero.ActiveJob.JobLevel >= rank && IsEmpty(hero, slot)).Any();

    public void Set(JobBasedHeroViewModel hero)
    {
        // Must be worked out before the fields are overwritten. Only the same hero exactly one
        // rank higher counts, so a first Set or a switch of hero gives false.
        var isPromoted = hero == this.hero && hero.ActiveJob.JobLevel == rank + 1;
        (this.hero, rank) = (hero, hero.ActiveJob.JobLevel);
        NameLabel.Text = Markup.Literal(hero.Name);
        HeroInfo.SetHero(hero, showEquipment: true, skipProgress: false);

        // The job's spell follows the slots.
        HeroSummarySkillsGrid.Fill(Enumerable.Range(0, SlotRanks.Length + 1), SkillBoxPrefab, (SkillBoxScript box, int slot) =>
        {
            if (slot < SlotRanks.Length)
            {
                ShowSlot(box, slot);
            }
            else
            {
                box.Set(UnitFactory.Build(hero.ActiveJob.Job.SpellSkill), hero, spell => SkillViewModelPopupScript.Instance.Show(spell!, hero, isSpell: true), highlighted: true);
            }
        });

        // A slot that the promotion has opened draws the eye.
        if (isPromoted && Array.IndexOf(SlotRanks, rank) is >= 0 and var opened)
        {
            // Going from rank 1 to 2 gives index 1, the second box. Rank 3 isn't in SlotRanks, so
            // nothing moves there.
            Tween.Punch(HeroSummarySkillsGrid.Object.Children[opened], new(0.1f), 0.8f, 5);
        }
    }

    /// <summary>
    /// A slot is empty when the hero has no active node for the stored id, or when that node has no
    /// level yet; a missing level reads as 0.
    /// </summary>
    private static bool IsEmpty(JobBasedHeroViewModel hero, int slot) =>
        hero.ActiveJob.AssignedSkillIds[slot] is var node && (hero.GetActiveSkillNode(node) == null || hero.ActiveJob.SkillTreeNodeLevels.GetValueOrDefault(node) < 1);

    private void ShowSlot(SkillBoxScript box, int slot)
    {
        var (job, rank) = (hero!.ActiveJob, SlotRanks[slot]);
        if (job.JobLevel < rank)
        {
            box.SetLocked(_ => OkayDialog.Instance.Show($"Skill slot locked. Unlocks at Promotion Rank {rank}."), rank);
        }
        else if (IsEmpty(hero, slot))
        {
            box.SetPlaceholder(_ => HeroSpellSelectPopup.Instance.Show(hero, slot), "Touch to Select");
        }
        else
        {
            box.SetFromSkillNode(job.AssignedSkillIds[slot], hero, _ => HeroSpellSelectPopup.Instance.Show(hero, slot), highlighted: false);
        }
    }
}
