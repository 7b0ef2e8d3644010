/*
 * Pins the game's rules to fixed numbers: level curves, ranking points, item and set bonuses,
 * formations, the economy, crafting and player statistics. Most tests call a static rule with
 * small inputs and compare the exact result, so a changed constant or rounding shows up here. The
 * statistics test differs: it drives one shared object from many threads and then measures what an
 * increment allocates. No state passes from one test to another.
 */
using Vellumbra.Rules;

namespace Vellumbra.Tests;

public class RulesTests
{
    /// <summary>
    /// The rows fit a level that starts at (level - 1)² × 10 × rank: 40 experience is level 3 at
    /// rank 1, but level 2 at rank 4. 2,490,009 is one short of where level 500 would start, and
    /// the largest long shows that 499 is the end. Negative experience gives level 0, and rank 0
    /// gives level 1 instead of a division by zero.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(9, 1, 1)]
    [InlineData(10, 1, 2)]
    [InlineData(40, 1, 3)]
    [InlineData(40, 4, 2)]
    [InlineData(-5, 1, 0)]
    [InlineData(100, 0, 1)]
    [InlineData(2_490_009, 1, 499)]
    [InlineData(long.MaxValue, 1, 499)]
    public void Equipment_gains_levels_up_to_the_highest(long experience, int rank, int level) =>
        Assert.Equal(level, LevelCurves.GetLevelFromExperience(experience, rank));

    /// <summary>
    /// Captain level n starts at 100 × 2^(n - 1), so 800 is level 4 and 1,000,000 lies between
    /// level 14 at 819,200 and level 15 at 1,638,400. The first VIP level starts at 500, and the 10
    /// passed in the test body is the highest that can be reached. NaN falls back to the lowest
    /// level of both.
    /// </summary>
    [Theory]
    [InlineData(199, 1, 0)]
    [InlineData(200, 2, 0)]
    [InlineData(499, 3, 0)]
    [InlineData(500, 3, 1)]
    [InlineData(799, 3, 1)]
    [InlineData(800, 4, 1)]
    [InlineData(1_000_000, 14, 10)]
    [InlineData(double.NaN, 1, 0)]
    public void Captain_and_vip_levels_double_their_thresholds(double experience, int captain, int vip)
    {
        Assert.Equal(captain, LevelCurves.GetCaptainLevelForExperience(experience));
        Assert.Equal(vip, LevelCurves.GetVipLevelForExperience(experience, 10));
    }

    [Fact]
    public void Curves_end_and_count_their_growth_in_hundredths()
    {
        // The curve must end even for infinite experience. 100 × 2^(n - 1) is last finite in a
        // double at level 1018, which is why the range lies around that number.
        Assert.InRange(LevelCurves.GetCaptainLevelForExperience(double.PositiveInfinity), 1000, 1100);
        Assert.Equal(10, LevelCurves.GetVipLevelForExperience(double.PositiveInfinity, 10));
        // Level 0 is worth the same as level 1. The last value shows the rounding: 100 × 1.234 is
        // 123.4 and comes out as 124, not 123.
        Assert.Equal([100, 100, 800, 225, 124], [
            LevelCurves.GetGeometricCurveValue(100, 1, 2), LevelCurves.GetGeometricCurveValue(100, 0, 2), LevelCurves.GetGeometricCurveValue(100, 4, 2),
            LevelCurves.GetGeometricCurveValue(100, 3, 1.5f), LevelCurves.GetGeometricCurveValue(100, 2, 1.234f)]);
        // The inverse of the level curve at rank 2: level 3 starts at 2² × 20 = 80 and level 4 at
        // 3² × 20 = 180.
        Assert.Equal((80, 180), (LevelCurves.GetExperienceForLevel(3, 2), LevelCurves.GetExperienceForNextLevel(3, 2)));
    }

    /// <summary>
    /// A win is worth 200 plus up to 100 for the defender's share of the attacker's points: 250 of
    /// 1000 gives 200 + 25 = 225. The loss is a tenth of that, cut to 22. An attacker without
    /// points gets the full 300 against anyone who has some, and 200 if both have none.
    /// </summary>
    [Theory]
    [InlineData(1000, 1000, 300, 30)]
    [InlineData(1000, 250, 225, 22)]
    [InlineData(1000, 0, 200, 20)]
    [InlineData(0, 10, 300, 30)]
    [InlineData(0, 0, 200, 20)]
    public void A_strong_defender_is_worth_more_points(double attacker, double defender, long win, long loss)
    {
        var table = new RankingTable { Players = [new("a", "t") { Points = attacker }, new("d", "t") { Points = defender }] };
        Assert.Equal((win, loss), LevelCurves.GetWinLosePoints(new() { PlayerId = "a" }, new() { PlayerId = "d" }, table));
        // A player who is not in the table is an error and does not count as one with 0 points.
        Assert.Throws<InvalidOperationException>(() => LevelCurves.GetWinLosePoints(new() { PlayerId = "a" }, new() { PlayerId = "x" }, table));
    }

