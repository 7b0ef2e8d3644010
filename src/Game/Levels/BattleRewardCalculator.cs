/*
 * Computes the loot of tiles, survival runs and dungeons, and holds the helpers that the PvP and
 * daily rewards share. Tile gold grows with the effort of the stage, survival gold with the wave,
 * and dungeon gold with the player's base offline rates. Pay turns gold and experience into stacks
 * and offline boosts, while Draw, DrawEquipment and direct reads of Chance.Game decide the random
 * items. The methods return fresh bundles and leave the player's inventory alone.
 */
namespace Vellumbra.Levels;

/// <summary>Works out what battles pay. It gives nothing out: that is up to <see cref="BattleResult"/>.</summary>
public static partial class BattleRewardCalculator
{
    private static StatConfiguration Rules => GameStats.Configuration;

    /// <param name="level">Of the creeps.</param>
    public static RewardBundle GetStageVictoryLoot(FiniteStage stage, int level, ZoneMode mode, WorldProgressionData world, ZoneDefinition zone)
    {
        // Each read of Value is a new draw, so Rare comes up in 1% of cases, Uncommon in 4.95% and
        // Common in the rest.
        var drop = DrawEquipment(Chance.Game.Value > 0.99f ? Rarity.Rare : Chance.Game.Value > 0.95f ? Rarity.Uncommon : Rarity.Common);
        // This is about the zone in this mode, not the tile: it holds for all wins until the zone
        // is recorded as complete.
        var isFirst = !world.IsZoneComplete(zone.Id, mode);
        var isFinal = stage.TileType == TileType.Final;
        // Creeps of level 30 give 11, but never more than the player's own item level: if that is
        // 8, the drop is of level 8.
        var dropLevel = Math.Min((level / 3) + 1, GetItemLevel());
        var gold = stage.GoldMultiplier * Rules.StageCompleteFiniteWinGoldRewardMultiplier * GetEffort(stage, level, mode);
        var loot = Pay(gold, gold * Rules.StageCompleteFiniteWinExpRewardMultiplier, 10);
        // The equipment is given in only 5% of cases, and only if a wearable piece was found.
        // Otherwise shop tokens take its place, so the list starts with exactly one stack.
        var items = new List<ClientItemStack>
        {
            drop != null && Chance.Game.Value > 0.95f
                ? ItemHelper.CreateItemStack(drop, 1, Chance.Game.Range(dropLevel, dropLevel + (dropLevel / 10)), 0)
                : Some(ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, Chance.Game.Range(1, 5)),
        };
        AddMaterials(items, stage, mode, world, zone);
        if (isFirst && isFinal)
        {
            AddFirstConquest(items, zone, dropLevel + (dropLevel / 10));
        }
        else if (isFirst && Chance.Game.Value > 0.75f)
        {
            items.Add(Some(ItemHelper.SCROLL_ITEM_ID, 1));
        }

        // The extras go in front of the gold and experience that Pay has already listed.
        loot.Items.InsertRange(0, items);
        return loot;
    }

    public static RewardBundle GetStageDefeatLoot(FiniteStage stage, int level, ZoneMode mode, WorldProgressionData world, ZoneDefinition zone)
    {
        // Unlike a victory, this ignores the stage's GoldMultiplier. The larger share also makes
        // the offline boost ten times smaller for the same gold: 1000 gold adds 10 instead of 100.
        var gold = Rules.StageCompleteFiniteLoseGoldRewardMultiplier * GetEffort(stage, level, mode);
        return Pay(gold, gold * Rules.StageCompleteFiniteLoseExpRewardMultiplier, 100);
    }

    /// <param name="wave">The one that was reached.</param>
    public static RewardBundle GetSurvivalStageLoot(int wave)
    {
        var loot = Pay(Rules.StageCompleteSurvivalGoldRewardMultiplier * wave, Rules.StageCompleteSurvivalExpRewardMultiplier * wave, 10);
        // A setting of 0 turns the tokens off instead of dividing by zero. At wave 40 with one per
        // 10 waves this is 4, and the range below runs from 4 to 5.
        var fragments = Rules.SurvivalLootWavesPerBlueprintFrag > 0 ? wave / Rules.SurvivalLootWavesPerBlueprintFrag : 0;
        loot.Items.AddRange(
        [
            Some(ItemHelper.ITEM_PARTS_ITEM_ID, wave * Chance.Game.Range(Rules.SurvivalLootPartsPerWaveMin, Rules.SurvivalLootPartsPerWaveMax)),
            Some(ItemHelper.SCROLL_ITEM_ID, OneIn(Rules.SurvivalLootWavesPerScroll)),
            Some(ItemHelper.CERTIFICATE_ITEM_ID, OneIn(Rules.SurvivalLootWavesPerCert)),
            Some(ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, Chance.Game.Range(fragments, fragments + (int)Math.Ceiling(fragments * 0.1))),
        ]);
        // Early waves yield counts of 0 for scrolls, certificates or tokens, and those stacks must
        // not reach the player.
        return WithoutCrumbs(loot);

        // Whole steps only: wave 25 at one per 10 waves gives 2. A setting of 0 gives none.
        double OneIn(double waves) => waves > 0 ? Math.Floor(wave / waves) : 0;
    }

