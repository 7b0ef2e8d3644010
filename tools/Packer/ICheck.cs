using Vellumbra.Content;

namespace Vellumbra.Packer;

/// <summary>A rule that the finished pack must keep. Each class that implements it runs by itself; one rule a class, in the folder Checks.</summary>
public interface ICheck
{
    IEnumerable<Problem> Run(ContentPack pack);
}
