namespace Vellumbra.World;

/// <summary>The VIP level, and what is open to the player.</summary>
public static partial class GameDefinitions
{
    private const int FreeDungeonRuns = 4;

    /// <summary>The last zone of a world with a map; completed, it opens the next world.</summary>
    private const int LastMapZone = 9;

    public static int GetVipLevel() => GetVipLevelForExperience(GetVipPoints().Total);

    /// <summary>What the player's VIP level is made of.</summary>
    public static VipPoints GetVipPoints()
    {
        var (player, rules) = (ServerManager.Instance.PlayerInfo, GameStats.Configuration);
        return new(
            GameStats.AllTimeStatistics[PlayerStatistic.AdsViewed] * rules.VipAdViewMultiplier,
            Math.Floor((ServerManager.Instance.GetServerNow() - player.CreationTime).TotalDays) * rules.VipDaysPlayedMultiplier,
            GetPurchaseVipExperience() + player.ExtraVipExperience);
    }

    /// <summary>What purchases and boosters add to the VIP experience.</summary>
    public static int GetPurchaseVipExperience()
    {
        var (offers, bought) = (0, 0);
        foreach (var (id, times) in ServerManager.Instance.PlayerInfo.PremiumPurchases ?? [])
        {
            var price = ShopManager.Instance.GetShopDefinition(id)?.Price ?? 0;
            offers += (int)Math.Round(price * GameStats.Configuration.VipPremiumPurchaseMultiplier * times);
            bought += times;
        }

        var others = Math.Max(0, GameStats.AllTimeStatistics[PlayerStatistic.ItemsPurchased] - bought);
        var boosters = ItemManager.Instance.GetItemCount(ItemHelper.ENERGY_MAX_BOOSTER_ITEM_ID)
            + ItemManager.Instance.GetItemCount(ItemHelper.ENERGY_SPEED_BOOSTER_ITEM_ID);
        return offers + (int)(others * 500) + (int)(boosters * 1000);
    }

    public static int GetVipLevelForExperience(double experience) => LevelCurves.GetVipLevelForExperience(experience);

    public static int GetVipExperienceForLevel(int level) => (int)LevelCurves.GetVipExperienceForLevel(level, 0);

    public static int GetMinVipLevel() => (GameStats.Configuration.VipPerksPerLevel ?? []).Keys.DefaultIfEmpty().Min();

    public static int GetMaxVipLevel() => (GameStats.Configuration.VipPerksPerLevel ?? []).Keys.DefaultIfEmpty().Max();

    /// <summary>Free dungeon runs a day.</summary>
    public static int GetDailyDungeonTokens(bool includeVip) =>
        FreeDungeonRuns + (includeVip ? (int)Math.Round(GameStats.GetVipPerkValue(VipPerk.DailyDungeonTokens, GetVipLevel())) : 0);

    /// <summary>Zones open one after the other; in each, the modes do. A mode once played stays open.</summary>
    public static bool IsZoneModeUnlocked(int worldId, int zoneId, ZoneMode mode)
    {
        var stages = StageManager.Instance;
        if (zoneId == 0 && mode == ZoneMode.Normal && (worldId == 0 || stages.IsZoneComplete(worldId - 1, LastMapZone)))
        {
            return true;
        }

        return mode == ZoneMode.Normal
            ? stages.IsZoneComplete(worldId, zoneId - 1)
            : stages.IsZoneComplete(worldId, zoneId, mode) || stages.IsZoneComplete(worldId, zoneId, mode - 1);
    }

    /// <summary>How many heroes the player may hold.</summary>
    public static int GetMaxHeroCount() =>
        (Math.Max(0, ServerManager.Instance.PlayerInfo.CaptainLevel - 32) / 4)
        + (int)GameStats.GetVipPerkValue(VipPerk.MaxHeroCap, GetVipLevel())
        + HeroManager.MAX_HEROES_BASE;

    /// <summary>How many heroes a formation holds at this captain level.</summary>
    public static int GetFormationSlotCount(int captainLevel) => Math.Min((captainLevel / 4) + 1, Formations.Positions);

    public static int GetMaxHeroBreakthroughCount() => HeroManager.Instance.Heroes.Select(hero => hero.ReincarnationCount).DefaultIfEmpty().Max();
}
