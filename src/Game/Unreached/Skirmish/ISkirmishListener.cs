namespace Vellumbra.Unreached.Skirmish;

/// <summary>What the components of a skirmish character tell each other. Each takes what concerns it.</summary>
public interface ISkirmishListener
{
    void OnStartWalking(bool left)
    {
    }

    void OnStopWalking()
    {
    }

    void OnReachedTarget(Alive target)
    {
    }

    /// <summary>A swing begins.</summary>
    void OnAttack(Alive target)
    {
    }

    void OnTargetOutOfReach(Alive target)
    {
    }

    void OnTargetDied(Alive target)
    {
    }

    void OnHit(Fighter attacker)
    {
    }

    void OnDeath()
    {
    }

    void OnSelected()
    {
    }

    void OnTargeted()
    {
    }
}

internal static class SkirmishMessages
{
    /// <summary>Reaches all components of the object before it returns.</summary>
    public static void Tell(this SceneObject character, Action<ISkirmishListener> message) => character.GetAll<ISkirmishListener>().ForEach(message);

    /// <summary>From where a blow reaches the other: beside it, neither too near nor too far.</summary>
    public static bool CanHit(this SceneObject one, Vector2 other)
    {
        var apart = Vector2.Abs(one.Position - other);
        return apart.Y < 0.2f && apart.X is >= 1.3f and < 2.15f;
    }
}
