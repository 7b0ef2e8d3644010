/*
 * Compares the shipped definitions, read straight from their bundles, with what the factories
 * hold, and checks each active skill in the job trees.
 */
namespace Vellumbra.Tests.Factories;

public class ShippedSkillTests : PlayerFixture
{
    /// <summary>What could not be cast would silently be missing from the game.</summary>
    [Fact]
    public void Every_shipped_skill_can_be_cast()
    {
        var creeps = AssetBundleManager.GetDownloadedAssetBundle("creep_definitions").ReadAll<CreepDefinition>();
        var jobs = AssetBundleManager.GetDownloadedAssetBundle("job_definitions").ReadAll<JobTypeDefinition>();
        var trees = AssetBundleManager.GetDownloadedAssetBundle("job_skill_definitions").ReadAll<SkillTree>();
        var learnt = trees.SelectMany(tree => tree.SkillNodes.Values).OfType<ActiveSkillTreeNode>().Select(node => node.ActiveSkillModel);

        // Counts are compared because a definition dropped while loading would show only as a
        // smaller number.
        Assert.Equal(creeps.Count, UnitFactory.Instance.CreepModels.Count);
        Assert.Equal(jobs.Count, HeroFactory.Instance.JobDefinitions.Count);
        // The lookup lets the check find out whether a creep named by a skill exists.
        Assert.All(learnt, skill => Assert.True(SkillCheck.IsSound(skill, "a tree", id => UnitFactory.Instance.GetCreepModel(id) != null), skill.Name));
    }
}
