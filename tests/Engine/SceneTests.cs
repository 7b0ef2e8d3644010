/*
 * Checks the life of scene objects and their components, and the order of work within one Engine
 * step. Probe, Mover and Late write their callbacks into the fixture's Log, which the tests
 * compare entry by entry. Some probes change the scene or throw from inside a callback, to show
 * that the walk over objects and components survives it. New objects join the game that is current
 * when they are made.
 */
using System.Numerics;

namespace Vellumbra.Tests;

public class SceneTests : EngineFixture
{
    /// <summary>
    /// Being created needs no active object, but being enabled does. "started" waits for the next
    /// step and comes once: the second activation gives "enabled" and "frame" without it.
    /// Destroying an active object disables it first.
    /// </summary>
    [Fact]
    public void A_component_is_created_at_once_and_enabled_inside_the_activating_call()
    {
        var one = new SceneObject("one", active: false);
        one.Add(new Probe { Log = Log });
        Log.Add("on");
        one.Active = true;
        Log.Add("after");
        Engine.Step();
        one.Active = false;
        one.Active = true;
        Engine.Step();
        one.Destroy();

        Assert.Equal(["created", "on", "enabled", "after", "started", "frame", "disabled", "enabled", "frame", "disabled", "destroyed"], Log);
    }

    [Fact]
    public void Siblings_are_still_enabled_when_a_callback_removes_one_of_them()
    {
        var parent = new SceneObject("parent", active: false);
        var first = new SceneObject("first", parent);
        var second = new SceneObject("second", parent);
        var third = new SceneObject("third", parent);
        // Takes the first child out of the parent's list while the parent is still activating its
        // children. A walk by index over the live list would then skip the second.
        first.Add(new Probe { On = step => { if (step == "enabled") { first.SetParent(null); } } });

        parent.Active = true;

        Assert.True(first.IsActive);
        Assert.True(second.IsActive);
        Assert.True(third.IsActive);
    }

    [Fact]
    public void An_object_switched_off_by_its_own_enable_step_stays_off()
    {
        var one = new SceneObject("one", active: false);
        // The object goes off in the middle of its own activation, so the child's turn must not
        // come, and "disabled" is told once.
        one.Add(new Probe { Log = Log, On = step => { if (step == "enabled") { one.Active = false; } } });
        var child = new SceneObject("child", one);
        one.Active = true;

        Assert.False(one.IsActive);
        Assert.False(child.IsActive);
        Assert.Equal(["created", "enabled", "disabled"], Log);
    }

    [Fact]
    public void Removed_components_and_destroyed_objects_are_gone_at_once()
    {
        var one = new SceneObject("one") { Tag = "Creep" };
        var first = one.Add<Probe>();
        var second = one.Add<Probe>();
        one.Remove(first);
        Assert.Same(second, one.Get<Probe>());

        one.Destroy();
        Assert.Null(one.Get<Probe>());
        Assert.False(one.Exists);
        Assert.Empty(Engine.Scene.WithTag("Creep"));
        // A destroyed object can't be switched on again; the call is ignored and does not throw.
        one.Active = true;
        Assert.False(one.IsActive);
    }

    [Fact]
    public void Places_follow_the_parents_and_survive_a_change_of_parent()
    {
        var parent = new SceneObject("parent") { LocalPosition = new(10, 0), LocalRotation = 90, LocalScale = new(2, 2) };
        var child = new SceneObject("child", parent) { LocalPosition = new(1, 0) };
        // The parent scales (1, 0) to (2, 0), turns it by 90 degrees to (0, 2) and moves it by
        // (10, 0), which gives (10, 2).
        Near(new(10, 2), child.Position);

        parent.LocalPosition = new(0, 0);
        Near(new(0, 2), child.Position);

        child.SetParent(null, keepPlace: true);
        Near(new(0, 2), child.Position);
        child.SetParent(parent, keepPlace: true);
        Near(new(0, 2), child.Position);
        // Without keepPlace the local position goes back to zero, even though the parent stays the
        // same.
        child.SetParent(parent);
        Assert.Equal(Vector2.Zero, child.LocalPosition);

        static void Near(Vector2 expected, Vector2 actual) => Assert.True(Vector2.Distance(expected, actual) < 1e-4, $"{actual}");
    }

