using Vellumbra.Text;

namespace Vellumbra.UI;

/// <summary>A player in a list: face, name and some values, each below a small heading that it hides with.</summary>
public abstract class PlayerRow<T> : Component where T : PlayerRow<T>
{
    public Label NameLabel { get; set; }

    public Widget WidgetPlaceholder { get; set; }

    public Label Slot1HeaderLabel { get; set; }

    public Label Slot2HeaderLabel { get; set; }

    public Label Slot3HeaderLabel { get; set; }

    public Label Slot4HeaderLabel { get; set; }

    public Label Slot1ValueLabel { get; set; }

    public Label Slot2ValueLabel { get; set; }

    public Label Slot3ValueLabel { get; set; }

    public Label Slot4ValueLabel { get; set; }

    /// <summary>Clears what the row showed before.</summary>
    protected void Begin(string name)
    {
        SceneObjectUtils.ClearChildren(WidgetPlaceholder.Object);
        NameLabel.Text = Markup.Literal(name);
        foreach (var header in new[] { Slot1HeaderLabel, Slot2HeaderLabel, Slot3HeaderLabel, Slot4HeaderLabel })
        {
            header.Object.Active = false;
        }
    }

    protected T ShowSlot(Label headerLabel, Label valueLabel, string header, string value)
    {
        headerLabel.Object.Active = true;
        (headerLabel.Text, valueLabel.Text) = (header, value);
        return (T)this;
    }
}
