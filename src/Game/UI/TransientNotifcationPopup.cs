namespace Vellumbra.UI;

/// <summary>Short messages that come and go by themselves, each with its own time.</summary>
public sealed class TransientNotifcationPopup : Single<TransientNotifcationPopup>
{
    private TransientNotificationScript? latest;

    public Grid NotificationsGrid { get; set; }

    public Template NotificationsPrefab { get; set; }

    /// <summary>Shows six examples in the next frame.</summary>
    public bool TestNotifications { get; set; }

    /// <param name="displayTime">Seconds between fading in and out.</param>
    /// <param name="closed">Runs when the message has gone.</param>
    public TransientNotifcationPopup Show(string text, float displayTime = 4, Action? closed = null)
    {
        CreateNotification(text, displayTime, closed);
        return this;
    }

    /// <summary>In the place of the last message shown this way: for what can follow too fast to be read one by one.</summary>
    public void ShowLatest(string text)
    {
        latest?.CloseImmediatly();
        latest = CreateNotification(text, 4, () => latest = null);
    }

    protected override void Frame()
    {
        if (TestNotifications)
        {
            TestNotifications = false;
            for (var i = 0; i < 6; i++)
            {
                Show($"Test Notification {i}/6", i + 2);
            }
        }
    }

    private TransientNotificationScript CreateNotification(string text, float displayTime, Action? closed)
    {
        var notification = SceneObjectUtils.AddChild(NotificationsGrid.Object, NotificationsPrefab).Get<TransientNotificationScript>()!;
        notification.Set(text, displayTime, () =>
        {
            closed?.Invoke();
            NotificationsGrid.Reposition();
        });
        Engine.Post(() =>
        {
            notification.Show();
            NotificationsGrid.Reposition();
        });
        return notification;
    }
}
