/*
 * Plays survival, dungeons and duels through to their results and checks what they leave in the
 * saved record, the statistics and the struggle at home. Each battle has its own level manager,
 * while StageManager decides which one is current. Units appear some time after a battle starts,
 * so the tests step the game until heroes or enemies exist before they touch them. Strike then
 * decides the fight, and the result popup or the callback tells how it ended.
 */
namespace Vellumbra.Tests.Levels;

/// <summary>Survival, dungeons and fights against other players.</summary>
public class OtherBattleTests : StageFixture
{
    private const int SurvivalZone = 10;

    [Fact]
    public void A_survival_run_goes_on_at_its_wave_with_those_who_lived_and_pays_at_its_end()
    {
        // The ids 1 and 2 are also the positions given to these heroes below, so the keys of
        // PlayerHeroes read the same either way.
        Heroes.Heroes.AddRange([HeroFactory.Instance.GetNewHero(1, TalentLevel.Poor, Player.PlayerId), HeroFactory.Instance.GetNewHero(2, TalentLevel.Poor, Player.PlayerId)]);
        var formation = Heroes.GetFormation(FormationKey.PVE_1);
        (formation.HeroIdByPosition, formation.HeroIdsOfActiveSpells) = (new() { [0] = FirstHero.Id, [1] = 1, [2] = 2 }, [2]);

        Enter(SurvivalZone);
        var run = ZorvaneLevelManager.Instance;
        RunUntil(() => run.Enemies.Count > 0, 2);
        // One hero is hurt and one is dead before the save. The odd value 7 can be recognised
        // after loading, where a full or recomputed health would differ.
        run.PlayerHeroes[1].Ai.Value!.SetCurrentHealth(7);
        run.PlayerHeroes[2].Ai.Value!.ApplyDamage(1e15, null, handleDeath: true);
        RunUntil(() => Strike(UnitSide.Enemy) && run.CurrentLevel == 3 && run.Enemies.Count > 0, 20);

        // Kills are counted as they happen. The same number is expected after the run has ended,
        // so the end must not add them a second time.
        var fallen = GameStats.AllTimeStatistics[PlayerStatistic.CreepsKilled];
        Assert.True(fallen >= 2);

        // Stands for a restart: the record is written, read back and given to the manager, and
        // RestoreMapView then resumes the run from it.
        Load(Saved());
        Stages.RestoreMapView();
        RunUntil(() => run.Enemies.Count > 0, 2);
        Assert.Equal((3, 7), (run.CurrentLevel, run.PlayerHeroes[1].Ai.Value!.CurrentHealth));
        Assert.DoesNotContain(2, run.PlayerHeroes.Keys);
        // The fallen hero is missing from the field, but the spell button remains and says why it
        // can't be used.
        Assert.Contains("Died", Assert.Single(Game.Scene.FindAll<SpellButtonScript>()).CooldownTimerLabel.Text);

        // Nobody listens there: the record waits for the next game, and the player is home.
        ServerManager.Instance.SetBaseUrl("http://127.0.0.1:1");
        Tap("Give Up");
        Tap("Yes");
        Assert.Equal("WAVE 3", Result.Title.Text);
        Assert.False(Stages.IsInZone());
        Assert.Same(Struggle, Stages.CurrentLevelManager);
        Assert.Equal((1, fallen), (GameStats.AllTimeStatistics[PlayerStatistic.SurvivalGamesPlayed], GameStats.AllTimeStatistics[PlayerStatistic.CreepsKilled]));
        // The dialog stays open while the server is being tried, so the test waits until that
        // attempt has failed and the dialog has gone.
        Hand.Until(Game, () => !FullScreenLoadDialog.Instance.IsOpen);
    }

    [Fact]
    public void A_dungeon_counts_its_victories_and_leaves_the_struggle_running()
    {
        var dungeon = Stages.DungeonDefinitions.Values.First(StageManager.IsDungeonOpenToday);
        Player.CaptainLevel = dungeon.HonourLevelRequired;
        Stages.RestoreMapView();
        // Level 2 is refused while level 1 has not been won, so no battle may be running after
        // this call.
        Stages.StartDungeon(dungeon.Id, 2);
        Assert.False(Stages.IsBattleRunning());

        Stages.StartDungeon(dungeon.Id, 1);
        RunUntil(() => DungeonLevelManager.Instance.Enemies.Count > 0, 2);
        Assert.Equal(dungeon.CreepStacksByLevel[1].Sum(stack => stack.Count), DungeonLevelManager.Instance.Enemies.Count);
        RunUntil(() => Strike(UnitSide.Enemy) && Result.IsOpen, 5);
        Assert.Equal(1, Stages.GetDungeonProgress(dungeon.Id).CompletionCountByRank![1]);
        Assert.False(Stages.IsBattleRunning());
        // The struggle's enemies return although the result has not been closed.
        RunUntil(() => Struggle.Enemies.Count > 0, 2);
    }

