using Microsoft.Data.Sqlite;

namespace Vellumbra.LocalServer.Storage;

internal static class Columns
{
    /// <summary>A moment as <see cref="Database"/> stores it.</summary>
    public static DateTime GetMoment(this SqliteDataReader row, int column) => new(row.GetInt64(column), DateTimeKind.Utc);
}
