/*
 * Gives typed reads and saves of player records, which are handed on to `records`, while syncing,
 * saving of state and quitting go to `progress`. Reads without an id mean LoginId, and localOnly
 * chooses the local file over the server. Loot is the one kind remembered here between reads:
 * single and batch reads from the server both fill LootDataCache, but only the single read answers
 * from it. Global upgrades stand apart, since they are read and saved locally whatever the caller
 * wants.
 */
using System.Collections.Concurrent;

namespace Vellumbra.Server;

/// <summary>The player's records and those of others, and how the whole game is kept.</summary>
public partial class ServerManager
{
    /// <summary>Other players' items as last read; they change too seldom to ask again for each look.</summary>
    public ConcurrentDictionary<string, StateLootData> LootDataCache { get; } = new();

    public DateTime LastSyncTime => progress.LastSyncTime;

    public PlayerInfo? GetPlayerInfo(bool localOnly) => GetPlayerInfo(LoginId, localOnly);

    public PlayerInfo? GetPlayerInfo(string playerId, bool localOnly) => records.Read<PlayerInfo>(playerId, localOnly);

    public StateHeroData? GetHeroData(bool localOnly) => GetHeroData(LoginId, localOnly);

    public StateHeroData? GetHeroData(string playerId, bool localOnly) => records.Read<StateHeroData>(playerId, localOnly);

    /// <summary>
    /// Goes through the same cache as other players' loot: with localOnly false, a record
    /// remembered earlier is returned without a new read. Call the longer overload with refresh to
    /// get round that.
    /// </summary>
    public StateLootData? GetLootData(bool localOnly) => GetLootData(LoginId, localOnly, refresh: false);

    /// <param name="playerId">Anybody's id.</param>
    /// <param name="localOnly">Read the local file.</param>
    /// <param name="refresh">Ask the server even if it has been asked before.</param>
    public StateLootData? GetLootData(string playerId, bool localOnly, bool refresh)
    {
        // A local read must not be answered from the cache, which holds what was read with
        // localOnly false. A refresh skips only this lookup; its result still replaces the
        // remembered one below.
        if (!localOnly && !refresh && LootDataCache.TryGetValue(playerId, out var known))
        {
            return known;
        }

        var record = records.Read<StateLootData>(playerId, localOnly);
        // Null or a record without an id is returned but not remembered, so the next look reads
        // again. The key is the id inside the record, not the one asked for.
        if (!localOnly && !string.IsNullOrWhiteSpace(record?.PlayerId))
        {
            LootDataCache[record.PlayerId] = record;
        }

        return record;
    }

    public StateCurrencyData? GetCurrencyData(bool localOnly) => records.Read<StateCurrencyData>(LoginId, localOnly);

    public StateWorkshopData? GetWorkshopData(bool localOnly) => records.Read<StateWorkshopData>(LoginId, localOnly);

    public StateAchievementData? GetAchievementData(bool localOnly) => records.Read<StateAchievementData>(LoginId, localOnly);

    public StateLevelData? GetLevelData(bool localOnly) => records.Read<StateLevelData>(LoginId, localOnly);

    public StateSocialData? GetSocialData(string playerId, bool localOnly) => records.Read<StateSocialData>(playerId, localOnly);

    /// <summary>Kept on this computer only.</summary>
    public StateGlobalUpgradesData? GetGlobalUpgradesData() => JsonFileStore.Load<StateGlobalUpgradesData>(LoginId, decipher: true);

    /// <summary>Those of the players that exist.</summary>
    public List<PlayerInfo> GetPlayerInfo(IReadOnlyCollection<string> playerIds) => records.ReadMany<PlayerInfo>(playerIds);

    /// <summary>
    /// The result can be shorter than the list of ids, so match records to players by PlayerId and
    /// not by position.
    /// </summary>
    public List<StateHeroData> GetHeroData(IReadOnlyCollection<string> playerIds) => records.ReadMany<StateHeroData>(playerIds);

    /// <summary>
    /// Reads all the ids anew, even those in the cache, and overwrites their entries. A later
    /// single read of one of them is then answered without a request.
    /// </summary>
    public List<StateLootData> GetLootData(IReadOnlyCollection<string> playerIds)
    {
        var found = records.ReadMany<StateLootData>(playerIds);
        found.ForEach(record => LootDataCache[record.PlayerId] = record);
        return found;
    }

    /// <summary>Makes the server's copy of the player's record the current one, if it is not older.</summary>
    public void ReloadPlayerInfo()
    {
        // On a tie the server's copy wins: with both at 12:00 it is taken, with the server's at
        // 11:59 the current one stays. If there is no record, nothing changes.
        if (GetPlayerInfo(localOnly: false) is { } record && record.LastUpdated >= PlayerInfo.LastUpdated)
        {
            SetPlayerInfo(record);
        }
    }

