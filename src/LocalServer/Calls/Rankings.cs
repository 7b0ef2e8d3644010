using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;
using Vellumbra.Rules;

namespace Vellumbra.LocalServer.Calls;

/// <summary>
/// Tournaments of a day and survival rankings of a week. Both are made when somebody asks for them, filled up with the
/// server's own players, whose points grow steadily up to what they will have at the end; what a place wins comes by mail. A fight
/// counts in the ranking that ran when it took place, however late the server hears of it.
/// </summary>
internal sealed class Rankings(Database database, Players players, Mail mail, ServerContent content, TimeProvider clock)
{
    public const string Tournament = "tournament";
    private const string Survival = "survival";
    private const int OwnPlayers = Matchmaking.Seats - 1;
    private const int MostPoints = 400;

    /// <summary>So long after the end, nobody fights any more who has begun before it.</summary>
    private static readonly TimeSpan LongestFight = TimeSpan.FromMinutes(5);

    private readonly Matchmaking matchmaking = new(database, players);

    private DateTime Now => clock.GetUtcNow().UtcDateTime;

    public void Map(Routes routes)
    {
        mail.Opening += SendPrizes;
        routes.Get("tournementranking/join/{player}", call => Join(call.Own()));
        routes.Get("tournementranking/{ranking}", call =>
        {
            BeginNoneLater();
            return Find<TimeBasedTournement>(call.Id("ranking"), Tournament) ?? throw new Refusal();
        });
        routes.Get("tournementranking/{ranking}/getopponents/{player}", call => Opponents(call.Id("ranking"), call.Own()));
        routes.Put("tournementranking/battle", call => Fight(call, call.Read<BattleRecord>()));
        routes.Get("pvphistory/{player}", call => History(call.Id("player")));

        routes.Get("SurvivalRanking/lookup/{world}", call => Week(World(call), Now));
        routes.Get("SurvivalRanking/def/{ranking}", call => Find<SurvivalZoneRanking>(call.Id("ranking"), Survival, withPlayers: false) ?? throw new Refusal());
        routes.Get("SurvivalRanking/{ranking}", call => Find<SurvivalZoneRanking>(call.Id("ranking"), Survival) ?? throw new Refusal());
        routes.Get("SurvivalRanking/submit/{player}/{world}/{level}", call => Submit(call.Own(), World(call), call.Number("level"), call.Ticks("ended")));
        routes.Get("SurvivalRanking/{ranking}/rank/{player}", call => Places.Of(call.Id("player"), Players(call.Id("ranking"))));
    }

    /// <summary>
    /// Sends the player what he has won in rankings that have ended, once. It is done when he asks for his letters: by then his game
    /// has reported all that it had kept while this server was away.
    /// </summary>
    private void SendPrizes(string player)
    {
        foreach (var (id, kind, name) in database.Rows(
            "select id, kind, name from rankings join ranking_players on ranking = id where player = $1 and points > 0 and ends <= $2 "
            + "and is_paid = 0 and not exists (select * from prizes where ranking = id and player = $1)",
            row => (row.GetString(0), row.GetString(1), row.GetString(2)), player, Now - LongestFight))
        {
            var place = Places.Of(player, Players(id));
            if (Places.Loot(Loot(kind), place) is { Count: > 0 } reward)
            {
                mail.Send(player, name, $"The ranking has ended. Your rank: {place}.", reward);
            }

            database.Run("insert into prizes (ranking, player) values ($1, $2)", id, player);
        }
    }

    /// <summary>Changes the player's points, unless he was paid for them.</summary>
    /// <param name="change">What becomes of them with the new ones, $1.</param>
    private void Count(string ranking, string player, string change, double points)
    {
        // A clock that was ahead for a while has paid a ranking that still runs.
        database.Run("delete from prizes where ranking = $1 and player = $2 and (select ends from rankings where id = $1) > $3", ranking, player, Now);
        database.Run(
            $"update ranking_players set points = {change} where ranking = $2 and player = $3 and not exists (select * from prizes where ranking = $2 and player = $3)",
            points, ranking, player);
    }

