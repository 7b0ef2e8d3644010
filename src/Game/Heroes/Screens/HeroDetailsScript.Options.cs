/*
 * Offers the choices of the advanced dialog, and the hero's retirement. A new avatar, name or look
 * ends with NotifyHeroesChanged so that others learn of it; a talent upgrade gets that from Grow,
 * along with the display of its gains. RetireHero only previews the returned items and leaves the
 * rest to HeroManager.
 */
namespace Vellumbra.Heroes.Screens;

/// <summary>Names, looks, talents, backgrounds, and farewells.</summary>
public sealed partial class HeroDetailsScript
{
    private const int LongestName = 10;

    public void ShowAdvancedDialog() => MultipleChoiceVerticalDialog.Instance.Show("Advanced Options")
        .AddButton("Set as Avatar", SetAsAvatar)
        .AddButton("Rename", PromptRenameHero)
        .AddButton("Enlighten", Hero!.TalentLevel < TalentLevel.Genius, closeOnClick: true, PromptTalentUpgrade)
        .AddButton("Change Appearance", () => HeroCosmeticPopupScript.Instance.Show(Hero!.GetModel(), CosmeticsApplied))
        .AddButton("Change Background", () => ChangeBackgroundPopup.Instance.Show(Hero!));

    /// <summary>Shows what the farewell brings, then leaves the questions to the roster.</summary>
    public void RetireHero()
    {
        // Kept in a local, so that the button retires the hero that was shown even if Hero changes
        // while the popup is open.
        var hero = Hero!;
        // Multiplier and perk value are added as fractions: 0.5 and 0.1 would read 60%.
        var share = GameStats.Configuration.HeroRetireScrollMultiplier + GameStats.GetVipPerkValue(VipPerk.HeroRetireItemReturn, GameDefinitions.GetVipLevel());
        var exception = hero.Jobs.Count > 1 ? ", except for earlier jobs" : "";
        // Preview and retirement are given the same excludeTalentTokens; with different values the
        // list could differ from what is returned.
        LootRewardPopup.Instance
            .ShowItems(GameStats.GetRetireWorth(hero, excludeTalentTokens: false), null, "Retire Hero?", $"{share:P0} of the items spent on this hero will be returned{exception}", showOwnedCount: false)
            .WithOptionButton("Retire", () => HeroManager.Instance.RetireHero(hero, null, excludeTalentTokens: false))
            .WithCloseButtonText("Cancel");
    }

    /// <summary>
    /// Null accepts the name; otherwise the first rule that fails gives the message. Ten letters
    /// fit and eleven don't, and spaces, digits and hyphens are refused. The letter test is true
    /// for an empty name, so the lower bound comes from SetMinLength in ShowRenameDialog.
    /// </summary>
    private static string? ValidateHeroName(string name) =>
        name.Length > LongestName ? $"Name cannot exceed {LongestName} characters."
        : GameExtensions.IsBadWord(name) ? "Invalid name."
        : !name.All(char.IsLetter) ? "Name can contain letters only."
        : null;

    private void SetAsAvatar()
    {
        HeroManager.Instance.SetAvatarHero(Hero!);
        HeroManager.Instance.NotifyHeroesChanged();
    }

    private void PromptRenameHero() => YesNoDialog.Instance.Show($"Rename {Hero!.Name}?", ShowRenameDialog);

    private void ShowRenameDialog() => InputDialogScript.Instance.Show(Hero!.Name, RenameHero)
        .SetLetterInput().SetMinLength(3).ShowCancelButton().SetTitle("Rename Hero").SetValidator(ValidateHeroName);

    private void RenameHero(string name)
    {
        Hero!.Name = name;
        HeroManager.Instance.NotifyHeroesChanged();
    }

    private void PromptTalentUpgrade()
    {
        var hero = Hero!;
        LootRewardPopup.Instance
            .ShowItems(
                GameDefinitions.GetTalentUpgradeCost(hero),
                null,
                "Enlighten Hero",
                $"Enlighten {hero.Name} from {UiUtils.ColoredName(hero.TalentLevel)} to {UiUtils.ColoredName(hero.TalentLevel + 1)}?",
                showOwnedCount: true)
            .WithCloseButtonText("Cancel")
            .WithOptionButton("Enlighten", UpgradeTalent);
    }

    private void UpgradeTalent()
    {
        var hero = Hero!;
        // The level is tested first, so a hero already at Genius isn't charged: TryPay runs only
        // when that test lets the hero through.
        if (hero.TalentLevel >= TalentLevel.Genius || !UiUtils.TryPay(GameDefinitions.GetTalentUpgradeCost(hero), "Not enough items."))
        {
            return;
        }

        Grow(() => hero.TalentLevel++, SFXCollection.Instance.PromoteClips);
        TransientNotifcationPopup.Instance.Show($"{hero.Name} has been enlightened to {hero.TalentLevel}!");
    }

    /// <summary>
    /// Gets the separate hero object that the cosmetic popup has built, which is why the manager's
    /// entry is replaced and not just refreshed.
    /// </summary>
    private void CosmeticsApplied(JobBasedHeroViewModel hero)
    {
        HeroManager.Instance.ReplaceHeroViewModel(hero);
        HeroManager.Instance.NotifyHeroesChanged();
    }
}
