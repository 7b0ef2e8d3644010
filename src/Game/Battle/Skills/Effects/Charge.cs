namespace Vellumbra.Battle.Skills.Effects;

/// <summary>
/// Carries the unit that it hangs on to a target and strikes it once, when its collider touches it. The way ends up to 2
/// units beside the target, so the collider has to be as wide.
/// </summary>
public sealed class Charge : TargetedFlight, IContactListener
{
    protected override SceneObject? Traveller => Shooter;

    public override void HitTarget(AIInterface target)
    {
        SkillViewModel.TryChainedSkill(FiringUnit, Owner, Shooter!);
        base.HitTarget(target);
    }

    void IContactListener.ContactBegan(Collider other)
    {
        if (!IsFinished && Shooter != null && other.Object == TargetObject && other.Get<AIInterface>() is { } unit)
        {
            // Finished first: what the strike sets off may touch the target again.
            IsFinished = true;
            HitTarget(unit);
            Finish();
        }
    }
}
