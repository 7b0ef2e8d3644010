namespace Vellumbra.Model;

/// <summary>Ids of players and records travel in addresses and file names, so they hold nothing that means something there.</summary>
public static class Ids
{
    public static bool IsId(string? text) =>
        text is { Length: > 0 and <= 64 } && text.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-');
}
