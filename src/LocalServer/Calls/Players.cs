using System.Text.Json;
using Microsoft.Data.Sqlite;
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;
using Vellumbra.Rules;

namespace Vellumbra.LocalServer.Calls;

/// <summary>The players' accounts and records. Heroes and items of everybody can be seen, the rest only by its owner.</summary>
internal sealed class Players(Database database, ServerContent content, Mail mail, TimeProvider clock)
{
    private const int RecordSize = 4 << 20;
    private const int SyncSize = 16 << 20;
    private const int MostIds = 500;
    private const int MostHoursAway = 72;

    /// <summary>No hero comes near it; a game that is shown one overflows.</summary>
    private const int HighestLevel = 100_000;

    /// <summary>A game's clock may go ahead by as much. Records from later than that are due to a clock that was set back.</summary>
    private static readonly TimeSpan ClockError = TimeSpan.FromMinutes(1);

    public void Map(Routes routes)
    {
        routes.Get("playerinfo/{player}", call => Find(call.Id("player")) ?? new PlayerInfo { GuildId = GuildOf(call.Id("player")) });
        routes.Post("playerinfo", call => Known(call).Select(Find).OfType<PlayerInfo>().ToList());
        routes.Get("playerinfo/nametoid/{name}", call => IdOf(call.Text("name")) ?? "");
        routes.Put("playerinfo/{player}", call =>
        {
            call.Own();
            Save(call, call.Read<PlayerInfo>());
            return default(Done);
        }, RecordSize);

        foreach (var (type, isPublic) in RecordKind.All)
        {
            var path = RecordKind.PathOf(type.Name);
            routes.Get($"{path}/{{player}}", call =>
                (!isPublic || call.Id("player") == call.Player ? Record(call.Own(), path) : Seen(call.Id("player"), path, type)) ?? Json.None);
            routes.Put($"{path}/{{player}}", call =>
            {
                Save(call.Own(), path, RecordText.Read(call.Body));
                return default(Done);
            }, RecordSize);
            if (isPublic)
            {
                routes.Post(path, call => new Json([.. "["u8, .. Join(Known(call).Select(id => Seen(id, path, type))), .. "]"u8]));
            }
        }

        // Kinds of records that only a later version's game knows. Whether others may see them, nobody here can say.
        routes.Get("{kind}data/{player}", call => (call.Id("player") == call.Player ? Record(call.Player, $"{call.Text("kind")}data") : null) ?? Json.None);
        routes.Post("{kind}data", _ => Array.Empty<string>());
        routes.Put("sync/{player}", call =>
        {
            Sync(call, call.Own());
            return default(Done);
        }, SyncSize);
    }

    public PlayerInfo? Find(string id) => database.Row("select info from players where id = $1", Info, id);

    public string? GuildOf(string player) => database.Row("select guild from guild_members where player = $1", row => row.GetString(0), player);

    public string? IdOf(string name) => database.Row("select id from players where name = $1", row => row.GetString(0), name);

    public List<PlayerInfo> All(string where, params ReadOnlySpan<object?> values) => database.Rows($"select info from players where {where}", Info, values);

    /// <summary>A player as the server wants it, keys and rights included.</summary>
    public void Store(PlayerInfo player)
    {
        (player.PK, player.SK) = ($"PLAYER_{player.PlayerId}", "INFO");
        database.Run(
            "insert into players (id, name, info, power, level, is_human, updated) values ($1, $2, $3, $4, $5, $6, $7) "
            + "on conflict (id) do update set name = $2, info = $3, power = $4, level = $5, is_human = $6, updated = $7",
            player.PlayerId, player.Name, ModelJson.Write(player), player.Power, player.CaptainLevel, player.IsHuman, player.LastUpdated);
    }

    /// <summary>Puts one of the content's players in, in the place of an older one.</summary>
    public void Add(Opponent opponent)
    {
        opponent.PlayerInfo.IsHuman = false;
        opponent.PlayerInfo.GuildId = GuildOf(opponent.PlayerInfo.PlayerId);
        opponent.PlayerInfo.Name = Free(opponent.PlayerInfo.Name, opponent.PlayerInfo.PlayerId);
        Store(opponent.PlayerInfo);
        foreach (var record in (StateBase[])[opponent.HeroData, opponent.LootData])
        {
            var text = JsonSerializer.SerializeToUtf8Bytes(record, record.GetType(), ModelJson.Options);
            Save(opponent.PlayerInfo.PlayerId, RecordKind.PathOf(record.GetType().Name), RecordText.Read(text));
        }
    }

    /// <summary>Changes something of a player that only the server decides.</summary>
    public void Change(string id, Action<PlayerInfo> change)
    {
        if (Find(id) is { } player)
        {
            change(player);
            Store(player);
        }
    }

    public Json? Record(string player, string kind) =>
        database.Row("select record from records where player = $1 and kind = $2", row => (byte[])row[0], player, kind) is { } record
            ? new Json(RecordText.WithKeys(record, player, kind))
            : null;

    /// <summary>Nothing, too, when it can't be read: only its owner's game may suffer from that.</summary>
    public T? Record<T>(string player) where T : StateBase => (T?)Read(Record(player, RecordKind.PathOf(typeof(T).Name)), typeof(T));

