namespace Vellumbra.UI;

/// <summary>A line of a list: a name and its value.</summary>
public sealed class KeyValueTextLineScript : Component
{
    public Label KeyText { get; set; }

    public Label ValueText { get; set; }

    public SceneObject Background { get; set; }

    /// <param name="showBackground">A stripe behind every other line makes a long list easier to read.</param>
    public void Set(string key, string value, bool showBackground)
    {
        KeyText.Text = key + ":";
        ValueText.Text = value;
        Background.Active = showBackground;
    }
}
