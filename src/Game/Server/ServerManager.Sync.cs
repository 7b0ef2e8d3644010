using System.Net;

namespace Vellumbra.Server;

/// <summary>
/// How the player's progress is kept, and the game's clock. Managers write their records to local files all the time; the
/// server gets all of them at once, after the login, every quarter of an hour, at the end, and when a screen asks for it.
/// </summary>
public partial class ServerManager
{
    private static readonly TimeSpan SyncInterval = TimeSpan.FromMinutes(15);

    /// <summary>How long a slow server keeps a closed game running. What has not arrived by then lies in the local files.</summary>
    private static readonly TimeSpan Farewell = TimeSpan.FromSeconds(3);

    private readonly Lock syncing = new();

    /// <summary>Held while the state is on its way. With a slow server syncs would pile up, and an older one could arrive last.</summary>
    private readonly Lock sending = new();

    /// <summary>What those want who wait for the next sync; one serves them all.</summary>
    private (Action? OnComplete, bool ForceSyncFromServer)? asked;

    private Task lastSync = Task.CompletedTask;
    private bool hasToldOfFailedSave;

    /// <summary>What the server's clock is ahead of this computer's.</summary>
    public TimeSpan ServerTimeOffset { get; private set; }

    /// <summary>When the whole state was last sent.</summary>
    public DateTime LastSyncTime { get; private set; }

    /// <summary>The moment that counts for every rule of the game and every date in a record, in universal time.</summary>
    public DateTime GetServerNow() => Engine.Wall.GetUtcNow().UtcDateTime + ServerTimeOffset;

    /// <summary>The server's clock, or the earliest of all dates when it can't be asked.</summary>
    public DateTime GetServerTime()
    {
        try
        {
            return ExecuteRequest<DateTime>(HttpMethod.Get, $"time");
        }
        catch (ServerException e)
        {
            MainThreadLog.Error($"GetServerTime failed to get time: {e.Message}");
            return DateTime.MinValue;
        }
    }

    /// <summary>Sets the game's clock by the server's.</summary>
    /// <returns>False if that failed; the player has been told and will have to restart.</returns>
    public bool SyncServerTime()
    {
        var before = Engine.Wall.GetUtcNow().UtcDateTime;
        var time = GetServerTime();
        if (time == DateTime.MinValue)
        {
            return false;
        }

        // The server looked at its clock at some moment in between. What agrees with that stays: a clock that went back by a slow
        // answer would make new records older than what they replace.
        var after = Engine.Wall.GetUtcNow().UtcDateTime;
        ServerTimeOffset = TimeSpan.FromTicks(Math.Max((time - after).Ticks, Math.Min(ServerTimeOffset.Ticks, (time - before).Ticks)));
        return true;
    }

    /// <summary>Saves everything here, and has a worker send it to the server.</summary>
    /// <param name="onComplete">Called when the server has stored all of it.</param>
    /// <param name="forceSyncFromServer">Have the next login, on whatever device, take the server's records.</param>
    public void SyncSaveStateToServer(Action? onComplete = null, bool forceSyncFromServer = false)
    {
        if (!ManagersInitializer.IsGameReady || PlayerInfo.ForceSyncFromServer)
        {
            return;
        }

        SaveManagersState();

        // The next login takes what is sent now: whatever this game did afterwards would be lost.
        PlayerInfo.ForceSyncFromServer = forceSyncFromServer;
        SendSoon(onComplete, forceSyncFromServer);
    }

    /// <summary>Sends the local records, unless the server asks for its own to be taken.</summary>
    public void SyncStateToServerInternal(Action? onComplete, bool forceSyncFromServer)
    {
        if (!ManagersInitializer.IsGameReady)
        {
            return;
        }

        var onServer = GetPlayerInfo(localOnly: false);
        if (string.IsNullOrWhiteSpace(onServer?.PK) || onServer.ForceSyncFromServer)
        {
            UiUtils.ShowTerminalConnectionDialog();
            return;
        }

        var state = GatherState(forceSyncFromServer);
        var sync = RestRequestAsync(HttpMethod.Put, $"sync/{state.PlayerInfo.PlayerId}", state, response =>
        {
            if (response.StatusCode == HttpStatusCode.OK)
            {
                onComplete?.Invoke();
            }
            else
            {
                Log.Error($"The server did not store the game: {response.Content}");
            }
        });
        LastSyncTime = GetServerNow();
        sync.Wait();
    }

