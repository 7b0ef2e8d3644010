namespace Vellumbra.Levels;

/// <summary>
/// How a battle has ended, what it brings, and who fought best. It gives the rewards out. Whoever shows it keeps the result at the
/// same time, and says what the player is led to when he has seen it.
/// </summary>
public sealed partial class StageCompletePopup : Popup<StageCompletePopup>
{
    private const int CountdownSeconds = 5;
    private const float FullHeight = 1384;

    /// <summary>Of a battle that pays nothing.</summary>
    private const float HeightWithoutLoot = 1120;

    /// <summary>Real seconds in which the player reads how the battle has ended.</summary>
    private const float LootDelay = 0.4f;

    private static readonly Colour WonColour = Colour.Parse("5FAF7D");
    private static readonly Colour LostColour = Colour.Parse("D24A4A");

    private Action? doneAction;
    private Action? nextZoneAction;

    public Label Title { get; set; }

    public Sprite TitleBG { get; set; }

    public Label Description { get; set; }

    /// <summary>What was fought for.</summary>
    public Sprite Icon { get; set; }

    /// <summary>The sky of a victory; that of a defeat lies behind it.</summary>
    public SceneObject Fireworks { get; set; }

    public Grid ButtonGrid { get; set; }

    public Button DoneButton { get; set; }

    public Label ButtonText { get; set; }

    /// <summary>On with the next battle; while seconds are counted, it stops that.</summary>
    public Button NextZoneButton { get; set; }

    public Label NextZoneButtonLabel { get; set; }

    /// <summary>What comes when the seconds are over.</summary>
    public Label NextText { get; set; }

    public bool IsCountingDown { get; private set; }

    /// <summary>The battle is over, and its result opens when the rewards are given.</summary>
    public bool IsComing { get; private set; }

    public void OnDoneClicked() => Leave(doneAction);

    public void OnNextZoneClicked()
    {
        if (IsCountingDown)
        {
            StopCountdown();
        }
        else
        {
            Leave(nextZoneAction + doneAction);
        }
    }

    /// <summary>Stays until the player has read it, and leads on to no battle by itself.</summary>
    public void StopCountdown()
    {
        if (IsCountingDown)
        {
            StopRoutine(nameof(CountDown));
            IsCountingDown = false;
            SetNext(null, null);
        }
    }

    /// <summary>Adds what there is to say besides the loot, if anything.</summary>
    public void Mention(string? line) => Description.Text += line == null ? "" : $"\n{line}";

    public override void Close()
    {
        IsCountingDown = false;
        base.Close();
    }

    protected override void Created() => Engine.Canvas.Pressed += LetLook;

    protected override void Destroyed() => Engine.Canvas.Pressed -= LetLook;

    /// <summary>Whoever presses anything else here wants to look closer, and no battle begins behind that.</summary>
    private void LetLook(Control pressed)
    {
        if (pressed != NextZoneButton && pressed != DoneButton && pressed.Object.IsBelow(Object))
        {
            StopCountdown();
        }
    }

    /// <summary>Fills what all results have in common.</summary>
    private static StageCompletePopup Begin(bool won, string title, string description, Picture? icon)
    {
        var popup = Instance;
        popup.IsComing = true;
        var clips = won ? SFXCollection.Instance.BattleWinClips : SFXCollection.Instance.BattleLoseClips;
        SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, Chance.Show.Pick(clips));
        AppliedBonusHelper.ResetGameSpeed();
        (popup.Title.Text, popup.Description.Text) = (title, description);
        popup.TitleBG.Colour = won ? WonColour : LostColour;
        popup.Fireworks.Active = won;
        popup.Icon.Picture = icon;
        popup.HideLoot();
        popup.ShowStatistics();
        popup.SetNext(null, null);
        return popup;
    }

    /// <summary>Shows the result at last.</summary>
    /// <param name="leadOn">What the button leads to; home is reached already.</param>
    private void Show(string buttonText, Action? leadOn)
    {
        (ButtonText.Text, doneAction) = (buttonText, leadOn);
        Window!.Size = Window.Size with { Y = LootObject.Active ? FullHeight : HeightWithoutLoot };
        IsComing = false;
        Open();
        if (LootObject.Active)
        {
            RewardItemGrid.Unpack(LootDelay, (_, _) => UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.CoinCollectClips));
        }
    }

    /// <param name="label">None for a result after which there is nothing to go on with.</param>
    private void SetNext(string? label, Action? action)
    {
        nextZoneAction = action;
        NextText.Object.Active = IsCountingDown;
        NextZoneButton.Object.Active = label != null;
        NextZoneButtonLabel.Text = label ?? "";
        var canGoOn = label != null && !IsCountingDown;
        UiUtils.SetGolden(DoneButton, ButtonText, !canGoOn);
        UiUtils.SetGolden(NextZoneButton, NextZoneButtonLabel, canGoOn);
        ButtonGrid.Reposition();
        if (IsCountingDown)
        {
            // The golden one lies on the right, as everywhere.
            (DoneButton.Object.LocalPosition, NextZoneButton.Object.LocalPosition) = (NextZoneButton.Object.LocalPosition, DoneButton.Object.LocalPosition);
        }
    }

    /// <summary>Goes on by itself unless the player objects.</summary>
    private void BeginCountdown(string next, Action? action)
    {
        IsCountingDown = true;
        NextText.Text = next;
        SetNext("", action);
        StartRoutine(nameof(CountDown), CountDown(action));
    }

    private IEnumerator<Wait> CountDown(Action? action)
    {
        for (var left = CountdownSeconds; left > 0; left--)
        {
            NextZoneButtonLabel.Text = $"Cancel ({left})";
            SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, "tick");
            yield return Wait.Seconds(1);
        }

        Leave(action);
    }

    /// <summary>Closes first: what follows may be the next battle, and even its result.</summary>
    private void Leave(Action? action)
    {
        SpawnBoostPickups();
        Close();
        action?.Invoke();
    }
}
