/*
 * Gives each picture found at the start its own looping scale tween towards 0.97, with random
 * timing that keeps them from moving in step.
 */
using Vellumbra.Drawing;

namespace Vellumbra.Unreached;

/// <summary>Lets the pictures below it breathe.</summary>
public sealed class TweenAnimatorScript : Component
{
    protected override void Started()
    {
        foreach (var picture in Object.GetAllBelow<SpriteView>())
        {
            Tween.Scale(picture.Object, new Vector2(0.97f), Chance.Show.Range(2f, 4f)).Loop();
        }
    }
}
