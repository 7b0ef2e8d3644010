/*
 * Covers the effects that stay on a unit: buffs, damage over time, shields, stuns, silences and
 * their removal. A cast adds an effect to the target or refreshes and stacks one that is there;
 * Game.Run lets it tick and expire, and the tests read the effect list, the bonuses and the
 * health. The moments of cast and run are chosen so that a wrong refresh, order or end would show
 * in the numbers. The last tests cover units that refuse effects and bodies that are used again.
 */
namespace Vellumbra.Tests.Battle.Skills;

public class StatusTests : BattleFixture
{
    /// <summary>
    /// With diminishing returns the stacks add 0.3, 0.3 / 2 and 0.3 / 3, which makes 0.3, 0.45 and
    /// 0.55; a fourth adds nothing. In full they add 0.3 each. The limit is three, and a skill's
    /// own limit counts only when it is higher: 2 still allows 0.9, while 5 lets the fourth cast
    /// reach 1.2. Negative buffs mirror this.
    /// </summary>
    [Theory]
    [InlineData(0, false, 1, 0.3, 0.45, 0.55, 0.55)]
    [InlineData(0, true, 1, 0.3, 0.6, 0.9, 0.9)]
    [InlineData(2, true, 1, 0.3, 0.6, 0.9, 0.9)]
    [InlineData(5, true, 1, 0.3, 0.6, 0.9, 1.2)]
    [InlineData(0, false, -1, -0.3, -0.45, -0.55, -0.55)]
    public void Buffs_stack_up_to_the_limit(int ownLimit, bool inFull, int sign, params double[] expected)
    {
        var (hero, foe) = (Hero(), Foe(3));
        var skill = Skill(new TimedBuffActiveSkillModel { BuffPercentage = 0.3f * sign, BuffLength = 5, MaxStackSize = ownLimit, NoDimishingReturns = inFull });
        foreach (var strength in expected)
        {
            Cast(skill, hero, foe);
            Assert.Equal(strength, foe.GetBonus(BuffType.DamageBoost), 5);
            // The pause of 3 seconds is shorter than the buff's 5, but two pauses are longer. The
            // stacks survive only because each cast renews the time.
            Game.Run(3);
        }

        // Each stack takes an equal share along.
        var stacks = foe.GetStatusEffectStackCount("skill");
        Assert.True(foe.ConsumeStatusEffect("skill", 1));
        // A stack takes an average share, not the amount it added: 0.55 with three stacks becomes
        // 0.55 × 2 / 3, about 0.367, and not 0.45.
        Assert.Equal(expected[^1] * (stacks - 1) / stacks, foe.GetBonus(BuffType.DamageBoost), 5);
        // One stack fewer is left than is asked for, so the request is refused as a whole.
        Assert.False(foe.ConsumeStatusEffect("skill", stacks));
        // The last cast was 3 seconds before the stack was consumed, yet the buff lasts another 5
        // from there: consuming restarts its time.
        Game.Run(4.9);
        Assert.NotEmpty(foe.StatusEffects);
        Game.Run(0.2);
        Assert.Equal((0, 0), (foe.StatusEffects.Count, foe.GetBonus(BuffType.DamageBoost)));
    }

    [Fact]
    public void A_health_boost_leaves_nothing_behind()
    {
        var hero = Hero();
        hero.SetCurrentHealth(500);
        var skill = Skill(new TimedBuffActiveSkillModel { BuffType = BuffType.HealthBoost, BuffPercentage = 0.2f, BuffLength = 1, NoDimishingReturns = true });
        Cast(skill, hero, hero);
        Cast(skill, hero, hero);
        // Two full stacks of 0.2 raise the maximum to 1400, and current health keeps its
        // proportion, from 500 to 700. The end must undo both exactly, or repeated buffs would
        // heal or hurt.
        Assert.Equal((1400, 700), (Math.Round(hero.MaxHealth), Math.Round(hero.CurrentHealth)));
        Game.Run(1.1);
        Assert.Equal((1000, 500), (Math.Round(hero.MaxHealth, 3), Math.Round(hero.CurrentHealth, 3)));
    }

