using Vellumbra.Drawing;

namespace Vellumbra.Tests.Tools;

/// <summary>Each sample shows a screen, a unit or an effect with data: whatever breaks in one of them breaks in the game.</summary>
public class SampleTests
{
    [Fact]
    public void Every_sample_can_be_shown()
    {
        var types = typeof(SimulationManager).Assembly.GetTypes().Where(type => type is { IsAbstract: false, IsInterface: false }).ToList();
        var samples = Make<ISample>().Select(sample => (sample.Name, Show: (Action<Engine>)sample.Show))
            .Concat(Make<ISamples>().SelectMany(several => several.In(ContentPack.Shipped)));
        Assert.All(samples, sample =>
        {
            using var game = new Engine { Content = ContentPack.Shipped, IsShown = true };
            sample.Show(game);
            for (var step = 0; step < 60; step++)
            {
                game.Step();
            }

            new Painter(game).Paint(new DrawList());
            Assert.Empty(game.Failures);
        });

        IEnumerable<T> Make<T>() => types.Where(type => type.IsAssignableTo(typeof(T))).Select(type => (T)Activator.CreateInstance(type, true)!);
    }
}
