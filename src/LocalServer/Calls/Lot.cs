using System.Text;

namespace Vellumbra.LocalServer.Calls;

/// <summary>Chance that needs no memory: whoever asks again gets the same.</summary>
internal static class Lot
{
    /// <summary>The same number between 0 and 1 for the same text, on every machine. Texts should differ early on.</summary>
    public static double Of(string text) =>
        Encoding.UTF8.GetBytes(text).Aggregate(2166136261u, (hash, letter) => unchecked((hash ^ letter) * 16777619)) / (double)uint.MaxValue;
}
