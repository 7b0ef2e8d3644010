namespace Vellumbra.UI;

/// <summary>Gives its widget a tooltip that always says the same.</summary>
public sealed class GenericToolTipScript : Component, IHasTooltip
{
    public string ToolTip { get; set; } = "";

    public void OnTooltip(bool show)
    {
        if (show)
        {
            TextTooltip.Instance.Show(ToolTip);
        }
        else
        {
            TextTooltip.Instance.Hide();
        }
    }
}
