/*
 * Drives routines, timers and tweens by stepping the engine, and compares the order in which they
 * write to Log. Each test gets its own scene object with a Probe on it, and what the Probe starts
 * depends on that object being active and alive. The last tests need no steps: they draw numbers
 * from Chance and check that a seed repeats them.
 */
namespace Vellumbra.Tests;

public class TimeTests : EngineFixture
{
    private readonly SceneObject one;
    private readonly Probe probe;

    /// <summary>
    /// xUnit makes a new instance for each test, so no routine or timer is carried over on this
    /// object.
    /// </summary>
    public TimeTests()
    {
        one = new SceneObject("one");
        probe = one.Add<Probe>();
    }

    [Fact]
    public void A_routine_runs_at_once_to_its_first_wait_and_a_new_one_of_its_name_replaces_it()
    {
        probe.StartRoutine("count", Count("a"));
        Assert.Equal(["a1"], Log);
        // The old routine is disposed before the new one takes its first step, so "a ended" comes
        // before "b1".
        probe.StartRoutine("count", Count("b"));
        Engine.Run(1.1);
        Assert.Equal(["a1", "a ended", "b1", "b2", "b ended"], Log);
    }

    [Fact]
    public void A_routine_that_stops_itself_runs_on_to_its_next_wait_and_is_disposed_only_then()
    {
        probe.StartRoutine("self", Steps());
        Engine.Run(0.1);
        Assert.Equal(["stopped", "still running", "disposed"], Log);

        IEnumerator<Wait> Steps()
        {
            try
            {
                yield return Wait.Frame;
                // Stopping cannot break off code that is in the middle of a step. The routine goes
                // on to the next yield, even with its object switched off, and there its finally
                // block runs instead of the last line.
                probe.StopRoutine("self");
                Log.Add("stopped");
                one.Active = false;
                Log.Add("still running");
                yield return Wait.Frame;
                Log.Add("never");
            }
            finally
            {
                Log.Add("disposed");
            }
        }
    }

