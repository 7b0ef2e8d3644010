namespace Vellumbra.Battle.Skills;

/// <summary>How casts leave effects behind. Each is filled before it is switched on, for then it begins its work.</summary>
public abstract partial class SkillViewModel
{
    /// <summary>How far a burst or a zone reaches.</summary>
    protected float Radius => AoeRange > 0 ? AoeRange : 1;

    /// <summary>A new effect at the place, on the layer that meets those it is meant for, turned to the target if there is one. Not yet switched on.</summary>
    protected T Place<T>(Cast cast, Template? template, Vector2 position, AIInterface? facing = null) where T : Component =>
        Prepare<T>(cast, SceneObjectUtils.Spawn(template ?? throw Missing<T>(template), position), facing);

    /// <summary>The same for an effect that moves the caster and hangs on it.</summary>
    protected T Attach<T>(Cast cast, Template? template) where T : Component =>
        Prepare<T>(cast, SceneObjectUtils.AddChild(cast.CasterObject, template ?? throw Missing<T>(template), active: false), null);

    /// <summary>Rolls the critical hit and the amount for the target, in this order, and hands the effect all that every effect needs.</summary>
    protected void Load(SkillEffect effect, Cast cast, AIInterface target)
    {
        effect.SkillViewModel = this;
        effect.Shooter = cast.CasterObject;
        effect.ElementType = ElementType;
        effect.IsMainAttack = IsMainAttack;
        effect.IsCrit = RollCrit(cast, target);
        (effect.Damage, effect.Healing) = RollAmounts(cast, target);
        if (effect is TargetedFlight flight)
        {
            flight.TargetObject = target.Object;
            flight.FiringUnit = cast.Caster;
            flight.Owner = cast.Side;
            flight.DamagePercentage = DamagePercentagePerLevel;
        }
    }

    /// <summary>A flash somewhere on the target's body.</summary>
    protected static void ShowHitEffect(Template? template, AIInterface target)
    {
        if (template != null)
        {
            var offset = new Vector2(Chance.Show.Range(-0.5f, 0.5f), Chance.Show.Range(0.5f, 2f));
            SceneObjectUtils.Spawn(template, target.Object.Position + offset).Active = true;
        }
    }

    /// <summary>Tells the player why nothing happens; always false.</summary>
    protected static bool ShowImmune(AIInterface target)
    {
        target.UnitOverlayScript?.ShowFloatingText("Immune", Colour.White);
        return false;
    }

    private T Prepare<T>(Cast cast, SceneObject effect, AIInterface? facing) where T : Component
    {
        if (effect.Get<T>() is not { } found)
        {
            effect.Engine.Pools.Return(effect);
            throw Missing<T>(effect.Template);
        }

        effect.Layer = TeamLayers.GetProjectileLayer(cast.Side, SkillType);
        if (facing != null)
        {
            SceneObjectUtils.FaceTowards(effect, facing.Object);
        }

        return found;
    }

    private InvalidOperationException Missing<T>(Template? template) =>
        new($"The skill '{Name}' needs an effect template with a {typeof(T).Name}, not '{template?.Name}'.");
}
