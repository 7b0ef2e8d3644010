/*
 * Checks that unusable skill definitions are found before a battle, and that usable ones are built
 * into the right kind of skill object. SkillCheck.IsSound judges one model together with the
 * skills nested in it, and LeaveOutBroken applies such a judgement to whole units.
 * UnitFactory.Build then turns a model into its view model, nested skills included.
 */
using Vellumbra.Battle.Skills.Attack;

namespace Vellumbra.Tests.Battle.Skills;

public class SkillCheckTests : BattleFixture
{
    /// <summary>
    /// A prefab name must exist and also suit the kind: "AirWave" serves the wave skill but is
    /// refused for an arrow. Only creep 7 is known, so one unknown id spoils the list. The last row
    /// hides its fault two levels down, in the on-hit effect of a tick effect, where the burst has
    /// no prefab name.
    /// </summary>
    public static TheoryData<ActiveSkillModelBase?, bool> Skills => new()
    {
        { null, false },
        { new BasicMeleeActiveSkillModel(), true },
        { new BasicRangedActiveSkillModel { ProjectilePrefabName = "Arrow" }, true },
        { new BasicRangedActiveSkillModel { ProjectilePrefabName = "Arow" }, false },
        { new BasicRangedActiveSkillModel { ProjectilePrefabName = "AirWave" }, false },
        { new AoeRangedActiveSkillModel { ProjectilePrefabName = "Arrow" }, false },
        { new SpawnUnitActiveSkillModel { CreepDefinitionIds = [7, 7] }, true },
        { new SpawnUnitActiveSkillModel { CreepDefinitionIds = [7, 8] }, false },
        { new SpawnUnitActiveSkillModel { CreepDefinitionIds = [7], SpawnPosition = (SpawnPosition)9 }, false },
        { new IllusionActiveSkillModel { CloneCount = 1000, TimeToLive = 1 }, false },
        { new TriggeredSkillBuffActiveSkillModel(), false },
        { new DotActiveSkillModel { OnTickEffect = new BasicMeleeActiveSkillModel { OnHitEffect = new AoeMeleeActiveSkillModel() } }, false },
    };

    [Theory]
    [MemberData(nameof(Skills))]
    public void Skills_that_could_not_be_cast_are_found(ActiveSkillModelBase? skill, bool expected)
    {
        Assert.Equal(expected, SkillCheck.IsSound(skill, "somebody", id => id == 7));
        // Each refused skill is reported with a single log line, even when the fault is nested; a
        // sound one is not mentioned.
        Assert.Equal(expected ? 0 : 1, Game.Log.Lines.Count);
    }

    [Fact]
    public void A_unit_loses_its_broken_skills_and_goes_with_its_main_attack()
    {
        // The bad skill is a burst without a prefab name.
        var (good, bad) = (new BasicMeleeActiveSkillModel(), new AoeMeleeActiveSkillModel());
        BasicUnitModel[] units =
        [
            new() { Name = "sound", MainAttack = good, ActiveSkills = [bad, good, bad], TriggeredSkills = [new TimeTriggeredSkill { TriggeredSkill = bad }] },
            new() { Name = "broken", MainAttack = bad },
        ];
        // A unit without a usable main attack is dropped entirely. The other keeps one of its
        // three active skills and loses its only triggered one.
        var left = Assert.Single(SkillCheck.LeaveOutBroken(units, _ => false));
        Assert.Equal(("sound", 1, 0), (left.Name, left.ActiveSkills!.Count, left.TriggeredSkills!.Count));

        // Other games read the same definitions.
        Assert.Equal(3, units[0].ActiveSkills!.Count);
    }

    [Fact]
    public void The_factory_tells_apart_kinds_that_derive_from_each_other()
    {
        // IsType accepts only the exact class. A factory that tested for a base kind before a
        // derived one would fail here.
        Assert.IsType<BounceRangedSkillViewModel>(UnitFactory.Build(new BounceRangedActiveSkillModel()));
        Assert.IsType<AoeRangedSkillViewModel>(UnitFactory.Build(new AoeRangedActiveSkillModel()));
        var model = new BasicRangedActiveSkillModel { BaseCoolDown = 4, OnHitEffect = new ChargeActiveSkillModel { BaseCoolDown = 6 } };
        var skill = UnitFactory.Build(model);
        Assert.IsType<BasicRangedSkillViewModel>(skill);
        // The skill starts with its full cooldown of 4, its on-hit skill with 3, half of its own
        // 6.
        Assert.Equal((4, 3), (skill.CooldownRemaining, skill.OnHitSkill!.CooldownRemaining));
        Assert.Throws<NotSupportedException>(() => UnitFactory.Build((ITriggeredSkill?)null));
    }
}
