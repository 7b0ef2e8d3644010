/*
 * Checks that Engine.Pools hands out objects as their template describes them, whatever was done
 * to them before. Take gives an inactive object that the test switches on, Return switches it off
 * and keeps it for the next Take of the same template. Arrow is shared by the tests, but the pools
 * belong to the fixture's Engine, so no arrow passes from one test to another.
 */
namespace Vellumbra.Tests;

public class PoolTests : EngineFixture
{
    private static readonly Template Arrow = new(new TemplateNode("Arrow") { Tag = "Projectile", Position = new(1, 2) }
        .With<Probe>(p => p.Name = "arrow ")
        .With(new TemplateNode("Tail")));

    [Fact]
    public void A_reused_object_has_the_templates_values_and_nothing_of_its_last_life()
    {
        var first = Engine.Pools.Take(Arrow);
        first.Active = true;
        var probe = first.Get<Probe>()!;
        probe.Name = "changed";
        // Set after the activation, so "created" and "enabled" are not in the log.
        probe.Log = Log;
        first.LocalScale = new(3, 3);
        first.Tag = "Boss";
        first.Add<Probe>();
        _ = new SceneObject("glow", first);
        first.Find("Tail")!.Active = false;
        Tween.Value(first, 0, 1, 1, _ => Log.Add("tween"));
        probe.After(0, () => Log.Add("timer"));
        Engine.Pools.Return(first);
        // A second return must change nothing; otherwise the last assertion could get the same
        // arrow twice.
        Engine.Pools.Return(first);
        Engine.Run(0.1);
        // The tween and the timer were due within the 0.1 seconds, but ended with the return.
        Assert.Equal(["changeddisabled"], Log);

        var second = Engine.Pools.Take(Arrow);
        Assert.Same(first, second);
        Assert.Equal("arrow ", probe.Name);
        Assert.Equal(("Projectile", 1, 1, true), (second.Tag, second.Components.Count, second.Children.Count, second.Find("Tail")!.Active));
        Assert.Equal(1, second.LocalScale.X);
        Assert.False(second.IsActive);
        Assert.NotSame(second, Engine.Pools.Take(Arrow));
    }

    [Fact]
    public void An_object_that_returns_itself_when_it_is_switched_off_is_handed_out_once()
    {
        var arrow = Engine.Pools.Take(Arrow);
        arrow.Active = true;
        // Return switches the arrow off, which calls this step, which calls Return again before
        // the outer call is done. The arrow must still enter the pool once.
        arrow.Get<Probe>()!.On = step =>
        {
            if (step == "disabled")
            {
                Engine.Pools.Return(arrow);
            }
        };
        Engine.Pools.Return(arrow);
        Assert.NotSame(Engine.Pools.Take(Arrow), Engine.Pools.Take(Arrow));
    }

    [Fact]
    public void A_reference_does_not_follow_its_object_into_the_next_life()
    {
        var body = Engine.Pools.Take(Arrow);
        Ref<Probe> aim = body.Get<Probe>();
        Assert.NotNull(aim.Value);

        Engine.Pools.Return(body);
        Assert.Null(aim.Value);
        Assert.Same(body, Engine.Pools.Take(Arrow));
        // The object is the same, but its life is another. A Ref that compared objects alone would
        // find its target again here.
        Assert.Null(aim.Value);

        aim = body.Get<Probe>();
        // BeginUse by itself starts a new life, so it also empties references taken before it.
        body.BeginUse();
        Assert.Null(aim.Value);
    }

    [Fact]
    public void What_hangs_below_a_returned_object_goes_back_to_its_own_pool()
    {
        var unit = Engine.Pools.Take(new Template(new TemplateNode("Unit")));
        unit.Active = true;
        var arrow = Engine.Pools.Take(Arrow, unit);
        arrow.Active = true;
        Engine.Pools.Return(unit);

        Assert.True(arrow.IsPooled);
        Assert.Empty(unit.Children);
        // Returned through its parent, the arrow lands in the pool of its own template and not in
        // that of the unit.
        Assert.Same(arrow, Engine.Pools.Take(Arrow));
    }

    [Fact]
    public void An_object_that_lost_a_part_is_not_handed_out_again()
    {
        var arrow = Engine.Pools.Take(Arrow);
        arrow.Find("Tail")!.Destroy();
        Engine.Pools.Return(arrow);
        // The next arrow must have its "Tail", which the returned one can no longer offer.
        Assert.NotNull(Engine.Pools.Take(Arrow).Find("Tail"));
    }
}
