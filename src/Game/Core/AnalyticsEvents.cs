/*
 * Gathers an event's values in three maps by type, adds the player's progress if wanted, and hands
 * the platform one flat list. CustomEvent is the entry; AppendKeyMetrics writes into the same
 * maps, and Values turns each into pairs of a common type. A failure while gathering progress is
 * logged and reported as an event of its own, and the first event still goes out with what was
 * collected.
 */
namespace Vellumbra.Core;

/// <summary>
/// Reports what players do, and how far they have come, to a service that counts it. Where the platform has none, the events
/// are dropped.
/// </summary>
public static class AnalyticsEvents
{
    /// <summary>
    /// Each is sent under its enum name, so renaming a member changes the key that is reported.
    /// </summary>
    private static readonly PlayerStatistic[] ReportedStatistics =
    [
        PlayerStatistic.LootChestsCollected, PlayerStatistic.MaxEverCharacterLevel, PlayerStatistic.PvpGamesPlayed, PlayerStatistic.ZonesCompleted,
        PlayerStatistic.AdsViewed, PlayerStatistic.ItemsPurchased,
    ];

    /// <param name="appendKeyMetrics">Adds the player's progress to the maps. What they hold already stays.</param>
    public static void CustomEvent(
        string name,
        Dictionary<string, string>? strings = null,
        Dictionary<string, long>? longs = null,
        Dictionary<string, double>? doubles = null,
        bool appendKeyMetrics = true)
    {
        // Checked first, so that no progress is gathered for a platform that would drop it.
        if (!Platform.Current.CountsEvents)
        {
            return;
        }

        (strings, longs, doubles) = (strings ?? [], longs ?? [], doubles ?? []);
        if (appendKeyMetrics)
        {
            // Maps passed by the caller are filled in place, so one that is reused keeps the
            // progress values of its first event.
            AppendKeyMetrics(strings, longs, doubles);
        }

        // Keys are unique only within a map: one used in two maps appears twice in the list.
        Platform.Current.CountEvent(name, [.. Values(strings), .. Values(longs), .. Values(doubles)]);
    }

    /// <summary>Before the player's game has begun there is nothing to add.</summary>
    private static void AppendKeyMetrics(Dictionary<string, string> strings, Dictionary<string, long> longs, Dictionary<string, double> doubles)
    {
        if (!ManagersInitializer.IsGameReady)
        {
            return;
        }

        try
        {
            var (player, heroes, loot) = (ServerManager.Instance.PlayerInfo, HeroManager.Instance.Heroes, LootManager.Instance);
            // TryAdd lets a value from the caller win over the player's own under the same key.
            strings.TryAdd("PlayerName", player.Name);
            strings.TryAdd("PlayerId", player.PlayerId);
            strings.TryAdd("ReferralState", $"{SocialManager.Instance.ReferralState}");
            longs.TryAdd("HonourLevel", player.CaptainLevel);
            longs.TryAdd("WorldStars", player.TotalWorldStarsCollected);
            longs.TryAdd("CompletedTutorialCount", player.CompletedTutorialIds?.Count ?? 0);
            longs.TryAdd("ActiveHeroCount", heroes.Count(hero => hero.IsActive));
            longs.TryAdd("TotalHeroCount", heroes.Count);
            // Max would throw on an empty sequence; DefaultIfEmpty makes it 0 for a player without
            // dungeon progress.
            longs.TryAdd("MaxDungeonRank", StageManager.Instance.DungeonProgressById.Values.Select(dungeon => dungeon.Rank).DefaultIfEmpty().Max());
            longs.TryAdd("VipLevel", GameDefinitions.GetVipLevel());
            doubles.TryAdd("Power", player.Power);
            // Fractional days by the server's clock: 36 hours count as 1.5.
            doubles.TryAdd("DaysPlayed", (ServerManager.Instance.GetServerNow() - player.CreationTime).TotalDays);
            doubles.TryAdd("OfflineGoldPerHour", loot.GetOfflineGoldPerMinute());
            doubles.TryAdd("OfflineExpPerHour", loot.GetOfflineExpPerMinute());
            foreach (var statistic in ReportedStatistics)
            {
                // A statistic not yet recorded, or a player without any, is reported as 0.
                doubles.TryAdd($"{statistic}", player.AllTimeStatistics?.GetValueOrDefault(statistic) ?? 0);
            }
        }
        catch (Exception e)
        {
            MainThreadLog.Error($"AppendKeyMetricsFailure\n{e.Message}\n{e.StackTrace}");
            // Progress must stay off here: gathering it again could fail the same way and recurse
            // without end.
            CustomEvent("AppendKeyMetricsFailure", new() { ["Reason"] = e.Message, ["StackTrace"] = $"{e.StackTrace}" }, null, null, appendKeyMetrics: false);
        }
    }

    private static IEnumerable<KeyValuePair<string, object>> Values<T>(Dictionary<string, T> map) where T : notnull =>
        map.Select(entry => KeyValuePair.Create(entry.Key, (object)entry.Value));
}
