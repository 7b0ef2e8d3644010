using Vellumbra.Battle.Skills.Attack;
using Vellumbra.Text;

namespace Vellumbra.Battle.Spells;

/// <summary>One hero's spell: how long until it is ready, what keeps the hero from casting it, and a tap to cast.</summary>
public sealed class SpellButtonScript : Component
{
    private static readonly Colour SilencedColour = new(1, 0, 1);
    private static readonly Colour StunnedColour = new(1, 235 / 255f, 4 / 255f);
    private static readonly Vector2 Pulse = new(1.08f);

    private JobBasedHeroViewModel? hero;
    private Tween? pulse;

    public Button Button { get; set; }

    public Label CooldownTimerLabel { get; set; }

    public Sprite CooldownTimerDisableSprite { get; set; }

    public Sprite SkillIcon { get; set; }

    /// <summary>The heroes have come onto the field: who isn't there has fallen, if only before a pause.</summary>
    private bool hasBegun;

    /// <summary>The hero has fallen; the button stands still until the next battle begins.</summary>
    public bool HasDied { get; set; }

    public string OwnerPlayerId { get; private set; } = "";

    public SkillViewModel? Skill { get; private set; }

    public void Set(string ownerPlayerId, SpellEntry spell)
    {
        HasDied = hasBegun = false;
        OwnerPlayerId = ownerPlayerId;
        Skill = spell.Skill;
        hero = FormationManager.Instance.GetFormationHeroes(ownerPlayerId).Values.FirstOrDefault(one => one.Id == spell.HeroId);
        SkillIcon.Picture = hero == null ? null : Skill.Icon;
        StopPulse();
        Refresh();
    }

    /// <summary>To be called once the heroes stand on the battlefield.</summary>
    public void Begin()
    {
        (HasDied, hasBegun) = (false, true);
        Refresh();
    }

    public void Refresh()
    {
        Button.CanUse = !SpellManager.Instance.AutoCast;
        if (HasDied || hero == null || Skill == null)
        {
            return;
        }

        if (FindCaster() is not { } caster)
        {
            HasDied = hasBegun;
            Show(HasDied ? UiUtils.OrangeText($"{Name}\nDied") : Name, 1);
            return;
        }

        var left = Skill.CooldownRemaining;
        var controller = caster.Get<BaseUnitController>();
        if (controller?.IsSilenced == true)
        {
            Show(UiUtils.ColorizeText($"{Name}\nSilenced", SilencedColour), left / Skill.BaseCoolDown);
        }
        else if (controller?.IsStunned == true)
        {
            Show(UiUtils.ColorizeText($"{Name}\nStunned", StunnedColour), left / Skill.BaseCoolDown);
        }
        else if (Skill.Model is { BuffSkillStacksConsumed: >= 1 and var required, BuffConsumeTarget: BuffConsumeTarget.Caster })
        {
            var stacks = caster.GetStatusEffectStackCount(Skill.Model.BuffSkillNameConsumedOnCast ?? "");
            Show($"{Name}\n{stacks}/{required}", (float)(required - stacks) / required);
            if (left <= 0 && stacks >= required)
            {
                BeReady();
            }
        }
        else if (left > 0)
        {
            Show($"{Name}\n{left:n1}s", left / Skill.BaseCoolDown);
        }
        else
        {
            Show(Name, 0);
            BeReady();
        }
    }

    /// <summary>The tap: casts the spell if the hero can.</summary>
    public void Cast()
    {
        if (!TryCast())
        {
            Button.Refuse();
        }
    }

    protected override void LateFrame()
    {
        if (Skill != null && hero != null && !HasDied)
        {
            Skill.Tick();
            Refresh();
        }
    }

    protected override void Disabled() => StopPulse();

    private bool IsOwn => OwnerPlayerId == ServerManager.GetPlayerId();

    /// <summary>Names are the players' own: their brackets are no colours.</summary>
    private string Name => Markup.Literal(hero!.Name);

    private AIInterface? FindCaster()
    {
        var heroes = HeroManager.Instance;
        foreach (var (one, body) in IsOwn ? heroes.HeroMap : heroes.OpponentHeroMap)
        {
            if (one.Id == hero!.Id)
            {
                // A fallen hero's body may already be another unit's.
                return body.Active && body.Get<AIInterface>() is { } unit && unit.Combatant == one && !unit.IsDead() ? unit : null;
            }
        }

        return null;
    }

    private bool TryCast()
    {
        if (hero == null || Skill is not { CooldownRemaining: <= 0 } || FindCaster() is not { } caster
            || caster.Get<BaseUnitController>() is { IsSilenced: true } or { IsStunned: true }
            || (!SpellManager.Instance.AutoCast && StrikesNobody(caster))
            || !Skill.Activate(hero, IsOwn ? UnitSide.Player : UnitSide.Enemy, caster.Object, caster.Object, null, ignoreCooldown: false))
        {
            return false;
        }

        StopPulse();
        return true;
    }

    /// <summary>A blow at all around the hero asks for no target, so that a tap between two waves would waste it.</summary>
    private bool StrikesNobody(AIInterface caster) =>
        Skill is AoeMeleeSkillViewModel { SkillType: ActiveSkillType.CastOnSelfAndHitEnemy, ChainedSkill: null }
        && Engine.Contacts.Nearest(
            caster.Object.Position, Skill.AoeRange, TeamLayers.GetOpponentMask(caster.Side), static (one, _) => one.Get<AIInterface>() is { IsBuilding: false }, 0) == null;

    private void Show(string text, float covered)
    {
        CooldownTimerLabel.Text = text;
        CooldownTimerDisableSprite.Fill = covered > 0 ? Math.Min(covered, 1) : 0;
    }

    private void BeReady()
    {
        if (SpellManager.Instance.AutoCast)
        {
            TryCast();
        }
        else
        {
            pulse ??= Tween.Scale(SkillIcon.Object, Pulse, 0.5f).Eased(Ease.InOut).Loop();
        }
    }

    private void StopPulse()
    {
        pulse?.Stop();
        pulse = null;
        SkillIcon.Object.LocalScale = Vector2.One;
    }
}
