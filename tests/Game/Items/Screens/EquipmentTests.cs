/*
 * Plays through the equipment screen as a player would, by tapping buttons by name, and then reads
 * the result from the hero, the item and the labels. Some tests skip the screen and call Equip on
 * the hero, where only the rules about places matter. The private helpers carry the shared steps:
 * Give puts an item in the bag and hands it back, OpenEquipment brings up the screen, and Slot and
 * Choose work on the panel that it shows. The screen therefore has to be open before Slot or
 * Choose is called.
 */
namespace Vellumbra.Tests.Items.Screens;

public class EquipmentTests : ScreenFixture
{
    private const int WelcomeCrate = 600121;
    private const int RareSword = 7201;
    private const int Bow = 9001;
    private const int Shield = 11001;

    /// <summary>The road of a new player, whose welcome letter brings a crate.</summary>
    [Fact]
    public void What_was_in_a_crate_is_worn_and_makes_the_player_stronger()
    {
        Items.AddItem(WelcomeCrate, 1);
        Tap("Bag");
        Tap("Items");
        Tap(BagPanelScript.Instance.ItemsGrid.Show<ClientItemStack>(stack => stack.Item.ItemId == WelcomeCrate)!);
        Tap("Use");
        Tap("Collect");
        // Single fails unless exactly one entry is in the bag after collecting, so blade can be
        // taken for the crate's content.
        var blade = Items.PlayerItems.Single();
        // Measured before the blade is put on; later checks compare against this and then against
        // each other.
        var power = Heroes.GetPlayerPowerIncludingInactive(false);
        Press(Key.Escape);

        OpenEquipment();
        Choose(EquipmentSlot.RightHand, blade);
        Assert.Equal([blade], FirstHero.EquippedItems.Values);
        power = AssertMorePower(power);

        Tap(Slot(EquipmentSlot.RightHand).ItemDisplay.Object);
        Tap("OldItemDisplay");
        Tap("LockButton");
        Assert.True(blade.IsLocked);
        // The way to the lock led through two screens, one over the other, so Escape is pressed
        // twice before the workshop can be tapped.
        Press(Key.Escape);
        Press(Key.Escape);

        // Parts and honour are given before the workshop opens. With these 181 parts Max picks
        // level 10, which is asserted at the end.
        Items.AddItem(ItemHelper.ITEM_PARTS_ITEM_ID, 181);
        RaiseHonour(13);
        Tap("Workshop");
        Tap("Workshop 1");
        Tap("Upgrades");
        Tap(ItemUpgradeSelectPopupScript.Instance.ItemDisplayGrid.Find(blade.ItemId, blade.ItemBaseLevel)!.Object);
        Tap("Max");
        Tap("Build");
        // The upgrade takes time by the clock. The clock is moved on and the game then run a
        // little, so that the finished work is taken up before the level is read.
        Clock.Now += TimeSpan.FromMinutes(20);
        Game.Run(1.1);
        Assert.Equal(10, blade.ItemUpgradeLevel);
        AssertMorePower(power);
    }

