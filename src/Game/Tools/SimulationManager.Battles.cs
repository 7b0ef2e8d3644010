namespace Vellumbra.Tools;

/// <summary>Battles one after another, for the statistics.</summary>
public sealed partial class SimulationManager
{
    private const int Tries = 5;
    private const int StrongestPlayers = 500;
    private const int TeamOfStrongest = 5;
    private const int PointsForLeagueBattle = 200;

    /// <summary>Two teams of five who have learnt everything, anew for each battle, without end.</summary>
    public void Simulate5v5()
    {
        foreach (var player in (string[])[PLAYER_ID, PLAYER_ID2])
        {
            List<JobBasedHeroModel> heroes = [.. Enumerable.Range(3, 5).Select(position => CreateSimHero(2000, position, TalentLevel.Mediocre, HeroBackground.Farmer))];
            RegisterTeam(player, heroes, []);
        }

        Fight(PLAYER_ID, PLAYER_ID2, battlesPerTable: 1000, _ => Simulate5v5());
    }

    /// <summary>
    /// Lets players of a league fight, each against an opponent whom the league offers him, and tells it who has won. Ends when
    /// the server names nobody who could fight. It must have been started with its tools, and know this game's player.
    /// </summary>
    public void SimulateRandomELOBattles(PvPMode mode) => StartRoutine(nameof(SimulateRandomELOBattles), FindPairing(
        mode,
        () => ServerManager.Instance.GetEloRecordPage(RankingService.GetEloTableId(mode), Random.Shared.Next(10)) is { Records: { Length: > 0 } records }
            ? records[Random.Shared.Next(records.Length)].PlayerId
            : null,
        () => SimulateRandomELOBattles(mode)));

    /// <summary>The same with players of one's own choice. They fight each other where the league has no opponent for them.</summary>
    public void DoSimulateAndSaveELO(IReadOnlyList<PlayerInfo> players, PvPMode mode)
    {
        StartRoutine(nameof(SimulateRandomELOBattles), FindPairing(mode, Draw, () => DoSimulateAndSaveELO(players, mode), Draw));

        string Draw() => players[Random.Shared.Next(players.Count)].PlayerId;
    }

    public void DoSimulateAndSaveELO(PvPMode mode, PlayerInfo player1, PlayerInfo player2, Action completed) => Fight(player1.PlayerId, player2.PlayerId, battlesPerTable: 100, winner =>
    {
        StartRoutine("report", Report());
        completed();

        IEnumerator<Wait> Report()
        {
            yield return Wait.For(() => ServerManager.Instance.SaveEloBattleRecord(player1.PlayerId, player2.PlayerId, RankingService.GetEloTableId(mode), winner));
        }
    });

    /// <summary>Gives a daily league a ranking: its players fight on paper, and the stronger one wins. The server must have been started with its tools.</summary>
    public static void SimulateLeague(RankingTable league, int battles)
    {
        List<RankingTablePlayer> players = [.. (league.Players ?? []).Where(one => one.PlayerId != ServerManager.GetPlayerId())];
        for (var i = 0; i < battles && players.Count > 1; i++)
        {
            var pair = RandomGenerator.Random(players, 2, allowDuplicates: false, null);
            ServerManager.Instance.SendPvpBattleResult(pair[0].PlayerId, pair[1].PlayerId, league.PK!, pair[0].Power > pair[1].Power, PointsForLeagueBattle, null);
        }
    }

    /// <summary>Gives the strongest players of the server, as far as they can fight, a formation of five of their active heroes.</summary>
    public IEnumerator<Wait> SimulateTopPower()
    {
        var asking = Task.Run(() =>
        {
            var best = ServerManager.Instance.GetLeaderboard(PLAYER_ID, LeaderboardType.Power, StrongestPlayers)?.Leaderboard ?? [];
            return GetPlayers([.. best.Select(one => one.PlayerId)]);
        });
        yield return Wait.For(asking);
        foreach (var heroes in Cache(asking.Result))
        {
            var team = RandomGenerator.Random(heroes.PlayerHeroes.Where(hero => hero.IsActive), TeamOfStrongest, allowDuplicates: false, null).ToList();
            FormationManager.Instance.SetActiveFormation(heroes.PlayerId, FormationKey.CLASSIC_PVP_DEFENCE, FormationOf(team));
        }
    }

