/*
 * Attaches a TriggeredSkillBuff to a target, or refreshes the one already there, so repeated casts
 * don't pile up copies of the lent skill.
 */
namespace Vellumbra.Battle.Skills.Status;

/// <summary>Lends each target a triggered skill for a time.</summary>
public sealed class TriggeredSkillBuffSkillViewModel(TriggeredSkillBuffActiveSkillModel model, Picture? icon) : SkillViewModel(model, icon)
{
    public TriggeredSkillBuffActiveSkillModel TriggeredSkillBuffModel => (TriggeredSkillBuffActiveSkillModel)Model;

    protected override bool AppliesOnHitSkills => true;

    /// <summary>
    /// The name alone decides, so the same skill from two casters counts as one buff.
    /// </summary>
    public bool IsSameBuff(TriggeredSkillBuff buff) => buff.SkillModel!.Name == Name;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        if (target.Object.GetAll<TriggeredSkillBuff>().Find(IsSameBuff) is { } buff)
        {
            buff.Refresh(TriggeredSkillBuffModel);
        }
        else
        {
            target.Object.Add<TriggeredSkillBuff>().Set(TriggeredSkillBuffModel, target);
        }

        return true;
    }
}
