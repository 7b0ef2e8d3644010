/*
 * Plays small fights in game time and checks where the figures stand, who has an order and who is
 * dead. Make puts the figures on one line; orders then come directly, through clicks or from the
 * leader of a wave, and Game.Run lets time pass before the outcome is read. The checked distances
 * and times depend on walking speed and length of a blow, so a change to either can move them.
 */
using Vellumbra.Figures;
using Vellumbra.Unreached.Skirmish;

namespace Vellumbra.Tests.Unreached;

public sealed class SkirmishTests : GameFixture
{
    [Fact]
    public void A_hunter_walks_up_and_strikes_until_its_target_is_dead_and_gone()
    {
        var (hero, skeleton) = (Make("SkirmishHero", 0), Make("SkirmishSkeleton", 8));
        hero.AttackTarget(skeleton.Get<Alive>()!);
        Assert.True(hero.HasOrder);
        Game.Run(2.5);
        Assert.InRange(Math.Abs(hero.Object.Position.X - skeleton.Object.Position.X), 1.3f, 2.15f);

        // Ten blows in 1.4 s each; the skeleton strikes nobody without a leader to show it its enemies, but it strikes back.
        Game.Run(14);
        Assert.Equal((true, false, "Dead"), (skeleton.IsDead, hero.HasOrder, skeleton.Object.GetBelow<Figure>()!.Stance));
        Assert.True(hero.Get<Alive>()!.Hp < 100);
        Game.Run(5);
        Assert.False(skeleton.Exists);
    }

    [Fact]
    public void Another_order_stops_a_swing_that_has_not_landed()
    {
        // At 1.7 the ogre is already within striking distance, so no walk comes first, and 0.3 s
        // is well short of the 1.4 s of a blow.
        var (hero, skeleton) = (Make("SkirmishHero", 0), Make("SkirmishOgre", 1.7f));
        hero.AttackTarget(skeleton.Get<Alive>()!);
        Game.Run(0.3);
        hero.MoveToPoint(new Vector2(-3, 0));
        Game.Run(2);
        Assert.Equal((100, -3, false), (skeleton.Get<Alive>()!.Hp, hero.Object.Position.X, hero.HasOrder));
    }

    [Fact]
    public void Clicks_choose_send_and_set_on()
    {
        var scene = Game.Templates.Find("Skirmish").Build();
        // The second scene has to give way: after one step a single Controller is left, and it is
        // that of the first.
        Game.Templates.Find("Skirmish").Build();
        Game.Camera.Position = Vector2.Zero;
        var (hero, skeleton) = (Make("SkirmishHero", 0), Make("SkirmishSkeleton", 5));
        Game.Step();
        Assert.Single(Game.Scene.FindAll<Controller>());

        // Nobody is chosen yet, so a click on the skeleton gives no order; the next click only
        // chooses the hero.
        Click(new Vector2(5, 2));
        Assert.False(hero.HasOrder);
        Click(new Vector2(0, 2));
        Assert.False(hero.HasOrder);
        // The other button drops the choice, so the click on the ground after it sends nobody.
        Game.Input.OtherButtonDown();
        Game.Step();
        Click(new Vector2(-4, 9));
        Assert.False(hero.HasOrder);
        Click(new Vector2(0, 2));
        Click(new Vector2(-4, 9));
        Game.Run(4);
        // The click was at height 9, but the walk ends at 2.
        Assert.Equal(new Vector2(-4, 2), hero.Object.Position);
        Click(new Vector2(5, 2));
        Assert.True(hero.HasOrder);
        Assert.Equal(scene, Controller.Instance!.Object);
        Assert.False(skeleton.IsDead);
    }

    [Fact]
    public void Waves_attack_whoever_is_nearest()
    {
        var hero = Make("SkirmishHero", 0);
        var leader = Game.Templates.Find("Skirmish").Build().Get<AI_Controller>()!;
        Game.Step();
        leader.SpawnSkeletons();
        Game.Run(0.1);
        var minions = Game.Scene.FindAll<Minion>();
        Assert.Equal(3, minions.Count);
        Assert.All(minions, minion => Assert.True(minion.Get<CharController>()!.HasOrder));
        Game.Run(20);
        Assert.True(hero.IsDead);
    }

    private void Click(Vector2 place)
    {
        Game.Input.PointerDown(Game.Camera.ToCanvas(place));
        // A frame between press and release lets the game see each of them.
        Game.Step();
        Game.Input.PointerUp(Game.Camera.ToCanvas(place));
        Game.Step();
    }

    private CharController Make(string template, float x)
    {
        // Built inactive so that the figure already stands in its place when it wakes up.
        var made = Game.Templates.Find(template).Build(null, active: false);
        made.Position = new Vector2(x, 0);
        made.Active = true;
        return made.Get<CharController>()!;
    }
}