    /// <summary>Sends the local records and waits; for new players and repairs, before the managers are there.</summary>
    /// <exception cref="ServerException">The server did not take them.</exception>
    public void SyncStateToServerInternal(bool forceSyncFromServer)
    {
        var state = GatherState(forceSyncFromServer);
        ExecuteRequest(HttpMethod.Put, $"sync/{state.PlayerInfo.PlayerId}", state);
        LastSyncTime = GetServerNow();
    }

    public void SyncSaveStateToServerIfDue()
    {
        if (IsLoggedIn && (GetServerNow() - LastSyncTime).Duration() > SyncInterval)
        {
            SyncSaveStateToServer();
        }
    }

    /// <summary>
    /// Has every manager save its record, and the player's own with them; all are written together. One that fails does not keep
    /// the others from it.
    /// </summary>
    /// <returns>Ends when all is written. If that fails, the player has been told.</returns>
    public Task SaveManagersState()
    {
        lock (syncing)
        {
            if (ManagersInitializer.IsGameReady && !PlayerInfo.ForceSyncFromServer)
            {
                foreach (var save in IKeepsRecords.All.Select(manager => (Action)manager.SaveRecords).Append(() => SavePlayerInfo(localOnly: true)))
                {
                    Engine.Guard(save);
                }
            }

            return TellIfItFails(JsonFileStore.WriteKept());
        }
    }

    /// <summary>Minimised: nobody may come back to this game. Shown again: time has passed.</summary>
    public void HandleApplicationPause(bool paused)
    {
        if (!IsLoggedIn)
        {
            return;
        }

        if (paused)
        {
            SaveManagersState();
        }
        else
        {
            SyncSaveStateToServerIfDue();
        }
    }

    /// <summary>Saves, and returns when all is written and the server has it, too, or takes too long.</summary>
    public void HandleApplicationQuit()
    {
        var writing = SaveManagersState();
        var sync = SendSoon(null, forceSyncFromServer: false);
        writing.Wait();
        sync.Wait(Farewell);
    }

    /// <summary>Sends the local records on a worker, as they are when the running sync has ended.</summary>
    private Task SendSoon(Action? onComplete, bool forceSyncFromServer)
    {
        lock (syncing)
        {
            lastSync = asked == null ? Task.Run(SendAsked) : lastSync;
            asked = (asked?.OnComplete + onComplete, forceSyncFromServer || asked?.ForceSyncFromServer == true);
            return lastSync;
        }
    }

    private void SendAsked()
    {
        lock (sending)
        {
            (Action? OnComplete, bool ForceSyncFromServer) now;
            lock (syncing)
            {
                now = asked!.Value;
                asked = null;
            }

            try
            {
                SyncStateToServerInternal(now.OnComplete, now.ForceSyncFromServer);
            }
            catch (Exception e)
            {
                MainThreadLog.Error(e.Message);
            }
        }
    }

    private async Task TellIfItFails(Task writing)
    {
        try
        {
            await writing;
            hasToldOfFailedSave = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (!hasToldOfFailedSave)
            {
                hasToldOfFailedSave = true;
                Engine.Report(e);
                Engine.Post(() => OkayDialog.Instance.Show($"Your progress can't be saved: {e.Message}"));
            }
        }
    }

    /// <summary>The local records, all of one moment.</summary>
    /// <exception cref="InvalidDataException">One is missing.</exception>
    private AggregateStateData GatherState(bool forceSyncFromServer)
    {
        lock (syncing)
        {
            var state = ReadLocalRecords();
            if (!state.IsValid())
            {
                throw new InvalidDataException("A record of the player is missing.");
            }

            state.PlayerInfo.ForceSyncFromServer = forceSyncFromServer;
            return state;
        }
    }

    /// <summary>What is missing, or could not be played on with, is null.</summary>
    private AggregateStateData ReadLocalRecords()
    {
        var state = new AggregateStateData { PlayerInfo = (PlayerInfo)Local(typeof(PlayerInfo))! };
        foreach (var kind in RecordKind.All)
        {
            state.Set(kind, Local(kind.Type) is StateBase record && record.IsValid() ? record : null);
        }

        return state;

        object? Local(Type type)
        {
            var record = JsonFileStore.Load(LoginId, type, decipher: true);
            if (record != null)
            {
                DateTimeHelper.LetNothingBeAfter(GetServerNow(), record);
            }

            return record;
        }
    }
}
