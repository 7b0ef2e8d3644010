namespace Vellumbra.Levels;

/// <summary>Shows how a battle has ended, what it has brought, and who fought best. All of that is the player's already.</summary>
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

    private BattleResult result;

    public Label Title { get; set; }

    public Sprite TitleBG { get; set; }

    public Label Description { get; set; }

    /// <summary>What was fought for.</summary>
    public Sprite Icon { get; set; }

    /// <summary>The sky of a victory; that of a defeat lies behind it.</summary>
    public SceneObject Fireworks { get; set; }

    public Button OpponentInfoButton { get; set; }

    public Label OpponentInfoLabel { get; set; }

    public Grid ButtonGrid { get; set; }

    public Button DoneButton { get; set; }

    public Label ButtonText { get; set; }

    /// <summary>On with the next battle; while seconds are counted, it stops that.</summary>
    public Button NextZoneButton { get; set; }

    public Label NextZoneButtonLabel { get; set; }

    /// <summary>What comes when the seconds are over.</summary>
    public Label NextText { get; set; }

    public bool IsCountingDown => IsOpen && result.Next is { IsAutomatic: true };

    public void Show(BattleResult ended)
    {
        result = ended;
        UIUpdater.Instance.PlayOneOf(result.IsWon ? SFXCollection.Instance.BattleWinClips : SFXCollection.Instance.BattleLoseClips);
        (Title.Text, Description.Text) = (result.Title, result.Description);
        TitleBG.Colour = result.IsWon ? WonColour : LostColour;
        Fireworks.Active = result.IsWon;
        Icon.Picture = result.Icon;
        ButtonText.Text = result.Rating == null ? "Return to Map" : "Return to Menu";
        OpponentInfoButton.Object.Active = result.Opponent != null;
        OpponentInfoLabel.Text = result.Opponent?.Caption ?? "";
        ShowRewards();
        ShowPage(0);
        Window!.Size = Window.Size with { Y = result.Loot == null ? HeightWithoutLoot : FullHeight };
        Open();
        ShowNext();
        if (result.Loot != null)
        {
            RewardItemGrid.Unpack(LootDelay, () => UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.CoinCollectClips));
        }
    }

    public void OnDoneClicked() => Leave(result.LeadOn);

    public void OnNextZoneClicked()
    {
        if (IsCountingDown)
        {
            StopCountdown();
        }
        else
        {
            Leave(result.Next?.Begin + result.LeadOn);
        }
    }

    public void OnOpponentInfoClicked()
    {
        if (result.Opponent is { } opponent)
        {
            PlayerDetailsPopupScript.Instance.Show(opponent.Player, opponent.Defence).WithFriendButton();
        }
    }

    /// <summary>Stays until the player has read it, and leads on to no battle by itself.</summary>
    public void StopCountdown()
    {
        if (IsCountingDown)
        {
            StopRoutine(nameof(CountDown));
            result.Next = null;
            ShowNext();
        }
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

    /// <summary>Shows what the player can go on with, if anything, and goes on by itself where he has only to wait.</summary>
    private void ShowNext()
    {
        var next = result.Next;
        NextText.Object.Active = IsCountingDown;
        NextZoneButton.Object.Active = next != null;
        NextText.Text = NextZoneButtonLabel.Text = next?.Name ?? "";
        var canGoOn = next is { IsAutomatic: false };
        UiUtils.SetGolden(DoneButton, ButtonText, !canGoOn);
        UiUtils.SetGolden(NextZoneButton, NextZoneButtonLabel, canGoOn);
        ButtonGrid.Reposition();
        if (IsCountingDown)
        {
            // The golden one lies on the right, as everywhere.
            (DoneButton.Object.LocalPosition, NextZoneButton.Object.LocalPosition) = (NextZoneButton.Object.LocalPosition, DoneButton.Object.LocalPosition);
            StartRoutine(nameof(CountDown), CountDown(next!.Begin ?? result.LeadOn));
        }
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
