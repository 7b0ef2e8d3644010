namespace Vellumbra.Levels;

/// <summary>
/// How a battle has ended: what it brings and counts, who fought best, and what the player is led to. It is worked out, given and
/// saved in the step that decides the battle. <see cref="StageCompletePopup"/> only shows it.
/// </summary>
/// <param name="winner">The player is the attacker, whomever he fights.</param>
/// <param name="victory">What is said of a victory.</param>
public sealed partial class BattleResult(WinningPlayer winner, string victory = "")
{
    public WinningPlayer Winner => winner;

    public bool IsWon => winner == WinningPlayer.Attacker;

    public string Title { get; private set; } = winner == WinningPlayer.Attacker ? "Victory!" : "Defeat";

    public string Description { get; private set; } = winner == WinningPlayer.Attacker ? victory : "All of your heroes were eliminated.";

    /// <summary>What was fought for.</summary>
    public Picture? Icon { get; private init; }

    /// <summary>None for a duel between friends.</summary>
    public RewardBundle? Loot { get; private set; }

    /// <summary>The new rating in a ranked league, whose fights add nothing to what an hour away earns.</summary>
    public (int Rating, int Change)? Rating { get; private set; }

    /// <summary>Another player, what his button says, and the formation with which he has defended himself.</summary>
    public (PlayerInfo Player, string Caption, FormationKey Defence)? Opponent { get; private set; }

    /// <summary>The tables as they were: the endless struggle goes on with them.</summary>
    public OrderedDictionary<string, StatTable> Statistics { get; } = StatTracker.Instance.GetStatTables();

    /// <summary>Runs as soon as the player is home, just before he sees the result.</summary>
    public Action? AtHome { get; set; }

    /// <summary>Runs when he has seen it.</summary>
    public Action? LeadOn { get; set; }

    /// <summary>What he may go on with.</summary>
    public NextStep? Next { get; set; }

    /// <summary>All killing blows, whoever struck them.</summary>
    private static double Kills => StatTracker.Instance.Kills.Values.Sum();

    private Dictionary<PlayerStatistic, double> Counts { get; set; } = [];

    /// <summary>None for a battle that has not begun.</summary>
    private (string Name, Dictionary<string, string>? Texts, Dictionary<string, long>? Numbers)? Event { get; init; }

    /// <summary>Adds what there is to say besides the loot, if anything.</summary>
    public void Mention(string? line) => Description += line == null ? "" : $"\n{line}";

    /// <summary>Gives out what the battle brings, and counts it.</summary>
    public void Give()
    {
        if (Loot != null)
        {
            ItemManager.Instance.AddItemStacks(Loot.Items, notify: true);
            WorkshopManager.Instance.AddBlueprints(Loot.Blueprints, notify: true);
            if (Rating == null)
            {
                LootManager.Instance.AddOfflineLootPerMinute(Loot);
            }
        }

        foreach (var (statistic, amount) in Counts)
        {
            GameStats.IncrementStatistic(statistic, amount);
        }

        if (Event is var (name, texts, numbers))
        {
            AnalyticsEvents.CustomEvent(name, texts, numbers);
        }
    }

    /// <param name="Name">What comes next.</param>
    /// <param name="Begin">Without it, <see cref="LeadOn"/> leads there.</param>
    /// <param name="IsAutomatic">It comes by itself unless the player objects.</param>
    public sealed record NextStep(string Name, Action? Begin, bool IsAutomatic);
}
