/*
 * Shows or hides a set of extra buttons. Started folds them in, and each click flips IsShowing
 * through Show, which carries the new state to the buttons, the arrow and the grid.
 */
namespace Vellumbra.UI;

/// <summary>Folds rarely used buttons out and in.</summary>
public sealed class MoreButtonScript : Component
{
    public SceneObject[] ExtraButtons { get; set; }

    public Grid ButtonGrid { get; set; }

    public bool IsShowing { get; private set; }

    public Picture DownArrow { get; set; }

    public Picture UpArrow { get; set; }

    public Sprite ArrowSprite { get; set; }

    public void ButtonClicked() => Show(!IsShowing);

    protected override void Started() => Show(false);

    private void Show(bool showing)
    {
        IsShowing = showing;
        foreach (var button in ExtraButtons)
        {
            button.Active = IsShowing;
        }

        ArrowSprite.Picture = IsShowing ? UpArrow : DownArrow;
        Object.Get<Control>()!.IsWayOut = IsShowing;
        // Comes last, so that the layout is made with the buttons already switched.
        ButtonGrid.Reposition();
    }
}
