using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vellumbra.Benchmarks;

/// <summary>Programs as players get them, and without a display.</summary>
internal static class Published
{
    public static void Make(string project, string folder, params string[] options) =>
        Run("dotnet", ["publish", project, "-r", RuntimeInformation.RuntimeIdentifier, "--self-contained", "-o", folder, .. options]);

    /// <returns>What the program prints.</returns>
    public static string Run(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(OperatingSystem.IsWindows() ? program + ".exe" : program, arguments)
        {
            WorkingDirectory = SourceTree.Root,
            RedirectStandardOutput = true,
            Environment = { ["SDL_VIDEODRIVER"] = "offscreen", ["ALSOFT_DRIVERS"] = "null" },
        };

        // The benchmarks' own, which the folder that players get does without.
        start.Environment.Remove("DOTNET_EnableWriteXorExecute");
        using var process = Process.Start(start)!;
        var printed = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? printed : throw new InvalidOperationException($"{program} {string.Join(' ', arguments)} failed: {printed}");
    }
}
