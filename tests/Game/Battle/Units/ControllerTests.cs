/*
 * Puts one fighter on the field and watches how BaseUnitController walks, faces and strikes.
 * Fighter builds the unit around the three Counter fields, whose casts are counted, and takes its
 * body from the pool. A test then adds foes, may strip the fighter down with KeepOnlyMainAttack,
 * and sets the object active to begin. Between short runs it reads the casts, the figure and the
 * sign of the body's X scale, which is negative when looking left.
 */
using Vellumbra.Figures;
using Vellumbra.Tests.Battle.Skills;

namespace Vellumbra.Tests.Battle.Units;

public sealed class ControllerTests : BattleFixture
{
    private readonly Counter triggered = new();
    private readonly Counter active = new();
    private readonly Counter main = new();

    [Theory]
    [InlineData("", 1, 1, 0)]
    [InlineData("silenced", 0, 0, 2)]
    [InlineData("stunned", 0, 0, 0)]
    [InlineData("at the main base", 0, 0, 2)]
    [InlineData("with a manual skill", 1, 0, 1)]
    [InlineData("alone", 0, 0, 0)]
    public void Triggered_skills_come_first_then_active_ones_then_the_main_attack(string state, int triggers, int actives, int mains)
    {
        var unit = Fighter("HumanoidTemplate", UnitSide.Player, Vector2.Zero);
        var controller = unit.Get<BaseUnitController>()!;
        switch (state)
        {
            case "silenced":
                controller.AddSilence();
                break;
            case "stunned":
                controller.AddStun();
                break;
            case "with a manual skill":
                active.IsManualCast = true;
                break;
        }

        if (state != "alone")
        {
            // Without a figure blows land at once, so that the next follows after the pause between two casts.
            unit.Object.Find("Body")!.Destroy();
            Unit(UnitSide.Enemy, 2, 0, state == "at the main base" ? "MainBase" : "Creep");
            main.IsMainAttack = true;
        }

        unit.Object.Active = true;
        // The time is enough for two casts. Normally the triggered skill takes the first and the
        // active one the second; a manual skill leaves the second to the main attack. Silenced, or
        // with just the main base in reach, the fighter spends both on the main attack, and alone
        // it does not even use the triggered skill.
        Game.Run(0.15);
        Assert.Equal((triggers, actives, mains), (triggered.Casts, active.Casts, main.Casts));
    }

    [Fact]
    public void A_blow_lands_when_the_clip_says_so_unless_a_stun_comes_between()
    {
        var unit = Fighter("HumanoidTemplate", UnitSide.Player, Vector2.Zero);
        KeepOnlyMainAttack(unit);
        Foe(2);
        unit.Object.Active = true;
        var figure = unit.Object.GetBelow<Figure>()!;
        Game.Run(0.05);
        // The swing has begun, but the cast comes at a later moment of the clip.
        Assert.Equal((0, true), (main.Casts, figure.Action is "Slash" or "Jab"));
        Game.Run(0.3);
        Assert.Equal(1, main.Casts);

        Game.Run(0.1);
        Assert.True(figure.Action is "Slash" or "Jab");
        SceneObjectUtils.TryStun(unit.Object, 1, 1);
        Game.Run(0.9);
        // The stun has ended the swing that was showing, and no further blow has landed while it
        // lasts.
        Assert.Equal((1, null, "Stunned"), (main.Casts, figure.Action, figure.Expression));

        // Level managers set a hero up again between two levels: the stun that still runs must end as if nothing had happened.
        var controller = unit.Get<BaseUnitController>()!;
        controller.Setup(unit.Combatant!, UnitSide.Player, Vector2.Zero);
        Assert.True(controller.IsStunned);
        Game.Run(0.2);
        Assert.False(controller.IsStunned);
        // A new stun must work at once. If Setup cleared a count of stuns and the old one then
        // took one off, the count would be -1 and this call would only bring it to 0.
        controller.AddStun();
        Assert.True(controller.IsStunned);
    }

    [Fact]
    public void Who_strikes_on_the_way_to_the_target_s_side_looks_at_the_target_until_the_swing_is_over()
    {
        var unit = Fighter("HumanoidTemplate", UnitSide.Player, Vector2.Zero);
        KeepOnlyMainAttack(unit);
        // The foe is just 1 to the left, so a place beside it may lie to the right of the fighter;
        // facing the way it walks would then turn its back on the foe.
        Foe(-1, 3.4f);
        unit.Object.Active = true;
        Game.Run(0.05);
        Assert.Equal((0, true, true), (main.Casts, unit.Object.GetBelow<Figure>()!.Action is "Slash" or "Jab", unit.Body!.LocalScale.X < 0));
        Game.Run(0.4);
        // The blow has landed, but the swing still shows, and until it ends the fighter has to
        // keep facing the foe.
        Assert.Equal((1, true, true), (main.Casts, unit.Object.GetBelow<Figure>()!.Action is "Slash" or "Jab", unit.Body.LocalScale.X < 0));
    }

