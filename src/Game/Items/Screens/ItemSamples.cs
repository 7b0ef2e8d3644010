/*
 * Puts the item screens into known states, filled with data from the running game's managers. Most
 * samples hand their base class a function that receives the screen, picks or alters some items
 * and calls the screen's Show; a few go on to click or move the pointer to reach a later state.
 * Items are often picked by position or by First, so a sample throws when the game data holds too
 * few that match. Changes are made to the managers' own objects before the screen is shown, since
 * the screen reads them then.
 */
namespace Vellumbra.Items.Screens;

/// <summary>The item box with everything that it can show.</summary>
internal sealed class ItemBoxSample() : Sample("ItemDisplayBox", engine =>
{
    var list = SampleGame.OpenPage(engine, "SampleBoxes").GetBelow<Grid>()!;
    var items = ItemManager.Instance;
    var worn = HeroManager.Instance.Heroes[0].EquippedItems.Values.First();
    /// <summary>
    /// Carries all the marks at once: another look, the lock and upgrade level 12. TransmogItemId
    /// takes the Id of an owned item, not the ItemId of its kind.
    /// </summary>
    var look = items.GetEquipmentItems([EquipmentType.WeaponMelee2H])[0];
    (look.TransmogItemId, look.IsLocked, look.ItemUpgradeLevel) = (worn.Id, true, 12);
    /// <summary>
    /// Each entry is an action that fills one box later, while the items themselves are mostly
    /// picked as the array is built. For a rarity of which the player has nothing, Find gives null,
    /// and the box is set with that.
    /// </summary>
    Action<ItemDisplayBoxScript>[] boxes =
    [
        .. Enum.GetValues<Rarity>().Select(rarity => Box(items.GetPlayerItems(true).Find(item => items.ItemIndex[item.ItemId].Rarity == rarity))),
        Box(worn),
        Box(look),
        Box(items.GetRuneItems(true)[0]),
        .. items.GetMatchingItems([typeof(MasteryOrbBase)], includeInUse: true).DistinctBy(orb => items.ItemIndex[orb.ItemId].GetType()).Select(Box),
        .. items.GetMiscItems().Take(3).Select(stack => (Action<ItemDisplayBoxScript>)(box => box.Set(stack.Item, stack.Count))),
        Box(ItemHelper.CreateOwnedItem(items.ItemIndex.Values.OfType<GachaLootBoxItem>().First())),
        box => box.Set(CraftingHelper.CreateBlueprintStack(WorkshopManager.Instance.Blueprints[0], 3), null),
        .. items.ItemIndex.Values.OfType<MasteryOrbBase>().DistinctBy(orb => orb.GetType())
            .Select(orb => (Action<ItemDisplayBoxScript>)(box => box.Set(CraftingHelper.CreateBlueprintStack(CraftingHelper.GetBlueprint(orb), 12), null))),
        box => box.Set(ItemHelper.CreateOwnedItem(ItemHelper.ITEM_PARTS_ITEM_ID), 181).WithOwnedCount(true),
        box => box.SetGold(null, 12_500),
        box => box.SetGems(null, 250),
        box => box.SetExperience(null, 1_200_000),
        box => box.SetEmpty(null),
        box => box.SetEmpty(_ => { }),
        box => box.SetSprite(null, PrefabFactory.Instance.GetEmptyEquipmentSlotSprite("Helmet"), 0.25f),
    ];

    /// <summary>
    /// Pairs each action with a box of its own and runs it there, so the order of the array is the
    /// order on the page.
    /// </summary>
    list.Fill(boxes, engine.Templates.Find("ItemDisplayBox"), (ItemDisplayBoxScript box, Action<ItemDisplayBoxScript> fill) => fill(box));

    static Action<ItemDisplayBoxScript> Box(OwnedItem? item) => box => box.Set(item);
});