    [Theory]
    [InlineData(DayOfWeek.Monday, 5)]
    [InlineData(DayOfWeek.Wednesday, 7)]
    [InlineData(DayOfWeek.Thursday, 1)]
    public void The_last_weekday_may_be_today(DayOfWeek weekday, int day)
    {
        // This day is a Wednesday, so asking for Wednesday returns the same day at midnight,
        // Monday goes back two days and Thursday six.
        var wednesday = new DateTime(2031, 5, 7, 15, 30, 0, DateTimeKind.Utc);
        var last = DateTimeHelper.GetLastWeekday(wednesday, weekday);
        // Equality of DateTime ignores the kind, so the kind is compared on its own.
        Assert.Equal((new DateTime(2031, 5, day), DateTimeKind.Utc), (last, last.Kind));
    }

    [Fact]
    public void An_items_numbers_grow_with_its_level_and_only_some_with_its_rarity()
    {
        var item = new EquipmentItem
        {
            Rarity = Rarity.Epic,
            RarityPropertyValueModifier = new() { [Rarity.Epic] = 2 },
            ElementType = ElementType.Fire,
            Properties = new()
            {
                [ItemProperties.STATBONUS_DAMAGE_ABS] = 10,
                [ItemProperties.STATBONUS_CRITRATE_ABS] = 100,
                [ItemProperties.STATBONUS_VAMP_ABS] = 40,
                [ItemProperties.STATBONUS_HEALTH_REL] = 100,
                [ItemProperties.RESIST_ICE_ABS] = 400,
            },
        };
        // Damage starts at 1 to show that bonuses are added to what the map holds: the item gives
        // 2 at level 3, doubled to 4 by its rarity, which makes 5.
        var bonuses = new Dictionary<StatType, double> { [StatType.Damage] = 1 };
        ItemStats.AddBonuses(bonuses, item, 3);
        // The whole list is compared, so the relative health and the ice resistance must not turn
        // up among the flat bonuses.
        Assert.Equal([(StatType.Damage, 5), (StatType.CritRate, 0.15), (StatType.Vampirism, 0.18)], bonuses.Select(b => (b.Key, Math.Round(b.Value, 6))));

        var relative = new Dictionary<StatType, double>();
        // The item is of Fire, so its relative health is multiplied by this 1.5: 2.7 is 1.8 × 1.5.
        var fire = new Dictionary<ElementType, Dictionary<StatType, double>> { [ElementType.Fire] = new() { [StatType.Health] = 1.5 } };
        ItemStats.AddRelativeBonuses(relative, item, 3, fire);
        Assert.Equal((StatType.Health, 2.7), (relative.Single().Key, Math.Round(relative.Single().Value, 5)));

        var resistances = new Dictionary<ElementType, float>();
        ItemStats.AddResistances(resistances, item, 3);
        // In the theory below, a resistance of 40 at level 2 gives 0.06. Here ten times that
        // number, at a higher level, gives no more than 0.3.
        Assert.Equal(0.3f, resistances[ElementType.Ice]);
    }

    /// <summary>
    /// A flat number comes out whole, here 1 at level 2 and 2 at level 3, while the others stay
    /// fractions. Level 0 gives nothing.
    /// </summary>
    [Theory]
    [InlineData(ItemProperties.STATBONUS_DAMAGE_ABS, 10, 2, true, 1)]
    [InlineData(ItemProperties.STATBONUS_DAMAGE_ABS, 10, 3, true, 2)]
    [InlineData(ItemProperties.STATBONUS_DAMAGE_REL, 10, 2, false, 0.06)]
    [InlineData(ItemProperties.RESIST_FIRE_ABS, 40, 2, false, 0.06)]
    [InlineData(ItemProperties.STUN_RESIST_ABS, 100, 5, false, 0.15)]
    [InlineData(ItemProperties.STATBONUS_DAMAGE_ABS, 10, 0, true, 0)]
    public void A_single_number_is_compared_at_the_items_level(string property, double value, int level, bool flat, double shown) =>
        Assert.Equal(shown, ItemStats.Value(value, level, flat, ItemStats.StatOf(property)), 6);

