namespace Vellumbra.Heroes.Screens;

/// <summary>
/// The heroes' page: what can be done for the hero that is chosen in <see cref="HeroSlotContainer"/>. Whoever changes a hero
/// tells <see cref="HeroManager.NotifyHeroesChanged"/>, and the page shows it.
/// </summary>
public sealed partial class HeroDetailsScript : Screen<HeroDetailsScript>
{
    public HeroCardScript HeroCard { get; set; }

    public HeroEquipmentItemPanelScript EquipmentPanel { get; set; }

    /// <summary>The hero on the breakthrough's stage.</summary>
    public HeroInfoPanelScript ReincarnationPanel { get; set; }

    public Toggle HeroSummaryButton { get; set; }

    public SceneObject PromoteButton { get; set; }

    public JobBasedHeroViewModel? Hero { get; private set; }

    /// <summary>Does nothing while the page is closed: it fills itself when it opens.</summary>
    public void Set(JobBasedHeroViewModel hero)
    {
        if (!IsOpen)
        {
            return;
        }

        if (hero != Hero)
        {
            ClearStatUpgrade();
        }

        Hero = hero;
        hero.Refresh();
        HeroCard.Set(hero);
        EquipmentPanel.Set(hero);
        ReincarnationPanel.SetHero(hero, showEquipment: true, skipProgress: true);
        PromoteButton.Active = !hero.IsAtHighestRank;

        // Gold and scrolls come in while the player looks on.
        Every(1, ShowPrices);
    }

    public void ShowHeroDetailsPanel() => HeroSummaryButton.Value = true;

    /// <summary>A tab went on or off.</summary>
    public void ShowPanel(SceneObject panel, bool isOn)
    {
        panel.Active = isOn;
        ClearStatUpgrade();
    }

    public void ShowSkillTreePopup() => HeroSkillTreePopupScript.Instance.Show(Hero!);

    public void ShowChangeJobPanel() => JobsPopupScript.Instance.Show(Hero!);

    private void ShowPrices()
    {
        ShowLevelUpPrices();
        ShowBreakthrough();
    }

    protected override void Disabled() => ClearStatUpgrade();
}
