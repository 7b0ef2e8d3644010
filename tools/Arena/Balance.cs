/*
 * Runs the game's SimulationManager without a window and lets it write its statistics into a
 * folder. WriteTeams and WriteLeague share Play, which starts a kind of battle and steps the
 * engine until enough are counted; WriteJobs fights nothing and writes tables directly. Each needs
 * a live Game first, since its constructor adds the SimulationManager that is then used through
 * Instance.
 */
using Vellumbra.LocalServer;

namespace Vellumbra.Arena;

/// <summary>Writes CSV tables of the balance into a folder.</summary>
internal static class Balance
{
    /// <summary>From battles of heroes who have learnt everything.</summary>
    public static void WriteTeams(int battles, string folder)
    {
        using var game = new Game(1);
        Play(game, battles, folder, simulation => simulation.Simulate5v5());
    }

    /// <summary>From battles of the local server's own players.</summary>
    public static void WriteLeague(int battles, string folder)
    {
        // The server keeps its players in a temporary folder, apart from the output folder. The
        // block below closes the game first and then the server, so both are gone before the
        // folder is deleted.
        var data = Directory.CreateTempSubdirectory("vellumbra-league").FullName;
        using (var server = GameServer.Start(new ServerOptions { DataFolder = data, AllowsTools = true, Content = ServerContent.OfPack() }))
        {
            using var game = new Game(1);
            JsonFileStore.OpenFolder(data);
            ServerManager.Instance.SetLoginId(null);
            ServerManager.Instance.SetBaseUrl(server.Url);
            Play(game, battles, folder, simulation => simulation.SimulateRandomELOBattles(PvpConstants.PvPMode.ELO_9v9));
        }

        Directory.Delete(data, recursive: true);
    }

    /// <summary>Of the jobs themselves, and their trees with weaker masteries.</summary>
    public static void WriteJobs(string folder)
    {
        using var game = new Game(1);
        var simulation = SimulationManager.Instance;
        simulation.OutputFolder = folder;
        JsonFileStore.OpenFolder(folder);
        simulation.OutputJobStats("Beginners", false, 1, TalentLevel.Mediocre, HeroBackground.Farmer);
        simulation.OutputJobStats("Masters", true, 2000, TalentLevel.Mediocre, HeroBackground.Farmer);
        simulation.OutputJobInfo();
        simulation.OutputMaxArmorStats();
        SimulationManager.TweakSkillTrees(HeroFactory.Instance.JobDefinitions, ServerManager.LoadSkillTrees().SkillTrees);
    }

    private static void Play(Game game, int battles, string folder, Action<SimulationManager> begin)
    {
        var simulation = SimulationManager.Instance;
        simulation.OutputFolder = folder;
        game.Engine.Log.Written += (level, text) => Console.WriteLine(text);
        SimulationLevelManager.PrepareMap();
        begin(simulation);
        // The count has to pass the number asked for: with 100 battles the loop ends once it reads
        // 101. The totals are written only after that.
        while (simulation.SimulationCount <= battles)
        {
            game.Engine.Step();
        }

        simulation.WriteAggregatedStats();
        simulation.WriteWinLoss();
        simulation.WriteWinLossTotalsOnly();
    }
}
