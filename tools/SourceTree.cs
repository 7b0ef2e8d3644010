namespace Vellumbra;

/// <summary>Where this program's sources lie, for tools that read and write them.</summary>
internal static class SourceTree
{
    public static string Root { get; } = Find();

    private static string Find()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Vellumbra.slnx")))
        {
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException($"{AppContext.BaseDirectory} lies outside the source tree.");
        }

        return folder;
    }
}
