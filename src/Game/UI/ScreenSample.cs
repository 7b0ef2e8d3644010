namespace Vellumbra.UI;

/// <summary>Opens a screen in the middle of a player's game. The sample is named like the screen's class.</summary>
/// <param name="open">Shows the screen with its hardest case: the longest text, the largest number, the fullest list.</param>
internal abstract class ScreenSample<T>(Action<T> open, int heroes = 9) : Sample(typeof(T).Name, engine =>
{
    SampleGame.Start(engine, heroes);
    open(Single<T>.Instance);
}) where T : Single<T>;
