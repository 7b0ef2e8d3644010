namespace Vellumbra.Model;

/// <summary>Ids of players and records travel in addresses and file names, so they hold nothing that means something there.</summary>
public static class Ids
{
    public static bool IsId(string? text)
    {
        if (text is not { Length: > 0 and <= 64 })
        {
            return false;
        }

        foreach (var letter in text)
        {
            if (!char.IsAsciiLetterOrDigit(letter) && letter is not ('_' or '-'))
            {
                return false;
            }
        }

        return true;
    }
}
