/*
 * Sets up sample screens of heroes, skills and jobs with chosen contents. The ScreenSample classes
 * each hand over an action that opens one popup, while HeroTilesSample starts the game itself and
 * fills a page of tiles. Lancer and Woodcutter prepare the first hero and are used by more than
 * one sample. They change the hero that HeroManager holds, not a copy, so the changes stay on it.
 */
namespace Vellumbra.Heroes.Jobs;

internal sealed class SkillSample() : ScreenSample<SkillViewModelPopupScript>(popup =>
{
    var hero = HeroManager.Instance.Heroes[0];
    popup.Show(UnitFactory.Build(hero.ActiveJob.Job.SpellSkill), hero, isSpell: true);
});

/// <summary>The tiles and boxes that the screens of heroes, skills and jobs are made of.</summary>
internal sealed class HeroTilesSample() : Sample("hero-tiles", engine =>
{
    /// <summary>
    /// Comes first, because everything below reads from the running game.
    /// </summary>
    SampleGame.Start(engine);
    var heroes = HeroManager.Instance.Heroes;
    var page = engine.Templates.Find("SampleHeroTiles").Build();
    foreach (var (i, tile) in page.GetAllBelow<HeroSmallIconScript>().Index())
    {
        // Levels follow the position: the first tile shows level 1, the second level 2. There have
        // to be at least as many heroes as tiles.
        heroes[i].ActiveJob.JobLevel = i + 1;
        tile.Set(heroes[i]);
    }

    var spell = UnitFactory.Build(heroes[0].ActiveJob.Job.SpellSkill);
    /// <summary>
    /// Boxes are addressed by position, so the template needs six or more of them.
    /// </summary>
    var boxes = page.GetAllBelow<SkillBoxScript>();
    boxes[0].Set(spell, heroes[0], null, highlighted: true);
    boxes[1].SetPlaceholder(null, "Touch to Select");
    boxes[2].SetLocked(null, 4);
    /// <summary>
    /// The same spell, which comes at level 5, seen from level 3 and then from level 100: once out
    /// of reach, once reached.
    /// </summary>
    boxes[3].Set(spell, 5, 3, heroes[0]);
    boxes[4].Set(spell, 5, 100, heroes[0]);
    boxes[5].Set(spell, 1, 100, heroes[0]);

    var nodes = heroes[0].GetSkillTree().SkillNodes.Values.ToList();
    foreach (var (i, node) in page.GetAllBelow<SkillTreeNodeScript>().Index())
    {
        // The level equals the position and the first four are open, so the first is open but not
        // yet learnt.
        node.Set(nodes[i], null, i, i < 4);
    }

    foreach (var (i, job) in page.GetAllBelow<JobIconScript>().Index())
    {
        // Takes each third job: 0, 3, 6 and so on. The third tile gets level 0, a job never had,
        // and the others level 4.
        job.Set(HeroFactory.Instance.JobDefinitionVMs[i * 3], null, i == 2 ? 0 : 4);
        // Has to follow Set, which would overwrite the highlight with its own shroud colour.
        job.SetHighlighted(i == 0);
    }

    page.GetAllBelow<Grid>().ForEach(grid => grid.Reposition());
});

internal sealed class SkillTreeSample() : ScreenSample<HeroSkillTreePopupScript>(popup => popup.Show(Lancer()))
{
    /// <summary>A lancer who has learnt half of its skills.</summary>
    public static JobBasedHeroViewModel Lancer()
    {
        var hero = HeroManager.Instance.Heroes[0];
        hero.ChangeJob(HeroFactory.Instance.JobDefinitionVMs.Single(job => job.Name == "Lancer"));
        var job = hero.ActiveJob;
        (job.MasteryTreeSeed, job.MasteryLevel) = (1, 3);
        // Mastery level 3 opens four tiers, so nothing is learnt beyond them. Nodes 4 and 7 stay
        // unlearnt to leave gaps.
        foreach (var node in hero.GetSkillTree().SkillNodes.Values.Where(node => node.NodeTier <= 4 && node.Id is not (4 or 7)))
        {
            // Higher ids get fewer levels, but at least 1: node 6 with 5 levels gets 5 - 2 = 3.
            job.SkillTreeNodeLevels[node.Id] = Math.Max(1, node.NumberOfLevels - (node.Id / 3));
        }

        foreach (var node in hero.GetMasteryTree(3).SkillNodes.Values.Where(node => node.NodeTier <= 4))
        {
            // Does nothing once the entry exists, so nodes from earlier rounds are kept.
            job.MasteryTreeNodeLevelsByMasteryLevel.TryAdd(3, []);
            // The first three tiers are filled, and nodes of the fourth get a single level.
            job.MasteryTreeNodeLevelsByMasteryLevel[3][node.Id] = node.NodeTier == 4 ? 1 : node.NumberOfLevels;
        }

        return hero;
    }
}

/// <summary>The moment in which a skill is learnt.</summary>
internal sealed class SkillNodeSample() : ScreenSample<SkillTreeNodePopup>(popup =>
{
    var hero = SkillTreeSample.Lancer();
    /// <summary>
    /// Node 4 is one that Lancer leaves out, so LevelUp takes it from 0 to its first level.
    /// </summary>
    popup.Show(hero.GetSkillTree().SkillNodes[4], hero, canLevelUp: true, 3, () => { }).LevelUp();
});

internal sealed class JobTreeSample() : ScreenSample<JobsPopupScript>(popup => popup.Show(JobDetailsSample.Woodcutter()));

/// <summary>
/// The callback does nothing, so pressing the button here would only close the panel.
/// </summary>
internal sealed class JobDetailsSample() : ScreenSample<JobDetailsPanelScript>(popup => popup.Show(Woodcutter(), HeroFactory.Instance.JobDefinitionVMs.Single(job => job.Name == "Lancer"), _ => { }))
{
    /// <summary>A hero who has had most of the simple jobs.</summary>
    public static JobBasedHeroViewModel Woodcutter()
    {
        var hero = HeroManager.Instance.Heroes[0];
        foreach (var (name, level) in new[] { ("Villager", 5), ("Swordsman", 3), ("Archer", 4), ("Rogue", 2), ("Guard", 5), ("Woodcutter", 6) })
        {
            // Makes the job the active one, so the level set next belongs to it. The last in the
            // list, Woodcutter, stays active.
            hero.ChangeJob(HeroFactory.Instance.JobDefinitionVMs.Single(job => job.Name == name));
            hero.ActiveJob.JobLevel = level;
        }

        // Once at the end, after the levels have been set by hand.
        hero.Refresh();
        return hero;
    }
}
