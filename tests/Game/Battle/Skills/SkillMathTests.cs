/*
 * Tests the arithmetic behind a strike: armour, the amount a skill is worth, critical hits and
 * elemental resistance. SkillMath is called directly, without a hit being dealt; skills are cast
 * only to put buffs on the hero, which the formulas then read from the unit. Where chance plays a
 * part, the tests use bounds or chances of 0 and 1.
 */
namespace Vellumbra.Tests.Battle.Skills;

public class SkillMathTests : BattleFixture
{
    [Theory]
    [InlineData(0, 0.0000326)]
    [InlineData(1000, 0.0100126)]
    [InlineData(5000, 0.0361)]
    [InlineData(10000, 0.0935)]
    public void Armour_keeps_a_part_of_the_damage_off(double armour, double expected)
    {
        // Passing null for the unit leaves buffs out of it. Both sides are rounded to four
        // decimals, so the row without armour expects practically 0.
        Assert.Equal(expected, SkillMath.GetArmorReduction(null, armour), 4);
        var hero = Hero();
        Cast(Skill(new TimedBuffActiveSkillModel { BuffType = BuffType.ArmorBoost, BuffPercentage = 1, BuffLength = 9 }), hero, hero);
        // A boost of 1 adds the armour once more, so the buffed hero must get the same reduction
        // as twice the armour does without a buff.
        Assert.Equal(SkillMath.GetArmorReduction(null, armour * 2), SkillMath.GetArmorReduction(hero.Object, armour), 6);
    }

    [Theory]
    [InlineData(InputModifierType.CasterDamage, 100)]
    [InlineData(InputModifierType.CasterMaxHealth, 1000)]
    [InlineData(InputModifierType.CasterInverseCurrentHealth, 300)]
    [InlineData(InputModifierType.TargetCurrentHealth, 400)]
    [InlineData(InputModifierType.TargetInverseCurrentHealth, 600)]
    [InlineData(InputModifierType.TargetDamage, 100)]
    public void A_skills_amount_follows_from_what_it_reads(InputModifierType input, double expected)
    {
        var (hero, foe) = (Hero(), Foe(3));
        // Different losses keep the inputs apart: the hero at 700 of 1000 has an inverse of 300,
        // the foe at 400 one of 600.
        hero.SetCurrentHealth(700);
        foe.SetCurrentHealth(400);
        var skill = Skill(new BasicMeleeActiveSkillModel { InputModifierType = input });
        Assert.Equal(expected, SkillMath.GetInputValue(skill, hero, foe));
        // Rolls may stray by 5 percent either way, so 300 stays within 285 and 315. The last
        // condition shows that they do rise above the plain value.
        var rolls = Enumerable.Range(0, 200).Select(_ => SkillMath.RollSkillAmount(skill, hero, foe)).ToList();
        Assert.True(rolls.Min() >= expected * 0.95 && rolls.Max() <= expected * 1.05 && rolls.Max() > expected);
        // The caster's damage buff also raises amounts read from health or from the target: 300
        // becomes about 375.
        Cast(Skill(new TimedBuffActiveSkillModel { BuffPercentage = 0.25f, BuffLength = 9 }), hero, hero);
        Assert.InRange(SkillMath.RollSkillAmount(skill, hero, foe), expected * 1.2, expected * 1.3);
    }

    [Fact]
    public void Critical_hits_need_a_chance_above_the_targets_toughness_and_a_skill_that_strikes()
    {
        var (hero, foe) = (Hero(), Foe(3));
        var (strike, drain, pierce) = (new BasicMeleeActiveSkillModel(), new BasicMeleeActiveSkillModel { InputModifierType = InputModifierType.TargetMaxHealth }, new BasicMeleeActiveSkillModel { IgnoresArmor = true });
        // Even a chance of 1 gives no critical hit when the amount comes from the target's maximum
        // health or when the skill ignores armour.
        Assert.Equal([true, false, false], new[] { strike, drain, pierce }.Select(model => SkillMath.RollCrit(hero.Object, foe, 1, Skill(model))));
        Assert.False(SkillMath.RollCrit(hero.Object, foe, 0, Skill(strike)));
        // The critical bonus comes on top of the hit: 100 + 100 × 0.5 = 150.
        Assert.Equal(150, SkillMath.ApplyCritDamage(hero.Object, 100, 0.5));
        Assert.True(SkillMath.RollElementResist(ElementType.Fire, new Dictionary<ElementType, float> { [ElementType.Fire] = 1 }));
        // An element missing from the table counts as no resistance and must not throw.
        Assert.False(SkillMath.RollElementResist(ElementType.Ice, new Dictionary<ElementType, float> { [ElementType.Fire] = 1 }));
    }
}
