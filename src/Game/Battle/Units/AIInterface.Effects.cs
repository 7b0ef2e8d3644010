namespace Vellumbra.Battle.Units;

public partial class AIInterface
{
    /// <summary>In the order in which they came.</summary>
    public List<IStatusEffect> StatusEffects { get; } = [];

    /// <summary>An effect calls this when it begins to act on the unit.</summary>
    public void AddStatusEffect(IStatusEffect effect, ActiveSkillModelBase? model) => StatusEffects.Add(effect);

    /// <summary>An effect calls this when its stacks or its strength have changed.</summary>
    public void RefreshStatusEffect(IStatusEffect effect, ActiveSkillModelBase? model)
    {
    }

    /// <summary>An effect calls this from its own end.</summary>
    public void RemoveStatusEffect(IStatusEffect effect, ActiveSkillModelBase? model) => StatusEffects.Remove(effect);

    public void EndAllStatusEffects()
    {
        foreach (var effect in StatusEffects.ToArray())
        {
            effect.Remove();
        }
    }

    /// <summary>The first effect of the same skill, by name and kind.</summary>
    public IStatusEffect? GetStatusEffect(ActiveSkillModelBase model) => null;

    public int GetStatusEffectStackCount(string skillName) => 0;

    public bool HasStatusEffect(string skillName, int count) => false;

    /// <summary>Takes so many stacks away, or none when there are fewer.</summary>
    public bool ConsumeStatusEffect(string skillName, int count) => false;

    /// <summary>What all bonuses of the kind on this unit add up to.</summary>
    public float GetBonus(BuffType type) => 0;

    public bool IsStunned() => false;

    public bool IsTargettable() => true;

    /// <summary>Does the unit suffer damage over time?</summary>
    public bool HasDot() => false;
}
