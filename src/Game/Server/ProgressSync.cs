using System.Net;

namespace Vellumbra.Server;

/// <summary>
/// How the player's progress is kept. Managers write their records to local files all the time; the server gets all of them at
/// once, after the login, every quarter of an hour, at the end, and when a screen asks for it.
/// </summary>
public sealed class ProgressSync(ServerManager server, ServerRequests requests, PlayerRecords records)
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

    /// <summary>When the whole state was last sent.</summary>
    public DateTime LastSyncTime { get; private set; }

    /// <summary>Saves everything here, and has a worker send it to the server.</summary>
    /// <param name="onComplete">Called when the server has stored all of it.</param>
    /// <param name="forceSyncFromServer">Have the next login, on whatever device, take the server's records.</param>
    /// <returns>Ends also when the server has not stored it.</returns>
    public Task SyncSaveStateToServer(Action? onComplete, bool forceSyncFromServer)
    {
        if (!ManagersInitializer.IsGameReady || server.PlayerInfo.ForceSyncFromServer)
        {
            return Task.CompletedTask;
        }

        SaveManagersState();

        // The next login takes what is sent now: whatever this game did afterwards would be lost.
        server.PlayerInfo.ForceSyncFromServer = forceSyncFromServer;
        return SendSoon(onComplete, forceSyncFromServer);
    }

    /// <summary>Sends the local records, unless the server asks for its own to be taken.</summary>
    public void SyncStateToServerInternal(Action? onComplete, bool forceSyncFromServer)
    {
        if (!ManagersInitializer.IsGameReady)
        {
            return;
        }

        var onServer = server.GetPlayerInfo(localOnly: false);
        if (string.IsNullOrWhiteSpace(onServer?.PK) || onServer.ForceSyncFromServer)
        {
            UiUtils.ShowTerminalConnectionDialog();
            return;
        }

        var state = GatherState(forceSyncFromServer);
        var sync = requests.RestRequestAsync(HttpMethod.Put, $"sync/{state.PlayerInfo.PlayerId}", state, response =>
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
        LastSyncTime = server.GetServerNow();
        sync.Wait();
    }

    /// <summary>Sends the local records and waits; for new players and repairs, before the managers are there.</summary>
    /// <exception cref="ServerException">The server did not take them.</exception>
    public void SyncStateToServerInternal(bool forceSyncFromServer)
    {
        var state = GatherState(forceSyncFromServer);
        requests.ExecuteRequest(HttpMethod.Put, $"sync/{state.PlayerInfo.PlayerId}", state);
        LastSyncTime = server.GetServerNow();
    }

    public void SyncSaveStateToServerIfDue()
    {
        if (server.IsLoggedIn && (server.GetServerNow() - LastSyncTime).Duration() > SyncInterval)
        {
            SyncSaveStateToServer(null, forceSyncFromServer: false);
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
            if (ManagersInitializer.IsGameReady && !server.PlayerInfo.ForceSyncFromServer)
            {
                foreach (var save in IKeepsRecords.All.Select(manager => (Action)manager.SaveState).Append(() => server.SavePlayerInfo(localOnly: true)))
                {
                    Engine.Current.Guard(save);
                }
            }

            return TellIfItFails(JsonFileStore.WriteKept());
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
                Engine.Current.Report(e);
                Engine.Current.Post(() => OkayDialog.Instance.Show($"Your progress can't be saved: {e.Message}"));
            }
        }
    }

    /// <summary>The local records, all of one moment.</summary>
    /// <exception cref="InvalidDataException">One is missing.</exception>
    private AggregateStateData GatherState(bool forceSyncFromServer)
    {
        lock (syncing)
        {
            var state = records.ReadAll();
            if (!state.IsValid())
            {
                throw new InvalidDataException("A record of the player is missing.");
            }

            state.PlayerInfo.ForceSyncFromServer = forceSyncFromServer;
            return state;
        }
    }
}
