/*
 * Chooses a unit's next cast and carries it from start to landing. EngageTarget tries triggered
 * skills, then active ones, then the main attack, and stops at the first that begins; HandleDeath
 * also tries the triggered ones. A cast sets isCasting, turns the unit and hands the animation a
 * callback, which clears the flag and activates the skill. While the flag is set, Frame neither
 * walks nor looks for another cast.
 */
namespace Vellumbra.Battle.Units;

public abstract partial class BaseUnitController
{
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
            // List order is priority: the first skill that passes both checks begins, and the
            // others wait for a later call.
            if (triggered[i].CanTrigger(AIInterface) && triggered[i].Skill.CanActivate(Combatant, UnitOwner, Object, out var targets))
            {
                BeginTriggeredSkill(triggered[i], targets);
                return true;
            }
        }

        return false;
    }

    // What begins a cast stands apart from what looks for one: only casts may allocate.
    private void BeginTriggeredSkill(ITriggeredSkillInstance instance, IEnumerable<SceneObject> targets)
    {
        BeginCast(targets);

        // The last resort of a dying unit can't wait for a movement.
        if (instance is HealthTriggeredSkillInstance { HealthPercentageToTrigger: < 0.1 })
        {
            // HandleDeath asks again whether the unit is dead as soon as ProcessTriggeredSkills
            // returns, so only an effect landing within this call can still save it. A threshold
            // of 0.05 takes this path; 0.1 waits for the clip.
            FireTriggeredSkill(instance, targets);
        }
        else
        {
            PlaySkillAnimation(instance.Skill.CharacterAnimationNames, () => FireTriggeredSkill(instance, targets));
        }
    }

    private void FireTriggeredSkill(ITriggeredSkillInstance instance, IEnumerable<SceneObject> targets)
    {
        isCasting = false;
        instance.Skill.Activate(Combatant, UnitOwner, Object, Object, targets, ignoreCooldown: true);
        instance.MarkTriggered(false);
        if (Engine.IsShown)
        {
            AIInterface.UnitOverlayScript?.ShowFloatingText(instance.Skill.Name, UnitOverlayScript.SkillFloatingTextColor);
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
            if (!skills[i].IsManualCast && skills[i].CanActivate(Combatant, UnitOwner, Object, out var targets))
            {
                BeginSkill(skills[i], targets);
                return true;
            }
        }

        return false;
    }

    private bool ProcessMainSkill()
    {
        // Neither silence nor a main base as target is checked here, so this attack remains when
        // the other two methods refuse.
        if (!Combatant.MainAttack!.CanActivate(Combatant, UnitOwner, Object, out var targets))
        {
            return false;
        }

        BeginMainAttack(Combatant.MainAttack, targets);
        return true;
    }

    private void BeginSkill(SkillViewModel skill, IEnumerable<SceneObject> targets)
    {
        // Has to come before the animation, which may call back at once: a flag set after the
        // landing would stay up with nothing left to clear it but a stun or a reset.
        BeginCast(targets);
        PlaySkillAnimation(skill.CharacterAnimationNames, () => Land(skill, targets));
    }

    private void BeginMainAttack(SkillViewModel skill, IEnumerable<SceneObject> targets)
    {
        BeginCast(targets);
        PlayAttackAnimation(skill.CharacterAnimationNames, () => Land(skill, targets));
    }

    private void BeginCast(IEnumerable<SceneObject> targets)
    {
        isCasting = true;
        // First throws on an empty sequence, so a CanActivate that returns true must supply at
        // least one target.
        TurnTowards(targets.First().Position);
    }

    private void Land(SkillViewModel skill, IEnumerable<SceneObject> targets)
    {
        isCasting = false;
        skill.Activate(Combatant, UnitOwner, Object, Object, targets, ignoreCooldown: false);
    }
}
