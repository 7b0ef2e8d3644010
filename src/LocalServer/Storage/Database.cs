using System.Data;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Vellumbra.LocalServer.Storage;

/// <summary>
/// The server's one SQLite file. Every call runs alone and as one transaction: it is stored whole or not at all, also when
/// the process is killed. A file that turns out to be damaged is set aside, and a new one begins: the players' games bring
/// their records again. While the server runs, a log beside the file has what was stored last; closing puts it into the file.
/// </summary>
public sealed class Database : IDisposable
{
    /// <summary>For another program that writes into the file.</summary>
    private const int SecondsToWait = 5;

    /// <summary>The byte of the file that says whether a log belongs to it: 1 once it was closed, else 2.</summary>
    private const int WriteVersion = 18;

    private readonly Lock calls = new();
    private readonly string path;
    private readonly Dictionary<string, SqliteCommand> commands = [];
    private SqliteConnection connection;
    private SqliteTransaction? transaction;

    /// <summary>The next call opens the file again, or begins a new one.</summary>
    private bool isDamaged;

    /// <exception cref="IOException">The file can't be used.</exception>
    public Database(string path)
    {
        this.path = path;
        try
        {
            connection = Open();
        }
        catch (SqliteException e)
        {
            throw Unusable(e);
        }
    }

    /// <summary>A file was damaged while the server ran, and another one has taken its place, which can be empty.</summary>
    public event Action? BeganAnew;

    /// <summary>The disk is full or fails, or another program holds the file.</summary>
    public static bool CannotWrite(SqliteException e) =>
        e.SqliteErrorCode is raw.SQLITE_FULL or raw.SQLITE_IOERR or raw.SQLITE_READONLY or raw.SQLITE_BUSY;

    /// <summary>Why nothing can be stored, in words that help.</summary>
    public static string Describe(SqliteException e) => e.SqliteErrorCode switch
    {
        raw.SQLITE_FULL => "There is no room left on the disk.",
        raw.SQLITE_IOERR => "The disk has no room left, or it fails.",
        _ => e.Message,
    };

    /// <summary>The innermost error is the one that the player reads.</summary>
    public IOException Unusable(SqliteException e) => new($"The game can't be saved in {path}: {Describe(e)}");

    /// <summary>Runs the work as one transaction; an error takes back all that it did.</summary>
    public T Together<T>(Func<T> work)
    {
        lock (calls)
        {
            if (isDamaged)
            {
                connection = Open();
                isDamaged = false;
                BeganAnew?.Invoke();
            }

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
                isDamaged = true;
                throw;
            }
        }
    }

    /// <returns>How many rows were changed.</returns>
    public int Run(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    /// <summary>What was read of each row, where it was anything.</summary>
    public List<T> Rows<T>(string sql, Func<SqliteDataReader, T?> read, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
        {
            if (read(reader) is { } row)
            {
                rows.Add(row);
            }
        }

        return rows;
    }

    /// <summary>The first row, or the type's empty value.</summary>
    public T? Row<T>(string sql, Func<SqliteDataReader, T?> read, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        return reader.Read() ? read(reader) : default;
    }

    public long Number(string sql, params ReadOnlySpan<object?> values) => Row(sql, row => row.GetInt64(0), values);

    public void Dispose()
    {
        lock (calls)
        {
            if (connection.State == ConnectionState.Open)
            {
                try
                {
                    Ask(connection, "pragma journal_mode = delete");
                }
                catch (SqliteException)
                {
                    // Another program reads the file, or the disk is full. The log stays beside it.
                }
            }

            Close();
        }
    }

    private static bool IsDamage(SqliteException e) => e.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB;

    private static object? Ask(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    private static void SetAside(string file)
    {
        if (new FileInfo(file) is { Exists: true, Length: > 0 })
        {
            var aside = $"{file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
            BusyFile.Change(file, () => File.Move(file, aside));
            Console.Error.WriteLine($"{file} is damaged, or belongs to another file. It is now {aside}.");
        }
    }

    /// <summary>
    /// Only a server that was killed, or has found damage, leaves its log. That does not belong to a backup which the host has put back
    /// since: read together, they would be neither the one nor the other. So wherever something is damaged, the log is the first suspect.
    /// </summary>
    private SqliteConnection Open()
    {
        var log = path + "-wal";
        var isLeft = File.Exists(log);
        if (isLeft && File.Exists(path) && WasClosed())
        {
            SetAside(log);
        }

        foreach (var suspect in (string[])[log, path])
        {
            try
            {
                return Connect(isLeft);
            }
            catch (SqliteException e) when (IsDamage(e))
            {
                SetAside(suspect);
            }
        }

        return Connect(isLeft);

        bool WasClosed() => BusyFile.Use(path, "read", () =>
        {
            using var file = File.OpenHandle(path, share: FileShare.ReadWrite);
            Span<byte> version = [0];
            RandomAccess.Read(file, version, WriteVersion);
            return version[0] == 1;
        });
    }

    /// <param name="isLeft">The file was not closed. Then each index is held against its table, too, which takes six times as long.</param>
    /// <exception cref="SqliteException">The file is damaged, or can't be used.</exception>
    private SqliteConnection Connect(bool isLeft)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = SecondsToWait }.ToString());
        try
        {
            connection.Open();

            // Else closing would write the log into the file, even if it turns out to be another's.
            raw.sqlite3_db_config(connection.Handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);

            // A disk that fails for a moment looks like damage, but not twice.
            if (!IsSound() && !IsSound())
            {
                throw new SqliteException("The file is damaged.", raw.SQLITE_CORRUPT);
            }

            Ask(connection, "pragma journal_mode = wal");
            Ask(connection, Schema.Sql);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }

        bool IsSound() => Ask(connection, isLeft ? "pragma integrity_check(1)" : "pragma quick_check(1)") is "ok";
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
