/*
 * Casts single skills on a simulated battlefield and checks what the cast itself decides: whether
 * it goes ahead, what it sets off, and which cooldowns it starts. The fixture supplies units by
 * position, wraps a model into a castable skill, and owns the game. Game time stands still until
 * Game.Run moves it on, so an assertion straight after a cast sees the immediate effects and one
 * after a run sees those that needed time. Counter skills, attached with a chance of 1, record how
 * often a follow-up was cast.
 */
namespace Vellumbra.Tests.Battle.Skills;

public class CastTests : BattleFixture
{
    [Fact]
    public void A_cast_is_refused_without_readiness_stacks_or_targets()
    {
        var (hero, foe) = (Hero(), Foe(3));
        (string Name, float Cooldown, bool Force, int Stacks, bool GivesNobody, bool OwnSearch, bool Expected)[] cases =
        [
            ("ready", 0, false, 0, false, false, true),
            ("cooling", 1, false, 0, false, false, false),
            ("cooling, but forced", 1, true, 0, false, false, true),
            ("too few stacks", 0, false, 2, false, false, false),
            ("an empty list", 0, false, 0, true, false, false),
            ("an empty list that is not asked for", 0, false, 0, true, true, true),
        ];
        // This gives the hero exactly one stack of "rage", lasting far beyond the test. The case
        // that asks for two stacks must therefore fail for want of one.
        Cast(Skill(new TimedBuffActiveSkillModel { BuffLength = 99 }, "rage"), hero, hero);
        foreach (var one in cases)
        {
            // A new skill for each case keeps the cooldown started by one case out of the next.
            var skill = Skill(new BasicMeleeActiveSkillModel
            {
                BaseCoolDown = 5,
                IgnoreTargetOverrides = one.OwnSearch,
                BuffSkillNameConsumedOnCast = one.Stacks > 0 ? "rage" : null,
                BuffSkillStacksConsumed = one.Stacks,
            });
            skill.CooldownRemaining = one.Cooldown;
            // Activate is called directly so that the case can pass an empty target list and the
            // force flag. With IgnoreTargetOverrides the skill does not use the given list, so an
            // empty one does not stop it.
            var done = skill.Activate(hero.Combatant!, hero.Side, hero.Object, hero.Object, one.GivesNobody ? [] : [foe.Object], one.Force);
            // The name is in both tuples only to show in a failure message which case broke. A
            // successful cast sets the cooldown to the full 5, even when it was forced at 1; a
            // refused one leaves it as it was.
            Assert.Equal((one.Name, one.Expected, one.Expected ? 5 : one.Cooldown), (one.Name, done, skill.CooldownRemaining));
        }

        // The refused cast that wanted two stacks must not have taken the one that was there.
        Assert.Equal(1, hero.GetStatusEffectStackCount("rage"));
    }

    /// <summary>
    /// The expected amounts are the products rounded up: 101 × 1.5 = 151.5 gives 152, and 75 × 0.5
    /// = 37.5 gives 38. 200 × 0.1f gives 21, because the float nearest to 0.1 is slightly larger
    /// and the product lands just above 20. With both percentages set, damage wins and healing
    /// stays 0.
    /// </summary>
    [Theory]
    [InlineData(101, 1.5f, 0, 152, 0)]
    [InlineData(200, 0.1f, 0, 21, 0)]
    [InlineData(75, 0, 0.5f, 0, 38)]
    [InlineData(100, 1, 1, 100, 0)]
    [InlineData(100, 0, 0, 0, 0)]
    public void A_missile_carries_damage_or_else_healing(double roll, float damage, float healing, double expectedDamage, double expectedHealing)
    {
        var (hero, foe) = (Unit(UnitSide.Player, 0, 0, "Hero", damage: roll), Foe(5));

        // The same object flies twice: nothing of the first flight may be left.
        Cast(Skill(new BasicRangedActiveSkillModel { ProjectilePrefabName = "Arrow", ProjectileSpeed = 50, DamagePercentagePerLevel = 9 }), hero, foe);
        Game.Run(2);
        // The draws are set after the first flight, directly before the cast under test, whose
        // amounts are then compared exactly.
        SetDraw(1, 0.46f, 0.5f);
        Cast(Skill(new BasicRangedActiveSkillModel
        {
            ProjectilePrefabName = "Arrow",
            ProjectileSpeed = 5,
            DamagePercentagePerLevel = damage,
            HealingPercentagePerLevel = healing,
        }), hero, foe);
        // No time has passed since the second cast, so the arrow is still in the air and its
        // values can be read. A second arrow in the scene would make Single fail.
        var arrow = Assert.Single(Game.Scene.FindAll<BasicProjectile>());
        Assert.Equal((expectedDamage, expectedHealing), (arrow.Damage, arrow.Healing));
        // The range leaves room for a little scatter around 5 but excludes the 50 of the first
        // flight.
        Assert.InRange(arrow.Speed, 4, 6);
    }

