/*
 * Checks the box that draws one item, the popup that opens when it is tapped, and the list that
 * lets boxes be chosen. The first test fills a single box many times and turns what is visible
 * into one string with Shown, so a mark left from an earlier filling shows up as an extra word.
 * The other two borrow the grid of the loot popup and tap its boxes by their position. Their
 * expected values therefore depend on the order in which the items are handed over.
 */
namespace Vellumbra.Tests.Items.Screens;

public class ItemBoxTests : ScreenFixture
{
    private const int Bow = 9001;

    /// <summary>Boxes are filled again and again, so nothing of the last filling may stay.</summary>
    [Fact]
    public void A_box_shows_only_what_it_was_filled_with_last()
    {
        // The first filling switches on as many marks as it can, so that the next ones have
        // something to clear away.
        var worn = Wear(FirstHero, EquipmentSlot.RightHand, Sword);
        (worn.IsLocked, worn.TransmogItemId, worn.ItemUpgradeLevel) = (true, 9, 3);
        // The copy keeps the upgrade level but changes owner, lock and look. Three indicators must
        // go, while the text "1 + 3" stays.
        var theirs = ItemHelper.CloneOwnedItem(worn);
        (theirs.PlayerId, theirs.IsLocked, theirs.TransmogItemId) = ("them", false, -1);
        var box = Game.Templates.Find("ItemDisplayBox").Build().Get<ItemDisplayBoxScript>()!;
        var plan = Workshops.Blueprints[0];

        Assert.Equal("IconBackgroundSprite, EquippedIndicator, LockedIndicator, TransmogIndicator, 1[47BA69] + 3[-]", Shown(box.Set(worn)));
        Assert.Equal("IconBackgroundSprite, 1[47BA69] + 3[-]", Shown(box.Set(theirs)));
        // The count comes before the level in the string: 2 bows of level 5 give "2, 5".
        Assert.Equal("IconBackgroundSprite, StackCountBackground, TwoHandIndicatorLabel, 2, 5", Shown(box.Set(ItemHelper.CreateOwnedItem(Bow, 5, 0), 2)));
        Assert.Equal("IconBackgroundSprite, BlueprintPlate, StackCountBackground, 3, [C4E8F7]BLUEPRINT[-]", Shown(box.Set(CraftingHelper.CreateBlueprintStack(plan, 3), null)));
        // A single blueprint shows neither a count nor the plate behind it, unlike the three
        // before. The mark for two hands comes from the bow that it makes.
        plan = CraftingHelper.GetBlueprint(Items.ItemIndex[Bow]);
        Assert.Equal("IconBackgroundSprite, BlueprintPlate, TwoHandIndicatorLabel, [C4E8F7]BLUEPRINT[-]", Shown(box.Set(CraftingHelper.CreateBlueprintStack(plan, 1), null)));
        plan = CraftingHelper.GetBlueprint(Items.ItemIndex.Values.OfType<FormationStatMultiplierOrb>().First());
        Assert.Equal("IconBackgroundSprite, BlueprintPlate, NamedIconSprite, Form Orb (A/H)\n[C4E8F7]BLUEPRINT[-]", Shown(box.Set(CraftingHelper.CreateBlueprintStack(plan, 1), null)));
        // With the owned count switched on, gold still shows just the 250, while the books below
        // show owned against needed, "1.00K / 5".
        Assert.Equal("CurrencyDisplay, 250", Shown(box.Set(ItemHelper.CreateOwnedItem(ItemHelper.GOLD_ITEM_ID), 250).WithOwnedCount(true)));
        Assert.Equal("IconBackgroundSprite, StackCountBackground, 1.00K / 5", Shown(box.Set(ItemHelper.CreateOwnedItem(ItemHelper.SKILL_BOOK_ITEM_ID), 5).WithOwnedCount(true)));
        // An empty box shows WhenEmpty when Set is given something to call, and nothing at all
        // after SetEmpty(null).
        Assert.Equal("WhenEmpty", Shown(box.Set(null, 1, _ => { })));
        Assert.Equal("", Shown(box.SetEmpty(null)));
    }

