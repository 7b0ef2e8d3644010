using Microsoft.Data.Sqlite;
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Calls;

/// <summary>The ranked leagues. An opponent is offered with what the battle may change, and just that is counted afterwards.</summary>
internal sealed class Leagues(Database database, Players players, Attacks attacks, TimeProvider clock)
{
    /// <summary>Where nobody else is to be compared with.</summary>
    private const int FirstRating = 1000;

    private const int PageSize = 20;

    /// <summary>The most that one battle can change.</summary>
    private const double Stake = 32;

    /// <summary>An opponent is drawn from so many whose rating is nearest.</summary>
    private const int Nearest = 8;

    /// <summary>Where those can't be read, others of the nearest are.</summary>
    private const int MostAsked = 100;

    /// <summary>For so long the same opponent is offered again, or players would look until they find a weak one.</summary>
    private static readonly TimeSpan OfferTime = TimeSpan.FromMinutes(10);

    private static IEnumerable<string> Ids => PvpConstants.RankedLeagues.Values;

    /// <summary>Since when the opponents on offer are there. A server that has just started makes new offers.</summary>
    private readonly Dictionary<(string League, string Player), DateTime> offers = [];

    public void Map(Routes routes)
    {
        routes.Get("elo/{league}/player/{player}", call => Standing(League(call), call.Id("player")));
        routes.Get("elo/{league}/player/{player}/rank", call => Place(League(call), call.Id("player")));
        routes.Get("elo/{league}/player/{player}/opponent", call => Offer(League(call), call.Own()));
        routes.Get("elo/{league}/player/{player}/page", call => Page(League(call), (Place(League(call), call.Id("player")) - 1) / PageSize));
        routes.Get("elo/{league}/page/{page}", call => Page(League(call), call.Number("page")));
        routes.Get("elo/{league}/matchup", call => new ELOMatchup { Item1 = Standing(League(call), call.Player), Item2 = Offer(League(call), call.Player) });
        routes.Put("elo/{league}/battle", call => Fight(League(call), call, call.Read<BattleRecord>()));
        routes.Get("elo/{league}/player/{player}/battles", call => attacks.On(League(call), call.Id("player")));
    }

