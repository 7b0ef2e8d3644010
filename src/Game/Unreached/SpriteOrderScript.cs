using Vellumbra.Drawing;

namespace Vellumbra.Unreached;

/// <summary>Puts lower pictures in front of higher ones, once.</summary>
public sealed class SpriteOrderScript : Component
{
    protected override void Started()
    {
        foreach (var picture in Object.GetAllBelow<SpriteView>())
        {
            picture.Depth = (int)(picture.Object.Position.Y * -100);
        }
    }
}
