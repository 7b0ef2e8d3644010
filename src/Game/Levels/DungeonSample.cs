/*
 * Sets up example state for the dungeons page before toggling it: definitions first, then five
 * tokens and rank 10 in dungeon 1.
 */
namespace Vellumbra.Levels;

internal sealed class DungeonSample() : ScreenSample<DungeonsPanelScript>(_ =>
{
    StageManager.Instance.SetState(new(), GameDefinitions.LoadWorldDefinitions().ToDictionary(world => world.Id), GameDefinitions.LoadDungeonDefinitions());
    ItemManager.Instance.AddItem(ItemHelper.DUNGEON_TOKEN_ITEM_ID, 5, notify: false);
    StageManager.Instance.GetDungeonProgress(1).Rank = 10;
    MenuButtonPanelScript.Instance.ToggleDungeonButton();
});
