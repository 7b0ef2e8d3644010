namespace Vellumbra.Levels;

/// <summary>Sets up a round of a battle behind a black screen.</summary>
public sealed class RoundChange
{
    private const float FadeSeconds = 0.5f;

    /// <summary>The newest change; none once the battle has ended.</summary>
    private object? wanted;

    /// <summary>Sets up as soon as the screen is black, unless the change is called off or another one begins meanwhile.</summary>
    /// <param name="failed">Ends a battle that could not be set up.</param>
    public void Begin(Action setUp, Action failed)
    {
        BorderScript.Instance.HideBorders();
        var mine = wanted = new object();
        var screen = ScreenTransitionScript.Instance;
        screen.FadeIn(FadeSeconds, () =>
        {
            if (wanted == mine)
            {
                try
                {
                    setUp();
                }
                catch (Exception e)
                {
                    // Better an empty field than a screen that stays black.
                    Engine.Current.Report(e);
                    failed();
                    Engine.Current.One<OkayDialog>()?.Show("This battle could not be prepared.");
                }
            }

            screen.FadeOut(FadeSeconds, FadeSeconds);
        });
    }

    public void CallOff() => wanted = null;
}
