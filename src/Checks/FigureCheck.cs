/*
 * Reads each figure by its file name without the extension and looks for the pictures of its
 * parts. A figure that cannot be read gives one problem with the reader's message.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every figure can be read, and each part of one that needs no dressing has a picture.</summary>
public sealed class FigureCheck : ICheck
{
    public IEnumerable<Problem> Run(ContentPack pack) => pack.Names("figures/").SelectMany(file => Check(pack, file));

    private static List<Problem> Check(ContentPack pack, string file)
    {
        try
        {
            var figure = FigureDefinition.Read(pack, Path.GetFileNameWithoutExtension(file));
            // A figure without Pictures passes once it is read. Otherwise one drawn slot is enough
            // for a part, and the message names the first slot. Parts without slots are left out
            // first, as All holds for an empty list and Slots[0] would throw.
            return figure.Pictures is null
                ? []
                : [.. from part in figure.Parts
                      where part.Slots.Count > 0 && part.Slots.All(slot => pack.FindPicture(figure.Pictures + slot) is null)
                      select new Problem(file, part.Name, $"there is no picture {figure.Pictures + part.Slots[0]}")];
        }
        catch (ContentException e)
        {
            return [new Problem(file, "figure", e.Message)];
        }
    }
}
