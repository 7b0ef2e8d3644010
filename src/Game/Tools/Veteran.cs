namespace Vellumbra.Tools;

/// <summary>Brings the player of a running game as far as players usually are at an honour level, to test or to look at what opens late.</summary>
public static class Veteran
{
    private const int Substitutes = 3;

    public static void Grow(int honour)
    {
        // A new player is being asked for a name.
        TutorialDialogScript.Instance.Close();
        InputDialogScript.Instance.Close();
        var server = ServerManager.Instance;
        server.PlayerInfo.CompletedTutorialIds = TutorialManager.Instance.GetTutorialIds();
        server.RenamePlayer($"Veteran{honour}");
        server.AddCaptainExperience(LevelCurves.GetCaptainExperienceForLevel(honour, 0) - server.PlayerInfo.CaptainExp);
        HonourLevelUpDialogScript.Instance.Close();

        // Gold and experience come together; what tasks have brought lies ready, and what some hours bring.
        var hourly = server.PlayerInfo.CaptainExp / 500;
        var gold = hourly / GameStats.Configuration.StageCompleteFiniteWinExpRewardMultiplier;
        CurrencyManager.Instance.AddGold((1e5 * honour) + (5 * gold));
        EarnWhileAway(ItemHelper.GOLD_ITEM_ID, gold);
        EarnWhileAway(ItemHelper.EXPERIENCE_ITEM_ID, hourly);
        CurrencyManager.Instance.AddCurrency(CurrencyType.Crystal, 50 * honour, countAsEarned: false);
        WinZones(Math.Max(honour / 4, honour - 12));
        HireHeroes(Math.Min(Formations.Positions, GameDefinitions.GetFormationSlotCount(honour) + Substitutes), GetHeroLevel(honour));
        FillBag(GetHeroLevel(honour));
        server.SaveManagersState();
    }

    /// <summary>Each honour level takes twice the gold of the one before, and so much buys a seventh more levels.</summary>
    public static int GetHeroLevel(int honour) => Math.Clamp((int)(68 * Math.Pow(1.14, honour - 20)), 1, GameStats.Configuration.HeroMaxCharacterLevel);

    /// <summary>Equipment of all rarities, some of it worn and one piece locked, runes, orbs, potions, chests and what upgrades cost.</summary>
    public static void FillBag(int itemLevel)
    {
        var items = ItemManager.Instance;
        Add<EquipmentItem>(60, 1, itemLevel);
        Add<RuneItem>(12, 1, itemLevel);
        Add<MasteryOrbBase>(12, 1);
        Add<BuffItem>(3, 25);
        Add<RandomLootBoxItem>(6, 2);
        items.AddItem(ItemHelper.ITEM_PARTS_ITEM_ID, 2000, notify: false);
        items.AddItem(ItemHelper.TRANSMOG_ITEM_ID, 3, notify: false);

        foreach (var hero in HeroManager.Instance.Heroes.Take(3))
        {
            // The other hand stays free, for weapons that need both.
            foreach (var slot in ItemManager.EquipmentUsableInSlot.Keys.Where(slot => slot != EquipmentSlot.LeftHand))
            {
                if (items.GetEquipmentItems(slot, hero.ActiveJob.Job).FirstOrDefault() is { } item)
                {
                    hero.Equip(slot, item);
                }
            }

            hero.Refresh();
        }

        items.SetItemLocked(items.GetEquipmentItems(false)[0], locked: true);
        items.NotifyItemsChanged();

        // Evenly from the whole table, so that all rarities are among them.
        void Add<T>(int kinds, double amount, int level = 1) where T : ItemBase
        {
            var all = items.ItemIndex.Values.OfType<T>().ToList();
            for (var i = 0; i < kinds; i++)
            {
                items.AddItem(all[i * all.Count / kinds].Id, amount, level, notify: false);
            }
        }
    }

    private static void EarnWhileAway(int itemId, double hourly) =>
        LootManager.Instance.AddOfflineLootPerMinute(ItemHelper.CreateItemStack(itemId, Math.Ceiling(hourly), 1, 0));

    private static void HireHeroes(int count, int level)
    {
        foreach (var hero in RandomGenerator.GetRandomHeroes(HeroFactory.Instance.JobDefinitions, ItemManager.Instance.ItemIndex.Values, count, level * 3 / 4, level, 1, Math.Min(JobBasedHeroViewModel.HighestJobLevel, 1 + (level / 50))))
        {
            hero.FormationPosition = -1;
            hero.Statistics![JobBasedHeroViewModel.ReincarnationCountKey] = (hero.CharacterLevel - 1) / JobBasedHeroViewModel.LevelsPerReincarnation;
            HeroManager.Instance.HireHero(HeroFactory.Instance.Build(hero), fromRecruitables: false);
        }
    }

    /// <summary>World after world, the first half in all modes.</summary>
    private static void WinZones(int count)
    {
        var stages = StageManager.Instance;
        var zones = stages.WorldDefinitions.Values.OrderBy(world => world.Id).SelectMany(world => StageManager.MapZones(world).Select(zone => (World: world, Zone: zone)));
        foreach (var (place, (world, zone)) in zones.Take(count).Index())
        {
            stages.GetOrCreateProgress(world).CompletedZonesById.TryAdd(zone.Id, place < count / 2 ? [.. Enum.GetValues<ZoneMode>()] : [ZoneMode.Normal]);
        }
    }
}
