/*
 * Fights for tiles on the shipped first world and follows each battle from its start through the
 * result popup back to the map. Most tests enter a zone, begin a stage and step the game while
 * Strike fells one side, then read the popup, the zone progress, the statistics or a saved record.
 * Victories are recorded before the popup is closed, and several tests depend on that order.
 * Others interfere midway with a potion, a new hero, a surrender or a popup that can't be shown.
 */
namespace Vellumbra.Tests.Levels;

/// <summary>Battles for tiles, from the first blow to the map.</summary>
public class StageBattleTests : StageFixture
{
    private const int Meadow = 0;
    private const int Castle = 10;

    [Fact]
    public void A_new_player_walks_from_the_first_tile_to_the_castle_and_into_the_next_zone()
    {
        Enter(0);
        Fight(Meadow, new(0, 0), win: false);
        Assert.Equal("Defeat", Result.Title.Text);
        Tap("Return to Map");
        Assert.Empty(Stages.CurrentZoneProgress!.CompletedTiles);

        Fight(Meadow, new(0, 1), win: true);
        // The tile is in the save while the result is still open, so quitting at this point loses
        // nothing.
        Assert.Equal([new Coordinate(0, 1)], Saved().CurrentZoneProgress!.CompletedTiles);
        Tap("Return to Map");
        Load(Saved());
        Stages.RestoreMapView();
        Assert.Equal([new Coordinate(0, 1)], Stages.CurrentZoneProgress!.CompletedTiles);
        Assert.False(Stages.IsBattleRunning());

        Fight(Castle, new(0, 2), win: true);
        Assert.True(Stages.IsZoneComplete(0, 0));
        // The won castle has already taken the player out of the zone. The button below leads on
        // from there into zone 1.
        Assert.False(Stages.IsInZone());
        Tap("Next Zone");
        Assert.Equal(1, Stages.CurrentZoneProgress!.ZoneId);
        // Two tiles were won, (0, 1) and the castle at (0, 2). The lost fight for (0, 0) does not
        // count.
        Assert.Equal((2, 1), (GameStats.AllTimeStatistics[PlayerStatistic.TilesCompleted], GameStats.AllTimeStatistics[PlayerStatistic.ZonesCompleted]));
        RunUntil(() => Struggle.Enemies.Count > 0, 2);

        Fight(Meadow, new(0, 1), win: false);
        Press(Key.Escape);
        Assert.False(Result.IsOpen);

        // The next zone's horde has yet to be earned.
        Enter(0, ZoneMode.Horde);
        // Enter has marked zone 0 as won in normal mode, which opens its horde but does nothing
        // for zone 1.
        Fight(Castle, new(0, 2), win: true);
        Assert.False(Result.NextZoneButton.Object.Active);
    }

    /// <summary>The Meadow's levels, and all who come in them.</summary>
    [Theory]
    [InlineData(ZoneMode.Normal, 3, 3)]
    [InlineData(ZoneMode.Endurance, 9, 9)]
    [InlineData(ZoneMode.Horde, 1, 3)]
    public void A_horde_comes_at_once_and_endurance_takes_three_times_as_long(ZoneMode mode, int levels, int enemies)
    {
        Enter(0, mode);
        Begin(Meadow, new(0, 1));
        var (battle, seen) = (FiniteLevelManager.Instance, 0);
        RunUntil(
            () =>
            {
                // Counted before the blow, and the blow fells all who stand there, so nobody is
                // counted on two steps. Normal gives three levels of one enemy each, endurance
                // nine, and the horde all three in one level.
                seen += battle.Enemies.Count(enemy => !enemy.IsDead);
                return Strike(UnitSide.Enemy) && Result.IsOpen;
            },
            60);
        Assert.Equal((levels, enemies), (battle.CurrentLevel, seen));
        Assert.Equal("Victory!", Result.Title.Text);
    }

    [Fact]
    public void Nobody_sees_the_field_before_somebody_stands_on_it()
    {
        Enter(0);
        Game.Run(3);
        Begin(Meadow, new(0, 1));
        RunUntil(
            () =>
            {
                // Checked inside the condition, so it holds on each step up to and including the
                // one on which the first enemy appears.
                Assert.InRange(ScreenTransitionScript.Instance.BlackSprite.Alpha, 0.9f, 1);
                return FiniteLevelManager.Instance.Enemies.Count > 0;
            },
            2);
    }