    [Fact]
    public void A_tap_tells_about_the_item_in_front_of_everything_else()
    {
        // The loot popup is raised to depth 2001, so the item popup has to come out above that for
        // Escape to close it first and leave the loot open.
        LootRewardPopup.Instance.Show([ItemHelper.CreateItemStack(Rune, 1, 40, 0), ItemHelper.CreateItemStack(Sword, 1, 12, 5)], null, "Bonus", "Found").WithPanelDepth(2001);
        Game.Step();
        Tap(LootRewardPopup.Instance.ItemDisplayGrid.ItemGrid.Object.Children[1]);
        var popup = ItemInfoPopup.Instance;
        Assert.Equal(Items.ItemIndex[Sword].Name, popup.ItemInfo.NameLabel.Text);
        Assert.Equal("[7F7F7F]Common[-]\nWeaponMelee1H\nLevel 12[47BA69] + 5[-]", popup.ItemInfo.SmallDescriptionLabel.Text);

        Press(Key.Escape);
        Assert.Equal((false, true), (popup.IsOpen, LootRewardPopup.Instance.IsOpen));
        Tap("Collect");
        Assert.False(LootRewardPopup.Instance.IsOpen);

        // A tapped blueprint is described by the item that it makes, hence the name of the rune.
        LootRewardPopup.Instance.Show([], [CraftingHelper.CreateBlueprintStack(CraftingHelper.GetBlueprint(Items.ItemIndex[Rune]), 1)], "Bonus", "Found");
        Tap(LootRewardPopup.Instance.ItemDisplayGrid.ItemGrid.Object.Children[0]);
        Assert.Equal(Items.ItemIndex[Rune].Name, popup.ItemInfo.NameLabel.Text);
    }

    [Fact]
    public void A_list_lets_the_player_choose_one_item_or_several()
    {
        // The popup is shown empty because just its grid is wanted, which is then filled with two
        // items of its own.
        var list = LootRewardPopup.Instance.Show([], null, "Bonus", "Found").ItemDisplayGrid;
        var changes = 0;
        list.SetNonStacked([ItemHelper.CreateOwnedItem(Sword), ItemHelper.CreateOwnedItem(Bow)], list.ToggleSelection, keepOrder: true);
        // Subscribed after the filling, so the 4 expected at the end are the four taps. Moving the
        // choice from the sword to the bow counts once.
        list.SelectedItemsChanged += () => changes++;

        Assert.Equal([false, false], Framed());
        Assert.Equal([true, false], Framed(tapped: 0));
        Assert.Equal([false, true], Framed(tapped: 1));
        // Changing the mode keeps the bow chosen, so the next tap adds the sword to it and the
        // last one takes the bow out again.
        list.SelectionMode = SelectionMode.Multiple;
        Assert.Equal([true, true], Framed(tapped: 0));
        Assert.Equal([true, false], Framed(tapped: 1));
        Assert.Equal((Sword, 4), (list.SelectedItems.Single().ItemId, changes));

        // Steps and taps at the call, but returns a query that reads the frames when the assertion
        // goes through it, thus after the tap.
        IEnumerable<bool> Framed(int? tapped = null)
        {
            Game.Step();
            if (tapped is { } box)
            {
                Tap(list.ItemGrid.Object.Children[box]);
            }

            return list.ItemGrid.Object.Children.Select(one => one.Get<ItemDisplayBoxScript>()!.Chosen.Active);
        }
    }

    /// <summary>
    /// Joins the names of the active direct children with the texts of non-empty labels at any
    /// depth. IconSprite2D is left out. The two-hand label is listed by name instead of by its
    /// text, after the other marks and before the texts.
    /// </summary>
    private static string Shown(ItemDisplayBoxScript box)
    {
        var marks = box.Object.Children.Where(part => part.Active && part.Get<Label>() == null && part.Name != "IconSprite2D").Select(part => part.Name)
            .Concat(box.TwoHandIndicatorLabel.Active ? ["TwoHandIndicatorLabel"] : []);
        var texts = box.Object.GetAllBelow<Label>().Where(label => label.Text != "" && label.Object != box.TwoHandIndicatorLabel).Select(label => label.Text);
        return string.Join(", ", marks.Concat(texts));
    }
}
