namespace Vellumbra.Server;

/// <summary>
/// The player's records. Each lies on the server and, enciphered, in a local file; the file is what the game works with.
/// What is saved goes to the files with the next save of the whole game, and to the server with the next sync; unless it is
/// "local only", the server gets it at once, too.
/// </summary>
public sealed class PlayerRecords(ServerRequests requests, ServerClock clock)
{
    public static readonly Type[] Types = [typeof(PlayerInfo), .. RecordKind.All.Select(kind => kind.Type)];

    public T? Read<T>(string playerId, bool localOnly) where T : class =>
        localOnly ? JsonFileStore.Load<T>(playerId, decipher: true) : requests.ExecuteRequest<T>(HttpMethod.Get, $"{PathOf(typeof(T))}/{playerId}");

    /// <summary>Those of the players that exist.</summary>
    public List<T> ReadMany<T>(IReadOnlyCollection<string> playerIds) where T : DbEntry =>
        [.. (requests.ExecuteRequest<List<T?>>(HttpMethod.Post, $"{PathOf(typeof(T))}", playerIds) ?? []).OfType<T>().Where(record => !string.IsNullOrWhiteSpace(record.PK))];

    /// <summary>The local records of who is logged in. What is missing, or could not be played on with, is null.</summary>
    public AggregateStateData ReadAll()
    {
        var state = new AggregateStateData { PlayerInfo = (PlayerInfo)Load(typeof(PlayerInfo))! };
        foreach (var kind in RecordKind.All)
        {
            state.Set(kind, Load(kind.Type) is StateBase record && record.IsValid() ? record : null);
        }

        return state;

        object? Load(Type type)
        {
            var record = JsonFileStore.Load(requests.LoginId, type, decipher: true);
            if (record != null)
            {
                DateTimeHelper.LetNothingBeAfter(clock.Now, record);
            }

            return record;
        }
    }

    public void Save(PlayerInfo record, bool localOnly)
    {
        record.LastUpdated = clock.Now;
        Keep(record, record.PlayerId, localOnly);
    }

    /// <summary>Writes nothing if the record is not one that could be played on with.</summary>
    public void Save(StateBase record, bool localOnly, bool validate = true)
    {
        StampRecord(record);
        if (validate && !record.IsValid())
        {
            Log.Error($"{record.GetType().FullName} is invalid.");
            return;
        }

        Keep(record, record.PlayerId, localOnly);
    }

    private static string PathOf(Type type) => RecordKind.PathOf(type.Name);

    /// <summary>Says whose record it is and when it was written. Nothing in it can have happened later.</summary>
    private void StampRecord(StateBase record)
    {
        if (string.IsNullOrWhiteSpace(record.PlayerId))
        {
            record.PlayerId = requests.LoginId;
        }

        record.LastUpdated = clock.Now;
        DateTimeHelper.LetNothingBeAfter(record.LastUpdated, record);
    }

    private void Keep(DbEntry record, string playerId, bool localOnly)
    {
        var leftBehind = playerId == ServerManager.GetPlayerId() ? Engine.Current.One<LeftBehind>() : null;
        JsonFileStore.Keep(record, playerId, encipher: true, leftBehind?.PutBack(record.GetType()));
        SaveTimer.Ask();
        if (!localOnly)
        {
            requests.RestRequestAsync(HttpMethod.Put, $"{PathOf(record.GetType())}/{playerId}", record, null);
        }
    }
}
