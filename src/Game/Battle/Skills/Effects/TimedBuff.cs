namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Raises or lowers one quantity of its unit. Whoever computes the quantity asks for the sum of the buffs.</summary>
public sealed class TimedBuff : TimedStatusEffect, IBonusEffect
{
    public BuffType BuffType { get; private set; }

    /// <summary>With all stacks: 0.25 is a quarter more; below 0 it weakens.</summary>
    public float BuffPercentage { get; private set; }

    public void Set(TimedBuffActiveSkillModel model, AIInterface owner)
    {
        Begin(owner, model);
        (BuffType, BuffPercentage, TimeRemaining) = (model.BuffType, model.BuffPercentage, model.BuffLength);
        if (!owner.IsDead())
        {
            Register();
            ShowSign(BuffPercentage < 0 ? "BuffDown" : "BuffUp");
        }
    }

    /// <summary>Adds a stack while there is room, and starts the time again.</summary>
    public void Refresh(TimedBuffActiveSkillModel model)
    {
        TimeRemaining = model.BuffLength;
        if (StackCount < Math.Max(GameStats.Configuration.MaxBuffStackCount, model.MaxStackSize))
        {
            StackCount++;
            BuffPercentage += model.NoDimishingReturns ? model.BuffPercentage : model.BuffPercentage / StackCount;
            TellChange();
        }
    }

    /// <summary>Each stack takes an equal share of the strength with it.</summary>
    public override bool ConsumeStacks(int count)
    {
        if (count >= StackCount)
        {
            Remove();
            return true;
        }

        for (; count > 0; count--)
        {
            BuffPercentage -= BuffPercentage / StackCount;
            StackCount--;
        }

        TimeRemaining = ((TimedBuffActiveSkillModel)SkillModel!).BuffLength;
        TellChange();
        return true;
    }
}
