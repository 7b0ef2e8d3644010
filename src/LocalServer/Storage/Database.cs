using Microsoft.Data.Sqlite;

namespace Vellumbra.LocalServer.Storage;

/// <summary>
/// The server's one SQLite file. Every call runs alone and as one transaction: it is stored whole or not at all, also when
/// the process is killed.
/// </summary>
public sealed class Database : IDisposable
{
    private readonly Lock calls = new();
    private readonly SqliteConnection connection;
    private readonly Dictionary<string, SqliteCommand> commands = [];
    private SqliteTransaction? transaction;

    private Database(SqliteConnection connection) => this.connection = connection;

    /// <summary>Opens the file, or begins a new one. A damaged one is set aside: the players' games bring their records again.</summary>
    public static Database Open(string path)
    {
        try
        {
            return Connect(path);
        }
        catch (SqliteException e) when (e.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB)
        {
            SqliteConnection.ClearAllPools();
            File.Move(path, $"{path}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}");
            File.Delete(path + "-wal");
            File.Delete(path + "-shm");
            return Connect(path);
        }
    }

    /// <summary>Runs the work as one transaction; an error takes back all that it did.</summary>
    public T Together<T>(Func<T> work)
    {
        lock (calls)
        {
            using (transaction = connection.BeginTransaction(deferred: true))
            {
                var answer = work();
                transaction.Commit();
                return answer;
            }
        }
    }

    /// <returns>How many rows were changed.</returns>
    public int Run(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    public List<T> Rows<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
        {
            rows.Add(read(reader));
        }

        return rows;
    }

    /// <summary>The first row, or the type's empty value.</summary>
    public T? Row<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        return reader.Read() ? read(reader) : default;
    }

    public long Number(string sql, params ReadOnlySpan<object?> values) => Row(sql, row => row.GetInt64(0), values);

    public void Dispose()
    {
        lock (calls)
        {
            foreach (var command in commands.Values)
            {
                command.Dispose();
            }

            connection.Dispose();
        }
    }

    private static Database Connect(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = Schema.Sql;
            command.ExecuteNonQuery();
            return new Database(connection);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        if (!commands.TryGetValue(sql, out var command))
        {
            commands[sql] = command = connection.CreateCommand();
            command.CommandText = sql;
            for (var i = 0; i < values.Length; i++)
            {
                command.Parameters.Add(new SqliteParameter { ParameterName = $"${i + 1}" });
            }
        }

        command.Transaction = transaction;
        for (var i = 0; i < values.Length; i++)
        {
            command.Parameters[i].Value = values[i] switch
            {
                null => DBNull.Value,
                DateTime time => time.Ticks,
                var value => value,
            };
        }

        return command;
    }
}