    public void SavePlayerInfo(PlayerInfo record, bool localOnly, bool forceSyncFromServer)
    {
        // Written into the caller's own object, so the flag stays on it after the save, and
        // passing false clears one that was set before.
        record.ForceSyncFromServer = forceSyncFromServer;
        records.Save(record, localOnly);
    }

    /// <summary>
    /// The two flags change places on the way to `records`. Both are bool, so a mix-up would
    /// compile; name them when calling.
    /// </summary>
    public void SaveAchievementData(StateAchievementData record, bool validate, bool localOnly) => records.Save(record, localOnly, validate);

    public void SaveCurrencyData(StateCurrencyData record, bool localOnly) => records.Save(record, localOnly);

    /// <summary>
    /// Builds a whole new record instead of changing the stored one, so whatever is not listed here
    /// goes out with its default. LastEnergyIncrement, taken from the wall clock in universal time,
    /// and MaxEnergy, fixed at 1, do not come from the caller.
    /// </summary>
    public void SaveCurrencyData(
        double gold, double gems, double goldConversionMultiplier, double gemConversionMultiplier, DateTime lastCurrencyConversionReset,
        int pvpTickets, DateTime lastPvpTicketIncrement, int maxPvpTickets, bool localOnly) => SaveCurrencyData(new StateCurrencyData
        {
            Gold = gold,
            Gems = gems,
            GoldConversionMultiplier = goldConversionMultiplier,
            GemConversionMultiplier = gemConversionMultiplier,
            LastCurrencyConversionReset = lastCurrencyConversionReset,
            PvpTickets = pvpTickets,
            LastPvpTicketIncrement = lastPvpTicketIncrement,
            MaxPvpTickets = maxPvpTickets,
            LastEnergyIncrement = Engine.Wall.GetUtcNow().UtcDateTime,
            MaxEnergy = 1,
        }, localOnly);

    public void SaveHeroData(StateHeroData record, bool localOnly) => records.Save(record, localOnly);

    /// <summary>
    /// Both sequences are copied into new lists, so adding to the caller's afterwards does not
    /// change the record. The hero objects themselves are shared.
    /// </summary>
    public void SaveHeroData(IEnumerable<JobBasedHeroModel> heroes, IEnumerable<int> activeSpellHeroIds, bool localOnly) =>
        SaveHeroData(new StateHeroData { PlayerHeroes = [.. heroes], HeroIdsOfActiveSpells = [.. activeSpellHeroIds] }, localOnly);

    public void SaveLevelData(StateLevelData record, bool localOnly) => records.Save(record, localOnly);

    public void SaveLootData(StateLootData record, bool localOnly) => records.Save(record, localOnly);

    public void SaveSocialData(StateSocialData record, bool localOnly) => records.Save(record, localOnly);

    public void SaveWorkshopData(StateWorkshopData record, bool localOnly) => records.Save(record, localOnly);

    public void SaveResearchData(StateResearchData record, bool localOnly) => records.Save(record, localOnly);

    /// <summary>
    /// Has no localOnly parameter because GetGlobalUpgradesData looks only in the local file.
    /// </summary>
    public void SaveGlobalUpgradesData(List<GlobalUpgradeModelBase> owned, List<GlobalUpgradePurchaseModel> forSale) =>
        records.Save(new StateGlobalUpgradesData { GlobalUpgradesOwned = owned, GlobalUpgradesForSale = forSale }, localOnly: true);

    /// <inheritdoc cref="ProgressSync.SyncSaveStateToServer"/>
    public Task SyncSaveStateToServer(Action? onComplete = null, bool forceSyncFromServer = false) => progress.SyncSaveStateToServer(onComplete, forceSyncFromServer);

    /// <inheritdoc cref="ProgressSync.SyncStateToServerInternal(Action, bool)"/>
    public void SyncStateToServerInternal(Action? onComplete, bool forceSyncFromServer) => progress.SyncStateToServerInternal(onComplete, forceSyncFromServer);

    /// <inheritdoc cref="ProgressSync.SyncStateToServerInternal(bool)"/>
    public void SyncStateToServerInternal(bool forceSyncFromServer) => progress.SyncStateToServerInternal(forceSyncFromServer);

    public void SyncSaveStateToServerIfDue() => progress.SyncSaveStateToServerIfDue();

    /// <inheritdoc cref="ProgressSync.SaveManagersState"/>
    public Task SaveManagersState() => progress.SaveManagersState();

    /// <summary>Minimised: nobody may come back to this game. Shown again: time has passed.</summary>
    public void HandleApplicationPause(bool paused)
    {
        // Only the pausing branch looks at IsLoggedIn here; whether a sync is due is left to
        // `progress`.
        if (!paused)
        {
            SyncSaveStateToServerIfDue();
        }
        else if (IsLoggedIn)
        {
            // The task is not awaited, so this returns while the writing may still be going on.
            SaveManagersState();
        }
    }

    /// <inheritdoc cref="ProgressSync.HandleApplicationQuit"/>
    public void HandleApplicationQuit() => progress.HandleApplicationQuit();
}
