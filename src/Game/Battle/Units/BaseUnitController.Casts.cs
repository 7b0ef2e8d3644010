namespace Vellumbra.Battle.Units;

public abstract partial class BaseUnitController
{
    private static readonly Colour SkillNameColour = new(0, 1, 1);

    /// <summary>Against a main base, a unit uses only its main attack.</summary>
    private bool IsTargetingMainBase => CurrentTarget?.Tag == "MainBase";

    private bool ProcessTriggeredSkills()
    {
        if (IsSilenced || IsTargetingMainBase)
        {
            return false;
        }

        var triggered = Combatant.TriggeredSkills;
        for (var i = 0; i < triggered.Count; i++)
        {
            var instance = triggered[i];
            if (!instance.CanTrigger(AIInterface) || !instance.Skill.CanActivate(Combatant, UnitOwner, Object, out var targets))
            {
                continue;
            }

            BeginCast(targets);

            // The last resort of a dying unit can't wait for a movement.
            if (instance is HealthTriggeredSkillInstance { HealthPercentageToTrigger: < 0.1 })
            {
                FireTriggeredSkill(instance, targets);
            }
            else
            {
                PlaySkillAnimation(instance.Skill.CharacterAnimationNames, () => FireTriggeredSkill(instance, targets));
            }

            return true;
        }

        return false;
    }

    private void FireTriggeredSkill(ITriggeredSkillInstance instance, IEnumerable<SceneObject> targets)
    {
        isCasting = false;
        instance.Skill.Activate(Combatant, UnitOwner, Object, Object, targets, true);
        instance.MarkTriggered(false);
        if (Engine.IsShown)
        {
            AIInterface.UnitOverlayScript?.ShowFloatingText(instance.Skill.Name, SkillNameColour);
        }
    }

    private bool ProcessActiveSkills()
    {
        if (IsSilenced || IsTargetingMainBase)
        {
            return false;
        }

        var skills = Combatant.Skills;
        for (var i = 0; i < skills.Count; i++)
        {
            var skill = skills[i];
            if (!skill.IsManualCast && skill.CanActivate(Combatant, UnitOwner, Object, out var targets))
            {
                BeginCast(targets);
                PlaySkillAnimation(skill.CharacterAnimationNames, () => Land(skill, targets));
                return true;
            }
        }

        return false;
    }

    private bool ProcessMainSkill()
    {
        var skill = Combatant.MainAttack!;
        if (!skill.CanActivate(Combatant, UnitOwner, Object, out var targets))
        {
            return false;
        }

        BeginCast(targets);
        PlayAttackAnimation(skill.CharacterAnimationNames, () => Land(skill, targets));
        return true;
    }

    private void BeginCast(IEnumerable<SceneObject> targets)
    {
        isCasting = true;
        TurnTowards(targets.First().Position);
    }

    private void Land(SkillViewModel skill, IEnumerable<SceneObject> targets)
    {
        isCasting = false;
        skill.Activate(Combatant, UnitOwner, Object, Object, targets, false);
    }
}
