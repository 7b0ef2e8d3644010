using System.Text.RegularExpressions;
using Vellumbra.Drawing;
using Vellumbra.Text;

namespace Vellumbra.Tests.Tools;

/// <summary>Each sample shows a screen, a unit or an effect with data: whatever breaks in one of them breaks in the game.</summary>
public partial class SampleTests
{
    /// <summary>But not those in the codes of colours.</summary>
    [GeneratedRegex(@"(?<![\w\[])\d")]
    private static partial Regex Number { get; }

    [Fact]
    public void Every_sample_can_be_shown()
    {
        var samples = typeof(SimulationManager).Assembly.GetTypes()
            .Where(type => type is { IsAbstract: false, IsInterface: false } && type.IsAssignableTo(typeof(ISamples)))
            .SelectMany(type => ((ISamples)Activator.CreateInstance(type, true)!).In(ContentPack.Shipped)).ToList();
        Assert.Distinct(samples.Select(sample => sample.Name));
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

            // Their player owns as much of everything as the game can write. Only where a press tells the rest, a text may end in "…".
            Assert.Empty(game.Scene.FindAll<Label>()
                .Where(label => label is { Overflow: Overflow.Shrink, Layout.IsCut: true } && Number.IsMatch(label.Text))
                .Select(label => $"{sample.Name}, {label.Object.Name}: {label.Text}"));

            // What lies under a lock is closed to the keys as well.
            Assert.Empty(TabThrough(game).Where(stop => game.Canvas.At(stop.Object.Position, widget => widget.TakesPointer) != stop)
                .Select(stop => $"{sample.Name}: the mouse can't press {stop.Object.Parent?.Name}/{stop.Object.Name}"));
        });
    }

    private static IEnumerable<Widget> TabThrough(Engine game)
    {
        for (var known = new HashSet<Widget?>(); game.Input.IsResting || known.Add(game.Input.Focus);)
        {
            game.Input.KeyDown(Key.Tab);
            game.Step();
            if (game.Input.Focus is { } stop)
            {
                yield return stop;
            }
        }
    }
}
