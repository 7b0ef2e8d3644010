/*
 * Runs frames of a battle with drawing suppressed, and divides the processor time of the whole
 * process, all threads together, by the real seconds that it ran. Rows shows the sample battle,
 * plays one second to warm up, then takes the least of three measurements.
 */
using Microsoft.Xna.Framework;
using Vellumbra.Content;
using Vellumbra.Desktop;
using Vellumbra.Drawing;

namespace Vellumbra.Benchmarks;

/// <summary>What the game costs beside other work while it is minimised, and the battle goes on.</summary>
internal static class Pace
{
    private const double Seconds = 3;

    public static IEnumerable<Row> Rows()
    {
        PlayWindow.StayUnseen();
        using var engine = new Engine { Content = ContentPack.Shipped };
        using var window = new Window(engine);
        new BattlefieldSample().Show(engine);
        Play(1);
        var share = Enumerable.Range(0, 3).Min(_ => Play(Seconds));
        yield return new Row("minimised, of a processor", $"{share:P1}", "at most 3 %", share <= 0.03);

        double Play(double seconds)
        {
            var before = Environment.CpuUsage.TotalTime;
            for (var end = engine.RealTime + seconds; engine.RealTime < end;)
            {
                window.RunOneFrame();
            }

            // 0.06 processor seconds within 3 real ones give 0.02, which is shown as 2 %.
            return (Environment.CpuUsage.TotalTime - before).TotalSeconds / seconds;
        }
    }

    private sealed class Window(Engine engine) : PlayWindow(engine)
    {
        protected override void Update(GameTime gameTime)
        {
            // Holds for one frame only, so each update has to ask again.
            SuppressDraw();
            base.Update(gameTime);
        }
    }
}