    public static RewardBundle GetDungeonVictoryLoot(DungeonDefinition dungeon, int rank)
    {
        var (gold, experience) = (LootManager.Instance.BaseOfflineGoldRate, LootManager.Instance.BaseOfflineExpRate);
        var loot = new RewardBundle
        {
            OfflineGoldBoost = Math.Ceiling(gold * Rules.StageCompleteDungeonWinGoldOfflineRateMultiplier),
            OfflineExpBoost = Math.Ceiling(experience * Rules.StageCompleteDungeonWinExpOfflineRateMultiplier),
        };
        // Each entry that covers the rank is rolled on its own, so one victory may bring several
        // items or none.
        foreach (var entry in LootOf(dungeon, rank).Where(entry => entry.OverallProbability > Chance.Game.DoubleValue))
        {
            // Drawn once and kept, since a read inside the filter would compare each reward with a
            // different number.
            var draw = Chance.Game.DoubleValue;
            // The keys are ascending thresholds. With 0.5, 0.8 and 1, a draw of 0.6 takes the item
            // at 0.8. A draw at or above the highest key takes nothing.
            if (entry.Rewards.Where(reward => reward.Key > draw).OrderBy(reward => reward.Key).FirstOrDefault().Value is { } item)
            {
                loot.Items.Add(AtRank(entry, item, rank));
            }
        }

        loot.Items.AddRange(GoldAndExperience(gold * Rules.StageCompleteDungeonWinGoldRewardMultiplier, experience * Rules.StageCompleteDungeonWinExpRewardMultiplier));
        return WithoutCrumbs(loot);
    }

    public static RewardBundle GetDungeonDefeatLoot(DungeonDefinition dungeon)
    {
        // A defeat brings no drops, only gold, experience and boosts taken from the base rates,
        // whatever the rank.
        var (gold, experience) = (LootManager.Instance.BaseOfflineGoldRate, LootManager.Instance.BaseOfflineExpRate);
        return new()
        {
            OfflineGoldBoost = Math.Ceiling(gold * Rules.StageCompleteDungeonLoseGoldOfflineRateMultiplier),
            OfflineExpBoost = Math.Ceiling(experience * Rules.StageCompleteDungeonLoseExpOfflineRateMultiplier),
            Items = GoldAndExperience(gold * Rules.StageCompleteDungeonLoseGoldRewardMultiplier, experience * Rules.StageCompleteDungeonLoseExpRewardMultiplier),
        };
    }

    /// <summary>All that a victory in the dungeon may bring.</summary>
    public static List<ClientItemStack> GetPossibleRewards(DungeonDefinition dungeon, int rank) =>
        [.. LootOf(dungeon, rank).SelectMany(entry => entry.Rewards.Values.Select(item => AtRank(entry, item, rank))).Where(stack => stack.Count >= 1)];

    /// <summary>Gold and experience, and what they add to the income of an hour away.</summary>
    /// <param name="share">That many of them add one.</param>
    private static RewardBundle Pay(double gold, double experience, double share) => new()
    {
        OfflineGoldBoost = Math.Ceiling(gold / share),
        OfflineExpBoost = Math.Ceiling(experience / share),
        Items = GoldAndExperience(gold, experience),
    };

    private static List<ClientItemStack> GoldAndExperience(double gold, double experience) =>
        [Some(ItemHelper.GOLD_ITEM_ID, gold), Some(ItemHelper.EXPERIENCE_ITEM_ID, experience)];

    /// <summary>
    /// The amount is not rounded here, so callers that need whole numbers must round it themselves.
    /// Items with a level of their own call CreateItemStack directly.
    /// </summary>
    private static ClientItemStack Some(int itemId, double amount) => ItemHelper.CreateItemStack(itemId, amount, 1, 0);

    private static RewardBundle WithoutCrumbs(RewardBundle loot)
    {
        // Changes the given bundle itself. Stacks below one go, fractions such as 0.7 included,
        // but the offline boosts stay.
        loot.Items.RemoveAll(stack => stack.Count < 1);
        return loot;
    }

    /// <summary>
    /// The 1 added to the mode keeps a mode of value 0 from wiping out the pay. Level 10, 3 levels,
    /// multipliers 1 and 1.5 and a mode of value 1 give 90. The cast comes first so that the whole
    /// product is worked out in double.
    /// </summary>
    private static double GetEffort(FiniteStage stage, int level, ZoneMode mode) =>
        (double)level * stage.NumberOfLevels * stage.UnitDamageMultiplier * stage.UnitHealthMultiplier * ((int)mode + 1);

