using System.Numerics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Input;
using Vellumbra.Desktop.Drawing;

namespace Vellumbra.Desktop;

/// <summary>Tells a game what the player does in its window.</summary>
internal sealed class InputFeed
{
    private const float WheelNotch = 120;

    private readonly Input input;
    private readonly Game game;
    private MouseState last;
    private bool isInside;

    public InputFeed(Input input, Game game)
    {
        this.input = input;
        this.game = game;
        game.Window.KeyDown += (_, pressed) => Press(pressed.Key);
        game.Window.TextInput += (_, typed) =>
        {
            if (!char.IsControl(typed.Character))
            {
                input.Text(typed.Character.ToString());
            }
        };
    }

    /// <summary>Looks at the mouse; to be called once for each step.</summary>
    public void Look(CanvasView view)
    {
        var now = Mouse.GetState(game.Window);
        var isHeld = now.LeftButton == ButtonState.Pressed;
        var wasHeld = last.LeftButton == ButtonState.Pressed;
        var point = view.ToCanvas(new System.Numerics.Vector2(now.X, now.Y));
        var isInsideNow = game.IsActive && now.X >= 0 && now.Y >= 0 && now.X < view.Width && now.Y < view.Height;
        if (isInsideNow || wasHeld)
        {
            if (now.Position != last.Position || !isInside)
            {
                input.PointerMove(point);
            }

            if (isHeld && !wasHeld)
            {
                input.PointerDown(point);
            }
            else if (wasHeld && !isHeld)
            {
                input.PointerUp(point);
            }

            if (now.ScrollWheelValue != last.ScrollWheelValue)
            {
                input.Wheel((now.ScrollWheelValue - last.ScrollWheelValue) / WheelNotch);
            }
        }
        else if (isInside)
        {
            input.PointerLeave();
        }

        // A press that began outside, or in another program, is none here.
        (last, isInside) = (isInsideNow || wasHeld ? now : new MouseState(now.X, now.Y, now.ScrollWheelValue, ButtonState.Released, default, default, default, default), isInsideNow);
    }

    private void Press(Keys pressed)
    {
        var key = pressed switch
        {
            Keys.Escape => Key.Escape,
            Keys.Enter => Key.Enter,
            Keys.Tab => Key.Tab,
            Keys.Left => Key.Left,
            Keys.Right => Key.Right,
            Keys.Up => Key.Up,
            Keys.Down => Key.Down,
            Keys.Home => Key.Home,
            Keys.End => Key.End,
            Keys.Back => Key.Backspace,
            Keys.Delete => Key.Delete,
            Keys.D1 or Keys.NumPad1 => Key.One,
            Keys.D2 or Keys.NumPad2 => Key.Two,
            Keys.D3 or Keys.NumPad3 => Key.Three,
            Keys.A => Key.A,
            Keys.C => Key.C,
            Keys.V => Key.V,
            Keys.X => Key.X,
            _ => Key.None,
        };
        if (key != Key.None)
        {
            var held = Keyboard.GetState();
            input.KeyDown(
                key,
                held.IsKeyDown(Keys.LeftShift) || held.IsKeyDown(Keys.RightShift),
                held.IsKeyDown(Keys.LeftControl) || held.IsKeyDown(Keys.RightControl) || held.IsKeyDown(Keys.LeftWindows) || held.IsKeyDown(Keys.RightWindows));
        }
    }
}
