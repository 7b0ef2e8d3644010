using Vellumbra.Sound;

namespace Vellumbra.UI;

/// <summary>What screens, levels, units and effects all do with scene objects.</summary>
public static partial class SceneObjectUtils
{
    /// <summary>An object of the template at the place. From its pool it comes switched off: fill it, then activate it.</summary>
    public static SceneObject Spawn(Template template, Vector2 position, bool pooled)
    {
        var made = pooled ? Engine.Current.Pools.Take(template) : template.Build();
        made.Position = position;
        return made;
    }

    /// <summary>The same, turned to the target.</summary>
    public static SceneObject SpawnFacing(Template template, Vector2 position, SceneObject target)
    {
        var made = Spawn(template, position, true);
        FaceTowards(made, target);
        return made;
    }

    /// <summary>Turns the object's right side to the target.</summary>
    public static void FaceTowards(SceneObject one, SceneObject target)
    {
        var way = target.Position - one.Position;
        one.Rotation = MathF.Atan2(way.Y, way.X) * 57.29578f;
    }

    /// <summary>An object of the template below the parent, on its layer.</summary>
    public static SceneObject AddChild(SceneObject parent, Template template, bool active) => AddChild(parent, template, -1, active);

    /// <param name="parent">Gets the new object as its last child.</param>
    /// <param name="template">What to make.</param>
    /// <param name="layer">-1 for the parent's; one that does not exist leaves the template's.</param>
    /// <param name="active">Switch it on at once.</param>
    public static SceneObject AddChild(SceneObject parent, Template template, int layer, bool active) =>
        AttachChild(parent, Engine.Current.Pools.Take(template), layer, active);

    /// <summary>Hangs the object on the parent, with its place, turn and scale put back.</summary>
    public static SceneObject AttachChild(SceneObject? parent, SceneObject child, int layer, bool active)
    {
        if (parent != null)
        {
            child.SetParent(parent);
            child.Layer = layer switch
            {
                -1 => parent.Layer,
                >= 0 and < 32 => layer,
                _ => child.Layer,
            };
        }

        child.Active = active;
        return child;
    }

    /// <summary>What the buffs of the kind on the unit add up to: 0.2 is a fifth more.</summary>
    public static float GetBonusEffect(SceneObject? unit, BuffType kind) =>
        unit is { IsActive: true } ? unit.Get<AIInterface>()?.GetBonus(kind) ?? 0 : 0;

    public static void ApplyKnockback(AIInterface targetAi, SceneObject source, SceneObject target, float force) =>
        ApplyKnockback(targetAi, source.Position, target, force);

    /// <summary>Pushes the unit away from the place, the harder the farther it stands. Heroes and bosses stand firm.</summary>
    public static void ApplyKnockback(AIInterface targetAi, Vector2 source, SceneObject target, float force)
    {
        if (force != 0 && (!targetAi.IsHero || targetAi.IsClone()) && target.Tag != "Boss")
        {
            target.Get<Body>()?.Push((target.Position - source) * force);
        }
    }

    /// <summary>
    /// May stun the unit. Stuns don't add up: a new one replaces what is left of the old one. Bosses recover in a quarter of the time.
    /// </summary>
    public static void TryStun(SceneObject target, float stunChance, float duration)
    {
        if (stunChance <= 0)
        {
            return;
        }

        var ai = target.Get<AIInterface>();
        var chance = ai?.Combatant is { } combatant ? stunChance - combatant.StunResist : 0;
        if (chance < Chance.Game.Value || ai == null || ai.IsDead() || target.Get<BaseUnitController>() is not { } controller)
        {
            return;
        }

        if (ai.IsBoss)
        {
            duration *= 0.25f;
        }

        if (target.GetBelow<StatusEffectStun>() is { } running)
        {
            running.ResetDuration(duration);
            return;
        }

        if (PrefabFactory.GetInstance().GetGamePrefab("Stunned") is { } template)
        {
            var mark = Spawn(template, target.Position + new Vector2(0, 3 * target.LocalScale.Y), true);
            mark.SetParent(target, true);
            mark.LocalScale = Vector2.One;
            mark.Layer = TeamLayers.GetProjectileLayer(controller.UnitOwner, ActiveSkillType.NoTarget);
            mark.Get<StatusEffectStun>()!.Apply(controller, duration, ai);
            mark.Active = true;
        }
    }

    /// <summary>Plays the clip once at the object, unless the player has switched sounds off.</summary>
    public static void PlaySound(SceneObject place, string? clip, float volume)
    {
        if (clip != null && GameSettings.Instance.SoundEffectsEnabled)
        {
            place.Get<SoundSource>()?.Play(clip, volume);
        }
    }

    /// <summary>Told of every unit that has just come onto the battlefield.</summary>
    public static void OnUnitSpawned(SceneObject unit)
    {
    }
}
