namespace Vellumbra.Unreached;

/// <summary>Takes other objects along when it shows or hides.</summary>
public sealed class Panel : Component
{
    public SceneObject[] OtherPanels { get; set; } = [];

    protected override void Enabled() => Switch(true);

    protected override void Disabled() => Switch(false);

    private void Switch(bool on)
    {
        foreach (var panel in OtherPanels)
        {
            panel.Active = on;
        }
    }
}
