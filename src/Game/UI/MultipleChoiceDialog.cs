/*
 * Puts a question to the player, with buttons that the caller adds one by one. Show has to come
 * first, because it removes the buttons of the question before. Each added button then fits the
 * window and lays out the grid anew, so the dialog grows while it is already open.
 */
namespace Vellumbra.UI;

/// <summary>A question with any number of answers.</summary>
public sealed class MultipleChoiceDialog : Popup<MultipleChoiceDialog>
{
    // The button itself draws nothing: its background lies beneath the label.
    private const int ButtonDepth = 200;
    private const int LabelDepth = 190;

    public Grid ButtonGrid { get; set; }

    public Template ButtonPrefab { get; set; }

    public Label TitleText { get; set; }

    public Label QuestionText { get; set; }

    public MultipleChoiceDialog Show(string question)
    {
        SceneObjectUtils.ClearChildren(ButtonGrid.Object);
        QuestionText.Text = question;
        Fit();
        // Every Show goes back to this title, so a caller's own SetTitle has to follow it.
        return SetTitle("Confirmation").Open();
    }

    public MultipleChoiceDialog SetTitle(string title)
    {
        TitleText.Text = title;
        return this;
    }

    /// <summary>A choice that closes the dialog before its action runs.</summary>
    public MultipleChoiceDialog AddButton(string text, Action action) => AddButton(text, enabled: true, closeOnClick: true, action);

    /// <param name="closeOnClick">Close the dialog before the action runs.</param>
    public MultipleChoiceDialog AddButton(string text, bool enabled, bool closeOnClick, Action action)
    {
        var (button, label) = AddButton(text, enabled);
        (button.Depth, label.Depth) = (ButtonDepth, LabelDepth);
        // Joined delegates run in order, so the action may show this dialog again without having
        // it closed afterwards.
        button.Click = closeOnClick ? Close + action : action;
        return this;
    }

    public MultipleChoiceDialog AddCloseButton(string text)
    {
        var (button, _) = AddButton(text, enabled: true);
        (button.Click, button.IsWayOut) = (Close, true);
        return this;
    }

    private (Button Button, Label Label) AddButton(string text, bool enabled)
    {
        var one = SceneObjectUtils.AddChild(ButtonGrid.Object, ButtonPrefab);
        var (button, label) = (one.Get<Button>()!, one.GetBelow<Label>()!);
        label.Text = text;
        button.CanUse = enabled;
        Fit();
        ButtonGrid.Reposition();
        return (button, label);
    }

    private void Fit()
    {
        var buttons = ButtonGrid.Object.Children.Count;
        // Each button counts as one row. If a cell and its gap take 80, three buttons and a text
        // of 100 give 280 + 240 + 100 = 620. FitTo keeps the result between 480 and 1500.
        FitTo(QuestionText, 280 + (buttons * (ButtonGrid.Cell.Y + ButtonGrid.Gap.Y)));
    }
}