    [Fact]
    public void Damage_over_time_keeps_its_rhythm_when_it_is_refreshed()
    {
        // A million health lets the foe survive all the ticks.
        var (hero, other, foe) = (Hero(), Hero(1), Unit(UnitSide.Enemy, 3, 0, health: 1e6));
        // The tick effect deals about 1000, far more than the 50 of the tick itself, so a loss
        // above 900 marks a second in which it went off.
        var (onTick, onEnd) = (new BasicMeleeActiveSkillModel { Name = "tick", DamagePercentagePerLevel = 10 }, new TimedBuffActiveSkillModel { Name = "end", BuffLength = 99 });
        var model = new DotActiveSkillModel { TickTimeSeconds = 1, TotalTime = 5, DamagePercentagePerTick = 0.5f, OnTickEffect = onTick, OnEndEffect = onEnd };
        Cast(Skill(model), hero, foe);
        var dot = Assert.IsType<DamageOverTime>(Assert.Single(foe.StatusEffects));
        var first = dot.DamagePerTick;
        Assert.InRange(first, 48, 53);
        var losses = new List<double>();
        for (var step = 0; step < 10; step++)
        {
            var before = foe.CurrentHealth;
            Game.Run(0.5);
            if (step == 3)
            {
                // The refresh comes at 3.5 seconds, between two ticks, and from another caster. It
                // joins the effect that is already there, adds its own 50 or so per tick and
                // restarts the 5 seconds, so the end moves to 8.5.
                Cast(Skill(model), other, foe);
                Assert.Equal(2, dot.StackCount);
                Assert.InRange(dot.DamagePerTick, first + 48, first + 53);
            }

            Game.Run(0.5);
            losses.Add(before - foe.CurrentHealth);
        }

        // Ticks stay on the full seconds 1 to 8. Had the refresh restarted the rhythm, they would
        // fall on 4.5, 5.5 and so on up to 8.5, and the ninth entry would be true.
        Assert.Equal([true, true, true, true, true, true, true, true, false, false], losses.Select(loss => loss > 900));
        // The end effect is cast once the ticking is over, and it alone remains.
        Assert.Equal("end", Assert.Single(foe.StatusEffects).SkillModel!.Name);
    }

    [Fact]
    public void When_the_caster_has_left_healing_goes_on_and_damage_does_not()
    {
        var (hero, healer, foe) = (Hero(), Unit(UnitSide.Player, 1, 0), Foe(3));
        foe.SetCurrentHealth(500);
        Cast(Skill(new DotActiveSkillModel { TickTimeSeconds = 1, TotalTime = 3, DamagePercentagePerTick = 1 }, "burn"), hero, foe);
        // The caster goes back to the pool before the first tick at one second, so not even that
        // one may do damage.
        Game.Pools.Return(hero.Object);
        Game.Run(1.5);
        Assert.Equal(500, foe.CurrentHealth);
        Cast(Skill(new DotActiveSkillModel { TickTimeSeconds = 1, TotalTime = 3, HealingPercentagePerTick = 1 }, "mend"), healer, foe);
        Game.Pools.Return(healer.Object);
        Game.Run(4);
        // Three healing ticks of about 100 lift the foe from 500 to 800, although the healer has
        // left.
        Assert.InRange(foe.CurrentHealth, 780, 820);
        Assert.Empty(foe.StatusEffects);
    }

    /// <summary>What a hit of 100 does to the shielded, the attacker and the shield's caster.</summary>
    [Theory]
    [InlineData(ShieldType.DamageAbsorbing, 1, 0, 0, 0)]
    [InlineData(ShieldType.DamageAbsorbing, 0.6f, 40, 0, 0)]
    [InlineData(ShieldType.DamageImmunity, 0, 0, 0, 0)]
    [InlineData(ShieldType.Untargetable, 0, 0, 0, 0)]
    [InlineData(ShieldType.ReflectDamage, 0.5f, 0, 50, 0)]
    [InlineData(ShieldType.FixedDamage, 0.5f, 0, 50, 0)]
    [InlineData(ShieldType.SiphonDamage, 0.3f, 70, 0, 30)]
    public void A_shield_decides_who_takes_a_hit(ShieldType type, float share, double own, double attackers, double casters)
    {
        // Caster and bearer are different units, so the caster's share shows separately. A shield
        // of 0.6 × 100 absorbs 60 and lets 40 through. Reflecting at 0.5 costs the attacker 50 and
        // the bearer nothing. Siphoning at 0.3 splits the hit into 70 for the bearer and 30 for
        // the caster.
        var (caster, hero, foe) = (Hero(), Hero(1), Foe(3));
        Cast(Skill(new ShieldActiveSkillModel { ShieldType = type, DamagePercentagePerLevel = share, Duration = 5 }), caster, hero);
        Assert.Equal(type != ShieldType.Untargetable, hero.IsTargettable());
        Hit(hero, foe, 100);
        // Losses are rounded to the nearest five, since rolled amounts scatter a little.
        Assert.Equal([own, attackers, casters], new[] { hero, foe, caster }.Select(one => Math.Round((1000 - one.CurrentHealth) / 5) * 5));
        // Only the shield that was overrun, the one that let 40 through, is used up; the others
        // remain.
        Assert.Equal(own == 40 ? 0 : 1, hero.StatusEffects.Count);
    }

