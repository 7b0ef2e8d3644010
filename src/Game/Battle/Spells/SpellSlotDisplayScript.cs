/*
 * Turns a spell entry into a name, a cooldown, an icon and a description, and keeps the entry so
 * that the popup can read the choice back from the slot. Set, Clear and SetNoneAvailable all go
 * through Show, which rewrites these parts and takes the lock cover off. Lock leaves the entry as
 * it is, so a slot is cleared first and locked after: the other way round the cover would vanish.
 */
using Vellumbra.Text;

namespace Vellumbra.Battle.Spells;

/// <summary>One spell with its caster, an empty slot, or one that is still locked.</summary>
public sealed class SpellSlotDisplayScript : Component
{
    /// <summary>
    /// No hero may have this id, or an empty slot would count as holding that hero's spell.
    /// </summary>
    public const int NoHero = -1;

    public Label Name { get; set; }

    /// <summary>The spell's cooldown.</summary>
    public Label Time { get; set; }

    public Sprite SkillIcon { get; set; }

    public Label? Description { get; set; }

    public DisableOverlayScript? DisableOverlay { get; set; }

    /// <summary>The spell that is shown.</summary>
    public SpellEntry? SkillMap { get; private set; }

    public SkillViewModel? Skill => SkillMap?.Skill;

    public int HeroId => SkillMap?.HeroId ?? NoHero;

    public SpellSlotDisplayScript Set(SpellEntry? spell)
    {
        if (spell == null)
        {
            return Clear();
        }

        var hero = HeroManager.Instance.Heroes.Find(one => one.Id == spell.HeroId);
        return Show(spell, $"{spell.Skill.Name}({Markup.Literal(hero?.Name ?? "")})");
    }

    public SpellSlotDisplayScript Clear() => Show(null, "Select");

    /// <summary>Covers the slot; a press tells how to open it.</summary>
    public SpellSlotDisplayScript Lock(string title, string message)
    {
        Name.Text = "";
        DisableOverlay?.Object.Active = true;
        DisableOverlay?.Set(title, message);
        return this;
    }

    public void SetNoneAvailable() => Show(null, "None Available");

    private SpellSlotDisplayScript Show(SpellEntry? spell, string name)
    {
        SkillMap = spell;
        Name.Text = name;
        // The full cooldown, not what is left of it.
        Time.Text = spell == null ? "" : $"{spell.Skill.BaseCoolDown:n1}s";
        SkillIcon.Picture = spell?.Skill.Icon;
        Description?.Text = spell?.Skill.GetDescription() ?? "";
        DisableOverlay?.Object.Active = false;
        return this;
    }
}
