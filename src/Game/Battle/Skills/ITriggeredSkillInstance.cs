namespace Vellumbra.Battle.Skills;

/// <summary>A skill that a moment of the battle or the unit's health sets off.</summary>
public interface ITriggeredSkillInstance
{
    SkillViewModel Skill { get; set; }

    int TriggerCount { get; set; }

    void MarkTriggered(bool resetCount);

    bool CanTrigger(AIInterface unit);

    void Tick(float deltaTime);
}
