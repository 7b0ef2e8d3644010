/*
 * Follows effects that live on after the cast, such as missiles, charges, zones, waves, retreats
 * and bursts, until they have struck or ended. Each test places units at chosen distances, starts
 * the effect, moves the game on with Game.Run and reads health, positions and hit counts. Units
 * and effect objects come from pools and are used again, so an effect must not mistake a body's
 * next unit for its old target. Most strikes are worth about 100 of 1000 health, which is why
 * narrow health ranges can tell one strike from two.
 */
namespace Vellumbra.Tests.Battle.Skills;

public class EffectTests : BattleFixture
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_meant_for_a_fallen_unit_does_not_strike_the_next_in_its_body(bool falls)
    {
        var (hero, foe) = (Hero(), Foe(6));
        Cast(Skill(new BasicRangedActiveSkillModel { ProjectilePrefabName = "Arrow", ProjectileSpeed = 10, DamagePercentagePerLevel = 1 }), hero, foe);
        Cast(Skill(new AoeZoneActiveSkillModel { AoePrefabName = "FireZone", TimeToLive = 9, ProcTime = 5, ShouldTrackTarget = true }), hero, foe);
        // The foe has to fall while the arrow is on its way and the zone is following it.
        Game.Run(0.3);
        if (falls)
        {
            Game.Pools.Return(foe.Object);
        }

        // If the foe was returned, the pool hands out the same body again, now on the hero's side
        // and at another place. Otherwise this is a second object.
        var next = Unit(UnitSide.Player, 0, 9);
        Assert.Equal(falls, next == foe);
        Game.Run(1);
        // The new unit must be unhurt either way. When the foe fell, both variables name one
        // object, so its health is 1000 too; when it did not, the arrow must have hurt it.
        Assert.Equal((1000, falls), (next.CurrentHealth, foe.CurrentHealth == 1000));
        // The zone stays where its target was and does not follow the reused body to (0, 9).
        Assert.Equal(new Vector2(6, 0), Assert.Single(Game.Scene.FindAll<ZoneAoe>()).Object.Position);
    }

    /// <summary>
    /// TotalBounces counts the first strike too: 3 gives three units struck and 1 gives one. With 9
    /// the five foes run out first, and at a distance of 11 the missile finds no second target.
    /// </summary>
    [Theory]
    [InlineData(3, 2, 3)]
    [InlineData(1, 2, 1)]
    [InlineData(9, 2, 5)]
    [InlineData(9, 11, 1)]
    public void A_bouncing_missile_strikes_each_unit_once_and_none_too_far_off(int bounces, float apart, int expected)
    {
        var hero = Hero();
        var foes = Enumerable.Range(0, 5).Select(i => Foe(5 + (i * apart))).ToList();
        Cast(Skill(new BounceRangedActiveSkillModel { ProjectilePrefabName = "StarBlade", ProjectileSpeed = 30, TotalBounces = bounces, DamagePercentagePerLevel = 1 }), hero, foes[0]);
        Game.Run(6);
        Assert.Equal(expected, foes.Count(foe => foe.CurrentHealth < 1000));
        // The lower bound allows one strike of about 100, so a foe struck twice would fall out of
        // the range.
        Assert.All(foes, foe => Assert.InRange(foe.CurrentHealth, 890, 1000));
    }

    [Fact]
    public void A_charge_strikes_once_on_contact_and_not_at_all_when_the_target_falls()
    {
        // The bystander stands halfway along the path and is also passed as a second target, yet
        // must stay unhurt.
        var (hero, foe, bystander) = (Hero(), Foe(9), Foe(5));
        var (hit, chain) = (new Counter(), new Counter());
        var skill = Skill(new ChargeActiveSkillModel { ChargePrefabName = "Rush", DamagePercentagePerLevel = 1 });
        (skill.OnHitSkillChances[hit], skill.ChainedSkill, skill.ChainedSkillChance) = (1, chain, 1);
        Cast(skill, hero, foe, bystander);
        Game.Run(0.7);
        Assert.True(foe.CurrentHealth < 1000);

        // It touches the target again while it fades.
        var place = foe.Object.Position;
        // Moving the foe far away and back makes it enter the charge's reach a second time; the
        // hit must not count again.
        foe.Object.Position = new Vector2(90, 0);
        Game.Run(0.05);
        foe.Object.Position = place;
        Game.Run(2);
        Assert.Equal((1, 1, 1000), (hit.Casts, chain.Casts, bystander.CurrentHealth));
        Assert.InRange(foe.CurrentHealth, 890, 910);
        // The hero stops near the target but not exactly on it.
        Assert.InRange(Vector2.Distance(hero.Object.Position, place), 0.1f, 4);

        // Back at the origin, the hero's X shows how far the second charge got. The foe dies on
        // the way, so the counters stay at 1 and the hero comes to rest between 1 and 5, well
        // short of the target.
        hero.Object.Position = default;
        Cast(skill, hero, foe);
        Game.Run(0.2);
        foe.Kill();
        Game.Run(2);
        Assert.Equal((1, 1), (hit.Casts, chain.Casts));
        Assert.InRange(hero.Object.Position.X, 1, 5);
    }

    /// <summary>
    /// A life of 2 with an interval of 1 gives strikes at 0 and 1, but none at the end; a life of
    /// 2.5 adds the one at 2. An interval of 0 still gives a limited number, three within a quarter
    /// of a second.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 2)]
    [InlineData(2.5f, 1, 3)]
    [InlineData(0.25f, 0, 3)]
    public void A_zone_strikes_at_once_and_then_in_its_rhythm(float life, float interval, int strikes)
    {
        var (hero, foe) = (Hero(), Foe(5));
        var hits = new Counter();
        var skill = Skill(new AoeZoneActiveSkillModel { AoePrefabName = "FireZone", TimeToLive = life, ProcTime = interval, DamagePercentagePerLevel = 1 });
        skill.OnHitSkillChances[hits] = 1;
        Cast(skill, hero, foe);
        Assert.Equal(1, hits.Casts);
        // The run goes 1.5 seconds past the zone's life, so a strike that came too late would be
        // counted.
        Game.Run(life + 1.5);
        Assert.Equal(strikes, hits.Casts);
        Assert.Empty(Game.Scene.WithTag("Projectile"));
    }

    [Fact]
    public void A_wave_hurts_the_others_and_the_main_base_a_little_but_no_friend()
    {
        var (hero, foe, friend, home) = (Hero(), Foe(4), Unit(UnitSide.Player, 6, 0), Unit(UnitSide.Enemy, 8, 0, "MainBase"));
        home.Object.Layer = Layers.EnemyBuilding;
        var model = new WaveRangedActiveSkillModel { ProjectilePrefabName = "AirWave", ProjectileSpeed = 0.3f, Duration = 1, DamagePercentagePerLevel = 1 };
        Cast(Skill(model), hero, foe);
        Game.Run(1);
        Assert.Equal((1000, 1000), (friend.CurrentHealth, home.CurrentHealth));
        Assert.InRange(foe.CurrentHealth, 890, 910);

        // Only as a main attack does the wave hurt the base, and then with about a tenth: 10
        // instead of 100. The threat it earns there is still the full 100.
        model.IsMainAttack = true;
        Cast(Skill(model), hero, foe);
        Game.Run(1);
        Assert.InRange(home.CurrentHealth, 989, 991);
        Assert.InRange(home.ThreatTable[hero.Object], 95, 105);
    }

    /// <summary>
    /// Both casts name the enemy side, but the caster's own side sets the direction. The hero goes
    /// down from Y 4 to about 1, the foe up from 0 to about 3.
    /// </summary>
    [Fact]
    public void A_retreat_leads_home_whatever_side_the_cast_is_for()
    {
        var (hero, foe) = (Hero(3, 4), Foe(9));
        var skill = Skill(new RetreatActiveSkillModel { RetreatPrefabName = "Retreat", Distance = 3 });
        skill.Activate(hero.Combatant!, UnitSide.Enemy, hero.Object, hero.Object, [foe.Object], ignoreCooldown: true);
        skill.Activate(foe.Combatant!, UnitSide.Enemy, foe.Object, foe.Object, [hero.Object], ignoreCooldown: true);
        Game.Run(1);
        Assert.InRange(hero.Object.Position.Y, 1, 1.3f);
        Assert.InRange(foe.Object.Position.Y, 2.7f, 3);
    }

    [Fact]
    public void A_burst_strikes_so_many_units_at_most_and_pushes_them_away()
    {
        var hero = Hero();
        var foes = Enumerable.Range(0, 4).Select(i => Foe(5 + i)).ToList();
        var burst = Game.Pools.Take(Game.Templates.Find("GroundSlam"));
        (burst.Position, burst.Get<SelfAoe>()!.MaxHits) = (new Vector2(5, 0), 3);
        // The values must be in place before the object becomes active, because the burst strikes
        // at that moment and not on a later frame.
        var effect = burst.Get<SelfAoe>()!;
        (effect.Shooter, effect.SkillViewModel, effect.Owner, effect.AoeRange) = (hero.Object, Skill(new AoeMeleeActiveSkillModel()), UnitSide.Player, 3);
        (effect.Damage, effect.PushbackForce) = (50, 1);
        burst.Active = true;
        Assert.Equal([true, true, true, false], foes.Select(foe => foe.CurrentHealth < 1000));
        // The push grows with the distance from the centre at 5: the foe standing on it gets 0,
        // those one and two away get 1 and 2. The fourth is beyond the limit of three hits and is
        // not moved.
        Assert.Equal([0, 1, 2, 0], foes.Select(foe => foe.Get<Body>()!.Velocity.X));
        Game.Run(2.1);
        Assert.False(burst.IsActive);
    }
}
