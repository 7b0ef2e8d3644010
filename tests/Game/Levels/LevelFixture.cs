namespace Vellumbra.Tests.Levels;

/// <summary>A player's game with battles: the battlefield, the interface around it, and the shipped worlds.</summary>
public abstract class LevelFixture : ScreenFixture
{
    protected LevelFixture()
    {
        Load(new() { CurrentWorldDefinitionId = 0, LastDailyReset = Clock.Now });
    }

    protected static StageManager Stages => StageManager.Instance;

    protected static QuorrelLevelManager Struggle => QuorrelLevelManager.Instance;

    protected static Dictionary<int, WorldDefinition> Worlds { get; } =
        AssetBundle.Of(ContentPack.Shipped, "world_definitions").ReadAll<WorldDefinition>().ToDictionary(world => world.Id);

    /// <summary>Logs in with this record, with the first tutorial behind the player.</summary>
    protected static void Load(StateLevelData record)
    {
        Player.CompletedTutorialIds = [0];
        record.PlayerId = Player.PlayerId;
        Stages.SetState(record, Worlds, GameDefinitions.LoadDungeonDefinitions());
    }

    /// <summary>What a save would keep now.</summary>
    protected static StateLevelData Saved()
    {
        Stages.SaveState();
        return JsonFileStore.Load<StateLevelData>(Player.PlayerId, decipher: true)!;
    }

    /// <summary>Steps until it is so; fails when it takes longer than the game seconds given.</summary>
    protected void RunUntil(Func<bool> isSo, double seconds)
    {
        for (var end = Game.Time + seconds; !isSo(); Game.Step())
        {
            Assert.True(Game.Time < end, $"Nothing happened within {seconds} s.");
        }
    }
}
