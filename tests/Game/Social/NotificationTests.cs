/*
 * Lets the login reward countdown run on the game's own time, with a platform that only records
 * its calls, to show that the player is called once when the reward is ready and no more after a
 * resume.
 */
namespace Vellumbra.Tests.Social;

public sealed class NotificationTests : PlayerFixture
{
    [Fact]
    public void A_minimised_game_calls_when_something_is_ready_until_it_is_seen_again()
    {
        var window = new Window();
        Game.SetOwn<Platform>(window);
        var notifications = NotificationsManager.Instance;
        GameSettings.Instance.NotificationVaultFull = false;
        LootManager.Instance.ResetLoggedInReward();
        notifications.SetupNotifications();
        // Stops two seconds before the reward, so the four seconds below cross the moment it is
        // ready.
        Watch(LootManager.Instance.LoggedInRewardCountdown - TimeSpan.FromSeconds(2));
        Assert.Empty(window.Calls);
        Watch(TimeSpan.FromSeconds(4));
        Assert.Equal(["Login Reward Ready"], window.Calls);

        notifications.SetupNotifications();
        notifications.HandleApplicationPause(false);
        Watch(LootManager.Instance.LoggedInRewardCountdown + TimeSpan.FromSeconds(2));
        // Still the first call: the second countdown has run out too, but
        // HandleApplicationPause(false) came after its setup.
        Assert.Single(window.Calls);
    }

    private void Watch(TimeSpan time)
    {
        for (var end = Game.RealTime + time.TotalSeconds; Game.RealTime < end;)
        {
            Game.Step();
        }
    }

    private sealed class Window : Platform
    {
        public List<string> Calls { get; } = [];

        public override void CallPlayer(string title, string text) => Calls.Add(title);
    }
}
