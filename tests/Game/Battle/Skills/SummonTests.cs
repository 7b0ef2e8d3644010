/*
 * Casts two skills that bring in units, one copying its targets and one calling creeps, and checks
 * who appears and who is gone once the time to live has passed. A test spawns its own units first,
 * so that the newcomers are what Units.Except leaves after Cast. Quiet switches the controllers of
 * those first units off, so that they do not act by themselves while the game runs on.
 */
namespace Vellumbra.Tests.Battle.Skills;

/// <summary>Units that skills bring onto the battlefield, made from the shipped creeps and jobs.</summary>
public class SummonTests : PlayerFixture
{
    private const int Skeleton = 1;

    private List<AIInterface> Units => [.. Game.Scene.FindAll<AIInterface>()];

    [Fact]
    public void Only_heroes_and_creeps_are_copied_and_the_copies_die_in_time()
    {
        var hero = Quiet(BattleUnit.Spawn(FirstHero, UnitSide.Player, default, default));
        var (creep, boss, clone, summoned) = (Creep("Creep", 1), Creep("Boss", 2), Creep("Clone", 3), Creep("Creep", 4));
        summoned.CanBeCloned = false;
        // The copies are made at half strength, so these values are noted to show that the
        // weakening does not reach the units that were copied.
        var before = (FirstHero.Health, FirstHero.Damage, creep.Combatant!.Health, FirstHero.IsClone);
        var skill = UnitFactory.Build(new IllusionActiveSkillModel { Name = "Mirror", BaseRange = 50, BaseNumberOfTargets = 5, CloneCount = 2, TimeToLive = 2, StrengthMultiplier = 0.5f });
        AIInterface[] all = [hero, creep, boss, clone, summoned];

        Assert.True(Cast(skill, hero, all));
        var clones = Units.Except(all).ToList();
        // Five units are aimed at, but the creeps tagged Boss and Clone and the one with
        // CanBeCloned off give nothing: two copies of the hero and two of the creep make 4.
        Assert.Equal(4, clones.Count);
        Assert.Equal(2, clones.Count(one => one.IsHero));
        Assert.All(clones, one => Assert.Equal(("Clone", UnitSide.Player, false, true, !one.IsHero), (one.Object.Tag, one.Side, one.CanBeCloned, one.IsClone(), one.ShowsSide)));
        Assert.All(clones, one => Assert.True(one.Combatant!.Health < hero.Combatant!.Health || !one.IsHero));
        Assert.Equal(before, (FirstHero.Health, FirstHero.Damage, creep.Combatant.Health, FirstHero.IsClone));
        // A copy as caster adds nobody, though the creep it aims at was copied before: 5 first
        // units and 4 copies stay 9.
        Cast(skill, clones[0], creep);
        Assert.Equal(9, Units.Count);

        Game.Run(3);
        Assert.Equal(all.Length, Units.Count(one => !one.IsDead()));
    }

    [Fact]
    public void Each_target_brings_every_creep_of_the_list_in_order()
    {
        var caster = Creep("Creep", 0, UnitSide.Enemy);
        var targets = new[] { Creep("Creep", 3), Creep("Creep", 6) };
        // The model is written out before the cast, since scaling a called creep must leave the
        // definition in the factory as it was.
        var before = ModelJson.Write(UnitFactory.Instance.GetCreepModel(Skeleton));
        var other = UnitFactory.Instance.CreepModels.First(creep => creep.Id != Skeleton).Id;
        var skill = UnitFactory.Build(new SpawnUnitActiveSkillModel
        {
            Name = "Call",
            BaseRange = 50,
            BaseNumberOfTargets = 2,
            CreepDefinitionIds = [Skeleton, Skeleton, other],
            SpawnPosition = SpawnPosition.OnTarget,
            StrengthRelativeToCaster = 1,
            TimeToLive = 1,
        });

        Assert.True(Cast(skill, caster, targets));
        var called = Units.Except([caster, .. targets]).ToList();
        // The whole list is worked through for one target before the next has its turn, and a
        // repeated id calls again: 2 targets times 3 ids make 6 creeps.
        Assert.Equal([Skeleton, Skeleton, other, Skeleton, Skeleton, other], called.Select(unit => ((CreepDefinition)((UnitViewModel)unit.Combatant!).Model).Id));
        Assert.All(called, unit => Assert.Equal((5, caster.Combatant, UnitSide.Enemy), (unit.Combatant!.Speed, ((UnitViewModel)unit.Combatant).Owner, unit.Side)));
        Assert.Equal(before, ModelJson.Write(UnitFactory.Instance.GetCreepModel(Skeleton)));

        Game.Run(2);
        Assert.Equal(3, Units.Count(one => !one.IsDead()));
    }

    private static bool Cast(SkillViewModel skill, AIInterface caster, params AIInterface[] targets) =>
        skill.Activate(caster.Combatant!, caster.Side, caster.Object, caster.Object, targets.Select(target => target.Object), ignoreCooldown: true);

    private static AIInterface Creep(string tag, float x, UnitSide side = UnitSide.Player) =>
        Quiet(BattleUnit.Spawn(UnitFactory.Instance.BuildScaledCreep(9, 9, Skeleton, 1, 1), tag, side, new Vector2(x, 0), default));

    /// <summary>The unit stands there and does nothing by itself.</summary>
    private static AIInterface Quiet(BattleUnit unit)
    {
        unit.Body!.Get<BaseUnitController>()!.IsOn = false;
        return unit.Ai.Value!;
    }
}
