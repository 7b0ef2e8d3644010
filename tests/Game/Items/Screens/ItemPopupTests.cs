/*
 * Covers the popup about one item and those reached from it: opening several boxes, changing an
 * item's look, and setting mastery orbs. Tests put items in the bag first, then show the popup or
 * reach it by tapping, and compare the offered buttons, the dialogs and the state of items and
 * hero. Offers turns the buttons of the item popup into one string. Several tests use places in
 * PlayerItems, so the order in which items are added matters.
 */
using Vellumbra.Figures;

namespace Vellumbra.Tests.Items.Screens;

/// <summary>What the popups about items offer and do.</summary>
public class ItemPopupTests : ScreenFixture
{
    private const int Orb = 1100000;
    private const int Chest = 600000;
    private const int WeaponCrate = 600017;
    private const int OrbCasket = 600102;
    private const int PicnicBasket = 600120;

    /// <summary>
    /// Each case names the buttons in the order they are shown, with "lock" last. One chest can
    /// just be opened, two bring "Open X..." as well, and without actions a chest offers nothing
    /// while a sword keeps Transmog and the lock.
    /// </summary>
    [Theory]
    [InlineData(Sword, 1, true, "Exchange, Transmog, lock")]
    [InlineData(Sword, 1, false, "Transmog, lock")]
    [InlineData(Rune, 1, true, "Exchange, lock")]
    [InlineData(Orb, 1, true, "Exchange")]
    [InlineData(Chest, 1, true, "Open")]
    [InlineData(Chest, 2, true, "Open X..., Open")]
    [InlineData(Chest, 2, false, "")]
    [InlineData(PicnicBasket, 2, true, "Use")]
    [InlineData(ItemHelper.POTION_1_ITEM_ID, 2, true, "Use")]
    [InlineData(ItemHelper.SKILL_BOOK_ITEM_ID, 2, true, "")]
    public void An_item_offers_what_can_be_done_with_it(int itemId, int amount, bool showActions, string offers)
    {
        Items.AddItem(itemId, amount, notify: false);
        // Some kinds leave no entry in PlayerItems when added; for these an item is made up just
        // to be shown.
        var item = Items.PlayerItems.LastOrDefault() ?? ItemHelper.CreateOwnedItem(itemId);
        ItemInfoPopup.Instance.Show(item, showActions);
        Assert.Equal(offers, Offers());
    }

    [Fact]
    public void What_is_locked_worn_or_lent_cant_be_exchanged()
    {
        var worn = Wear(FirstHero, EquipmentSlot.RightHand, Sword);
        // Being worn takes Exchange away but leaves Transmog.
        ItemInfoPopup.Instance.Show(worn, showActions: true);
        Assert.Equal("Transmog, lock", Offers());

        Items.AddItem(Rune, 1, notify: false);
        ItemInfoPopup.Instance.Show(Items.PlayerItems[^1], showActions: true);
        Game.Step();
        Tap("LockButton");
        // The popup isn't shown again after the lock was tapped, so its buttons must have followed
        // by themselves.
        Assert.Equal("lock", Offers());
    }

    [Theory]
    [InlineData(Chest, 50, 50)]
    [InlineData(OrbCasket, 50, 3)]
    [InlineData(WeaponCrate, 50, 3)]
    [InlineData(WeaponCrate, 1, 1)]
    [InlineData(WeaponCrate, 0, 0)]
    public void As_many_are_opened_as_the_bag_has_room_for(int itemId, int owned, int most)
    {
        // Runes fill the bag up to three free places. Of 50 crates 3 can then be opened, while all
        // 50 chests can, as they aren't held back by room.
        Items.AddItem(Rune, Items.GetBagCapacity() - 3, notify: false);
        Items.AddItem(itemId, owned, notify: false);
        var (opened, popup) = (0.0, OpenMultipleItemsPopup.Instance);
        // The popup opens nothing itself here; it hands the chosen number to this callback, which
        // keeps it for the last check.
        popup.Show(itemId, count => opened = count);
        Game.Step();
        // The number starts at 1, or at 0 if none can be opened, and then the button is off too.
        Assert.Equal((Math.Min(1, most), most > 0), (popup.NumberToOpen, popup.OpenButton.CanUse));
        if (most == 0)
        {
            return;
        }

        Tap("NumberButton");
        // 99 is more than any case allows, so the typed number must be cut down to the most that
        // can be opened.
        Game.Input.Text("99");
        Press(Key.Enter);
        Assert.Equal(most, popup.NumberToOpen);
        Tap("Open");
        Assert.Equal(most, opened);
    }

    /// <summary>Its button would open the chest behind them.</summary>
    [Fact]
    public void The_popups_about_a_chest_need_no_tooltip()
    {
        Items.AddItem(Chest, 2, notify: false);
        // The shown chest is a made-up one; the two in the bag are what brings the "Open X..."
        // button.
        ItemInfoPopup.Instance.Show(ItemHelper.CreateOwnedItem(Chest), showActions: true);
        Assert.False(ShowsTip(ItemInfoPopup.Instance.ItemInfo.ItemDisplayBox));
        Tap("Open X...");
        Assert.False(ShowsTip(OpenMultipleItemsPopup.Instance.ItemDisplayScript));

        // The first run lets the popup settle, the second gives a tooltip time to appear. Without
        // that wait, a missing tooltip would prove nothing.
        bool ShowsTip(ItemDisplayBoxScript box)
        {
            Game.Run(1);
            Game.Input.PointerMove(box.Object.Position);
            Game.Run(1);
            return UIItemTooltip.Instance.IsVisible;
        }
    }

