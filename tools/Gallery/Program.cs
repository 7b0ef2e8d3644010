/*
 * Finds the exhibit named by the first argument, puts it into a new engine and runs a window on
 * it, which either stays open or saves a picture. Without a name it prints the usage and all known
 * names. The exit code is 1 for an unknown name, a content error or any failure the engine
 * reported, otherwise 0.
 */
using System.Globalization;
using System.Numerics;
using System.Reflection;
using Vellumbra;
using Vellumbra.Content;
using Vellumbra.Desktop;
using Vellumbra.Gallery;
using Vellumbra.Widgets;

const string Usage = """
    Opens a screen, a figure or an effect in a window, or saves a picture of it.

    dotnet run --project tools/Gallery -- NAME [--out FILE] [--after SECONDS] [--size WIDTHxHEIGHT] [--press X,Y ...]

      --out FILE         saves a picture instead; needs no display
      --after SECONDS    when it is taken; 1 if nothing is said
      --size WxH         the window's size in pixels; 1080x1920 for a picture if nothing is said
      --press X,Y        presses there, from the upper left of 1080x1920, a second before the picture; several, one a second

    figure:hero shows all clips of a figure, figure:hero:Slash one of them.

    """;

// Gives the word after the first occurrence of the name, or null if the name is missing or stands
// last.
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

try
{
    var content = ContentPack.Shipped;
    var known = Exhibits.In(content, typeof(Engine).Assembly, Assembly.Load("Vellumbra.Game"));
    if (args.Length == 0 || args[0].StartsWith('-'))
    {
        Console.WriteLine(Usage);
        Console.WriteLine(string.Join('\n', known.Keys));
        return 0;
    }

    if (!known.TryGetValue(args[0], out var show))
    {
        // The lookup above minds upper and lower case, but this search doesn't: "slash" suggests
        // figure:hero:Slash.
        var near = known.Keys.Where(name => name.Contains(args[0], StringComparison.OrdinalIgnoreCase)).Take(10).ToList();
        Console.Error.WriteLine($"There is no {args[0]} to show.{(near.Count > 0 ? $" Do you mean {string.Join(" or ", near)}?" : "")}");
        return 1;
    }

    var picture = Option("--out");
    if (picture != null)
    {
        PlayWindow.StayUnseen();
    }

    var failures = 0;
    using var engine = new Engine { Content = content };
    // A reported failure doesn't stop the run, so a picture can still be saved, but it is counted
    // for the exit code. The handler is attached before the exhibit is shown, so failures from
    // then on count too.
    engine.Failed += error =>
    {
        failures++;
        Console.Error.WriteLine(error);
    };
    var after = double.Parse(Option("--after") ?? "1", CultureInfo.InvariantCulture);
    // Takes the words up to the next option. Each place is moved from the upper left corner to the
    // canvas's own origin, at the middle of the lower edge: 0,0 becomes -540,1920.
    var presses = args.SkipWhile(one => one != "--press").Skip(1).TakeWhile(one => !one.StartsWith("--", StringComparison.Ordinal))
        .Select(one => Array.ConvertAll(one.Split(','), float.Parse)).Select(at => new Vector2(at[0] - (Canvas.Width / 2), Canvas.Height - at[1]));
    using var window = new GalleryWindow(engine, StartOptions.ReadSize(Option("--size")), picture, after, [.. presses]);
    show(engine);
    window.Run();
    return failures > 0 ? 1 : 0;
}
catch (ContentException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
