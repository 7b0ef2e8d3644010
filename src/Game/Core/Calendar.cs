namespace Vellumbra.Core;

/// <summary>Turns the day at midnight of the server's time: whoever counts by days begins anew, and then the open pages show it.</summary>
public sealed class Calendar : Single<Calendar>, IKeepsRecords
{
    private DateTime? today;

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Calendar;

    private static DateTime Date => ServerManager.Instance.GetServerNow().Date;

    /// <summary>The managers have seen to a day that began while the game was closed.</summary>
    void IKeepsRecords.LoadRecords(LoadedGameData data) => today = Date;

    protected override void Frame()
    {
        if (today != null && today != Date)
        {
            today = Date;
            AchievementManager.Instance.CheckForResets(true);
            StageManager.Instance.ResetDailyZoneProgress();
            ShopManager.Instance.RestockIfNewDay();
            Engine.One<UIUpdater>()?.MarkAllChanged();
        }
    }
}
