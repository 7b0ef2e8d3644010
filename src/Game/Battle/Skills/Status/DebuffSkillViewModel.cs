/*
 * Consumes stacks of a target's status effects, spread over as many effects as it takes to use up
 * a fixed allowance. Apply handles one target: it asks GetRelevantStatusEffects for the matching
 * effects and works through them until the allowance is spent. IsRelevant makes the choice from
 * the kind and the sign set in the definition.
 */
namespace Vellumbra.Battle.Skills.Status;

/// <summary>Takes stacks of one kind of effect off each target: a cleanse for friends, a dispel for enemies.</summary>
public sealed class DebuffSkillViewModel(DebuffActiveSkillModel model, Picture? icon, Template? hitEffectTemplate) : SkillViewModel(model, icon)
{
    public DebuffActiveSkillModel DebuffModel => (DebuffActiveSkillModel)Model;

    public Template? HitEffectTemplate { get; } = hitEffectTemplate;

    protected override bool AppliesOnHitSkills => true;

    public override bool CanActivate(ICombatant caster, UnitSide side, SceneObject origin, out IEnumerable<SceneObject> targets) =>
        CanHurtOrHeal(side, origin, out targets);

    /// <summary>What this skill takes off the unit, the oldest first.</summary>
    public IEnumerable<IStatusEffect> GetRelevantStatusEffects(AIInterface unit) => unit.StatusEffects.Where(IsRelevant);

    protected override bool Apply(Cast cast, AIInterface target)
    {
        ShowHitEffect(HitEffectTemplate, target);
        // The hit effect has already been shown by now, so it appears even on a target that
        // carries nothing.
        if (target.StatusEffects.Count == 0)
        {
            return false;
        }

        var left = DebuffModel.StacksToConsume;
        // The matches are copied to a list first, so the loop still holds if consuming stacks
        // changes the target's own collection.
        foreach (var effect in GetRelevantStatusEffects(target).ToList())
        {
            if (left < 1)
            {
                break;
            }

            // With 5 stacks to consume and effects of 3 and 4, the first loses 3, the second 2,
            // and a third is left alone.
            var taken = Math.Min(effect.StackCount, left);
            effect.ConsumeStacks(taken);
            left -= taken;
        }

        return true;
    }

    private bool IsRelevant(IStatusEffect effect)
    {
        // The sign matters only for timed buffs and damage over time; silences, shields and stuns
        // match whatever the status type says.
        var takesBad = DebuffModel.StatusType == StatusType.Negative;
        return (DebuffModel.DebuffActiveSkillType, effect) switch
        {
            (DebuffActiveSkillType.TimedBuff, TimedBuff buff) => takesBad ? buff.BuffPercentage < 0 : buff.BuffPercentage > 0,
            (DebuffActiveSkillType.Dot, DamageOverTime dot) => takesBad ? dot.DamagePerTick > 0 : dot.HealingPerTick > 0,
            (DebuffActiveSkillType.Silence, Silence) => true,
            (DebuffActiveSkillType.Shield, Shield) => true,
            (DebuffActiveSkillType.Stun, StatusEffectStun) => true,
            _ => false,
        };
    }
}
