namespace ZorvaneServer.Model.Model.MasteryOrbs;

/// <summary>Set into a job's mastery slots for a lasting bonus. Multipliers are fractions that are added.</summary>
public class MasteryOrbBase : ItemBase
{
    public int[]? UsableByJobTypes { get; set; }
    public OrbType Type { get; set; }
    public string? DescriptionOverride { get; set; }

    public override string Description => DescriptionOverride ?? "";
    public override bool IsConsumable => false;
    public override bool IsValid => true;
}

/// <summary>Raises the hero's own base values.</summary>
public class BaseStatMultiplierOrb : MasteryOrbBase
{
    public Dictionary<StatType, double> StatMultipliers { get; set; }
}

/// <summary>Raises the stats of the whole party.</summary>
public class PartyStatMultiplierOrb : MasteryOrbBase
{
    public Dictionary<StatType, double> StatMultipliers { get; set; }
}

/// <summary>Raises the stats of the heroes in the row or column beside its hero.</summary>
public class FormationStatMultiplierOrb : MasteryOrbBase
{
    public Dictionary<StatType, double> StatMultipliers { get; set; }
    public FormationPositionOffset FormationPositionOffset { get; set; }
}

/// <summary>Raises what the hero gains from items of one element.</summary>
public class ItemBonusStatMultiplierOrb : MasteryOrbBase
{
    public Dictionary<StatType, double> StatMultipliers { get; set; }
    public ElementType ElementType { get; set; }
}

/// <summary>The hero's damage and healing over time do more and last longer.</summary>
public class DotAugmentOrb : MasteryOrbBase
{
    public double ExtraPerTickDamagePercent { get; set; }
    public double ExtraTimePercent { get; set; }
}

/// <summary>The basic attack may cast a further skill on a hit.</summary>
public class AutoAttackAugmentOrb : MasteryOrbBase
{
    public ActiveSkillModelBase OnHitEffect { get; set; }
    public double OnHitEffectChance { get; set; }
}

/// <summary>The job's skills may cast a further skill on a hit.</summary>
public class SkillAugmentOrb : MasteryOrbBase
{
    public ActiveSkillModelBase OnHitEffect { get; set; }
    public float OnHitEffectChance { get; set; }
}

/// <summary>Where the raised heroes stand, seen from the orb's hero.</summary>
public enum FormationPositionOffset
{
    RowInfront,
    RowBehind,
    ColumnToTheLeft,
    ColumnToTheRight,
}
