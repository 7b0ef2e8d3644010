/*
 * Runs whole battles between generated teams by stepping an engine until SimulationManager reports
 * a winner through its callback. The tests compare repeated runs, the scene before and after a
 * battle, and the table of statistics that is written to disk. Each run makes its own engine, so a
 * seed alone decides how the battle goes.
 */
namespace Vellumbra.Tests.Tools;

/// <summary>Battles of generated heroes without a player, a window or a stage.</summary>
public class SimulationTests
{
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 60)]
    [InlineData(3, 400)]
    public void A_battle_ends_in_time_and_the_same_seed_gives_it_again_also_when_somebody_looks(int seed, int level)
    {
        var first = Fight(seed, level, false);
        // Fight gives up at 200 seconds of game time, so a battle without an end comes back above
        // 181 and fails here.
        Assert.InRange(first.Seconds, 1, 181);
        // The second run has IsShown set: drawing must not use up the chance that decides the
        // battle, or the two results part.
        Assert.Equal(first, Fight(seed, level, true));
    }

    [Fact]
    public void A_battle_leaves_nothing_on_the_field()
    {
        using var game = new Engine(1) { Content = ContentPack.Shipped, IsShown = true };
        var simulation = new SceneObject("Simulation").Add<SimulationManager>();
        // Taken after the simulation object was added, so that object belongs to what must remain.
        var before = game.Scene.Roots.ToList();
        var isOver = false;
        simulation.SimulateTeams(9, 60, _ => isOver = true);
        while (!isOver)
        {
            game.Step();
        }

        SceneObjectUtils.CleanUpBattlefield(true);
        game.Run(5);
        Assert.Equal(before, game.Scene.Roots);
    }

    [Fact]
    public void A_table_holds_the_mean_of_each_job_over_all_battles()
    {
        using var game = new Engine(1) { Content = ContentPack.Shipped };
        var simulation = new SceneObject("Simulation").Add<SimulationManager>();
        simulation.OutputFolder = Directory.CreateTempSubdirectory("vellumbra-tables").FullName;
        var hero = HeroFactory.Instance.Build(SimulationManager.CreateSimHero(650, 0, TalentLevel.Mediocre, HeroBackground.Farmer));
        foreach (var damage in (double[])[10, 20, 60])
        {
            simulation.AggregateStat("Damage Dealt", new() { [hero] = damage });
        }

        simulation.WriteAggregatedStats();
        // The row holds the name, the number of battles and the mean: (10 + 20 + 60) / 3 = 30.
        Assert.Equal([$"{hero.Name},3,30", ""], File.ReadAllLines(Assert.Single(Directory.GetFiles(simulation.OutputFolder, "*-Damage Dealt.csv"))));
        Directory.Delete(simulation.OutputFolder, recursive: true);
    }

    private static (WinningPlayer? Winner, double Seconds, string Statistics) Fight(int seed, int level, bool isShown)
    {
        using var game = new Engine(seed) { Content = ContentPack.Shipped, IsShown = isShown };
        WinningPlayer? winner = null;
        new SceneObject("Simulation").Add<SimulationManager>().SimulateTeams(9, level, result => winner = result);
        while (winner == null && game.Time < 200)
        {
            game.Step();
        }

        Assert.Empty(game.Failures);
        // Joined into one string, so that comparing two results compares every figure by value and
        // not the tables by reference.
        var statistics = StatTracker.Instance.GetStatTables().Select(table => $"{table.Key}: {string.Join(", ", table.Value.Values)}");
        return (winner, Math.Round(game.Time, 2), string.Join('\n', statistics));
    }
}
