using Vellumbra.Figures;

namespace Vellumbra.Heroes.Screens;

/// <summary>
/// A hero's figure and numbers, as a part of other screens. It shows what its template has room for, and does not follow the
/// hero: whoever changes the hero sets it again.
/// </summary>
public sealed class HeroInfoPanelScript : Component
{
    private const float FigureScale = 0.6f;

    private JobBasedHeroViewModel? hero;

    /// <summary>Where the feet stand.</summary>
    public Widget AvatarPlaceholder { get; set; }

    public Label? JobLabel { get; set; }

    public Label? DescriptionLabel { get; set; }

    /// <summary>What the hero's background gives.</summary>
    public Label? BackgroundLabel { get; set; }

    public Grid? StatsGrid { get; set; }

    public Template? StatBoxPrefab { get; set; }

    public Label? CharacterLevelLabel { get; set; }

    public Label? PowerLabel { get; set; }

    public Label? JobLevelLabel { get; set; }

    public SceneObject? RankPlaceholder { get; set; }

    public Grid? StarGrid { get; set; }

    public Template? StarPrefab { get; set; }

    /// <summary>Lies over a hero whose job isn't open to the player yet.</summary>
    public SceneObject? LockedObject { get; set; }

    public Label? LockedLabel { get; set; }

    public ItemDisplayBoxScript? LockedItem { get; set; }

    /// <param name="hero">Any player's hero.</param>
    /// <param name="showEquipment">Else the figure wears what the job brings along.</param>
    /// <param name="skipProgress">Leaves level, power and rank as they are, where only looks matter.</param>
    public void SetHero(JobBasedHeroViewModel hero, bool showEquipment, bool skipProgress)
    {
        this.hero = hero;
        JobLabel?.Text = hero.ActiveJob.Job.Name;
        DescriptionLabel?.Text = $"Background: {hero.HeroBackground}\nTalent: {UiUtils.ColoredName(hero.TalentLevel)}";
        BackgroundLabel?.Text = UiUtils.GetBonuses(hero.HeroBackground);
        ShowFigure(showEquipment);
        if (StatsGrid != null)
        {
            ShowStats(StatsGrid);
        }

        if (LockedObject != null)
        {
            ShowLock(hero.ActiveJob.Job);
        }

        if (!skipProgress)
        {
            ShowProgress();
        }
    }

    public void ShowHeroStatsPopup() => HeroStatsPopupScript.Instance.Show(hero!);

    /// <summary>A figure that stands here already changes its clothes and goes on moving.</summary>
    private void ShowFigure(bool showEquipment)
    {
        // The page fills itself while it is still opening.
        var standing = AvatarPlaceholder.Object.GetBelow<Figure>(alsoInactive: true);
        var dressed = UiUtils.CreateHeroPreview(AvatarPlaceholder.Object, hero!, AvatarPlaceholder, FigureScale, applyEquippedItems: showEquipment);
        if (standing != null)
        {
            standing.CopyLooks(dressed.GetBelow<Figure>(alsoInactive: true)!);
            Engine.Pools.Return(dressed);
        }
    }

    /// <summary>Some jobs wait for an item, others for a deed.</summary>
    private void ShowLock(JobViewModel job)
    {
        LockedObject!.Active = !HeroFactory.Instance.IsReleased(job.Id);
        LockedLabel!.Text = job.JobUnlockItemId == null ? job.JobUnlockRequirement ?? "" : "Required:";
        LockedItem!.Object.Active = job.JobUnlockItemId != null;
        if (job.JobUnlockItemId is { } key)
        {
            LockedItem.Set(ItemHelper.CreateOwnedItem(key));
        }
    }

    private void ShowProgress()
    {
        CharacterLevelLabel?.Text = $"{hero!.Level}";
        PowerLabel?.Text = UiUtils.AbbreviateNumber(hero!.PowerRating, 1);
        JobLevelLabel?.Text = $"{hero!.ActiveJob.JobLevel}";
        if (RankPlaceholder != null)
        {
            UiUtils.ShowRank(RankPlaceholder, hero!);
        }

        if (StarGrid != null)
        {
            UiUtils.ShowStars(StarGrid, StarPrefab!, hero!.ActiveJob.JobLevel);
        }
    }

    private void ShowStats(Grid grid)
    {
        var element = hero!.MainAttack.ElementType;
        (Picture? Icon, string Caption, string Value)[] stats =
        [
            (Stat("heart"), "", UiUtils.AbbreviateNumber(hero.Health)),
            (Stat("skull"), "", UiUtils.AbbreviateNumber(hero.Damage)),
            (Stat("shield"), "", $"{SkillMath.GetArmorReduction(null, hero.Armor):P2}"),
            (null, "DPS", UiUtils.ColorizeText(UiUtils.AbbreviateNumber(hero.DamagePerSecond), element)),
            (Engine.Content?.FindPicture("i-element"), "", UiUtils.ColoredName(element)),
        ];
        grid.Fill(stats, StatBoxPrefab!, (StatBoxScript box, (Picture? Icon, string Caption, string Value) stat) => box.Set(stat.Icon, stat.Caption, stat.Value));

        static Picture Stat(string name) => PrefabFactory.Instance.GetStatIconSprite($"Icon_{name}");
    }
}
