using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;

namespace Vellumbra.Widgets;

/// <summary>Shows a share between 0 and 1; anything beyond, or no number, is drawn as the nearest end. Its colour is the filling's.</summary>
public sealed class ProgressBar : Widget
{
    public float Value { get; set; }

    /// <summary>Fills in so many equal steps; 0 is smooth.</summary>
    public int Steps { get; set; }

    public Picture? Picture { get; set; }

    public Picture? Fill { get; set; }

    /// <summary>Between the edge of the track and the fill.</summary>
    public float Border { get; set; }

    public override void Draw(DrawList list)
    {
        if (Picture != null)
        {
            list.Picture(Picture, Place, Size, Colour.White.WithAlpha(Opacity));
        }

        var share = float.IsNaN(Value) ? 0 : Math.Clamp(Value, 0, 1);
        if (Steps > 0)
        {
            share = MathF.Round(share * Steps) / Steps;
        }

        if (Fill != null && share > 0)
        {
            var room = Size - new Vector2(2 * Border);
            var ends = Fill.Cut is { } cut ? cut.Left + cut.Right : 0;
            var width = ends + ((room.X - ends) * share);
            list.Picture(Fill, Matrix3x2.CreateTranslation((width - room.X) / 2, 0) * Place, new Vector2(width, room.Y), Tint);
        }
    }
}

/// <summary>A knob on a track. With <see cref="Last"/> it stands on whole steps, so that a count never comes out one too low.</summary>
public sealed class Slider : Widget, IDragOwner
{
    private float value;

    /// <summary>The highest step; 0 moves freely.</summary>
    public int Last { get; set; }

    /// <summary>From 0 to 1. Setting it always tells the listeners, also of the same value.</summary>
    public float Value
    {
        get => Last > 0 ? MathF.Round(value * Last) / Last : value;
        set
        {
            SetSilently(value);
            Change?.Invoke(Value);
        }
    }

    /// <summary>From 0 to <see cref="Last"/>.</summary>
    public int Step
    {
        get => (int)MathF.Round(value * Last);
        set
        {
            SetStepSilently(value);
            Change?.Invoke(Value);
        }
    }

    public bool CanUse { get; set; } = true;

    /// <summary>Hears the new value.</summary>
    public Action<float>? Change { get; set; }

    public Picture? Picture { get; set; }

    public Picture? Fill { get; set; }

    public Picture? Knob { get; set; }

    public override bool TakesPointer => true;

    public bool TakesDrag => CanUse;

    private float Reach => Size.X - (Knob?.Size.X ?? 0);

    /// <summary>Without telling the listeners.</summary>
    public void SetStepSilently(int step) => SetSilently(Last > 0 ? (float)step / Last : 0);

    public override void Draw(DrawList list)
    {
        var x = (Value - 0.5f) * Reach;
        var tint = CanUse ? Tint : Tint.WithAlpha(0.45f * Opacity);
        if (Picture != null)
        {
            list.Picture(Picture, Place, Size with { Y = Picture.Size.Y }, tint);
        }

        if (Fill != null)
        {
            var width = x + (Size.X / 2);
            list.Picture(Fill, Matrix3x2.CreateTranslation((width - Size.X) / 2, 0) * Place, new Vector2(width, Fill.Size.Y), tint);
        }

        if (Knob != null)
        {
            list.Picture(Knob, Matrix3x2.CreateTranslation(x, 0) * Place, Knob.Size, tint);
        }
    }

    public void Dragged(Vector2 point, Vector2 by) => MoveTo(point);

    protected internal override void Pressed(Vector2 point) => MoveTo(point);

    protected internal override bool KeyPressed(Key key, bool shift, bool control)
    {
        if (!CanUse || key is not (Key.Left or Key.Right))
        {
            return false;
        }

        Value += (key == Key.Left ? -1 : 1) / (Last > 0 ? (float)Last : 20);
        return true;
    }

    private void SetSilently(float to) => value = float.IsNaN(to) ? 0 : Math.Clamp(to, 0, 1);

    /// <summary>The player hears only of real changes.</summary>
    private void MoveTo(Vector2 point)
    {
        if (CanUse && Reach > 0)
        {
            var before = Value;
            SetSilently((Object.ToLocal(point).X / Reach) + 0.5f);
            if (Value != before)
            {
                Change?.Invoke(Value);
            }
        }
    }
}
