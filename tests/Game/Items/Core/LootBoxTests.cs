/*
 * Opens loot boxes and checks what comes out, where it goes and what the loot popup shows. Some
 * tests pass a box definition straight to ItemHelper through Open, while others put a box into the
 * bag and use it, which also exercises the removal of the box and the check for free space.
 */
namespace Vellumbra.Tests.Items.Core;

public class LootBoxTests : PlayerFixture
{
    private const int WeaponCrate = 600017;

    /// <summary>
    /// xUnit creates the class anew for each test, so the popups that opening a box brings up are
    /// built beforehand each time.
    /// </summary>
    public LootBoxTests() => Game.Canvas.Build("Interface");

    [Theory]
    [InlineData(1, 10, 1, 34)]
    [InlineData(1, 100, 75, 124)]
    [InlineData(40, 100, 40, 40)]
    public void Equipment_comes_at_the_boxs_level_or_around_that_of_the_heroes(int boxLevel, int heroes, int lowest, int highest)
    {
        // A box of level 1 follows the heroes, from 25 levels below to 24 above and not under 1:
        // 100 gives 75 to 124, and 10 gives 1 to 34. A box of level 40 gives exactly 40.
        FirstHero.Level = heroes;
        Open(new() { LootBoxType = LootBoxType.Weapon, Rarity = Rarity.Rare, NumberOfItems = 2 }, boxLevel, 40);

        Assert.Equal(80, Items.PlayerItems.Count);
        Assert.All(Items.PlayerItems, item => Assert.InRange(item.ItemLevel, lowest, highest));
        Assert.All(Items.PlayerItems, item => Assert.Contains(ItemHelper.GetItem<EquipmentItem>(item)!.EquipmentType, ItemHelper.GetWeaponTypesCurrentlyUsable()));
    }

    [Fact]
    public void Plans_are_kept_in_the_workshop()
    {
        Open(new() { LootBoxType = LootBoxType.RuneBlueprint, Rarity = Rarity.Rare, NumberOfItems = 3 }, 1, 2);

        Assert.Empty(Items.PlayerItems);
        Assert.Equal(6, Workshops.BlueprintStacks.Sum(stack => stack.Count));
    }

    [Fact]
    public void What_was_in_it_unfolds_at_once_and_is_only_to_be_looked_at()
    {
        Open(new() { LootBoxType = LootBoxType.Weapon, Rarity = Rarity.Rare, NumberOfItems = 2 }, 1, 40);
        var contents = FancyLootPopup.Instance.ItemGrid.Object;
        // One step after opening, the grid is still nearly flat; a run of 0.8 later it has its
        // full size.
        Game.Step();
        Assert.InRange(contents.LocalScale.Y, 0, 0.1f);
        Game.Run(0.8);
        Assert.Equal(Vector2.One, contents.LocalScale);
        Assert.DoesNotContain(contents.GetAllBelow<Button>(), box => box.TakesPointer);
    }

    [Fact]
    public void Boxes_stay_shut_while_the_bag_is_full()
    {
        Items.AddItem(WeaponCrate, 3, notify: false);
        // Two places stay free: three crates are refused as a whole, and two fill the bag exactly.
        Items.AddItem(700000, Items.GetBagCapacity() - 2, notify: false);
        Items.UseItem(WeaponCrate, 3, 1, 0);
        Assert.Equal(3, Items.GetItemCount(WeaponCrate));
        Assert.Contains($"up to {Items.GetBagCapacity()} equipment", OkayDialog.Instance.DialogText.Text);

        Items.UseItem(WeaponCrate, 2, 1, 0);
        Assert.Equal((1, Items.GetBagCapacity()), ((int)Items.GetItemCount(WeaponCrate), Items.PlayerItems.Count));
    }

    [Fact]
    public void Every_shipped_box_can_be_opened()
    {
        foreach (var box in Items.ItemIndex.Values.Where(item => item is RandomLootBoxItem or GachaLootBoxItem or SpecificItemsLootBox or HeroLootBox))
        {
            Items.AddItem(box.Id, 1, notify: false);
            Items.UseItem(box.Id, 1, 1, 0);
            Assert.Equal(0, Items.GetItemCount(box.Id));
            var (closed, open) = (FancyLootPopup.Instance.ClosedChestSprite.Picture, FancyLootPopup.Instance.OpenChestSprite.Picture);
            Assert.True(box is HeroLootBox || (closed != null && open != null && open != closed), $"{box.Name} doesn't open.");
        }
    }

    [Fact]
    public void A_letter_brings_one_hero()
    {
        Items.AddItem(600110, 3, notify: false);
        // Three are offered but one is used up, which leaves two letters and adds one hero to the
        // first.
        Items.UseItem(600110, 3, 1, 0);
        Assert.Equal((2, 2), (Heroes.Heroes.Count, Items.GetItemCount(600110)));
    }

    private static void Open(RandomLootBoxItem box, int level, double count) => ItemHelper.Open(box, level, count);
}
