namespace Vellumbra.Tools;

/// <summary>A game without a window, a server or a login: simulated battles, samples of screens and tests begin with it.</summary>
public static class OfflineGame
{
    /// <summary>Makes the managers that the present game does not have yet, and gives them the shipped tables.</summary>
    public static void Start()
    {
        ManagersInitializer.AddManagers(new SceneObject("Managers"));
        ServerManager.LoadConfiguration();
        var (masteryTrees, skillTrees) = ServerManager.LoadSkillTrees();
        HeroFactory.Instance.SetSkillTrees(masteryTrees, skillTrees);
        HeroFactory.Instance.SetJobDefinitions(ServerManager.LoadJobDefinitions());
        ItemManager.Instance.SetState(ServerManager.LoadItemDefinitions(), [], []);
    }

    /// <summary>Gives the managers these records, as a login does; a new player's where there are none.</summary>
    public static void LogIn(AggregateStateData records)
    {
        var id = records.PlayerInfo.PlayerId;
        foreach (var kind in RecordKind.All.Where(kind => records.Get(kind) == null))
        {
            var record = NewPlayer.Make(kind);
            record.PlayerId = id;
            records.Set(kind, record);
        }

        ServerManager.Instance.SetLoginId(id);
        ServerManager.Instance.SetPlayerInfo(records.PlayerInfo);
        var data = new LoadedGameData(records, ServerManager.ReadDefinitions());
        foreach (var manager in IKeepsRecords.All)
        {
            manager.LoadRecords(data);
        }
    }
}
