namespace Vellumbra.Arena;

/// <summary>A game without a window, with all that battles need.</summary>
internal sealed class Game : IDisposable
{
    private const double LongestFight = 180;

    public Game(int seed)
    {
        Engine = new Engine(seed) { Content = ContentPack.Shipped };
        new SceneObject("Managers").Add<SimulationManager>();
    }

    public Engine Engine { get; }

    /// <summary>Lets two teams fight; the numbers are the places in the formation.</summary>
    public (WinningPlayer Winner, double Seconds) Fight(IReadOnlyList<JobBasedHeroModel> below, IReadOnlyList<JobBasedHeroModel> above)
    {
        Register(SimulationManager.PLAYER_ID, below);
        Register(SimulationManager.PLAYER_ID2, above);
        WinningPlayer? winner = null;
        SimulationLevelManager.PrepareMap();
        var battle = SimulationLevelManager.Instance;
        (battle.Player1Id, battle.Player2Id, battle.BattleEndCallback) = (SimulationManager.PLAYER_ID, SimulationManager.PLAYER_ID2, won => winner = won);
        battle.StartBattle();
        while (winner == null)
        {
            Engine.Step();
        }

        return (winner.Value, Engine.Time);
    }

    /// <summary>Makes the team the player's, and sends it from the lower end of the map to its middle.</summary>
    public static List<BattleUnit> March(IReadOnlyList<JobBasedHeroModel> team, string map)
    {
        Register(SimulationManager.PLAYER_ID, team);
        MapManager.Instance.ChangeMap(map, 1);
        var start = WaypointManager.Instance.GetBottomSpawnPosition();
        var goal = start with { Y = WaypointManager.Instance.GetBattlefieldCentre().Y };
        return [.. FormationManager.Instance.GetFormationHeroes(SimulationManager.PLAYER_ID)
            .Select(hero => BattleUnit.Spawn(hero.Value, UnitSide.Player, start + new Vector2((hero.Key % 3 * 5) - 5, -4 * (hero.Key / 3)), goal))];
    }

    /// <summary>Whether all enemies fall before nobody wants to wait any longer.</summary>
    public bool Beat(List<BattleUnit> heroes, List<BattleUnit> enemies)
    {
        for (var end = Engine.Time + LongestFight; !AreDown(heroes) && !AreDown(enemies) && Engine.Time < end;)
        {
            Engine.Step();
        }

        return AreDown(enemies);

        static bool AreDown(List<BattleUnit> units) => units.TrueForAll(unit => unit.IsDead);
    }

    /// <summary>Makes the heroes a player's formation.</summary>
    public static void Register(string playerId, IReadOnlyList<JobBasedHeroModel> heroes)
    {
        foreach (var (i, hero) in heroes.Index())
        {
            (hero.Id, hero.FormationPosition, hero.IsActive) = (i, i, true);
        }

        HeroManager.Instance.CacheOpponentHeroes(new() { PlayerId = playerId, PlayerHeroes = [.. heroes] });
        FormationManager.Instance.SetActiveFormation(playerId, FormationKey.CLASSIC_PVP_DEFENCE, new()
        {
            HeroIdByPosition = heroes.ToDictionary(hero => hero.FormationPosition, hero => hero.Id),
            HeroIdsOfActiveSpells = [],
            RuneIdByPosition = [],
        });
    }

    public void Dispose() => Engine.Dispose();
}
