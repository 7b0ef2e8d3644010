namespace Vellumbra.Heroes.Screens;

/// <summary>Names, looks, talents, backgrounds, and farewells.</summary>
public sealed partial class HeroDetailsScript
{
    private const int LongestName = 10;

    public void ShowAdvancedDialog() => MultipleChoiceVerticalDialog.Instance.Show("Advanced Options")
        .AddButton("Set as Avatar", true, true, SetAsAvatar)
        .AddButton("Rename", true, true, PromptRenameHero)
        .AddButton("Enlighten", Hero!.TalentLevel < TalentLevel.Genius, true, PromptTalentUpgrade);

    public void RetireHero() => HeroManager.Instance.RetireHero(Hero!, null, false);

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

    private void PromptRenameHero() => YesNoDialog.Instance.Show($"Rename {Hero!.Name}?", ShowRenameDialog, () => { });

    private void ShowRenameDialog() => InputDialogScript.Instance.Show(Hero!.Name, RenameHero)
        .SetLetterInput().SetMinLength(3).ShowCancelButton().SetTitle("Rename Hero").SetValidator(ValidateHeroName);

    private void RenameHero(string name)
    {
        Hero!.Name = name;
        HeroManager.Instance.NotifyHeroesChanged();
        HeroManager.Instance.SaveState(true);
    }

    private void PromptTalentUpgrade()
    {
        var hero = Hero!;
        YesNoDialog.Instance.Show($"Enlighten {hero.Name} from {UiUtils.ColoredName(hero.TalentLevel)} to {UiUtils.ColoredName(hero.TalentLevel + 1)}?", UpgradeTalent, () => { });
    }

    private void UpgradeTalent()
    {
        var hero = Hero!;
        var cost = GameDefinitions.GetTalentUpgradeCost(hero);
        if (hero.TalentLevel >= TalentLevel.Genius)
        {
            return;
        }

        if (!ItemManager.Instance.HasItemStacks(cost))
        {
            OkayDialog.Instance.Show("Not enough items.");
            return;
        }

        ItemManager.Instance.RemoveItemStack(cost, true);
        hero.TalentLevel++;
        HeroManager.Instance.NotifyHeroesChanged();
        HeroManager.Instance.SaveState(true);
        TransientNotifcationPopup.Instance.Show($"{hero.Name} has been enlightened to {hero.TalentLevel}!", 4);
    }
}
