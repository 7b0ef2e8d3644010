/*
 * Runs the built program as a child process on a temporary data folder and judges it by its exit
 * code, its error output and the files it leaves. Start does this for most tests and replaces
 * display and sound by drivers that need no hardware. The folder also serves to stage trouble: a
 * locked file stands for a running game, and directories block the places of files. One test uses
 * DataFolder directly, because it has to release the first owner while the second is waiting.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using StbImageSharp;

namespace Vellumbra.Desktop.Tests;

/// <summary>Starts the real program without a display.</summary>
public sealed class ProgramTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vellumbra-").FullName;

    /// <summary>
    /// Deletes with all contents, so whatever holds a file in the folder must be closed before. The
    /// tests' using declarations see to that, as they end with the method.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, true);

    [WindowFact]
    public void Saves_what_the_window_shows()
    {
        var file = Path.Combine(folder, "picture.png");

        var (code, said) = Start([], "--", "--size", "1200x900", "--picture", file, "--after", "1");

        // The error output is the assertion's message, so a failed start explains itself in the
        // test report.
        Assert.True(code == 0, said);
        var picture = ImageResult.FromMemory(File.ReadAllBytes(file), ColorComponents.RedGreenBlueAlpha);
        Assert.Equal((1200, 900), (picture.Width, picture.Height));

        // Beside the canvas an evening landscape: dark sky, and lights in the castle's gate and in the mill's door.
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(127, 555), (970, 667)])
        {
            // The light is looked for at the given point and the dark sky in the same column at
            // height 20.
            Assert.InRange(Pixel(x, y).Red, 200, 255);
            Assert.InRange(Pixel(x, 20).Blue, 30, 60);
        }

        (int Red, int Green, int Blue) Pixel(int x, int y) => (picture.Data[At(x, y)], picture.Data[At(x, y) + 1], picture.Data[At(x, y) + 2]);
        // Four bytes per pixel, row after row, with 1200 as the width checked above. Point (127,
        // 555) starts at (555 * 1200 + 127) * 4 = 2664508.
        int At(int x, int y) => ((y * 1200) + x) * 4;
    }

    [Fact]
    public void Names_the_packages_when_OpenGL_fails()
    {
        if (OperatingSystem.IsLinux())
        {
            // Paths that lead to no library make SDL fail to load OpenGL, even on a machine that
            // has it.
            var (code, said) = Start(new() { ["SDL_VIDEO_GL_DRIVER"] = "/nowhere", ["SDL_VIDEO_EGL_DRIVER"] = "/nowhere" });

            Assert.Equal(1, code);
            Assert.Contains("sudo apt install libgl1 libegl1 libgl1-mesa-dri", said);
            // Lines of a .NET stack trace begin like this. The user shall read advice, not a
            // trace.
            Assert.DoesNotContain("   at ", said);
        }
    }

    [Theory]
    [InlineData(true, 0, "")]
    [InlineData(false, 1, "already running")]
    public void Keeps_a_second_game_out_of_the_same_folder_and_speaks_only_if_the_first_does_not_answer(bool answers, int code, string said)
    {
        // Opened without sharing, the file looks to the second program as if another game held the
        // folder.
        using var first = new FileStream(Path.Combine(folder, "lock"), FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        using var watcher = new FileSystemWatcher(folder, "call") { EnableRaisingEvents = answers };
        // Deleting the call file is how a running game answers. With events switched off the file
        // stays, and the second program has to give up with code 1.
        watcher.Created += (_, call) => File.Delete(call.FullPath);

        var second = Start([]);

        Assert.Equal(code, second.Code);
        Assert.Contains(said, second.Said);
    }

    [Fact]
    public async Task Waits_for_a_game_that_is_still_closing()
    {
        // Disposed by hand below and once more by the using at the end, so Dispose has to bear a
        // second call.
        using var first = new DataFolder(folder);
        var second = Task.Run(() => new DataFolder(folder));
        // The call file shows that the second has found the folder taken and is waiting. Releasing
        // the first earlier could let the second in without any wait.
        SpinWait.SpinUntil(() => File.Exists(Path.Combine(folder, "call")), TimeSpan.FromSeconds(5));
        first.Dispose();

        using var own = await second;
        Assert.False(own.IsTaken);
        // The second's own call must be gone by now, or it would take it for that of another game.
        Assert.False(own.TakeCall());
    }

    [Fact]
    public void Goes_on_without_a_log_and_says_which_file_keeps_a_save_from_its_place()
    {
        // A directory of the same name keeps the log from being opened as a file. The next one
        // likewise blocks the place into which the waiting .new file, listed in saving.txt, has to
        // move.
        Directory.CreateDirectory(Path.Combine(folder, "log.txt"));
        Directory.CreateDirectory(Path.Combine(folder, "P-PlayerInfo.json"));
        File.WriteAllText(Path.Combine(folder, "P-PlayerInfo.json.new"), "{}");
        File.WriteAllText(Path.Combine(folder, "saving.txt"), "P-PlayerInfo.json");

        var (code, said) = Start([]);

        Assert.Equal(1, code);
        Assert.Contains("log.txt", said);
        Assert.Contains("P-PlayerInfo.json can't be changed.", said);
        Assert.DoesNotContain("   at ", said);
    }

    private (int Code, string Said) Start(Dictionary<string, string> environment, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Vellumbra.dll"), "--data", folder, .. arguments])
        {
            RedirectStandardError = true,
            Environment = { ["SDL_VIDEODRIVER"] = "offscreen", ["ALSOFT_DRIVERS"] = "null" },
        };
        // Applied after the defaults, so a test can replace them as well as add to them.
        foreach (var (name, value) in environment)
        {
            start.Environment[name] = value;
        }

        using var program = Process.Start(start)!;
        // Reading begins before the wait. Otherwise a program that writes more than the pipe holds
        // would block, and both sides would wait for each other until the time is up.
        var said = program.StandardError.ReadToEndAsync();
        if (!program.WaitForExit(TimeSpan.FromMinutes(4)))
        {
            program.Kill();
            Assert.Fail("The program did not end.");
        }

        return (program.ExitCode, said.Result);
    }

    /// <summary>A test that opens the window. Where OpenGL isn't installed it is skipped, and its name says why: `dotnet test` prints no reasons.</summary>
    private sealed class WindowFactAttribute : FactAttribute
    {
        public WindowFactAttribute()
        {
            // Both libraries must load, and only Linux is asked. Elsewhere the test is never
            // skipped.
            if (OperatingSystem.IsLinux() && !(NativeLibrary.TryLoad("libGL.so.1", out _) && NativeLibrary.TryLoad("libEGL.so.1", out _)))
            {
                Skip = "The window needs OpenGL: sudo apt install libgl1 libegl1 libgl1-mesa-dri";
                DisplayName = $"{nameof(Saves_what_the_window_shows)}. {Skip}";
            }
        }
    }
}
