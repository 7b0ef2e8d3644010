namespace Vellumbra.UI;

/// <summary>Asks for a name, a code or a quantity.</summary>
public sealed class InputDialogScript : Popup<InputDialogScript>
{
    private bool asksServer;
    private string given = "";

    public Button Button { get; set; }

    public Label ButtonText { get; set; }

    public Label TitleText { get; set; }

    public TextInput InputBox { get; set; }

    /// <summary>Says what the field takes, where it leaves something out.</summary>
    public Label HintLabel { get; set; }

    public Button? CancelButton { get; set; }

    public SceneObject CloseButton { get; set; }

    public Grid ButtonGrid { get; set; }

    public int MinLength { get; private set; }

    public Action<string>? Callback { get; private set; }

    /// <summary>Returns what is wrong with a text, or nothing.</summary>
    public Func<string, string?>? Validator { get; private set; }

    public InputDialogScript Show(string text, Action<string>? callback)
    {
        (Callback, given) = (callback, text);
        SetFilter(TextFilter.Alphanumeric, "Letters and digits only");
        InputBox.SelectAllOnFocus = true;
        InputBox.Value = text;
        InputBox.Placeholder = "";
        ButtonText.Text = "Accept";
        TitleText.Text = "Input";
        Validator = null;
        asksServer = false;
        MinLength = 4;
        CancelButton?.Object.Active = false;
        CloseButton.Active = true;
        ButtonGrid.Reposition();
        Open();
        InputBox.Select();
        return this;
    }

    public InputDialogScript SetTitle(string title)
    {
        TitleText.Text = title;
        return this;
    }

    /// <summary>Says what to write, while nothing is written.</summary>
    public InputDialogScript SetPlaceholder(string text)
    {
        InputBox.Placeholder = text;
        return this;
    }

    /// <param name="validator">Returns what is wrong with a text, or nothing.</param>
    /// <param name="asksServer">It has to wait for an answer, and so does the player.</param>
    public InputDialogScript SetValidator(Func<string, string?> validator, bool asksServer = false)
    {
        Validator = validator;
        this.asksServer = asksServer;
        return this;
    }

    public InputDialogScript SetMinLength(int length)
    {
        MinLength = length;
        return this;
    }

    /// <summary>For a name in any language.</summary>
    public InputDialogScript SetLetterInput()
    {
        SetFilter(TextFilter.Letters, "Letters only");
        InputBox.Value = given;
        InputBox.Select();
        return this;
    }

    /// <summary>For a whole number. It may still be too large for one: the caller keeps the old number then.</summary>
    public InputDialogScript SetIntegerInput()
    {
        SetFilter(TextFilter.Integer, "");
        return SetMinLength(1);
    }

    public InputDialogScript ShowCancelButton()
    {
        CancelButton?.Object.Active = true;
        ButtonGrid.Reposition();
        return this;
    }

    /// <summary>There is no way out but an answer.</summary>
    public InputDialogScript WithoutCloseButton()
    {
        CloseButton.Active = false;
        return this;
    }

    /// <summary>Hands the text over and closes, unless the callback asks for another text; tells what is wrong with it otherwise.</summary>
    public void Accept()
    {
        var text = InputBox.Value;
        if (text.Length < MinLength)
        {
            Refuse($"Must be at least {MinLength} characters.");
        }
        else if (asksServer && Validator is { } validator)
        {
            Ask(() => validator(text) ?? "", problem => Judge(text, problem), "Loading...");
        }
        else
        {
            Judge(text, Validator?.Invoke(text));
        }
    }

    public override void Close()
    {
        Hide();
        Callback = null;
    }

    private void SetFilter(TextFilter filter, string hint) => (InputBox.Filter, HintLabel.Text) = (filter, hint);

    /// <summary>The field has the keyboard again, also for those who have pressed the button.</summary>
    private void Refuse(string problem) => OkayDialog.Instance.Show(problem, () =>
    {
        if (Engine.Input.Focus != InputBox)
        {
            InputBox.Select();
        }
    });

    private void Judge(string text, string? problem)
    {
        if (!string.IsNullOrWhiteSpace(problem))
        {
            Refuse(problem);
            return;
        }

        var before = Openings;
        Callback?.Invoke(text);
        if (Openings == before)
        {
            Close();
        }
    }
}
