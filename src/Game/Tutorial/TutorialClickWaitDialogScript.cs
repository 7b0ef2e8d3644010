namespace Vellumbra.Tutorial;

/// <summary>Points at something and waits until the player taps it. Meanwhile the game stands still, and nothing else can be pressed.</summary>
public sealed class TutorialClickWaitDialogScript : Popup<TutorialClickWaitDialogScript>
{
    private const float PointerDistance = 94;

    /// <summary>Above it there is no room for the pointer.</summary>
    private const float HighPlace = Canvas.Height - 400;

    private Ref<Control> target;
    private Widget framed = null!;

    /// <summary>What the player is to tap; none while nobody waits for him.</summary>
    public Control? Target => IsOpen ? target.Value : null;

    /// <summary>Lies over the target and takes the tap in its place.</summary>
    public Button HighlightBoxSprite { get; set; }

    public Sprite Rim { get; set; }

    /// <summary>The dark around the target.</summary>
    public Sprite Spotlight { get; set; }

    public SceneObject Pointer { get; set; }

    public SceneObject Arrow { get; set; }

    /// <summary>Can the player press it, now that it is in sight?</summary>
    public static bool CanTap(Control? control) => control is { Exists: true, IsEnabled: true, CanUse: true };

    /// <param name="target">A button, or a toggle that is to be switched on.</param>
    /// <param name="action">Runs after the tap and what it does; never if the target goes away before.</param>
    public TutorialClickWaitDialogScript Show(Control target, Action action)
    {
        (this.target, WhenClosed) = (target, action);
        Open();
        target.Object.GetAbove<ScrollView>()?.Reveal(target);
        Frame(target);
        AppliedBonusHelper.PauseGame();
        StartRoutine(nameof(FollowTarget), FollowTarget());
        return this;
    }

    /// <summary>The player has tapped the box.</summary>
    public void CloseFully()
    {
        var (tapped, action) = (target.Value, WhenClosed);
        Release();
        if (!CanTap(tapped))
        {
            return;
        }

        if (tapped is Toggle toggle)
        {
            toggle.Value = true;
        }
        else
        {
            tapped!.Press();
        }

        action?.Invoke();
    }

    protected override void Enabled()
    {
        Tween.Value(this, 1, 0.5f, 0.8f, alpha => Rim.Alpha = alpha).Eased(Ease.InOut).Real().Loop();
        Tween.Value(this, 0, 18, 0.5f, height => Arrow.LocalPosition = new Vector2(0, height)).Eased(Ease.InOut).Real().Loop();
    }

    protected override void Disabled() => Engine.Tweens.StopAll(this);

    /// <summary>In the target's own form; a tile with all that stands on it.</summary>
    private void Frame(Control target)
    {
        var tile = target.Object.Get<StageTileScript>();
        framed = tile?.Tile ?? (Widget)target;
        Rim.Picture = tile != null ? ((Sprite)tile.Chosen.Get<Widget>()!).Picture : Engine.Content!.FindPicture(target is Button { IsRound: true } ? "focus" : "box-pick");
        Spotlight.Picture = Engine.Content!.FindPicture(tile != null ? "spotlight-soft" : "spotlight");
    }

    private IEnumerator<Wait> FollowTarget()
    {
        while (CanTap(target.Value))
        {
            Place();
            yield return Wait.EndOfFrame;
        }

        Release();
    }

    private void Place()
    {
        var place = HighlightBoxSprite.Object.Position = framed.Object.Position;
        HighlightBoxSprite.Size = Vector2.Abs(Vector2.TransformNormal(framed.Size, framed.Object.World));
        var side = place.Y > HighPlace ? -1 : 1;
        Pointer.LocalPosition = new Vector2(0, side * ((HighlightBoxSprite.Size.Y / 2) + PointerDistance));
        Pointer.LocalScale = new Vector2(1, side);
    }

    /// <summary>Gives the player his game back. What the tap sets off may then change its speed.</summary>
    private void Release()
    {
        WhenClosed = null;
        Hide();
        Engine.TimeScale = AppliedBonusHelper.GetGameSpeed();
    }
}
