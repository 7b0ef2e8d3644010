/*
 * Shows each font plain and outlined with colour codes, then one long text in three places of
 * shrinking height. Add stacks the labels downwards, sharing y as the upper edge of the next one.
 */
using System.Numerics;
using Vellumbra.Widgets;

namespace Vellumbra.Text;

/// <summary>Every font and size, colours, outlines and what becomes of long texts.</summary>
internal sealed class TypeSample : ISample
{
    public string Name => "type";

    public void Show(Engine engine)
    {
        var home = new SceneObject(Name) { Layer = Layers.UI };
        var y = 1800f;
        foreach (var font in Enum.GetValues<TextFont>())
        {
            Add(new Vector2(1000, 80), label => (label.Font, label.Text) = (font, $"{font}: Hall of the Ancestors 1,234,567"));
            Add(new Vector2(1000, 80), label => (label.Font, label.Text, label.Outline) = (font, "[FFD166]Gold[-] and [E4572E]ember[-] over a picture +48", 4));
        }

        const string Long = "The lanterns of the old watch burn again, and whoever follows them up the road finds the gate open, the fire lit and nobody there.";
        // At size 30 and line spacing 1 a line takes 37.5 units, so heights of 220, 120 and 80
        // have room for 5, 3 and 2 lines.
        Add(new Vector2(600, 220), label => (label.Text, label.Align) = (Long, TextAlign.Left));
        Add(new Vector2(600, 120), label => (label.Text, label.Align) = (Long, TextAlign.Left));
        Add(new Vector2(600, 80), label => (label.Text, label.Align) = (Long, TextAlign.Right));

        void Add(Vector2 size, Action<Label> fill)
        {
            // Placed by its middle: the first label, 80 high, stands at 1760, and the next begins
            // at 1690.
            var label = new SceneObject("Line", home) { LocalPosition = new Vector2(0, y - (size.Y / 2)) }.Add<Label>();
            label.Size = size;
            fill(label);
            y -= size.Y + 30;
        }
    }
}