    [Fact]
    public void Sets_count_two_hands_twice_and_grow_by_tier()
    {
        static EquipmentItem Piece(EquipmentType type = EquipmentType.Chest) => new() { EquipmentCategory = EquipmentCategory.Nuker, EquipmentType = type };
        // The factor rises at two, four and six pieces. An odd piece in between adds nothing.
        Assert.Equal([0, 1, 1, 2.5f, 2.5f, 5], Enumerable.Range(1, 6).Select(ItemSets.FactorOf));
        Assert.Equal(3, ItemSets.Count([Piece(EquipmentType.WeaponBow), Piece()])[EquipmentCategory.Nuker]);
        // The two-handed weapon counts twice, so three items make four pieces and reach the factor
        // 2.5.
        Assert.Equal(0.25f, ItemSets.Active([Piece(EquipmentType.WeaponMelee2H), Piece(), Piece()])[EquipmentCategory.Nuker][StatType.Damage]);
        // A single piece has the factor 0, and its set is left out of the result instead of being
        // listed with empty bonuses.
        Assert.Empty(ItemSets.Active([Piece()]));
        Assert.Equal(Enum.GetValues<EquipmentCategory>(), ItemSets.Bonuses.Keys.Order());
    }

    /// <summary>
    /// Positions run from 0 to 8 in rows of three, so 4 is the middle and 2 the end of the first
    /// row, with no column to its right.
    /// </summary>
    [Theory]
    [InlineData(FormationPositionOffset.RowInfront, 4, new[] { 0, 1, 2 })]
    [InlineData(FormationPositionOffset.RowBehind, 4, new[] { 6, 7, 8 })]
    [InlineData(FormationPositionOffset.ColumnToTheLeft, 4, new[] { 0, 3, 6 })]
    [InlineData(FormationPositionOffset.ColumnToTheRight, 2, new int[0])]
    public void Orbs_reach_the_row_or_column_beside_their_hero(FormationPositionOffset reach, int holder, int[] reached)
    {
        // The range starts at -1, so a position outside the grid is tried too and must not be
        // reached.
        Assert.Equal(reached, Enumerable.Range(-1, 10).Where(position => Formations.Reaches(reach, holder, position)));
        var bonuses = new Dictionary<StatType, double>();
        MasteryOrbBase[] orbs =
        [
            new FormationStatMultiplierOrb { FormationPositionOffset = reach, StatMultipliers = new() { [StatType.Health] = 0.1 } },
            new PartyStatMultiplierOrb { StatMultipliers = new() { [StatType.Armor] = 0.2 } },
        ];
        // The hero asked about is the holder itself. A formation orb reaches the row or column
        // beside it and so gives it nothing, while the party orb reaches it too.
        Formations.AddOrbBonuses(bonuses, orbs, holder, holder);
        Assert.Equal([StatType.Armor], bonuses.Keys);
    }

    [Fact]
    public void A_retired_hero_returns_a_gift_that_grows_with_its_talent()
    {
        // The multipliers are set here, so the expected numbers don't move with the shipped
        // balance.
        var half = new StatConfiguration { HeroRetireScrollMultiplier = 0.5, HeroRetireBookMultiplier = 0.5, HeroRetireCertMultiplier = 0.5 };
        Assert.Equal(new RetireWorth(0, 500, 1, 0), Economy.RetireWorth(half, default, TalentLevel.Poor, 0));
        Assert.Equal(new RetireWorth(6, 4560, 23, 3), Economy.RetireWorth(half, new(10, 100.9, 10, 5), TalentLevel.Genius, 0.1));
    }

    [Fact]
    public void The_vault_holds_five_minutes_at_first_and_a_day_at_last()
    {
        // The 28.8 minutes of level 2 are two hundredths of a day. Level 1 does not follow that
        // share, which would be 14.4 minutes, but has 5.
        Assert.Equal([5, 28.8, 24 * 60], new[] { 1, 2, Economy.MaxVaultLevel }.Select(level => Economy.VaultCapacity(level).TotalMinutes));
        // The cost is the square of the level passed in: 10 × 10 and 11 × 11.
        Assert.Equal((100, 121), (Economy.VaultUpgradeCost(10), Economy.VaultUpgradeCost(11)));
    }