    private static HeroFormation FormationOf(IEnumerable<JobBasedHeroModel> heroes) => new()
    {
        HeroIdByPosition = heroes.ToDictionary(hero => hero.FormationPosition, hero => hero.Id),
        HeroIdsOfActiveSpells = [],
        RuneIdByPosition = [],
    };

    private static (List<PlayerInfo> Infos, List<StateHeroData> Heroes, List<StateLootData> Items) GetPlayers(string[] ids) =>
        (ServerManager.Instance.GetPlayerInfo(ids), ServerManager.Instance.GetHeroData(ids), ServerManager.Instance.GetLootData(ids));

    private static List<StateHeroData> Cache((List<PlayerInfo> Infos, List<StateHeroData> Heroes, List<StateLootData> Items) players)
    {
        players.Items.ForEach(ItemManager.Instance.CachePlayerItems);
        players.Heroes.ForEach(HeroManager.Instance.CacheOpponentHeroes);
        return players.Heroes;
    }

    /// <param name="draw">Names a player, on a worker.</param>
    /// <param name="drawOther">Names the other one where the league has no opponent.</param>
    private IEnumerator<Wait> FindPairing(PvPMode mode, Func<string?> draw, Action next, Func<string>? drawOther = null)
    {
        var (table, key) = (RankingService.GetEloTableId(mode), RankingService.GetDefenceFormationKey(mode));
        for (var i = 0; i < Tries; i++)
        {
            var asking = Task.Run(() => draw() is { } player && (FindOpponent(player) ?? drawOther?.Invoke()) is { } other ? GetPlayers([player, other]) : default);
            yield return Wait.For(asking);
            if (asking is { IsCompletedSuccessfully: true, Result: { Infos.Count: > 0 } players })
            {
                if (players.Infos.TrueForAll(player => player.HeroFormations?.ContainsKey(key) == true))
                {
                    Cache(players);
                    players.Infos.ForEach(player => FormationManager.Instance.SetActiveFormation(player.PlayerId, key, player.HeroFormations![key]));
                    DoSimulateAndSaveELO(mode, players.Infos[0], players.Infos[^1], next);
                    yield break;
                }

                Log.Warning($"Player error {string.Join(' ', players.Infos.Select(player => player.PlayerId))}");
            }

            yield return Wait.RealSeconds(1);
        }

        Log.Error("The server names no two players who could fight.");

        string? FindOpponent(string player) => ServerManager.Instance.GetEloOpponent(table, player) is { RankingTableId.Length: > 0 } found ? found.PlayerInfo.PlayerId : null;
    }

    /// <param name="battlesPerTable">The tables are written after so many battles.</param>
    private void Fight(string below, string above, int battlesPerTable, Action<WinningPlayer> ended)
    {
        Log.Info($"{SimulationCount++}");
        StatTracker.Instance.ResetStats();
        var battle = SimulationLevelManager.Instance;
        (battle.Player1Id, battle.Player2Id, battle.CleanUpOnEnd) = (below, above, true);
        battle.BattleEndCallback = winner =>
        {
            CountBattle(below, above, winner);
            if (SimulationCount % battlesPerTable == 0)
            {
                WriteAggregatedStats();
            }

            ended(winner);
        };
        battle.StartBattle();
    }

    private void CountBattle(string below, string above, WinningPlayer winner)
    {
        foreach (var (title, table) in StatTracker.Instance.GetStatTables().Where(one => one.Value.Count > 0))
        {
            AggregateStat(title, table);
        }

        var (first, second) = (FormationManager.Instance.GetFormationHeroes(below).Values, FormationManager.Instance.GetFormationHeroes(above).Values);
        if (winner != WinningPlayer.Draw)
        {
            var (winners, losers) = winner == WinningPlayer.Attacker ? (first, second) : (second, first);
            CountJobs(winners, losers);
        }
    }
}
