namespace Vellumbra.Tools;

/// <summary>
/// Plays without a player: now and then it presses a button that a player could press. Put it on any object of a running game,
/// and what breaks there breaks here first. <see cref="Component.IsOn"/> switches it off.
/// </summary>
public sealed class TestMonkey : Component
{
    /// <summary>In game time, so it rests while the game stands still.</summary>
    private const double SecondsBetweenPresses = 2;

    /// <summary>Buttons by these names are never pressed, wherever they are.</summary>
    public static IReadOnlyList<string> IgnoredButtonNames { get; } = ["PlusButton", "DoubleButton", "BuyButton", "ShareButton"];

    public Control[] IgnoredButtons { get; set; } = [];

    /// <summary>Pressed rather than others whenever one of them can be.</summary>
    public Control[] PriorityButtons { get; set; } = [];

    protected override void Enabled() => StartRoutine(nameof(MonkeyBrain), MonkeyBrain());

    private IEnumerator<Wait> MonkeyBrain()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenPresses);

            // Nothing behind a popup can be reached.
            var buttons = Engine.Canvas.Reachable((Control button) => button.CanUse && !IgnoredButtonNames.Contains(button.Object.Name) && !IgnoredButtons.Contains(button)).ToList();
            if (buttons.Intersect(PriorityButtons).ToList() is { Count: > 0 } preferred)
            {
                buttons = preferred;
            }

            if (buttons.Count > 0)
            {
                Chance.Game.Pick(buttons).PressByPlayer();
            }
        }
    }
}
