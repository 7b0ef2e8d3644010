namespace Vellumbra.Tests;

/// <summary>A player before the whole interface, who presses what can be seen.</summary>
public abstract class ScreenFixture : PlayerFixture
{
    protected ScreenFixture() => Hand = ShowInterface();

    protected Hand Hand { get; private set; }

    protected override void Restart()
    {
        base.Restart();
        Hand = ShowInterface();
    }

    /// <summary>Gives the player this honour level, which opens what has waited for it.</summary>
    protected void RaiseHonour(int level)
    {
        Player.CaptainLevel = level;
        ServerManager.Instance.SavePlayerInfo(localOnly: true);
        Game.Step();
    }

    protected void Press(Key key) => Hand.Press(key);

    /// <inheritdoc cref="Hand.Tap(string, SceneObject)"/>
    protected void Tap(string caption, SceneObject? within = null) => Hand.Tap(caption, within);

    /// <inheritdoc cref="Hand.Tap(SceneObject)"/>
    protected void Tap(SceneObject one) => Hand.Tap(one);

    private Hand ShowInterface()
    {
        Game.Canvas.Build("Interface");
        MenuButtonPanelScript.Instance.ShowMenuButtons();
        Game.Step();
        return new(Game);
    }
}
