namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Lends its unit a triggered skill.</summary>
public sealed class TriggeredSkillBuff : TimedStatusEffect
{
    public ITriggeredSkillInstance TriggeredSkillInstance { get; private set; }

    /// <summary>Who casts the lent skill; none for a unit that does not act.</summary>
    public BaseUnitController? Controller { get; private set; }

    public void Set(TriggeredSkillBuffActiveSkillModel model, AIInterface owner)
    {
        Begin(owner, model);
        TimeRemaining = model.BuffLength;
        TriggeredSkillInstance = UnitFactory.Build(model.TriggeredSkill);
        Controller = owner.Get<BaseUnitController>();
        Controller?.AddTriggeredSkill(TriggeredSkillInstance);
        if (!owner.IsDead())
        {
            Register();
            ShowSign("BuffUp");
        }
    }

    /// <summary>Adds a stack while there is room, and starts the time again. The lent skill goes on as it is.</summary>
    public void Refresh(TriggeredSkillBuffActiveSkillModel model)
    {
        TimeRemaining = model.BuffLength;
        if (StackCount < GameStats.Configuration.MaxBuffStackCount)
        {
            StackCount++;
            TellChange();
        }
    }

    public override bool ConsumeStacks(int count)
    {
        if (count > StackCount)
        {
            return false;
        }

        StackCount -= Math.Max(count, 0);
        if (StackCount < 1)
        {
            Remove();
        }
        else
        {
            TimeRemaining = ((TriggeredSkillBuffActiveSkillModel)SkillModel!).BuffLength;
            TellChange();
        }

        return true;
    }

    protected override void Release() => Controller?.RemoveTriggeredSkill(TriggeredSkillInstance);
}
