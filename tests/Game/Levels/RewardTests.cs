/*
 * Checks the loot that BattleRewardCalculator works out for castles, survival, player fights and
 * the daily zone, and what the vault and the bag receive of it. Most tests call the calculator
 * directly with a level, wave or power, without fighting. Loot is partly random, so tests compare
 * totals, required items or repeated draws. The daily ladder is the exception: it must stay the
 * same within a day and leave the game's random state alone.
 */
namespace Vellumbra.Tests.Levels;

/// <summary>What battles pay.</summary>
public class RewardTests : LevelFixture
{
    private const int GoldId = ItemHelper.GOLD_ITEM_ID;

    /// <summary>
    /// These may be in a castle's loot only while its zone has not been won in the mode being
    /// played.
    /// </summary>
    private static readonly int[] OnlyOnce =
        [ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, ItemHelper.SCROLL_ITEM_ID, ItemHelper.RECRUIT_REFRESH_ITEM_ID];

    private static FiniteStage Castle => Worlds[0].GetCastle(Zone);

    private static ZoneDefinition Zone => Worlds[0].ZoneDefinitions[3];

    [Theory]
    [InlineData(ZoneMode.Normal, 20, 1)]
    [InlineData(ZoneMode.Horde, 20, 2)]
    [InlineData(ZoneMode.Endurance, 20, 3)]
    [InlineData(ZoneMode.Normal, 600_000_000, 1)]
    public void A_castle_pays_for_its_mode_and_more_the_first_time(ZoneMode mode, int level, int factor)
    {
        // The zone starts as won in another mode, which must not spoil the first victory in this
        // one.
        var progress = new WorldProgressionData { CompletedZonesById = new() { [Zone.Id] = [mode == ZoneMode.Normal ? ZoneMode.Horde : ZoneMode.Normal] } };
        // Repeated because the loot is drawn at random and one lucky draw would prove little. Each
        // round removes the mode and adds it again, so both the first and a later victory are
        // tried.
        for (var i = 0; i < 50; i++)
        {
            progress.CompletedZonesById[Zone.Id].Remove(mode);
            var first = BattleRewardCalculator.GetStageVictoryLoot(Castle, level, mode, progress, Zone);
            progress.CompletedZonesById[Zone.Id].Add(mode);
            var again = BattleRewardCalculator.GetStageVictoryLoot(Castle, level, mode, progress, Zone);
            Assert.Equal(2, first.Items.Count - again.Items.Count);
            Assert.DoesNotContain(again.Items, stack => OnlyOnce.Contains(stack.Item.ItemId));
            // The factor is 1 for normal, 2 for horde and 3 for endurance. The expected gold is
            // taken from a later victory.
            Assert.Equal(Castle.GoldMultiplier * GameStats.Configuration.StageCompleteFiniteWinGoldRewardMultiplier * level * Castle.NumberOfLevels * factor, Amount(again, GoldId));
        }

        var lost = BattleRewardCalculator.GetStageDefeatLoot(Castle, level, mode, progress, Zone);
        // A defeat also names a vault gain of one hundredth of its gold, rounded up: 250 gold
        // would give 3.
        Assert.Equal(Math.Ceiling(Amount(lost, GoldId) / 100), lost.OfflineGoldBoost);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(3, 1, 0)]
    [InlineData(21, 10, 5)]
    public void Survival_pays_by_the_wave(int wave, int scrolls, int certificates)
    {
        var loot = BattleRewardCalculator.GetSurvivalStageLoot(wave);
        Assert.Equal((scrolls, certificates), (Amount(loot, ItemHelper.SCROLL_ITEM_ID), Amount(loot, ItemHelper.CERTIFICATE_ITEM_ID)));
        // Wave 0 pays nothing at all, and the other waves tried pay something.
        Assert.Equal(wave == 0, loot.Items.Count == 0);
    }

