namespace Vellumbra.Heroes.Screens;

/// <summary>A gallery: of each job, somebody who has mastered it.</summary>
public sealed class HeroListPopupScript : Popup<HeroListPopupScript>
{
    private const int Seed = 1;

    /// <summary>By their jobs. They are made when they come into sight.</summary>
    private readonly Dictionary<int, JobBasedHeroViewModel> masters = [];

    public Template HeroDisplayPrefab { get; set; }

    public Grid HeroGrid { get; set; }

    public HeroListPopupScript Show()
    {
        Open();
        HeroGrid.Fill(HeroFactory.Instance.JobDefinitionVMs.OrderBy(job => job.Name, StringComparer.Ordinal), HeroDisplayPrefab, (HeroInfoPanelScript panel, JobViewModel job) =>
            panel.SetHero(masters.GetOrAdd(job.Id, () => Master(job)), showEquipment: false, skipProgress: true));
        return this;
    }

    /// <summary>Looking at heroes must not change what the game draws next.</summary>
    private static JobBasedHeroViewModel Master(JobViewModel job)
    {
        using var _ = Chance.Game.Seeded(Seed + job.Id);
        var model = HeroFactory.Instance.CreateLeveledHeroModel(job.Id, TalentLevel.Genius, HeroBackground.Farmer, 2000, JobBasedHeroViewModel.HighestJobLevel);
        model.Name = job.Name;
        SkillTreeHelper.DebugRandomiseSkillTree(model, SkillTreeHelper.HighestMasteryLevel, JobBasedHeroViewModel.HighestJobLevel);
        var hero = HeroFactory.Instance.Build(model);
        hero.IsPreview = true;
        return hero;
    }
}
