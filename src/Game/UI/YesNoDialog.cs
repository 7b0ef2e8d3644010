/*
 * Puts one question to the player and runs the callback of the button clicked. Show stores both
 * callbacks, resets the dialog and opens it. The setters return the dialog, so callers chain their
 * own captions or title after Show, as OfferShop does.
 */
namespace Vellumbra.UI;

/// <summary>Asks before something is spent, lost or left.</summary>
public sealed class YesNoDialog : Popup<YesNoDialog>
{
    public Button PositiveButton { get; set; }

    public Button NegativeButton { get; set; }

    public Label PositiveButtonText { get; set; }

    public Label NegativeButtonText { get; set; }

    public Label TitleText { get; set; }

    public Label QuestionText { get; set; }

    public Action? YesCallback { get; private set; }

    public Action? NoCallback { get; private set; }

    /// <summary>
    /// Captions, title and both buttons are reset for each question, because the shared instance
    /// would otherwise keep what the last caller changed. Captions set before this call are lost.
    /// </summary>
    public YesNoDialog Show(string question, Action yes, Action? no = null)
    {
        (YesCallback, NoCallback) = (yes, no);
        QuestionText.Text = question;
        FitTo(QuestionText, 420);
        return SetButtonTexts("Yes", "No").SetTitle("Confirmation").SetButtonsEnabled(positive: true, negative: true).Open();
    }

    public YesNoDialog SetButtonTexts(string positive, string negative)
    {
        (PositiveButtonText.Text, NegativeButtonText.Text) = (positive, negative);
        return this;
    }

    public YesNoDialog SetTitle(string title)
    {
        TitleText.Text = title;
        return this;
    }

    public YesNoDialog SetButtonsEnabled(bool positive, bool negative)
    {
        (PositiveButton.CanUse, NegativeButton.CanUse) = (positive, negative);
        return this;
    }

    /// <summary>Hides first, so that the answer may lead to the next question.</summary>
    public void YesClicked()
    {
        Close();
        YesCallback?.Invoke();
    }

    public void NoClicked()
    {
        Close();
        // Without a callback for no, the click only closes the dialog.
        NoCallback?.Invoke();
    }
}
