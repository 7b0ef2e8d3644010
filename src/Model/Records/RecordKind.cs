using System.Reflection;

namespace Vellumbra.Model;

/// <summary>
/// A part of the player's progress that is kept as one record. A new one takes a member of <see cref="AggregateStateData"/> that is
/// called like its type, a line in <see cref="All"/>, and one in <c>NewPlayer</c>: what a new player begins with.
/// </summary>
/// <param name="Type">The record's class.</param>
/// <param name="IsPublic">Other players can see it.</param>
public sealed record RecordKind(Type Type, bool IsPublic = false)
{
    public static IReadOnlyList<RecordKind> All { get; } =
    [
        new(typeof(StateHeroData), IsPublic: true),
        new(typeof(StateLootData), IsPublic: true),
        new(typeof(StateCurrencyData)),
        new(typeof(StateWorkshopData)),
        new(typeof(StateAchievementData)),
        new(typeof(StateLevelData)),
        new(typeof(StateSocialData)),
        new(typeof(StateResearchData)),
    ];

    /// <summary>The first part of its address on the server.</summary>
    public string Path => PathOf(Type.Name);

    internal PropertyInfo Member { get; } = typeof(AggregateStateData).GetProperty(Type.Name)!;

    /// <summary>Also for kinds that only a later version has: StateHeroData lies at "herodata".</summary>
    public static string PathOf(string typeName) => typeName.Replace("State", "", StringComparison.Ordinal).ToLowerInvariant();
}
