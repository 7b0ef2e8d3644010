/*
 * Previews and carries out a swap in which one hero takes over the background of a second, who is
 * given up. Show sets the hero and draws both panels, the hero as he is and a rebuilt copy with
 * the new background. Choosing a target redraws them, and Change asks for confirmation before
 * HeroManager is called. Until then only the copy is altered.
 */
namespace Vellumbra.Heroes.Screens;

/// <summary>Gives a hero the background of another, who retires for it.</summary>
public sealed class ChangeBackgroundPopup : Popup<ChangeBackgroundPopup>
{
    private const int SampleJob = 25;

    private JobBasedHeroViewModel? hero;
    private JobBasedHeroViewModel? targetHero;

    public HeroInfoPanelScript BeforeHeroInfo { get; set; }

    public HeroInfoPanelScript AfterHeroInfo { get; set; }

    public ItemNeedScript CostItemDisplay { get; set; }

    public Button ChangeButton { get; set; }

    public Label ChangeButtonLabel { get; set; }

    /// <param name="hero">Whose background changes; without one, the popup shows a sample.</param>
    public ChangeBackgroundPopup Show(JobBasedHeroViewModel? hero)
    {
        var heroes = HeroFactory.Instance;
        this.hero = hero ?? heroes.Build(heroes.CreateLeveledHeroModel(SampleJob, TalentLevel.Genius, HeroBackground.Beggar, 1, 1));
        // Cleared before Rebuild, or the preview would still use the target of an earlier showing.
        targetHero = null;
        Rebuild();
        return Open();
    }

    /// <summary>
    /// The filter names those to leave out, not those to offer. The position 0 is only handed back,
    /// and OnTargetHeroSelected ignores it.
    /// </summary>
    public void ShowTargetHeroSelect() => AssignHeroPopup.Instance
        .Show(0, OnTargetHeroSelected, HeroManager.Instance.Heroes.Where(IsExcludedTargetHero), "Choose", hero => $"{hero.HeroBackground}");

    public void Change()
    {
        // The price is checked first, so a player who lacks both items and target hears only about
        // the items.
        if (!ItemManager.Instance.HasItemStack(ItemHelper.BACKGROUND_CHANGE_ITEM_ID, HeroManager.BackgroundChangePrice))
        {
            UiUtils.TellTooFewItems([ItemHelper.CreateItemStack(ItemHelper.BACKGROUND_CHANGE_ITEM_ID, HeroManager.BackgroundChangePrice)], "Not enough items");
        }
        else if (targetHero == null)
        {
            OkayDialog.Instance.Show("Please select another hero before proceeding");
        }
        else
        {
            YesNoDialog.Instance.Show(
                $"Change {hero!.Name}'s background from {hero.HeroBackground} to {targetHero.HeroBackground}? ({targetHero.Name} will be retired)", ConfirmChange);
        }
    }

    protected override void Rebuild()
    {
        // The record's jobs are the hero's own: only a copy may be changed.
        var record = DeepCloneHelper.DeepClone(hero!.GetModel());
        // With no target yet, the copy keeps the hero's own background.
        record.HeroBackground = (targetHero ?? hero).HeroBackground;
        BeforeHeroInfo.SetHero(hero, showEquipment: true, skipProgress: true);
        AfterHeroInfo.SetHero(HeroFactory.Instance.Build(record), showEquipment: true, skipProgress: true);
        // Golden only when Change would get as far as its question: a target is chosen and the
        // price is at hand.
        UiUtils.SetGolden(ChangeButton, ChangeButtonLabel, targetHero != null && ItemManager.Instance.HasItemStack(ItemHelper.BACKGROUND_CHANGE_ITEM_ID, HeroManager.BackgroundChangePrice));
        CostItemDisplay.Set(ItemHelper.BACKGROUND_CHANGE_ITEM_ID, HeroManager.BackgroundChangePrice);
    }

    private void ConfirmChange()
    {
        Close();
        HeroManager.Instance.ChangeHeroBackground(hero!, targetHero!);
    }

    private void OnTargetHeroSelected(JobBasedHeroViewModel target, int position)
    {
        targetHero = target;
        Rebuild();
    }

    /// <summary>Only one as gifted, and with something new to give.</summary>
    private bool IsExcludedTargetHero(JobBasedHeroViewModel other) => other.TalentLevel != hero!.TalentLevel || other.HeroBackground == hero.HeroBackground;
}
