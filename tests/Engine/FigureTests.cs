using Vellumbra.Content;
using Vellumbra.Figures;

namespace Vellumbra.Tests;

public sealed class FigureTests : IDisposable
{
    private readonly Engine engine = new() { Content = ContentPack.Shipped };
    private readonly List<string> log = [];
    private readonly Figure hero;

    public FigureTests()
    {
        hero = new SceneObject("hero").Add<Figure>();
        hero.Definition = "hero";
    }

    public void Dispose()
    {
        engine.Dispose();
        Assert.Empty(engine.Failures);
    }

    [Theory]
    [InlineData(1, 0.22)]
    [InlineData(0.5f, 0.44)]
    [InlineData(2, 0.11)]
    public void A_blow_lands_once_at_its_time(float speed, double seconds)
    {
        Assert.True(hero.Play("Slash", speed, log.Add, () => log.Add("end")));
        engine.Run(seconds - 0.02);
        Assert.Empty(log);
        engine.Run(0.04);
        Assert.Equal(["Hit"], log);
        engine.Run(3);
        Assert.Equal(["Hit", "end"], log);
        Assert.Null(hero.Action);
    }

    [Fact]
    public void A_step_longer_than_the_clip_loses_nothing()
    {
        engine.TimeScale = 100;
        hero.Play("Shoot", 1, log.Add, () => log.Add("end"));
        engine.Step();
        Assert.Equal(["BowCharged", "end"], log);
    }

    [Fact]
    public void What_a_replaced_clip_had_to_tell_is_lost()
    {
        hero.Play("Slash", 1, _ => log.Add("first"));
        engine.Run(0.1);
        hero.Play("Slash", 1, _ => log.Add("second"));
        engine.Run(1);
        Assert.Equal(["second"], log);

        hero.Play("Slash", 1, _ => log.Add("put away"));
        hero.Object.Active = false;
        hero.Object.Active = true;
        engine.Run(1);
        Assert.Equal(["second"], log);
    }

    [Fact]
    public void A_blow_may_begin_the_next_one()
    {
        void Strike(string _)
        {
            log.Add("hit");
            if (log.Count < 3)
            {
                hero.Play("Slash", 1, Strike);
            }
        }

        hero.Play("Slash", 1, Strike);
        engine.Run(2);
        Assert.Equal(3, log.Count);
    }

    [Fact]
    public void Clips_take_the_form_for_the_weapon_and_unknown_ones_do_nothing()
    {
        Assert.False(hero.Play("Somersault", 1, log.Add, () => log.Add("end")));
        Assert.Null(hero.Action);
        Assert.Equal("Idle", hero.StanceClip);
        hero.WeaponType = "Bow";
        Assert.Equal("IdleBow", hero.StanceClip);
        hero.Stance = "Run";
        Assert.Equal("Run", hero.StanceClip);
    }
}
