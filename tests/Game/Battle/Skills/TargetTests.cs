/*
 * Asks SkillTargetSelector whom a skill strikes: the skill type decides who qualifies, the target
 * type who comes first, and the count how many are kept. Units get known distances and health, and
 * what is found is compared with an expected order. Later tests look at random choices, and at a
 * result that is read after units have died or gone back to the pool.
 */
namespace Vellumbra.Tests.Battle.Skills;

public class TargetTests : BattleFixture
{
    [Theory]
    [InlineData(ActiveSkillType.CastOnEnemy, "creep boss clone hero")]
    [InlineData(ActiveSkillType.CastOnFriendly, "self friend ally")]
    [InlineData(ActiveSkillType.CastOnFriendlyButNotSelf, "friend ally")]
    [InlineData(ActiveSkillType.CastOnFriendlyCreep, "friend")]
    [InlineData(ActiveSkillType.CastOnEnemyCreep, "creep boss clone")]
    [InlineData(ActiveSkillType.CastOnEnemyHero, "boss hero")]
    [InlineData(ActiveSkillType.CastOnFriendlyHero, "self ally")]
    [InlineData(ActiveSkillType.CastOnSelfAndHitEnemy, "self")]
    [InlineData(ActiveSkillType.CastOnSelfAndHitFriendly, "self")]
    [InlineData(ActiveSkillType.NoTarget, "")]
    public void The_skill_type_says_who_is_struck(ActiveSkillType type, string expected)
    {
        // Names are expected nearest first, and the count of 20 exceeds the number of units, so
        // nobody is cut off. The friendly copy, the main base, the unit at 11.1 and the dead one
        // are there to be left out by every skill type.
        var self = Hero();
        (string Name, AIInterface Unit)[] all =
        [
            ("self", self), ("friend", Unit(UnitSide.Player, 1, 0)), ("ally", Hero(2)), ("copy", Unit(UnitSide.Player, 3, 0, "Clone")),
            ("creep", Foe(1)), ("boss", Unit(UnitSide.Enemy, 2, 0, "Boss")), ("clone", Unit(UnitSide.Enemy, 3, 0, "Clone")),
            ("hero", Unit(UnitSide.Enemy, 4, 0, "Hero")), ("base", Unit(UnitSide.Enemy, 5, 0, "MainBase")), ("far", Foe(11.1f)), ("dead", Foe(1)),
        ];
        all[^1].Unit.Kill();
        var found = SkillTargetSelector.GetTargets(self.Object, default, UnitSide.Player, type, TargetType.Closest, 10, 20, isMainAttack: false);
        Assert.Equal(expected, string.Join(' ', found.Select(one => all.First(unit => unit.Unit.Object == one).Name)));
    }

    [Theory]
    [InlineData(TargetType.LowestHealth, "b a d c")]
    [InlineData(TargetType.HighestHealth, "c a d b")]
    [InlineData(TargetType.LowestHealthExcludingFullHealth, "b a d")]
    [InlineData(TargetType.HighestHealthExcludingFullHealth, "a d b")]
    [InlineData(TargetType.Weakest, "a d b c")]
    [InlineData(TargetType.Strongest, "c b a d")]
    [InlineData(TargetType.Closest, "d c b a")]
    [InlineData(TargetType.Farthest, "a b c d")]
    public void The_target_type_says_who_comes_first(TargetType type, string expected)
    {
        // Health: a 50 of 100, b 80 of 1000, c 900 of 1000, d as a.
        var hero = Hero();
        // Each entry is distance, full health and current health. The health orders go by share: b
        // 8%, a and d 50%, c 90%; Weakest and Strongest go by points: 50, 50, 80, 900. Between the
        // equals a comes before d, and c with its 90% already counts as full.
        var units = new[] { (4, 100, 50), (3, 1000, 80), (2, 1000, 900), (1, 100, 50) }.Select(one =>
        {
            var unit = Unit(UnitSide.Enemy, one.Item1, 0, health: one.Item2);
            unit.SetCurrentHealth(one.Item3);
            return unit.Object;
        }).ToList();
        // The count of 2 shows that the units are sorted before the rest is cut off.
        foreach (var count in new[] { 4, 2 })
        {
            var found = SkillTargetSelector.GetTargets(hero.Object, default, UnitSide.Player, ActiveSkillType.CastOnEnemy, type, 10, count, isMainAttack: false);
            Assert.Equal(expected.Split(' ').Take(count), found.Select(one => "abcd"[units.IndexOf(one)].ToString()));
        }
    }

    [Fact]
    public void Main_attacks_fill_up_with_the_main_base_and_chance_spares_nobody()
    {
        var (hero, foe, home) = (Hero(), Foe(3), Unit(UnitSide.Enemy, 5, 0, "MainBase"));
        home.Object.Layer = Layers.EnemyBuilding;
        // The base takes a place that is left over: with 3 places it follows the foe, with 1 place
        // or without a main attack it is left out.
        Assert.Equal([foe.Object, home.Object], Find(TargetType.Closest, 3, true));
        Assert.Equal([foe.Object], Find(TargetType.Closest, 3, false));
        Assert.Equal([foe.Object], Find(TargetType.Closest, 1, true));

        _ = Foe(4);
        _ = Foe(5);
        // Three foes are in range now, and 50 draws of one must hit each of them at least once.
        Assert.Equal(3, Enumerable.Range(0, 50).Select(_ => Find(TargetType.Random, 1, false).Single()).Distinct().Count());

        IEnumerable<SceneObject> Find(TargetType type, int count, bool isMainAttack) =>
            SkillTargetSelector.GetTargets(hero.Object, default, UnitSide.Player, ActiveSkillType.CastOnEnemy, type, 10, count, isMainAttack);
    }

    [Fact]
    public void Chance_heals_whom_it_has_found()
    {
        var (healer, hurt, _) = (Hero(), Hero(1), Hero(2));
        hurt.SetCurrentHealth(1);
        var heal = Skill(new BasicMeleeActiveSkillModel { SkillType = ActiveSkillType.CastOnFriendly, TargetType = TargetType.Random, HealingPercentagePerLevel = 1 });
        for (var i = 0; i < 50; i++)
        {
            // CanActivate runs first and fills found, which the second argument then reads. A draw
            // may fail and leave the list empty, but it must not name a hero other than the hurt
            // one.
            Assert.Equal(heal.CanActivate(healer.Combatant!, UnitSide.Player, healer.Object, out var found) ? [hurt.Object] : [], found);
        }
    }

    [Theory]
    [InlineData(ActiveSkillType.CastOnEnemyCreep, true)]
    [InlineData(ActiveSkillType.CastOnEnemy, false)]
    public void A_search_for_creeps_leaves_out_who_dies_while_the_caster_winds_up(ActiveSkillType type, bool looksAgain)
    {
        var (hero, foe, other) = (Hero(), Foe(3), Foe(4));
        var found = SkillTargetSelector.GetTargets(hero.Object, default, UnitSide.Player, type, TargetType.Closest, 10, 1, isMainAttack: false);
        foe.Kill();
        // The search for creeps checks who is alive when its result is read, so the next nearest
        // steps in; the other search was settled at the call and still holds the dead foe.
        Assert.Equal(looksAgain ? other.Object : foe.Object, found.Single());
        Game.Pools.Return(foe.Object);
        Game.Pools.Return(other.Object);
        _ = Foe(3);
        _ = Foe(4);
        // The new foes stand at the same distances and may even use the same pooled objects, yet
        // the old result must not pick them up.
        Assert.Empty(found);
    }
}
