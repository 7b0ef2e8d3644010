namespace Vellumbra.Tests;

/// <summary>A game of its own for each test, with the shipped content. No test may leave an error behind.</summary>
public abstract class GameFixture : IDisposable
{
    protected Engine Game { get; } = new() { Content = ContentPack.Shipped };

    public void Dispose()
    {
        Game.Dispose();
        Assert.Empty(Game.Failures);
        GC.SuppressFinalize(this);
    }
}
