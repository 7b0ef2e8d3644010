namespace Vellumbra.Battle.Units;

/// <summary>The fighting side of a scene object: its combatant, health, overlay and the effects it carries.</summary>
public partial class AIInterface : Component
{
    /// <summary>What the unit looks like; mirrored when it turns.</summary>
    public SceneObject Body { get; set; }

    public Template? UnitOverlayPrefab { get; set; }

    public UnitOverlayScript? UnitOverlayScript { get; private set; }

    /// <summary>None for a main base.</summary>
    public ICombatant? Combatant { get; private set; }

    public UnitSide Side { get; private set; }

    public bool IsBoss { get; private set; }

    /// <summary>False for clones: they are not cloned again.</summary>
    public bool CanBeCloned { get; set; }

    public double ArmorWithBuffs { get; set; }

    public double Damage { get; set; }

    public double Speed { get; set; }

    /// <summary>How much each aggressor has threatened this unit.</summary>
    public Dictionary<SceneObject, double> ThreatTable { get; } = [];

    public bool IsBuilding => Object.Layer is Layers.PlayerBuilding or Layers.EnemyBuilding;

    public bool IsHero { get; private set; }

    /// <summary>Does the unit carry a clone's mark?</summary>
    public bool IsClone() => false;

    public void SetUnit(UnitViewModel unit, UnitSide side, bool isBoss) => (Combatant, Side, IsBoss) = (unit, side, isBoss);

    public void SetHero(JobBasedHeroViewModel hero, UnitSide side, bool resetThreat) => (Side, IsHero) = (side, true);

    public void SetHeroClone(JobBasedHeroViewModel hero, UnitSide side, bool resetThreat) => (Side, IsHero) = (side, true);

    /// <summary>Ends all that is passing about the unit: stun, clone's mark, effects and missiles that hang on it.</summary>
    public void CleanUp() => EndAllStatusEffects();

    public void SetOverlayVisible(bool visible)
    {
    }

    public void SetFacing(bool faceLeft)
    {
    }
}
