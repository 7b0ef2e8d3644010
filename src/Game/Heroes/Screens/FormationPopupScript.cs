/*
 * Runs the formation editor for one kind of formation at a time. The three public Show methods
 * pass the first key of their kind to the private Show, which opens the popup on the key that
 * HeroManager holds as active for it. A press on a formation button goes through AskToChange to
 * Change, which stores the new active key and redraws.
 */
namespace Vellumbra.Heroes.Screens;

/// <summary>Where the player puts his formations together: five against creeps, five for duels, five for the league of five.</summary>
public sealed class FormationPopupScript : Popup<FormationPopupScript>
{
    /// <summary>
    /// First key of the kind on show. It stays the same while the player moves between the five,
    /// because the buttons count from it and HeroManager files the active key under it.
    /// </summary>
    private FormationKey baseKey;

    public Template ButtonPrefab { get; set; }

    public Label TitleText { get; set; }

    public FormationDisplayScript FormationScript { get; set; }

    public Grid FormationKeyButtonGrid { get; set; }

    public void ShowPVE() => Show(FormationKey.PVE_1);

    public void ShowClassicPVP() => Show(FormationKey.CLASSIC_PVP_1);

    public void Show5v5ELOPVP() => Show(FormationKey.ELO_5V5_PVP_1);

    /// <summary>Saves without asking. A formation that can't be saved stays open.</summary>
    public override void Close()
    {
        if (FormationScript.SaveChanges())
        {
            Hide();
            HeroManager.Instance.ReturnToPveFormation();
        }
    }

    private void Show(FormationKey first)
    {
        baseKey = first;
        Open();
        ShowFormation(HeroManager.Instance.GetActiveFormationKey(first));
    }

    private void ShowFormation(FormationKey key)
    {
        FormationScript.Set(key, editable: true, ServerManager.Instance.PlayerInfo);
        TitleText.Text = $"Formation ({key})";
        FormationKeyScript.Fill(FormationKeyButtonGrid, ButtonPrefab, baseKey, key, AskToChange);
    }

    private void AskToChange(FormationKey key)
    {
        if (!FormationScript.HasChanges)
        {
            Change(key);
            return;
        }

        YesNoDialog.Instance
            .Show("There are unsaved changes to this formation. These changes will be lost if you continue without saving.", () => Change(key))
            .SetTitle("Unsaved Changes")
            .SetButtonTexts("Continue", "Cancel");
    }

    private void Change(FormationKey key)
    {
        HeroManager.Instance.SetActiveFormationKey(baseKey, key);
        ShowFormation(key);
    }
}
