namespace Vellumbra.Tutorial;

/// <summary>Speaks to the player through his first hero, whose face shows what he feels.</summary>
public sealed class TutorialDialogScript : Popup<TutorialDialogScript>
{
    private const float FigureScale = 2;

    /// <summary>All of the parchment but the text.</summary>
    private const float FrameHeight = 236;

    // Of the screen: what lies above the tabs, the upper edge, and how far up the speaker stands over his parchment.
    private const float Lowest = -784;
    private const float Highest = 900;
    private const float SpeakerHeight = 460;

    public Sprite Parchment { get; set; }

    public SceneObject AvatarPlaceholder { get; set; }

    public Button SkipTutorialsButton { get; set; }

    public Button Button { get; set; }

    public Label ButtonText { get; set; }

    public Label DialogText { get; set; }

    public TutorialDialogScript ShowHappy(string text, Action? action) => Show(text, "Happy", action);

    public TutorialDialogScript ShowEnraged(string text, Action? action) => Show(text, "Enrage", action);

    public TutorialDialogScript ShowInjured(string text, Action? action) => Show(text, "Injured", action);

    public TutorialDialogScript ShowGreedy(string text, Action? action) => Show(text, "Greedy", action);

    public TutorialDialogScript ShowInLove(string text, Action? action) => Show(text, "InLove", action);

    public TutorialDialogScript ShowWanting(string text, Action? action) => Show(text, "Wanting", "Happy", "Wanting", action);

    public TutorialDialogScript ShowSweatDrop(string text, Action? action) => Show(text, "SweatDrop", action);

    /// <param name="action">Runs when the player has read it; not when he skips the tutorials.</param>
    public TutorialDialogScript Show(string text, string eyes, string eyebrows, string mouth, Action? action)
    {
        WhenClosed = action;
        CreateAvatar(eyes, eyebrows, mouth);
        (DialogText.Text, ButtonText.Text) = (text, "Ok");
        SkipTutorialsButton.Object.Active = true;
        Parchment.Size = Parchment.Size with { Y = DialogText.TextSize.Y + FrameHeight };
        StandClearOf(null);
        return Open();
    }

    /// <summary>For a speech that belongs to no tutorial.</summary>
    public TutorialDialogScript HideSkipButton()
    {
        SkipTutorialsButton.Object.Active = false;
        return this;
    }

    /// <summary>He stands at the foot of the screen, or at its head if he speaks of something down there.</summary>
    public TutorialDialogScript StandClearOf(Widget? subject)
    {
        var half = Parchment.Size.Y / 2;
        var isLow = subject?.Object.Position.Y < Canvas.Height / 2;
        Parchment.Object.LocalPosition = new Vector2(0, isLow ? Highest - SpeakerHeight - half : Lowest + half);
        return this;
    }

    public void SkipTutorials() => YesNoDialog.Instance.Show(
        "Are you sure you wish to skip tutorials? (The tutorials give you rewards)\n\nTutorials can be re-enabled later from the settings screen: press More on the right.",
        ConfirmSkipTutorials);

    /// <summary>Nobody misses a battle because he reads.</summary>
    protected override void Enabled()
    {
        if (StageManager.Instance.IsBattleRunning() && !StageCompletePopup.Instance.IsOpen)
        {
            AppliedBonusHelper.PauseGame();
        }
    }

    protected override void Disabled()
    {
        if (Engine.TimeScale == 0)
        {
            Engine.TimeScale = AppliedBonusHelper.GetGameSpeed();
        }
    }

    private TutorialDialogScript Show(string text, string mood, Action? action) => Show(text, mood, mood, mood, action);

    private void ConfirmSkipTutorials()
    {
        GameSettings.Instance.DisableTutorials = true;
        GameSettings.Save();
        WhenClosed = null;
        Close();
        TutorialManager.Instance.ClearTutorialRunning();
    }

    private void CreateAvatar(string eyes, string eyebrows, string mouth)
    {
        SceneObjectUtils.ClearChildren(AvatarPlaceholder);
        if (HeroManager.Instance.Heroes.MinBy(hero => hero.Id) is { } speaker)
        {
            UiUtils.CreateHeroPreview(AvatarPlaceholder, speaker, DialogText, FigureScale, overrideParts: new() { Eyes = eyes, Eyebrows = eyebrows, Mouth = mouth });
        }
    }
}
