namespace Vellumbra.Tests;

/// <summary>A game of its own for each test, with the shipped content. No test may leave an error behind.</summary>
public abstract class GameFixture() : EngineFixture(ContentPack.Shipped)
{
    protected Engine Game => Engine;
}
