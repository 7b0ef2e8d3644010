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
    private const float Gap = 20;

    /// <summary>Longer lines break.</summary>
    private const float MostWidth = 620;

    public Label TipText { get; set; } = null!;

    public Widget TipFrame { get; set; } = null!;

    public Widget? TipTail { get; set; }

    /// <summary>The middle of a frame above the widget, or below it where there is no room, within the canvas.</summary>
    public static Vector2 GetPlace(Widget over, Vector2 size)
    {
        var at = over.Object.Position;
        var away = ((over.Size.Y + size.Y) / 2) + Gap;
        var reach = Math.Max(0, ((Canvas.Width - size.X) / 2) - 8);
        return new(Math.Clamp(at.X, -reach, reach), at.Y + away + (size.Y / 2) < Canvas.Height ? at.Y + away : at.Y - away);
    }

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
        TipFrame.Object.Position = GetPlace(over, TipFrame.Size);
        if (TipTail != null)
        {
            TipTail.Object.Position = over.Object.Position + new Vector2(0, (over.Size.Y / 2) + Gap - 6);
            TipTail.Object.Active = TipFrame.Object.Position.Y > over.Object.Position.Y;
        }

        Object.Active = true;
    }

    public void Hide() => Object.Active = false;

    protected override void Created() => Hide();
}
