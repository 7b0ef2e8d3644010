/*
 * Keeps one TimedBuff for each skill name and buff type on a target: a repeated cast refreshes it,
 * anything else adds another beside it.
 */
namespace Vellumbra.Battle.Skills.Status;

/// <summary>Raises or lowers one quantity of each target for a time. Bosses can't be weakened.</summary>
public sealed class TimedBuffSkillViewModel(TimedBuffActiveSkillModel model, Picture? icon) : SkillViewModel(model, icon)
{
    public TimedBuffActiveSkillModel TimedBuffModel => (TimedBuffActiveSkillModel)Model;

    protected override bool AppliesOnHitSkills => true;

    public bool IsSameBuff(TimedBuff buff) => buff.SkillModel!.Name == Name && buff.BuffType == TimedBuffModel.BuffType;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        // Only a negative percentage is refused: a boss shrugs off -20 but takes +20 like anyone
        // else.
        if (TimedBuffModel.BuffPercentage < 0 && target.IsBoss)
        {
            return ShowImmune(target);
        }

        if (target.Object.GetAll<TimedBuff>().Find(IsSameBuff) is { } buff)
        {
            buff.Refresh(TimedBuffModel);
        }
        else
        {
            target.Object.Add<TimedBuff>().Set(TimedBuffModel, target);
        }

        return true;
    }
}
