/*
 * Works the spell bar and the popup that fills its slots, as a logged-in player would. The
 * constructor logs in with four heroes, and the formation field places the same four; tests change
 * its list of active spells. Tests of a single button go through TakeTheField, then set the
 * cooldown by hand and press, cast or let time run. A cooldown back at its full length tells that
 * the spell was cast.
 */
using Vellumbra.Text;

namespace Vellumbra.Tests.Battle.Spells;

/// <summary>The real spell bar and popup, with four heroes: an archer, a mage, a swordsman and a villager, numbered from 7.</summary>
public class SpellTests : ScreenFixture
{
    private readonly HeroFormation formation = new() { HeroIdByPosition = new() { [0] = 7, [1] = 8, [2] = 9, [3] = 10 }, HeroIdsOfActiveSpells = [7, 7, 9] };

    public SpellTests()
    {
        var heroes = new[] { 1, 2, 6, 25 }.Select((job, i) => HeroFactory.Instance.GetNewHeroModel(7 + i, TalentLevel.Talented, HeroBackground.Farmer, job)).ToList();
        OfflineGame.LogIn(new()
        {
            PlayerInfo = new() { PlayerId = "me", Name = "Me", CaptainLevel = 24 },
            StateHeroData = new() { PlayerId = "me", PlayerHeroes = heroes, HeroIdsOfActiveSpells = [] },
        });
    }

    private static SpellManager Spells => SpellManager.Instance;

    private static List<SpellButtonScript> Buttons => [.. Spells.SpellGrid!.Object.GetAllBelow<SpellButtonScript>()];

    [Fact]
    public void Each_chosen_hero_of_the_roster_brings_one_spell()
    {
        Spells.ShowSpells();
        // A repeated hero counts once, 99 is not in the roster and drops out, the chosen order is
        // kept, and null is replaced by a list in the formation too.
        foreach (var (chosen, expected) in new (List<int>? Chosen, int[] Expected)[] { ([7, 7, 9], [7, 9]), ([99, 10, 8], [10, 8]), (null, []), ([9, 7], [9, 7]) })
        {
            formation.HeroIdsOfActiveSpells = chosen!;
            Spells.SetActiveSpells(formation);
            // The second call must replace the buttons of the first, not add to them.
            Spells.SetActiveSpells(formation);
            Game.Step();
            Assert.Equal(expected, Spells.GetHeroIdsOfActiveSpells());
            Assert.Equal(expected.Length, Buttons.Count);
            Assert.NotNull(formation.HeroIdsOfActiveSpells);
        }
    }

    [Theory]
    [InlineData(11, 4, 0, true)]
    [InlineData(11, 4, 1, false)]
    [InlineData(12, 4, 1, true)]
    [InlineData(23, 4, 2, false)]
    [InlineData(24, 4, 2, true)]
    [InlineData(1000, 4, 3, false)]
    [InlineData(30, 1, 0, true)]
    [InlineData(30, 1, 1, false)]
    [InlineData(30, 0, 0, false)]
    public void Slots_open_with_honour(int honour, int placed, int chosen, bool expected)
    {
        // Honour 11 gives one slot, 12 a second and 24 a third, while 1000 gives no fourth. The
        // placed heroes set a limit too: at honour 30 with one hero placed, one chosen spell
        // leaves nothing open.
        Player.CaptainLevel = honour;
        Assert.Equal(expected, SpellManager.HasEmptyUsableSpellSlots(new()
        {
            HeroIdByPosition = new(formation.HeroIdByPosition.Take(placed)),
            HeroIdsOfActiveSpells = [.. formation.HeroIdByPosition.Values.Take(chosen)],
        }));
    }

    [Fact]
    public void A_button_tells_why_its_hero_can_not_cast()
    {
        var (button, caster) = TakeTheField();
        var (controller, name) = (caster.Get<BaseUnitController>()!, Markup.Literal(caster.Get<AIInterface>()!.Combatant!.Name));
        var cooldown = button.Skill!.BaseCoolDown;

        button.Skill.CooldownRemaining = cooldown / 2;
        Expect($"{name}\n{cooldown / 2:n1}s", 0.5f);
        controller.AddSilence();
        controller.AddStun();
        // Silence is named before stun, and either replaces the seconds, but the cover still shows
        // the half cooldown.
        Expect($"[FF00FF]{name}\nSilenced[-]", 0.5f);
        button.Skill.CooldownRemaining = 0;
        button.Cast();
        // No cooldown has started, so the cast was refused.
        Assert.Equal(0, button.Skill.CooldownRemaining);
        controller.RemoveSilence();
        Expect($"[FFEB04]{name}\nStunned[-]", 0);
        controller.RemoveStun();
        Expect(name, 0);

        Game.Pools.Return(caster);
        Expect($"[FF5F00]{name}\nDied[-]", 1);
        button.Skill.CooldownRemaining = 5;
        Game.Run(1);
        // Without its hero on the field the cooldown stands still; otherwise a second would have
        // been taken off.
        Assert.Equal(5, button.Skill.CooldownRemaining);

        void Expect(string text, float covered)
        {
            // No frame runs between most of the changes, so the button is brought up to date by
            // hand before it is read.
            button.Refresh();
            Assert.Equal((text, covered), (button.CooldownTimerLabel.Text, button.CooldownTimerDisableSprite.Fill));
        }
    }

