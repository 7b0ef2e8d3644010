/*
 * Runs an engine in a window and, if a picture is wanted, stops stepping at a computed step, draws
 * once, saves the file and exits. Without a picture it plays on until it is closed. Presses are
 * counted back from the same last step.
 */
using Microsoft.Xna.Framework;
using Vellumbra.Desktop;

namespace Vellumbra.Gallery;

/// <summary>Shows one thing, and takes its picture after an exact number of steps.</summary>
internal sealed class GalleryWindow : PlayWindow
{
    private readonly string? picture;
    private readonly long lastStep;
    private readonly System.Numerics.Vector2[] presses;

    public GalleryWindow(Engine engine, (int Width, int Height)? size, string? picture, double after, System.Numerics.Vector2[] presses)
        : base(engine)
    {
        (this.picture, this.presses) = (picture, presses);
        lastStep = (long)Math.Round(after / Engine.StepSeconds);
        var (width, height) = size ?? (picture == null ? (540, 960) : (1080, 1920));
        SetFirstSize(width, height);
    }

    protected override void Step()
    {
        // Once the last step is reached the engine stands still, so the picture shows just that
        // step even if drawing comes late.
        if (picture == null || Engine.StepCount < lastStep)
        {
            base.Step();
            Press();
        }

        if (picture != null && Engine.StepCount < lastStep)
        {
            SuppressDraw();
        }
    }

    protected override void Draw(GameTime gameTime)
    {
        base.Draw(gameTime);
        if (picture != null && Engine.StepCount >= lastStep)
        {
            File.WriteAllBytes(picture, TakePicture());
            Exit();
        }
    }

    /// <summary>One place a second, the last one a second before the picture.</summary>
    private void Press()
    {
        // Counts in blocks of 60 steps. With three presses and a last step of 300, the first comes
        // at step 120, the others at 180 and 240.
        var (left, rest) = Math.DivRem(lastStep - Engine.StepCount, 60);
        if (rest == 0 && left > 0 && left <= presses.Length)
        {
            var place = presses[^(int)left];
            Engine.Input.PointerMove(place);
            Engine.Input.PointerDown(place);
            Engine.Input.PointerUp(place);
        }
    }
}