    [Fact]
    public void Items_are_worth_materials_by_kind_and_rarity()
    {
        // Writes the stacks in the order in which they are returned, so that order is part of what
        // is checked. The Legendary orb lists item 500135 twice: equal items are not merged into
        // one stack.
        static string Worth(ItemBase item) => string.Join(" ", Crafting.ExchangeYield(item).Select(stack => $"{stack.Count}x{stack.Item.ItemId}"));
        Assert.Equal("100x5000004 5x5000018", Worth(new RuneItem { Rarity = Rarity.Common }));
        Assert.Equal("1000x5000004", Worth(new EquipmentItem { Rarity = Rarity.Uncommon, EquipmentType = EquipmentType.WeaponBow }));
        Assert.Equal("1000x5000024 500x500130 25x500135 3130x5000016", Worth(new EquipmentItem { Rarity = Rarity.Ancient, EquipmentType = EquipmentType.Chest }));
        Assert.Equal("100x5000022 34x500137 85x500134", Worth(new SkillAugmentOrb { Rarity = Rarity.Rare }));
        Assert.Equal("100x5000024 514x500135 1285x500126 514x500135 1285x500130", Worth(new PartyStatMultiplierOrb { Rarity = Rarity.Legendary }));
        Assert.Equal((1800, 46800), (Crafting.ProductionSeconds(Rarity.Common), Crafting.ProductionSeconds(Rarity.Ancient)));
    }

    [Fact]
    public void Statistics_are_counted_and_copied_by_many_threads_at_once()
    {
        var statistics = new Statistics();
        // The negative total is loaded as 0, which is why 10,000 and not 9,997 is expected below.
        // The daily 5 is kept and leads to 10,005.
        statistics.Load(new() { AllTimeStatistics = new() { [PlayerStatistic.CreepsKilled] = -3 }, DailyStatistics = new() { [PlayerStatistic.CreepsKilled] = 5 } });
        var copy = new PlayerInfo();
        Parallel.For(0, 20_000, i =>
        {
            // i % 2 * 2 is 0 or 2, so two statistics get 10,000 increments each while the threads
            // compete for them.
            statistics.Increment((PlayerStatistic)(i % 2 * 2), 1);
            if (i % 100 == 0)
            {
                // The lock guards the copy, which the threads share. It does not cover Increment,
                // so Store must cope with counting that goes on meanwhile.
                lock (copy)
                {
                    statistics.Store(copy);
                }
            }
        });
        statistics.Raise(PlayerStatistic.MaxEverCharacterLevel, 7);
        // Raise keeps the highest value, so the lower 6 changes nothing.
        statistics.Raise(PlayerStatistic.MaxEverCharacterLevel, 6);
        statistics.Store(copy);
        Assert.Equal(10_000, copy.AllTimeStatistics![PlayerStatistic.CreepsKilled]);
        Assert.Equal(10_005, copy.DailyStatistics![PlayerStatistic.CreepsKilled]);
        Assert.Equal(7, copy.WeeklyStatistics![PlayerStatistic.MaxEverCharacterLevel]);
        Assert.Equal(0, statistics.AllTime[PlayerStatistic.AdsViewed]);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++)
        {
            statistics.Increment(PlayerStatistic.CreepsKilled, 1);
        }

        // An object each time would be 24,000 bytes at least. When another thread's garbage is collected, up to 8,192 are counted that nobody took.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 8192);
    }

    [Fact]
    public void Campaign_tiers_have_as_many_book_rewards_as_targets() =>
        Assert.All(Enum.GetValues<PlayerStatistic>(), statistic =>
        {
            Assert.Equal(StatisticTargets.Campaign(statistic).Length, StatisticTargets.CampaignBooks(statistic).Length);
            // Targets must stand in ascending order, and each has its book reward at the same
            // index, hence the equal lengths above.
            Assert.Equal(StatisticTargets.Campaign(statistic).Order(), StatisticTargets.Campaign(statistic));
            // A statistic has both daily and weekly targets or neither.
            Assert.Equal(StatisticTargets.Daily(statistic).Length == 0, StatisticTargets.Weekly(statistic).Length == 0);
        });

    [Fact]
    public void Bad_words_are_whole_texts_in_any_case()
    {
        // Lines are trimmed and blank ones dropped when the list is read, but the text that is
        // looked up is not trimmed: " ab" is not found.
        var words = GameExtensions.ParseBadWords("ab\r\n\r\nCd \r\n");
        Assert.Equal([true, true, false, false, false], new[] { "AB", "cD", "abc", " ab", "" }.Select(words.Contains));
    }

    [Fact]
    public void A_map_is_filled_up_with_the_missing_stats()
    {
        var map = new Dictionary<StatType, double> { [StatType.Damage] = 5 };
        map.PopulateWithEmptyValues();
        // The sum of 5 shows that the value already there is kept and that the added entries count
        // as zero.
        Assert.Equal((12, 5), (map.Count, map.Values.Sum()));
    }
}