    [Fact]
    public void The_older_shield_takes_the_hits_and_striking_shields_answer_once()
    {
        var (hero, foe) = (Hero(), Foe(3));
        var skill = Skill(new ShieldActiveSkillModel { DamagePercentagePerLevel = 1, Duration = 5 });
        Cast(skill, hero, hero);
        Cast(skill, hero, hero);
        // The older shield of 100 takes 30 and 50 and has about 20 left. Of the 45 it stops 20,
        // and the other 25 reach the hero: the newer shield does not step in for the rest of that
        // hit and stays.
        foreach (var damage in new[] { 30, 50, 45 })
        {
            Hit(hero, foe, damage);
        }

        Assert.Equal((975, 1), (Math.Round(hero.CurrentHealth), hero.StatusEffects.Count));

        var striking = Skill(new ShieldActiveSkillModel { ShieldType = ShieldType.FixedDamage, DamagePercentagePerLevel = 1, Duration = 5 });
        // Both units carry the striking shield, so an answer to the hit meets a shield that could
        // answer again. Neither may lose health, and the exchange must end.
        var (one, other) = (Hero(5), Foe(6));
        Cast(striking, one, one, other);
        Hit(one, other, 100);
        Assert.Equal((1000, 1000), (one.CurrentHealth, other.CurrentHealth));

        // Siphoning off to oneself makes no sense, but the skill is cast all the same.
        Assert.True(Cast(Skill(new ShieldActiveSkillModel { ShieldType = ShieldType.SiphonDamage }), foe, foe));
        Assert.Empty(foe.StatusEffects);
    }

    [Fact]
    public void Stuns_and_silences_hold_their_unit_until_the_last_has_ended()
    {
        var (hero, foe, boss) = (Hero(), Foe(3), Unit(UnitSide.Enemy, 4, 0, "Boss"));
        var controller = foe.Get<BaseUnitController>()!;
        Cast(Skill(new BasicMeleeActiveSkillModel { StunChance = 1, StunDuration = 2 }), hero, foe);
        // The first stun has half a second left when the second of one second arrives. The end
        // moves from 2 to 2.5 seconds: still stunned at 1.8, free at 2.6. Adding the times up
        // would hold the foe until 3.
        Game.Run(1.5);
        Cast(Skill(new BasicMeleeActiveSkillModel { DamagePercentagePerLevel = 1, StunChance = 1, StunDuration = 1 }), hero, foe, boss);
        Assert.Single(foe.StatusEffects);
        Game.Run(0.3);
        Assert.Equal((true, false), (controller.IsStunned, boss.IsStunned()));
        Game.Run(0.8);
        Assert.Equal((false, 0), (controller.IsStunned, foe.StatusEffects.Count));

        Cast(Skill(new SilenceActiveSkillModel { Duration = 1 }, "hush"), hero, foe, boss);
        Game.Run(0.9);
        // The shorter silence of the same name comes with 0.1 seconds left and still prolongs it,
        // to 1.4 seconds after the first. The check at 1.3 would fail otherwise.
        Cast(Skill(new SilenceActiveSkillModel { Duration = 0.5f }, "hush"), hero, foe);
        Game.Run(0.4);
        Assert.True(controller.IsSilenced);
        // Another name makes a second effect beside the first. "hush" runs out 0.1 seconds later,
        // and its end must not lift the silence while "quiet" still holds. The boss took neither.
        Cast(Skill(new SilenceActiveSkillModel { Duration = 1 }, "quiet"), hero, foe);
        Assert.Equal((2, 0), (foe.StatusEffects.Count, boss.StatusEffects.Count));
        Game.Run(0.9);
        Assert.True(controller.IsSilenced);
        Game.Run(0.2);
        Assert.False(controller.IsSilenced);
    }

    [Fact]
    public void A_dispel_takes_the_oldest_effects_of_its_kind_first()
    {
        var (hero, foe) = (Hero(), Foe(3));
        Buff("two", 0.2f, 2);
        Buff("weak", -0.1f, 1);
        Buff("three", 0.2f, 3);
        // Four positive stacks are to go: both of "two", the oldest, and then two of "three",
        // leaving one. "weak" lies between them in age but is negative and is passed over.
        Cast(Skill(new DebuffActiveSkillModel { StacksToConsume = 4, StatusType = StatusType.Positive }), hero, foe);
        Assert.Equal([("weak", 1), ("three", 1)], foe.StatusEffects.Select(effect => (effect.SkillModel!.Name, effect.StackCount)));

        // Casting repeatedly under one name builds up stacks of one effect. Three is the most
        // these buffs reach without a limit of their own.
        void Buff(string name, float strength, int stacks)
        {
            for (var i = 0; i < stacks; i++)
            {
                Cast(Skill(new TimedBuffActiveSkillModel { BuffPercentage = strength, BuffLength = 9 }, name), hero, foe);
            }
        }
    }

