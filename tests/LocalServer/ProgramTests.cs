/*
 * Starts the server as a process of its own, in a temporary folder that is deleted after each
 * test, and judges it by its output, its exit code and the files it leaves. Start sets the working
 * directory and the data home below that folder, so both the earlier place and the user's own are
 * under the test's control. The first two lines of output tell that the server is up and where its
 * data lies.
 */
using System.Diagnostics;

namespace Vellumbra.Tests.LocalServer;

/// <summary>Starts the real server alone.</summary>
public sealed class ProgramTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vellumbra-lone").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Where the folder for application data can be set.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Games_that_lie_beside_an_earlier_server_move_to_the_users_own_but_not_what_another_program_keeps(bool isServers)
    {
        // Elsewhere the test ends here and counts as passed.
        if (!OperatingSystem.IsLinux())
        {
            return;
        }

        var own = Path.Combine(folder, "own", "Vellumbra server");
        var earlier = Directory.CreateDirectory(Path.Combine(folder, "server-data")).FullName;
        File.WriteAllText(Path.Combine(earlier, "friends"), "");
        if (isServers)
        {
            // The database is what marks the folder as a server's. Without it, "friends" belongs
            // to another program and has to stay where it is.
            File.WriteAllText(Path.Combine(earlier, "server.db"), "");
        }

        // The second start finds the games already moved and must come to the same folder.
        for (var start = 0; start < 2; start++)
        {
            using var program = Start();
            Assert.StartsWith("The game server listens at http://127.0.0.1:", program.StandardOutput.ReadLine());
            Assert.EndsWith(own, program.StandardOutput.ReadLine());
            program.Kill();
            // The process must be gone before the next one opens the same database.
            program.WaitForExit();
        }

        Assert.True(File.Exists(Path.Combine(isServers ? own : earlier, "friends")));
        Assert.True(File.Exists(Path.Combine(own, "server.db")));
    }

    [Fact]
    public void Closes_its_file_also_when_its_host_is_impatient()
    {
        if (OperatingSystem.IsWindows())
        {
            return;
        }

        using var program = Start("--data", folder);
        // Reading both lines makes sure that the server is up before it is told to end.
        program.StandardOutput.ReadLine();
        program.StandardOutput.ReadLine();
        // The second signal comes 20 milliseconds after the first, while the server may still be
        // closing.
        Process.Start("sh", ["-c", $"kill {program.Id}; sleep 0.02; kill {program.Id}"]).Dispose();
        program.WaitForExit();

        Assert.Equal(0, program.ExitCode);
        // Nothing but the database may remain: a leftover beside it would mean that it wasn't
        // closed properly.
        Assert.Equal(["server.db"], Directory.GetFiles(folder).Select(Path.GetFileName));
    }

    /// <summary>
    /// Port 0 lets the system choose a free one, so that servers running at the same time don't
    /// collide.
    /// </summary>
    private Process Start(params string[] arguments) =>
        Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Vellumbra.LocalServer.dll"), "--port", "0", .. arguments])
        {
            WorkingDirectory = folder,
            RedirectStandardOutput = true,
            Environment = { ["XDG_DATA_HOME"] = Path.Combine(folder, "own") },
        })!;
}
