namespace Vellumbra.Battle.Skills.Effects;

/// <summary>
/// What all effects on a unit have in common. Each ends once: by its time, by taking its stacks, or when the unit is put away.
/// </summary>
public abstract class StatusEffect : Component, IStatusEffect
{
    private bool isActing;
    private ObjectRef sign;

    public SceneObject? SourceObject => Source.Value;

    public AIInterface Owner { get; private set; }

    public ActiveSkillModelBase? SkillModel { get; private set; }

    public int StackCount { get; protected set; }

    protected ObjectRef Source { get; private set; }

    public abstract bool ConsumeStacks(int count);

    public void Remove()
    {
        if (isActing)
        {
            isActing = false;
            Release();
            if (sign.Value is { } shown)
            {
                Engine.Pools.Return(shown);
            }

            Owner.RemoveStatusEffect(this, SkillModel);
            Discard();
        }
    }

    protected void Begin(AIInterface owner, ActiveSkillModelBase? model, SceneObject? source = null) =>
        (Owner, SkillModel, Source, StackCount, isActing) = (owner, model, source, 1, true);

    /// <summary>Puts the effect on the unit's list, which shows it and lets others ask for it.</summary>
    protected void Register() => Owner.AddStatusEffect(this, SkillModel);

    /// <summary>Hangs a sign on the unit, for the eye alone. It goes with the effect, unless it has gone by itself.</summary>
    protected void ShowSign(string template)
    {
        if (Engine.IsShown && PrefabFactory.Instance.GetGamePrefab(template) is { } found)
        {
            sign = SceneObjectUtils.AddChild(Owner.Object, found);
        }
    }

    protected void TellChange() => Owner.RefreshStatusEffect(this, SkillModel);

    /// <summary>Gives back what the effect holds.</summary>
    protected virtual void Release()
    {
    }

    protected virtual void Discard() => Object.Remove(this);

    // A unit that is put away without its clean-up must not keep effects on its list that act on others by then.
    protected override void Destroyed() => Remove();
}

/// <summary>An effect that counts its time down.</summary>
[Runs(FrameOrder.Countdowns)]
public abstract class TimedStatusEffect : StatusEffect
{
    /// <summary>Seconds.</summary>
    public float TimeRemaining { get; protected set; }

    protected override void Frame()
    {
        TimeRemaining -= Engine.Delta;
        if (TimeRemaining <= 0)
        {
            Remove();
        }
    }
}