    /// <summary>Which units refuse it, and are spared what else the hit sets off.</summary>
    [Theory]
    [InlineData("weaken", true, false)]
    [InlineData("strengthen", false, false)]
    [InlineData("silence", true, false)]
    [InlineData("burn", false, true)]
    [InlineData("shield", false, false)]
    public void Bosses_and_buildings_refuse_some_effects(string kind, bool bossRefuses, bool buildingRefuses)
    {
        var (hero, boss, building) = (Hero(), Unit(UnitSide.Enemy, 3, 0, "Boss"), Foe(5));
        building.Object.Layer = Layers.EnemyBuilding;
        var skill = Skill(kind switch
        {
            "weaken" => new TimedBuffActiveSkillModel { BuffPercentage = -0.1f, BuffLength = 9 },
            "strengthen" => new TimedBuffActiveSkillModel { BuffPercentage = 0.1f, BuffLength = 9 },
            "silence" => new SilenceActiveSkillModel { Duration = 9 },
            "burn" => new DotActiveSkillModel { TickTimeSeconds = 1, TotalTime = 9, DamagePercentagePerTick = 1 },
            _ => new ShieldActiveSkillModel { Duration = 9 },
        });
        var hits = new Counter();
        // The counter shows whether a refused effect also stops the on-hit skill that would come
        // with it.
        skill.OnHitSkillChances[hits] = 1;
        // The cast counts as done even when the target refuses its effect.
        Assert.True(Cast(skill, hero, boss));
        Assert.Equal((bossRefuses ? 0 : 1, bossRefuses ? 0 : 1), (boss.StatusEffects.Count, hits.Casts));
        Assert.True(Cast(skill, hero, building));
        // No effect stays on the building in any row, but only "burn" also holds back the on-hit
        // skill. The boss's share is subtracted because both casts use the same counter.
        Assert.Equal((0, buildingRefuses ? 0 : 1), (building.StatusEffects.Count, hits.Casts - (bossRefuses ? 0 : 1)));
    }

    [Fact]
    public void The_next_unit_in_a_body_inherits_nothing()
    {
        var (hero, foe) = (Hero(), Foe(3));
        ActiveSkillModelBase[] kinds =
        [
            new TimedBuffActiveSkillModel { BuffLength = 99, BuffPercentage = -0.5f }, new ShieldActiveSkillModel { Duration = 99 }, new SilenceActiveSkillModel { Duration = 99 },
            new DotActiveSkillModel { TotalTime = 99, TickTimeSeconds = 1 }, new BasicMeleeActiveSkillModel { DamagePercentagePerLevel = 1, StunChance = 1, StunDuration = 99 },
            new TriggeredSkillBuffActiveSkillModel { BuffLength = 99, TriggeredSkill = new HealthTriggeredSkill { TriggeredSkill = new BasicMeleeActiveSkillModel() } },
        ];
        // This list is fetched before the casts so that the same object can be checked after the
        // return: the skill lent by the buff must be out of it.
        var lent = foe.Combatant!.TriggeredSkills;
        foreach (var kind in kinds)
        {
            // Type names serve as skill names, which keeps the effects apart instead of stacking
            // them.
            Cast(Skill(kind, kind.GetType().Name), hero, foe);
        }

        // After its death too: a killing blow may still weaken the dead.
        foe.Kill();
        Cast(Skill(kinds[0], "late"), hero, foe);
        // The clone mark is added by hand; it too must be gone from the next unit.
        foe.Object.Add<CloneEffect>().Set(99, UnitSide.Enemy);
        Game.Pools.Return(foe.Object);
        var next = Foe(3);
        var controller = next.Get<BaseUnitController>()!;
        // The remaining checks mean something only if the pool really hands out the same body.
        Assert.Same(foe, next);
        Assert.Empty(lent);
        Assert.Equal((0, 0f, false, false, false), (next.StatusEffects.Count, next.GetBonus(BuffType.DamageBoost), controller.IsStunned, controller.IsSilenced, next.IsClone()));
        // An empty effect list is not enough: no effect object may still hang below the body
        // either.
        Assert.Empty(next.Object.GetAllBelow<IStatusEffect>(true));
    }

    /// <summary>
    /// Deals a plain hit that is not critical and ignores armour, so the given damage reaches the
    /// shields in full and the expected numbers stay simple.
    /// </summary>
    private static void Hit(AIInterface target, AIInterface by, double damage) =>
        target.DealDamage(by.Object, damage, damage, ElementType.Neutral, isCrit: false, isSkillDamage: true, 0, ignoresArmor: true, canBeBlocked: true, canBeDodged: true, canBeShielded: true);
}
