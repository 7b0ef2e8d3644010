/*
 * Drives StatTracker directly to pin down whom a blow, kill or heal is credited to, then checks
 * how the meter panel presents the tallies. The constructor prepares a hero, a clone and a summon
 * that both name the hero as Owner, and a creep without one. The tests make their Record calls by
 * hand and read the per-combatant dictionaries, the totals and the named tables. No fight is run,
 * so the numbers recorded are the whole input.
 */
using Vellumbra.Text;

namespace Vellumbra.Tests.Levels;

/// <summary>Who gets the credit in a battle, and how the meter shows it.</summary>
public class StatisticsTests : LevelFixture
{
    private readonly StatTracker tracker;
    private readonly JobBasedHeroViewModel hero;
    private readonly JobBasedHeroViewModel clone;
    private readonly UnitViewModel creep;
    private readonly UnitViewModel summon;

    public StatisticsTests()
    {
        // Both units come from the same model, so a difference in how they are credited can only
        // stem from the Owner set below.
        var kind = UnitFactory.Instance.CreepModels[0];
        (tracker, hero, clone) = (StatTracker.Instance, FirstHero, Heroes.CloneHero(FirstHero));
        (creep, summon) = (UnitFactory.Build(kind), UnitFactory.Build(kind));
        (summon.Owner, clone.Owner) = (hero, hero);
    }

    [Fact]
    public void The_last_blow_at_a_castle_counts_as_well()
    {
        var (killer, castle) = (new SceneObject("hero"), SceneObjectUtils.Spawn(PrefabFactory.Instance.GetGamePrefab("PlayerMainBase")!, default));
        // The death handler receives bare scene objects; the hero set on the killer's AIInterface
        // is what links the kill to a tally.
        killer.Add<AIInterface>().SetHero(hero, UnitSide.Player, resetThreat: true);
        Stages.OnCreepDeath(castle, killer);
        Assert.Equal(1, tracker.Kills[hero]);
    }

    [Fact]
    public void What_clones_and_summons_do_counts_for_their_owner_and_creeps_earn_little()
    {
        tracker.RecordDamage(hero, creep, 500, isSkill: false, isCrit: true);
        tracker.RecordDamage(summon, creep, 50, isSkill: false, isCrit: false);
        tracker.RecordDamage(creep, hero, 30, isSkill: true, isCrit: true);
        tracker.RecordDamage(creep, clone, 40, isSkill: false, isCrit: false);
        tracker.RecordHeal(creep, creep, 9, isVampirism: true);
        tracker.RecordHeal(hero, hero, 300, isVampirism: false);
        tracker.RecordKill(summon, creep);
        tracker.RecordKill(creep, creep);
        tracker.RecordDodge(clone);

        // 500 from the hero and 50 from the summon make 550 in two hits. The summon's 50 lands in
        // the owner's skill damage although it was recorded with isSkill false.
        Assert.Equal((550, 2, 1, 50), (tracker.DamageDealt[hero], tracker.HitsDealt[hero], tracker.Crits[hero], tracker.SkillDamageDealt[hero]));
        Assert.Equal([hero], tracker.DamageDealt.Keys);
        // The creep's 30 and 40 count as damage received by the hero's side, not as damage dealt,
        // and its 9 points of healing stay out of the total.
        Assert.Equal((550, 70, 300), (tracker.TotalDamageDealt, tracker.TotalDamageReceived, tracker.TotalHealing));
        Assert.Equal((9, 1), (tracker.HealingDealtByVamp[creep], tracker.Kills[hero]));

        var tables = tracker.GetStatTables();
        Assert.Equal(16, tables.Count);
        Assert.Equal([KeyValuePair.Create<ICombatant, double>(hero, 70)], tables["Damage Received"]);
        Assert.Empty(tables["Dodged"]);
        tracker.ResetStats();
        Assert.All(tracker.GetStatTables().Values, Assert.Empty);
        // Tables handed out earlier are snapshots: the reset must not empty them.
        Assert.Equal(70, tables["Damage Received"][hero]);
    }

    [Fact]
    public void The_meter_leafs_through_four_lists_and_puts_the_largest_first()
    {
        (clone.Owner, clone.Name) = (null, "Twin");
        // Without an Owner the clone is credited itself. It deals 4500 of 6000, hence 75%, and is
        // recorded second so that the order of the rows must come from sorting.
        tracker.RecordDamage(hero, creep, 1500, isSkill: false, isCrit: false);
        tracker.RecordDamage(clone, creep, 4500, isSkill: false, isCrit: false);
        var meter = Game.Templates.Find("StatMeterPanel").Build().Get<StatMeterPanelScript>()!;
        Game.Step();
        meter.ToggleStats();
        var list = meter.StatGrids[0].Get<StatDisplayGrid>()!;
        Assert.Equal([$"75.00% {Markup.Literal("Twin")} 4.50K", $"25.00% {Markup.Literal(hero.Name)} 1.50K"], list.Displays.Select(row => row.Text.Text));

        // Five presses from list 0 wrap round the four lists and end at index 1.
        for (var press = 0; press < 5; press++)
        {
            meter.NextStatDisplay();
        }

        Assert.Equal([false, true, false, false], meter.StatGrids.Select(grid => grid.Active));
        tracker.ResetStats();
        // Three more presses lead from index 1 back to 0, where the rows from before the reset
        // must be gone.
        meter.NextStatDisplay();
        meter.NextStatDisplay();
        meter.NextStatDisplay();
        Assert.Empty(list.Displays);
    }
}
