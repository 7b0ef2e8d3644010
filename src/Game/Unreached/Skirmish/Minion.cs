namespace Vellumbra.Unreached.Skirmish;

/// <summary>Makes a skirmish character seek its own enemies, and strike back when it has nothing better to do.</summary>
public sealed class Minion : Component, ISkirmishListener
{
    public void FindTarget()
    {
        if (AI_Controller.Instance?.FindClosestTarget(Object.Position) is { } found)
        {
            Get<CharController>()!.AttackTarget(found.Get<Alive>()!);
        }
    }

    void ISkirmishListener.OnTargetDied(Alive target) => FindTarget();

    void ISkirmishListener.OnHit(Fighter attacker)
    {
        if (!Get<Fighter>()!.IsAttacking && !Get<Alive>()!.IsDead && attacker.Get<Alive>() is { IsDead: false } enemy)
        {
            Get<CharController>()!.AttackTarget(enemy);
        }
    }
}
