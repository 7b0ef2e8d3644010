/*
 * Reads each recipe on construction, so the keys are known before anything is rendered. Write
 * renders in parallel through the cache, which runs the delegate in Render only where no file
 * exists yet, and then copies the files into the archive. A wrong recipe gives a problem and no
 * entry, while the others still go in.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Text.Json;
using Vellumbra.Sound;

namespace Vellumbra.Packer.Sounds;

/// <summary>Renders the recipes of the sound folder, each only when it has changed: one channel, 16 bits, 22,050 samples a second, under "sounds/NAME".</summary>
public sealed class SoundPacker(string soundFolder, PackCache cache)
{
    /// <summary>
    /// The name is part of the key, so recipes with equal text still get separate cache files and
    /// parallel renders do not write to the same one.
    /// </summary>
    private readonly (string Name, string Json, string Key)[] recipes =
        [.. from path in Directory.Exists(soundFolder) ? Directory.GetFiles(soundFolder, "*.json", SearchOption.AllDirectories) : []
            let name = Path.GetRelativePath(soundFolder, path).Replace('\\', '/')
            orderby name
            let json = File.ReadAllText(path)
            select (name, json, PackCache.Key(name, json))];

    public IEnumerable<string> Keys => recipes.Select(recipe => recipe.Key);

    public IReadOnlyList<Problem> Write(ZipArchive archive)
    {
        var problems = new ConcurrentBag<Problem>();
        // ToArray finishes all rendering before the archive is touched, because a ZipArchive must
        // not be written by several threads at once.
        var sounds = recipes.AsParallel().AsOrdered().Select(recipe => (Name: Path.ChangeExtension(recipe.Name, null), File: Render(recipe.Name, recipe.Json, recipe.Key, problems))).ToArray();
        foreach (var (name, file) in sounds.Where(sound => sound.File is not null))
        {
            archive.CreateEntryFromFile(file!, "sounds/" + name, CompressionLevel.Optimal);
        }

        return [.. problems.OrderBy(problem => problem.File, StringComparer.Ordinal)];
    }

    private string? Render(string name, string json, string key, ConcurrentBag<Problem> problems) => cache.Get(key, stream =>
    {
        try
        {
            short[] samples = [.. Synthesiser.Render(Recipe.Read(json)).Select(sample => (short)MathF.Round(sample * short.MaxValue))];
            stream.Write(SoundClip.Pack(samples));
            return true;
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            problems.Add(new Problem("sounds/" + name, e is JsonException { Path: { } place } ? place : "recipe", e.Message));
            return false;
        }
    });
}
