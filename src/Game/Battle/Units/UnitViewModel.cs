/*
 * Holds a unit's state on top of its definition, the Model. Some stats read the Model each time
 * and follow its changes at once, while health, armour and damage are stored copies that change
 * only through their setters or RecalculateStats. The constructor fills in the resistances, then
 * derives the stats and builds the triggered skills, so a new unit is ready to use. After a change
 * of level, StrengthMultiplier or IsClone, Refresh must be called for it to take full effect.
 */
namespace Vellumbra.Battle.Units;

/// <summary>
/// A unit that is no hero, with the stats that follow from its definition. Some setters write into the definition: whoever
/// uses them gives the unit a definition of its own.
/// </summary>
public partial class UnitViewModel : ICombatant
{
    /// <summary>
    /// The skills are copied into a new list, but skillChances is kept as passed: when a clone is
    /// refreshed, the caller's dictionary is emptied too.
    /// </summary>
    public UnitViewModel(
        BasicUnitModel model,
        Template? bodyTemplate,
        SkillViewModel? mainAttack,
        IEnumerable<SkillViewModel> skills,
        OrderedDictionary<SkillViewModel, double> skillChances,
        CharBodyParts? bodyParts,
        CharEquipment? equipment,
        string? templateOverride)
    {
        (Model, BodyTemplate, TemplateOverride, MainAttack) = (model, bodyTemplate, templateOverride, mainAttack);
        (Skills, SkillChances, BodyParts, Equipment) = ([.. skills], skillChances, bodyParts, equipment);
        // A copy, so that filling the gaps doesn't alter the definition, whose resistances may be
        // null.
        var resists = new Dictionary<ElementType, float>(model.BaseElementalResists ?? []);
        foreach (var element in Enum.GetValues<ElementType>())
        {
            // Keeps a resistance the definition gives and sets the others to 0, so a lookup by any
            // defined element succeeds.
            resists.TryAdd(element, 0);
        }

        ElementResists = resists;
        RecalculateStats();
        RebuildTriggeredSkills();
    }

    public BasicUnitModel Model { get; }

    public string Name
    {
        get => Model.Name;
        set => Model.Name = value;
    }

    public Template? BodyTemplate { get; set; }

    /// <summary>The template of the whole unit; blank for the ordinary creep's.</summary>
    public string? TemplateOverride { get; set; }

    public CharBodyParts? BodyParts { get; set; }

    public CharEquipment? Equipment { get; set; }

    /// <summary>
    /// A value set here lasts until the next RecalculateStats, which overwrites it.
    /// </summary>
    public double Health { get; set; }

    public double Armor { get; set; }

    public double Damage { get; set; }

    public double Speed => Model.Speed;

    public double CritDamage => Model.CritDamage;

    public double BaseCritRate => Model.BaseCritRate;

    public double CritRatePerLevel => Model.CritRatePerLevel;

    /// <summary>
    /// Grows linearly with the level and isn't capped here: base 0.05 and 0.01 per level give 0.15
    /// at level 10.
    /// </summary>
    public double CritChance => Model.BaseCritRate + (Model.CritRatePerLevel * Model.UpgradeLevel);

    public double Dodge
    {
        get => Model.BaseDodge;
        set => Model.BaseDodge = value;
    }

    public double Block => Model.BaseBlock;

    public double Vampirism => Model.BaseVampirism;

    public double Toughness => 0;

    public double Accuracy => 0;

    public double StunResist => 0;

    public float SpriteScale
    {
        get => Model.SpriteScale;
        set => Model.SpriteScale = value;
    }

    public double UpgradeLevel
    {
        get => Model.UpgradeLevel;
        // CritChance follows at once; health, armour and damage wait for RecalculateStats.
        set => Model.UpgradeLevel = value;
    }

    public SkillViewModel? MainAttack { get; set; }

    public List<SkillViewModel> Skills { get; set; }

    public OrderedDictionary<SkillViewModel, double> SkillChances { get; set; }

    public List<ITriggeredSkillInstance> TriggeredSkills { get; set; } = [];

    public IReadOnlyDictionary<ElementType, float> ElementResists { get; set; }

    /// <summary>
    /// Setting this removes no skills by itself; Refresh does that.
    /// </summary>
    public bool IsClone { get; set; }

    /// <summary>Multiplies health, armour and damage at the next recalculation.</summary>
    public float StrengthMultiplier { get; set; } = 1;

    public ICombatant? Owner { get; set; }
}
