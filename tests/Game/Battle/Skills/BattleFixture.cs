/*
 * Sets up a battle in which a test controls the units, the skills and the chance. The constructor
 * adds the managers and fixes the limits on stacks and dodging, then Unit takes bodies from the
 * pool and places them, Skill builds what they use, and Cast activates it from one unit at others.
 * SetDraw comes right before the action whose draw it should decide, as draws in between would use
 * up the one it prepared.
 */
namespace Vellumbra.Tests.Battle.Skills;

/// <summary>A battlefield with the game's own effects and with units that stand where they are put and do nothing by themselves.</summary>
public abstract class BattleFixture : GameFixture
{
    private static readonly Template Body = new(new TemplateNode("TestUnit")
        .With<AIInterface>().With<CharacterUnitController>().With<Collider>(c => c.Radius = 0.5f).With<Body>());

    protected BattleFixture()
    {
        new SceneObject("Managers").Add<PrefabFactory>().Object.Add<SFXCollection>();
        // The configuration is static and so outlives a test. Setting it here gives each test the
        // same limits.
        GameStats.Configuration = new StatConfiguration { MaxBuffStackCount = 3, MaxDotStackCount = 3, HardDodgeCap = 0.8 };
    }

    /// <summary>
    /// The tag also names the model, and "Boss" makes the unit a boss.
    /// </summary>
    protected static AIInterface Unit(UnitSide side, float x, float y, string tag = "Creep", double health = 1000, double damage = 100)
    {
        var body = Engine.Current.Pools.Take(Body);
        var unit = new UnitViewModel(new BasicUnitModel { Name = tag }, null, Skill(new BasicMeleeActiveSkillModel()), [], [], null, null, null) { Damage = damage, Health = health };
        var ai = body.Get<AIInterface>()!;
        ai.SetUnit(unit, side, tag == "Boss");
        var controller = body.Get<CharacterUnitController>()!;
        controller.Setup(unit, side, default);
        // Switched off after the setup, and the body is made active last, when its tag and place
        // are already set.
        controller.IsOn = false;
        (body.Tag, body.Position, body.Active) = (tag, new Vector2(x, y), true);
        return ai;
    }

    protected static AIInterface Hero(float x = 0, float y = 0) => Unit(UnitSide.Player, x, y, "Hero");

    protected static AIInterface Foe(float x, float y = 0) => Unit(UnitSide.Enemy, x, y);

    /// <summary>The skill, ready, within reach of everybody, and named.</summary>
    protected static SkillViewModel Skill(ActiveSkillModelBase model, string name = "skill")
    {
        (model.Name, model.BaseRange, model.InitialCooldownAbsoluteOverride) = (name, 50, 0);
        // A model without a number of targets gets one, while a 3 stays 3.
        model.BaseNumberOfTargets = Math.Max(1, model.BaseNumberOfTargets);
        return UnitFactory.Build(model);
    }

    /// <summary>
    /// Cooldowns are ignored, so a test can cast the same skill several times in a row.
    /// </summary>
    protected static bool Cast(SkillViewModel skill, AIInterface caster, params AIInterface[] targets) =>
        skill.Activate(caster.Combatant!, caster.Side, caster.Object, caster.Object, targets.Select(target => target.Object), ignoreCooldown: true);

    /// <summary>Makes the game's chance such that one of the next draws, counted from 0, lies between the two.</summary>
    protected static void SetDraw(int which, float from, float below)
    {
        // Tries one state after another. With which = 1, from = 0 and below = 0.1 it skips a draw
        // and wants the second under 0.1. The trial uses draws up, so the state found is set again
        // before returning. The span must not be empty, or the search finds no end.
        var chance = Chance.Game;
        for (var state = chance.State; ; state++)
        {
            chance.State = state;
            for (var i = 0; i < which; i++)
            {
                _ = chance.Value;
            }

            if (chance.Value is var draw && draw >= from && draw < below)
            {
                chance.State = state;
                return;
            }
        }
    }

    /// <summary>A skill that only counts how often it is cast.</summary>
    protected sealed class Counter() : SkillViewModel(new BasicMeleeActiveSkillModel { Name = "counter", BaseRange = 50, BaseNumberOfTargets = 1 }, null)
    {
        public int Casts { get; private set; }

        // Leaves the targets untouched, so a test reads from Casts alone how often the skill got
        // as far as running.
        protected override bool Run(Cast cast, List<ObjectRef> targets)
        {
            Casts++;
            return false;
        }
    }
}
