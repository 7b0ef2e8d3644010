/*
 * Stages two scenes with item windows and panels: each sample starts the sample game or opens one
 * of its pages, fills the components and, for the rune window, also presses through to a chosen
 * state.
 */
namespace Vellumbra.Items.Older;

internal sealed class RuneReplaceSample : ISample
{
    public string Name => nameof(RuneReplacePopupScript);

    public void Show(Engine engine)
    {
        SampleGame.Start(engine);
        // Name serves twice, as the sample's name and as that of the template. The popup is built
        // beside the OkayDialog, under the same parent.
        var popup = engine.Templates.Find(Name).Build(engine.Canvas.Screen(nameof(OkayDialog))!.Parent).Get<RuneReplacePopupScript>()!;
        var runes = ItemManager.Instance.GetRuneItems(false);
        popup.Set(runes[0], _ => { });
        popup.ItemPopupScript2.ButtonsGrid.Object.Children[1].Get<Button>()!.Press();
        // Needs at least three runes in the sample game: the first is to be replaced, and the
        // third is clicked as its replacement.
        popup.RunesGrid.Find(runes[2].ItemId, runes[2].ItemBaseLevel)!.Click();
    }
}

internal sealed class OlderItemsSample : ISample
{
    public string Name => "older";

    public void Show(Engine engine)
    {
        var page = SampleGame.OpenPage(engine, "SampleOlderItems");
        page.GetBelow<HeroEquipmentPanelScript>()!.ShowEquipmentChange(null, EquipmentSlot.Accessory2, EquipmentType.Accessory);
        page.GetBelow<RequiredLootItemScript>()!.Set(new() { Name = "Arrow Tower", FragmentCount = 3, StarRating = 2 }, engine.Content!.FindPicture("i-lock"), 5);
        page.GetBelow<LootItemScript>()!.Set(ItemManager.Instance.ItemIndex[ItemHelper.SCROLL_ITEM_ID]);
        page.GetBelow<ItemPanelScript>()!.Set(new() { Name = "Grandfather's Helmet" });
    }
}
