namespace Vellumbra.Battle.Skills;

/// <summary>A cast under way: who casts, from where.</summary>
/// <param name="Caster">The combatant that casts.</param>
/// <param name="Side">For whom it fights.</param>
/// <param name="CasterAi">The casting unit.</param>
/// <param name="Origin">Whose place counts: the caster's own object, or the unit at which another skill set this one off.</param>
public readonly record struct Cast(ICombatant Caster, UnitSide Side, AIInterface CasterAi, SceneObject Origin)
{
    public SceneObject CasterObject => CasterAi.Object;
}

/// <summary>When a skill whose definition asks for it shakes the screen.</summary>
public enum ScreenShakeTime
{
    Never,
    BeforeTargets,
    AfterTargets,
}

public abstract partial class SkillViewModel
{
    private bool isCasting;

    protected virtual ScreenShakeTime ShakeTime => ScreenShakeTime.Never;

    /// <summary>The cast itself sets off the on-hit skills; otherwise the effects that it leaves behind do when they strike.</summary>
    protected virtual bool AppliesOnHitSkills => false;

    /// <summary>Casts the skill; false when it was refused, which costs nothing but the buff stacks.</summary>
    /// <param name="caster">The combatant that casts.</param>
    /// <param name="side">For whom it fights.</param>
    /// <param name="casterObject">The casting unit's object.</param>
    /// <param name="origin">Whose place counts; most often the caster's own object.</param>
    /// <param name="targets">Whom to strike; without a list the skill looks around the origin.</param>
    /// <param name="ignoreCooldown">Cast also while cooling down.</param>
    public bool Activate(ICombatant caster, UnitSide side, SceneObject casterObject, SceneObject origin, IEnumerable<SceneObject>? targets, bool ignoreCooldown)
    {
        // Two units with sure counter skills would otherwise answer each other inside one blow without end.
        if (isCasting || (!ignoreCooldown && CooldownRemaining > 0))
        {
            return false;
        }

        if (casterObject.Get<AIInterface>() is not { } casterAi || !ConsumeRequiredBuff(casterAi))
        {
            return false;
        }

        if (targets == null || Model.IgnoreTargetOverrides)
        {
            targets = SkillTargetSelector.GetTargets(casterObject, origin.Position, side, this);
        }

        var chosen = targets.Select(target => new ObjectRef(target)).ToList();
        if (chosen.Count == 0)
        {
            return false;
        }

        isCasting = true;
        var cools = true;
        try
        {
            cools = Run(new Cast(caster, side, casterAi, origin), chosen);
        }
        catch (Exception e)
        {
            casterObject.Engine.Report(e);
        }

        isCasting = false;
        if (cools)
        {
            StartCooldown(casterObject);
        }

        return true;
    }

    /// <summary>The readiness of skills that heal without damage: somebody has to have lost health. The buff that a cast may cost is not asked for.</summary>
    protected bool CanHurtOrHeal(UnitSide side, SceneObject origin, out IEnumerable<SceneObject> targets)
    {
        targets = CooldownRemaining > 0 ? [] : SkillTargetSelector.GetTargets(origin, origin.Position, side, this, toHeal: DamagePercentagePerLevel <= 0);
        return targets.Any();
    }

    /// <summary>All that a cast does once it is certain to take place; false when it costs no cooldown.</summary>
    protected virtual bool Run(Cast cast, List<ObjectRef> targets)
    {
        PlayActivateSound(cast.CasterObject);
        ShakeScreen(ScreenShakeTime.BeforeTargets);
        foreach (var target in Living(targets))
        {
            if (Apply(cast, target) && AppliesOnHitSkills)
            {
                ApplyOnHitSkills(cast.Caster, cast.Side, cast.CasterObject, target.Object, [target.Object]);
            }
        }

        ShakeScreen(ScreenShakeTime.AfterTargets);
        TryChainedSkill(cast.Caster, cast.Side, cast.Origin);
        return true;
    }

    /// <summary>What the skill does to one target; false when the target is immune and nothing else may follow.</summary>
    protected virtual bool Apply(Cast cast, AIInterface target) => true;

    /// <summary>The units among the targets that are still the ones chosen: an earlier target's end can take others along.</summary>
    protected static IEnumerable<AIInterface> Living(List<ObjectRef> targets)
    {
        foreach (var target in targets)
        {
            if (target.Value?.Get<AIInterface>() is { } unit)
            {
                yield return unit;
            }
        }
    }

    /// <summary>One roll for the target, as damage or else as healing. Neither carries the critical bonus yet.</summary>
    protected (double Damage, double Healing) RollAmounts(Cast cast, AIInterface target)
    {
        if (DamagePercentagePerLevel > 0)
        {
            return (RollAmount(cast, target, DamagePercentagePerLevel), 0);
        }

        return HealingPercentagePerLevel > 0 ? (0, RollAmount(cast, target, HealingPercentagePerLevel)) : (0, 0);
    }

    protected double RollAmount(Cast cast, AIInterface target, double percentage) =>
        Math.Ceiling(SkillMath.RollSkillAmount(this, cast.CasterAi, target) * percentage);

    protected bool RollCrit(Cast cast, AIInterface target) =>
        SkillMath.RollCrit(cast.CasterObject, target, cast.Caster.CritChance, this);

    private void ShakeScreen(ScreenShakeTime now)
    {
        if (Model.CameraShake && ShakeTime == now)
        {
            ScreenShaker.ShakeScreen();
        }
    }
}
