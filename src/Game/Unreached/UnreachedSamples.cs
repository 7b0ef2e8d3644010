/*
 * Defines sample scenes, each a name and a routine that gets the engine and builds one screen in a
 * telling state. Most routines start the sample game or open a page first, then create or fetch
 * the objects that the screen shows, and finally drive them through their public methods as a
 * player or the game would. The steps depend on their order, and fixed indexes rely on the sample
 * data holding enough entries.
 */
namespace Vellumbra.Unreached;

/// <summary>The camp after some shopping.</summary>
internal sealed class CampSample() : Sample(nameof(HomePanelScript), engine =>
{
    var upgrades = new SceneObject("Upgrades").Add<GlobalUpgradesManager>();
    var page = SampleGame.OpenPage(engine, nameof(HomePanelScript));
    upgrades.SetState(ServerManager.Instance.GetGlobalUpgradesData());
    for (var i = 0; i < 8; i++)
    {
        // The first offer is looked up again on each pass, so the eight purchases follow the list
        // if buying changes it.
        upgrades.TryBuy(upgrades.GlobalUpgradesForSale[0]);
    }

    /// <summary>
    /// The purchases came after the page was opened, so the page has to be told that its content is
    /// out of date.
    /// </summary>
    page.Get<HomePanelScript>()!.MarkChanged();
});

/// <summary>Some factories at work.</summary>
internal sealed class FactoriesSample() : Sample("FactoriesPanel", engine =>
{
    var factories = new SceneObject("Factories").Add<FactoryManager>();
    SampleGame.OpenPage(engine, "FactoriesPanel");
    /// <summary>
    /// Upgrades the first five once; the next line upgrades the fourth a second time, so that the
    /// levels differ. At least five factories must exist.
    /// </summary>
    factories.Factories.Take(5).ToList().ForEach(factory => factories.UpgradeFactory(factory));
    factories.UpgradeFactory(factories.Factories[3]);
    factories.Factories[4].Elapsed = 11;
});

/// <summary>A tower that sends ogres.</summary>
internal sealed class TowerCardSample() : Sample("TowerCard", engine =>
{
    /// <summary>
    /// Must come first: the tower definitions look up their creeps as they are made.
    /// </summary>
    OfflineGame.Start();
    var towers = new SceneObject("Towers").Add<TowerFactory>();
    /// <summary>
    /// Called directly so that the list is filled by the time the first entry is read below,
    /// whenever Started may run.
    /// </summary>
    towers.CreateTowerModels();
    var home = new SceneObject("Gallery") { Layer = Layers.UI };
    var card = engine.Templates.Find("TowerCard").Build(home);
    card.Position = new Vector2(0, Canvas.Height / 2);
    /// <summary>
    /// The first definition is the Ogre Den, with three stars and one ogre every 30 seconds. It is
    /// used without a clone, which does no harm to the list while the card only reads it.
    /// </summary>
    card.Get<TowerCardScript>()!.Set(towers.Build(towers.TowerModels[0]));
});

internal sealed class StrategySample() : Sample(nameof(StrategyPanelScript), engine =>
{
    SampleGame.Start(engine);
    SampleGame.BuildPopup<StrategyPanelScript>().Show();
});

internal sealed class VaultPanelSample() : Sample(nameof(PopupWindowScript), engine =>
{
    SampleGame.Start(engine);
    /// <summary>
    /// The panel is built without a parent, since the window takes it in when it is shown.
    /// </summary>
    var (window, panel) = (SampleGame.BuildPopup<PopupWindowScript>(), engine.Templates.Find("OfflineLootPanel").Build());
    panel.Get<OfflineLootPanelScript>()!.Set(window, "While you are away, your heroes fight on. What they win waits in the vault until it is full.");
    window.Show(panel);
});

/// <summary>Rows and tiles of players and heroes.</summary>
internal sealed class PeopleSample() : Sample("people", engine =>
{
    var page = SampleGame.OpenPage(engine, "SamplePeople");
    var player = SampleLeague.Players[2];
    var heroes = HeroManager.Instance.Heroes;
    page.GetBelow<PlayerSummaryPanelScript>()!.Set(player, heroes.Select(hero => hero.GetModel()));
    page.GetBelow<PlayerRankingWidgetScript>()!.Set(player, 104);
    /// <summary>
    /// Taught before the slot is filled, so that the slot gets the hero in its final state.
    /// </summary>
    SampleGame.Teach(heroes[0], 3);
    page.GetBelow<HeroSlotScript>()!.SetHero(heroes[0]);
    page.GetBelow<SmallHeroWidgetScript>()!.SetItem(heroes[1], (_, _) => false);
    page.GetBelow<HeroPortaitScript>()!.Set(SampleGame.PlaceHeroes(engine, 2)[2].Get<AIInterface>()!);
});

internal sealed class RuneReplaceSample() : Sample(nameof(RuneReplacePopupScript), engine =>
{
    SampleGame.Start(engine);
    var popup = SampleGame.BuildPopup<RuneReplacePopupScript>();
    var runes = ItemManager.Instance.GetRuneItems(false);
    popup.Set(runes[0], _ => { });
    /// <summary>
    /// Presses the second button of the second item's popup, then picks the third rune from the
    /// grid. The sample needs at least three runes, and the callback given to Set ignores its
    /// argument.
    /// </summary>
    popup.ItemPopupScript2.ButtonsGrid.Object.Children[1].Get<Button>()!.Press();
    popup.RunesGrid.Find(runes[2].ItemId, runes[2].ItemBaseLevel)!.Click();
});

internal sealed class OlderItemsSample() : Sample("older", engine =>
{
    var page = SampleGame.OpenPage(engine, "SampleOlderItems");
    page.GetBelow<HeroEquipmentPanelScript>()!.ShowEquipmentChange(null, EquipmentSlot.Accessory2, EquipmentType.Accessory);
    page.GetBelow<RequiredLootItemScript>()!.Set(new() { Name = "Arrow Tower", FragmentCount = 3, StarRating = 2 }, engine.Content!.FindPicture("i-lock"), 5);
    page.GetBelow<LootItemScript>()!.Set(ItemManager.Instance.ItemIndex[ItemHelper.SCROLL_ITEM_ID]);
    page.GetBelow<ItemPanelScript>()!.Set(new() { Name = "Grandfather's Helmet" });
});
