using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;

namespace Vellumbra.Widgets;

/// <summary>
/// Something to press. Its picture "btn-gold" brings "btn-gold-hover" and "btn-gold-down" along where there are such, and
/// "btn-off" for when it can't be used.
/// </summary>
public abstract class Control : Widget
{
    private const float Lip = 8;
    private const double ShakeSeconds = 0.2;
    private const float ShakeWidth = 7;

    private Picture? stateOf;
    private Picture? hover;
    private Picture? down;
    private Picture? off;
    private double tappedAt = double.MinValue;
    private double refusedAt = double.MinValue;

    public Picture? Picture { get; set; }

    /// <summary>False shows it dimmed; it then ignores presses.</summary>
    public bool CanUse { get; set; } = true;

    /// <summary>False makes it a mere picture: presses go to what lies beneath.</summary>
    public bool TakesPresses { get; set; } = true;

    /// <summary>The key that presses it, as long as no popup covers it.</summary>
    public Key Key { get; set; }

    /// <summary>Escape presses it too: the popup has no other way out.</summary>
    public bool IsWayOut { get; set; }

    /// <summary>One press does the opposite of the one before. So a double press counts as one.</summary>
    public bool IsSwitch { get; set; }

    /// <summary>A sprite that shows the control's picture in its place, so that a caption may lie beneath the control's own depth.</summary>
    public Sprite? Background { get; set; }

    protected bool IsHovered => TakesPresses && Engine.Input.Hovered == this;

    protected bool IsDown => CanUse && Engine.Input.Pressing == this && IsHovered;

    /// <summary>What the control looks like at rest.</summary>
    protected virtual Picture? Face => Picture;

    /// <summary>The picture for the present state.</summary>
    internal Picture? Shown
    {
        get
        {
            if (Face is not { } face)
            {
                return null;
            }

            if (stateOf != face)
            {
                stateOf = face;
                hover = Find(face.Name + "-hover");
                down = Find(face.Name + "-down");
                off = Find(face.Name.Split('-')[0] + "-off");
            }

            return !CanUse ? off ?? face : IsDown ? down ?? face : IsHovered ? hover ?? face : face;
        }
    }

    public override bool TakesPointer => TakesPresses;

    protected override float InnerAlpha => CanUse ? 1 : 0.45f;

    protected override Vector2 InnerShift => IsDown && Shown == down ? new Vector2(0, -Lip) : Shake;

    /// <summary>Twice to the side and back, after a press that can't be.</summary>
    private Vector2 Shake => Engine.RealTime - refusedAt is < ShakeSeconds and var time
        ? new Vector2(ShakeWidth * (float)Math.Sin(time / ShakeSeconds * 2 * Math.Tau), 0)
        : Vector2.Zero;

    /// <summary>Does what a press does, if it can be used.</summary>
    public abstract void Press();

    public override void Draw(DrawList list)
    {
        if (Background != null || Shown is not { } picture)
        {
            return;
        }

        var size = Size == Vector2.Zero ? picture.Size : Size;
        list.Picture(picture, Place * Matrix3x2.CreateTranslation(Shake), size, Tint);
        if (CanUse && IsHovered && hover == null)
        {
            list.Picture(picture, Place, size, Tint.WithAlpha(0.12f * Opacity), glows: true);
        }
    }

    protected override void Created() => Background?.Face = this;

    protected internal override void Tapped(Vector2 point)
    {
        if (!IsSwitch || Engine.RealTime - tappedAt >= Input.DoublePressSeconds)
        {
            tappedAt = Engine.RealTime;
            PressByPlayer();
        }
    }

    /// <summary>What a click on the control does, if it can be used.</summary>
    public void PressByPlayer()
    {
        if (CanUse)
        {
            Engine.Canvas.TellPress(this);
            Press();
        }
        else
        {
            Refuse();
        }
    }

    /// <summary>Lets the player see and hear that the press can't be. What he sees already must say why.</summary>
    public void Refuse()
    {
        refusedAt = Engine.RealTime;
        Engine.Canvas.TellRefusal(this);
    }

    private Picture? Find(string name) => Engine.Content?.FindPicture(name);
}

/// <summary>Runs its calls when it is pressed.</summary>
public sealed class Button : Control
{
    /// <summary>What a press does, in this order. May be emptied and filled anew.</summary>
    public Action? Click { get; set; }

    /// <summary>A frame around it must be round as well. So are the ends of all that is called "btn".</summary>
    public bool IsRound => Picture != null && (Picture.Cut == null || Picture.Name.StartsWith("btn", StringComparison.Ordinal));

    public override void Press() => Click?.Invoke();
}

/// <summary>Is on or off. Of the toggles of a group within a screen, one at most is on.</summary>
public sealed class Toggle : Control
{
    private bool value;

    public Toggle() => IsSwitch = true;

    /// <summary>Setting it tells the listeners, but only of a real change.</summary>
    public bool Value
    {
        get => value;
        set => Set(value);
    }

    /// <summary>Hears the new value. In a group, the one that goes off speaks before the one that goes on.</summary>
    public Action<bool>? Change { get; set; }

    public string? Group { get; set; }

    /// <summary>Lets a press switch off the chosen one of a group.</summary>
    public bool AllowNone { get; set; }

    public Picture? PictureOn { get; set; }

    /// <summary>Shows only while the toggle is on.</summary>
    public SceneObject? WhenOn { get; set; }

    /// <summary>Shows only while the toggle is off.</summary>
    public SceneObject? WhenOff { get; set; }

    protected override Picture? Face => value ? PictureOn ?? Picture : Picture;

    public void Set(bool on, bool notify = true)
    {
        if (value == on)
        {
            return;
        }

        if (on && Group != null)
        {
            foreach (var other in Others())
            {
                other.Set(on: false, notify);
            }
        }

        value = on;
        Mark();
        if (notify)
        {
            Change?.Invoke(on);
        }
    }

    public override void Press()
    {
        if (!value || Group == null || AllowNone)
        {
            Value = !value;
        }
    }

    protected override void Created()
    {
        base.Created();
        Mark();
    }

    protected override void Reset() => Mark();

    private void Mark()
    {
        WhenOn?.Active = value;
        WhenOff?.Active = !value;
    }

    private List<Toggle> Others()
    {
        var top = Object;
        for (var above = Object; above != null; above = above.Parent)
        {
            if (above.Get<ClipPanel>() != null)
            {
                top = above;
            }
        }

        return (top == Object ? Object.Parent ?? Object : top).GetAllBelow<Toggle>(true).FindAll(other => other != this && other.Group == Group && other.value);
    }
}
