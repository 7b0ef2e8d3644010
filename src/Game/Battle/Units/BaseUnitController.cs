namespace Vellumbra.Battle.Units;

/// <summary>Makes one unit act: it picks targets, walks and starts casts. How the body shows it is up to the kinds of controller.</summary>
[Runs(FrameOrder.Controllers)]
public abstract partial class BaseUnitController : Component
{
    /// <summary>The unit that this one walks to and faces.</summary>
    public SceneObject? CurrentTarget { get; set; }

    public UnitSide UnitOwner { get; private set; }

    public AIInterface AIInterface { get; private set; }

    public UnitOverlayScript? UnitOverlayScript { get; set; }

    /// <summary>Where the unit walks while it has no target.</summary>
    public Vector2 Destination { get; private set; }

    public bool IsStunned => StunCount > 0;

    public bool IsSilenced => SilenceCount > 0;

    /// <summary>The unit's death has been dealt with; at 0 health it may still be about to happen.</summary>
    public bool IsDead { get; private set; }

    private int StunCount { get; set; }

    private int SilenceCount { get; set; }

    /// <summary>Makes the unit act for this combatant from its next frame on.</summary>
    public void Setup(ICombatant combatant, UnitSide side, Vector2 destination) => (UnitOwner, Destination) = (side, destination);

    public void AddStun() => StunCount++;

    public void RemoveStun() => StunCount--;

    public void AddSilence() => SilenceCount++;

    public void RemoveSilence() => SilenceCount--;

    /// <summary>Lends the unit a triggered skill.</summary>
    public void AddTriggeredSkill(ITriggeredSkillInstance instance)
    {
    }

    public void RemoveTriggeredSkill(ITriggeredSkillInstance instance)
    {
    }

    /// <summary>Puts the body back into its first pose.</summary>
    public abstract void ResetAnimation();

    protected override void Created() => AIInterface = Get<AIInterface>()!;
}
