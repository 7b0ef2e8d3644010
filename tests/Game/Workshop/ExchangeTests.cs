/*
 * Taps through the exchange of runes, equipment and blueprints as a player would and compares what
 * is shown with what arrives. The panel moves boxes between an available and a chosen grid; the
 * exchange button then asks, and only after the answer are the things taken and the rewards given.
 * Shown reads the numbers off the labels, while the tests read the stock itself from the managers.
 */
namespace Vellumbra.Tests.Workshop;

public class ExchangeTests : ScreenFixture
{
    private const int Parts = ItemHelper.ITEM_PARTS_ITEM_ID;

    private static ExchangePanelScript Panel => ExchangeItemPopupScript.Instance.ExchangePanelScript;

    /// <summary>A common rune is worth 100 item parts and 5 of runes.</summary>
    [Theory]
    [InlineData(1, 0, 25, 2)]
    [InlineData(3, 0, 75, 4)]
    [InlineData(1, 1, 26, 2)]
    public void The_player_gets_what_the_scales_show(int runes, int upgrades, int parts, int runeParts)
    {
        var rune = Items.ItemIndex.Values.OfType<RuneItem>().First(one => one.Rarity == Rarity.Common).Id;
        // One rune more than is exchanged, so that one has to be left at the end.
        Items.AddItem(rune, runes + 1, 1, upgrades, notify: false);
        Tap("Bag");
        Tap("Runes");
        Tap("Exchange Several");
        for (var i = 0; i < runes; i++)
        {
            Tap(Panel.AvailableItemsGrid.Object.Children[0]);
        }

        // A quarter of the worth comes back, rounded up: one rune gives 25 and 1.25, shown as 2,
        // three give 75 and 3.75, shown as 4. One upgrade lifts 25 to 26.
        Assert.Equal([parts, runeParts], Shown(Panel.ItemsFromExchangeGrid));
        Tap("Exchange");
        Tap("Yes");
        Tap("Collect");
        Assert.Equal((1, parts, runeParts), (Items.PlayerItems.Count, Items.GetItemCount(Parts), Items.GetItemCount(ItemHelper.RUNE_PARTS_ITEM_ID)));
        Assert.Equal((runes, false), (GameStats.AllTimeStatistics[PlayerStatistic.ItemsExchanged], ExchangeItemPopupScript.Instance.IsOpen));
    }

    [Fact]
    public void What_the_player_uses_or_keeps_stays()
    {
        var worn = Wear(FirstHero, EquipmentSlot.RightHand, Sword);
        Items.AddItem(Sword, 4, notify: false);
        // Index 0 is the worn sword. With one locked and one being improved, two of the four new
        // swords are free to go.
        var (locked, improved) = (Items.PlayerItems[1], Items.PlayerItems[2]);
        locked.IsLocked = true;
        // Pays for the one level ordered in the next line.
        Items.AddItem(Parts, 1, notify: false);
        Workshops.StartProduction(Workshops.Workshops[0], improved, 1);

        RaiseHonour(13);
        Tap("Workshop");
        Tap("ExchangeTab");
        // Nothing is chosen yet, so the answer is a notice to be closed with Ok and not a
        // question.
        Tap("Exchange", Object("ExchangeButton"));
        Tap("Ok");
        Tap("All");
        Tap("Exchange", Object("ExchangeButton"));
        Tap("Yes");
        Assert.Equal([worn, locked, improved], Items.PlayerItems);
    }

    [Fact]
    public void The_rarest_come_first_and_all_and_none_lead_back_to_them()
    {
        const int RareSword = 7201;
        for (var level = 1; level <= 40; level++)
        {
            // A different level for each sword gives forty boxes, enough to have a far end, and
            // the rare sword is added after them all.
            Items.AddItem(Sword, 1, level, notify: false);
        }

        Items.AddItem(RareSword, 1, notify: false);
        ExchangeItemPopupScript.Instance.ShowAll();
        Game.Step();
        Tap(BoxOf(Sword));
        Tap(BoxOf(RareSword));
        // The rare sword was tapped second and still stands first.
        Assert.Equal(RareSword, Panel.ItemsToExchangeGrid.Object.Children[0].Get<ItemDisplayBoxScript>()!.Item!.ItemId);

        // Moves the list to the sword of level 1, so that None has to lead it back to where the
        // rare one has its box.
        Panel.AvailableItemsGrid.Show<KeyValuePair<ItemKind, double>>(one => one.Key.BaseLevel == 1);
        Tap("None");
        Assert.Contains(Panel.AvailableItemsGrid.Object.GetAllBelow<ItemDisplayBoxScript>(), box => box.Item!.ItemId == RareSword);

        static SceneObject BoxOf(int itemId) => Panel.AvailableItemsGrid.Show<KeyValuePair<ItemKind, double>>(one => one.Key.ItemId == itemId)!;
    }

    [Fact]
    public void Blueprints_become_gems()
    {
        foreach (var (rarity, copies) in new[] { (Rarity.Rare, 3), (Rarity.Epic, 2), (Rarity.Common, 1) })
        {
            Workshops.AddBlueprint(CraftingHelper.GetRandomEquipmentBlueprint(rarity).Id, copies, notify: false);
        }

        Tap("Bag");
        Tap("Blueprints");
        Tap(BagPanelScript.Instance.ItemsGrid.Object.Children[0]);
        Tap("Exchange");
        Tap("Yes");
        Tap("Collect");
        // The first box is the epic blueprint, and one of its two copies brings 46.
        Assert.Equal(46, Gems);

        Tap("Exchange Several");
        Tap("All");
        Tap("Exchange", ExchangeBlueprintsPopup.Instance.Object);
        Tap("Yes");
        // After the first 46 come three rare copies for 61, the other epic one for 46 and the
        // common one for 1.
        Assert.Equal(46 + 61 + 46 + 1, Gems);
        Assert.Empty(Workshops.BlueprintStacks);
    }

    private static List<int> Shown(Grid grid) => [.. grid.Object.Children.Select(box => int.Parse(box.Get<ItemDisplayBoxScript>()!.StackCountLabel.Text))];

    /// <summary>
    /// Narrows a tap to one named part of the workshop screen, where a label alone may not be
    /// enough to find the button.
    /// </summary>
    private SceneObject Object(string name) => CraftingPanelScript.Instance.Object.Find(name)!;
}
