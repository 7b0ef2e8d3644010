/*
 * Fills a card with a tower's name, description, icon, stats and stars. Set stores the tower
 * before it calls RefreshStats, because GetStats reads the stored tower and not an argument. Only
 * a tower that spawns units yields stats; for another kind, or before the first Set, the grid is
 * filled from an empty list.
 */
namespace Vellumbra.Unreached;

/// <summary>Presents a tower, and the unit that it sends if it sends one.</summary>
public sealed class TowerCardScript : Component
{
    public Label NameLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    public Sprite TowerIconSprite { get; set; }

    public Grid StatsGrid { get; set; }

    public Template StatBoxPrefab { get; set; }

    public Grid StarGrid { get; set; }

    public Template StarPrefab { get; set; }

    public TowerViewModel? Tower { get; private set; }

    public void Set(TowerViewModel tower)
    {
        Tower = tower;
        (NameLabel.Text, DescriptionLabel.Text, TowerIconSprite.Picture) = (tower.Name, tower.Description, tower.TowerSprite);
        RefreshStats();
        SetStars(tower.StarLevel);
    }

    /// <summary>
    /// Reads the numbers anew at each call, so it can follow an upgrade without another Set. The
    /// description text is not renewed here, although it also depends on the upgrade level.
    /// </summary>
    public void RefreshStats() => StatsGrid.Fill(GetStats(), StatBoxPrefab, (StatBoxScript box, (string? Icon, string Value) stat) =>
    {
        if (stat.Icon == null)
        {
            box.Set("Units", stat.Value);
        }
        else
        {
            box.Set(stat.Icon, "", stat.Value);
        }
    });

    public void SetStars(int count) => UiUtils.ShowStars(StarGrid, StarPrefab, count);

    /// <summary>What the tower's unit can do; the number of units has a caption in place of an icon.</summary>
    private IEnumerable<(string? Icon, string Value)> GetStats() => Tower is not UnitSpawnTowerViewModel { SpawnUnit: var unit } tower ? [] :
    [
        ("Icon_heart", UiUtils.AbbreviateNumber(unit.Health, 2)),
        ("Icon_skull", UiUtils.AbbreviateNumber(unit.Damage, 2)),
        ("Icon_shield", UiUtils.AbbreviateNumber(unit.Armor, 2)),
        ("Icon_timer", tower.SpawnInterval.ToString()),
        (null, tower.NumberOfSpawns.ToString()),
    ];
}
