namespace Vellumbra.Unreached.Skirmish;

/// <summary>Strikes a target again and again, as long as it stands within reach.</summary>
public sealed class Fighter : Component
{
    private const float WindUpSeconds = 0.4f;

    public int Damage { get; set; } = 10;

    /// <summary>Seconds of rest after each hit.</summary>
    public float AttackRate { get; set; } = 1;

    public bool IsAttacking { get; private set; }

    public void StartAttacking(Alive target)
    {
        IsAttacking = true;
        StartRoutine(nameof(AttackLoop), AttackLoop(target));
    }

    /// <summary>A swing that has not landed yet never will.</summary>
    public void StopAttacking()
    {
        IsAttacking = false;
        StopRoutine(nameof(AttackLoop));
    }

    private IEnumerator<Wait> AttackLoop(Alive target)
    {
        while (IsAttacking && target.Exists && !target.IsDead && Object.CanHit(target.Object.Position))
        {
            Object.Tell(one => one.OnAttack(target));
            yield return Wait.Seconds(WindUpSeconds);
            target.TakeHit(this);
            yield return Wait.Seconds(AttackRate);
        }

        // First at rest, so that whoever hears of it can give the next order.
        var wasAttacking = IsAttacking;
        IsAttacking = false;
        if (target.IsDead || !target.Exists)
        {
            Object.Tell(one => one.OnTargetDied(target));
        }
        else if (wasAttacking)
        {
            Object.Tell(one => one.OnTargetOutOfReach(target));
        }
    }
}
