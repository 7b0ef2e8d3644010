namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Keeps its unit from casting anything but its main attack.</summary>
public sealed class Silence : TimedStatusEffect
{
    /// <summary>The controller that is silenced; none when there was nobody to silence.</summary>
    public BaseUnitController? Controller { get; private set; }

    public void Set(SilenceActiveSkillModel model, AIInterface owner)
    {
        Begin(owner, model);
        Controller = null;
        TimeRemaining = model.Duration;
        if (owner.IsDead())
        {
            return;
        }

        Controller = owner.Get<BaseUnitController>();
        if (Controller == null)
        {
            Remove();
            return;
        }

        Controller.AddSilence();
        Register();
        ShowSign("Silenced");
    }

    public void Refresh(SilenceActiveSkillModel model) => TimeRemaining = model.Duration;

    public override bool ConsumeStacks(int count)
    {
        if (count > StackCount)
        {
            return false;
        }

        if (count > 0)
        {
            Remove();
        }

        return true;
    }

    protected override void Release() => Controller?.RemoveSilence();
}
