/*
 * Shows a rune's icon, or hides it when there is no rune. Set stores the rune and its click
 * handler, which Click and OnTooltip read later.
 */
namespace Vellumbra.Unreached;

/// <summary>A rune's icon.</summary>
public sealed class RuneItemScript : Component, IHasTooltip
{
    private Action<RuneItem>? click;

    public RuneItem? Rune { get; private set; }

    public Sprite IconSprite2D { get; set; }

    public void Set(RuneItem? rune, Action<RuneItem>? onClick)
    {
        (Rune, click) = (rune, onClick);
        IconSprite2D.Object.Active = rune != null;
        IconSprite2D.Picture = rune == null ? null : UiUtils.GetItemIcon(rune);
    }

    public void Click()
    {
        if (Rune != null)
        {
            // The handler may be null, as for the icon in ItemPopupScript; a click then does
            // nothing.
            click?.Invoke(Rune);
        }
    }

    public void OnTooltip(bool show)
    {
        if (show && Rune != null)
        {
            TextTooltip.Instance.Show($"{Rune.Name}\n\n{Rune.Description.TrimEnd('\n')}");
        }
        else
        {
            TextTooltip.Instance.Hide();
        }
    }
}
