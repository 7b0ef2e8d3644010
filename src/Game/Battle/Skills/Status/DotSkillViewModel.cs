/*
 * Puts a lasting DamageOverTime on a target, or refreshes the one this skill's definition already
 * has running there. Apply turns buildings away, shows the hit effect, then either refreshes or
 * builds the effect, with RollTick supplying the amount in both cases. The definition decides
 * between damage and healing, while the settable properties here decide how much and for how long.
 */
namespace Vellumbra.Battle.Skills.Status;

/// <summary>Hurts or heals each target again and again for a time. Buildings don't mind.</summary>
public sealed class DotSkillViewModel : SkillViewModel
{
    public DotSkillViewModel(DotActiveSkillModel model, Picture? icon, Template? hitEffectTemplate)
        : base(model, icon)
    {
        HitEffectTemplate = hitEffectTemplate;
        // These three are copied so that they can be raised on this skill alone, while the
        // definition keeps its own values.
        TotalTime = model.TotalTime;
        DamagePercentagePerTick = model.DamagePercentagePerTick;
        HealingPercentagePerTick = model.HealingPercentagePerTick;
    }

    public DotActiveSkillModel DotModel => (DotActiveSkillModel)Model;

    public Template? HitEffectTemplate { get; }

    /// <summary>Begins as the definition's, like the two below; a hero's orbs raise them.</summary>
    public float TotalTime { get; set; }

    public double DamagePercentagePerTick { get; set; }

    public double HealingPercentagePerTick { get; set; }

    protected override bool AppliesOnHitSkills => true;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        if (target.IsBuilding)
        {
            return false;
        }

        ShowHitEffect(cast, target);
        // The lookup goes by definition, so effects from other skills don't count and run beside
        // this one.
        if (target.GetStatusEffect(Model) is DamageOverTime running)
        {
            if (RollTick(cast, target) is { } more)
            {
                running.Refresh(more);
            }

            return true;
        }

        var effect = new SceneObject(DamageOverTime.ObjectName, target.Object).Add<DamageOverTime>();
        // The length comes from the raised property, but the time between ticks straight from the
        // definition.
        effect.Set(target, cast.CasterObject, DotModel.TickTimeSeconds, TotalTime, ElementType, Model);
        if (DotModel.OnTickEffect is { } onTick)
        {
            effect.SetOnTickSkill(UnitFactory.Build(onTick), cast.Caster, cast.Side);
        }

        if (DotModel.OnEndEffect is { } onEnd)
        {
            effect.SetOnEndSkill(UnitFactory.Build(onEnd), cast.Caster, cast.Side);
        }

        if (RollTick(cast, target) is { } amount)
        {
            // This must test the same definition value as RollTick, or an amount rolled as healing
            // could be dealt as damage. With 0 damage and 5 healing defined and healing raised to
            // 8, the roll uses 8 and lands in SetHealingPerTick. If both are defined, damage wins.
            if (DotModel.DamagePercentagePerTick > 0)
            {
                effect.SetDamagePerTick(amount);
            }
            else
            {
                effect.SetHealingPerTick(amount);
            }
        }

        return true;
    }

    /// <summary>What one stack does at each tick; none for an effect that only casts skills.</summary>
    private double? RollTick(Cast cast, AIInterface target) =>
        DotModel.DamagePercentagePerTick > 0 ? RollAmount(cast, target, DamagePercentagePerTick)
        : DotModel.HealingPercentagePerTick > 0 ? RollAmount(cast, target, HealingPercentagePerTick)
        : null;

    private void ShowHitEffect(Cast cast, AIInterface target)
    {
        if (HitEffectTemplate != null)
        {
            var shown = SceneObjectUtils.Spawn(HitEffectTemplate, target.Object.Position);
            shown.Layer = TeamLayers.GetProjectileLayer(cast.Side, SkillType);
            shown.SetParent(target.Object, keepPlace: true);
            shown.Active = true;
            // Set after the parent, so the scale counts relative to the target.
            shown.LocalScale = Vector2.One;
        }
    }
}
