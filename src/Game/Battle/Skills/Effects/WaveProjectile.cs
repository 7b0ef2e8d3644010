namespace Vellumbra.Battle.Skills.Effects;

/// <summary>
/// Travels straight for a time and touches every unit in its way once: hurts the others' units or heals the shooter's own.
/// </summary>
public sealed class WaveProjectile : SkillEffect, IContactStep, IContactListener
{
    private readonly List<ObjectRef> hitObjects = [];
    private float timeRemaining;

    /// <summary>Left where the wave stops.</summary>
    public Template? EndPrefab { get; set; }

    /// <summary>The way in one contact step: 0.2 is about 10 units in a second.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Seconds.</summary>
    public float Duration { get; set; } = 1;

    public Vector2 Direction { get; set; }

    public float PushbackForce { get; set; }

    public void SpawnEndPrefab() => Show(EndPrefab, Object.Position, Object.LocalScale);

    void IContactStep.ContactStep()
    {
        if (IsFinished)
        {
            return;
        }

        timeRemaining -= Contacts.StepSeconds;
        if (timeRemaining <= 0)
        {
            SpawnEndPrefab();
            Finish();
        }
        else
        {
            Object.Position += Direction * (Speed * (1 + Contacts.StepSeconds));
        }
    }

    void IContactListener.ContactBegan(Collider other)
    {
        if (IsFinished || hitObjects.Exists(hit => hit.Value == other.Object)
            || other.Get<AIInterface>() is not { } unit || ShooterAi is not { } caster)
        {
            return;
        }

        ApplyOnHitSkills(unit);
        if (Damage > 0 && unit.Side != caster.Side)
        {
            if (unit.Object.Tag == "MainBase" && SkillViewModel.IsMainAttack)
            {
                Hurt(unit, Damage * 0.1);
            }
            else
            {
                Stun(unit);
                Hurt(unit, Damage);
            }
        }
        else if (Healing > 0 && unit.Side == caster.Side)
        {
            Heal(unit);
        }

        hitObjects.Add(other.Object);
        SceneObjectUtils.ApplyKnockback(unit, Object.Position, other.Object, PushbackForce);
    }

    protected override void Enabled()
    {
        base.Enabled();
        timeRemaining = Duration;
        hitObjects.Clear();
    }
}
