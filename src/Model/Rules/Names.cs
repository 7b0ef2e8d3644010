using System.Text.RegularExpressions;

namespace Vellumbra.Rules;

/// <summary>What players and their guilds may be called.</summary>
public static partial class Names
{
    public const int Longest = 24;

    /// <summary>What a player is called until he chooses, with a number behind it.</summary>
    public const string Guest = "*GUEST";

    /// <summary>Letters and digits in capitals, or what a guest is called until he chooses.</summary>
    [GeneratedRegex(@"^([A-Z0-9]{3,24}|\*GUEST-?[0-9]{1,10})\z", RegexOptions.CultureInvariant)]
    public static partial Regex OfPlayer { get; }

    [GeneratedRegex(@"^[A-Za-z0-9][A-Za-z0-9 ]{2,23}\z", RegexOptions.CultureInvariant)]
    public static partial Regex OfGuild { get; }
}