    private static void AddMaterials(List<ClientItemStack> items, FiniteStage stage, ZoneMode mode, WorldProgressionData world, ZoneDefinition zone)
    {
        var extra = AppliedBonusHelper.GetLootMultiplier();
        // Endurance and the default case scale this by the number of levels, Horde leaves it as it
        // is. With 0.2 and 5 levels that makes 3, 1 and 0.2 before the bonus and rounding.
        var books = Rules.FiniteWinSkillBooksMultiplier;
        switch (mode)
        {
            case ZoneMode.Endurance:
                AddParts(ItemHelper.WEAPON_PARTS_ITEM_ID, Rules.FiniteWinWeaponPartsMultiplierEndurance);
                AddParts(ItemHelper.ITEM_PARTS_ITEM_ID, Rules.FiniteWinItemPartsMultiplierEndurance);
                books *= stage.NumberOfLevels * 3;
                break;
            case ZoneMode.Horde:
                AddParts(ItemHelper.ARMOR_PARTS_ITEM_ID, Rules.FiniteWinArmorItemPartsMultiplierHorde);
                AddParts(ItemHelper.ITEM_PARTS_ITEM_ID, Rules.FiniteWinItemPartsMultiplierHorde);
                break;
            default:
                AddParts(ItemHelper.ITEM_PARTS_ITEM_ID, Rules.FiniteWinItemPartsMultiplierNormal);
                books *= stage.NumberOfLevels;
                break;
        }

        if (stage.TileType == TileType.Final)
        {
            // Replaces what the switch worked out, so on the final tile the height of the zone
            // counts and the mode does not.
            books = Rules.FiniteWinFinalSkillBooksMultiplier * zone.TilesHeight;
        }

        items.Add(Some(ItemHelper.SKILL_BOOK_ITEM_ID, Math.Ceiling(books * extra)));

        // World ids may start at 0, hence the added 1. A factor of 2 in world 3 with a bonus of
        // 1.25 gives 10. Rounding comes last, so any positive amount brings at least one.
        void AddParts(int itemId, double factor) => items.Add(Some(itemId, Math.Ceiling(factor * (world.WorldDefinitionId + 1) * extra)));
    }

    private static void AddFirstConquest(List<ClientItemStack> items, ZoneDefinition zone, int itemLevel)
    {
        // Exactly one of these is given, and each chance applies only after those before it
        // failed. Chances of 0.1, 0.2 and 0.5 really mean 10%, 18% and 36%, with 36% left for the
        // last item.
        items.Add(Draw(Rules.FiniteWinFinalTileMasteryCertChance) ? Some(ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, 1)
            : Draw(Rules.FiniteWinFinalTileOrbChance) ? Some(ItemHelper.GetRandomOrbItemId(Rarity.Common), 1)
            : Draw(Rules.FiniteWinFinalTileScrollsChance) ? Some(ItemHelper.SCROLL_ITEM_ID, Chance.Game.Range(1, 3))
            : Some(ItemHelper.RECRUIT_REFRESH_ITEM_ID, Chance.Game.Range(2, 5)));
        // Adaptive zones get no equipment here; their daily rewards have a table of their own.
        // Elsewhere Epic is tried first, then Rare, and nothing is added if no wearable piece
        // exists.
        if (zone.ZoneType != ZoneType.AdaptiveTileMap
            && DrawEquipment(Draw(Rules.FiniteWinFinalTileEpicLootBoxChance) ? Rarity.Epic : Draw(Rules.FiniteWinFinalTileRareLootBoxChance) ? Rarity.Rare : Rarity.Uncommon) is { } item)
        {
            items.Add(ItemHelper.CreateItemStack(item, 1, itemLevel, 0));
        }
    }

    /// <summary>Nothing is ever of level 0, even if the strongest heroes are too few.</summary>
    private static int GetItemLevel() => Math.Max(1, CraftingHelper.GetLootBoxItemLevel());

    /// <summary>
    /// A chance of 0 never succeeds. GetAdaptiveZoneRewards relies on this drawing from
    /// Chance.Game, which it has seeded with the day: another source, or a changed order of draws,
    /// would alter that day's rewards.
    /// </summary>
    private static bool Draw(double chance) => Chance.Game.DoubleValue < chance;

    /// <summary>A piece that the player's heroes can wear by now, if there is one of this rarity.</summary>
    private static EquipmentItem? DrawEquipment(Rarity rarity) =>
        ItemManager.Instance.GetRandomEquipmentItem(rarity, [.. ItemHelper.GetEquipmentTypesCurrentlyUsable(-1)]);

    /// <summary>
    /// Both bounds include the rank, and a dungeon without rewards yields nothing.
    /// </summary>
    private static IEnumerable<DungeonLoot> LootOf(DungeonDefinition dungeon, int rank) =>
        (dungeon.Rewards ?? []).Where(entry => entry.MinDungeonLevel <= rank && rank <= entry.MaxDungeonLevel);

    private static ClientItemStack AtRank(DungeonLoot entry, ItemStack item, int rank)
    {
        var stack = ClientItemStack.FromModel(item);
        // Rank 1 keeps the base count, and each further rank adds the same part of it: 4 pieces
        // with a multiplier of 0.25 make 6 at rank 3. Rounding down can leave 0, which callers
        // filter out.
        stack.Count = Math.Floor(stack.Count + (entry.DungeonLevelMultiplier * stack.Count * (rank - 1)));
        return stack;
    }
}
