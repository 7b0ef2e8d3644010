using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Vellumbra.Benchmarks;

/// <summary>
/// How long a player waits when the game isn't new any more, from the sources and from the folder that players get: the real program
/// without a display, the best of five starts.
/// </summary>
internal static partial class Starting
{
    public static IEnumerable<Row> Rows()
    {
        var folder = Directory.CreateTempSubdirectory("vellumbra-starting").FullName;
        try
        {
            var configuration = typeof(Starting).Assembly.GetCustomAttribute<AssemblyConfigurationAttribute>()!.Configuration;
            var published = Path.Combine(folder, "published");
            Run("dotnet", ["publish", "src/Desktop", "-r", RuntimeInformation.RuntimeIdentifier, "--self-contained", "-o", published]);
            foreach (var (what, program, arguments) in ((string, string, string[])[])
            [
                ("2nd start", "dotnet", ["run", "--no-build", "-c", configuration, "--project", "src/Desktop", "--"]),
                ("published", Path.Combine(published, "Vellumbra"), []),
            ])
            {
                Start(program, arguments, folder);
                var starts = Enumerable.Range(0, 5).Select(_ => Start(program, arguments, folder)).ToList();
                yield return Seconds($"from the process to the loading screen, {what}", 0.5, starts.Min(start => start.LoadingScreen));
                yield return Seconds($"from the process to the home screen, {what}", 1.2, starts.Min(start => start.Game));
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static Row Seconds(string what, double aim, double seconds) => new(what, $"{seconds:N2} s", $"at most {aim:N1} s", seconds <= aim);

    /// <summary>Starts the game as players do, and reads in its log when they saw what.</summary>
    private static (double LoadingScreen, double Game) Start(string program, string[] arguments, string folder)
    {
        Run(program, [.. arguments, "--data", folder, "--picture", Path.Combine(folder, "picture.png"), "--after", "2"]);
        var times = Waited().Matches(File.ReadAllText(Path.Combine(folder, "log.txt")));
        return times.Count == 2
            ? (double.Parse(times[0].Groups[1].Value, CultureInfo.InvariantCulture), double.Parse(times[1].Groups[1].Value, CultureInfo.InvariantCulture))
            : throw new InvalidOperationException("The game did not start.");
    }

    private static void Run(string program, string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments)
        {
            WorkingDirectory = SourceTree.Root,
            RedirectStandardOutput = true,
            Environment = { ["SDL_VIDEODRIVER"] = "offscreen", ["ALSOFT_DRIVERS"] = "null" },
        };

        // The benchmarks' own, which the folder that players get does without.
        start.Environment.Remove("DOTNET_EnableWriteXorExecute");
        using var process = Process.Start(start)!;
        process.StandardOutput.ReadToEnd();
        process.WaitForExit();
    }

    [GeneratedRegex(@"in sight after ([\d.]+) s")]
    private static partial Regex Waited();
}
