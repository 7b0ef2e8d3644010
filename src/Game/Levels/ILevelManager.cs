namespace Vellumbra.Levels;

/// <summary>Runs one kind of battle. <see cref="StageManager"/> has at most one current, and stops it before another begins.</summary>
public interface ILevelManager
{
    /// <summary>Which level, wave or floor is being fought.</summary>
    int CurrentLevel { get; }

    void OnCreepDeath(SceneObject killed, SceneObject? killer);

    /// <summary>A skill has called an enemy into the battle: it must fall too.</summary>
    void AddNewCreep(SceneObject creep);

    /// <summary>Ends the battle without a result; a manager that is current leaves an empty field.</summary>
    void Stop();

    void Resume();

    /// <summary>Ends the battle with the result screen of its kind, if it has one.</summary>
    void Surrender();
}
