namespace Vellumbra.Server;

/// <summary>The mastery orbs follow a pattern: this makes their table.</summary>
public static class MasteryOrbs
{
    private const int FirstOrbId = 1_100_000;

    /// <summary>The sprite of orbs without an element.</summary>
    private const string EarthSprite = "elementl(earth)_b_01";

    private static readonly StatType[] OrbStats = [StatType.Health, StatType.Damage, StatType.Armor];
    private static readonly Rarity[] Rarities = Enum.GetValues<Rarity>();
    private static readonly Rarity[] RareOrbs = [.. Rarities.Where(rarity => rarity >= Rarity.Rare)];
    private static readonly ElementType[] Elements = Enum.GetValues<ElementType>();

    /// <summary>Every kind of orb in every rarity; each rarity adds as much as the first. The order gives the ids, which players' records name.</summary>
    public static List<MasteryOrbBase> MakeAll()
    {
        List<MasteryOrbBase> orbs =
        [
            .. from stat in OrbStats
               from element in Elements
               from rarity in Rarities
               let value = OrbValue(0.15f, rarity)
               select Orb(
                   new ItemBonusStatMultiplierOrb { ElementType = element, StatMultipliers = new() { [stat] = value } }, rarity, $"Item Bonus Orb ({element}|{stat})",
                   $"Increase {stat} bonus gained from {UiUtils.ColoredName(element)} element items by {value:P0}.", element),
            .. StatOrbs(0.03f, stats => new BaseStatMultiplierOrb { StatMultipliers = stats }, "Hero Stat Orb ({0})", "Increase hero base {0} by {1:P0}."),
            .. StatOrbs(0.01f, stats => new PartyStatMultiplierOrb { StatMultipliers = stats }, "Party Stat Orb ({0})", "Increase {0} of the entire party by {1:P0}."),
            .. FormationOrbs(FormationPositionOffset.RowInfront, "Formation Orb (Above|{0})", "Increase {0} of heroes in the row in front by {1:P0}."),
            .. FormationOrbs(FormationPositionOffset.RowBehind, "Formation Orb (Below|{0})", "Increase {0} of heroes in the row behind by {1:P0}."),
            .. FormationOrbs(FormationPositionOffset.ColumnToTheLeft, "Formation Orb (Left|{0})", "Increase {0} of heroes in the column to the left by {1:P0}."),
            .. FormationOrbs(FormationPositionOffset.ColumnToTheRight, "Formation Orb (Right|{0})", "Increase {0} of heroes in the column to the right by {1:P0}."),
            .. from rarity in Rarities
               let value = OrbValue(0.15f, rarity)
               select Orb(
                   new DotAugmentOrb { ExtraPerTickDamagePercent = value }, rarity, "Time Compression Orb",
                   $"Increase per tick damage of damage and/or healing over time class skills by {value:P0}."),
            .. from rarity in Rarities
               let value = OrbValue(0.1f, rarity)
               select Orb(
                   new DotAugmentOrb { ExtraTimePercent = value }, rarity, "Time Dilation Orb",
                   $"Increase length of damage and/or healing over time class skills by {value:P0}."),
            .. from rarity in RareOrbs
               from element in Elements
               let value = OrbValue(0.1f, rarity)
               select Orb(
                   new AutoAttackAugmentOrb { OnHitEffectChance = 1, OnHitEffect = OrbHit(element, value) }, rarity, $"{element} Attack Orb",
                   $"Adds additional {UiUtils.ColoredName(element)} damage to auto attacks, equal to {value:P0} damage.", element),
            .. from rarity in RareOrbs
               let value = OrbValue(0.05f, rarity)
               select Orb(
                   new AutoAttackAugmentOrb { OnHitEffectChance = 1, OnHitEffect = OrbHit(ElementType.Neutral, value, ignoresArmor: true) }, rarity, "True Damage Orb",
                   $"Adds additional true damage to auto attacks, equal to {value:P0} damage. True damage ignores armor."),
            .. from rarity in RareOrbs
               let value = OrbValue(0.02f, rarity)
               select Orb(
                   new AutoAttackAugmentOrb { OnHitEffectChance = value, OnHitEffect = OrbHit(ElementType.Neutral, 0, stunSeconds: 2) }, rarity, "Attack Stun Orb",
                   $"Adds {value:P0} chance to stun for 2s with auto attacks."),
            .. from rarity in RareOrbs
               from element in Elements
               let value = OrbValue(0.25f, rarity)
               select Orb(
                   new SkillAugmentOrb { OnHitEffectChance = 1, OnHitEffect = OrbHit(element, value) }, rarity, $"{element} Skill Orb",
                   $"Adds additional {UiUtils.ColoredName(element)} damage to class skills, equal to {value:P0} damage.", element),
        ];
        foreach (var (i, orb) in orbs.Index())
        {
            orb.Id = FirstOrbId + i;
        }

        return orbs;
    }

    private static IEnumerable<MasteryOrbBase> FormationOrbs(FormationPositionOffset offset, string name, string description) =>
        StatOrbs(0.02f, stats => new FormationStatMultiplierOrb { StatMultipliers = stats, FormationPositionOffset = offset }, name, description);

    private static IEnumerable<MasteryOrbBase> StatOrbs(float step, Func<Dictionary<StatType, double>, MasteryOrbBase> make, string name, string description) =>
        from stat in OrbStats
        from rarity in Rarities
        let value = OrbValue(step, rarity)
        select Orb(make(new() { [stat] = value }), rarity, string.Format(name, stat), string.Format(description, stat, value));

    private static MasteryOrbBase Orb(MasteryOrbBase orb, Rarity rarity, string name, string description, ElementType element = ElementType.Neutral)
    {
        orb.UsableByJobTypes = [];
        (orb.Rarity, orb.Name, orb.DescriptionOverride) = (rarity, name, description);
        orb.Type = orb is DotAugmentOrb or AutoAttackAugmentOrb or SkillAugmentOrb ? OrbType.Skill : OrbType.Passive;
        orb.SpriteName = element switch
        {
            ElementType.Fire => "element(fire)_b_01",
            ElementType.Ice => "element(water)_b_01",
            ElementType.Arcane => "element(air)_b_01",
            ElementType.Chaos => "larva_b_01",
            ElementType.Light => "perle_01_b",
            _ => EarthSprite,
        };
        return orb;
    }

    private static double OrbValue(float step, Rarity rarity) => Math.Round(step * ((int)rarity + 1), 2);

    /// <summary>The further blow that an orb adds to a hit.</summary>
    private static BasicMeleeActiveSkillModel OrbHit(ElementType element, double damage, bool ignoresArmor = false, float stunSeconds = 0) => new()
    {
        Name = "",
        SkillType = ActiveSkillType.CastOnEnemy,
        TargetType = TargetType.Closest,
        ElementType = element,
        DamagePercentagePerLevel = (float)damage,
        IgnoresArmor = ignoresArmor,
        StunChance = stunSeconds > 0 ? 1 : 0,
        StunDuration = stunSeconds,
        BaseCoolDown = 1,
        BaseRange = 1,
        BaseNumberOfTargets = 1,
    };
}