    /// <summary>Gives the server's own players ratings by their strength, from beginners to masters, and fights behind them.</summary>
    public void Seed(IReadOnlyList<string> weakestFirst)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        foreach (var league in Ids)
        {
            for (var i = 0; i < weakestFirst.Count; i++)
            {
                var (fights, share) = (20 + (200 * Lot.Of($"fights {weakestFirst[i]} {league}")), 0.4 + (0.2 * Lot.Of($"wins {weakestFirst[i]} {league}")));
                database.Run(
                    "insert or ignore into elo (league, player, rating, wins, losses, created, updated) values ($1, $2, $3, $4, $5, $6, $6)",
                    league, weakestFirst[i], 700 + (1600 * i / weakestFirst.Count), (int)(fights * share), (int)(fights * (1 - share)), now);
            }
        }
    }

    /// <summary>Against somebody of the same rating it is 0.5.</summary>
    public static double ChanceToWin(int rating, int opponentRating) => 1 / (1 + Math.Pow(10, (opponentRating - rating) / 400.0));

    private static string League(Call call) => Ids.Contains(call.Text("league")) ? call.Text("league") : throw new Refusal();

    private static ELORecord Record(SqliteDataReader row) => new()
    {
        RankingTableId = row.GetString(0),
        PlayerId = row.GetString(1),
        Rating = row.GetInt32(2),
        Wins = row.GetInt32(3),
        Losses = row.GetInt32(4),
        CreationTime = row.GetMoment(5),
        LastUpdated = row.GetMoment(6),
    };

    /// <summary>
    /// Until the first battle a player stands a little below the server's own player of like strength: else the strong, who
    /// come late, would meet beginners for weeks. The rating on which an offer rests stays.
    /// </summary>
    private ELORecord Standing(string league, string player)
    {
        var equal = database.Rows(
            "select rating from players cross join elo on player = id where league = $1 and is_human = 0 and player <> $2 "
            + "order by abs(power - (select power from players where id = $2)), player limit 1",
            row => row.GetInt32(0), league, player);
        database.Run(
            "insert into elo (league, player, rating, created, updated) select $1, id, $3, $4, $4 from players where id = $2 "
            + "on conflict do update set rating = $3 where updated = created and opponent is null and (select is_human from players where id = $2)",
            league, player, equal.Count > 0 ? Math.Max(0, equal[0] - 100) : FirstRating, clock.GetUtcNow().UtcDateTime);
        return database.Row("select * from elo where league = $1 and player = $2", Record, league, player) ?? throw new Refusal();
    }

    /// <summary>1 for the best; of equals the one who came first.</summary>
    private long Place(string league, string player) => database.Row(
        "select count(*) from elo as other join elo as own on own.league = $1 and own.player = $2 "
        + "where other.league = $1 and (other.rating > own.rating or other.rating = own.rating and (other.created, other.player) <= (own.created, own.player))",
        row => row.GetInt64(0), league, player) is > 0 and var place ? place : -1;

    /// <summary>The page, or the last one when there are not so many.</summary>
    private ELORecordPage Page(string league, long page)
    {
        var pages = (database.Number("select count(*) from elo where league = $1", league) + PageSize - 1) / PageSize;
        page = Math.Max(0, Math.Min(page, pages - 1));
        return new ELORecordPage
        {
            RankingTableId = league,
            Records = [.. database.Rows(
                $"select * from elo where league = $1 order by rating desc, created, player limit {PageSize} offset $2", Record, league, page * PageSize)],
            PageNumber = (int)page,
            PageStartRank = (int)(page * PageSize) + 1,
        };
    }

    /// <summary>Somebody of like rating, or the nearest whose heroes and items can be read.</summary>
    private ELOOpponent Offer(string league, string player)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        var last = (now - offers.GetValueOrDefault((league, player))).Duration() < OfferTime
            ? database.Row("select coalesce(opponent, '') from elo where league = $1 and player = $2", row => row.GetString(0), league, player)
            : null;
        database.Run("update elo set opponent = null where league = $1 and player = $2", league, player);
        var own = Standing(league, player);
        var others = database.Rows(
            $"select * from elo where league = $1 and player <> $2 order by player = $4 desc, abs(rating - $3) limit {MostAsked}", Record, league, player, own.Rating, last);
        foreach (var other in others.FindAll(one => one.PlayerId == last).Concat(others.Take(Nearest).Shuffle()).Concat(others.Skip(Nearest)))
        {
            if (players.Find(other.PlayerId) is { } info
                && players.Record<StateHeroData>(other.PlayerId) is { } heroes
                && players.Record<StateLootData>(other.PlayerId) is { } items)
            {
                var offer = new ELOOpponent { RankingTableId = league, Record = other, PlayerInfo = info, HeroData = heroes, LootData = items };
                SetPoints(offer, own);
                if (other.PlayerId != last)
                {
                    offers[(league, player)] = now;
                }

                return offer;
            }
        }

        return new ELOOpponent();
    }

    /// <summary>Says what the battle is about, and remembers it. No rating falls below 0.</summary>
    private void SetPoints(ELOOpponent offer, ELORecord own)
    {
        var expected = ChanceToWin(own.Rating, offer.Record.Rating);
        offer.PointsForWin = Math.Max(1, (int)Math.Round(Stake * (1 - expected)));
        offer.PointsForLose = Math.Max(-own.Rating, Math.Min(-1, (int)Math.Round(-Stake * expected)));
        offer.PointsForDraw = Math.Max(-own.Rating, (int)Math.Round(Stake * (0.5 - expected)));
        database.Run(
            "update elo set opponent = $3, for_win = $4, for_lose = $5, for_draw = $6 where league = $1 and player = $2",
            own.RankingTableId, own.PlayerId, offer.Record.PlayerId, offer.PointsForWin, offer.PointsForLose, offer.PointsForDraw);
    }

    /// <summary>Counts a battle once, however often it is reported. Only battles against the opponent on offer change the rating.</summary>
    private ELORecord Fight(string league, Call call, BattleRecord battle)
    {
        call.MustBeOwn(battle.AttackingPlayerId);
        var attacker = battle.AttackingPlayerId;
        Standing(league, attacker);
        if (Battles.Add(database, league, battle))
        {
            var (points, win, loss) = battle.WinningPlayer switch
            {
                WinningPlayer.Attacker => ("for_win", 1, 0),
                WinningPlayer.Defender => ("for_lose", 0, 1),
                _ => ("for_draw", 0, 0),
            };
            database.Run(
                $"update elo set rating = rating + {points}, wins = wins + $3, losses = losses + $4, updated = $5, opponent = null "
                + "where league = $1 and player = $2 and opponent = $6",
                league, attacker, win, loss, clock.GetUtcNow().UtcDateTime, battle.DefendingPlayerId);
        }

        return Standing(league, attacker);
    }
}
