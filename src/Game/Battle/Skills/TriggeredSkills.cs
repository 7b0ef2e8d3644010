namespace Vellumbra.Battle.Skills;

/// <summary>Fires every so many seconds, as soon as its skill can be cast.</summary>
public sealed class TimeTriggeredSkillInstance : TimeTriggeredSkill, ITriggeredSkillInstance
{
    public required SkillViewModel Skill { get; set; }

    public int TriggerCount { get; set; }

    /// <summary>Seconds; keeps falling below 0 while the skill finds nobody.</summary>
    public float TimeUntilTrigger { get; set; }

    public void Tick(float deltaTime)
    {
        Skill.Tick(deltaTime);
        TimeUntilTrigger -= deltaTime;
    }

    public bool CanTrigger(AIInterface unit) => TimeUntilTrigger <= 0;

    public void MarkTriggered(bool resetCount)
    {
        TriggerCount = resetCount ? 0 : TriggerCount + 1;
        TimeUntilTrigger = TriggerTimeInSeconds;
    }
}

/// <summary>Fires while the unit's health is low, so many times in its life.</summary>
public sealed class HealthTriggeredSkillInstance : HealthTriggeredSkill, ITriggeredSkillInstance
{
    public required SkillViewModel Skill { get; set; }

    public int TriggerCount { get; set; }

    public void Tick(float deltaTime) => Skill.Tick(deltaTime);

    public bool CanTrigger(AIInterface unit) => TriggerCount < MaxRepeatCount && HealthPercentageToTrigger >= unit.HealthFraction;

    public void MarkTriggered(bool resetCount) => TriggerCount = resetCount ? 0 : TriggerCount + 1;
}
