/*
 * Takes down the local position and rotation of each part in the object's tree, and each sprite's
 * picture and on/off state, once at creation, and writes them back at each disabling. Both walks
 * go down through the children and share the two dictionaries, so what returns is the pose at
 * creation.
 */
using Vellumbra.Drawing;

namespace Vellumbra.Battle.Units;

/// <summary>Remembers how a body was built, and puts it back so whenever it is put away in the middle of a movement.</summary>
public sealed class AnimatorRepair : Component
{
    private readonly Dictionary<SceneObject, (Vector2 Place, float Rotation)> places = [];
    private readonly Dictionary<SpriteView, (Picture? Picture, bool IsOn)> pictures = [];

    protected override void Created() => Record(Object);

    protected override void Disabled() => Restore(Object);

    private void Record(SceneObject part)
    {
        places[part] = (part.LocalPosition, part.LocalRotation);
        foreach (var picture in part.GetAll<SpriteView>())
        {
            pictures[picture] = (picture.Picture, picture.IsOn);
        }

        foreach (var child in part.Children)
        {
            Record(child);
        }
    }

    private void Restore(SceneObject part)
    {
        // A part that joined the tree after creation has no entry and stays as it is, but its
        // children are still visited.
        if (places.TryGetValue(part, out var rest))
        {
            (part.LocalPosition, part.LocalRotation) = rest;
        }

        for (var i = 0; i < part.Components.Count; i++)
        {
            if (part.Components[i] is SpriteView view && pictures.TryGetValue(view, out var shown))
            {
                (view.Picture, view.IsOn) = shown;
            }
        }

        for (var i = 0; i < part.Children.Count; i++)
        {
            Restore(part.Children[i]);
        }
    }
}