    /// <summary>For two targets: sounds, on-hit skills at the cast and in all, chained skills at the cast and in all.</summary>
    public static TheoryData<ActiveSkillModelBase, int, int, int, int, int> Kinds => new()
    {
        { new BasicMeleeActiveSkillModel(), 1, 2, 2, 1, 1 },
        { new BasicRangedActiveSkillModel { ProjectilePrefabName = "Arrow", ProjectileSpeed = 20 }, 1, 0, 2, 1, 1 },
        { new AoeMeleeActiveSkillModel { AoePrefabName = "FireBlast" }, 1, 2, 2, 1, 1 },
        { new AoeRangedActiveSkillModel { ProjectilePrefabName = "Meteor", ProjectileSpeed = 20, AoeRange = 3 }, 1, 0, 2, 1, 1 },
        { new BounceRangedActiveSkillModel { ProjectilePrefabName = "StarBlade", ProjectileSpeed = 20, TotalBounces = 1 }, 1, 0, 2, 1, 1 },
        { new WaveRangedActiveSkillModel { ProjectilePrefabName = "AirWave", ProjectileSpeed = 0.3f, Duration = 1 }, 1, 0, 2, 1, 1 },
        { new MeleeSweepActiveSkillModel { PrefabName = "BladeSweep", SweepSpeed = 1, SweepFullRotations = 0.2f, SweepLength = 7 }, 1, 0, 2, 1, 1 },
        { new AoeZoneActiveSkillModel { AoePrefabName = "FireZone", TimeToLive = 2, ProcTime = 1 }, 1, 2, 4, 1, 1 },
        { new ChargeActiveSkillModel { ChargePrefabName = "Rush" }, 1, 0, 1, 0, 1 },
        { new JumpActiveSkillModel { LeapPrefabName = "Leap" }, 1, 0, 1, 0, 1 },
        { new RetreatActiveSkillModel { RetreatPrefabName = "Retreat" }, 1, 0, 0, 0, 0 },
        { new TimedBuffActiveSkillModel(), 1, 2, 2, 1, 1 },
        { new ShieldActiveSkillModel { Duration = 1 }, 1, 2, 2, 1, 1 },
        { new DotActiveSkillModel { TotalTime = 1, TickTimeSeconds = 1 }, 1, 2, 2, 1, 1 },
        { new SilenceActiveSkillModel { Duration = 1 }, 1, 2, 2, 1, 1 },
        { new TriggeredSkillBuffActiveSkillModel { TriggeredSkill = new TimeTriggeredSkill { TriggeredSkill = new BasicMeleeActiveSkillModel() } }, 1, 2, 2, 1, 1 },
        { new DebuffActiveSkillModel(), 1, 1, 1, 1, 1 },
    };

