/*
 * Spawns a hero's body through BattleUnit and checks what ties it to the hero: a level-up reaches
 * the body while it fights but leaves no overlay on it once pooled, and a skill lent by a buff
 * outlasts the hero's refresh and goes with the buff.
 */
namespace Vellumbra.Tests.Battle.Units;

public sealed class HeroBodyTests : PlayerFixture
{
    [Fact]
    public void A_body_in_its_pool_does_not_grow_with_the_hero_who_fought_in_it()
    {
        Game.IsShown = true;
        var body = BattleUnit.Spawn(FirstHero, UnitSide.Player, default, default).Body!;
        FirstHero.AddLevels(5);
        Assert.Equal(FirstHero.Health, body.Get<AIInterface>()!.MaxHealth);

        Game.Pools.Return(body);
        // This level-up comes after the return, so an overlay below the body would mean the hero
        // still reaches it.
        FirstHero.AddLevels(5);
        Assert.Empty(body.GetAllBelow<UnitOverlayScript>(true));
    }

    [Fact]
    public void A_lent_skill_stays_until_its_buff_ends_whatever_the_hero_learns()
    {
        var body = BattleUnit.Spawn(FirstHero, UnitSide.Player, default, default).Body!;
        var buff = body.Add<TriggeredSkillBuff>();
        buff.Set(new() { BuffLength = 9, TriggeredSkill = new HealthTriggeredSkill { TriggeredSkill = new BasicMeleeActiveSkillModel() } }, body.Get<AIInterface>()!);
        FirstHero.Refresh();
        Assert.Equal([buff.TriggeredSkillInstance], FirstHero.TriggeredSkills);
        buff.Remove();
        Assert.Empty(FirstHero.TriggeredSkills);
    }
}
