/*
 * Checks how UnitFactory turns a creep's model into a scaled creep, a body on the field and a
 * group of bosses. GetCreepModel hands out the model that later calls read too, so several tests
 * compare its JSON before and after a build. The boss tests first set the multipliers and the list
 * of modifiers, because BuildRandomBossCreeps reads both while it builds.
 */
namespace Vellumbra.Tests.Factories;

public class CreepTests : PlayerFixture
{
    private const int Skeleton = 1;

    private static UnitFactory Factory => UnitFactory.Instance;

    /// <summary>The factor is a little above 1.1, and the product is rounded up.</summary>
    [Fact]
    public void A_scaled_creep_is_a_copy()
    {
        var before = ModelJson.Write(Factory.GetCreepModel(Skeleton));
        var creep = Factory.BuildScaledCreep(12, 15, Skeleton, 1.1f, 1);

        // Health takes the fourth argument and damage the fifth: 100 becomes 111 by 1.1f, and 100
        // times 1 stays 100.
        Assert.Equal((12, 111, 100), (creep.UpgradeLevel, creep.Model.BaseHealthPercent, creep.Model.BaseDamagePercent));

        var cage = new Label();
        new SceneObject("Cage").Add(cage);
        UiUtils.CreateCreepPreview(cage.Object, cage, Skeleton, 12);
        // The JSON dates from before the build, so this one comparison covers both the build and
        // the preview.
        Assert.Equal(before, ModelJson.Write(Factory.GetCreepModel(Skeleton)));
    }

    [Fact]
    public void A_body_is_as_wide_as_its_creep()
    {
        // A clone takes the overrides, so the model in the factory keeps its own widths.
        var creep = DeepCloneHelper.DeepClone(Factory.GetCreepModel(Skeleton)!);
        (creep.RVORadiusOverride, creep.ColliderWidthOverride) = (3, 2);
        var body = BattleUnit.SpawnEnemy(UnitFactory.Build(creep), default, 0, isBoss: false).Body!;
        Assert.Equal((3, 2), (body.Get<Steering>()!.Radius, body.Get<Collider>()!.Radius));
    }

    /// <summary>
    /// The level is shared out in whole numbers and never below 1: 101 for two gives 50 each, and 1
    /// for two gives 1 each. With multipliers of 4 and 9, a share of 50 gets 400 and 900 percent,
    /// while 49 gets one multiple less, 300 and 800.
    /// </summary>
    [Theory]
    [InlineData(49, 1, 49, 300, 800)]
    [InlineData(50, 1, 50, 400, 900)]
    [InlineData(101, 2, 50, 400, 900)]
    [InlineData(1, 2, 1, 300, 800)]
    public void Bosses_share_their_level(int level, int count, int each, double damage, double health)
    {
        (GameStats.Configuration.BossDamageMultiplier, GameStats.Configuration.BossHealthMultiplier) = (4, 9);
        RandomGenerator.BossModifiers = [new() { NamePostfix = "the Plain" }];
        var before = ModelJson.Write(Factory.GetCreepModel(Skeleton));
        var bosses = Factory.BuildRandomBossCreeps(level, [Skeleton], 5, 5, count);

        Assert.Equal(count, bosses.Count);
        Assert.All(bosses, boss => Assert.Equal((each, damage, health), (boss.UpgradeLevel, boss.Model.BaseDamagePercent, boss.Model.BaseHealthPercent)));
        Assert.All(bosses, boss => Assert.EndsWith(" the Plain", boss.Name));
        Assert.Equal(before, ModelJson.Write(Factory.GetCreepModel(Skeleton)));
    }

    [Fact]
    public void New_players_meet_no_boss_who_stuns()
    {
        // Fifty bosses make it all but certain that both names turn up once both modifiers are
        // allowed, which begins at captain level 20.
        RandomGenerator.BossModifiers = [new() { NamePostfix = "the Loud", MainAttackStunChance = 0.5 }, new() { NamePostfix = "the Mild" }];
        foreach (var (level, names) in new[] { (19, 1), (20, 2) })
        {
            Player.CaptainLevel = level;
            Assert.Equal(names, Factory.BuildRandomBossCreeps(9, [Skeleton], 1, 1, 50).Select(boss => boss.Name.Split(" the ")[1]).Distinct().Count());
        }
    }

    /// <summary>The preview of a battle and the battle itself seed alike.</summary>
    [Fact]
    public void The_same_seed_makes_the_same_bosses()
    {
        Assert.Equal(Names(), Names());

        static List<string> Names()
        {
            using (Chance.Game.Seeded(5))
            {
                // The list is filled inside the using block; a lazy query handed out from here
                // would run after the seeded scope had ended.
                return [.. Factory.BuildRandomBossCreeps(30, [1, 12, 18], 1, 1, 4).Select(boss => $"{boss.Name} {boss.Model.PrefabName} {boss.Model.BaseHealthPercent}")];
            }
        }
    }
}
