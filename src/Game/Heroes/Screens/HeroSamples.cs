namespace Vellumbra.Heroes.Screens;

/// <summary>The tiles and boxes that hero screens are made of.</summary>
internal sealed class HeroTilesSample : ISample
{
    public string Name => "hero-tiles";

    public void Show(Engine engine)
    {
        SampleGame.Start(engine);
        UIUpdater.Instance.Object.Find("HeroesButton")!.Get<Toggle>()!.Value = true;
        var hero = HeroManager.Instance.Heroes[0];
        var page = engine.Templates.Find("SampleHeroTiles").Build(engine.Canvas.Screen("HeroesPanel"));
        engine.Canvas.Screen("HeroesPanel")!.Find("Soon")?.Active = false;
        foreach (var tile in page.GetAllBelow<HeroSmallIconScript>().Index())
        {
            var one = HeroManager.Instance.Heroes[tile.Index];
            one.ActiveJob.JobLevel = tile.Index + 1;
            tile.Item.Set(one);
        }

        var boxes = page.GetAllBelow<SkillBoxScript>();
        var spell = UnitFactory.Build(hero.ActiveJob.Job.SpellSkill);
        boxes[0].Set(spell, hero, null, true);
        boxes[1].SetPlaceholder(null, "Touch to Select");
        boxes[2].SetLocked(null, 4);
        boxes[3].Set(spell, 5, 3, hero);
        boxes[4].Set(spell, 5, 100, hero);
        boxes[5].Set(spell, 1, 100, hero);

        var nodes = hero.GetSkillTree().SkillNodes.Values.ToList();
        foreach (var node in page.GetAllBelow<SkillTreeNodeScript>().Index())
        {
            node.Item.Set(nodes[node.Index], null, node.Index % 4, node.Index < 5);
        }

        foreach (var job in page.GetAllBelow<JobIconScript>().Index())
        {
            job.Item.Set(HeroFactory.Instance.JobDefinitionVMs[job.Index * 3], null, job.Index == 2 ? 0 : 4);
            job.Item.SetHighlighted(job.Index == 0);
        }

        page.GetBelow<HeroInfoPanelScript>()!.SetHero(hero, true, false);
        page.GetAllBelow<Grid>().ForEach(grid => grid.Reposition());
    }
}

internal sealed class HeroStatsSample : ISample
{
    public string Name => "hero-stats";

    public void Show(Engine engine)
    {
        SampleGame.Start(engine);
        HeroStatsPopupScript.Instance.Show(HeroManager.Instance.Heroes[0]);
    }
}

internal sealed class SkillSample : ISample
{
    public string Name => "skill";

    public void Show(Engine engine)
    {
        SampleGame.Start(engine);
        var hero = HeroManager.Instance.Heroes[0];
        SkillViewModelPopupScript.Instance.Show(UnitFactory.Build(hero.ActiveJob.Job.SpellSkill), hero, true);
    }
}
