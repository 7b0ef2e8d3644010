namespace Vellumbra.World;

/// <summary>The open zone: its map, its bonuses, and conquest without asking.</summary>
public partial class WorldMapPanelScript : Single<WorldMapPanelScript>
{
    [Soon]
    public void EnterZone(WorldDefinition world, ZoneDefinition zone, ZoneProgressionData progress)
    {
    }

    [Soon]
    public void SetWorldMapVisible(bool visible)
    {
    }

    [Soon]
    public void ChangeAutoConquestState(bool state)
    {
    }

    [Soon]
    public void UpdateBonusesLabel(List<AppliedBonus> bonuses)
    {
    }
}