    [Fact]
    public void Game_waits_stand_still_in_a_pause_and_real_ones_do_not()
    {
        Engine.TimeScale = 0;
        probe.After(0.1, () => Log.Add("game timer"));
        Tween.Value(one, 0, 1, 0.1f, _ => { }).Then(() => Log.Add("game tween"));
        Tween.Value(one, 0, 1, 0.1f, _ => { }).Real().Then(() => Log.Add("real tween"));
        probe.StartRoutine("real", Steps());
        // Sixty steps are one second of real time, enough for the real tween of 0.1 and the real
        // wait of 0.5, in that order.
        for (var i = 0; i < 60; i++)
        {
            Engine.Step();
        }

        Assert.Equal(["real tween", "real wait"], Log);
        Engine.TimeScale = 1.5f;
        Engine.Run(0.2);
        Assert.Equal(["real tween", "real wait", "game timer", "game tween"], Log);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.RealSeconds(0.5);
            Log.Add("real wait");
        }
    }

    [Fact]
    public void A_countdown_runs_in_real_time_and_rests_with_its_object()
    {
        Engine.TimeScale = 3;
        probe.Every(1, Count);
        // The same method given again replaces the first timer. Both calls write "0" at once, but
        // afterwards there is one entry a second, not two.
        probe.Every(1, Count);
        Assert.Equal(["0", "0"], Log);
        Run(2);
        // Beats missed while the object is off are not made up for: after five seconds away comes
        // one at 7 and the next at 8.
        one.Active = false;
        Run(5);
        one.Active = true;
        Run(2);
        Assert.Equal(["0", "0", "1", "2", "7", "8"], Log);
        one.Destroy();
        Run(2);
        Assert.Equal(6, Log.Count);

        void Count() => Log.Add($"{Engine.RealTime:0}");

        void Run(int seconds)
        {
            for (var i = 0; i < 60 * seconds; i++)
            {
                Engine.Step();
            }
        }
    }

    [Fact]
    public void A_routine_of_an_object_that_is_switched_off_is_an_error()
    {
        ExpectsFailures = true;
        one.Active = false;
        // A handle comes back even though the start fails, and Count never gets to write "a1".
        Assert.False(probe.StartRoutine("count", Count("a")).IsRunning);
        Assert.Empty(Log);
        Assert.Contains("\"count\" of Probe", Assert.Single(Engine.Failures).Message);
    }

    [Fact]
    public void A_worker_blocks_only_its_routine_and_its_failure_is_reported()
    {
        ExpectsFailures = true;
        probe.StartRoutine("work", Steps());
        Assert.Empty(Log);
        // The worker needs time outside the engine's steps, so the loop sleeps between them. It
        // ends with the first log entry, or gives up after about 20 seconds.
        for (var i = 0; i < 10_000 && Log.Count == 0; i++)
        {
            Engine.Step();
            Thread.Sleep(2);
        }

        Assert.Equal(["after"], Log);
        Assert.Single(Engine.Failures);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.For(() => throw new InvalidOperationException("no answer"));
            Log.Add("after");
        }
    }

    [Fact]
    public void Tweens_stop_with_their_target_and_one_that_fails_leaves_the_others()
    {
        ExpectsFailures = true;
        var at = 0f;
        // Its setter throws on the first call. A single failure after many steps shows that the
        // tween is dropped then, while the next one moves on.
        Tween.Value(one, 0, 1, 1, _ => throw new InvalidOperationException("gone"));
        Tween.Value(one, 0, 10, 1, v => at = v).Eased(Ease.Linear).Then(() => Log.Add("done"));
        Engine.Run(0.5);
        // Linear from 0 to 10 in one second gives 5 halfway. One step moves it by about 0.17,
        // which the tolerance of 0.2 covers.
        Assert.Equal(5, at, 0.2);
        Engine.Tweens.StopAll(one);
        Engine.Run(1);
        Assert.Equal(5, at, 0.2);
        Assert.Empty(Log);
        Assert.Single(Engine.Failures);

        // The target here is a component, and destroying its object must end the tween before it
        // sets a value.
        Tween.Value(probe, 0, 1, 1, _ => Log.Add("moves what is gone"));
        one.Destroy();
        Engine.Run(0.1);
        Assert.Empty(Log);
    }

    [Fact]
    public void The_same_seed_gives_the_same_numbers_and_a_scope_leaves_no_trace()
    {
        var chance = new Chance(7);
        int[] first = [chance.Range(0, 1000), chance.Range(0, 1000), chance.Range(0, 1000)];
        chance = new Chance(7);
        Assert.Equal(first[0], chance.Range(0, 1000));
        // The scope draws from another seed and puts the former state back at its end, so the
        // second and third numbers follow as if nothing had been drawn.
        using (chance.Seeded(99))
        {
            chance.Range(0, 1000);
        }

        Assert.Equal((first[1], first[2]), (chance.Range(0, 1000), chance.Range(0, 1000)));
        Assert.Equal(5, chance.Range(5, 5));
        for (var i = 0; i < 10000; i++)
        {
            Assert.InRange(chance.Value, 0, 0.99999999f);
            // The upper bound is left out, so -3 to 3 gives at most 2. An empty range such as 5 to
            // 5 gives its lower bound.
            Assert.InRange(chance.Range(-3, 3), -3, 2);
        }
    }

    /// <summary>Skill trees and maps of saved games are drawn again from seeds, so these numbers may never change.</summary>
    [Fact]
    public void The_numbers_of_a_seed_are_fixed_for_good()
    {
        var chance = new Chance(1337);
        // This holds the seeding, the step from one state to the next and the way Range maps a
        // draw, since a change to any of them would alter the row.
        Assert.Equal("72 79 42 73 74 76", string.Join(" ", Enumerable.Range(0, 6).Select(_ => chance.Range(0, 100))));
    }

    /// <summary>
    /// Nothing runs until the routine is started, as this is an iterator. The finally block writes
    /// "ended" both when the routine runs out and when it is disposed during its wait.
    /// </summary>
    private IEnumerator<Wait> Count(string name)
    {
        try
        {
            Log.Add(name + "1");
            yield return Wait.Seconds(1);
            Log.Add(name + "2");
        }
        finally
        {
            Log.Add(name + " ended");
        }
    }
}
