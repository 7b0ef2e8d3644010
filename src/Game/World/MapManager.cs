namespace Vellumbra.World;

/// <summary>Shows the battle maps.</summary>
public partial class MapManager : Single<MapManager>;
