using System.Numerics;

namespace Vellumbra.Widgets;

/// <summary>Wants to know when the pointer has rested on its widget for a moment, and when it leaves.</summary>
public interface IHasTooltip
{
    void OnTooltip(bool show);
}

/// <summary>The one tooltip that shows a plain text, above the widget under the pointer.</summary>
public sealed class TextTooltip : Single<TextTooltip>
{
    private const float Margin = 28;

    /// <summary>Longer lines break.</summary>
    private const float MostWidth = 620;

    public Label TipText { get; set; } = null!;

    public Widget TipFrame { get; set; } = null!;

    public Widget? TipTail { get; set; }

    public void Show(string text)
    {
        if (Engine.Input.Hovered is not { } over)
        {
            return;
        }

        (TipText.Text, TipText.Size) = (text, Vector2.Zero);
        if (TipText.TextSize.X > MostWidth)
        {
            TipText.Size = new Vector2(MostWidth, 0);
        }

        TipFrame.Size = Vector2.Max(new Vector2(88), TipText.TextSize + new Vector2(2 * Margin));
        var edge = over.Object.Position.Y + (over.Size.Y / 2) + 20;
        var isAbove = edge + TipFrame.Size.Y < Canvas.Height;
        var middle = over.Object.Position with { Y = isAbove ? edge + (TipFrame.Size.Y / 2) : over.Object.Position.Y - ((over.Size.Y + TipFrame.Size.Y) / 2) - 20 };
        var reach = ((Canvas.Width - TipFrame.Size.X) / 2) - 8;
        TipFrame.Object.Position = middle with { X = Math.Clamp(middle.X, -Math.Max(0, reach), Math.Max(0, reach)) };
        if (TipTail != null)
        {
            TipTail.Object.Position = new Vector2(middle.X, edge - 6);
            TipTail.Object.Active = isAbove;
        }

        Object.Active = true;
    }

    public void Hide() => Object.Active = false;

    protected override void Created() => Hide();
}
