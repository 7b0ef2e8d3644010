/*
 * Sends blows through DealDamage and reads their effect from the health that is left, where units
 * start with 1000. Strike sets the hero's critical bonus and the foe's armour and passes on the
 * fields of a Blow, so a test names only what differs from a plain hit of 100. The other tests
 * follow a unit through dodging, death, healing and the arc that a swung weapon leaves.
 */
using Vellumbra.Tests.Battle.Skills;

namespace Vellumbra.Tests.Battle.Units;

public sealed class HitTests : BattleFixture
{
    private const double Damage = 100;

    // A tenth of the damage, near enough.
    private const double Armour = 10_000;

    /// <summary>
    /// Each row gives a label, a change to the foe, the blow and the health it should cost. With
    /// the critical bonus of 0.5 from Strike, a blocked critical hit costs 100 / 2 * 1.5 = 75. An
    /// unarmoured one would cost 150, and armour brings that to 146 even for true damage.
    /// </summary>
    public static TheoryData<string, Action<UnitViewModel>, Blow, double> Blows => new()
    {
        { "plain", _ => { }, new(), 100 },
        { "armour", _ => { }, new() { Armour = Armour }, 90.65 },
        { "true damage", _ => { }, new() { Armour = Armour, IsTrue = true }, 100 },
        { "armour softens the critical bonus, also of true damage", _ => { }, new() { Armour = Armour, IsTrue = true, IsCrit = true }, 146 },
        { "a scratch still hurts", _ => { }, new() { Amount = 0.2 }, 1 },
        { "a block halves before the critical bonus", unit => unit.Model.BaseBlock = 1, new() { IsCrit = true }, 75 },
        { "what can't be blocked", unit => unit.Model.BaseBlock = 1, new() { CanBeBlocked = false }, 100 },
        { "a resisted element, also of true damage", unit => unit.ElementResists = new Dictionary<ElementType, float> { [ElementType.Fire] = 1 }, new() { IsTrue = true, CanBeDodged = false }, 0 },
        { "another element", unit => unit.ElementResists = new Dictionary<ElementType, float> { [ElementType.Ice] = 1 }, new(), 100 },
        { "what can't be dodged", unit => unit.Dodge = 9, new() { CanBeDodged = false }, 100 },
    };

    [Theory]
    [MemberData(nameof(Blows))]
    public void A_hit_goes_through_all_that_may_soften_it(string what, Action<UnitViewModel> gift, Blow blow, double expected)
    {
        // The name only labels the case in the test report; this is its one use.
        Assert.NotEmpty(what);
        var (hero, foe) = (Hero(), Foe(3));
        gift((UnitViewModel)foe.Combatant!);
        Strike(hero, foe, blow);
        Assert.Equal(expected, 1000 - foe.CurrentHealth, 1);
    }

    [Fact]
    public void Even_the_nimblest_dodge_only_up_to_the_cap_and_not_while_stunned()
    {
        var (hero, foe) = (Hero(), Foe(3));
        ((UnitViewModel)foe.Combatant!).Dodge = 5;
        // The draws lie on both sides of the cap. Up to 0.8 the blow misses, from 0.81 it lands,
        // although a Dodge of 5 would otherwise avoid everything.
        SetDraw(0, 0.5f, 0.8f);
        Strike(hero, foe, new());
        Assert.Equal(1000, foe.CurrentHealth);
        SetDraw(0, 0.81f, 1);
        Strike(hero, foe, new());
        Assert.Equal(900, foe.CurrentHealth, 1);

        Stun(foe);
        // Draws this low would let a foe who is awake dodge, so the lost 100 shows that the stun
        // took the dodge away.
        SetDraw(0, 0, 0.5f);
        Strike(hero, foe, new());
        Assert.Equal(800, foe.CurrentHealth, 1);
    }

    [Fact]
    public void Buildings_mind_only_main_attacks()
    {
        var (hero, tower) = (Hero(), Foe(3));
        // The layer alone makes this unit a building; it is otherwise the same foe as elsewhere.
        tower.Object.Layer = Layers.EnemyBuilding;
        Strike(hero, tower, new() { IsSkill = true });
        Assert.Equal(1000, tower.CurrentHealth);
        Strike(hero, tower, new());
        Assert.Equal(900, tower.CurrentHealth, 1);
    }

