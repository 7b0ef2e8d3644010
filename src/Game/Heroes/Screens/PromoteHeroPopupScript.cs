/*
 * Compares a hero with a copy of him one job level higher, and lists the requirements, the bonus
 * and the certificates needed. Show stores the hero, hides the option button, fills the popup and
 * opens it. What the button does is up to the caller, who adds it through WithOption; the popup
 * itself promotes nobody.
 */
using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>A hero as it is and one rank higher, with what that takes.</summary>
public sealed class PromoteHeroPopupScript : Popup<PromoteHeroPopupScript>
{
    private JobBasedHeroViewModel? hero;
    private Action<JobBasedHeroViewModel>? option;

    public Label NameLabel { get; set; }

    public Label RequirementsLabel { get; set; }

    public Label BonusLabel { get; set; }

    public HeroInfoPanelScript HeroInfoPanel { get; set; }

    public HeroInfoPanelScript PromotedHeroInfoPanel { get; set; }

    public Button OptionButton { get; set; }

    public Label OptionButtonLabel { get; set; }

    public ItemNeedScript PromoteItemDisplay { get; set; }

    public PromoteHeroPopupScript Show(JobBasedHeroViewModel hero)
    {
        this.hero = hero;
        // The button stays hidden unless WithOption follows, so that call has to come after Show.
        OptionButton.Object.Active = false;
        Rebuild();
        return Open();
    }

    /// <summary>A hero as it is stored, of any player.</summary>
    public PromoteHeroPopupScript Show(JobBasedHeroModel model, string ownerName) => Show(HeroFactory.Instance.Build(model, ownerName));

    public PromoteHeroPopupScript WithOption(string label, Action<JobBasedHeroViewModel> action)
    {
        (OptionButtonLabel.Text, option) = (label, action);
        OptionButton.Object.Active = true;
        return this;
    }

    public void OptionButtonClicked() => option?.Invoke(hero!);

    protected override void Rebuild()
    {
        var job = hero!.ActiveJob;
        NameLabel.Text = Markup.Literal(hero.Name);
        RequirementsLabel.Text = "Requirements for promotion:"
            + Need("Breakthroughs", hero.ReincarnationCount, ItemHelper.GetPromotionReincarnationsRequired(job.JobLevel))
            + Need("Allocated Skill Points", job.AllocatedSkillPoints, ItemHelper.GetPromotionSkillPointsRequired(job.JobLevel));
        BonusLabel.Text = UiUtils.GetJobBaseStatBonusText(job);
        HeroInfoPanel.SetHero(hero, showEquipment: true, skipProgress: false);

        // The record's jobs are the hero's own: only a copy may be promoted.
        var promoted = DeepCloneHelper.DeepClone(hero.GetModel());
        // Single throws unless exactly one job is active. The level is raised before Build, so the
        // second panel's numbers belong to the new rank.
        promoted.Jobs.Single(one => one.IsActive).JobLevel++;
        PromotedHeroInfoPanel.SetHero(HeroFactory.Instance.Build(promoted), showEquipment: true, skipProgress: false);
        // Cost and requirements go by the present job level: a hero at 2 is shown beside a copy at
        // 3, with the price looked up for 2.
        var price = ItemHelper.GetPromotionCost(job.JobLevel);
        PromoteItemDisplay.Set(ItemHelper.CERTIFICATE_ITEM_ID, price);
        // Golden needs both the hero's own readiness and enough certificates in the player's bag.
        UiUtils.SetGolden(OptionButton, OptionButtonLabel, hero.CanBePromoted && ItemManager.Instance.HasItemStack(ItemHelper.CERTIFICATE_ITEM_ID, price));

        // Meeting the need exactly is enough: 5/5 is green, 4/5 red. The leading line break puts
        // each need on its own line below the heading.
        static string Need(string what, int has, int needs) => $"\n[{(has < needs ? "FF0000" : "47BA69")}]{what}: {has}/{needs}[-]";
    }
}
