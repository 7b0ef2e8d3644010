namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Ends a summoned unit's life after a time; lives on an object of its own below the unit.</summary>
public sealed class TimeToLive : StatusEffect
{
    public const string ObjectName = "TimeToLive";

    /// <summary>Seconds.</summary>
    public float TotalTime { get; private set; }

    /// <summary>Hangs a lifetime on the unit.</summary>
    public static void Give(AIInterface unit, float seconds, ActiveSkillModelBase model) =>
        new SceneObject(ObjectName, unit.Object).Add<TimeToLive>().Set(unit, unit.Object, seconds, model);

    public void Set(AIInterface owner, SceneObject sourceObject, float totalTime, ActiveSkillModelBase model)
    {
        Begin(owner, model, sourceObject);
        TotalTime = totalTime;
        After(totalTime, Expire);
        Register();
    }

    /// <summary>The unit's death then takes the effect along.</summary>
    public void Expire() => Owner.Kill();

    /// <summary>Nobody can take a lifetime away.</summary>
    public override bool ConsumeStacks(int count) => false;

    protected override void Discard() => Object.Destroy();
}
