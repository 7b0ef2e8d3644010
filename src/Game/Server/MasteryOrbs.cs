/*
 * Builds the list of mastery orbs from a few patterns instead of a written table. MakeAll lines up
 * the groups; the helpers spread a pattern over stats or elements, and all of them end in Make,
 * which yields one orb per rarity. Only when the list is complete does MakeAll number the orbs by
 * position. The sequence of groups, stats, elements and rarities is therefore part of the saved
 * data's meaning.
 */
namespace Vellumbra.Server;

/// <summary>The mastery orbs follow a pattern: this makes their table.</summary>
public static class MasteryOrbs
{
    /// <summary>
    /// The first orb gets this id and the others follow without gaps. Another start would shift all
    /// of them away from the ids that records hold.
    /// </summary>
    private const int FirstOrbId = 1_100_000;

    /// <summary>
    /// Both the item bonus group and EachStat walk this array, so reordering or extending it
    /// renumbers orbs.
    /// </summary>
    private static readonly StatType[] Stats = [StatType.Health, StatType.Damage, StatType.Armor];
    /// <summary>
    /// Enum.GetValues sorts by the members' numbers, not by where they are declared. A new element
    /// adds orbs to the first group already, which moves the ids of what comes after.
    /// </summary>
    private static readonly ElementType[] Elements = Enum.GetValues<ElementType>();

    /// <summary>Every kind of orb in every rarity; each rarity adds as much as the first. The order gives the ids, which players' records name.</summary>
    public static List<MasteryOrbBase> MakeAll()
    {
        // A new group belongs at the end, because one put in earlier moves all later ids. The
        // value handed to each lambda is the size of the effect, except for the stun orb: there it
        // is the chance of the extra hit, whose own stun chance Hit sets to 1.
        List<MasteryOrbBase> orbs =
        [
            .. from stat in Stats
               from element in Elements
               from orb in Make(
                   0.15f, value => new ItemBonusStatMultiplierOrb { ElementType = element, StatMultipliers = new() { [stat] = value } },
                   $"Item Bonus Orb ({element}|{stat})", $"Increase {stat} bonus gained from {UiUtils.ColoredName(element)} element items by {{0:P0}}.", element)
               select orb,
            .. EachStat(0.03f, stats => new BaseStatMultiplierOrb { StatMultipliers = stats }, "Hero Stat Orb ({0})", "Increase hero base {0} by {{0:P0}}."),
            .. EachStat(0.01f, stats => new PartyStatMultiplierOrb { StatMultipliers = stats }, "Party Stat Orb ({0})", "Increase {0} of the entire party by {{0:P0}}."),
            .. Formation(FormationPositionOffset.RowInfront, "Above", "in the row in front"),
            .. Formation(FormationPositionOffset.RowBehind, "Below", "in the row behind"),
            .. Formation(FormationPositionOffset.ColumnToTheLeft, "Left", "in the column to the left"),
            .. Formation(FormationPositionOffset.ColumnToTheRight, "Right", "in the column to the right"),
            .. Make(
                0.15f, value => new DotAugmentOrb { ExtraPerTickDamagePercent = value },
                "Time Compression Orb", "Increase per tick damage of damage and/or healing over time class skills by {0:P0}."),
            .. Make(
                0.1f, value => new DotAugmentOrb { ExtraTimePercent = value },
                "Time Dilation Orb", "Increase length of damage and/or healing over time class skills by {0:P0}."),
            .. EachElement(0.1f, hit => new AutoAttackAugmentOrb { OnHitEffectChance = 1, OnHitEffect = hit }, "Attack", "auto attacks"),
            .. Make(
                0.05f, value => new AutoAttackAugmentOrb { OnHitEffectChance = 1, OnHitEffect = Hit(ElementType.Neutral, value, ignoresArmor: true) },
                "True Damage Orb", "Adds additional true damage to auto attacks, equal to {0:P0} damage. True damage ignores armor.", lowest: Rarity.Rare),
            .. Make(
                0.02f, value => new AutoAttackAugmentOrb { OnHitEffectChance = value, OnHitEffect = Hit(ElementType.Neutral, 0, stunSeconds: 2) },
                "Attack Stun Orb", "Adds {0:P0} chance to stun for 2s with auto attacks.", lowest: Rarity.Rare),
            .. EachElement(0.25f, hit => new SkillAugmentOrb { OnHitEffectChance = 1, OnHitEffect = hit }, "Skill", "class skills"),
        ];
        // Numbering has to wait for the whole list, since an orb's id depends on how many stand
        // before it: the one at index 20 gets 1_100_020.
        foreach (var (i, orb) in orbs.Index())
        {
            orb.Id = FirstOrbId + i;
        }

        return orbs;
    }

