namespace Vellumbra.UI;

/// <summary>A ticked or empty box with its name.</summary>
public sealed class SelectToggleItem : Component
{
    public Label OptionLabel { get; set; }

    public Toggle OptionToggle { get; set; }

    /// <summary>What is chosen with it.</summary>
    public object? Option { get; set; }

    public SelectToggleItem Set(string text, bool isChecked)
    {
        OptionLabel.Text = text;
        OptionToggle.Value = isChecked;
        return this;
    }

    public bool IsChecked() => OptionToggle.Value;

    /// <summary>Lets a drag that begins on the item scroll the view, if the item can do so.</summary>
    public SelectToggleItem SetScrollView(ScrollView scrollView)
    {
        Get<DragScroll>()?.ScrollView = scrollView;
        return this;
    }
}
