using System.Numerics;
using Vellumbra.Widgets;

namespace Vellumbra.Drawing;

/// <summary>Depths on the battlefield. Among equals, who stands farther down is in front.</summary>
public static class FieldDepth
{
    public const int Ground = -100;

    /// <summary>Units, trees, buildings, missiles: everything that stands or flies between them.</summary>
    public const int Standing = 0;

    public const int Effects = 100;

    /// <summary>Health bars and names.</summary>
    public const int Overlays = 200;

    public const int Texts = 300;
}

/// <summary>Puts on the list what can be seen: first the battlefield, then the canvas in front of it.</summary>
public sealed class Painter(Engine engine)
{
    private readonly List<Item> field = [];

    public void Paint(DrawList list)
    {
        list.PushClip(new Vector2(-Canvas.Width / 2, 0), new Vector2(Canvas.Width, Canvas.Height));
        list.View = engine.Camera.View;
        field.Clear();
        foreach (var root in engine.Scene.Roots)
        {
            if (root.Layer != Layers.UI)
            {
                Collect(root, null);
            }
        }

        field.Sort();
        foreach (var item in field)
        {
            list.Show(item.What);
        }

        list.View = Matrix3x2.Identity;
        engine.Canvas.Draw(list);
        list.PopClip();
    }

    /// <summary>Widgets that hang on a unit are its overlay: they stay together.</summary>
    private void Collect(SceneObject one, Item? overlay)
    {
        if (!one.IsActive)
        {
            return;
        }

        for (var i = 0; i < one.Components.Count; i++)
        {
            if (one.Components[i] is IDrawn drawn and Component { IsEnabled: true })
            {
                var item = new Item(drawn, drawn.Depth, one.World.M32, field.Count, 0, field.Count);
                if (drawn is Widget)
                {
                    overlay ??= item with { Depth = Math.Max(FieldDepth.Overlays, drawn.Depth) };
                    item = overlay.Value with { What = drawn, Inner = drawn.Depth, Order = field.Count };
                }

                field.Add(item);
            }
        }

        for (var i = 0; i < one.Children.Count; i++)
        {
            Collect(one.Children[i], overlay);
        }
    }

    /// <param name="Group">Keeps an overlay's widgets together.</param>
    /// <param name="Inner">Their depth among each other.</param>
    private readonly record struct Item(IDrawn What, int Depth, float Y, int Group, int Inner, int Order) : IComparable<Item>
    {
        public int CompareTo(Item other)
        {
            var result = Depth.CompareTo(other.Depth);
            result = result != 0 ? result : other.Y.CompareTo(Y);
            result = result != 0 ? result : Group.CompareTo(other.Group);
            result = result != 0 ? result : Inner.CompareTo(other.Inner);
            return result != 0 ? result : Order.CompareTo(other.Order);
        }
    }
}