    /// <summary>
    /// The description is unescaped three times, hence the four braces. Interpolation here leaves
    /// {{0:P0}}, EachStat's string.Format puts in the stat and leaves {0:P0}, and Make fills in the
    /// value. The name needs only two, as Make doesn't format it.
    /// </summary>
    private static IEnumerable<MasteryOrbBase> Formation(FormationPositionOffset offset, string name, string place) => EachStat(
        0.02f, stats => new FormationStatMultiplierOrb { StatMultipliers = stats, FormationPositionOffset = offset },
        $"Formation Orb ({name}|{{0}})", $"Increase {{0}} of heroes {place} by {{{{0:P0}}}}.");

    /// <summary>
    /// Yields all rarities of one stat before the next stat. The lambda makes a new dictionary on
    /// each call, so no two orbs share their multipliers.
    /// </summary>
    private static IEnumerable<MasteryOrbBase> EachStat(float step, Func<Dictionary<StatType, double>, MasteryOrbBase> make, string name, string description) =>
        Stats.SelectMany(stat => Make(step, value => make(new() { [stat] = value }), string.Format(name, stat), string.Format(description, stat)));

    /// <summary>By rarity first.</summary>
    private static IEnumerable<MasteryOrbBase> EachElement(float step, Func<BasicMeleeActiveSkillModel, MasteryOrbBase> make, string name, string hits) =>
        Elements
            .SelectMany(element => Make(
                step, value => make(Hit(element, value)), $"{element} {name} Orb", $"Adds additional {UiUtils.ColoredName(element)} damage to {hits}, equal to {{0:P0}} damage.", element, Rarity.Rare))
            .OrderBy(orb => orb.Rarity);

    /// <param name="step">What each rarity adds.</param>
    /// <param name="description">Takes the value.</param>
    private static IEnumerable<MasteryOrbBase> Make(
        float step, Func<double, MasteryOrbBase> make, string name, string description, ElementType element = ElementType.Neutral, Rarity lowest = Rarity.Common)
    {
        // Leaves out rarities below the lowest, but the value still counts from the rarity's own
        // number. An orb that starts at Rare thus starts with Rare's value, not with a single
        // step.
        foreach (var rarity in Enum.GetValues<Rarity>().Where(rarity => rarity >= lowest))
        {
            // A fraction, which P0 shows as a percentage: with step 0.15, the rarity numbered 1
            // gets 0.15 * 2 = 0.3, shown as 30. Rounding removes the noise of the float step, and
            // would also swallow any part of a step finer than 0.01.
            var value = Math.Round(step * ((int)rarity + 1), 2);
            var orb = make(value);
            orb.UsableByJobTypes = [];
            (orb.Rarity, orb.Name, orb.DescriptionOverride) = (rarity, name, string.Format(description, value));
            // Orbs that change skills or auto attacks are listed by class; a new class that is not
            // added here becomes Passive.
            orb.Type = orb is DotAugmentOrb or AutoAttackAugmentOrb or SkillAugmentOrb ? OrbType.Skill : OrbType.Passive;
            // The picture depends on the element alone, not on the rarity. Orbs made without an
            // element come in as Neutral and share the last picture with the elements that have no
            // case.
            orb.SpriteName = element switch
            {
                ElementType.Fire => "element(fire)_b_01",
                ElementType.Ice => "element(water)_b_01",
                ElementType.Arcane => "element(air)_b_01",
                ElementType.Chaos => "larva_b_01",
                ElementType.Light => "perle_01_b",
                _ => "elementl(earth)_b_01",
            };
            yield return orb;
        }
    }

    /// <summary>The further blow that an orb adds to a hit.</summary>
    private static BasicMeleeActiveSkillModel Hit(ElementType element, double damage, bool ignoresArmor = false, float stunSeconds = 0) => new()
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
