/*
 * Lets a TestMonkey loose on a grown player's game, steps the engine a fixed number of times and
 * then asks for its list of failures, which must be empty.
 */
namespace Vellumbra.Tests.LocalServer;

/// <summary>Ten minutes in all, in which nobody knows what comes next. <c>tools/Arena monkey</c> goes on for longer.</summary>
public sealed class MonkeyTests : HostFixture
{
    /// <summary>
    /// 200 × 60 = 12,000 steps for each case, 36,000 for the three.
    /// </summary>
    private const int Steps = 200 * 60;

    [Theory]
    [InlineData(1)]
    [InlineData(15)]
    [InlineData(40)]
    public void Whatever_a_player_presses_nothing_breaks(int honour)
    {
        using var server = StartServer();
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
        Veteran.Grow(honour);
        Assert.All(HeroManager.Instance.Heroes, hero => Assert.All(hero.EquippedItems.Keys, slot => Assert.True(hero.IsOpen(slot))));
        // Seeded with the case's own number, so that the three cases draw different chances and
        // each can be repeated.
        using var scope = game.Engine.GameChance.Seeded(honour);
        game.Engine.IsShown = true;
        game.Engine.Scene.Roots[0].Add<TestMonkey>();
        for (var i = 0; i < Steps; i++)
        {
            game.Engine.Step();
        }

        Assert.Empty(game.Engine.Failures);
    }
}
