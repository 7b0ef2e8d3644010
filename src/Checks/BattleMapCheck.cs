/*
 * Reads each file under maps/ and reports every rule that its map breaks. One overload of Faults
 * parses the file and hands the map to the other, which lists the faults as plain text; Run adds
 * the file's name to each. A file that is not valid JSON yields the parser's message alone.
 */
using System.Numerics;
using System.Text.Json;
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>A battle finds on each map the ground that it draws and room for both sides.</summary>
public sealed class BattleMapCheck : ICheck
{
    /// <summary>Heroes and enemies come onto the field up to 12 units in front of their bases.</summary>
    private const float ShortestField = 30;

    public IEnumerable<Problem> Run(ContentPack pack) =>
        pack.Names("maps/").SelectMany(file => Faults(file, pack).Select(fault => new Problem(file, "the map", fault)));

    private static IEnumerable<string> Faults(string file, ContentPack pack)
    {
        try
        {
            return Faults(BattleMap.Read(pack.Text(file)), file, pack);
        }
        catch (JsonException e)
        {
            return [e.Message];
        }
    }

    private static IEnumerable<string> Faults(BattleMap map, string file, ContentPack pack)
    {
        // Picture numbers count from 0: with 12 pictures, 11 passes and 12 is a fault.
        var pictures = pack.Pictures(map.Sheet).Count;
        // A rule that is kept leaves a null, which OfType drops at the end. Bases exactly 30 apart
        // still fail: two sides that come 12 forward take 24 of the field, and more than 6 must
        // stay between them.
        return ((IEnumerable<string?>)
        [
            BattleMap.EntryName(map.Name) == file ? null : $"its name must be that of its file, not {map.Name}",
            map.Filler.Length == 0 || map.Size.X < 1 || map.Size.Y < 1 || map.Cell <= 0 ? "it has no ground" : null,
            Vector2.Distance(map.BottomBase, map.TopBase) <= ShortestField ? $"its bases must be more than {ShortestField} apart" : null,
            .. map.Filler.Concat(map.Doodads).Where(number => number < 0 || number >= pictures).Select(number => $"\"{map.Sheet}\" has no picture number {number}"),
            .. map.Scenery.Concat(map.Wayside).Concat(map.Lamps).Concat(map.Road == null ? [] : [map.Road.Picture]).Where(name => pack.FindPicture(name) == null)
                .Select(name => $"there is no picture \"{name}\""),
        ]).OfType<string>();
    }
}
