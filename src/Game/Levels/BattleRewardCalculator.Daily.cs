namespace Vellumbra.Levels;

public static partial class BattleRewardCalculator
{
    /// <summary>What so many conquests of the daily zone bring today. Drawn from the day, so that what is shown is what is paid.</summary>
    public static OrderedDictionary<int, ClientItemStack> GetAdaptiveZoneRewards(int worldId, int zoneId)
    {
        using var today = Chance.Game.Seeded(unchecked(worldId + zoneId + (int)ServerManager.Instance.GetServerNow().Date.Ticks));
        var rewards = new OrderedDictionary<int, ClientItemStack>
        {
            [1] = Equipment(Rarity.Uncommon),
            [3] = Some(ItemHelper.DUNGEON_TOKEN_ITEM_ID, 1),
            [5] = Draw(Rules.AdaptiveZoneScrollChance)
                ? Some(ItemHelper.SCROLL_ITEM_ID, Rules.AdaptiveZoneScrollStackCount)
                : Some(ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID, 1),
            [8] = Draw(Rules.AdaptiveZoneCertChance)
                ? Some(ItemHelper.CERTIFICATE_ITEM_ID, Rules.AdaptiveZoneCertStackCount)
                : Equipment(Rarity.Rare),
            [13] = Some(ItemHelper.DUNGEON_TOKEN_ITEM_ID, 1),
            [21] = Draw(Rules.AdaptiveZoneSkillChance)
                ? Some(ItemHelper.SKILL_BOOK_ITEM_ID, Rules.AdaptiveZoneSkillStackCount)
                : Equipment(Draw(Rules.AdaptiveZoneLegendaryChance) ? Rarity.Legendary : Rarity.Epic),
        };
        return rewards;

        static ClientItemStack Equipment(Rarity rarity) => DrawEquipment(rarity) is { } item
            ? ItemHelper.CreateItemStack(item, 1, GetItemLevel(), 0)
            : Some(ItemHelper.DUNGEON_TOKEN_ITEM_ID, 1);
    }

    /// <summary>Pays the rewards of the daily zone that the conquests of today have reached.</summary>
    /// <returns>Shows them together, if there are any.</returns>
    public static Action? CollectAnyAvailableAdaptiveZoneRewards(int worldId, int zoneId)
    {
        var conquests = StageManager.Instance.WorldProgress[worldId].DailyZoneConquestCount;
        var due = GetAdaptiveZoneRewards(worldId, zoneId).Where(reward => reward.Key <= conquests && CollectAdaptiveZoneReward(worldId, reward)).ToList();
        return due.Count == 0 ? null : () => Engine.Current.One<LootRewardPopup>()?.Show(due.Select(reward => reward.Value), null, "Daily Zone", $"{due[^1].Key} Conquests");
    }

    /// <returns>False for one that was paid today already.</returns>
    public static bool CollectAdaptiveZoneReward(int worldId, KeyValuePair<int, ClientItemStack> reward)
    {
        var collected = StageManager.Instance.WorldProgress[worldId].DailyZoneCollectedRewards;
        if (collected.Contains(reward.Key))
        {
            return false;
        }

        collected.Add(reward.Key);
        ItemManager.Instance.AddItem(reward.Value.Item, reward.Value.Count, notify: true);
        return true;
    }
}
