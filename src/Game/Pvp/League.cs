namespace Vellumbra.Pvp;

/// <summary>What tells the kinds of fights against other players apart.</summary>
/// <param name="TableId">The ranked league's table on the server; nothing for the other kinds.</param>
/// <param name="Heroes">So many must stand in the formation. 0 asks no more than any other battle: one.</param>
/// <param name="Attack">The first of the formations to choose from.</param>
/// <param name="Defence">The formation that others meet.</param>
/// <param name="Won">Counts the victories.</param>
/// <param name="Played">Counts the fights.</param>
public sealed record League(string TableId, int Heroes, FormationKey Attack, FormationKey Defence, PlayerStatistic Won, PlayerStatistic Played)
{
    private static readonly League Duel = new(
        "", 0, FormationKey.CLASSIC_PVP_1, FormationKey.CLASSIC_PVP_DEFENCE, PlayerStatistic.PvpGamesWon, PlayerStatistic.PvpGamesPlayed);

    private static readonly League Daily = Duel with { Heroes = 3 };

    private static readonly League Five = new(
        PvpConstants.ELO_5v5_ID, 5, FormationKey.ELO_5V5_PVP_1, FormationKey.ELO_5V5_PVP_DEFENCE, PlayerStatistic.FiveVFiveGamesWon, PlayerStatistic.FiveVFiveGamesPlayed)
    {
        Title = "Vellumbra 5v5",
        Emblem = "league-five",
    };

    private static readonly League Nine = new(
        PvpConstants.ELO_9v9_ID, 9, FormationKey.CLASSIC_PVP_1, FormationKey.CLASSIC_PVP_DEFENCE, PlayerStatistic.NineVNineGamesWon, PlayerStatistic.NineVNineGamesPlayed)
    {
        Title = "Vellumbra 9v9",
        Emblem = "league-nine",
    };

    public string Title { get; private init; } = "";

    /// <summary>The name of its picture.</summary>
    public string Emblem { get; private init; } = "";

    /// <summary>What a victory in a ranked league pays, by the rating that must be passed.</summary>
    public Dictionary<int, List<ClientItemStack>> Loot => this == Five ? GameStats.LootTable5v5 : GameStats.LootTable9v9;

    public static League Of(PvPMode mode) => mode switch
    {
        PvPMode.Duel => Duel,
        PvPMode.DailyTournament => Daily,
        PvPMode.ELO_5v5 => Five,
        _ => Nine,
    };
}
