/*
 * Plays the opening tutorial and checks the ways in which it lets go of the player. A test calls
 * Begin to start the game from its save and then Follow, which taps what it is told to tap and
 * returns the names. An empty list therefore means that no tutorial led him anywhere, and the
 * first name shows where one began.
 */
namespace Vellumbra.Tests.Tutorial;

/// <summary>A tutorial never holds the player up.</summary>
public class TutorialRulesTests : TutorialFixture
{
    private static TutorialDialogScript Speaker => TutorialDialogScript.Instance;

    private static TutorialClickWaitDialogScript Light => TutorialClickWaitDialogScript.Instance;

    [Fact]
    public void Who_skips_the_tutorials_is_left_alone_until_he_wants_them_again()
    {
        Begin();
        RunUntil(() => Speaker.IsOpen, 3);
        Tap("Skip Tutorials");
        Tap("No");
        Assert.True(Speaker.IsOpen);
        Tap("Skip Tutorials");
        Tap("Yes");
        Assert.Empty(Follow());

        // Clearing the flag is enough: the tutorial comes back in the running game, without
        // another Begin.
        GameSettings.Instance.DisableTutorials = false;
        Assert.Equal("ZoneEnterButton", Follow()[0]);
    }

    [Fact]
    public void When_its_goal_goes_away_a_tutorial_gives_the_game_back_and_comes_again_after_a_restart()
    {
        Begin();
        RunUntil(() => Speaker.IsOpen, 3);
        Tap("Ok");
        RunUntil(() => Light.Target != null, 1);
        Assert.Equal(("ZoneEnterButton", 0), (Light.Target!.Object.Name, Game.TimeScale));

        // A target that cannot be used is a goal gone away. The light must close and the stopped
        // clock must run again within two steps.
        Light.Target.CanUse = false;
        Game.Step();
        Game.Step();
        Assert.False(Light.IsOpen);
        Assert.True(Game.TimeScale > 0);
        WorldZoneSelectScript.Instance.ZoneInfoDisplayScript.EnterButton.CanUse = true;
        Tap("HeroesButton");
        Tap("Map");
        Assert.Empty(Follow());

        Begin();
        Assert.Equal("ZoneEnterButton", Follow()[0]);
    }

    /// <summary>Whoever switches the tutorials on again after months is not sent back to the first zone.</summary>
    [Fact]
    public void A_veteran_is_not_led_into_the_first_zone()
    {
        // One completed mode of the first zone makes a veteran: tutorial 0 is entered as completed
        // without a tap.
        Stages.GetOrCreateProgress(Worlds[0]).CompletedZonesById[0] = [ZoneMode.Normal];
        Begin();
        Assert.Empty(Follow());
        Assert.Equal([0], Player.CompletedTutorialIds);
    }
}
