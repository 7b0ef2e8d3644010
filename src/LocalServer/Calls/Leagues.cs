using Microsoft.Data.Sqlite;
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Calls;

/// <summary>The ranked leagues. An opponent is offered with what the battle may change, and just that is counted afterwards.</summary>
internal sealed class Leagues(Database database, Players players, TimeProvider clock)
{
    private const int FirstRating = 1000;
    private const int PageSize = 20;
    private const int MostBattles = 50;

    /// <summary>The most that one battle can change.</summary>
    private const double Stake = 32;

    /// <summary>An opponent is drawn from so many whose rating is nearest.</summary>
    private const int Nearest = 8;

    private static readonly string[] Ids = [PvpConstants.ELO_5v5_ID, PvpConstants.ELO_9v9_ID];

    public void Map(Routes routes)
    {
        routes.Get("elo/{league}/player/{player}", call => Standing(League(call), call.Id("player")));
        routes.Get("elo/{league}/player/{player}/rank", call => Place(League(call), call.Id("player")));
        routes.Get("elo/{league}/player/{player}/opponent", call => Offer(League(call), call.Own()));
        routes.Get("elo/{league}/player/{player}/page", call => Page(League(call), (Place(League(call), call.Id("player")) - 1) / PageSize));
        routes.Get("elo/{league}/page/{page}", call => Page(League(call), call.Number("page")));
        routes.Get("elo/{league}/matchup", call => new ELOMatchup { Item1 = Standing(League(call), call.Player), Item2 = Offer(League(call), call.Player) });
        routes.Put("elo/{league}/battle", call => Fight(League(call), call, call.Read<BattleRecord>()));
        routes.Get("elo/{league}/player/{player}/battles", call => Battles.Against(database, League(call), call.Id("player"), MostBattles));
    }

    /// <summary>Gives the server's own players ratings by their strength, from beginners to masters.</summary>
    public void Seed(IReadOnlyList<string> weakestFirst)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        foreach (var league in Ids)
        {
            for (var i = 0; i < weakestFirst.Count; i++)
            {
                database.Run(
                    "insert or ignore into elo (league, player, rating, created, updated) values ($1, $2, $3, $4, $4)",
                    league, weakestFirst[i], 700 + (1600 * i / weakestFirst.Count), now);
            }
        }
    }

    private static string League(Call call) => Ids.Contains(call.Text("league")) ? call.Text("league") : throw new Refusal();

    private static ELORecord Record(SqliteDataReader row) => new()
    {
        RankingTableId = row.GetString(0),
        PlayerId = row.GetString(1),
        Rating = row.GetInt32(2),
        Wins = row.GetInt32(3),
        Losses = row.GetInt32(4),
        CreationTime = new DateTime(row.GetInt64(5), DateTimeKind.Utc),
        LastUpdated = new DateTime(row.GetInt64(6), DateTimeKind.Utc),
    };

    private ELORecord Standing(string league, string player)
    {
        database.Run(
            "insert or ignore into elo (league, player, rating, created, updated) select $1, id, $3, $4, $4 from players where id = $2",
            league, player, FirstRating, clock.GetUtcNow().UtcDateTime);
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

    private ELOOpponent Offer(string league, string player)
    {
        var own = Standing(league, player);
        var opponents = database.Rows(
            "select * from elo where league = $1 and player <> $2 and exists (select 1 from players where id = player) "
            + "and exists (select 1 from records where records.player = elo.player and kind = 'herodata') "
            + "and exists (select 1 from records where records.player = elo.player and kind = 'lootdata') "
            + $"order by abs(rating - $3) limit {Nearest}",
            Record, league, player, own.Rating);
        if (opponents.Count == 0)
        {
            return new ELOOpponent();
        }

        var opponent = opponents[Random.Shared.Next(opponents.Count)];
        var expected = 1 / (1 + Math.Pow(10, (opponent.Rating - own.Rating) / 400.0));
        var offer = new ELOOpponent
        {
            RankingTableId = league,
            Record = opponent,
            PlayerInfo = players.Find(opponent.PlayerId)!,
            HeroData = players.Record<StateHeroData>(opponent.PlayerId, "herodata")!,
            LootData = players.Record<StateLootData>(opponent.PlayerId, "lootdata")!,
            PointsForWin = Math.Max(1, (int)Math.Round(Stake * (1 - expected))),
            PointsForLose = Math.Min(-1, (int)Math.Round(-Stake * expected)),
            PointsForDraw = (int)Math.Round(Stake * (0.5 - expected)),
        };
        database.Run(
            "update elo set opponent = $3, for_win = $4, for_lose = $5, for_draw = $6 where league = $1 and player = $2",
            league, player, opponent.PlayerId, offer.PointsForWin, offer.PointsForLose, offer.PointsForDraw);
        return offer;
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
                $"update elo set rating = max(0, rating + {points}), wins = wins + $3, losses = losses + $4, updated = $5, opponent = null "
                + "where league = $1 and player = $2 and opponent = $6",
                league, attacker, win, loss, clock.GetUtcNow().UtcDateTime, battle.DefendingPlayerId);
        }

        return Standing(league, attacker);
    }
}
