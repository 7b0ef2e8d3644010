namespace Vellumbra.Battle.Units;

/// <summary>Whose fight a unit fights. The side decides what its missiles meet.</summary>
public enum UnitSide
{
    Neutral,
    Player,
    Enemy,
    Ally,
}

/// <summary>Anything that fights, as the battle sees it: a hero, a creep, a clone, the caster of a spell.</summary>
public interface ICombatant
{
    string Name { get; }

    Template? BodyTemplate { get; }

    CharBodyParts? BodyParts { get; }

    double Speed { get; }

    /// <summary>Extra damage of a critical hit: 0.5 is half as much again.</summary>
    double CritDamage { get; }

    double CritChance { get; }

    double Health { get; }

    double Armor { get; }

    double Damage { get; }

    double Dodge { get; }

    double Block { get; }

    /// <summary>The part of the damage dealt that heals.</summary>
    double Vampirism { get; }

    /// <summary>Taken off an attacker's chance of a critical hit.</summary>
    double Toughness { get; }

    /// <summary>Taken off a victim's chance to dodge.</summary>
    double Accuracy { get; }

    /// <summary>Taken off the chance to be stunned.</summary>
    double StunResist { get; }

    float SpriteScale { get; }

    double PowerRating { get; }

    SkillViewModel? MainAttack { get; }

    /// <summary>In the order in which they are tried.</summary>
    List<SkillViewModel> Skills { get; }

    /// <summary>Counter skills, each with its chance when the unit is hit.</summary>
    OrderedDictionary<SkillViewModel, double> SkillChances { get; }

    List<ITriggeredSkillInstance> TriggeredSkills { get; }

    IReadOnlyDictionary<ElementType, float> ElementResists { get; }

    /// <summary>Who made this clone or summon; none for ordinary units.</summary>
    ICombatant? Owner { get; }
}