    [Theory]
    [InlineData(WeaponCrate)]
    [InlineData(OrbCasket)]
    public void A_full_bag_says_why_a_box_stays_shut(int itemId)
    {
        Items.AddItem(Rune, Items.GetBagCapacity(), notify: false);
        // Two are added because a single box wouldn't get the "Open X..." button.
        Items.AddItem(itemId, 2, notify: false);
        ItemInfoPopup.Instance.Show(ItemHelper.CreateOwnedItem(itemId), showActions: true);
        Tap("Open X...");
        Assert.StartsWith("You can only have up to", OkayDialog.Instance.DialogText.Text);
    }

    [Fact]
    public void A_sword_takes_the_look_of_another_kind()
    {
        // The order counts: entry 0 is the sword to be changed and entry 1 the one whose look it
        // takes. The further swords, one of them of level 12, are there to be left out of the
        // choice.
        Items.AddItem(Sword, 1, notify: false);
        Items.AddItem(7201, 1, notify: false);
        Items.AddItem(Sword, 2, notify: false);
        Items.AddItem(Sword, 1, 12, notify: false);
        Items.AddItem(ItemHelper.TRANSMOG_ITEM_ID, 1, notify: false);
        var (plain, look) = (Items.PlayerItems[0], Items.PlayerItems[1]);
        ItemInfoPopup.Instance.Show(plain, showActions: true);
        Game.Step();
        // The first tap opens the transmog popup, the second presses the button inside it while no
        // look is chosen yet.
        Tap("Transmog");
        Tap("Transmog");
        Assert.Equal("Please select an item first!", OkayDialog.Instance.DialogText.Text);
        Press(Key.Enter);

        Tap("TargetItemDisplay");
        // Four other items that could be worn are in the bag, but just the one of another kind is
        // offered.
        Assert.Equal(1, ItemChangePopupScript.Instance.ItemsGrid.ItemGrid.Count);
        Tap(ItemChangePopupScript.Instance.ItemsGrid.Find(7201, 1)!.Object);
        Tap("Transmog");
        Tap("Yes");
        // The sword remembers the id of the owned item whose look it took, not the id of its kind.
        // The transmog item is used up.
        Assert.Equal((look.Id, 0, false), (plain.TransmogItemId, Items.GetItemCount(ItemHelper.TRANSMOG_ITEM_ID), TransmogPopupScript.Instance.IsOpen));
    }

    [Fact]
    public void Whoever_tries_an_item_on_begins_without_it()
    {
        const int Helmet = 101;
        Items.AddItem(Helmet, 1, notify: false);
        var popup = TransmogPopupScript.Instance.Show(Items.PlayerItems[0], null);
        // Without a model the two previews differ by the helmet. With the model of the hero who
        // already wears it, below, they are alike.
        Assert.NotEqual(HelmetOf(popup.BeforeHeroInfo), HelmetOf(popup.AfterHeroInfo));

        popup.Show(Wear(FirstHero, EquipmentSlot.Head, Helmet), FirstHero.GetModel());
        Assert.Equal(HelmetOf(popup.BeforeHeroInfo), HelmetOf(popup.AfterHeroInfo));

        static Picture? HelmetOf(HeroInfoPanelScript preview) => preview.Object.GetBelow<Figure>()!.WornIn("Helmet");
    }

    [Fact]
    public void An_orb_works_from_the_slot_that_it_is_put_into()
    {
        // An orb that multiplies health is picked so that its effect can be read from the hero's
        // health.
        var orb = Items.ItemIndex.Values.OfType<BaseStatMultiplierOrb>().First(orb => orb.StatMultipliers.ContainsKey(StatType.Health));
        Items.AddItem(orb.Id, 1, notify: false);
        // Mastery level 1 opens the first slot and leaves the second locked, which the end of the
        // test needs.
        FirstHero.ActiveJob.MasteryLevel = 1;
        var health = FirstHero.Health;
        MasteryOrbPopup.Instance.Show(FirstHero);
        Game.Step();
        Tap("Stat1");
        Tap(ItemChangePopupScript.Instance.ItemsGrid.Find(orb.Id, 1)!.Object);
        // Escape must leave the list of orbs open, as the same orb is tapped in it again.
        Press(Key.Escape);
        Tap(ItemChangePopupScript.Instance.ItemsGrid.Find(orb.Id, 1)!.Object);
        Tap("Choose");
        Assert.Equal(Items.PlayerItems[0].Id, FirstHero.ActiveJob.MasteryOrbs[0]);
        Assert.True(FirstHero.Health > health);

        Tap("Stat1");
        Tap("Take Out");
        Assert.Equal((0, health), (FirstHero.ActiveJob.MasteryOrbs.Count, FirstHero.Health));
        Tap("StatLock2");
        Assert.Equal("Reach mastery level 2 with this hero to unlock.", OkayDialog.Instance.DialogText.Text);
        Press(Key.Enter);
        // Clicks the locked slot's display directly, past the lock lying over it. The list opens,
        // but choosing an orb must still put nothing in.
        MasteryOrbPopup.Instance.OrbDisplays[1].Click();
        Tap(ItemChangePopupScript.Instance.ItemsGrid.Find(orb.Id, 1)!.Object);
        Tap("Choose");
        Assert.Empty(FirstHero.ActiveJob.MasteryOrbs);
    }

    /// <summary>
    /// Gives an empty string if there are no buttons and no lock.
    /// </summary>
    private static string Offers()
    {
        var popup = ItemInfoPopup.Instance;
        var buttons = popup.ButtonGrid.Object.GetAllBelow<Label>().Select(label => label.Text);
        return string.Join(", ", popup.LockButton.Active ? buttons.Append("lock") : buttons);
    }
}
