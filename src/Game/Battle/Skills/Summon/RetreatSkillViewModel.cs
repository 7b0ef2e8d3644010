/*
 * Moves the caster by attaching a MoveTo to the cast and letting that component carry it to a
 * computed end point. Run fills in the movement and switches it on; GetEndPosition picks the goal
 * from the kind of zone and the caster's side.
 */
namespace Vellumbra.Battle.Skills.Summon;

/// <summary>The caster falls back towards its own base, or to the middle of the field where enemies come from all sides.</summary>
public sealed class RetreatSkillViewModel(RetreatActiveSkillModel model, Picture? icon, Template? retreatTemplate, Template? endEffectTemplate)
    : SkillViewModel(model, icon)
{
    public RetreatActiveSkillModel RetreatModel => (RetreatActiveSkillModel)Model;

    public Template? EndEffectTemplate { get; } = endEffectTemplate;

    public Template? RetreatTemplate { get; } = retreatTemplate;

    /// <summary>The targets only allow the cast.</summary>
    protected override bool Run(Cast cast, List<ObjectRef> targets)
    {
        PlayActivateSound(cast.CasterObject);
        var move = Attach<MoveTo>(cast, RetreatTemplate);
        move.Object.Layer = cast.CasterObject.Layer;
        move.Shooter = cast.CasterObject;
        move.EndPosition = GetEndPosition(cast);
        move.Speed = RetreatModel.Speed;
        move.SkillViewModel = this;
        move.ShouldUseBezierCurve = RetreatModel.UseBezierCurve;
        move.EndPrefab = EndEffectTemplate;
        // Switched on last, so that the movement starts with its goal, speed and curve already
        // set.
        move.Object.Active = true;
        return true;
    }

    private Vector2 GetEndPosition(Cast cast)
    {
        var engine = cast.CasterObject.Engine;
        // Both the horde zone and a waypoint manager are needed for the centre; otherwise the
        // retreat by distance applies.
        if (engine.One<StageManager>() is { CurrentLevelManager: FiniteLevelManager { ZoneMode: ZoneMode.Horde } }
            && engine.One<WaypointManager>() is { } waypoints)
        {
            return waypoints.GetBattlefieldCentre();
        }

        // The player's side falls back downwards, the enemy's upwards. From height 10 with a
        // distance of 6, a player's unit ends at 4 and an enemy at 16.
        var back = cast.CasterAi.Side == UnitSide.Player ? -RetreatModel.Distance : RetreatModel.Distance;
        return cast.Origin.Position + new Vector2(0, back);
    }
}
