namespace Vellumbra.Core;

/// <summary>
/// Looks at the server's clock for who leaves the game open, over midnight or while the computer sleeps: whoever counts by days begins
/// anew, and each hour the open pages show how things stand now.
/// </summary>
public sealed class Calendar : Single<Calendar>, IKeepsRecords
{
    private long? hour;

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Calendar;

    private static long Hour => ServerManager.Instance.GetServerNow().Ticks / TimeSpan.TicksPerHour;

    /// <summary>The managers have seen to a day that began while the game was closed.</summary>
    void IKeepsRecords.LoadRecords(LoadedGameData data) => hour = Hour;

    protected override void Frame()
    {
        if (hour != null && hour != Hour)
        {
            hour = Hour;
            AchievementManager.Instance.CheckForResets(true);
            StageManager.Instance.ResetDailyZoneProgress();
            ShopManager.Instance.RestockIfNewDay();

            // Something else may lie under the pointer now.
            Engine.Input.Rest();
            Engine.One<UIUpdater>()?.Object.GetAllBelow<IScreen>().ForEach(screen => screen.Renew());
        }
    }
}
