namespace Vellumbra;

/// <summary>The keys that the game knows.</summary>
public enum Key
{
    None,
    Escape,
    Enter,
    Tab,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Backspace,
    Delete,
    One,
    Two,
    Three,
    A,
    C,
    V,
    X,
}
