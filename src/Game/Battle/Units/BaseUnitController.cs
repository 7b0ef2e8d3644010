namespace Vellumbra.Battle.Units;

/// <summary>Makes one unit act: it picks targets, walks and starts casts. How the body shows it is up to the kinds of controller.</summary>
[Runs(FrameOrder.Controllers)]
public abstract partial class BaseUnitController : Component
{
    /// <summary>How much farther than it can strike a unit looks for a new target.</summary>
    private const float TargetSearchMargin = 15;

    private const float DestinationReachDistance = 2.5f;

    /// <summary>Attacks that reach farther don't need the striker beside the target.</summary>
    private const float LongestArm = 4;

    /// <summary>Who turned sooner while he walks would twitch between two goals, or swing his weapon away from whom he strikes.</summary>
    private const float SecondsBetweenTurns = 0.3f;

    // Beyond these, fighters go out of sight.
    private const float FieldLeft = 2;
    private const float FieldRight = 17;

    private Steering? avoidanceAgent;
    private ObjectRef target;
    private AIInterface? targetAi;
    private int stunCount;
    private int silenceCount;
    private bool isSetUp;
    private bool isCasting;
    private float castDelay;
    private float turnDelay;

    /// <summary>The unit that this one walks to and faces.</summary>
    public SceneObject? CurrentTarget
    {
        get => target.Value;
        set => (target, targetAi) = (value, value?.Get<AIInterface>());
    }

    public UnitSide UnitOwner { get; private set; }

    public AIInterface AIInterface { get; private set; }

    /// <summary>Where the unit walks while it has no target.</summary>
    public Vector2 Destination { get; private set; }

    public bool IsStunned => stunCount > 0;

    public bool IsSilenced => silenceCount > 0;

    /// <summary>The unit's death has been dealt with; at 0 health it may still be about to happen.</summary>
    public bool IsDead { get; private set; }

    private ICombatant Combatant { get; set; }

    /// <summary>Makes the unit act for this combatant from its next frame on. Stuns and silences that still run stay in force.</summary>
    public void Setup(ICombatant combatant, UnitSide side, Vector2 destination)
    {
        (Combatant, UnitOwner, Destination) = (combatant, side, destination);
        stunCount = AIInterface.StatusEffects.Count(effect => effect is StatusEffectStun);
        silenceCount = AIInterface.StatusEffects.Count(effect => effect is Silence);
        (isCasting, castDelay, turnDelay, isSetUp, IsDead) = (false, 0, 0, true, false);
        FindBody();
        SetAnimationSpeed(combatant.MainAttack!.BaseCoolDown);
    }

    /// <summary>Where a unit comes that moves from one place to another: not out at the sides. Who is there already may come back.</summary>
    public static Vector2 StayInSight(Vector2 from, Vector2 to) =>
        to with { X = Math.Clamp(to.X, Math.Min(from.X, FieldLeft), Math.Max(from.X, FieldRight)) };

    public void AddStun() => stunCount++;

    public void RemoveStun() => stunCount = Math.Max(0, stunCount - 1);

    public void AddSilence() => silenceCount++;

    public void RemoveSilence() => silenceCount = Math.Max(0, silenceCount - 1);

    /// <summary>Lends the unit a triggered skill.</summary>
    public void AddTriggeredSkill(ITriggeredSkillInstance instance) => Combatant.TriggeredSkills.Add(instance);

    public void RemoveTriggeredSkill(ITriggeredSkillInstance instance) => Combatant.TriggeredSkills.Remove(instance);

    /// <summary>Puts the body back into its first pose.</summary>
    public abstract void ResetAnimation();

    protected abstract void FindBody();

    /// <summary>Strikes as fast as the main attack asks for.</summary>
    protected abstract void SetAnimationSpeed(float mainAttackCooldown);

    protected abstract void ResetAlpha();

    protected abstract void SetDefaultExpression();

    protected abstract void SetStunnedExpression();

    /// <summary>The stance of a unit that has a target.</summary>
    protected abstract void SetAnimationStateReady(bool ready);

    protected abstract void PlayRunAnimation(bool running);

    /// <summary>On while the unit is stunned; a blow that has not landed yet never will.</summary>
    protected abstract void SetAnimationStateIdle(bool idle);

    /// <param name="onHit">Called once, at the moment when the skill lands, unless a stun comes before or <see cref="DropCast"/>.</param>
    protected abstract void PlaySkillAnimation(IReadOnlyList<string>? names, Action onHit);

    /// <summary>The blow under way will never land.</summary>
    protected void DropCast() => isCasting = false;

    protected virtual void PlayAttackAnimation(IReadOnlyList<string>? names, Action onHit) => PlaySkillAnimation(names, onHit);

    protected override void Created()
    {
        AIInterface = Get<AIInterface>()!;
        avoidanceAgent = Get<Steering>();
        FindBody();
    }

    protected override void Enabled()
    {
        FindBody();
        ResetAlpha();
        ResetAnimation();
    }

    protected override void Disabled()
    {
        (isSetUp, IsDead, isCasting) = (false, false, false);
        CurrentTarget = null;
    }

