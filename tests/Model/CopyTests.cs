/*
 * Checks two ways of copying records. A unit's or tower's Clone copies only some parts and shares
 * the rest with its original, while DeepCloneHelper.DeepClone must share no object at all. Creep
 * supplies a filled unit for both, and Reachable collects the objects of a record so that two
 * records can be searched for common ones.
 */
namespace Vellumbra.Tests;

public class CopyTests
{
    /// <summary>
    /// Builds a new unit at each call, with subclasses behind its base-typed skills and with a
    /// nested effect, so a copy that loses the kind or the depth is noticed.
    /// </summary>
    private static CreepDefinition Creep() => new()
    {
        Id = 7,
        Name = "Skeleton Mage",
        BodyParts = new() { Head = ["skull"], SkinColor = [[1, 1, 0.9f]] },
        MainAttack = new BasicRangedActiveSkillModel { Name = "Bolt", OnHitEffect = new DotActiveSkillModel { Name = "Burn" }, TracksTarget = false },
        ActiveSkills = [new AoeZoneActiveSkillModel { Name = "Frost", MaxHitsPerProc = 3 }],
        TriggeredSkills = [new HealthTriggeredSkill { TriggeredSkill = new ShieldActiveSkillModel(), HealthPercentageToTrigger = 0.5 }],
        BaseElementalResists = new() { [ElementType.Ice] = 0.5f },
    };

    [Fact]
    public void A_units_clone_has_skills_and_resistances_of_its_own_and_shares_the_rest()
    {
        var creep = Creep();
        var clone = Assert.IsType<CreepDefinition>(creep.Clone());
        clone.MainAttack.BaseRange = 9;
        clone.ActiveSkills![0].BaseRange = 9;
        clone.BaseElementalResists![ElementType.Fire] = 1;

        Assert.Equal(7, clone.Id);
        // The ranges were never set in Creep and are therefore 0, and Ice is its one resistance.
        // If the clone shared them, 9, 9 and 2 would be found.
        Assert.Equal((0f, 0f, 1), (creep.MainAttack.BaseRange, creep.ActiveSkills![0].BaseRange, creep.BaseElementalResists!.Count));
        Assert.Equal(3, Assert.IsType<AoeZoneActiveSkillModel>(clone.ActiveSkills[0]).MaxHitsPerProc);
        Assert.Same(creep.TriggeredSkills, clone.TriggeredSkills);
        Assert.Same(creep.MainAttack.OnHitEffect, clone.MainAttack.OnHitEffect);
    }

    [Fact]
    public void A_unit_read_without_skills_and_resistances_can_be_cloned()
    {
        // Missing lists become empty ones in the clone instead of failing. A missing main attack
        // is an error, though, and its message names the unit.
        var clone = ModelJson.Read<CreepDefinition>("""{"MainAttack":{"$type":"ZorvaneGameServer.Model.BasicMeleeActiveSkillModel, ZorvaneServer.Model"}}""")!.Clone();
        Assert.Empty(clone.ActiveSkills!);
        Assert.Empty(clone.BaseElementalResists!);
        Assert.Contains("Rat", Assert.Throws<InvalidOperationException>(new CreepDefinition { Name = "Rat" }.Clone).Message);
    }

    [Fact]
    public void A_towers_clone_has_a_unit_of_its_own()
    {
        var tower = new UnitSpawnTowerModel { SpawnUnit = Creep() };
        ((UnitSpawnTowerModel)tower.Clone()).SpawnUnit.UpgradeLevel = 5;
        Assert.Equal(0, tower.SpawnUnit.UpgradeLevel);
    }

    [Fact]
    public void A_deep_copy_is_equal_and_shares_nothing()
    {
        var original = new Sample
        {
            Unit = Creep(),
            Node = new ActiveSkillTreeNode { ActiveSkillModel = new JumpActiveSkillModel { Speed = 0 }, IncrementsByLevel = [new() { [SkillNodeType.IncreaseRange] = 2 }] },
            Stages = new() { [3] = [new FiniteStage { BossTable = new() { [9] = 1, [2] = 4 } }] },
            Names = ["a", "b"],
        };
        // A listener belongs to the original alone; the copy must come without it.
        original.Changed += () => { };

        var copy = DeepCloneHelper.DeepClone(original);

        Assert.False(copy.HasListener);
        Assert.Equal(ModelJson.Write(original), ModelJson.Write(copy));
        // Compares by identity, since equal content is just what the line before demands. One
        // object found in both sets means that a change to the copy could reach the original.
        Assert.Empty(Reachable(original).Intersect(Reachable(copy), ReferenceEqualityComparer.Instance));
        Assert.Null(DeepCloneHelper.DeepClone<Sample?>(null));
    }

    /// <summary>Every object below a record, without texts.</summary>
    private static HashSet<object> Reachable(object root)
    {
        var found = new HashSet<object>(ReferenceEqualityComparer.Instance);
        void Visit(object? value)
        {
            // Texts can't be changed, so sharing them is harmless, and values are boxed anew at
            // each reading. An object already in the set isn't entered again, which also ends
            // cycles.
            if (value is null or string or ValueType || !found.Add(value))
            {
                return;
            }

            // Has to come before the test for lists: a map read as a list yields pairs, which are
            // value types and would be skipped with all they hold. The temporary list lands in the
            // set, too, but is a new one for each walk and so never common to two.
            if (value is System.Collections.IDictionary map)
            {
                Visit(map.Values.Cast<object?>().ToList());
            }
            else if (value is System.Collections.IEnumerable list)
            {
                foreach (var item in list)
                {
                    Visit(item);
                }
            }
            else
            {
                foreach (var property in value.GetType().GetProperties())
                {
                    Visit(property.GetValue(value));
                }
            }
        }

        Visit(root);
        return found;
    }

    /// <summary>
    /// Brings together what a copier has to tell apart: members declared as base class or
    /// interface, a nested map with an order, a set and an event.
    /// </summary>
    public class Sample
    {
        public event Action? Changed;
        public bool HasListener => Changed is not null;
        public BasicUnitModel? Unit { get; set; }
        public ISkillTreeNode? Node { get; set; }
        public OrderedDictionary<int, List<StageBase>>? Stages { get; set; }
        public HashSet<string>? Names { get; set; }
    }
}
