/*
 * Attaches a Silence to a target, or refreshes the one that a skill of the same name left there.
 * Bosses are turned away before anything is attached.
 */
namespace Vellumbra.Battle.Skills.Status;

/// <summary>Keeps the targets from casting for a time, bosses excepted.</summary>
public sealed class SilenceSkillViewModel(SilenceActiveSkillModel model, Picture? icon, Template? effectTemplate) : SkillViewModel(model, icon)
{
    public SilenceActiveSkillModel SilenceModel => (SilenceActiveSkillModel)Model;

    /// <summary>Not shown: all silences have the same sign.</summary>
    public Template? EffectTemplate { get; } = effectTemplate;

    protected override bool AppliesOnHitSkills => true;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        if (target.IsBoss)
        {
            return ShowImmune(target);
        }

        // Matching by name lets casters with the same skill share one silence, while differently
        // named skills each add their own.
        if (target.Object.GetAll<Silence>().Find(silence => silence.SkillModel!.Name == Name) is { } running)
        {
            running.Refresh(SilenceModel);
        }
        else
        {
            target.Object.Add<Silence>().Set(SilenceModel, target);
        }

        return true;
    }
}
