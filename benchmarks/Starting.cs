using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Vellumbra.Benchmarks;

/// <summary>How long a player waits when the game isn't new any more, from the sources and from the folder that players get.</summary>
internal static partial class Starting
{
    private const int SecondsToWatch = 2;

    private static readonly Dictionary<string, double> Aims = new() { ["loading screen"] = 0.5, ["home screen"] = 1.2 };

    public static IEnumerable<Row> Rows()
    {
        var folder = Directory.CreateTempSubdirectory("vellumbra-starting").FullName;
        try
        {
            var configuration = typeof(Starting).Assembly.GetCustomAttribute<AssemblyConfigurationAttribute>()!.Configuration;
            var published = Path.Combine(folder, "published");
            Published.Make("src/Desktop", published);
            foreach (var (what, program, arguments) in ((string, string, string[])[])
            [
                ("2nd start", "dotnet", ["run", "--no-build", "-c", configuration, "--project", "src/Desktop", "--"]),
                ("published", Path.Combine(published, "Vellumbra"), []),
            ])
            {
                Start(program, arguments, folder);
                foreach (var (screen, seconds) in Row.Shortest(() => Start(program, arguments, folder), screen => Aims[screen]))
                {
                    yield return new Row($"from the process to the {screen}, {what}", double.IsFinite(seconds) ? $"{seconds:N2} s" : $"over {SecondsToWatch} s", $"at most {Aims[screen]:N1} s", seconds <= Aims[screen]);
                }
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Starts the game as players do, and reads in its log after how many seconds they saw what.</summary>
    private static Dictionary<string, double> Start(string program, string[] arguments, string folder)
    {
        Published.Run(program, [.. arguments, "--data", folder, "--picture", Path.Combine(folder, "picture.png"), "--after", $"{SecondsToWatch}"]);
        var times = Waited().Matches(File.ReadAllText(Path.Combine(folder, "log.txt"))).Select(time => double.Parse(time.Groups[1].Value, CultureInfo.InvariantCulture));

        // A home screen that has not come by then is too late, however much later it would come.
        return Aims.Keys.Zip([.. times, double.PositiveInfinity]).ToDictionary();
    }

    [GeneratedRegex(@"in sight after ([\d.]+) s")]
    private static partial Regex Waited();
}
