using System.Numerics;
using Vellumbra.Desktop.Drawing;
using Vellumbra.Widgets;

namespace Vellumbra.Desktop.Tests;

public sealed class InputFeedTests : IDisposable
{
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
        feed.Hear(new WindowEvent { Kind = WindowEventKind.MouseDown, Button = 1, X = 270, Y = 710 });
        feed.Hear(new WindowEvent { Kind = WindowEventKind.MouseUp, Button = 1, X = 270, Y = 710 });
        feed.Pass(new CanvasView(540, 960));
        engine.Step();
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
                feed.Hear(new WindowEvent { Kind = WindowEventKind.KeyDown, KeyCode = code, IsRepeated = i > 0 });
            }
        }

        feed.Pass(new CanvasView(540, 960));
        engine.Step();
        Assert.Equal((1, "Ma"), (presses, name.Value));
    }
}
