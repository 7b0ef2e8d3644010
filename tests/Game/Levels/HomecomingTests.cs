/*
 * Fights two battles in a row for each ordered pair of six kinds, ending each by victory, defeat,
 * surrender or not at all, and then checks that home looks as it did before. Home is compared as
 * one string from Describe, taken once before the loop and again after each pair. The stage,
 * survival and rival helpers start the battles through the shared StageManager, so a value left
 * over from one pair would show up in a later one.
 */
namespace Vellumbra.Tests.Levels;

/// <summary>Whatever was fought, and however it has ended: the next battle begins afresh, and home is as it was.</summary>
public class HomecomingTests : StageFixture
{
    private static readonly Action[] Battles =
    [
        () => FightInZone(0, new(0, 1)),
        () => FightInZone(10, new(0, 2)),
        Survive,
        () => Stages.StartDungeon(Stages.DungeonDefinitions.Values.First(StageManager.IsDungeonOpenToday).Id, 1),
        () => FightRival(PvPMode.Duel),
        () => FightRival(PvPMode.ELO_9v9),
    ];

    [Fact]
    public void No_battle_leaves_anything_behind()
    {
        Player.CaptainLevel = 40;
        // The rune has to be in the bag before home is described, because FightRival puts the last
        // of the player's items into the formation.
        Items.AddItem(Items.ItemIndex.Values.OfType<RuneItem>().First(rune => rune.Name == "Starlit Rune of Might").Id, 1, notify: false);
        Stages.RestoreMapView();
        Game.Run(2);
        var home = Describe();
        // Strike returns true, so it fells a side on each step until the condition after it holds.
        // Survival opens no result for its victories, which is why passing wave 2 is enough there.
        // The empty end leaves the battle running into whatever comes next.
        Action[] ends =
        [
            () => RunUntil(() => Strike(UnitSide.Enemy) && (Result.IsOpen || (Stages.IsSurvivalRunning() && ZorvaneLevelManager.Instance.CurrentLevel > 2)), 60),
            () => RunUntil(() => Strike(UnitSide.Player) && Result.IsOpen, 10),
            Stages.SurrenderBattle,
            () => { },
        ];
        for (var i = 0; i < Battles.Length * Battles.Length; i++)
        {
            // The quotient and remainder by six give each ordered pair of battles once, while the
            // ends rotate at another pace. For i = 8 the pair is (1, 8) and (2, 2): the castle is
            // won, since 8 % 4 is 0, and then survival is surrendered.
            foreach (var (battle, end) in ((int, int)[])[(i / Battles.Length, i), (i % Battles.Length, i / ends.Length)])
            {
                Battles[battle]();
                Assert.DoesNotContain(Game.Scene.FindAll<SpellButtonScript>(), spell => spell.HasDied);
                RunUntil(() => Game.Scene.WithTag("Hero").Any(), 2);
                Assert.True(Stages.IsBattleRunning());
                Assert.True(UIUpdater.Instance.FollowCameraToggle!.Value);
                // Switched off on purpose, so that the check above fails in the next battle unless
                // its start switches the camera back on.
                UIUpdater.Instance.SetFollowCam(false);
                ends[end % ends.Length]();
                Result.Close();
            }

            // An empty end or a survival run may still be going on here, and home can be compared
            // only after it is over.
            if (Stages.IsBattleRunning())
            {
                Stages.SurrenderBattle();
                Result.Close();
            }

            Game.Run(2);
            Assert.Equal(home, Describe());
        }
    }

    private static void FightInZone(int stage, Coordinate tile)
    {
        Stages.EnterZone(Worlds[0], Worlds[0].ZoneDefinitions[0], null, ZoneMode.Normal, autoConquest: false);
        Begin(stage, tile);
    }

    /// <summary>Without a server that would keep the record.</summary>
    private static void Survive()
    {
        Stages.EnterZone(Worlds[0], Worlds[0].ZoneDefinitions[0], null, ZoneMode.Normal, autoConquest: false);
        Stages.StartSurvival(1, Worlds[0].TileDefinitions.OfType<ZorvaneStage>().First(), (_, _) => { });
    }

    /// <summary>With a rune that counts in no other battle.</summary>
    private static void FightRival(PvPMode mode) => FightRival(
        mode, new() { HeroIdByPosition = new() { [0] = FirstHero.Id }, RuneIdByPosition = new() { [0] = Items.PlayerItems[^1].Id }, HeroIdsOfActiveSpells = [FirstHero.Id] });

    private static string Describe()
    {
        var (bars, spells) = (UIUpdater.Instance, SpellManager.Instance);
        return $"""
            fighting: {Stages.CurrentLevelManager!.GetType().Name}, {string.Join(", ", Struggle.PlayerHeroes.Keys)}
            heroes: {string.Join(", ", Heroes.Heroes.Select(hero => (hero.Name, hero.PowerRating, hero.Health)))}, {Heroes.GetPlayerPowerIncludingInactive(false)}
            formation: {string.Join(", ", FormationManager.Instance.GetActiveFormationHeroes(false).Keys)}
            menus: {!MenuButtonPanelScript.Instance.IsShowingGameButtons()}, {bars.TopBar.IsActive}, map: {WorldMapPanelScript.Instance.WorldMap.Active}
            battle's signs: {bars.SurrenderBattleButton.Active}, {bars.HeroPortraitsPanel.Object.Active}, {bars.BossPortraitsPanel.Object.Active}, {bars.TimeLimitLabel.Object.Active}
            spells: {spells.SpellGrid!.Object.Active}, {spells.OpponentSpellGrid!.Object.Active}, {spells.AutoCast}, {spells.OpponentSpells.Count}
            camera: {bars.FollowCameraToggle!.Value}, speed: {Engine.Current.TimeScale}
            """;
    }
}