    /// <summary>A record as others get it.</summary>
    private Json? Seen(string player, string kind, Type type) => Record(player, kind) is { } record && Read(record, type) != null ? record : null;

    private static bool IsSound(StateBase record) => record.IsValid() && record switch
    {
        StateHeroData heroes => heroes.PlayerHeroes.TrueForAll(hero => hero is { CharacterLevel: <= HighestLevel, Jobs: { } jobs } && jobs.TrueForAll(job => job is { JobLevel: <= HighestLevel })),
        StateLootData loot => loot.Items.TrueForAll(item => item is { ItemBaseLevel: <= HighestLevel, ItemUpgradeLevel: <= HighestLevel }),
        _ => true,
    };

    /// <summary>None that another game could not be played with.</summary>
    private static StateBase? Read(Json? record, Type type)
    {
        try
        {
            return record is { } json && JsonSerializer.Deserialize(json.Text, type, ModelJson.Options) is StateBase state && IsSound(state) ? state : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Of whom nothing can be read, his game brings it again.</summary>
    private PlayerInfo? Info(SqliteDataReader row)
    {
        var player = row.GetRecord<PlayerInfo>(0);
        if (player is { IsHuman: false })
        {
            // They come by now and then, too: each day others are there.
            var now = clock.GetUtcNow().UtcDateTime;
            player.LastUpdated = now.AddHours(-(player.PlayerId.Aggregate((uint)now.DayOfYear, (sum, letter) => (sum * 31) + letter) % MostHoursAway));
        }

        return player;
    }

    private static IEnumerable<string> Known(Call call) => call.Read<List<string>>() is { Count: <= MostIds } ids ? ids.Where(Ids.IsId).Distinct() : throw new Refusal();

    private static IEnumerable<byte> Join(IEnumerable<Json?> records) =>
        records.OfType<Json>().SelectMany((record, i) => i == 0 ? record.Text : [(byte)',', .. record.Text]);

    private void Save(string player, string kind, RecordText record)
    {
        if (record.Owner != player)
        {
            throw new Refusal();
        }

        database.Run("insert into records (player, kind, record) values ($1, $2, $3) on conflict do update set record = $3", player, kind, record.ToStore());
    }

    /// <summary>
    /// All records or none: they belong together, and older ones come too late. Another version's game may have more kinds of them,
    /// which are kept for it, or fewer.
    /// </summary>
    private void Sync(Call call, string player)
    {
        var state = RecordText.ReadAll(call.Body);
        if (!state.Remove(nameof(AggregateStateData.PlayerInfo), out var info) || info.Owner != player)
        {
            throw new Refusal();
        }

        if (!Save(call, JsonSerializer.Deserialize<PlayerInfo>(info.Text.Span, ModelJson.Options)!))
        {
            return;
        }

        foreach (var (name, record) in state)
        {
            Save(player, RecordKind.PathOf(name), record);
        }
    }

    /// <summary>Takes what the game says, except what only the server may decide.</summary>
    /// <returns>False if a newer record has overtaken it on the way.</returns>
    private bool Save(Call call, PlayerInfo sent)
    {
        call.MustBeOwn(sent.PlayerId);
        if (!Ids.IsId(sent.PlayerId) || !double.IsFinite(sent.Power) || !double.IsFinite(sent.CaptainExp) || sent.AllTimeStatistics?.Values.All(double.IsFinite) == false)
        {
            throw new Refusal();
        }

        var known = Find(sent.PlayerId);
        if (known is { IsHuman: true } && known.LastUpdated > sent.LastUpdated && known.LastUpdated - clock.GetUtcNow().UtcDateTime < ClockError)
        {
            return false;
        }

        sent.IsHuman = known?.IsHuman ?? (sent.IsHuman || sent.PlayerId == call.Player);
        sent.IsAdmin = known?.IsAdmin ?? false;
        sent.IsChatModerator = known?.IsChatModerator ?? false;
        sent.IsAccountLocked = known?.IsAccountLocked ?? false;
        sent.InfringementsByCount = known?.InfringementsByCount;
        sent.PlayerGSIBucket = known?.PlayerGSIBucket ?? 0;
        sent.GuildId = GuildOf(sent.PlayerId);
        sent.PvpLeagueId = known?.PvpLeagueId;
        sent.CreationTime = known?.CreationTime ?? (sent.CreationTime == default ? clock.GetUtcNow().UtcDateTime : sent.CreationTime);
        if ((known == null || sent.Name != known.Name) && !CanBeCalled(sent.PlayerId, sent.Name))
        {
            sent.Name = known?.Name ?? Free($"{Names.Guest}{sent.PlayerId.ToUpperInvariant()}", sent.PlayerId);
        }

        Store(sent);
        if (known == null && sent.IsHuman && content.Tables.WelcomeMail is { } welcome)
        {
            mail.Send(sent.PlayerId, welcome.Subject, welcome.Message, welcome.AttachedItems);
        }

        return true;
    }

    /// <summary>The name, lengthened until no other player has it.</summary>
    private string Free(string name, string player)
    {
        while (IdOf(name) is { } other && other != player)
        {
            name += "X";
        }

        return name;
    }

    private bool CanBeCalled(string player, string? name) =>
        name != null && Names.OfPlayer.IsMatch(name) && !content.IsBadWord(name) && (IdOf(name) ?? player) == player;
}
