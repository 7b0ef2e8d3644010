namespace Vellumbra.Core;

/// <summary>What the player has set.</summary>
public partial class GameSettings : Single<GameSettings>;
