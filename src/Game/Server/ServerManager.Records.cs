using System.Collections.Concurrent;

namespace Vellumbra.Server;

/// <summary>
/// The player's records. Each lies on the server and, enciphered, in a local file; the file is what the game works with.
/// What is saved goes to the files with the next save of the whole game, and to the server with the next sync; unless it is
/// "local only", the server gets it at once, too.
/// </summary>
public partial class ServerManager
{
    /// <summary>Other players' items as last read; they change too seldom to ask again for each look.</summary>
    public ConcurrentDictionary<string, StateLootData> LootDataCache { get; } = new();

    /// <summary>Raised in the game's own step after the player's record was loaded or saved.</summary>
    public event Action<PlayerInfo>? PlayerInfoChanged;

    public PlayerInfo? GetPlayerInfo(bool localOnly) => GetPlayerInfo(LoginId, localOnly);

    public PlayerInfo? GetPlayerInfo(string playerId, bool localOnly) => Read<PlayerInfo>(playerId, localOnly);

    public StateHeroData? GetHeroData(bool localOnly) => GetHeroData(LoginId, localOnly);

    public StateHeroData? GetHeroData(string playerId, bool localOnly) => Read<StateHeroData>(playerId, localOnly);

    public StateLootData? GetLootData(bool localOnly) => GetLootData(LoginId, localOnly, refresh: false);

    /// <param name="playerId">Anybody's id.</param>
    /// <param name="localOnly">Read the local file.</param>
    /// <param name="refresh">Ask the server even if it has been asked before.</param>
    public StateLootData? GetLootData(string playerId, bool localOnly, bool refresh)
    {
        if (!localOnly && !refresh && LootDataCache.TryGetValue(playerId, out var known))
        {
            return known;
        }

        var record = Read<StateLootData>(playerId, localOnly);
        if (!localOnly && !string.IsNullOrWhiteSpace(record?.PlayerId))
        {
            LootDataCache[record.PlayerId] = record;
        }

        return record;
    }

    public StateCurrencyData? GetCurrencyData(bool localOnly) => Read<StateCurrencyData>(LoginId, localOnly);

    public StateWorkshopData? GetWorkshopData(bool localOnly) => Read<StateWorkshopData>(LoginId, localOnly);

    public StateAchievementData? GetAchievementData(bool localOnly) => Read<StateAchievementData>(LoginId, localOnly);

    public StateLevelData? GetLevelData(bool localOnly) => Read<StateLevelData>(LoginId, localOnly);

    public StateSocialData? GetSocialData(string playerId, bool localOnly) => Read<StateSocialData>(playerId, localOnly);

    /// <summary>Kept on this computer only.</summary>
    public StateGlobalUpgradesData? GetGlobalUpgradesData() => JsonFileStore.Load<StateGlobalUpgradesData>(LoginId, decipher: true);

    /// <summary>Those of the players that exist.</summary>
    public List<PlayerInfo> GetPlayerInfo(IReadOnlyCollection<string> playerIds) => ReadMany<PlayerInfo>(playerIds);

    public List<StateHeroData> GetHeroData(IReadOnlyCollection<string> playerIds) => ReadMany<StateHeroData>(playerIds);

    public List<StateLootData> GetLootData(IReadOnlyCollection<string> playerIds)
    {
        var records = ReadMany<StateLootData>(playerIds);
        records.ForEach(record => LootDataCache[record.PlayerId] = record);
        return records;
    }

    /// <summary>Makes the server's copy of the player's record the current one, if it is not older.</summary>
    public void ReloadPlayerInfo()
    {
        if (GetPlayerInfo(localOnly: false) is { } record && record.LastUpdated >= PlayerInfo.LastUpdated)
        {
            SetPlayerInfo(record);
        }
    }

    public void SavePlayerInfo(PlayerInfo record, bool localOnly, bool forceSyncFromServer)
    {
        record.LastUpdated = GetServerNow();
        record.ForceSyncFromServer = forceSyncFromServer;
        Keep(record, record.PlayerId);
        if (!localOnly)
        {
            RestRequestAsync(HttpMethod.Put, $"playerinfo/{record.PlayerId}", record, null);
        }
    }

    public void SaveAchievementData(StateAchievementData record, bool validate, bool localOnly) => Save(record, localOnly, validate);

    public void SaveCurrencyData(StateCurrencyData record, bool localOnly) => Save(record, localOnly);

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

    public void SaveHeroData(StateHeroData record, bool localOnly) => Save(record, localOnly);

    public void SaveHeroData(IEnumerable<JobBasedHeroModel> heroes, IEnumerable<int> activeSpellHeroIds, bool localOnly) =>
        SaveHeroData(new StateHeroData { PlayerHeroes = [.. heroes], HeroIdsOfActiveSpells = [.. activeSpellHeroIds] }, localOnly);

    public void SaveLevelData(StateLevelData record, bool localOnly) => Save(record, localOnly);

    public void SaveLootData(StateLootData record, bool localOnly) => Save(record, localOnly);

    public void SaveSocialData(StateSocialData record, bool localOnly) => Save(record, localOnly);

    public void SaveWorkshopData(StateWorkshopData record, bool localOnly) => Save(record, localOnly);

    public void SaveResearchData(StateResearchData record, bool localOnly) => Save(record, localOnly);

    public void SaveGlobalUpgradesData(List<GlobalUpgradeModelBase> owned, List<GlobalUpgradePurchaseModel> forSale)
    {
        var record = new StateGlobalUpgradesData { PlayerId = GetPlayerId(), GlobalUpgradesOwned = owned, GlobalUpgradesForSale = forSale };
        StampRecord(record);
        Keep(record, record.PlayerId);
    }

    /// <summary>Says whose record it is and when it was written. Nothing in it can have happened later.</summary>
    public void StampRecord(StateBase record)
    {
        if (string.IsNullOrWhiteSpace(record.PlayerId))
        {
            record.PlayerId = LoginId;
        }

        record.LastUpdated = GetServerNow();
        DateTimeHelper.LetNothingBeAfter(record.LastUpdated, record);
    }

    private static string PathOf(Type type) => type == typeof(PlayerInfo) ? "playerinfo" : RecordKind.Of(type).Path;

    private T? Read<T>(string playerId, bool localOnly) where T : class =>
        localOnly ? JsonFileStore.Load<T>(playerId, decipher: true) : ExecuteRequest<T>(HttpMethod.Get, $"{PathOf(typeof(T))}/{playerId}");

    private List<T> ReadMany<T>(IReadOnlyCollection<string> playerIds) where T : DbEntry =>
        [.. (ExecuteRequest<List<T?>>(HttpMethod.Post, $"{PathOf(typeof(T))}", playerIds) ?? []).OfType<T>().Where(record => !string.IsNullOrWhiteSpace(record.PK))];

    /// <summary>Writes nothing if the record is not one that could be played on with.</summary>
    private void Save(StateBase record, bool localOnly, bool validate = true)
    {
        StampRecord(record);
        if (validate && !record.IsValid())
        {
            Log.Error($"{record.GetType().FullName} is invalid.");
            return;
        }

        Keep(record, record.PlayerId);
        if (!localOnly)
        {
            RestRequestAsync(HttpMethod.Put, $"{PathOf(record.GetType())}/{record.PlayerId}", record, null);
        }
    }

    private static void Keep(DbEntry record, string playerId)
    {
        JsonFileStore.Keep(record, playerId, encipher: true);
        SaveTimer.Ask();
    }
}
