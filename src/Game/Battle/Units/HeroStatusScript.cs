/*
 * Shows one unit's name, health and skill cooldowns. Set binds the unit and fills the display, but
 * the repeating refresh starts in Enabled, and only if a unit is bound by then. AsBoss must follow
 * Set, which clears the boss mark and the name's colour. When the loop ends it shows zero health
 * and sets IsStopped, after which both refresh methods do nothing until the next Set.
 */
using Vellumbra.Figures;
using Vellumbra.Text;

namespace Vellumbra.Battle.Units;

/// <summary>A small portrait beside the battle: how a hero or a boss fares. It looks ten times a second, until the unit dies.</summary>
public sealed class HeroStatusScript : Component
{
    private static readonly Colour HurtColour = Colour.Parse("C94FB8");
    private static readonly Colour HealthyColour = Colour.Parse("FFD166");
    private static readonly Colour BossHealthColour = Colour.Parse("D95460");
    private static readonly Colour BossColour = Colour.Parse("FFA08C");

    private static readonly Colour FallenColour = Colour.Parse("6F6A86");

    private double maxHealth;

    public Label NameLabel { get; set; }

    public Label HealthSliderText { get; set; }

    public ProgressBar HealthSlider { get; set; }

    /// <summary>How far each skill still has to cool down; full when it is ready.</summary>
    public IReadOnlyList<ProgressBar> SkillBars { get; set; } = [];

    public ICombatant? Unit { get; private set; }

    public AIInterface? AIInterface { get; private set; }

    /// <summary>The unit has died.</summary>
    public bool IsStopped { get; private set; }

    public bool IsBoss { get; private set; }

    public HeroStatusScript Set(AIInterface ai)
    {
        (IsStopped, IsBoss, AIInterface, Unit) = (false, false, ai, ai.Combatant);
        NameLabel.Text = Markup.Literal(Unit?.Name ?? "");
        NameLabel.Colour = Colour.White;
        RefreshHealth();
        RefreshSkillBars();
        return this;
    }

    public HeroStatusScript AsBoss()
    {
        IsBoss = true;
        NameLabel.Colour = BossColour;
        // Set has already coloured the bar as a hero's, so it is drawn again now that IsBoss is
        // true.
        RefreshHealth();
        return this;
    }

    public void RefreshHealth()
    {
        if (IsStopped || AIInterface is not { } ai)
        {
            return;
        }

        // Kept in a field so that the loop's end can show 0 against the last known maximum without
        // asking the unit.
        maxHealth = ai.MaxHealth;
        ShowHealth(ai.CurrentHealth);
        // Damage over time outranks the boss colour, so a boss's bar changes too while it lasts.
        HealthSlider.Colour = ai.HasDot() ? HurtColour : IsBoss ? BossHealthColour : HealthyColour;
    }

    public void RefreshSkillBars()
    {
        if (IsStopped || Unit == null)
        {
            return;
        }

        for (var i = 0; i < SkillBars.Count; i++)
        {
            // A bar with no skill at its index is hidden, and comes back once a unit has one
            // there.
            var skill = i < Unit.Skills.Count ? Unit.Skills[i] : null;
            SkillBars[i].Object.Active = skill != null;
            if (skill != null)
            {
                // With 3 of 12 seconds left the bar stands at 0.25; it shrinks towards 0, then
                // jumps to 1 when nothing is left.
                var left = skill.CooldownRemaining / skill.BaseCoolDown;
                SkillBars[i].Value = left > 0 ? left : 1;
            }
        }
    }

    protected override void Enabled()
    {
        if (AIInterface != null)
        {
            StartRoutine(nameof(RefreshLoop), RefreshLoop(AIInterface));
        }
    }

    /// <summary>
    /// With the unit forgotten, enabling starts no loop until Set has bound another.
    /// </summary>
    protected override void Reset() => (AIInterface, Unit) = (null, null);

    private IEnumerator<Wait> RefreshLoop(AIInterface ai)
    {
        var unit = new Ref<AIInterface>(ai);
        // Two ways out: the reference no longer yields the unit, or the unit is found dead after
        // one more refresh. Both lead to the same ending below.
        while (unit.Value != null)
        {
            RefreshHealth();
            RefreshSkillBars();
            if (ai.IsDead())
            {
                break;
            }

            yield return Wait.Seconds(0.1);
        }

        // A strong blow may leave no time to see it in the unit itself: its body is gone, or somebody else's.
        ShowHealth(0);
        IsStopped = true;
        if (Object.GetBelow<Figure>() is { } face)
        {
            (face.Expression, face.Colour) = ("Dead", FallenColour);
        }
    }

    private void ShowHealth(double health)
    {
        HealthSliderText.Text = $"{UiUtils.AbbreviateNumber(health, 1)}/{UiUtils.AbbreviateNumber(maxHealth, 1)}";
        HealthSlider.Value = (float)(health / maxHealth);
    }
}