    protected override void Frame()
    {
        if (!isSetUp)
        {
            return;
        }

        if (AIInterface.IsDead())
        {
            HandleDeath();
            return;
        }

        if (IsStunned)
        {
            isCasting = false;
            SetAnimationStateIdle(true);
            PlayRunAnimation(false);
            SetAnimationStateReady(false);
            SetStunnedExpression();
            return;
        }

        SetAnimationStateIdle(false);
        TickSkills();
        if (isCasting)
        {
            PlayRunAnimation(false);
            return;
        }

        SetDefaultExpression();
        turnDelay -= Engine.Delta;
        if (CurrentTarget != null && !(IsTargetInRange() && IsTargetValid()))
        {
            CurrentTarget = null;
        }

        if (CurrentTarget == null)
        {
            SetAnimationStateReady(false);
            CurrentTarget = FindTarget();
        }

        if (CurrentTarget != null)
        {
            SetAnimationStateReady(true);
            EngageTarget();
        }
        else
        {
            MoveTowards(Destination, DestinationReachDistance, Destination);
        }
    }

    private void TickSkills()
    {
        var seconds = Engine.Delta;
        castDelay -= seconds;
        var triggered = Combatant.TriggeredSkills;
        for (var i = 0; i < triggered.Count; i++)
        {
            triggered[i].Tick(seconds);
        }

        var skills = Combatant.Skills;
        for (var i = 0; i < skills.Count; i++)
        {
            skills[i].Tick(seconds);
        }

        var counters = Combatant.SkillChances;
        for (var i = 0; i < counters.Count; i++)
        {
            counters.GetAt(i).Key.Tick(seconds);
        }

        Combatant.MainAttack!.Tick(seconds);
    }

    private bool IsTargetInRange() => Vector2.Distance(Object.Position, CurrentTarget!.Position) <= Combatant.MainAttack!.BaseRange;

    /// <summary>Alive, and for a healer not in full health.</summary>
    private bool IsTargetValid() =>
        targetAi == null
        || (CurrentTarget!.IsActive && !targetAi.IsDead() && !(Combatant.MainAttack!.HealingPercentagePerLevel > 0 && targetAi.IsFullHealth()));

    private SceneObject? FindTarget() =>
        SkillTargetSelector.GetFirstTarget(Object, Object.Position, UnitOwner, Combatant.MainAttack!, Combatant.MainAttack!.BaseRange + TargetSearchMargin);

    private void EngageTarget()
    {
        if (castDelay > 0)
        {
            return;
        }

        if (ProcessTriggeredSkills() || ProcessActiveSkills() || ProcessMainSkill())
        {
            castDelay = 0.1f;
        }

        // The cast may have landed at once and taken the target off the field.
        if (CurrentTarget is not { } aim)
        {
            return;
        }

        if (IsTargetInRange())
        {
            PlayRunAnimation(false);
            MakeRoom(aim.Position);
        }
        else
        {
            MoveTowards(PlaceToStrike(aim.Position), 0.1f, aim.Position);
        }
    }

    /// <summary>Who strikes at arm's length comes to the target's side: one above the other, the two would cover each other.</summary>
    private Vector2 PlaceToStrike(Vector2 aim)
    {
        var range = Combatant.MainAttack!.BaseRange;
        if (range > LongestArm)
        {
            return aim;
        }

        var beside = Object.Position.X < aim.X ? -0.9f * range : 0.9f * range;
        return aim with { X = aim.X + (IsInSight(aim.X + beside) || !IsInSight(aim.X - beside) ? beside : -beside) };
    }

    private static bool IsInSight(float x) => x is >= FieldLeft and <= FieldRight;

    /// <param name="facing">What the unit looks at on the way.</param>
    private void MoveTowards(Vector2 point, float stopDistance, Vector2 facing)
    {
        if (turnDelay <= 0)
        {
            TurnTowards(facing);
        }

        var place = Object.Position;
        if (Vector2.Distance(place, point) <= stopDistance)
        {
            PlayRunAnimation(false);
            return;
        }

        PlayRunAnimation(true);
        if (avoidanceAgent != null)
        {
            (avoidanceAgent.Target, avoidanceAgent.Speed, avoidanceAgent.MaxSpeed) = (point, (float)Combatant.Speed + 3, (float)Combatant.Speed + 6);
            var next = place + avoidanceAgent.Movement(Engine.Delta);
            Object.Position = IsInSight(point.X) ? StayInSight(place, next) : next;
        }
    }

    /// <summary>Strikers around one target don't stand on each other's feet, as long as they reach it.</summary>
    private void MakeRoom(Vector2 aim)
    {
        if (!isCasting && avoidanceAgent != null)
        {
            var way = avoidanceAgent.Apart(Engine.Delta);
            if (way == Vector2.Zero && PlaceToStrike(aim) is var beside && beside != aim)
            {
                way = avoidanceAgent.Settle(beside, Engine.Delta);
            }

            var place = StayInSight(Object.Position, Object.Position + way);
            if (Vector2.Distance(place, aim) < Combatant.MainAttack!.BaseRange)
            {
                Object.Position = place;
            }
        }
    }

    private void TurnTowards(Vector2 point)
    {
        AIInterface.SetFacing(point.X < Object.Position.X);
        turnDelay = SecondsBetweenTurns;
    }

    private void HandleDeath()
    {
        if (IsDead)
        {
            return;
        }

        ProcessTriggeredSkills();
        if (!AIInterface.IsDead())
        {
            return;
        }

        IsDead = true;
        AIInterface.CleanUp();
        if (Engine.IsShown)
        {
            var effect = SceneObjectUtils.Spawn(PrefabFactory.Instance.GetRandomDeathPrefab(), Object.Position);
            effect.LocalScale = Object.LocalScale;
            effect.Layer = TeamLayers.GetProjectileLayer(UnitOwner, ActiveSkillType.NoTarget);
            effect.Active = true;
        }

        Engine.Pools.Return(Object);
    }
}
