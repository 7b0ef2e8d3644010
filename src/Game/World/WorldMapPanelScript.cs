namespace Vellumbra.World;

/// <summary>The open zone: its map, its bonuses, and conquest without asking.</summary>
public partial class WorldMapPanelScript : Single<WorldMapPanelScript>
{
    public void EnterZone(WorldDefinition world, ZoneDefinition zone, ZoneProgressionData progress)
    {
    }

    public void SetWorldMapVisible(bool visible)
    {
    }

    public void ChangeAutoConquestState(bool state)
    {
    }

    public void UpdateBonusesLabel(List<AppliedBonus> bonuses)
    {
    }
}
