namespace Vellumbra.World;

/// <summary>The tiles of the open zone.</summary>
public partial class WorldTileMapScript : Single<WorldTileMapScript>
{
    [Soon]
    public void SelectRandomNextTile()
    {
    }

    /// <summary>On to the next tile, without asking.</summary>
    [Soon]
    public void ContinueAutoConquest()
    {
    }
}
