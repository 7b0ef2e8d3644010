namespace Vellumbra.Heroes.Jobs;

internal sealed class SkillSample : ScreenSample<SkillViewModelPopupScript>
{
    protected override void Open(SkillViewModelPopupScript popup)
    {
        var hero = HeroManager.Instance.Heroes[0];
        popup.Show(UnitFactory.Build(hero.ActiveJob.Job.SpellSkill), hero, true);
    }
}

/// <summary>The tiles and boxes that the screens of heroes, skills and jobs are made of.</summary>
internal sealed class HeroTilesSample : ISample
{
    public string Name => "hero-tiles";

    public void Show(Engine engine)
    {
        SampleGame.Start(engine);
        var heroes = HeroManager.Instance.Heroes;
        var page = engine.Templates.Find("SampleHeroTiles").Build();
        foreach (var (i, tile) in page.GetAllBelow<HeroSmallIconScript>().Index())
        {
            heroes[i].ActiveJob.JobLevel = i + 1;
            tile.Set(heroes[i]);
        }

        var spell = UnitFactory.Build(heroes[0].ActiveJob.Job.SpellSkill);
        var boxes = page.GetAllBelow<SkillBoxScript>();
        boxes[0].Set(spell, heroes[0], null, true);
        boxes[1].SetPlaceholder(null, "Touch to Select");
        boxes[2].SetLocked(null, 4);
        boxes[3].Set(spell, 5, 3, heroes[0]);
        boxes[4].Set(spell, 5, 100, heroes[0]);
        boxes[5].Set(spell, 1, 100, heroes[0]);

        var nodes = heroes[0].GetSkillTree().SkillNodes.Values.ToList();
        foreach (var (i, node) in page.GetAllBelow<SkillTreeNodeScript>().Index())
        {
            node.Set(nodes[i], null, i, i < 4);
        }

        foreach (var (i, job) in page.GetAllBelow<JobIconScript>().Index())
        {
            job.Set(HeroFactory.Instance.JobDefinitionVMs[i * 3], null, i == 2 ? 0 : 4);
            job.SetHighlighted(i == 0);
        }

        page.GetBelow<HeroSlotScript>()!.SetHero(heroes[0]);
        page.GetBelow<SmallHeroWidgetScript>()!.SetItem(heroes[1], (_, _) => false);
        page.GetBelow<HeroPortaitScript>()!.Set(SampleGame.PlaceHeroes(engine, 2)[2].Get<AIInterface>()!);
        page.GetAllBelow<Grid>().ForEach(grid => grid.Reposition());
    }
}