    [Fact]
    public void A_ready_spell_waits_for_the_player_unless_all_are_cast_by_themselves()
    {
        var (button, _) = TakeTheField();
        button.Skill!.CooldownRemaining = 0.5f;
        Game.Run(1);
        // The cooldown has run out and stays at 0: a cast would have set it back to its full
        // length.
        Assert.Equal(0, button.Skill.CooldownRemaining);
        button.Button.Press();
        Assert.Equal(button.Skill.BaseCoolDown, button.Skill.CooldownRemaining);

        Spells.AutoCast = true;
        button.Skill.CooldownRemaining = 0.5f;
        Game.Run(1);
        // Ready after about half a second, the spell cast itself, and the new cooldown has run for
        // the rest of the second.
        Assert.InRange(button.Skill.CooldownRemaining, button.Skill.BaseCoolDown - 1, button.Skill.BaseCoolDown);
        Assert.False(button.Button.CanUse);
    }

    [Theory]
    [InlineData(8)]
    [InlineData(9)]
    public void A_press_is_refused_while_there_is_nobody_to_strike(int heroId)
    {
        var (button, _) = TakeTheField(heroId);
        var refused = 0;
        Game.Canvas.Refused += _ => refused++;
        button.Skill!.CooldownRemaining = 0;
        button.Button.Press();
        Assert.Equal((0, 1), (button.Skill.CooldownRemaining, refused));
        Spells.AutoCast = true;
        Game.Run(1);
        // Automatic casting finds nobody either, but that does not count as another refused press.
        Assert.Equal(1, refused);

        (Spells.AutoCast, button.Skill.CooldownRemaining) = (false, 0);
        button.Refresh();
        BattleUnit.Spawn(UnitFactory.Instance.BuildScaledCreep(9, 9, 1, 1, 1), "Creep", UnitSide.Enemy, new Vector2(0, 4), default);
        button.Button.Press();
        Assert.Equal((button.Skill.BaseCoolDown, 1), (button.Skill.CooldownRemaining, refused));
    }

    [Fact]
    public void The_arrows_offer_the_spells_that_are_in_no_slot()
    {
        Player.CaptainLevel = 23;
        var told = 0;
        formation.HeroIdsOfActiveSpells = [7];
        SpellSelectPopupScript.Instance.ShowWithPlayerSpells(formation, () => told++);
        var popup = SpellSelectPopupScript.Instance;
        Assert.Equal([7, -1, -1], Shown());
        // Honour 23 opens two slots, so the third keeps its overlay.
        Assert.Equal([false, false, true], popup.SpellSlots.Select(slot => slot.DisableOverlay!.Object.Active));

        popup.NextSpell();
        Assert.Equal([8, -1, -1], Shown());
        popup.PrevSpell();
        popup.PrevSpell();
        // One step back returns to 7, the next goes round the end of the roster to 10.
        Assert.Equal([10, -1, -1], Shown());
        popup.ChangeSelectedSpellSlot(popup.SpellSlots[1], state: true);
        popup.NextSpell();
        popup.PrevSpell();
        // For the second slot 7, 8 and 9 are free. Forward from empty gives 7, and back from there
        // passes over 10, which the first slot holds, and lands on 9.
        Assert.Equal([10, 9, -1], Shown());

        popup.Cancel();
        Assert.Equal([7], formation.HeroIdsOfActiveSpells);
        popup.Proceed();
        // Cancel wrote nothing, yet the popup still knows the selection, and Proceed writes it
        // without the empty slot.
        Assert.Equal([10, 9], formation.HeroIdsOfActiveSpells);
        Assert.Equal((1, false), (told, popup.IsOpen));

        IEnumerable<int> Shown() => popup.SpellSlots.Select(slot => slot.HeroId);
    }

    /// <summary>The hero stands on the battlefield alone, and its button is ready for use.</summary>
    private (SpellButtonScript Button, SceneObject Caster) TakeTheField(int heroId = 10)
    {
        formation.HeroIdsOfActiveSpells = [heroId];
        FormationManager.Instance.SetActiveFormation("me", FormationKey.PVE_1, formation);
        // Heroes are numbered from 7, so hero 10 is found at index 3. The formation has to be
        // active before its heroes are asked for.
        var hero = FormationManager.Instance.GetFormationHeroes("me")[heroId - 7];
        var body = Heroes.HeroMap[hero] = BattleUnit.Spawn(hero, UnitSide.Player, default, default).Body!;
        Spells.ShowSpells();
        Spells.ResetSpellButtons();
        return (Buttons[0], body);
    }
}
