namespace Vellumbra.Heroes.Screens;

/// <summary>Thirty heroes, in the moment in which the first has gained levels.</summary>
internal class HeroesSample : ScreenSample<HeroDetailsScript>
{
    protected override int Heroes => 30;

    protected override void Open(HeroDetailsScript page)
    {
        foreach (var (i, hero) in HeroManager.Instance.Heroes.Index())
        {
            (hero.Level, hero.ReincarnationCount, hero.ActiveJob.JobLevel, hero.TalentLevel) = (50 + (i * 9), 1 + (i / 5), 2 + (i / 6), (TalentLevel)(4 - (i % 5)));
            SampleGame.Teach(hero, 1);
        }

        UIUpdater.Instance.Object.Find("HeroesButton")!.Get<Toggle>()!.Value = true;
        page.LevelUpChar();
    }
}

internal sealed class HeroStatsSample : ScreenSample<HeroStatsPopupScript>
{
    protected override void Open(HeroStatsPopupScript popup) => popup.Show(HeroManager.Instance.Heroes[0]);
}

internal sealed class PromotionSample : ScreenSample<PromoteHeroPopupScript>
{
    protected override void Open(PromoteHeroPopupScript popup) => popup.Show(HeroManager.Instance.Heroes[0]).WithOption("Promote", _ => { });
}

internal sealed class PromotedSample : ISample
{
    public string Name => "promoted";

    public void Show(Engine engine)
    {
        SampleGame.Start(engine);
        HeroDetailsScript.ShowPromotion(HeroManager.Instance.Heroes[0]);
    }
}

internal sealed class SkillSlotSample : ScreenSample<HeroSpellSelectPopup>
{
    protected override void Open(HeroSpellSelectPopup popup)
    {
        var hero = HeroManager.Instance.Heroes[0];
        SampleGame.Teach(hero, 1);
        popup.Show(hero, 0);
    }
}

internal sealed class HeroDetailsSample : ScreenSample<HeroDetailsPopup>
{
    protected override void Open(HeroDetailsPopup popup) => popup.Show(HeroManager.Instance.Heroes[0]).WithOptionSkillButton();
}

internal sealed class AssignHeroSample : ScreenSample<AssignHeroPopup>
{
    protected override int Heroes => 30;

    protected override void Open(AssignHeroPopup popup) => popup.Show(0, (_, _) => { }, []);
}

internal sealed class BackgroundSample : ScreenSample<ChangeBackgroundPopup>
{
    protected override void Open(ChangeBackgroundPopup popup)
    {
        popup.Show(HeroManager.Instance.Heroes[0]).ShowTargetHeroSelect();
        AssignHeroPopup.Instance.Grid.Object.GetBelow<HeroSmallIconScript>()!.Click();
        HeroDetailsPopup.Instance.OptionButtonClicked();
    }
}

internal sealed class CosmeticSample : ScreenSample<HeroCosmeticPopupScript>
{
    protected override void Open(HeroCosmeticPopupScript popup)
    {
        popup.Show(HeroManager.Instance.Heroes[0].GetModel(), _ => { });
        popup.FaceLockToggle.Value = true;
    }
}

internal sealed class GallerySample : ScreenSample<HeroListPopupScript>
{
    protected override void Open(HeroListPopupScript popup) => popup.Show().HeroGrid.Show<JobViewModel>(job => job.Name == "Shinigami");
}
