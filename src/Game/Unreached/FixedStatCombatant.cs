/*
 * Gives a fixed answer to what ICombatant asks, with Damage as the one value that can be assigned.
 * The collections start empty rather than null, so they can be enumerated at once, whereas the
 * template, body parts, main attack and owner are null and need a check before use.
 */
namespace Vellumbra.Unreached;

/// <summary>Stands in as the caster where no unit is behind a cast: only its damage counts.</summary>
public sealed class FixedStatCombatant : ICombatant
{
    /// <summary>
    /// Throws instead of returning a placeholder, so code that may meet this combatant must not
    /// read the name.
    /// </summary>
    public string Name => throw new NotImplementedException("A stand-in caster has no name.");

    public Template? BodyTemplate => null;

    public CharBodyParts? BodyParts => null;

    public double Speed => 0;

    public double CritDamage => 1;

    public double CritChance => 0;

    public double Health => 0;

    public double Armor => 0;

    public double Damage { get; set; }

    public double Dodge => 0;

    public double Block => 0;

    public double Vampirism => 0;

    public double Toughness => 0;

    public double Accuracy => 0;

    public double StunResist => 0;

    public float SpriteScale => 1;

    public double PowerRating => 0;

    public SkillViewModel? MainAttack => null;

    public List<SkillViewModel> Skills { get; } = [];

    public OrderedDictionary<SkillViewModel, double> SkillChances { get; } = [];

    public List<ITriggeredSkillInstance> TriggeredSkills { get; } = [];

    public IReadOnlyDictionary<ElementType, float> ElementResists { get; } = new Dictionary<ElementType, float>();

    public ICombatant? Owner => null;
}
