/*
 * Lets the player pay one item per roll for random looks on a hero built from the model given to
 * Show. Reroll asks, then RerollAppearance spends the item, changes the unlocked parts of that
 * hero and sets hasChanges, and Rebuild redraws. ApplyButtonClicked leads to ApplyChanges, which
 * hands the hero to the caller's callback; Close gives nothing back, and asks first if there are
 * changes.
 */
using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>Draws new looks for a hero, again and again, until the player keeps one. What is locked stays.</summary>
public sealed class HeroCosmeticPopupScript : Popup<HeroCosmeticPopupScript>
{
    private JobBasedHeroViewModel? hero;
    private Action<JobBasedHeroViewModel>? applied;
    /// <summary>
    /// Set by a paid roll and cleared by the next Show. It enables the apply button and makes Close
    /// ask.
    /// </summary>
    private bool hasChanges;

    public Label HeroNameLabel { get; set; }

    public HeroInfoPanelScript HeroInfo { get; set; }

    public Button ApplyButton { get; set; }

    public ItemNeedScript RerollItemCost { get; set; }

    public Toggle FaceLockToggle { get; set; }

    public Toggle HairLockToggle { get; set; }

    public Toggle EarsLockToggle { get; set; }

    public Toggle BrowsLockToggle { get; set; }

    public Toggle EyesLockToggle { get; set; }

    public Toggle MouthLockToggle { get; set; }

    public Toggle BeardLockToggle { get; set; }

    public Toggle SkinLockToggle { get; set; }

    /// <param name="model">Its looks stay as they are.</param>
    /// <param name="onApplied">Gets a new hero with the looks that the player has kept.</param>
    public HeroCosmeticPopupScript Show(JobBasedHeroModel model, Action<JobBasedHeroViewModel> onApplied)
    {
        (hero, applied, hasChanges) = (HeroFactory.Instance.Build(model), onApplied, false);
        HeroNameLabel.Text = Markup.Literal(hero.Name);
        // The hero must be set by now, since Rebuild reads it.
        Rebuild();
        return Open();
    }

    public void Reroll()
    {
        // Only a first look. The item is taken by TrySpend once the player has agreed, and that
        // can still fail.
        if (ItemManager.Instance.HasItemStack(ItemHelper.COSMETIC_REROLL_ITEM_ID, 1))
        {
            YesNoDialog.Instance.Show("Confirm reroll?", RerollAppearance);
        }
        else
        {
            UiUtils.TellTooFewItems([ItemHelper.CreateItemStack(ItemHelper.COSMETIC_REROLL_ITEM_ID, 1)]);
        }
    }

    public void ApplyButtonClicked() => YesNoDialog.Instance.Show("Are you sure you want to save these changes?", ApplyChanges);

    /// <summary>Asks first when that would lose new looks.</summary>
    public override void Close()
    {
        if (hasChanges)
        {
            YesNoDialog.Instance.Show("There are unapplied changes. Are you sure you want to cancel?", Hide);
        }
        else
        {
            Hide();
        }
    }

    public void Share() => UiUtils.ShareHero(hero!);

    protected override void Rebuild()
    {
        // No helmet hides what is paid for. The hero himself keeps to his habits.
        var bareheaded = HeroFactory.Instance.Build(hero!.GetModel());
        bareheaded.HideHelmet = true;
        HeroInfo.SetHero(bareheaded, showEquipment: false, skipProgress: true);
        RerollItemCost.Set(ItemHelper.COSMETIC_REROLL_ITEM_ID, 1);
        ApplyButton.CanUse = hasChanges;
    }

    private void RerollAppearance()
    {
        if (!ItemManager.Instance.TrySpend(ItemHelper.COSMETIC_REROLL_ITEM_ID, 1))
        {
            return;
        }

        // The new parts are written into the popup's own hero, so the next roll starts from them
        // and a locked part keeps what an earlier roll gave.
        var looks = hero!.BodyParts;
        Unless(FaceLockToggle, () => looks.Head = RandomGenerator.GetRandomHeadName(looks.Head!));
        // Hair and its colour share one lock, as do the eyes and theirs.
        Unless(HairLockToggle, () => (looks.Hair, looks.HairColor) = (RandomGenerator.GetRandomHairName(looks.Hair!), RandomGenerator.GetRandomColor()));
        Unless(EarsLockToggle, () => looks.Ears = RandomGenerator.GetRandomEarName(looks.Ears!));
        Unless(BrowsLockToggle, () => looks.Eyebrows = RandomGenerator.GetRandomEyebrowsName(looks.Eyebrows!));
        Unless(EyesLockToggle, () => (looks.Eyes, looks.EyeColor) = (RandomGenerator.GetRandomEyesName(looks.Eyes!), RandomGenerator.GetRandomColor()));
        Unless(MouthLockToggle, () => looks.Mouth = RandomGenerator.GetRandomMouthName(looks.Mouth!));
        Unless(BeardLockToggle, () => looks.Beard = RandomGenerator.GetRandomBeardName(looks.Beard!));
        Unless(SkinLockToggle, () => looks.SkinColor = RandomGenerator.GetRandomSkinColor());
        hasChanges = true;
        Rebuild();

        static void Unless(Toggle isLocked, Action change)
        {
            if (!isLocked.Value)
            {
                change();
            }
        }
    }

    private void ApplyChanges()
    {
        // Hide, not Close: hasChanges is still true here, and Close would ask about losing the
        // very looks that are being applied.
        Hide();
        applied?.Invoke(hero!);
    }
}
