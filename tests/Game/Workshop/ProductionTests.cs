/*
 * Checks the work queue of a workshop: what an order costs, when its units are done, and what
 * cancelling or paying gems does. Time is moved by setting Clock.Now, and ProcessWorkQueues then
 * hands out what has become due, so a test that moves the clock sees no result before that call or
 * a running game. The constructor gives enough parts, ten sword blueprints and one old sword,
 * which the numbers in the tests start from.
 */
namespace Vellumbra.Tests.Workshop;

/// <summary>A sword takes half an hour and 100 parts, armour parts a minute and 5 parts.</summary>
public class ProductionTests : PlayerFixture
{
    private const int ArmorParts = 900004;
    private const int RuneOfMight = 700003;
    private const int Parts = ItemHelper.ITEM_PARTS_ITEM_ID;

    public ProductionTests()
    {
        Items.AddItem(Parts, 10_000, notify: false);
        Workshops.AddBlueprint(Sword, 10, notify: false);
        Items.AddItem(Sword, 1, notify: false);
    }

    private static WorkshopRecord First => Workshops.Workshops[0];

    /// <summary>
    /// The sword from the constructor; it keeps index 0 because later items are added behind it.
    /// </summary>
    private static OwnedItem OldSword => Items.PlayerItems[0];

    [Fact]
    public void Work_goes_on_while_the_game_is_closed_and_is_handed_out_once()
    {
        Order(Sword, 2);
        Workshops.StartProduction(First, OldSword, 3);
        Order(ArmorParts, 20);
        // Two swords take 60 minutes, three levels 2 and twenty armour parts 20, so the third
        // order begins after 62.
        Assert.Equal((TimeSpan.FromMinutes(60 + 2 + 20), TimeSpan.FromMinutes(62)), (WorkshopCalculator.GetTotalTimeRemaining(First), First.WorkQueue[2].LastItemStartTimeUTC - Clock.Now));

        // That is 90 seconds into the third order: one part is done and the second has been in
        // work for 30 seconds.
        Clock.Now += TimeSpan.FromSeconds((62 * 60) + 90);
        for (var start = 0; start < 3; start++)
        {
            // The first restart shows that the orders are saved, the other two that nothing is
            // handed out again.
            Restart();
            Workshops.ProcessWorkQueues();
            Assert.Equal([1, CraftingHelper.GetBlueprintItemLevel(), CraftingHelper.GetBlueprintItemLevel()], Items.PlayerItems.Select(item => item.ItemBaseLevel));
            Assert.Equal((3, 1), (OldSword.ItemUpgradeLevel, Items.GetItemCount(ItemHelper.ARMOR_PARTS_ITEM_ID)));
            Assert.Equal((1, Clock.Now - TimeSpan.FromSeconds(30)), (First.WorkQueue.Single().NumberProduced, First.WorkQueue[0].LastItemStartTimeUTC));
        }

        Assert.Equal([2, 3, 1], new[] { PlayerStatistic.ItemsCrafted, PlayerStatistic.ItemLevelsUpgraded, PlayerStatistic.ItemsCombined }.Select(one => GameStats.AllTimeStatistics[one]));
    }

    [Fact]
    public void An_improved_rune_strengthens_its_row_at_once()
    {
        Items.AddItem(RuneOfMight, 1, 50, notify: false);
        Heroes.GetFormation(FormationKey.PVE_1).RuneIdByPosition = new() { [1] = Items.PlayerItems[^1].Id };
        FirstHero.Level = 50;
        // Done with the rune already in place, so the rating read next includes it before it is
        // improved.
        Heroes.ReturnToPveFormation();
        var before = FirstHero.PowerRating;
        Workshops.StartProduction(First, Items.PlayerItems[^1], 5);
        Clock.Now += TimeSpan.FromDays(3);
        Workshops.ProcessWorkQueues();
        Assert.True(FirstHero.PowerRating > before);
    }