    private int World(Call call) => call.Number("world") is >= 0 and var world && world < content.Worlds ? (int)world : throw new Refusal();

    private LootTable Loot(string kind) =>
        (kind == Survival ? content.Tables.SurvivalLoot : content.Tables.TournamentLoot) ?? new LootTable { RankToItemStack = new() { [1] = [] } };

    /// <summary>After the clock was set back, a tournament of a day to come would go on until then. It counts as begun now.</summary>
    private void BeginNoneLater() => database.Run("update rankings set starts = $1, ends = $1 + ends - starts where kind = $2 and starts > $1", Now, Tournament);

    private TimeBasedTournement Join(string player)
    {
        BeginNoneLater();
        var id = database.Row(
            "select id from rankings join ranking_players on ranking = id where player = $1 and kind = $2 and ends > $3", row => row.GetString(0), player, Tournament, Now);
        if (id == null)
        {
            var own = players.Find(player) ?? throw new Refusal();
            var league = PvpConstants.LeagueStarRequirements.Last(league => league.Value <= own.TotalWorldStarsCollected).Key;
            id = matchmaking.FindLeague(player, league, Now);
            if (id == null)
            {
                id = Guid.NewGuid().ToString("N");
                Begin(id, Tournament, 0, league, Now, TimeSpan.FromDays(1), own.Power, (_, luck) => 200 + (4300 * luck * luck));
            }

            Enter(id, own);
            matchmaking.MakeRoom(id);
        }

        players.Change(player, one => one.PvpLeagueId = id);
        return Find<TimeBasedTournement>(id, Tournament)!;
    }

    private Done Fight(Call call, BattleRecord battle)
    {
        call.MustBeOwn(battle.AttackingPlayerId);
        var isOpen = database.Number(
            "select count(*) from rankings join ranking_players on ranking = id where id = $1 and kind = $2 and player = $3 and ends > $4",
            battle.RankingTableId, Tournament, battle.AttackingPlayerId, battle.CreationTime) > 0;
        battle.Points = Math.Clamp(battle.Points, 0, MostPoints);
        if (isOpen && Battles.Add(database, battle.RankingTableId, battle))
        {
            Count(battle.RankingTableId, battle.AttackingPlayerId, "points + $1", battle.Points);
        }

        return default;
    }

    private List<PlayerInfo> Opponents(string ranking, string player) => players.All(
        "id in (select player from ranking_players where ranking = $1 and player <> $2) order by abs(power - (select power from players where id = $2)) limit 3", ranking, player);

    private List<PvpHistory> History(string player) =>
        database.Rows(
            "select id, name, ends from rankings join ranking_players on ranking = id where player = $1 and kind = $2 and ends <= $3 order by ends desc limit 30",
            row => (Id: row.GetString(0), Name: row.GetString(1), End: row.GetMoment(2)), player, Tournament, Now)
        .ConvertAll(ended =>
        {
            var ranked = Players(ended.Id);
            return new PvpHistory
            {
                TournementId = ended.Id,
                Name = ended.Name,
                EndDateTime = ended.End,
                TotalPlayers = ranked.Count,
                // Without points there is no prize, and so no place.
                PlayerRank = Places.Of(player, ranked.Where(one => one.Points > 0)),
                TopTenPlayerIds = [.. ranked.Take(10).Select(one => one.PlayerId)],
            };
        });

    private SurvivalZoneRanking Week(int world, DateTime moment)
    {
        var monday = DateTimeHelper.GetLastWeekday(moment, DayOfWeek.Monday);
        var id = $"SURVIVAL_{world}_{monday:yyyyMMdd}";
        if (database.Number("select count(*) from rankings where id = $1", id) == 0)
        {
            // Heroes get as far as their power takes them: some 15 waves with a million, 150 with a billion.
            Begin(id, Survival, world, "Survival", monday, TimeSpan.FromDays(7), null, (power, luck) => 1 + (Math.Pow(power, 0.35) * (0.09 + (0.04 * luck))));
        }

        return Find<SurvivalZoneRanking>(id, Survival)!;
    }