    [Fact]
    public void A_leap_back_leads_to_the_middle_of_a_horde_but_home_in_a_dungeon()
    {
        var dungeon = Stages.DungeonDefinitions.Values.First(StageManager.IsDungeonOpenToday);
        Player.CaptainLevel = dungeon.HonourLevelRequired;
        Enter(0, ZoneMode.Horde);
        Begin(0, new(0, 1));
        // The hero starts at 20 with a leap of 7. In a horde the leap ends at the battlefield's
        // centre, whatever that sum gives.
        var end = LeapFrom(20, FiniteLevelManager.Instance);
        Assert.Equal(WaypointManager.Instance.GetBattlefieldCentre().Y, end);

        Stages.StartDungeon(dungeon.Id, 1);
        // Here the distance counts: 20 - 7 = 13, towards home.
        Assert.Equal(13, LeapFrom(20, DungeonLevelManager.Instance));

        // The constraint lets one helper serve both managers, each being a BattleLevelManager of
        // its own type. Single requires a formation of one hero.
        float LeapFrom<T>(float y, BattleLevelManager<T> battle) where T : BattleLevelManager<T>
        {
            RunUntil(() => battle.PlayerHeroes.Count > 0, 2);
            var hero = battle.PlayerHeroes.Values.Single().Ai.Value!;
            hero.Object.Position = new(10, y);
            UnitFactory.Build(new RetreatActiveSkillModel { RetreatPrefabName = "Retreat", Distance = 7 })
                .Activate(hero.Combatant!, UnitSide.Player, hero.Object, hero.Object, [hero.Object], ignoreCooldown: true);
            // The target is read from the movement as soon as the skill has started, so the hero
            // need not arrive.
            return hero.Object.GetBelow<MoveTo>()!.EndPosition.Y;
        }
    }

    [Theory]
    [InlineData(UnitSide.Enemy, WinningPlayer.Attacker)]
    [InlineData(UnitSide.Player, WinningPlayer.Defender)]
    [InlineData(null, WinningPlayer.Draw)]
    public void Who_has_nobody_left_loses_and_time_makes_it_a_draw(UnitSide? fallen, WinningPlayer expected)
    {
        WinningPlayer? winner = null;
        StartDuel(one => winner = one.Winner);
        var duel = PvPLevelManager.Instance;
        RunUntil(() => duel.PlayerHeroes.Count > 0, 2);
        Assert.Single(duel.EnemyHeroes);
        // Null means that no side is struck and the time limit, cut to one second, ends the duel
        // instead. The four seconds below leave room for either way.
        if (fallen is { } side)
        {
            Strike(side);
        }
        else
        {
            duel.TimeLimit = 1;
        }

        RunUntil(() => Result.IsOpen, 4);
        Assert.False(Result.LootObject.Active);
        Tap("Return to Map");
        Assert.Equal(expected, winner);
        // A duel is played for nothing: no loot is shown above, and it does not enter the count of
        // PvP games.
        Assert.Equal(0, GameStats.AllTimeStatistics[PlayerStatistic.PvpGamesPlayed]);
    }

    [Fact]
    public void A_battle_that_begins_while_another_is_set_up_has_the_field_for_itself()
    {
        Enter(0);
        Begin(0, new(0, 1));
        // A fifth of a second is meant to fall within the setting up, so each new battle
        // interrupts one whose units may still be on their way.
        Game.Run(0.2);
        StartDuel(_ => Assert.Fail("It has no end."));
        Game.Run(0.2);
        Begin(0, new(0, 1));
        Game.Run(2);
        // The duel would bring a hero for each side, so a single one shows that neither it nor the
        // first battle placed anyone afterwards.
        Assert.Single(Game.Scene.WithTag("Hero"));
        Assert.True(FiniteLevelManager.Instance.IsRunning);
        Assert.False(PvPLevelManager.Instance.IsRunning);
    }

    /// <summary>
    /// Both sides use the player's own PVE_1 formation, so the duel is even until a test decides
    /// it.
    /// </summary>
    private static void StartDuel(Action<BattleResult> done) => FightRival(PvPMode.Duel, Heroes.GetFormation(FormationKey.PVE_1), done);
}
