/*
 * Puts the hero screens into set states for samples: each class hands its base a callback that
 * gets the screen and drives it through the screen's own methods. Most of the heroes come from the
 * roster in HeroManager, and two samples ask for thirty of them.
 */
namespace Vellumbra.Heroes.Screens;

/// <summary>Thirty heroes, in the moment in which the first has gained levels.</summary>
internal sealed class HeroesSample() : ScreenSample<HeroDetailsScript>(page =>
{
    /// <summary>
    /// Place in the roster decides the numbers: hero 0 gets level 50, 1 breakthrough, job level 2
    /// and talent value 4; hero 29 gets 311, 6, 6 and 0.
    /// </summary>
    foreach (var (i, hero) in HeroManager.Instance.Heroes.Index())
    {
        (hero.Level, hero.ReincarnationCount, hero.ActiveJob.JobLevel, hero.TalentLevel) = (50 + (i * 9), 1 + (i / 5), 2 + (i / 6), (TalentLevel)(4 - (i % 5)));
        SampleGame.Teach(hero, 1);
    }

    /// <summary>
    /// The page's Set returns at once while it is closed, so the toggle goes on before the
    /// level-up.
    /// </summary>
    UIUpdater.Instance.Object.Find("HeroesButton")!.Get<Toggle>()!.Value = true;
    page.LevelUpChar();
}, heroes: 30);

internal sealed class HeroStatsSample() : ScreenSample<HeroStatsPopupScript>(popup => popup.Show(HeroManager.Instance.Heroes[0]));

internal sealed class PromotionSample() : ScreenSample<PromoteHeroPopupScript>(popup => popup.Show(HeroManager.Instance.Heroes[0]).WithOption("Promote", _ => popup.Close()));

internal sealed class SkillSlotSample() : ScreenSample<HeroSpellSelectPopup>(popup =>
{
    var hero = HeroManager.Instance.Heroes[0];
    SampleGame.Teach(hero, 1);
    popup.Show(hero, 0);
});

internal sealed class HeroDetailsSample() : ScreenSample<HeroDetailsPopup>(popup => popup.Show(HeroManager.Instance.Heroes[0]).WithOptionSkillButton());

internal sealed class AssignHeroSample() : ScreenSample<AssignHeroPopup>(popup => popup.Show(0, (_, _) => { }, []), heroes: 30);

internal sealed class BackgroundSample() : ScreenSample<ChangeBackgroundPopup>(popup =>
{
    popup.Show(HeroManager.Instance.Heroes[0]).ShowTargetHeroSelect();
    /// <summary>
    /// Click runs the callback the tile was given, so the selection above must have filled the grid
    /// first.
    /// </summary>
    AssignHeroPopup.Instance.Grid.Object.GetBelow<HeroSmallIconScript>()!.Click();
    HeroDetailsPopup.Instance.OptionButtonClicked();
});

internal sealed class CosmeticSample() : ScreenSample<HeroCosmeticPopupScript>(popup =>
{
    popup.Show(HeroManager.Instance.Heroes[0].GetModel(), _ => { });
    popup.FaceLockToggle.Value = true;
});

internal sealed class GallerySample() : ScreenSample<HeroListPopupScript>(popup => popup.Show().HeroGrid.Show<JobViewModel>(job => job.Name == "Shinigami"));