    [Fact]
    public void A_unit_dies_once_and_only_a_blow_has_a_killer()
    {
        var statistics = new SceneObject("Managers").Add<StatTracker>();
        statistics.Object.Add<StageManager>();
        var (hero, foe, summoned) = (Hero(), Foe(3), Foe(4));
        Strike(hero, foe, new() { Amount = 5000 });
        // The second blow meets a dead unit and must not count as another kill.
        Strike(hero, foe, new() { Amount = 5000 });
        Assert.Equal(0, foe.CurrentHealth);
        // A heal does not bring the dead back, whatever its amount.
        foe.Heal(hero.Object, 500, isCrit: false, fromVampirism: false);
        Assert.True(foe.IsDead());
        Assert.Equal(1, statistics.Kills[hero.Combatant!]);

        // Kill names no one who dealt the blow, so the hero's count has to stay at 1.
        summoned.Kill();
        Assert.True(summoned.IsDead());
        Assert.Equal(1, statistics.Kills[hero.Combatant!]);

        var main = Unit(UnitSide.Enemy, 5, 0, "MainBase");
        Strike(hero, main, new() { Amount = 5000 });
        Assert.True(main.Object.IsPooled);
    }

    [Fact]
    public void Life_steal_heals_and_a_heal_below_nothing_hurts()
    {
        var (hero, foe) = (Hero(), Foe(3));
        hero.SetCurrentHealth(500);
        // A quarter of the 100 dealt comes back: 500 + 25 = 525.
        Strike(hero, foe, new() { Vampirism = 0.25f });
        Assert.Equal(525, hero.CurrentHealth);
        hero.Heal(foe.Object, -50, isCrit: false, fromVampirism: false);
        Assert.Equal(475, hero.CurrentHealth, 0);
        // The heal is far more than is missing, and health stops at its maximum of 1000.
        hero.Heal(hero.Object, 5000, isCrit: false, fromVampirism: false);
        Assert.Equal(1000, hero.CurrentHealth);
    }

    [Fact]
    public void Only_a_swung_weapon_leaves_its_arc_however_close_an_archer_shoots()
    {
        Game.IsShown = true;
        var (hero, foe) = (Hero(), Foe(3));
        ((UnitViewModel)hero.Combatant!).MainAttack = Skill(new BasicRangedActiveSkillModel());
        Strike(hero, foe, new());
        Assert.Equal(0, CountArcs());
        ((UnitViewModel)hero.Combatant).MainAttack = Skill(new BasicMeleeActiveSkillModel());
        Strike(hero, foe, new());
        Assert.Equal(1, CountArcs());

        // Counts by the name of the template, so that other effects which destroy themselves are
        // left out.
        int CountArcs() => Game.Scene.FindAll<AutoDestruct>().Count(one => one.Object.Template?.Name == "Swing");
    }

    private static void Stun(AIInterface unit) => SceneObjectUtils.TryStun(unit.Object, 1, 5);

    /// <summary>
    /// Critical bonus and armour are written anew on each call, so values that a test set there
    /// before do not last.
    /// </summary>
    private static void Strike(AIInterface hero, AIInterface foe, Blow blow)
    {
        ((UnitViewModel)hero.Combatant!).Model.CritDamage = 0.5;
        foe.ArmorWithBuffs = blow.Armour;
        foe.DealDamage(hero.Object, blow.Amount, 0, ElementType.Fire, blow.IsCrit, blow.IsSkill, blow.Vampirism, blow.IsTrue, blow.CanBeBlocked, blow.CanBeDodged, canBeShielded: true);
    }

    /// <summary>
    /// Its defaults describe a main attack of 100 without armour or critical bonus, which may be
    /// blocked and dodged.
    /// </summary>
    public sealed record Blow
    {
        public double Amount { get; init; } = Damage;

        public double Armour { get; init; }

        public bool IsTrue { get; init; }

        public bool IsCrit { get; init; }

        public bool IsSkill { get; init; }

        public float Vampirism { get; init; }

        public bool CanBeBlocked { get; init; } = true;

        public bool CanBeDodged { get; init; } = true;
    }
}
