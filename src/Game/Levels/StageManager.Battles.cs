namespace Vellumbra.Levels;

/// <summary>What all battles have in common.</summary>
public partial class StageManager
{
    /// <summary>What is being fought for, or was last.</summary>
    public StageBase? CurrentStage { get; internal set; }

    /// <summary>A battle for a tile, in a survival zone or in a dungeon is under way.</summary>
    public bool IsStageRunning { get; internal set; }

    public bool IsPvpRunning { get; private set; }

    public bool IsBattleRunning => IsStageRunning || IsPvpRunning;

    public bool IsSurvivalRunning => IsStageRunning && CurrentStage is ZorvaneStage;

    /// <summary>Told of every unit that falls in battle.</summary>
    public void OnCreepDeath(SceneObject killed, SceneObject? killer)
    {
        CurrentLevelManager?.OnCreepDeath(killed, killer);
        if (killer?.Get<AIInterface>() is { } killerAi)
        {
            Engine.One<StatTracker>()?.RecordKill(killerAi.Combatant, killed.Get<AIInterface>()?.Combatant);
        }
    }

    /// <summary>Makes the running battle wait for a creep that was called into it.</summary>
    public void AddSpawnedCreep(SceneObject creep)
    {
        if (IsStageRunning)
        {
            CurrentLevelManager?.AddNewCreep(creep);
        }
    }

    [Soon]
    private static void StartSurvival(WorldDefinition world, ZoneDefinition zone) =>
        throw new NotSupportedException($"{world.Name}, {zone.Name}: battles in survival zones are not in the game yet.");
}
