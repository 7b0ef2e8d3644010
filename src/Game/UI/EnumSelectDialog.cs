/*
 * Shows a scrolling list of toggles, one for each offered value of an enumeration. Show keeps the
 * starting ticks, opens the popup and has SetOptions build the rows from them. From then on the
 * toggles themselves hold the answer, and GetCheckedOptions reads it back from them. The closed
 * callback is the moment to do so, since Popup.Close runs it after hiding.
 */
namespace Vellumbra.UI;

/// <summary>Lets the player tick any of an enumeration's values. Closing it is the answer.</summary>
public sealed class EnumSelectDialog : Popup<EnumSelectDialog>
{
    /// <summary>
    /// Only the ticks to start with: a toggle that the player changes leaves this set alone, so
    /// filling the rows again goes back to it.
    /// </summary>
    private IReadOnlySet<object> selected = new HashSet<object>();

    public Label TitleLabel { get; set; }

    public Table OptionTable { get; set; }

    public Template OptionPrefab { get; set; }

    public ScrollView ScrollView { get; set; }

    public Button AllButton { get; set; }

    public Button NoneButton { get; set; }

    /// <param name="closed">Runs after the dialog has closed; it asks for <see cref="GetCheckedOptions{T}"/>.</param>
    /// <param name="notSelectable">Values that are not offered.</param>
    public void Show<T>(IEnumerable<T>? selected, Action? closed, IReadOnlySet<T>? notSelectable = null) where T : struct, Enum
    {
        TitleLabel.Text = typeof(T).Name;
        this.selected = (selected ?? []).Cast<object>().ToHashSet();
        WhenClosed = closed;
        Open();
        SetOptions(notSelectable);
    }

    public void SetOptions<T>(IReadOnlySet<T>? notSelectable) where T : struct, Enum
    {
        // Without a set of exclusions the test gives null, which is not true, so every value is
        // offered.
        var offered = Enum.GetValues<T>().Order().Where(value => notSelectable?.Contains(value) != true);
        OptionTable.Fill(offered, OptionPrefab, (SelectToggleItem option, T value) =>
        {
            option.Set(UiUtils.ColoredEnumName(value), selected.Contains(value)).SetScrollView(ScrollView);
            // Kept as an object and cast back by GetCheckedOptions, which therefore has to be
            // asked for the same enumeration.
            option.Option = value;
            option.OptionToggle.Change = _ => MarkChanged();
        });
        ScrollView.ResetPosition();
        MarkChanged();
    }

    /// <summary>The ticked values, also after the dialog has closed.</summary>
    public HashSet<T> GetCheckedOptions<T>() where T : struct, Enum => [.. Options().Where(option => option.IsChecked()).Select(option => (T)option.Option!)];

    public void SelectAll() => Options().ForEach(option => option.OptionToggle.Value = true);

    public void SelectNone() => Options().ForEach(option => option.OptionToggle.Value = false);

    /// <summary>
    /// All can be pressed while some row is unticked, None while some row is ticked. With no rows
    /// neither can.
    /// </summary>
    protected override void Rebuild() =>
        (AllButton.CanUse, NoneButton.CanUse) = (Options().Exists(option => !option.IsChecked()), Options().Exists(option => option.IsChecked()));

    private List<SelectToggleItem> Options() => OptionTable.Object.GetAllBelow<SelectToggleItem>(true);
}
