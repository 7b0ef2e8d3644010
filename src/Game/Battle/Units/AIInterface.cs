namespace Vellumbra.Battle.Units;

/// <summary>The fighting side of a scene object: its combatant, health, overlay and the effects it carries.</summary>
[Runs(FrameOrder.Controllers)]
public partial class AIInterface : Component
{
    public ICombatant? Combatant { get; private set; }

    public UnitSide Side { get; private set; }

    public bool IsBoss { get; private set; }

    public double CurrentHealth { get; private set; }

    public double MaxHealth { get; private set; }

    public bool IsDead() => CurrentHealth <= 0;
}
