namespace Vellumbra.World;

/// <summary>Where the player chooses among worlds and zones.</summary>
public partial class WorldZoneSelectScript : Single<WorldZoneSelectScript>
{
    [Soon]
    public void SetWorld(WorldDefinition world, WorldProgressionData progress)
    {
    }

    [Soon]
    public void SetVisible(bool visible)
    {
    }

    [Soon]
    public void Refresh()
    {
    }

    /// <summary>The zones' buttons show records that have changed.</summary>
    [Soon]
    public void ReloadZoneButtons()
    {
    }
}
