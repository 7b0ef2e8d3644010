namespace Vellumbra.World;

/// <summary>The tiles of the open zone.</summary>
public partial class WorldTileMapScript : Single<WorldTileMapScript>
{
    [Soon]
    public void SelectRandomNextTile()
    {
    }
}