    [Fact]
    public void Nothing_stops_the_other_orders()
    {
        Order(ArmorParts, 2);
        // Put into the queue past StartProduction and ahead of the armour parts. It has to vanish
        // without holding them up.
        First.WorkQueue.Insert(0, new BlueprintProductionRecord { BlueprintId = 123, NumberToProduce = 1 });
        Workshops.AddNewWorkshop();
        Workshops.StartProduction(Workshops.Workshops[1], Workshops.GetBlueprint(ArmorParts), 2);

        // With the clock set back a day the start times lie in the future. Processing must move
        // them to now, or the 60 seconds below would finish nothing.
        Clock.Now -= TimeSpan.FromDays(1);
        Workshops.ProcessWorkQueues();
        Clock.Now += TimeSpan.FromSeconds(60);
        // No call to ProcessWorkQueues here: the running game has to do it by itself.
        Game.Run(1.1);
        Assert.Equal([1, 1], Workshops.Workshops.Select(workshop => workshop.WorkQueue.Single().NumberProduced));
    }

    [Fact]
    public void An_order_that_makes_no_sense_takes_nothing()
    {
        Order(Sword, 0);
        // One more than the ten copies in stock.
        Order(Sword, 11);
        Order(ArmorParts, -1);
        Workshops.StartProduction(First, OldSword, 0);
        Workshops.StartProduction(First, OldSword, 51);
        Assert.Empty(First.WorkQueue);

        Workshops.StartProduction(First, OldSword, 1);
        // The sword is already being improved, so this is refused and only the one part for the
        // first level is gone.
        Workshops.StartProduction(First, OldSword, 2);
        Assert.Equal((1, 9_999), (First.WorkQueue.Count, Items.GetItemCount(Parts)));
    }

    /// <summary>
    /// Five swords cost 500 and two are made, so 300 come back: 9,500 + 300. Twenty armour parts
    /// cost 100 and three are made: 9,900 + 17 * 5. The unit in work is refunded in full.
    /// </summary>
    [Theory]
    [InlineData(Sword, 5, 61, 2, 9_700 + 100)]
    [InlineData(ArmorParts, 20, 3.5, 3, 9_900 + 85)]
    public void A_cancelled_order_returns_the_price_of_what_is_not_made(int blueprint, int units, double minutes, int made, int partsLeft)
    {
        Order(blueprint, units);
        Order(blueprint, 1);
        Clock.Now += TimeSpan.FromMinutes(minutes);
        Workshops.ProcessWorkQueues();
        // The waiting order of one unit has made nothing, so its whole price returns and does not
        // show in the result.
        Workshops.CancelProduction(First, First.WorkQueue[1]);
        var order = First.WorkQueue[0];
        Workshops.CancelProduction(First, order);
        // A second cancel of the same order must not pay again.
        Workshops.CancelProduction(First, order);

        Assert.Equal((made, partsLeft), (order.NumberProduced, Items.GetItemCount(Parts)));
        Assert.Empty(First.WorkQueue);
    }

    /// <summary>At 20 gems an hour.</summary>
    [Theory]
    [InlineData(4, 0, 40)]
    [InlineData(4, 1, 40)]
    [InlineData(4, 180, 39)]
    public void Gems_finish_an_order_at_once(int swords, int secondsGone, int price)
    {
        CurrencyManager.Instance.AddCurrency(CurrencyType.Crystal, 50, countAsEarned: false);
        Order(Sword, swords);
        Order(ArmorParts, 1);
        // Four swords are two hours, or 40 gems. One second less still costs 40, as the price is
        // rounded up; after 180 seconds 117 minutes are left, which is 39.
        Clock.Now += TimeSpan.FromSeconds(secondsGone);
        var order = First.WorkQueue[0];
        for (var tap = 0; tap < 2; tap++)
        {
            // The second tap finds the order gone, so it takes no gems and makes no swords. The
            // armour order behind it starts now.
            Workshops.CompleteProductionNow(First, order);
            Assert.Equal((50 - price, 1 + swords, 1), (Gems, Items.PlayerItems.Count, First.WorkQueue.Count));
            Assert.Equal(Clock.Now, First.WorkQueue[0].LastItemStartTimeUTC);
        }
    }

    [Fact]
    public void A_worn_item_gets_stronger_where_it_is()
    {
        var worn = Wear(FirstHero, EquipmentSlot.RightHand, Sword);
        var power = FirstHero.PowerRating;
        Workshops.StartProduction(First, worn, 20);
        // A day is enough for all twenty levels.
        Clock.Now += TimeSpan.FromDays(1);
        Workshops.ProcessWorkQueues();
        Assert.True(FirstHero.PowerRating > power);
    }

    private static void Order(int blueprint, int count) => Workshops.StartProduction(First, Workshops.GetBlueprint(blueprint), count);
}
