/*
 * Compares the shipped table of mastery orbs with what MasteryOrbs.MakeAll builds, and then looks
 * at a few orbs by their values.
 */
namespace Vellumbra.Tests.Server;

public class MasteryOrbTests : PlayerFixture
{
    /// <summary>Players' records name orbs by their ids: the shipped table may not drift from the rule that made it.</summary>
    [Fact]
    public void The_shipped_orbs_are_those_of_the_rule()
    {
        var shipped = AssetBundleManager.GetDownloadedAssetBundle("item_definitions").Read<List<MasteryOrbBase>>("ItemDefinitions_MasteryOrbs");
        Assert.Equal(284, shipped.Count);
        // Compared as JSON text, so order, ids and values must all agree.
        Assert.Equal(ModelJson.Write(shipped), ModelJson.Write(MasteryOrbs.MakeAll()));

        Assert.Equal((1_100_051, 0.6), shipped.OfType<ItemBonusStatMultiplierOrb>()
            .Where(orb => orb is { ElementType: ElementType.Ice, Rarity: Rarity.Epic } && orb.StatMultipliers.ContainsKey(StatType.Damage))
            .Select(orb => (orb.Id, orb.StatMultipliers[StatType.Damage])).Single());
        var stun = shipped.OfType<AutoAttackAugmentOrb>().Single(orb => orb is { Name: "Attack Stun Orb", Rarity: Rarity.Ancient });
        // The chance lies in the effect being set off, 0.12 per hit. Once it is, the stun is
        // certain.
        Assert.Equal((0.12, 1), (stun.OnHitEffectChance, stun.OnHitEffect.StunChance));
        Assert.DoesNotContain(shipped.OfType<SkillAugmentOrb>(), orb => orb.Rarity < Rarity.Rare);
    }
}
