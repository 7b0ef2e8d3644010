using System.Diagnostics;

namespace Vellumbra.Tests;

/// <summary>Presses what can be seen, as a player does: a button that is covered, off or wired to the wrong method fails the test.</summary>
public sealed class Hand(Engine game)
{
    private const double DoublePressSeconds = 0.3;

    private Vector2 place;
    private double tappedAt;

    /// <summary>Steps the game until a worker has done what is waited for. On a busy machine that may take a while.</summary>
    public static void Until(Engine game, Func<bool> isSo)
    {
        for (var start = Stopwatch.GetTimestamp(); !isSo();)
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > 240)
            {
                Assert.Fail($"{string.Join('\n', game.Failures)}\n{Sight(game)}");
            }

            game.Step();
            Thread.Sleep(1);
        }
    }

    public void Press(Key key)
    {
        WaitWhile(() => game.Input.IsResting);
        game.Input.KeyDown(key);
        game.Step();
    }

    public void Write(string text)
    {
        game.Input.Text(text);
        game.Step();
    }

    /// <summary>
    /// Presses the button or toggle with this caption or name, as soon as the game no longer waits for the server. What a scroll view
    /// hides comes into sight first.
    /// </summary>
    /// <param name="within">The row or panel that holds it, where others look the same. <see cref="ListWidget.Show"/> finds a row that is out of sight.</param>
    public void Tap(string caption, SceneObject? within = null)
    {
        Until(game, () => game.One<FullScreenLoadDialog>() is not { IsOpen: true });
        var found = game.Scene.FindAll<Control>()
            .FindAll(control => (within == null || control.Object == within || control.Object.IsBelow(within)) && NamesOf(control).Contains(caption));
        var meant = found.FindAll(control => WhyNot(control) == null);
        if (meant.Count != 1)
        {
            var reason = found.Count == 0 ? $"There is no button {caption}. There are: {string.Join(", ", game.Scene.FindAll<Control>().Where(control => WhyNot(control) == null).Select(control => NamesOf(control).Last()))}."
                : meant.Count == 0 ? $"The button {caption} can't be pressed: {WhyNot(found[0])}."
                : $"{meant.Count} buttons are called {caption}. Say within which row or panel.";
            Assert.Fail($"{reason}\n{Sight(game)}");
        }

        Tap(meant[0].Object);
    }

    /// <summary>Presses there, whatever it is.</summary>
    public void Tap(SceneObject one)
    {
        // A second press in the same place comes late enough to be one of its own.
        WaitWhile(() => game.Input.IsResting || (one.Position == place && game.RealTime - tappedAt < DoublePressSeconds));
        place = one.Position;
        TapAgain();
    }

    /// <summary>Presses twice, as people do who are in a hurry.</summary>
    public void TapTwice(string caption, SceneObject? within = null)
    {
        Tap(caption, within);
        TapInHaste();
    }

    /// <summary>Reads what a tutorial says, or taps what it shows; twice, as people do who are in a hurry.</summary>
    /// <param name="tapped">Gets the name of what was tapped.</param>
    /// <returns>False while nobody tells the player anything.</returns>
    public bool Follow(List<string> tapped)
    {
        if (TutorialDialogScript.Instance.IsOpen)
        {
            Tap("Ok");
        }
        else if (TutorialClickWaitDialogScript.Instance.Target is { } target)
        {
            tapped.Add(target.Object.Name);
            Tap(target.Object);
        }
        else
        {
            return false;
        }

        TapInHaste();
        return true;
    }

    private static string Sight(Engine game) => $"The player sees: {string.Join(" | ", game.Canvas.Reachable((Label _) => true).Select(label => label.Text))}";

    /// <summary>Nobody presses before he has seen what there is.</summary>
    private void WaitWhile(Func<bool> condition)
    {
        while (condition())
        {
            game.Step();
        }
    }

    private void TapInHaste()
    {
        game.Step();
        game.Step();
        TapAgain();
    }

    private void TapAgain()
    {
        game.Input.PointerDown(place);
        game.Input.PointerUp(place);
        game.Step();
        tappedAt = game.RealTime;
    }

    /// <summary>The object's name, and the captions on the control itself.</summary>
    private static IEnumerable<string> NamesOf(Control control) =>
        [control.Object.Name, .. control.Object.GetAllBelow<Label>().Where(label => label.Object.GetAbove<Control>() == control && label.Text != "").Select(label => label.Text)];

    private string? WhyNot(Control control)
    {
        control.Object.GetAbove<ScrollView>()?.Reveal(control);
        var foremost = game.Canvas.At(control.Object.Position, widget => widget.TakesPointer);
        return !control.CanUse ? "it is switched off"
            : foremost == control ? null
            : foremost == null ? $"it lies out of sight, at {control.Object.Position}"
            : $"{foremost.Object.Name} covers it";
    }
}
