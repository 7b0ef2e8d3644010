/*
 * Plays the Quorrel struggle in simulated time, from the call that starts it to the waves that
 * follow. A test sets the captain's level and the roster, starts the battle, waits until enemies
 * are listed, and then kills, replaces or surrenders. What it checks is that three views agree:
 * the units in Struggle, the heroes in HeroMap and the tagged objects in the scene. Waves are
 * felled with a blow of 1e12, far beyond the health of the units here.
 */
namespace Vellumbra.Tests.Levels;

public class StruggleTests : LevelFixture
{
    /// <summary>
    /// Counts entries, dead or alive; a test that has just felled a wave and needs living enemies
    /// has to ask for IsDead as well.
    /// </summary>
    private bool HasBegun => Struggle.Enemies.Count > 0;

    [Theory]
    [InlineData(1, 1)]
    [InlineData(8, 3)]
    [InlineData(40, 9)]
    public void As_many_heroes_fight_as_a_formation_holds_against_up_to_two_more(int captainLevel, int fighters)
    {
        Player.CaptainLevel = captainLevel;
        // Eleven recruits and the first hero make twelve, more than the nine needed at level 40,
        // so the formation and not the roster sets the limit.
        Heroes.Heroes.AddRange(HeroFactory.Instance.GetNewHeroes(11, premium: false));
        Stages.ResumeQuorrelStruggle();
        RunUntil(() => HasBegun, 1);
        Assert.Equal(fighters, Struggle.PlayerHeroes.Count);
        Assert.InRange(Struggle.Enemies.Count, fighters, fighters + 2);
        // The strongest hero owned must be among those sent to fight.
        Assert.Equal(Heroes.Heroes.Max(hero => hero.PowerRating), Heroes.HeroMap.Keys.Max(hero => hero.PowerRating));
    }

    /// <summary>They pay six times as much to who has researched all of that.</summary>
    [Fact]
    public void Kills_pay_new_waves_come_and_the_fallen_get_up_again()
    {
        Player.CaptainLevel = 20;
        ResearchManager.Instance.SetState(new() { PlayerId = "me", ResearchItems = [new() { ResearchType = ResearchType.GoldDropAmount, UpgradeLevel = 10 }] });
        Stages.RestoreMapView();
        RunUntil(() => HasBegun, 1);
        // A copy, because deaths may change the battle's own list while the loop runs, and because
        // the size of this wave is needed afterwards.
        var wave = Struggle.Enemies.ToList();
        var count = wave.Count;
        // The hero's body is passed as the source of the blow, which lets the kills be credited to
        // that hero below.
        wave.ForEach(enemy => enemy.Ai.Value!.ApplyDamage(1e12, Struggle.PlayerHeroes[0].Body, handleDeath: true));
        // Each enemy pays a varying amount, so the bounds scale with the wave. Divided by the
        // sixfold bonus they are 2000 to 3980 per enemy.
        Assert.InRange(Gold, 12000 * count, 23880 * count);
        Assert.Equal(count, StatTracker.Instance.Kills[Heroes.HeroMap.Keys.Single()]);
        RunUntil(() => HasBegun, 8);

        var first = Struggle.PlayerHeroes[0];
        first.Ai.Value!.ApplyDamage(1e12, null, handleDeath: true);
        Assert.Empty(Heroes.HeroMap);
        // The hero returns as a new unit in the same slot, so the wait compares references; the
        // tag count then shows that the old body has gone.
        RunUntil(() => Struggle.PlayerHeroes[0] != first, 4);
        Assert.False(Struggle.PlayerHeroes[0].IsDead);
        Assert.Single(Game.Scene.WithTag("Hero"));
    }

    [Fact]
    public void Who_has_taken_up_another_job_fights_in_it_from_the_next_wave_on()
    {
        Stages.ResumeQuorrelStruggle();
        RunUntil(() => HasBegun, 1);
        // Half health is set before the job changes: the new body must keep the fraction, not the
        // points, since the maximum differs between jobs.
        Hero().SetCurrentHealth(Hero().MaxHealth / 2);
        FirstHero.ChangeJob(FindJob("Archer"));
        Struggle.Enemies.ToList().ForEach(enemy => enemy.Ai.Value!.ApplyDamage(1e12, null, handleDeath: true));
        RunUntil(() => Struggle.Enemies.Exists(enemy => !enemy.IsDead), 10);
        Assert.Equal(("Bow", FirstHero.Health), (Hero().Object.GetBelow<Figures.Figure>()!.WeaponType, Hero().MaxHealth));
        Assert.Equal(0.5, Hero().HealthFractionAsDouble, 6);
        Assert.Single(Game.Scene.WithTag("Hero"));

        // Looks the unit up afresh at each call, because the next wave may put another one in the
        // slot.
        static AIInterface Hero() => Struggle.PlayerHeroes[0].Ai.Value!;
    }

    [Fact]
    public void The_next_wave_meets_new_looks_and_nobody_who_has_retired()
    {
        Player.CaptainLevel = 4;
        var other = Hire("Archer");
        Stages.ResumeQuorrelStruggle();
        RunUntil(() => HasBegun, 1);
        Assert.Equal(2, Heroes.HeroMap.Count);
        // The clone takes the first hero's place in the roster while the old view model is still
        // fighting; the next wave must use the roster as it then stands.
        Heroes.ReplaceHeroViewModel(Heroes.CloneHero(FirstHero));
        Heroes.Heroes.Remove(other);
        Struggle.Enemies.ToList().ForEach(enemy => enemy.Ai.Value!.ApplyDamage(1e12, null, handleDeath: true));
        RunUntil(() => Struggle.Enemies.Exists(enemy => !enemy.IsDead), 10);
        Assert.Equal(Heroes.Heroes, Heroes.HeroMap.Keys);
        Assert.Single(Game.Scene.WithTag("Hero"));
    }

    [Fact]
    public void A_battle_that_is_called_off_behind_black_leaves_an_empty_field_and_a_clear_screen()
    {
        Stages.ResumeQuorrelStruggle();
        // Stops shortly after the start, while the screen transition is still under way, so that
        // surrender and restart both interrupt it.
        Game.Run(0.2);
        Struggle.Surrender();
        Game.Run(3);
        Assert.Empty(Game.Scene.WithTag("Hero"));
        Assert.Empty(Game.Scene.WithTag("Creep"));
        Assert.Equal(0, ScreenTransitionScript.Instance.BlackSprite.Alpha);

        Stages.ResumeQuorrelStruggle();
        Game.Run(0.2);
        // Starting again in mid-transition must replace the first start; two completed starts
        // would leave two heroes.
        Stages.ResumeQuorrelStruggle();
        Game.Run(3);
        Assert.Single(Game.Scene.WithTag("Hero"));
    }

    [Fact]
    public void A_fallen_enemy_stays_dead_when_its_body_is_given_to_somebody_else()
    {
        Stages.ResumeQuorrelStruggle();
        RunUntil(() => HasBegun, 1);
        var enemy = Struggle.Enemies[0];
        var (body, unit) = (enemy.Body!, (UnitViewModel)enemy.Ai.Value!.Combatant!);
        // No damage is dealt here: handing the body back to the pool is what ends this enemy. The
        // next spawn receives the same body, and the old unit must not seem alive through its new
        // tenant.
        Game.Pools.Return(body);
        Assert.Same(body, BattleUnit.Spawn(unit, "Creep", UnitSide.Player, default, default).Body);
        Assert.True(enemy.IsDead);
    }
}
