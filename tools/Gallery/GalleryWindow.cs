using Microsoft.Xna.Framework;
using Vellumbra.Desktop;

namespace Vellumbra.Gallery;

/// <summary>Shows one thing, and takes its picture after an exact number of steps.</summary>
internal sealed class GalleryWindow : PlayWindow
{
    private readonly string? picture;
    private readonly long lastStep;

    public GalleryWindow(Engine engine, (int Width, int Height)? size, string? picture, double after)
        : base(engine)
    {
        this.picture = picture;
        lastStep = (long)Math.Round(after / Engine.StepSeconds);
        var (width, height) = size ?? (picture == null ? (540, 960) : (1080, 1920));
        SetFirstSize(width, height);
    }

    protected override void Update(GameTime gameTime)
    {
        if (picture == null || Engine.StepCount < lastStep)
        {
            base.Update(gameTime);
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
}
