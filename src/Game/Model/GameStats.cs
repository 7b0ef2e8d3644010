namespace Vellumbra.Model;

/// <summary>
/// The balance in force, the player's statistics, and the rules that follow from the game's state. What they need of heroes,
/// items and managers is fetched here; the arithmetic itself is in <see cref="Rules"/>.
/// </summary>
public static partial class GameStats
{
    /// <summary>The balance of this game. Definitions never change while it runs.</summary>
    public static StatConfiguration Configuration
    {
        get => Own.Configuration ?? throw new InvalidOperationException("The balance configuration has not been loaded.");
        set => (Own.Configuration, Own.LootTable5v5, Own.LootTable9v9) = (value, null, null);
    }

    private static State Own => Engine.Current.Own<State>();

    private sealed class State
    {
        public StatConfiguration? Configuration { get; set; }

        public Statistics Statistics { get; } = new();

        public Dictionary<int, List<ClientItemStack>>? LootTable5v5 { get; set; }

        public Dictionary<int, List<ClientItemStack>>? LootTable9v9 { get; set; }
    }
}
