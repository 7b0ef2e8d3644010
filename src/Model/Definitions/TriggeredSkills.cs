namespace ZorvaneServer.Model.Model.TriggeredSkills;

/// <summary>A skill that fires by itself when something comes true.</summary>
public interface ITriggeredSkill
{
    ActiveSkillModelBase TriggeredSkill { get; set; }

    /// <summary>How often it may fire.</summary>
    int MaxRepeatCount { get; set; }
}

public class TimeTriggeredSkill : ITriggeredSkill
{
    public ActiveSkillModelBase TriggeredSkill { get; set; }
    public int MaxRepeatCount { get; set; }
    public int TriggerTimeInSeconds { get; set; }
}

public class HealthTriggeredSkill : ITriggeredSkill
{
    public ActiveSkillModelBase TriggeredSkill { get; set; }
    public int MaxRepeatCount { get; set; }

    /// <summary>Fires at or below this part of the full health.</summary>
    public double HealthPercentageToTrigger { get; set; }
}
