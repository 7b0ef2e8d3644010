namespace Vellumbra.Levels;

public partial class StageManager
{
    /// <summary>Told of every unit that falls in battle.</summary>
    public void OnCreepDeath(SceneObject killed, SceneObject? killer)
    {
        if (killer?.Get<AIInterface>() is { } killerAi)
        {
            Engine.One<StatTracker>()?.RecordKill(killerAi.Combatant, killed.Get<AIInterface>()?.Combatant);
        }
    }
}
