using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Vellumbra.LocalServer.Storage;

internal static class Columns
{
    /// <summary>A moment as <see cref="Database"/> stores it.</summary>
    public static DateTime GetMoment(this SqliteDataReader row, int column) => new(row.GetInt64(column), DateTimeKind.Utc);

    /// <summary>Nothing if it can't be read: one damaged text must not keep players from all others.</summary>
    public static T? GetRecord<T>(this SqliteDataReader row, int column) where T : class
    {
        try
        {
            return ModelJson.Read<T>(row.GetString(column));
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
