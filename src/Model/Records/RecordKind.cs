using System.Reflection;

namespace Vellumbra.Model;

/// <summary>
/// A part of the player's progress that is kept as one record. A new one takes a member of <see cref="AggregateStateData"/> that is
/// called like its type, a line in <see cref="All"/>, and what a new player begins with: <c>ServerManager.CompleteLocalRecords</c>.
/// </summary>
/// <param name="Type">The record's class.</param>
/// <param name="Path">The first part of its address on the server.</param>
/// <param name="IsPublic">Other players can see it.</param>
public sealed record RecordKind(Type Type, string Path, bool IsPublic = false)
{
    public static IReadOnlyList<RecordKind> All { get; } =
    [
        new(typeof(StateHeroData), "herodata", IsPublic: true),
        new(typeof(StateLootData), "lootdata", IsPublic: true),
        new(typeof(StateCurrencyData), "currencydata"),
        new(typeof(StateWorkshopData), "workshopdata"),
        new(typeof(StateAchievementData), "achievementdata"),
        new(typeof(StateLevelData), "leveldata"),
        new(typeof(StateSocialData), "socialdata"),
    ];

    internal PropertyInfo Member { get; } = typeof(AggregateStateData).GetProperty(Type.Name)!;

    public static RecordKind Of(Type type) => All.Single(kind => kind.Type == type);
}
