namespace Vellumbra.UI;

/// <summary>Tells the player something, with one button to go on.</summary>
public sealed class OkayDialog : Popup<OkayDialog>
{
    /// <summary>Whoever was writing or playing reads it first.</summary>
    private const double LastMessageSeconds = 2;

    private bool endsGame;
    private bool isHeld;

    public Button Button { get; set; }

    public Label ButtonText { get; set; }

    public Label TitleText { get; set; }

    public Label DialogText { get; set; }

    /// <summary>Runs when the dialog is closed, while it still shows.</summary>
    public Action? Callback { get; private set; }

    public OkayDialog Show(string text, Action? callback = null)
    {
        // A message that ends the game stays: whoever comes later talks to nobody.
        isHeld = endsGame && IsOpen;
        if (isHeld)
        {
            return this;
        }

        Callback = callback;
        DialogText.Text = text;
        ButtonText.Text = "Ok";
        TitleText.Text = "Information";
        FitTo(DialogText, 420);
        return Open();
    }

    /// <summary>The last message of this game. Others no longer take its place.</summary>
    public OkayDialog ShowLast(string text, Action quit)
    {
        Show(text, quit);
        endsGame = true;
        Engine.Input.Rest(LastMessageSeconds);
        return this;
    }

    public OkayDialog SetTitle(string title) => Set(TitleText, title);

    public OkayDialog SetButtonText(string text) => Set(ButtonText, text);

    /// <summary>Runs the callback, then hides the dialog, unless the callback has a new message to show.</summary>
    public override void Close()
    {
        var before = Openings;
        Callback?.Invoke();
        if (Openings == before)
        {
            Hide();
        }
    }

    private OkayDialog Set(Label label, string text)
    {
        if (!isHeld)
        {
            label.Text = text;
        }

        return this;
    }
}
