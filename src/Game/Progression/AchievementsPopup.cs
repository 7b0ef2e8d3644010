namespace Vellumbra.Progression;

/// <summary>The tasks of the day and of the week and the campaign's achievements: how far they are, what they pay, and when new ones come.</summary>
public sealed class AchievementsPopup : Popup<AchievementsPopup>
{
    private AchievementType tab = AchievementType.Daily;

    public Label TitleLabel { get; set; }

    public Toggle DailyTab { get; set; }

    public Toggle WeeklyTab { get; set; }

    public Toggle CampaignTab { get; set; }

    public Label DailyButtonText { get; set; }

    public Label WeeklyButtonText { get; set; }

    public Label DailyIndicatorText { get; set; }

    public Label WeeklyIndicatorText { get; set; }

    public Label CampaignIndicatorText { get; set; }

    public ScrollView ScrollView { get; set; }

    public Grid Grid { get; set; }

    public Template SlotPrefab { get; set; }

    public SceneObject WhenAllCollected { get; set; }

    private static AchievementManager Achievements => AchievementManager.Instance;

    /// <summary>Opens where something can be collected.</summary>
    public void Show()
    {
        Open();
        var toggle = HasRewards(AchievementType.Daily) ? DailyTab
            : HasRewards(AchievementType.Weekly) ? WeeklyTab
            : HasRewards(AchievementType.Campaign) ? CampaignTab
            : DailyTab;
        toggle.Value = true;
        ScrollView.ResetPosition();
        Rebuild();
        Every(1, ShowTimeLeft);

        static bool HasRewards(AchievementType type) => Achievements.GetUncollectedRewardsCount(type) > 0;
    }

    /// <summary>Called by each tab. Of the two that a press changes, only the one that goes on matters.</summary>
    public void ShowTab(AchievementType chosen, bool isOn)
    {
        if (isOn)
        {
            tab = chosen;
            ScrollView.ResetPosition();
            Rebuild();
        }
    }

    /// <summary>The nearest to its goal comes first.</summary>
    protected override void Rebuild()
    {
        TitleLabel.Text = $"{tab}";
        UiUtils.ShowBadge(DailyIndicatorText, Achievements.GetUncollectedRewardsCount(AchievementType.Daily));
        UiUtils.ShowBadge(WeeklyIndicatorText, Achievements.GetUncollectedRewardsCount(AchievementType.Weekly));
        UiUtils.ShowBadge(CampaignIndicatorText, Achievements.GetUncollectedRewardsCount(AchievementType.Campaign));
        Grid.Fill(
            Achievements.GetOpenAchievements(tab).OrderByDescending(one => Achievements.GetProgressValue(one).Fraction).Index(),
            SlotPrefab,
            (AchievementSlotScript row, (int Place, AchievementEntry Achievement) one) => row.Set(one.Achievement, one.Place == 0));
        WhenAllCollected.Active = Grid.Count == 0;
    }

    private void ShowTimeLeft()
    {
        var now = ServerManager.Instance.GetServerNow();
        DailyButtonText.Text = $"Daily\n{UiUtils.FormatDuration(now.Date.AddDays(1) - now)}";
        WeeklyButtonText.Text = $"Weekly\n{UiUtils.FormatDuration(DateTimeHelper.GetLastWeekday(now, DayOfWeek.Monday).AddDays(7) - now, 4)}";
    }
}