    [Fact]
    public void Who_walks_to_the_target_s_side_looks_at_the_target_on_the_way()
    {
        var unit = Fighter("HumanoidTemplate", UnitSide.Player, Vector2.Zero);
        KeepOnlyMainAttack(unit);
        Foe(-1, 10);
        unit.Object.Active = true;
        Game.Run(0.5);
        Assert.Equal((Figure.Run, true), (unit.Object.GetBelow<Figure>()!.Stance, unit.Body!.LocalScale.X < 0));
    }

    [Fact]
    public void Who_is_drawn_to_both_sides_does_not_turn_to_and_fro()
    {
        var unit = Fighter("HumanoidTemplate", UnitSide.Player, Vector2.Zero);
        KeepOnlyMainAttack(unit);
        var foe = Foe(-10, 5);
        unit.Object.Active = true;
        var turns = 0;
        for (var i = 0; i < 30; i++)
        {
            // The foe changes sides at each step, so a fighter that faced it at once would turn
            // about 30 times.
            foe.Object.Position = new Vector2(i % 2 == 0 ? -10 : 10, 5);
            var before = unit.Body!.LocalScale.X;
            Game.Step();
            turns += before == unit.Body.LocalScale.X ? 0 : 1;
        }

        Assert.InRange(turns, 1, 2);
    }

    [Fact]
    public void Who_cheers_in_the_middle_of_a_blow_strikes_anew()
    {
        var unit = Fighter("HumanoidTemplate", UnitSide.Player, Vector2.Zero);
        KeepOnlyMainAttack(unit);
        Foe(2);
        unit.Object.Active = true;
        Game.Run(0.05);
        // Cheer takes the place of the clip before the blow has landed, so the controller has to
        // give that blow up and begin another instead of waiting for its moment.
        unit.Object.GetBelow<Figure>()!.Play("Cheer");
        Game.Run(3);
        Assert.True(main.Casts > 0);
    }

    [Fact]
    public void A_unit_walks_to_its_target_and_without_one_to_its_destination()
    {
        var unit = Fighter("HumanoidTemplate", UnitSide.Player, new Vector2(0, 30));
        KeepOnlyMainAttack(unit);
        unit.Object.Active = true;
        Game.Run(8);
        // Precision 0 compares rounded numbers: 27.5 becomes 28, so heights from 27.5 to 28.5
        // pass. The unit rests short of its destination at 30.
        Assert.Equal(27.5f, unit.Object.Position.Y, 0);
        Assert.Equal(Figure.Idle, unit.Object.GetBelow<Figure>()!.Stance);

        var foe = Foe(-15, 27);
        Game.Run(0.2);
        Assert.Equal((foe.Object, Figure.Run, true), (unit.Get<BaseUnitController>()!.CurrentTarget, unit.Object.GetBelow<Figure>()!.Stance, unit.Body!.LocalScale.X < 0));
        Game.Run(5);
        // With a range of 3 the unit stops near the foe and does not walk into it.
        Assert.InRange(Vector2.Distance(unit.Object.Position, foe.Object.Position), 1, 4);
    }

    [Fact]
    public void A_dying_unit_may_cast_its_last_skill_before_its_body_is_put_away()
    {
        var unit = Fighter("HumanoidTemplate", UnitSide.Player, Vector2.Zero);
        ((HealthTriggeredSkillInstance)unit.Combatant!.TriggeredSkills[0]).HealthPercentageToTrigger = 0.05;
        Foe(2);
        unit.Object.Active = true;
        Game.Step();
        // The limit was lowered to 0.05 because the 1 set by Fighter would let the skill go off at
        // full health. Death meets the lower limit, and the cast and the return to the pool then
        // fall within one step.
        Assert.Equal(0, triggered.Casts);
        unit.Kill();
        Game.Step();
        Assert.Equal((1, true), (triggered.Casts, unit.Object.IsPooled));
    }

    private static void KeepOnlyMainAttack(AIInterface unit)
    {
        unit.Combatant!.TriggeredSkills.Clear();
        unit.Combatant.Skills.Clear();
    }

    private AIInterface Fighter(string template, UnitSide side, Vector2 destination)
    {
        (main.Range, main.CoolDown) = (3, 1);
        // A limit of 1 is met even at full health, and the repeat count allows a single cast.
        var health = new HealthTriggeredSkillInstance { Skill = triggered, MaxRepeatCount = 1, HealthPercentageToTrigger = 1 };
        var unit = new UnitViewModel(new BasicUnitModel { Name = "Fighter", Speed = 1 }, null, main, [active], [], null, null, null) { Health = 1000, TriggeredSkills = [health] };
        var body = Game.Pools.Take(Game.Templates.Find(template));
        var ai = body.Get<AIInterface>()!;
        ai.SetUnit(unit, side, isBoss: false);
        body.Get<BaseUnitController>()!.Setup(unit, side, destination);
        return ai;
    }
}
