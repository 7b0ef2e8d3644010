namespace Vellumbra.Unreached.Skirmish;

/// <summary>A skirmish character's hit points, and where its attackers stand.</summary>
public sealed class Alive : Component
{
    private const float SecondsUntilRemoved = 5;

    public int Hp { get; set; } = 100;

    /// <summary>Points that move with the character. Whoever is to be hunted needs at least one.</summary>
    public List<SceneObject> AttackableSpots { get; set; } = [];

    public bool IsDead => Hp < 1;

    public void TakeHit(Fighter attacker)
    {
        if (IsDead)
        {
            return;
        }

        Hp = Math.Max(0, Hp - attacker.Damage);
        if (!IsDead)
        {
            Object.Tell(one => one.OnHit(attacker));
            return;
        }

        Object.Tell(one => one.OnDeath());
        After(SecondsUntilRemoved, Object.Destroy);
    }

    public SceneObject? GetClosestAttackableSpot(Vector2 position) => AttackableSpots.MinBy(spot => Vector2.Distance(spot.Position, position));

    public SceneObject GetRandomAttackableSpot() => Chance.Game.Pick(AttackableSpots);
}
