namespace Vellumbra.Progression;

/// <summary>Some are done, some nearly, and the texts are as long as they get.</summary>
internal sealed class AchievementsSample() : ScreenSample<AchievementsPopup>(screen =>
{
    var tasks = AchievementManager.Instance.GetOpenAchievements(AchievementType.Daily).OfType<StatisticAchievement>();
    foreach (var (place, task) in tasks.Index())
    {
        GameStats.IncrementStatistic(task.StatisticType, place < 2 ? task.Count : Math.Floor(task.Count * 0.6 / place));
    }

    AchievementManager.Instance.RefreshUncollectedBadge();
    screen.Show();
});

/// <summary>A player who was away since yesterday, in the middle of a login bonus.</summary>
internal abstract class GiftSample<T>(Action<T> show) : ScreenSample<T>(screen =>
{
    var (loot, now) = (LootManager.Instance, ServerManager.Instance.GetServerNow());
    loot.SetState(new()
    {
        PlayerId = ServerManager.GetPlayerId(),
        Items = [],
        StackableItems = [],
        OfflineLootPerMinute = [.. new[] { ItemHelper.GOLD_ITEM_ID, ItemHelper.EXPERIENCE_ITEM_ID }.Select(id => ClientItemStack.ToModel(ItemHelper.CreateItemStack(id, 499_990_000, 1, 0)))],
        LootVaultLevel = 10,
        LastOfflineLootCollect = now.AddHours(-3),
        LoginBonusRewardByDay = loot.LoginBonusRewardByDay.ToDictionary(day => day.Key, day => ClientItemStack.ToModel(day.Value)),
        LoginBonusDaysCollected = 6,
        LastLoginBonusCollect = now.AddDays(-1),
        LoggedInRewardItemStack = ClientItemStack.ToModel(ItemHelper.CreateItemStack(ItemHelper.SKILL_BOOK_ITEM_ID, 300, 1, 0)),
        LoggedInRewardCountdown = TimeSpan.Zero,
    });
    show(screen);
}) where T : Single<T>;

/// <summary>It gathers gems, too.</summary>
internal sealed class VaultSample() : GiftSample<OfflineLootPopupScript>(screen =>
{
    ResearchManager.Instance.SetState(new() { PlayerId = ServerManager.GetPlayerId(), ResearchItems = [new() { ResearchType = ResearchType.GemBagCapacity, UpgradeLevel = 4 }] });
    screen.Show();
});

/// <summary>All gifts wait beside the battle.</summary>
internal sealed class LoginTimeRewardSample() : GiftSample<LoginTimeRewardScript>(_ => { });

internal sealed class LoginBonusSample() : GiftSample<LoginBonusPopupScript>(screen => screen.Show());

/// <summary>With as much to tell as a leap over some levels brings.</summary>
internal sealed class HonourSample() : ScreenSample<HonourLevelUpDialogScript>(screen => screen.Show(19, 20));