    [Fact]
    public void A_preview_names_those_who_come()
    {
        Enter(0);
        var stage = Begin(Castle, new(0, 2));
        // The preview needs the same level, mode and tile as the battle. The seed comes from (0,
        // 2), the tile begun above, and another tile's seed could foretell other enemies.
        var enemies = new TileEnemies(stage, CreepLevel, RandomGenerator.GetTileSeed(0, 2), ZoneMode.Normal);
        var battle = FiniteLevelManager.Instance;
        for (var level = 1; level <= stage.NumberOfLevels; level++)
        {
            RunUntil(() => battle.CurrentLevel == level && battle.Enemies.Count > 0, 10);
            // The last level is the bosses' and has its own method; the levels before it are
            // waves.
            var foretold = level < stage.NumberOfLevels ? enemies.GetWave(level) : enemies.GetBosses();
            // Name, health and order must all agree. The comparison comes before the blow, while
            // the wave is still complete.
            Assert.Equal(foretold.Select(unit => (unit.Name, unit.Health)), battle.Enemies.Select(enemy => (enemy.Ai.Value!.Combatant!.Name, enemy.Ai.Value.Combatant.Health)));
            Strike(UnitSide.Enemy);
        }
    }

    /// <summary>Zone 11 is the daily one.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(0, true)]
    [InlineData(11, true)]
    public void A_won_castle_is_the_players_while_its_result_is_still_to_be_seen(int zone, bool repeats)
    {
        Enter(zone);
        Stages.AutoRepeatZone = repeats;
        Fight(Castle, new(0, 2), win: true);
        // With repeats the popup closes by itself and the zone is entered again with auto conquest
        // on. Without them it is still open when the record is saved below.
        if (repeats)
        {
            RunUntil(() => !Result.IsOpen, 6);
            Assert.Equal((zone, true), (Stages.CurrentZoneProgress!.ZoneId, Stages.IsAutoConquestOn()));
        }

        Load(Saved());
        Assert.Equal(repeats, Stages.IsInZone());
        // Zone 0 becomes complete and leaves the daily count at 0. The daily zone does the
        // reverse: its conquest is counted, and zone 0 stays unwon.
        Assert.Equal((zone == 0, zone == 0 ? 0 : 1), (Stages.IsZoneComplete(0, 0), Stages.GetCurrentWorldProgress()!.DailyZoneConquestCount));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_potion_of_haste_can_be_drunk_in_the_middle_of_a_battle(bool survival)
    {
        Items.AddItem(500000, 1, 1, 0, false);
        Enter(survival ? 10 : 0);
        // Entering zone 10 starts survival by itself, while an ordinary zone waits for a tile to
        // be chosen.
        if (!survival)
        {
            Begin(Meadow, new(0, 1));
        }

        Game.Run(1);
        Tap("Bag");
        Tap("Potions");
        Tap(BagPanelScript.Instance.ItemsGrid.Object.GetBelow<Button>()!.Object);
        Tap("ItemUseButton");
        Assert.Equal(2.5f, Game.TimeScale);
        Press(Key.Escape);
        // Escape closes what is open over the battle and must not end the battle.
        Assert.True(Stages.IsStageRunning);
    }

    [Fact]
    public void Those_who_fight_feel_a_potion_at_once_but_it_heals_nobody()
    {
        Enter(0);
        Begin(Meadow, new(0, 1));
        RunUntil(() => FiniteLevelManager.Instance.PlayerHeroes.Count > 0, 2);
        var hero = FiniteLevelManager.Instance.PlayerHeroes.Values.First().Ai.Value!;
        // Half health makes a change of the fraction visible; at full health it would stay at 1
        // even if the potion healed.
        hero.SetCurrentHealth(hero.MaxHealth / 2);
        var (damage, health) = (hero.Damage, hero.MaxHealth);
        AppliedBonusHelper.AddOrIncrementEffect(BonusType.Damage, 5, 0.5, false);
        AppliedBonusHelper.AddOrIncrementEffect(BonusType.Health, 5, 0.5, false);
        Assert.True(hero.Damage > damage && hero.MaxHealth > health);
        // Current health grows along with the maximum: 50 of 100 would become 75 of 150, still one
        // half.
        Assert.Equal(0.5, hero.HealthFractionAsDouble, 6);
    }

    [Fact]
    public void Who_comes_by_letter_during_a_battle_waits_at_home()
    {
        Player.CaptainLevel = 20;
        // One active spell is needed to show below that the very same object survives the hero's
        // arrival, with its state.
        Heroes.GetFormation(FormationKey.PVE_1).HeroIdsOfActiveSpells = [FirstHero.Id];
        Enter(0);
        Begin(0, new(0, 1));
        RunUntil(() => FiniteLevelManager.Instance.Enemies.Count > 0, 2);
        var spell = Assert.Single(SpellManager.Instance.ActiveSpells);
        Items.AddItem(600110, 1, notify: false);
        Items.UseItem(600110, 1, 1, 0);
        Assert.Same(spell, Assert.Single(SpellManager.Instance.ActiveSpells));
        // The newcomer may not join the formation while the battle runs. Surrendering brings the
        // player home, and then both are in it.
        Assert.Single(FormationManager.Instance.GetActiveFormationHeroes(false));

        Stages.SurrenderBattle();
        Assert.Equal(2, FormationManager.Instance.GetActiveFormationHeroes(false).Count);
    }

    [Fact]
    public void Giving_up_counts_once_whenever_the_answer_comes()
    {
        Enter(0);
        Begin(Meadow, new(0, 1));
        // So early that the units may still be on their way. The surrender leaves an empty result,
        // and three seconds later nobody from that battle may have appeared beside the struggle's
        // hero.
        Game.Run(0.2);
        Tap("Give Up");
        Tap("Yes");
        Assert.Equal(("Defeat", true), (Result.Title.Text, Result.EmptyLabel.Active));
        Game.Run(3);
        Assert.Same(Struggle.PlayerHeroes[0].Body, Assert.Single(Game.Scene.WithTag("Hero")));
        Tap("Return to Map");

        Begin(Meadow, new(0, 1));
        RunUntil(() => FiniteLevelManager.Instance.Enemies.Count > 0, 2);
        Tap("Give Up");
        // The battle is lost while the question is still open. The dialog has to close with it, or
        // a late yes would end the battle again.
        RunUntil(() => Strike(UnitSide.Player) && Result.IsOpen, 5);
        Assert.False(YesNoDialog.Instance.IsOpen);
        var gold = Gold;
        Stages.SurrenderBattle();
        // Surrendering after the end must not pay the consolation a second time.
        Assert.Equal(gold, Gold);
    }

    [Fact]
    public void A_battle_that_is_won_can_not_be_given_up_while_the_last_enemy_falls()
    {
        Enter(0);
        Begin(Meadow, new(0, 1));
        // Stops in the gap between the end of the battle and its popup, where the manager no
        // longer runs but no result is open yet.
        RunUntil(() => Strike(UnitSide.Enemy) && !FiniteLevelManager.Instance.IsRunning, 60);
        Assert.False(Result.IsOpen);
        Stages.SurrenderBattle();
        RunUntil(() => Result.IsOpen, 2);
        Assert.Equal("Victory!", Result.Title.Text);
    }

    [Fact]
    public void A_result_that_can_not_be_shown_costs_nothing_and_holds_up_nobody()
    {
        ExpectsFailures = true;
        Enter(0);
        // Without its grid the popup fails when it is filled. The callback, the saved tile and the
        // items must come through all the same, and the count of one shows that nothing is booked
        // twice.
        Result.RewardItemGrid = null!;
        bool? won = null;
        Begin(Meadow, new(0, 1), one => won = one);
        RunUntil(() => Strike(UnitSide.Enemy) && won != null, 60);
        Assert.Equal((true, false), (won, Stages.IsBattleSeen));
        Assert.Equal([new Coordinate(0, 1)], Saved().CurrentZoneProgress!.CompletedTiles);
        Assert.Equal(1, GameStats.AllTimeStatistics[PlayerStatistic.TilesCompleted]);
        Assert.NotEqual(0, Items.GetItemCount(ItemHelper.ITEM_PARTS_ITEM_ID));
    }

    [Fact]
    public void Honour_that_rises_in_a_battle_is_told_when_its_result_has_been_seen()
    {
        Enter(0);
        Begin(Meadow, new(0, 1));
        foreach (var level in new[] { 4, 5 })
        {
            // Adds just what is missing to the next level, so the player rises to 4 and then to 5
            // in two steps. Both rises are expected in one dialog.
            ServerManager.Instance.AddCaptainExperience(LevelCurves.GetCaptainExperienceForLevel(level, 0) - Player.CaptainExp);
        }

        RunUntil(() => Strike(UnitSide.Enemy) && Result.IsOpen, 60);
        Assert.False(HonourLevelUpDialogScript.Instance.IsOpen);
        Tap("Return to Map");
        // The dialog opens on the step after the result has closed.
        Game.Step();
        Assert.Contains("add another hero to your formation!\nAuto Conquest unlocked!", HonourLevelUpDialogScript.Instance.DialogText.Text);
        Assert.True(HonourLevelUpDialogScript.Instance.IsOpen);
    }

    [Theory]
    [InlineData("Cancel (5)")]
    [InlineData("NextStatButton")]
    public void Conquest_goes_on_by_itself_unless_the_player_objects_or_looks_closer(string pressed)
    {
        Enter(0);
        Stages.CurrentZoneProgress!.ShouldAutoConquest = true;
        var wins = 0;
        Fight(Meadow, new(0, 1), win: true, _ => wins++);
        Game.Run(2);
        // The countdown starts at 5 and two seconds have passed. The popup closes itself when the
        // rest has run out, and that counts as the player's consent.
        Assert.Equal("Cancel (3)", Result.NextZoneButtonLabel.Text);
        RunUntil(() => !Result.IsOpen, 4);
        Assert.Equal(1, wins);

        Fight(Meadow, new(0, 1), win: true, _ => wins++);
        // Pressed at once, because the label reads "Cancel (5)" only during the first second. Ten
        // seconds are twice the countdown, so a popup still open then has truly stopped counting.
        Tap(pressed);
        Game.Run(10);
        Assert.True(Result.IsOpen);
        Tap("Return to Map");
        Assert.Equal(2, wins);
    }
}
