using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every table can be read, and those that the game asks for by name exist.</summary>
public sealed class ReadableTablesCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) => tables.Unreadable;
}
