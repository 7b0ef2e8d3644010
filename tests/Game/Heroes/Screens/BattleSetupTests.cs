/*
 * Tests the panel that shows the player's formation before a battle and starts it by a press or by
 * a countdown. Show opens the panel with a callback that counts in begun, and the tests chain
 * conditions, a countdown or another attacker onto the panel it returns. Taps and Game.Run then
 * drive the panel, and begun tells whether the battle would have started. Several rounds in one
 * test share the counter, so the expected number grows from round to round.
 */
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.Heroes.Screens;

/// <summary>The last look before a battle.</summary>
public class BattleSetupTests : StageFixture
{
    /// <summary>
    /// xUnit makes a new instance for each test, so the count starts at 0.
    /// </summary>
    private int begun;

    private static BattleSetupPanelScript Panel => BattleSetupPanelScript.Instance;

    [Fact]
    public void The_formation_that_the_player_sees_is_saved_and_sent()
    {
        var isStrongEnough = false;
        // The second clause lets an empty formation pass this condition, so the refusal below
        // comes from the panel's own check for heroes. With a hero present, isStrongEnough
        // decides.
        Show().WithProceedCondition(() => isStrongEnough || FormationManager.Instance.GetActiveFormationHeroes(false).Count == 0);
        Tap("2", Panel.Object);
        Panel.AttackerFormationScript.RemoveHeroAt(Panel.AttackerFormationScript.Formation.HeroIdByPosition.Keys.Single());
        Tap("To Battle");
        Assert.StartsWith("There are no heroes in the selected formation.", OkayDialog.Instance.DialogText.Text);
        Tap("Ok");

        Panel.AttackerFormationScript.AssignHero(FirstHero, 3);
        Tap("To Battle");
        // The condition refuses, so no battle begins and the panel stays open, yet the formation
        // has already been saved.
        Assert.Equal((0, true), (begun, Panel.IsOpen));
        Assert.Equal("Formation saved.", TransientNotifcationPopup.Instance.NotificationsGrid.Object.GetAllBelow<Label>().Last().Text);
        isStrongEnough = true;
        Tap("To Battle");
        Assert.Equal((1, false), (begun, Panel.IsOpen));

        // Both the formation picked by "2" and the hero's place in it have to come back from the
        // store.
        Restart();
        Assert.Equal(FormationKey.PVE_2, Heroes.GetActiveFormationKey(FormationKey.PVE_1));
        Assert.Equal(3, FormationManager.Instance.GetFormationPosition(FirstHero));
    }

    [Fact]
    public void A_press_stops_the_clock_and_only_the_next_one_begins()
    {
        Show().WithAutoProceed(5);
        // 5 - 1.5 leaves 3.5 seconds, which the button rounds up to 4.
        Game.Run(1.5);
        Tap("Cancel (4)");
        // Longer than the whole countdown, so a clock that was merely paused or started again
        // would show here.
        Game.Run(6);
        Assert.Equal(0, begun);
        Tap("To Battle");
        Assert.Equal(1, begun);

        Show().WithAutoProceed(5);
        // 4.5 seconds are too few; one more makes 5.5 and passes the limit.
        Game.Run(4.5);
        Assert.Equal(1, begun);
        Game.Run(1);
        Assert.Equal(2, begun);

        // Closing the panel must stop the clock too, or a battle would begin with no panel in
        // sight.
        Show().WithAutoProceed(5);
        Tap("CloseButton", Panel.Object);
        Game.Run(6);
        Assert.Equal(2, begun);

        Show().WithAutoProceed(5);
        // Opening a hero's details counts as a press. The popup is closed afterwards so that it
        // does not lie over the next round.
        Tap(Panel.AttackerFormationScript.FormationSlots.First(slot => slot.Tile != null).Tile!.Object);
        Game.Run(6);
        Assert.Equal((2, true), (begun, HeroDetailsPopup.Instance.IsOpen));
        HeroDetailsPopup.Instance.Close();

        Show().WithAutoProceed(5);
        var slots = Panel.AttackerFormationScript.FormationSlots;
        // The pointer goes down and moves but is not released, so the clock has to stop while the
        // hero is still being dragged.
        Game.Input.PointerDown(slots.First(slot => slot.Tile != null).Tile!.Object.Position);
        Game.Input.PointerMove(slots.First(slot => slot.Tile == null).Object.Position);
        Game.Run(6);
        Assert.Equal(2, begun);
    }

    /// <summary>Who wants no spells has had his look.</summary>
    [Fact]
    public void Spells_call_the_player_once()
    {
        Heroes.GetFormation(FormationKey.PVE_1).HeroIdsOfActiveSpells = [];
        var display = Show().AttackerFormationScript;
        Assert.True(display.SpellsAttentionObject!.Active);
        Tap("Spells", Panel.Object);
        Tap("Take These");
        // The list is empty before and after, but confirming the choice counts as a change and
        // puts out the reminder.
        Assert.Equal((true, false), (display.HasChanges, display.SpellsAttentionObject.Active));
        Assert.Empty(display.Formation.HeroIdsOfActiveSpells!);
    }

    [Fact]
    public void Another_player_can_be_shown_as_the_attacker()
    {
        var rival = new PlayerInfo { PlayerId = "rival", Name = "Ysolde", HeroFormations = new() { [FormationKey.PVE_1] = new() { HeroIdByPosition = new() { [4] = 7 } } } };
        // The formation holds just the id 7. The hero and his items come from these caches, which
        // are filled before the panel is asked to show the rival.
        Heroes.CacheOpponentHeroes(new() { PlayerId = rival.PlayerId, PlayerHeroes = [HeroFactory.Instance.GetNewHeroModel(7, TalentLevel.Poor, HeroBackground.Vampire, FirstHero.ActiveJob.Job.Id)] });
        Items.CachePlayerItems(new() { PlayerId = rival.PlayerId, Items = [] });
        var display = Show().WithAttackerFormationOf(rival, FormationKey.PVE_1).AttackerFormationScript;
        Assert.Equal((7, false), (display.Heroes.Single().Id, display.IsEditable));
    }

    private BattleSetupPanelScript Show()
    {
        var stage = Worlds[0].TileDefinitions.OfType<FiniteStage>().First();
        Panel.Show(() => begun++, null).WithAttackerFormation(FormationKey.PVE_1).WithStage(stage, CreepLevel, 1, ZoneMode.Normal);
        // One step lets the panel take up its new content before a test taps on it.
        Game.Step();
        return Panel;
    }
}
