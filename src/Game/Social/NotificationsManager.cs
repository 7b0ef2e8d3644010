/*
 * Turns a pause of the app into a row of timed calls to the player, and drops them when the pause
 * ends. HandleApplicationPause clears what is running at each change and, on a pause, has
 * SetupNotifications collect the delays from loot, workshops and login reward, sort them and hand
 * them to the Call routine. Delays count from the moment of pausing. StartRoutine and StopRoutine
 * meet through the same routine name, so both must keep using it.
 */
namespace Vellumbra.Social;

/// <summary>
/// Calls the player back to a minimised game when something is ready that he may be waiting for. The game plays on unseen and
/// can say so; once it has ended, nothing calls.
/// </summary>
public sealed class NotificationsManager : Single<NotificationsManager>, IManager
{
    private static readonly TimeSpan LongAbsence = TimeSpan.FromHours(8);

    public void HandleApplicationPause(bool isPaused)
    {
        CancelAll();
        if (isPaused && ManagersInitializer.IsGameReady && !SocialManager.Instance.IsPlayedElsewhere)
        {
            SetupNotifications();
        }
    }

    /// <summary>
    /// The list is filled and sorted before the routine starts, so delays are those at the pause.
    /// Call needs ascending order, because it waits only for the difference between neighbours.
    /// </summary>
    public void SetupNotifications() => StartRoutine(nameof(Call), Call([.. GetNotifications().OrderBy(one => one.Delay)]));

    public void CancelAll() => StopRoutine(nameof(Call));

    private static IEnumerable<Notification> GetNotifications()
    {
        var (settings, loot) = (GameSettings.Instance, LootManager.Instance);
        if (settings.NotificationVaultFull && loot.GetOfflineLootTimeRemaining() is var left && left > TimeSpan.Zero)
        {
            yield return new("Loot Vault Full", "Your loot chest is overflowing!", left);
        }

        foreach (var workshop in WorkshopManager.Instance.Workshops.Where(workshop => settings.NotificationWorkshopEmpty && workshop.WorkQueue.Count > 0))
        {
            yield return new("Workshop Queue Empty", $"Workshop {workshop.Id} has completed all production and is now idle.", WorkshopCalculator.GetTotalTimeRemaining(workshop));
        }

        if (loot.LoggedInRewardCountdown > TimeSpan.FromMinutes(1))
        {
            yield return new("Login Reward Ready", "Your login reward is ready to collect!", loot.LoggedInRewardCountdown);
        }

        yield return new("Your heroes are waiting!", "Your merry band are ready to continue their adventure!", LongAbsence);
    }

    private static IEnumerator<Wait> Call(List<Notification> notifications)
    {
        var passed = TimeSpan.Zero;
        foreach (var one in notifications)
        {
            // Delays of 2, 5 and 8 hours become waits of 2, 3 and 3 hours; two equal delays give a
            // wait of 0 for the second.
            yield return Wait.RealSeconds(Math.Max(0, (one.Delay - passed).TotalSeconds));
            passed = one.Delay;
            Platform.Current.CallPlayer(one.Title, one.Text);
        }
    }

    private sealed record Notification(string Title, string Text, TimeSpan Delay);
}
