/*
 * Lists a hero's numbers as rows of name and value under his name, talent, background and job.
 * Show stores the hero, opens the popup and calls Rebuild, which fills the labels and takes the
 * rows from Lines. Nothing is worked out for the game here: values are read from the hero and
 * turned into text.
 */
using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>Every number of a hero.</summary>
public sealed class HeroStatsPopupScript : Popup<HeroStatsPopupScript>
{
    /// <summary>
    /// Null until Show has run; Rebuild and ShowSkillTree both rely on it.
    /// </summary>
    private JobBasedHeroViewModel? hero;

    public Label NameLabel { get; set; }

    public Label TalentLabel { get; set; }

    public Label BackgroundLabel { get; set; }

    public Label ClassLabel { get; set; }

    public Grid StatsTextGrid { get; set; }

    public Template KeyValueTextLinePrefab { get; set; }

    public ScrollView StatsScrollPanel { get; set; }

    public HeroStatsPopupScript Show(JobBasedHeroViewModel hero)
    {
        this.hero = hero;
        Open();
        // Another hero may have been scrolled down before, so the list goes back to its start.
        StatsScrollPanel.ResetPosition();
        Rebuild();
        return this;
    }

    public void ShowSkillTree() => HeroSkillTreePopupScript.Instance.Show(hero!);

    protected override void Rebuild()
    {
        NameLabel.Text = Markup.Literal(hero!.Name);
        TalentLabel.Text = UiUtils.GetDescription(hero.TalentLevel);
        BackgroundLabel.Text = UiUtils.GetDescription(hero.HeroBackground);
        ClassLabel.Text = UiUtils.GetDescription(hero.ActiveJob);
        // The index serves only to tell even rows from odd ones: rows 0, 2 and 4 pass true, rows 1
        // and 3 false.
        StatsTextGrid.Fill(Lines(hero).Index(), KeyValueTextLinePrefab, (KeyValueTextLineScript row, (int Index, (string Name, string Value) Text) line) =>
            row.Set(line.Text.Name, line.Text.Value, line.Index % 2 == 0));
    }

    /// <summary>
    /// The order of this list is the order on screen. Stat adds three rows and Capped two. A range
    /// equal to MeleeRange still reads "Melee"; only a greater one is shown in metres. P2 formats
    /// fractions, so 0.25 appears as 25 percent with two decimals.
    /// </summary>
    private static IEnumerable<(string Name, string Value)> Lines(JobBasedHeroViewModel hero)
    {
        var attack = hero.MainAttack;
        return
        [
            ("Breakthroughs", $"{hero.ReincarnationCount}"),
            .. Stat(StatType.Health, hero.Health),
            .. Stat(StatType.Damage, hero.Damage),
            .. Stat(StatType.Armor, hero.Armor),
            ("Damage Reduction", $"{SkillMath.GetArmorReduction(null, hero.Armor):P2}"),
            ("Damage/s", $"{UiUtils.AbbreviateNumber(hero.DamagePerSecond)}/s"),
            ("Attack Speed", $"{attack.BaseCoolDown:N2}s"),
            ("Attack Speed(max)", $"{hero.AttackSpeedCap:N2}s"),
            ("Range", attack.BaseRange > JobBasedHeroViewModel.MeleeRange ? $"{attack.BaseRange:N2}m" : "Melee"),
            .. Capped("Crit Rate", hero.CritChance, hero.CritRateCap),
            ("Crit Damage", $"{hero.CritDamage:P2}"),
            .. Capped("Dodge Rate", hero.Dodge, hero.DodgeCap),
            .. Capped("Block Rate", hero.Block, hero.BlockCap),
            ("Vampirism", $"{hero.Vampirism:P2}"),
            ("Toughness", $"{hero.Toughness:P2}"),
            ("Accuracy", $"{hero.Accuracy:P2}"),
            ("Stun Resist", $"{hero.StunResist:P2}"),
            .. new[] { ElementType.Arcane, ElementType.Chaos, ElementType.Light, ElementType.Fire, ElementType.Ice, ElementType.Neutral }
                .Select(element => ($"{element} Resist", $"{hero.ElementResists[element]:P2}")),
        ];

        // Base and bonus are looked up by the stat, while the last row shows the value the caller
        // passes, not a product of the two. Health thus gives "Health(base)", "Health(bonus)" and
        // "Health".
        IEnumerable<(string, string)> Stat(StatType stat, double value) =>
        [
            ($"{stat}(base)", UiUtils.AbbreviateNumber(hero.Stats[stat])),
            ($"{stat}(bonus)", $"{hero.StatBonuses[stat]:P2}"),
            ($"{stat}", UiUtils.AbbreviateNumber(value)),
        ];

        // Shows the value beside its cap and does not clamp it: 0.3 with a cap of 0.75 gives rows
        // of 30 and 75 percent.
        static IEnumerable<(string, string)> Capped(string name, double value, double cap) => [(name, $"{value:P2}"), ($"{name}(max)", $"{cap:P2}")];
    }
}
