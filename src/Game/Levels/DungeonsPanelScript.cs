namespace Vellumbra.Levels;

/// <summary>The page of the dungeons, those that are open today first.</summary>
public sealed class DungeonsPanelScript : Screen<DungeonsPanelScript>
{
    /// <summary>From here on, dungeons belong to events.</summary>
    private const int FirstEventDungeon = 1000;

    private readonly Dictionary<int, int> selectedLevels = [];

    public Grid Grid { get; set; }

    public Template ItemDisplayPrefab { get; set; }

    /// <summary>How many tokens the player has.</summary>
    public Label DungeonTokenDisplay { get; set; }

    public Label RemainingFreeLabel { get; set; }

    public void UpdateDungeons()
    {
        DungeonTokenDisplay.Text = UiUtils.AbbreviateNumber(ItemManager.Instance.GetItemCount(ItemHelper.DUNGEON_TOKEN_ITEM_ID));
        RemainingFreeLabel.Text = $"Free Entries Left Today: {StageManager.Instance.RemainingFreeDungeonsToday}";
        var dungeons = StageManager.Instance.DungeonDefinitions.Values
            .Where(dungeon => dungeon.Id < FirstEventDungeon)
            .OrderByDescending(StageManager.IsDungeonOpenToday)
            .ThenBy(dungeon => dungeon.ActiveDaysOfWeek[0])
            .ToList();
        var first = dungeons.Find(dungeon => ServerManager.Instance.PlayerInfo.CaptainLevel >= dungeon.HonourLevelRequired);
        Grid.Fill(dungeons, ItemDisplayPrefab, (DungeonDisplayItemScript card, DungeonDefinition dungeon) => card.Set(dungeon, GetSelectedLevel(dungeon), dungeon == first));
    }

    /// <summary>Remembers which rank a card shows: out of sight it has no card.</summary>
    public void SelectLevel(int dungeonId, int level) => selectedLevels[dungeonId] = level;

    protected override void Enabled() => UpdateDungeons();

    protected override void Rebuild() => UpdateDungeons();

    /// <summary>At first the highest one that the player has opened. A friend's server can have fewer.</summary>
    private int GetSelectedLevel(DungeonDefinition dungeon) => selectedLevels.TryGetValue(dungeon.Id, out var level)
        ? level
        : Math.Min(StageManager.Instance.GetDungeonProgress(dungeon.Id).Rank, dungeon.CreepStacksByLevel.Keys.Max());
}
