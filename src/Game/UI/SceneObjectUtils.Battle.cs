namespace Vellumbra.UI;

/// <summary>Battle rules that many skill effects share.</summary>
public static partial class SceneObjectUtils
{
    private const float TombstoneSeconds = 10;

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

        if (PrefabFactory.Instance.GetGamePrefab("Stunned") is { } template)
        {
            var mark = Spawn(template, target.Position + new Vector2(0, 3 * target.LocalScale.Y));
            mark.SetParent(target, keepPlace: true);
            mark.LocalScale = Vector2.One;
            mark.Layer = TeamLayers.GetProjectileLayer(controller.UnitOwner, ActiveSkillType.NoTarget);
            mark.Get<StatusEffectStun>()!.Apply(controller, duration, ai);
            mark.Active = true;
        }
    }

    /// <summary>Takes the battle's objects away.</summary>
    /// <param name="full">Also the heroes, the player's own creeps and the zones that follow their target.</param>
    public static void CleanUpBattlefield(bool full)
    {
        Clear("Boss");
        Clear("Creep", one => full || one.Layer != TeamLayers.GetUnitLayer(UnitSide.Player));
        Clear("Clone");
        Clear("MainBase");
        if (full)
        {
            Engine.Current.One<HeroManager>()?.HeroMap.Clear();
            Clear("Hero");
        }

        Clear("Projectile", one => full || one.Get<ZoneAoe>() is not { Owner: UnitSide.Player, ShouldTrackTarget: true });
        foreach (var pickup in Engine.Current.Scene.WithTag("PickUpItem"))
        {
            var chance = GameStats.GetVipPerkValue(VipPerk.AutoChestPickupChance, GameDefinitions.GetVipLevel());
            if (chance > Chance.Game.DoubleValue && pickup.Get<TouchToCollectScript>() is { } chest)
            {
                chest.DoCollect(true);
            }
            else
            {
                Engine.Current.Pools.Return(pickup);
            }
        }

        Clear("FloatingText");
        Clear("FloatingCoin");
        Clear("Tombstone");
    }

    /// <summary>Leaves a tombstone where a unit fell. It goes by itself.</summary>
    public static SceneObject SpawnTombstone(Vector2 position)
    {
        var stone = Spawn(PrefabFactory.Instance.GetRandomTombstonePrefab(), position);
        var pictures = stone.GetAllBelow<Drawing.SpriteView>(true);
        stone.Active = true;
        Tween.MoveInScene(stone, stone.Position + new Vector2(0, 0.5f), 0.25f).Eased(Ease.InBounce);
        Tween.Value(stone, 1, 0, 1, SetAlpha).Delay(0.25f + TombstoneSeconds).Then(() => stone.Engine.Pools.Return(stone));
        return stone;

        void SetAlpha(float alpha) => pictures.ForEach(picture => picture.Colour = picture.Colour.WithAlpha(alpha));
    }

    /// <summary>The level managers tell it of every unit that has just entered a battle. Nothing needs to follow from that.</summary>
    public static void OnUnitSpawned(SceneObject unit)
    {
    }

    private static void Clear(string tag, Predicate<SceneObject>? which = null)
    {
        foreach (var one in Engine.Current.Scene.WithTag(tag).Where(one => which?.Invoke(one) != false))
        {
            one.Engine.Pools.Return(one);
        }
    }
}
