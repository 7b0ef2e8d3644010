/*
 * Loads a list of names embedded in the assembly once, when the class is first used, and draws
 * from it at random, so names can repeat.
 */
namespace ZorvaneServer.Model;

/// <summary>Names for heroes, guilds and the server's own players.</summary>
public static class NameHelper
{
    public static string[] Names { get; } = Load();

    public static string GetRandomName() => Names[Random.Shared.Next(Names.Length)];

    /// <summary>
    /// Splitting at both characters leaves empty pieces between "\r\n", which are dropped.
    /// </summary>
    private static string[] Load()
    {
        using var text = new StreamReader(typeof(NameHelper).Assembly.GetManifestResourceStream("ZorvaneServer.Model.Resources.names.txt")!);
        return text.ReadToEnd().Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    }
}
