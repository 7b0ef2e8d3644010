namespace Vellumbra.UI;

/// <summary>Something to look at by itself, named here unless it is a screen.</summary>
internal abstract class Sample(string name, Action<Engine> show) : ISample
{
    public string Name => name;

    public void Show(Engine engine) => show(engine);
}
