/*
 * Feeds made-up window events into an InputFeed and checks what a Button and a TextInput make of
 * them. Each test builds a small screen, lets the feed Hear its events in order, hands them on
 * with one Pass and then runs a single engine step. The results are therefore what one step does
 * with a whole queue of events, where order and repeats must not get lost.
 */
using System.Numerics;
using Vellumbra.Desktop.Drawing;
using Vellumbra.Widgets;

namespace Vellumbra.Desktop.Tests;

public sealed class InputFeedTests : IDisposable
{
    /// <summary>
    /// xunit creates the class anew for each test, so no input or scene object is carried over from
    /// another test.
    /// </summary>
    private readonly Engine engine = new();

    public void Dispose() => engine.Dispose();

    /// <summary>On a busy machine all of this can come between two steps.</summary>
    [Fact]
    public void A_click_shorter_than_a_step_counts_and_comes_after_what_was_typed_before_it()
    {
        List<string> log = [];
        var screen = new SceneObject("Screen") { Layer = Layers.UI };
        var name = new SceneObject("Name", screen) { LocalPosition = new Vector2(0, 1000) }.Add(new TextInput { Size = new Vector2(400, 100) });
        var button = new SceneObject("Button", screen) { LocalPosition = new Vector2(0, 500) }.Add(new Button { Size = new Vector2(400, 100) });
        ((Button)button).Click += () => log.Add($"accepted {((TextInput)name).Value}");
        ((TextInput)name).Select();

        var typed = new WindowEvent { Kind = WindowEventKind.Text };
        "Maren"u8.CopyTo(typed.TypedText);
        var feed = new InputFeed(engine.Input);
        feed.Hear(typed);
        // The point lies 230 pixels below the middle of the 540 by 960 view and has to fall on the
        // button. Press and release are both queued before the step, so a feed that kept only the
        // latest state of the mouse would lose the click.
        feed.Hear(new WindowEvent { Kind = WindowEventKind.MouseDown, Button = 1, X = 270, Y = 710 });
        feed.Hear(new WindowEvent { Kind = WindowEventKind.MouseUp, Button = 1, X = 270, Y = 710 });
        feed.Pass(new CanvasView(540, 960));
        engine.Step();
        // The handler reads the value at the moment of the click, so the text must have reached
        // the field by then, though both arrive in the same step.
        Assert.Equal(["accepted Maren"], log);
    }

    [Fact]
    public void A_key_that_is_held_presses_its_button_once_but_goes_on_deleting()
    {
        var presses = 0;
        var screen = new SceneObject("Screen") { Layer = Layers.UI };
        var name = (TextInput)new SceneObject("Name", screen) { LocalPosition = new Vector2(0, 1000) }.Add(new TextInput { Size = new Vector2(400, 100) });
        var button = (Button)new SceneObject("Button", screen) { LocalPosition = new Vector2(0, 500) }.Add(new Button { Size = new Vector2(400, 100), Key = Key.Enter });
        button.Click += () => presses++;
        name.Value = "Maren";
        name.Select();

        var feed = new InputFeed(engine.Input);
        foreach (var code in "\r\b")
        {
            for (var i = 0; i < 3; i++)
            {
                // Only the first of three events per key is fresh. Enter must ignore the two
                // repeats, while Backspace obeys all three: Maren, Mare, Mar, Ma.
                feed.Hear(new WindowEvent { Kind = WindowEventKind.KeyDown, KeyCode = code, IsRepeated = i > 0 });
            }
        }

        feed.Pass(new CanvasView(540, 960));
        engine.Step();
        Assert.Equal((1, "Ma"), (presses, name.Value));
    }

    /// <summary>Windows reports the right Alt key of many keyboards as Control and Alt. Who writes quickly still holds it when he deletes.</summary>
    [Fact]
    public void Letters_and_keys_with_Alt_are_no_commands_but_still_delete()
    {
        var presses = 0;
        var screen = new SceneObject("Screen") { Layer = Layers.UI };
        var words = (TextInput)new SceneObject("Words", screen) { LocalPosition = new Vector2(0, 1000) }.Add(new TextInput { Size = new Vector2(400, 100) });
        var button = (Button)new SceneObject("Button", screen) { LocalPosition = new Vector2(0, 500) }.Add(new Button { Size = new Vector2(400, 100), Key = Key.Enter });
        button.Click += () => presses++;
        words.Value = "Wstajj";
        words.Select();

        var typed = new WindowEvent { Kind = WindowEventKind.Text };
        "e"u8.CopyTo(typed.TypedText);
        var feed = new InputFeed(engine.Input);
        // Backspace works in spite of the held keys and turns Wstajj into Wstaj. The key a must
        // then change neither text nor selection, or the typed e would not simply follow and give
        // Wstaje.
        feed.Hear(new WindowEvent { Kind = WindowEventKind.KeyDown, KeyCode = '\b', Held = 0x240 });
        feed.Hear(new WindowEvent { Kind = WindowEventKind.KeyDown, KeyCode = 'a', Held = 0x240 });
        feed.Hear(typed);
        // Enter is the button's key, but with this held state it must not press it, hence the
        // expected 0.
        feed.Hear(new WindowEvent { Kind = WindowEventKind.KeyDown, KeyCode = '\r', Held = 0x100 });
        feed.Pass(new CanvasView(540, 960));
        engine.Step();
        Assert.Equal((0, "Wstaje"), (presses, words.Value));
    }
}
