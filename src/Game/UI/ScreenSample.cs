namespace Vellumbra.UI;

/// <summary>Opens a screen in the middle of a player's game. The sample is named like the screen's class.</summary>
/// <param name="open">Shows the screen with its hardest case: the longest text, the largest number, the fullest list.</param>
internal abstract class ScreenSample<T>(Action<T>? open = null) : ISample where T : Single<T>
{
    public string Name => typeof(T).Name;

    protected virtual int Heroes => 9;

    public void Show(Engine engine)
    {
        SampleGame.Start(engine, Heroes);
        Open(Single<T>.Instance);
    }

    protected virtual void Open(T screen) => open!(screen);
}