/// <summary>What a tap in the bag tells, and what can be done there.</summary>
internal sealed class ItemInfoSamples : ISamples
{
    public IEnumerable<(string Name, Action<Engine> Show)> In(ContentPack content) =>
    [
        (nameof(ItemInfoPopup), engine => Show(engine, items =>
        {
            // Both conditions matter for the text: an elemental skill and a category other than
            // Basic. Level 7 and a second item's Id are then set on it, and an Id above 0 makes
            // the popup show its transmog part.
            var lance = items.GetEquipmentItems(false).First(item => ItemHelper.GetItem<EquipmentItem>(item) is { ElementalSkill: not null, EquipmentCategory: not EquipmentCategory.Basic });
            (lance.ItemUpgradeLevel, lance.TransmogItemId) = (7, items.GetEquipmentItems(true)[1].Id);
            return lance;
        })),
        ("ItemInfoPopup:free", engine => Show(engine, items => items.GetEquipmentItems(EquipmentType.Head, includeTransmogged: false)[0])),
        ("ItemInfoPopup:rune", engine => Show(engine, items => items.GetRuneItems(false)[0])),
        ("ItemInfoPopup:orb", engine => Show(engine, items => items.GetMatchingItems([typeof(MasteryOrbBase)], includeInUse: false)[0])),
        ("ItemInfoPopup:chest", engine => Show(engine, items => items.GetMiscItems().First(stack => ItemHelper.GetItemBase(stack.Item) is RandomLootBoxItem).Item)),
        ("ItemInfoPopup:potion", engine => Show(engine, items => items.GetMiscItems().First(stack => ItemHelper.GetItemBase(stack.Item) is BuffItem).Item)),
    ];

    /// <summary>
    /// Takes a function and not an item, because the choice needs the ItemManager of a game that
    /// has been started.
    /// </summary>
    private static void Show(Engine engine, Func<ItemManager, OwnedItem> choose)
    {
        SampleGame.Start(engine);
        ItemInfoPopup.Instance.Show(choose(ItemManager.Instance), showActions: true);
    }
}

internal sealed class LootRewardSample() : ScreenSample<LootRewardPopup>(screen =>
{
    var items = ItemManager.Instance;
    /// <summary>
    /// Makes up to eight entries: four stacks, the gold, two runes wrapped as stacks of 1, and one
    /// blueprint stack.
    /// </summary>
    screen.Show(
        [.. items.GetMiscItems().Take(4), ItemHelper.CreateItemStack(ItemHelper.GOLD_ITEM_ID, 45_000), .. items.GetRuneItems(true).Take(2).Select(rune => ItemHelper.ToItemStack(rune, 1))],
        [CraftingHelper.CreateBlueprintStack(WorkshopManager.Instance.Blueprints[0], 2)],
        "Login Bonus",
        "Day 7 Login Bonus");
});

internal sealed class BagSample() : ScreenSample<BagPanelScript>(screen =>
{
    UIUpdater.Instance.OnTabChanged(screen.Object, state: true);
    /// <summary>
    /// The box is looked up when the posted action runs, not now; by then the grid must hold at
    /// least eight children.
    /// </summary>
    Engine.Current.Post(() => Engine.Current.Input.PointerMove(screen.ItemsGrid.Object.Children[^8].Position));
});

/// <summary>A tooltip with its button, beside the box that the pointer rests on.</summary>
internal sealed class ItemTooltipSample() : ScreenSample<UIItemTooltip>(screen =>
{
    /// <summary>
    /// The tooltip is not shown directly. The bag is opened on its potions tab, and the pointer is
    /// then moved onto the last box there.
    /// </summary>
    UIUpdater.Instance.OnTabChanged(BagPanelScript.Instance.Object, state: true);
    BagPanelScript.Instance.ShowTab(BagTab.Potions, isOn: true);
    Engine.Current.Post(() => Engine.Current.Input.PointerMove(BagPanelScript.Instance.ItemsGrid.Object.Children[^1].Position));
});

internal sealed class FilterSample() : ScreenSample<ItemFilterDialog>(screen =>
{
    var filter = ItemFilter.CreateAllInclusive();
    /// <summary>
    /// Taking values out of a full filter shows both kinds of summary: rarities and types list the
    /// names that remain, while the set label still says "ALL". The reset button becomes usable, as
    /// the filter is no longer all-inclusive.
    /// </summary>
    filter.Rarities.ExceptWith([Rarity.Common, Rarity.Uncommon]);
    filter.EquipmentTypes.ExceptWith([EquipmentType.WeaponMelee2H, EquipmentType.WeaponThrowing]);
    screen.Show(filter, null);
});

/// <summary>
/// The popup is reached by opening a box, not through its own Show. The cast throws if 600008 is
/// another kind of item.
/// </summary>
internal sealed class FancyLootSample() : ScreenSample<FancyLootPopup>(screen => ItemHelper.Open((RandomLootBoxItem)ItemManager.Instance.ItemIndex[600008], 1, 9));