    [Fact]
    public void The_weaker_of_two_players_sets_the_price_and_the_league_has_a_daily_limit()
    {
        Player.Power = 5000;
        var weak = BattleRewardCalculator.GetClassicPvpVictoryLoot(new() { Power = 100 });
        // The player has 5000 and the opponent 100, so the smaller power, 100, is what gets
        // multiplied.
        Assert.Equal(100 * GameStats.Configuration.StageCompletePvpWinGoldRewardMultiplier, Amount(weak, GoldId));

        var early = BattleRewardCalculator.GetELOPvpVictoryLoot(PvPMode.ELO_5v5, 5000);
        Assert.Contains(early.Items, stack => GameStats.LootTable5v5.Last().Value.Exists(due => due.Item.ItemId == stack.Item.ItemId));
        // Raises today's wins to the daily limit. From there on the coins are gone and exactly the
        // four items below remain, in this order.
        GameStats.IncrementStatistic(PlayerStatistic.FiveVFiveGamesWon, GameStats.Configuration.PvPCoinRewardsPerDay);
        var late = BattleRewardCalculator.GetELOPvpVictoryLoot(PvPMode.ELO_5v5, 5000);
        Assert.Equal([ItemHelper.SKILL_BOOK_ITEM_ID, ItemHelper.ITEM_PARTS_ITEM_ID, GoldId, ItemHelper.EXPERIENCE_ITEM_ID], late.Items.Select(stack => stack.Item.ItemId));
    }

    [Fact]
    public void Ranked_fights_name_a_gain_for_the_vault_and_add_none()
    {
        var vault = LootManager.Instance;
        vault.AddOfflineLootPerMinute(new RewardBundle { OfflineGoldBoost = 1e6 });
        var rate = vault.BaseOfflineGoldRate;
        var result = BattleResult.OfFight(WinningPlayer.Attacker, new() { PlayerId = "rival", Name = "Rival" }, PvPMode.ELO_5v5);
        result.Give();
        // The result shows ceil(rate × 0.0005 / 10), which would be 50 for a rate of 1,000,000,
        // yet the rate is the same after Give.
        Assert.Equal((Math.Ceiling(rate * 0.0005 / 10), rate), (result.Loot!.OfflineGoldBoost, vault.BaseOfflineGoldRate));
    }

    [Fact]
    public void The_daily_zone_pays_what_it_shows_and_each_step_once_a_day()
    {
        Stages.RestoreMapView();
        var progress = Stages.GetCurrentWorldProgress()!;
        // Looking at the ladder must not draw from the game's random numbers, or opening a window
        // would change later loot. The state is therefore compared around two looks.
        var before = Chance.Game.State;
        var shown = Ladder();
        Assert.Equal(shown, Ladder());
        Assert.Equal(before, Chance.Game.State);

        progress.DailyZoneConquestCount = 4;
        BattleRewardCalculator.CollectAnyAvailableAdaptiveZoneRewards(0, 11);
        // The second call finds steps 1 and 3 already noted as collected and pays nothing, so
        // there is still one token.
        BattleRewardCalculator.CollectAnyAvailableAdaptiveZoneRewards(0, 11);
        Assert.Equal([1, 3], progress.DailyZoneCollectedRewards);
        Assert.Equal(1, Items.GetItemCount(ItemHelper.DUNGEON_TOKEN_ITEM_ID));

        // Two days may happen to have the same ladder, so it is enough that five days do not all
        // agree.
        HashSet<string> days = [];
        for (var day = 0; day < 5; day++)
        {
            Clock.Now = Clock.Now.AddDays(1);
            days.Add(Ladder());
        }

        Assert.True(days.Count > 1);

        static string Ladder() => string.Join(' ', BattleRewardCalculator.GetAdaptiveZoneRewards(0, 11).Select(step => $"{step.Key}:{step.Value.Item.ItemId}x{step.Value.Count}"));
    }

    private static double Amount(RewardBundle loot, int itemId) => loot.Items.Where(stack => stack.Item.ItemId == itemId).Sum(stack => stack.Count);
}
