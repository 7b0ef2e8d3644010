namespace Vellumbra.Tools;

/// <summary>Plays battles without a player. It makes whatever the game lacks for that, and needs nothing but the content.</summary>
public sealed partial class SimulationManager : Single<SimulationManager>
{
    public const string PLAYER_ID = "SIM";
    public const string PLAYER_ID2 = "SIM2";

    private const int MostHeroes = 9;

    /// <summary>Starts a battle between two teams that are drawn from the game's chance.</summary>
    /// <param name="heroes">On each side, up to nine.</param>
    /// <param name="level">Of every hero; what they wear and have learnt goes with it.</param>
    public void SimulateTeams(int heroes, int level, Action<WinningPlayer>? ended = null)
    {
        MakeTeam(PLAYER_ID, heroes, level);
        MakeTeam(PLAYER_ID2, heroes, level);
        StatTracker.Instance.ResetStats();
        SimulationLevelManager.PrepareMap();
        var battle = SimulationLevelManager.Instance;
        (battle.Player1Id, battle.Player2Id, battle.BattleEndCallback, battle.CleanUpOnEnd) = (PLAYER_ID, PLAYER_ID2, ended, false);
        battle.StartBattle();
    }

    protected override void Created()
    {
        OfflineGame.Start();
        Object.Add<SimulationLevelManager>();
    }

    private static void MakeTeam(string playerId, int count, int level)
    {
        var items = ItemManager.Instance.ItemIndex.Values;
        var jobLevel = Math.Clamp(level / 50, 1, 10);
        var heroes = RandomGenerator.GetRandomHeroes(HeroFactory.Instance.JobDefinitions, items, Math.Min(count, MostHeroes), level, level, jobLevel, jobLevel);
        var worn = new List<OwnedItem>();
        foreach (var (i, hero) in heroes.Index())
        {
            hero.Id = i + 1;
            worn.AddRange(RandomGenerator.RandomlyEquipHero(hero, items.OfType<EquipmentItem>(), worn.Count + 1, level, level + 1, playerId));
        }

        RegisterTeam(playerId, heroes, [.. worn.Select(item => OwnedItem.ToModel(item)!)]);
    }

    /// <summary>Makes the heroes a player's formation.</summary>
    public static void RegisterTeam(string playerId, List<JobBasedHeroModel> heroes, List<UpgradableItem> items)
    {
        HeroManager.Instance.CacheOpponentHeroes(new() { PlayerId = playerId, PlayerHeroes = heroes });
        ItemManager.Instance.CachePlayerItems(new() { PlayerId = playerId, Items = items });
        FormationManager.Instance.SetActiveFormation(playerId, FormationKey.CLASSIC_PVP_DEFENCE, FormationOf(heroes));
    }
}
