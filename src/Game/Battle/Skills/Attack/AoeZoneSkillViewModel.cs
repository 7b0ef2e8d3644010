/*
 * Places a zone at the target's position and gives it its reach, lifetime, rhythm and hit limit
 * before switching it on. From then on the zone works by these values, not through Apply.
 */
namespace Vellumbra.Battle.Skills.Attack;

/// <summary>Leaves a zone on each target that strikes again and again.</summary>
public sealed class AoeZoneSkillViewModel(AoeZoneActiveSkillModel model, Picture? icon, Template? effectTemplate) : SkillViewModel(model, icon)
{
    private const int UsualHits = 10;

    public new AoeZoneActiveSkillModel Model => (AoeZoneActiveSkillModel)base.Model;

    public Template? EffectTemplate { get; } = effectTemplate;

    protected override ScreenShakeTime ShakeTime => ScreenShakeTime.BeforeTargets;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        var zone = Place<ZoneAoe>(cast, EffectTemplate, target.Object.Position);
        Load(zone, cast, target);
        // Set even if the zone doesn't track; the flag below tells it whether to follow.
        zone.Target = target.Object;
        zone.ShouldTrackTarget = Model.ShouldTrackTarget;
        zone.AoeRange = Radius;
        zone.Owner = cast.Side;
        zone.PushbackForce = Model.PushbackForce;
        zone.TimeToLive = Model.TimeToLive;
        zone.ProcTime = Model.ProcTime;
        // Zero or less in the model means no limit was given, so 0 becomes 10 while 3 stays 3.
        zone.MaxHits = Model.MaxHitsPerProc > 0 ? Model.MaxHitsPerProc : UsualHits;
        zone.Object.Active = true;
        return true;
    }
}