    /// <summary>
    /// Missiles, waves and sweeps have struck nobody at the moment of the cast, hence 0 and later
    /// 2. The zone strikes both targets at once and again after one second, which makes 2 and then
    /// 4. Charge and jump reach one target only, and their chained skill waits for that contact. A
    /// retreat strikes nobody and so chains nothing.
    /// </summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void Each_kind_sets_off_what_belongs_to_it(ActiveSkillModelBase model, int sounds, int onHit, int onHitLater, int chained, int chainedLater)
    {
        var (hero, one, other) = (Hero(), Foe(6), Foe(0, 6));
        // The dispelling kind needs something to remove. Only the first foe carries this shield,
        // which is why that row expects one hit and not two. It lasts 9 seconds and so outlives
        // the run of 4.
        Cast(Skill(new ShieldActiveSkillModel { Duration = 9 }), hero, one);
        var (hit, chain) = (new Counter(), new Counter());
        (model.SoundNameOnActivate, model.DamagePercentagePerLevel) = ("no such sound", 0.1f);
        var skill = Skill(model);
        // Chances of 1 take luck out of the counts; separate counters tell on-hit skills from
        // chained ones.
        skill.OnHitSkillChances[hit] = 1;
        (skill.ChainedSkill, skill.ChainedSkillChance) = (chain, 1);

        Assert.True(Cast(skill, hero, one, other));
        Assert.Equal((onHit, chained), (hit.Casts, chain.Casts));
        Game.Run(4);
        Assert.Equal((onHitLater, chainedLater), (hit.Casts, chain.Casts));
        Assert.Equal(sounds, Game.Log.Lines.Count(line => line.Text == "Skill SFX not found - no such sound"));
        // By now each effect object has to be gone from the scene, the slow wave and the zone
        // included.
        Assert.Empty(Game.Scene.WithTag("Projectile"));
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    public void A_full_circle_strikes_everybody_once(float turns, int strikes)
    {
        var (hero, front) = (Hero(), Foe(2));
        // This foe stands behind the hero and is not among the targets of the cast. It is struck
        // only if the blade really comes round, so one turn gives 2 hits and two turns give 4.
        Foe(-2);
        var (skill, hit) = (Skill(new MeleeSweepActiveSkillModel { PrefabName = "BladeSweep", SweepSpeed = 1, SweepFullRotations = turns, SweepLength = 5 }), new Counter());
        skill.OnHitSkillChances[hit] = 1;
        Cast(skill, hero, front);
        Game.Run(4);
        Assert.Equal(2 * strikes, hit.Casts);
    }

    /// <summary>
    /// The first blow costs the rival about 100, its counter costs the hero about 100, and the
    /// hero's counter to that costs the rival another 100. There it must end: two sure counters
    /// could otherwise answer each other without limit. From 1000 each, the hero is left with about
    /// 900 and the rival with about 800.
    /// </summary>
    [Fact]
    public void Sure_counter_skills_answer_each_other_only_once()
    {
        var (hero, rival) = (Hero(), Unit(UnitSide.Enemy, 2, 0, "Hero"));
        foreach (var one in new[] { hero, rival })
        {
            one.Combatant!.SkillChances[Skill(new BasicMeleeActiveSkillModel { DamagePercentagePerLevel = 1, BaseCoolDown = 1 })] = 1;
        }

        Cast(Skill(new BasicMeleeActiveSkillModel { DamagePercentagePerLevel = 1 }), hero, rival);
        Assert.InRange(hero.CurrentHealth, 880, 910);
        Assert.InRange(rival.CurrentHealth, 780, 820);
    }

    [Fact]
    public void A_blow_that_also_heals_does_all_it_says()
    {
        var (hero, foe) = (Hero(), Foe(2));
        // Starting at half health leaves room for the healing: 500 − 100 + 300 = 700, give or take
        // the scatter of the rolls. At full health the maximum could hide part of it.
        foe.SetCurrentHealth(500);
        Cast(Skill(new BasicMeleeActiveSkillModel { DamagePercentagePerLevel = 1, HealingPercentagePerLevel = 3, StunChance = 1, StunDuration = 1 }), hero, foe);
        Assert.InRange(foe.CurrentHealth, 680, 720);
        Assert.True(foe.IsStunned());
    }

    /// <summary>
    /// The cooldown of 2 is multiplied by one minus the bonus: 0.5 gives 1, and −0.5 gives 3. A
    /// bonus of 0.9 would give 0.2, but the expected 0.5 shows that the gain is limited. The skill
    /// that is no main attack keeps its 2 seconds.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(0.9f, 0.5f)]
    [InlineData(-0.5f, 3)]
    public void Attack_speed_shortens_the_main_attacks_cooldown(float bonus, float expected)
    {
        var hero = Hero();
        Cast(Skill(new TimedBuffActiveSkillModel { BuffType = BuffType.AttackSpeed, BuffPercentage = bonus, BuffLength = 9 }), hero, hero);
        var (main, other) = (Skill(new BasicMeleeActiveSkillModel { BaseCoolDown = 2, IsMainAttack = true }), Skill(new BasicMeleeActiveSkillModel { BaseCoolDown = 2 }));
        main.StartCooldown(hero.Object);
        other.StartCooldown(hero.Object);
        Assert.Equal((expected, 2), (main.CooldownRemaining, other.CooldownRemaining));
    }

    [Fact]
    public void A_chained_skill_cools_down_only_along_with_its_parent()
    {
        var (parent, child) = (Skill(new BasicMeleeActiveSkillModel()), Skill(new BasicMeleeActiveSkillModel()));
        (parent.ChainedSkill, parent.CooldownRemaining, child.CooldownRemaining) = (child, 0.5f, 2);
        // The first tick takes the parent from 0.5 to 0, not below, and the child from 2 to 1.25.
        // In the second the parent is already ready, so the child stands still.
        parent.Tick(0.75f);
        parent.Tick(0.75f);
        Assert.Equal((0, 1.25f), (parent.CooldownRemaining, child.CooldownRemaining));
    }

    [Fact]
    public void A_healer_is_ready_only_when_somebody_is_hurt_and_waits_without_garbage()
    {
        var (hero, friend) = (Hero(), Unit(UnitSide.Player, 2, 0));
        var skill = Skill(new BasicMeleeActiveSkillModel { SkillType = ActiveSkillType.CastOnFriendlyButNotSelf, HealingPercentagePerLevel = 1 });
        // Nobody is hurt yet, so the skill is not ready. This call also comes before the
        // measurement, which keeps one-time allocations of a first call out of it.
        Assert.False(skill.CanActivate(hero.Combatant!, hero.Side, hero.Object, out _));
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++)
        {
            skill.CanActivate(hero.Combatant!, hero.Side, hero.Object, out _);
            SkillTargetSelector.GetFirstTarget(hero.Object, default, hero.Side, skill, 20);
        }

        // An object each time would be 24,000 bytes at least. When another thread's garbage is collected, up to 8,192 are counted that nobody took.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 8192);
        // With the friend at 10 health the same query succeeds. The hero must not appear in the
        // list, as the skill type excludes the caster.
        friend.SetCurrentHealth(10);
        Assert.True(skill.CanActivate(hero.Combatant!, hero.Side, hero.Object, out var targets));
        Assert.Equal([friend.Object], targets);
    }
}
