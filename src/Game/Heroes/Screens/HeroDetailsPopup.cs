/*
 * Shows one hero with its equipment, plus an optional button whose action the caller supplies.
 * Show resets that button, so WithOptionButton or WithOptionSkillButton must be chained after it.
 * Pressing the button runs the action and then closes the popup, if it has not been opened again
 * meanwhile.
 */
using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>Any player's hero with all that it wears. A caller may add one thing to do with the hero.</summary>
public sealed class HeroDetailsPopup : Popup<HeroDetailsPopup>
{
    private JobBasedHeroViewModel? hero;
    private Action<JobBasedHeroViewModel>? option;

    public Label HeroNameLabel { get; set; }

    public HeroInfoPanelScript HeroInfo { get; set; }

    public Button OptionButton { get; set; }

    public Label OptionButtonLabel { get; set; }

    /// <summary>Each is called like its <see cref="EquipmentSlot"/>.</summary>
    public ItemDisplayBoxScript[] ItemDisplays { get; set; } = [];

    public HeroDetailsPopup Show(JobBasedHeroViewModel hero)
    {
        (this.hero, option) = (hero, null);
        OptionButton.Object.Active = false;
        Rebuild();
        return Open();
    }

    public HeroDetailsPopup Show(JobBasedHeroModel model, string ownerName) => Show(HeroFactory.Instance.Build(model, ownerName));

    public HeroDetailsPopup WithOptionButton(string label, Action<JobBasedHeroViewModel> action)
    {
        (OptionButtonLabel.Text, option) = (label, action);
        OptionButton.Object.Active = true;
        return this;
    }

    public HeroDetailsPopup WithOptionSkillButton() => WithOptionButton("Skills", hero => HeroSkillTreePopupScript.Instance.Show(hero));

    /// <summary>Closes, unless the option has opened it for somebody else.</summary>
    public void OptionButtonClicked()
    {
        // A changed value means that the action has opened this popup again. It then belongs to
        // the new hero, and closing would take it away at once.
        var before = Openings;
        option?.Invoke(hero!);
        if (Openings == before)
        {
            Close();
        }
    }

    public void ShowHeroStatsPopup() => HeroInfo.ShowHeroStatsPopup();

    public void Share() => UiUtils.ShareHero(hero!);

    protected override void Rebuild()
    {
        HeroNameLabel.Text = Markup.Literal(hero!.Name);
        HeroInfo.SetHero(hero, showEquipment: true, skipProgress: false);
        foreach (var box in ItemDisplays)
        {
            // The object name of each box must match an EquipmentSlot name, case included, or
            // Enum.Parse throws.
            var slot = Enum.Parse<EquipmentSlot>(box.Object.Name);
            if (hero.EquippedItems.TryGetValue(slot, out var item))
            {
                box.Set(item, 1, null, hero);
            }
            else
            {
                // The same boxes serve one hero after another, so a slot without an item has to be
                // redrawn too, or the last hero's item would stay in it.
                box.SetSprite(null, UiUtils.GetEmptySlotSprite(slot, hero.ActiveJob.Job), 0.25f);
            }
        }
    }
}
