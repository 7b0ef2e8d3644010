namespace Vellumbra;

/// <summary>What the player does with mouse and keyboard, as the window reports it or a test says it.</summary>
public sealed class Input(Engine engine)
{
    internal void Step() => _ = engine;
}