    [Fact]
    public void A_bow_and_a_shield_take_each_others_place()
    {
        var (bow, shield) = (Give(Bow), Give(Shield));
        // The left hand holds the shield, then the bow in the right hand empties the left, then
        // the shield in the left empties the right. One item is worn after each exchange.
        FirstHero.Equip(EquipmentSlot.LeftHand, shield);
        FirstHero.Equip(EquipmentSlot.RightHand, bow);
        Assert.Equal([bow], FirstHero.EquippedItems.Values);
        FirstHero.Equip(EquipmentSlot.LeftHand, shield);
        Assert.Equal([shield], FirstHero.EquippedItems.Values);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    public void Only_a_place_that_breakthroughs_have_opened_takes_an_item(int breakthroughs, int worn)
    {
        FirstHero.ReincarnationCount = breakthroughs;
        // The shield is merely something to put in. With one breakthrough it is accepted even as
        // footwear, so the count tells about the place and not about what fits there.
        FirstHero.Equip(EquipmentSlot.Feet, Give(Shield));
        Assert.Equal(worn, FirstHero.EquippedItems.Count);
    }

    /// <summary>Only what is as rare and as high as the best choice stays on.</summary>
    [Theory]
    [InlineData("Most Damage", 30, RareSword, 20, 20)]
    [InlineData("Highest Level", 30, Sword, 30, 30)]
    [InlineData("Remove All", 30, Sword, 40, 0)]
    public void Heroes_are_dressed_by_a_rule(string rule, int wornLevel, int other, int otherLevel, int levelThen)
    {
        // Three items are the whole choice. For "Most Damage" the rarer sword of level 20 must
        // replace the worn one of level 30; for "Remove All" even a better sword of level 40 stays
        // in the bag, which gives 0.
        FirstHero.Equip(EquipmentSlot.RightHand, Give(Sword, wornLevel));
        Give(other, otherLevel);
        Give(Shield);
        OpenEquipment();
        Tap("Auto Equip");
        Tap(rule);

        Assert.Equal(levelThen, FirstHero.EquippedItems.GetValueOrDefault(EquipmentSlot.RightHand)?.ItemLevel ?? 0);
        // The left hand starts empty, so both rules that dress the hero must also fill it with the
        // shield.
        Assert.Equal(rule != "Remove All", FirstHero.EquippedItems.ContainsKey(EquipmentSlot.LeftHand));
    }

    /// <summary>Nothing can be put in a locked place, and a weapon for both hands leaves none for a shield.</summary>
    [Fact]
    public void Who_wears_the_best_already_is_told_so()
    {
        var cleric = Hire("Cleric");
        cleric.Equip(EquipmentSlot.RightHand, Give(IdOf(EquipmentType.WeaponMelee2H)));
        Give(IdOf(EquipmentType.Feet));
        Give(Shield);
        OpenEquipment();
        // The panel is turned to the cleric first, because the rule and its message concern the
        // hero shown there.
        HeroEquipmentItemPanelScript.Instance.Set(cleric);
        Tap("Auto Equip");
        Tap("Highest Level");
        Game.Step();
        Assert.Equal($"Nothing better for {cleric.Name} in your bag.", TransientNotifcationPopup.Instance.NotificationsGrid.Object.GetBelow<Label>()?.Text);

        // Takes the first item of the type from the index, so no fixed id is needed; First throws
        // if the type has none.
        static int IdOf(EquipmentType type) => Items.ItemIndex.Values.OfType<EquipmentItem>().First(item => item.EquipmentType == type).Id;
    }

    [Fact]
    public void The_sum_of_what_a_hero_wears_follows_to_the_next()
    {
        var archer = Hire("Archer");
        OpenEquipment();
        var panel = HeroEquipmentItemPanelScript.Instance;
        panel.Set(FirstHero);
        Tap("More Info");
        // Trim takes off word joiners (U+2060), which can't be seen but would make the comparison
        // fail.
        Assert.Equal($"{FirstHero.Name} wears nothing yet.", panel.MoreInfoLabel.Text.Trim('\u2060'));
        // More Info stays open from the first hero and isn't tapped again, so the text has to
        // change through Set and one step alone.
        panel.Set(archer);
        Game.Step();
        Assert.Equal($"{archer.Name} wears nothing yet.", panel.MoreInfoLabel.Text.Trim('\u2060'));
    }

    /// <summary>
    /// Reads the last entry of the bag, so it relies on AddItem appending the new item there.
    /// </summary>
    private static OwnedItem Give(int itemId, int level = 1)
    {
        Items.AddItem(itemId, 1, level);
        return Items.PlayerItems[^1];
    }

    /// <summary>
    /// Single throws if the panel has no slot for the place, or more than one.
    /// </summary>
    private static EquipmentSlotScript Slot(EquipmentSlot slot) =>
        HeroEquipmentItemPanelScript.Instance.Object.GetAllBelow<EquipmentSlotScript>().Single(one => one.Place == slot);

    /// <summary>
    /// Demands a real rise, since equal power fails, and the same number in the label at the top.
    /// Returns the new power as the base for the next comparison.
    /// </summary>
    private static double AssertMorePower(double before)
    {
        var power = Heroes.GetPlayerPowerIncludingInactive(false);
        Assert.True(power > before);
        Assert.Equal(UiUtils.AbbreviateNumber(power), UIUpdater.Instance.PlayerPowerLabel.Text);
        return power;
    }

    private void OpenEquipment()
    {
        Tap("Heroes");
        Tap("Equipment");
    }

    /// <summary>
    /// Finds the item by id and base level, so two items alike in both can't be told apart here.
    /// </summary>
    private void Choose(EquipmentSlot slot, OwnedItem item)
    {
        Tap(Slot(slot).ItemDisplay.Object);
        Tap(ItemSelectionPanelScript.Instance.EquipItemsGrid.Find(item.ItemId, item.ItemBaseLevel)!.Object);
        Tap("Select");
    }
}