internal sealed class HeroLetterSample() : Sample("FancyLootPopup:hero", engine =>
{
    SampleGame.Start(engine);
    ItemHelper.Open((HeroLootBox)ItemManager.Instance.ItemIndex[600111]);
});

internal sealed class OpenMultipleSample() : ScreenSample<OpenMultipleItemsPopup>(screen =>
{
    /// <summary>
    /// Must come before Show, which takes the slider's upper end from the number owned. With these
    /// 12, step 5 is in range unless the bag has room for fewer.
    /// </summary>
    ItemManager.Instance.AddItem(600000, 12, notify: false);
    screen.Show(600000, _ => { });
    screen.ProgressBar.Step = 5;
});

internal sealed class ItemChangeSample() : ScreenSample<ItemChangePopupScript>(screen =>
{
    var orbs = ItemManager.Instance.GetMatchingItems([typeof(MasteryOrbBase)], includeInUse: false);
    screen.Show("Stat Orb Select", _ => { }).WithStatOrbs().WithExistingItem(orbs[0], null);
});

internal sealed class TransmogSample() : ScreenSample<TransmogPopupScript>(screen =>
{
    var helmets = ItemManager.Instance.GetEquipmentItems(EquipmentType.Head, includeTransmogged: false);
    screen.Show(helmets[^1], null);
    /// <summary>
    /// Follows the player's steps: first the target display, then the first box in
    /// ItemChangePopupScript, whose grid must hold one by that time.
    /// </summary>
    screen.TargetItemDisplay.Click();
    ItemChangePopupScript.Instance.ItemsGrid.ItemGrid.Object.GetBelow<ItemDisplayBoxScript>()!.Click();
});

/// <summary>The equipment of a hero who wears what he can.</summary>
internal sealed class EquipmentSample() : ScreenSample<HeroEquipmentItemPanelScript>(screen =>
{
    UIUpdater.Instance.OnTabChanged(HeroDetailsScript.Instance.Object, state: true);
    var hero = HeroManager.Instance.Heroes[0];
    /// <summary>
    /// Done before the hero is selected, so that the panel shows him as he is after eight
    /// reincarnations.
    /// </summary>
    for (var i = 0; i < 8; i++)
    {
        hero.Reincarnate();
    }

    HeroSlotContainer.Instance.SelectHero(hero);
    HeroDetailsScript.Instance.Object.Find("HeroEquipButton")!.Get<Toggle>()!.Value = true;
});

internal sealed class ItemSelectionSample() : ScreenSample<ItemSelectionPanelScript>(screen =>
{
    var hero = HeroManager.Instance.Heroes[0];
    /// <summary>
    /// The indexer throws if the hero holds nothing in his right hand. The click that follows runs
    /// ItemClick, which fills the new side and enables the select button.
    /// </summary>
    screen.Show(hero.EquippedItems[EquipmentSlot.RightHand], null, _ => { }, ItemManager.Instance.GetEquipmentItems(EquipmentSlot.RightHand), hero);
    screen.EquipItemsGrid.ItemGrid.Object.GetBelow<ItemDisplayBoxScript>()!.Click();
});

internal sealed class OrbSample() : ScreenSample<MasteryOrbPopup>(screen =>
{
    var job = HeroManager.Instance.Heroes[0].ActiveJob;
    /// <summary>
    /// Needs at least four orbs, because the slots get the first, the fourth and the last. With
    /// exactly four, the second and third slots would hold the same orb; five or more give three
    /// different ones.
    /// </summary>
    var orbs = ItemManager.Instance.GetMatchingItems([typeof(MasteryOrbBase)], includeInUse: false);
    (job.MasteryLevel, job.MasteryOrbs[0], job.MasteryOrbs[1], job.MasteryOrbs[2]) = (4, orbs[0].Id, orbs[3].Id, orbs[^1].Id);
    screen.Show(HeroManager.Instance.Heroes[0]);
});

internal sealed class OrbGuideSample() : ScreenSample<MasteryOrbCraftPopup>(screen => screen.Show());

internal sealed class UpgradeSample() : ScreenSample<ItemUpgradeSelectPopupScript>(screen =>
{
    screen.Show(new());
    /// <summary>
    /// An item is picked before BuildMax is called, so the grid must not be empty.
    /// </summary>
    screen.ItemDisplayGrid.ItemGrid.Object.GetBelow<ItemDisplayBoxScript>()!.Click();
    screen.BuildMax();
});
