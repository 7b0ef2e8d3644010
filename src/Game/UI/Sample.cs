namespace Vellumbra.UI;

/// <summary>Something to look at that is named by hand, because it is no screen or shows one in another state.</summary>
internal abstract class Sample(string name, Action<Engine> show) : ISample
{
    public string Name => name;

    public void Show(Engine engine) => show(engine);
}
