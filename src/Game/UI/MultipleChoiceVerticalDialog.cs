/*
 * Offers a menu of buttons in a scroll view. Show empties the grid and opens the popup, so buttons
 * are added after it. Each AddButton fits the window to the new count, lays out the grid and puts
 * the scroll view back to its start.
 */
namespace Vellumbra.UI;

/// <summary>A long menu that scrolls.</summary>
public sealed class MultipleChoiceVerticalDialog : Popup<MultipleChoiceVerticalDialog>
{
    public Grid ButtonGrid { get; set; }

    public Template ButtonPrefab { get; set; }

    public Label TitleText { get; set; }

    public ScrollView ScrollView { get; set; }

    public MultipleChoiceVerticalDialog Show(string title)
    {
        SceneObjectUtils.ClearChildren(ButtonGrid.Object);
        TitleText.Text = title;
        ButtonGrid.Reposition();
        ScrollView.ResetPosition();
        return Open();
    }

    /// <summary>A choice that closes the dialog before its action runs.</summary>
    public MultipleChoiceVerticalDialog AddButton(string text, Action action) => AddButton(text, enabled: true, closeOnClick: true, action);

    /// <param name="closeOnClick">Close the dialog before the action runs.</param>
    /// <param name="depth">The button's; its label lies 10 lower.</param>
    public MultipleChoiceVerticalDialog AddButton(string text, bool enabled, bool closeOnClick, Action action, int depth = 400)
    {
        var one = SceneObjectUtils.AddChild(ButtonGrid.Object, ButtonPrefab);
        var (button, label) = (one.Get<Button>()!, one.GetBelow<Label>()!);
        (button.Depth, label.Depth) = (depth, depth - 10);
        label.Text = text;
        button.CanUse = enabled;
        // Close stands first in the joined delegate, so an action that shows this menu anew finds
        // it already closed.
        button.Click = closeOnClick ? Close + action : action;
        one.Get<DragScroll>()?.ScrollView = ScrollView;
        // If a cell and its gap take 100, 20 buttons ask for 2000 + 200, but FitTo stops at 1500,
        // and the rest is reached by scrolling.
        FitTo(ButtonGrid.Object.Children.Count * (ButtonGrid.Cell.Y + ButtonGrid.Gap.Y), 200);
        ButtonGrid.Reposition();
        ScrollView.ResetPosition();
        return this;
    }
}
