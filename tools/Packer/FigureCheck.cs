using Vellumbra.Content;

namespace Vellumbra.Packer;

/// <summary>Every figure can be read, and the pictures that it wears undressed exist.</summary>
public sealed class FigureCheck : ICheck
{
    public IEnumerable<Problem> Run(ContentPack pack) => pack.Names("figures/").SelectMany(file => Check(pack, file));

    private static List<Problem> Check(ContentPack pack, string file)
    {
        try
        {
            var figure = FigureDefinition.Read(pack, Path.GetFileNameWithoutExtension(file));
            return figure.Pictures is null
                ? []
                : [.. from part in figure.Parts
                      from slot in part.Slots
                      where pack.FindPicture(figure.Pictures + slot) is null
                      select new Problem(file, part.Name, $"there is no picture {figure.Pictures + slot}")];
        }
        catch (ContentException e)
        {
            return [new Problem(file, "figure", e.Message)];
        }
    }
}
