using Microsoft.Data.Sqlite;

namespace Vellumbra.LocalServer.Storage;

/// <summary>
/// The server's one SQLite file. Every call runs alone and as one transaction: it is stored whole or not at all, also when
/// the process is killed. A file that turns out to be damaged is set aside, and a new one begins: the players' games bring
/// their records again.
/// </summary>
public sealed class Database : IDisposable
{
    /// <summary>For another program that writes into the file.</summary>
    private const int SecondsToWait = 5;

    private readonly Lock calls = new();
    private readonly string path;
    private readonly Dictionary<string, SqliteCommand> commands = [];
    private SqliteConnection connection;
    private SqliteTransaction? transaction;

    /// <exception cref="IOException">The file can't be used.</exception>
    public Database(string path)
    {
        this.path = path;
        try
        {
            try
            {
                connection = Connect(path);
            }
            catch (SqliteException e) when (IsDamage(e))
            {
                SetAside(path);
                connection = Connect(path);
            }
        }
        catch (SqliteException e)
        {
            throw Unusable(e);
        }
    }

    /// <summary>The disk is full or fails, or another program holds the file.</summary>
    public static bool CannotWrite(SqliteException e) =>
        e.SqliteErrorCode is SQLitePCL.raw.SQLITE_FULL or SQLitePCL.raw.SQLITE_IOERR or SQLitePCL.raw.SQLITE_READONLY or SQLitePCL.raw.SQLITE_BUSY;

    /// <summary>Why nothing can be stored, in words that help.</summary>
    public static string Describe(SqliteException e) => e.SqliteErrorCode switch
    {
        SQLitePCL.raw.SQLITE_FULL => "There is no room left on the disk.",
        SQLitePCL.raw.SQLITE_IOERR => "The disk has no room left, or it fails.",
        _ => e.Message,
    };

    /// <summary>The innermost error is the one that the player reads.</summary>
    public IOException Unusable(SqliteException e) => new($"The game can't be saved in {path}: {Describe(e)}");

    /// <summary>Runs the work as one transaction; an error takes back all that it did.</summary>
    public T Together<T>(Func<T> work)
    {
        lock (calls)
        {
            try
            {
                using (transaction = connection.BeginTransaction())
                {
                    var answer = work();
                    transaction.Commit();
                    return answer;
                }
            }
            catch (SqliteException e) when (IsDamage(e))
            {
                Close();
                SetAside(path);
                connection = Connect(path);
                throw;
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
            Close();
        }
    }

    private static bool IsDamage(SqliteException e) => e.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB;

    private static void SetAside(string path)
    {
        BusyFile.Change(path, () => File.Move(path, $"{path}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}"));
        BusyFile.Change(path, () => File.Delete(path + "-wal"));
    }

    private static SqliteConnection Connect(string path)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = SecondsToWait }.ToString());
        try
        {
            connection.Open();
            using var command = connection.CreateCommand();
            command.CommandText = Schema.Sql;
            command.ExecuteNonQuery();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private void Close()
    {
        foreach (var command in commands.Values)
        {
            command.Dispose();
        }

        commands.Clear();
        connection.Dispose();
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
