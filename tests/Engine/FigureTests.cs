/*
 * Plays clips on the shipped "hero" figure and checks when their events and their end are told.
 * Play takes a clip name, a speed, a callback for events and one for the end; the tests let those
 * write into the fixture's Log, move the time with Engine.Run or Engine.Step, and compare the
 * entries in order.
 */
using Vellumbra.Content;
using Vellumbra.Figures;

namespace Vellumbra.Tests;

public sealed class FigureTests : EngineFixture
{
    private readonly Figure hero;

    public FigureTests()
        : base(ContentPack.Shipped)
    {
        hero = new SceneObject("hero").Add<Figure>();
        hero.Definition = "hero";
    }

    /// <summary>
    /// The blow comes at 0.22 seconds divided by both speeds, so 0.22 / 0.5 = 0.44 and 0.22 / 2 =
    /// 0.11. The two runs leave a window of 0.02 on either side.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 0.22)]
    [InlineData(0.5f, 1, 0.44)]
    [InlineData(1, 2, 0.11)]
    public void A_blow_lands_once_at_its_time(float speed, float figureSpeed, double seconds)
    {
        hero.Speed = figureSpeed;
        Assert.True(hero.Play("Slash", speed, Log.Add, () => Log.Add("end")));
        Engine.Run(seconds - 0.02);
        Assert.Empty(Log);
        Engine.Run(0.04);
        Assert.Equal(["Hit"], Log);
        Engine.Run(3);
        Assert.Equal(["Hit", "end"], Log);
        Assert.Null(hero.Action);
    }

    [Fact]
    public void A_step_longer_than_the_clip_loses_nothing()
    {
        Engine.TimeScale = 100;
        hero.Play("Shoot", 1, Log.Add, () => Log.Add("end"));
        Engine.Step();
        Assert.Equal(["BowCharged", "end"], Log);
    }

    /// <summary>
    /// The second Play comes after 0.1 seconds, before the first blow is due. Switching the object
    /// off drops a running clip too, and switching it on again does not resume it.
    /// </summary>
    [Fact]
    public void What_a_replaced_clip_had_to_tell_is_lost()
    {
        hero.Play("Slash", 1, _ => Log.Add("first"));
        Engine.Run(0.1);
        hero.Play("Slash", 1, _ => Log.Add("second"));
        Engine.Run(1);
        Assert.Equal(["second"], Log);

        hero.Play("Slash", 1, _ => Log.Add("put away"));
        hero.Object.Active = false;
        hero.Object.Active = true;
        Engine.Run(1);
        Assert.Equal(["second"], Log);
    }

    [Fact]
    public void A_blow_may_begin_the_next_one()
    {
        // Plays the same clip from inside its own event, so Play must bear being called while
        // events are told. The count ends the chain at the third blow.
        void Strike(string _)
        {
            Log.Add("hit");
            if (Log.Count < 3)
            {
                hero.Play("Slash", 1, Strike);
            }
        }

        hero.Play("Slash", 1, Strike);
        Engine.Run(2);
        Assert.Equal(3, Log.Count);
    }

    [Fact]
    public void Clips_take_the_form_for_the_weapon_and_unknown_ones_do_nothing()
    {
        Assert.False(hero.Play("Somersault", 1, Log.Add, () => Log.Add("end")));
        Assert.Null(hero.Action);
        Assert.Equal("Idle", hero.StanceClip);
        hero.WeaponType = "Bow";
        Assert.Equal("IdleBow", hero.StanceClip);
        hero.Stance = "Dead";
        Assert.Equal("Dead", hero.StanceClip);
    }

    [Fact]
    public void A_clip_like_another_moves_only_what_it_names_in_its_own_way()
    {
        var clips = FigureDefinition.Read(ContentPack.Shipped, "hero").Clips;
        var (run, other) = (clips["Run"], clips["RunBow"]);
        Assert.Equal((run.Length, run.Loop, "RunBow"), (other.Length, other.Loop, other.Name));
        // Tracks that "RunBow" takes over unchanged must compare equal to those of "Run"; just
        // these three may differ.
        Assert.Equal(["ArmL", "ForearmL", "OffHand"], run.Tracks.Keys.Where(part => run.Tracks[part] != other.Tracks[part]).Order());
    }
}
