using System.Globalization;

namespace Vellumbra.Desktop;

/// <summary>What the command line asks for.</summary>
public sealed record StartOptions
{
    public const string Usage = """
        Vellumbra [--data DIR] [--server ADDRESS] [--size WIDTHxHEIGHT] [--picture FILE [--after SECONDS]]
                   [--link ADDRESS]

          --data DIR         keeps the saved game and the settings in this folder
          --server ADDRESS   plays on another game server than the game's own
          --link ADDRESS     takes up an invitation, when a new game begins
          --size WxH         the window's size in pixels
          --picture FILE     saves what the window shows as a PNG file, and exits
          --after SECONDS    how long to wait before that; 5 if nothing is said
        """;

    /// <summary>Where the saved game and the settings lie.</summary>
    public string DataFolder { get; init; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Vellumbra");

    /// <summary>The game server to play on; none for the one that the game brings.</summary>
    public string? Server { get; init; }

    /// <summary>With which another player has invited this one.</summary>
    public Uri? Link { get; init; }

    /// <summary>Pixels; where nothing is said, the window takes its last place.</summary>
    public (int Width, int Height)? Size { get; init; }

    public string? Picture { get; init; }

    public double After { get; init; } = 5;

    /// <exception cref="UserException">An argument is unknown or lacks its value.</exception>
    public static StartOptions Read(IReadOnlyList<string> arguments)
    {
        var options = new StartOptions();

        // `dotnet run` needs it before the options, and some write it here as well.
        arguments = [.. arguments.Where(argument => argument != "--")];
        for (var i = 0; i < arguments.Count; i += 2)
        {
            var name = arguments[i];
            var value = i + 1 < arguments.Count && !arguments[i + 1].StartsWith("--") ? arguments[i + 1] : null;
            options = (name, value) switch
            {
                ("--data", { Length: > 0 }) => options with { DataFolder = Path.GetFullPath(value) },
                ("--server", { Length: > 0 }) => options with { Server = ReadServer(value) },
                ("--link", _) when Uri.TryCreate(value, UriKind.Absolute, out var address) => options with { Link = address },
                ("--size", _) when ReadSize(value) is { } size => options with { Size = size },
                ("--picture", { Length: > 0 }) => options with { Picture = Path.GetFullPath(value) },
                ("--after", _) when double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) && seconds >= 0 => options with { After = seconds },
                ("--data" or "--server" or "--link" or "--size" or "--picture" or "--after", _) => throw new UserException($"{name} lacks its value, or has a wrong one.\n\n{Usage}"),
                _ => throw new UserException($"There is no option {name}.\n\n{Usage}"),
            };
        }

        return options;
    }

    /// <returns>Nothing if the text isn't like 540x960.</returns>
    public static (int Width, int Height)? ReadSize(string? text) =>
        text?.Split('x') is [var wide, var high] && int.TryParse(wide, out var width) && int.TryParse(high, out var height) && width is > 0 and <= 16_384 && height is > 0 and <= 16_384
            ? (width, height)
            : null;

    /// <summary>Friends often leave out how an address begins or ends.</summary>
    /// <exception cref="UserException">It is no address, or others could read on the way what is sent there.</exception>
    private static string ReadServer(string text)
    {
        if (!Uri.TryCreate(text.StartsWith("http", StringComparison.OrdinalIgnoreCase) ? text : $"http://{text}", UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            throw new UserException($"{text} is no address of a game server. They look like this: http://127.0.0.1:5080/prod");
        }

        if (address is { Scheme: "http", IsLoopback: false })
        {
            throw new UserException($"""
                What the game sends to {text} could be read on the way. Open a safe way there in a terminal, and leave it open:

                    ssh -L 5080:127.0.0.1:{(address.IsDefaultPort ? 5080 : address.Port)} NAME@{address.Host}

                NAME is who you are on that computer. Then start Vellumbra with --server http://127.0.0.1:5080/prod
                """);
        }

        return address.AbsolutePath == "/" ? $"{address}prod" : address.AbsoluteUri;
    }
}

/// <summary>Something that the player can put right. The message says how.</summary>
public sealed class UserException(string message, Exception? cause = null) : Exception(message, cause);