    /// <param name="ended">When the run did, in ticks. Earlier games don't say so.</param>
    private SurvivalZoneRanking Submit(string player, int world, long level, long? ended)
    {
        var ranking = Week(world, new(Math.Clamp(ended ?? Now.Ticks, 0, Now.Ticks))).PK!;
        Enter(ranking, players.Find(player) ?? throw new Refusal());
        Count(ranking, player, "max(points, $1)", Math.Max(0, level));
        return Find<SurvivalZoneRanking>(ranking, Survival)!;
    }

    /// <param name="id">The ranking's key.</param>
    /// <param name="kind">Tournament or survival.</param>
    /// <param name="world">The world of a survival ranking.</param>
    /// <param name="name">Shown to the players.</param>
    /// <param name="start">Universal time.</param>
    /// <param name="length">How long points count.</param>
    /// <param name="power">Take opponents about as strong; any if nothing is said.</param>
    /// <param name="points">What an opponent has at the end, by his power and his luck, from 0 to 1.</param>
    private void Begin(string id, string kind, int world, string name, DateTime start, TimeSpan length, double? power, Func<double, double, double> points)
    {
        database.Run(
            "insert into rankings (id, kind, world, name, starts, ends) values ($1, $2, $3, $4, $5, $6)", id, kind, world, name, start, start + length);
        var opponents = power == null
            ? players.All("is_human = 0").OrderBy(one => Lot.Of(id + one.PlayerId)).Take(OwnPlayers)
            : players.All($"is_human = 0 order by abs(power - $1) limit {OwnPlayers}", power);
        foreach (var one in opponents)
        {
            database.Run(
                "insert into ranking_players (ranking, player, power, points, is_human) values ($1, $2, $3, $4, 0)",
                id, one.PlayerId, one.Power, Math.Round(points(one.Power, Lot.Of(one.PlayerId + id))));
        }
    }

    private void Enter(string ranking, PlayerInfo player) => database.Run(
        "insert into ranking_players (ranking, player, power, points, is_human) values ($1, $2, $3, 0, 1) on conflict do update set power = $3",
        ranking, player.PlayerId, player.Power);

    private T? Find<T>(string id, string kind, bool withPlayers = true) where T : RankingTable, new()
    {
        var found = database.Row("select world, name, starts, ends, is_paid or exists (select * from prizes where ranking = id) from rankings where id = $1 and kind = $2", row =>
        {
            var table = new T
            {
                PK = id,
                SK = kind,
                StartDateTime = row.GetMoment(2),
                EndDateTime = row.GetMoment(3),
                HasBeenPaidOut = row.GetBoolean(4),
                LootTable = Loot(kind),
            };
            if (table is TimeBasedTournement tournement)
            {
                tournement.Name = row.GetString(1);
            }
            else if (table is SurvivalZoneRanking survival)
            {
                survival.WorldDefinitionId = row.GetInt32(0);
            }

            return table;
        }, id, kind);
        if (found != null && withPlayers)
        {
            found.Players = Players(id);
            found.LastUpdatedPlayers = Now;
        }

        return found;
    }

    /// <summary>Best first.</summary>
    private List<RankingTablePlayer> Players(string ranking)
    {
        var (starts, ends) = database.Row("select starts, ends from rankings where id = $1", row => (row.GetInt64(0), row.GetInt64(1)), ranking);
        var share = Math.Clamp((Now.Ticks - starts) / Math.Max(1.0, ends - starts), 0, 1);
        return [.. database.Rows(
            "select player, power, points, is_human from ranking_players where ranking = $1 order by player",
            row => new RankingTablePlayer(row.GetString(0), ranking)
            {
                PK = ranking,
                SK = row.GetString(0),
                Power = row.GetDouble(1),
                Points = row.GetBoolean(3) ? row.GetDouble(2) : Math.Floor(row.GetDouble(2) * share),
            },
            ranking).OrderByDescending(one => one.Points)];
    }
}
