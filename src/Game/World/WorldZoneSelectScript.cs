namespace Vellumbra.World;

/// <summary>Where the player chooses among worlds and zones.</summary>
public partial class WorldZoneSelectScript : Single<WorldZoneSelectScript>
{
    public void SetWorld(WorldDefinition world, WorldProgressionData progress)
    {
    }

    public void SetVisible(bool visible)
    {
    }

    public void Refresh()
    {
    }
}
