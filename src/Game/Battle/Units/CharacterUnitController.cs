/*
 * Turns the base controller's requests into stances, expressions and clips of a Figure, and holds
 * the blow of the running clip in pendingHit. PlaySkillAnimation stores it; a clip event or the
 * clip's end takes it out and runs it. A stun, a reset, disabling or a dropped clip discards it
 * instead.
 */
using Vellumbra.Figures;

namespace Vellumbra.Battle.Units;

/// <summary>Drives a jointed figure: heroes and creeps. Its blows land when the clip says so, so the clips decide how fast it strikes.</summary>
public sealed class CharacterUnitController : BaseUnitController
{
    private readonly Action<string> eventReached;
    private readonly Action ended;
    private readonly Action dropped;
    private Action? pendingHit;
    private float upperBodySpeed = 1;

    /// <summary>
    /// Made once here, the three delegates serve every Play call without a new allocation per cast.
    /// </summary>
    public CharacterUnitController() => (eventReached, ended, dropped) = (EventReached, Hit, LoseHit);

    public Figure? Character { get; private set; }

    public override void ResetAnimation()
    {
        pendingHit = null;
        if (Character != null)
        {
            Character.StopAction();
            Character.Stance = Figure.Idle;
            Character.Expression = Figure.DefaultExpression;
        }
    }

    protected override void FindBody() => Character = Object.GetBelow<Figure>(true);

    /// <summary>
    /// A cooldown of 1 gives speed 0.7 and 0.5 gives 1.05; from about 1.29 upwards the floor of 0.5
    /// holds, also past 2, where the product turns negative.
    /// </summary>
    protected override void SetAnimationSpeed(float mainAttackCooldown) => upperBodySpeed = Math.Max(0.5f, (2 - mainAttackCooldown) * 0.7f);

    protected override void ResetAlpha() => Character?.Colour = Character.Colour.WithAlpha(1);

    protected override void SetDefaultExpression() => Character?.Expression = Figure.DefaultExpression;

    protected override void SetStunnedExpression() => Character?.Expression = "Stunned";

    protected override void SetAnimationStateReady(bool ready)
    {
        // Frame asks for the ready stance before it moves the unit, so without this check a
        // running figure would leave its run each frame and start it again.
        if (Character != null && Character.Stance != Figure.Run)
        {
            Character.Stance = ready ? "Ready" : Figure.Idle;
        }
    }

    protected override void PlayRunAnimation(bool running)
    {
        // Acts only on a change, so a call with false leaves a standing figure in "Ready".
        if (Character != null && running != (Character.Stance == Figure.Run))
        {
            Character.Stance = running ? Figure.Run : Figure.Idle;
        }
    }

    protected override void SetAnimationStateIdle(bool idle)
    {
        if (idle && pendingHit != null)
        {
            pendingHit = null;
            Character?.StopAction();
        }
    }

    protected override void PlaySkillAnimation(IReadOnlyList<string>? names, Action onHit)
    {
        // With no figure, or a clip that doesn't start, the comparison fails and the blow lands at
        // once, so the cast still ends.
        if (Character?.Play(ChooseClip(Character, names), upperBodySpeed, eventReached, ended, dropped) == true)
        {
            pendingHit = onHit;
        }
        else
        {
            onHit();
        }
    }

    protected override void Disabled()
    {
        base.Disabled();
        pendingHit = null;
    }

    private static string ChooseClip(Figure figure, IReadOnlyList<string>? names)
    {
        // A figure without "Slash" gets "Attack", whatever the skill names.
        if (!figure.HasClip("Slash"))
        {
            return "Attack";
        }

        if (figure.WeaponType != "Melee2H")
        {
            if (names is { Count: > 0 })
            {
                // Only one name is drawn: if the figure lacks that clip, the weapon decides, even
                // when another name would fit.
                var name = Chance.Game.Pick(names);
                if (figure.HasClip(name))
                {
                    return name;
                }
            }

            if (figure.WeaponType is "Bow" or "Supplies")
            {
                return figure.WeaponType == "Bow" ? "Shoot" : "ThrowSupply";
            }
        }

        return Chance.Game.Value > 0.5f ? "Slash" : "Jab";
    }

    private void EventReached(string name)
    {
        if (name is "Hit" or "ThrowSupply" or "BowCharged" or "CastHit")
        {
            Hit();
        }
    }

    /// <summary>Something else moves the body now, a cheer for one: the unit is free to strike anew.</summary>
    private void LoseHit()
    {
        if (pendingHit != null)
        {
            pendingHit = null;
            DropCast();
        }
    }

    /// <summary>Also at the clip's end, should it have no blow: the unit would wait for it for ever.</summary>
    private void Hit()
    {
        // Emptied before the call, so a second event or the clip's end finds nothing and the blow
        // lands once.
        var hit = pendingHit;
        pendingHit = null;
        hit?.Invoke();
    }
}
