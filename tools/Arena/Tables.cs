namespace Vellumbra.Arena;

/// <summary>The tables of the content folder that a program makes.</summary>
internal static class Tables
{
    /// <summary>A record a line, so that a change can be seen.</summary>
    public static void Write<T>(string name, IEnumerable<T> records)
    {
        var path = Path.Combine(SourceTree.Root, "content", "tables", name + ".json");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, $"[\n{string.Join(",\n", records.Select(Line))}\n]\n");

        // As a list, for a record alone does not name its kind.
        static string Line(T record) => ModelJson.Write(new List<T> { record }).Trim()[1..^1];
    }
}
