namespace Vellumbra.Battle.Units;

public sealed partial class AIInterface
{
    private readonly float[] bonuses = new float[Enum.GetValues<BuffType>().Length];

    /// <summary>In the order in which they came.</summary>
    public List<IStatusEffect> StatusEffects { get; } = [];

    /// <summary>An effect calls this when it begins to act on the unit. Buildings carry none.</summary>
    public void AddStatusEffect(IStatusEffect effect, ActiveSkillModelBase? model)
    {
        if (!IsBuilding)
        {
            StatusEffects.Add(effect);
            SumBonuses(effect);
            UnitOverlayScript?.AddStatusIcon(effect, model);
        }
    }

    /// <summary>An effect calls this when its stacks or its strength have changed.</summary>
    public void RefreshStatusEffect(IStatusEffect effect, ActiveSkillModelBase? model)
    {
        SumBonuses(effect);
        overlay.Value?.UpdateStatusIcon(effect, model);
    }

    /// <summary>An effect calls this from its own end.</summary>
    public void RemoveStatusEffect(IStatusEffect effect, ActiveSkillModelBase? model)
    {
        StatusEffects.Remove(effect);
        SumBonuses(effect);
        overlay.Value?.RemoveStatusIcon(effect);
    }

    /// <summary>Ends all effects on the unit, also one that never reported itself: the next unit in this body must have none.</summary>
    public void EndAllStatusEffects()
    {
        foreach (var effect in StatusEffects.ToArray())
        {
            effect.Remove();
        }

        foreach (var effect in Object.GetAllBelow<IStatusEffect>(true))
        {
            effect.Remove();
        }

        StatusEffects.Clear();
        Array.Clear(bonuses);
    }

    /// <summary>The first effect of the same skill, by name and kind.</summary>
    public IStatusEffect? GetStatusEffect(ActiveSkillModelBase model) =>
        StatusEffects.Find(effect => effect.SkillModel is { } other && other.Name == model.Name && other.GetType() == model.GetType());

    public int GetStatusEffectStackCount(string skillName) => IsDead() ? 0 : Find(skillName)?.StackCount ?? 0;

    public bool HasStatusEffect(string skillName, int count) => Find(skillName) is { } effect && effect.StackCount >= count;

    /// <summary>Takes so many stacks away, or none when there are fewer.</summary>
    public bool ConsumeStatusEffect(string skillName, int count) =>
        Find(skillName) is { } effect && effect.StackCount >= count && effect.ConsumeStacks(count);

    /// <summary>What all buffs of the kind on this unit add up to: 0.2 is a fifth more.</summary>
    public float GetBonus(BuffType type) => bonuses[(int)type];

    public bool IsStunned() => StatusEffects.Exists(static effect => effect is StatusEffectStun);

    public bool IsTargettable()
    {
        for (var i = 0; i < StatusEffects.Count; i++)
        {
            if (StatusEffects[i] is Shield { ShieldType: ShieldType.Untargetable })
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Does the unit suffer damage over time?</summary>
    public bool HasDot() => StatusEffects.Exists(static effect => effect is DamageOverTime);

    private IStatusEffect? Find(string skillName)
    {
        for (var i = 0; i < StatusEffects.Count; i++)
        {
            if (StatusEffects[i].SkillModel?.Name == skillName)
            {
                return StatusEffects[i];
            }
        }

        return null;
    }

    private void SumBonuses(IStatusEffect changed)
    {
        if (changed is not IBonusEffect { BuffType: var type })
        {
            return;
        }

        var sum = 0f;
        foreach (var effect in StatusEffects)
        {
            if (effect is IBonusEffect buff && buff.BuffType == type)
            {
                sum += buff.BuffPercentage;
            }
        }

        bonuses[(int)type] = sum;
        if (type == BuffType.HealthBoost && BaseMaxHealth > 0)
        {
            RescaleHealth();
        }
    }
}