    /// <summary>
    /// With a time scale of 0 the first step gives the probe its "started" and "frame" but the
    /// Mover nothing. In the second step both run, the Mover first.
    /// </summary>
    [Fact]
    public void Battle_components_stand_still_in_a_pause_and_the_rest_goes_on()
    {
        var one = new SceneObject("one");
        one.Add(new Mover { Log = Log });
        one.Add(new Probe { Log = Log });
        Engine.TimeScale = 0;
        Engine.Step();
        Engine.TimeScale = 1;
        Engine.Step();

        Assert.Equal(["created", "enabled", "started", "frame", "mover", "frame"], Log);
    }

    [Fact]
    public void A_step_keeps_its_order()
    {
        var one = new SceneObject("one");
        one.Add(new Late { Log = Log });
        Engine.Step();
        // The first step starts the component and brings its routine to its first wait, so the
        // second shows a whole round.
        Log.Clear();
        // Posted before the timer is set, yet run after it: posted work waits for the very end of
        // the step. A timer of 0 seconds does not run at once but in its turn, between routines
        // and late frames.
        Engine.Post(() => Log.Add("posted"));
        one.Get<Late>()!.After(0, () => Log.Add("timer"));
        Engine.Step();

        Assert.Equal(["frame", "routine", "timer", "late", "end of frame", "posted"], Log);
    }

    [Fact]
    public async Task Games_run_side_by_side_and_workers_see_their_own()
    {
        using var other = new Engine();
        // The new Engine has made itself current. The worker must see the game that was current
        // when it was started, even if it runs after the MakeCurrent below.
        var seenByOther = Task.Run(() => Engine.Current);
        Engine.MakeCurrent();
        var seenByThis = Task.Run(() => Engine.Current);

        Assert.Same(other, await seenByOther);
        Assert.Same(Engine, await seenByThis);
        other.MakeCurrent();
        // Goes into the other game, so this fixture's scene must not find its tag.
        _ = new SceneObject("theirs") { Tag = "Creep" };
        Engine.MakeCurrent();
        Assert.Empty(Engine.Scene.WithTag("Creep"));
    }

    [Fact]
    public void An_error_in_one_component_does_not_stop_the_next()
    {
        ExpectsFailures = true;
        var one = new SceneObject("one");
        // The failing probe is added first, so the second logs "frame" only if the step goes on
        // after the exception.
        one.Add(new Probe { On = step => { if (step == "frame") { throw new InvalidOperationException("broken"); } } });
        one.Add(new Probe { Log = Log });
        Engine.Step();

        Assert.Equal("broken", Assert.Single(Engine.Failures).Message);
        Assert.Contains("frame", Log);
    }

    [Runs(FrameOrder.Movers)]
    private sealed class Mover : Component
    {
        public List<string> Log { get; set; } = [];

        protected override void Frame() => Log.Add("mover");
    }

    private sealed class Late : Component
    {
        public List<string> Log { get; set; } = [];

        protected override void Started() => StartRoutine("steps", Steps());

        protected override void Frame() => Log.Add("frame");

        protected override void LateFrame() => Log.Add("late");

        /// <summary>
        /// Yields twice in each round, so one step writes "routine" in its middle and "end of
        /// frame" near its end.
        /// </summary>
        private IEnumerator<Wait> Steps()
        {
            while (true)
            {
                yield return Wait.Frame;
                Log.Add("routine");
                yield return Wait.EndOfFrame;
                Log.Add("end of frame");
            }
        }
    }
}
