using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vellumbra.Server;

/// <summary>Brings what was changed in a part of a record into the whole one.</summary>
public static class RecordMerge
{
    /// <summary>What tells a thing from the others of its list.</summary>
    private static readonly string[] Keys = ["Id", "JobDefinitionId", "BlueprintId", "UpgradableItemId", "Item"];

    /// <summary>Members that mean something only together: where one was changed, the others stay as they are, too.</summary>
    private static readonly string[][] Together =
    [
        [nameof(StateLevelData.CurrentWorldDefinitionId), nameof(StateLevelData.CurrentZoneProgress)],
        [nameof(HeroFormation.HeroIdByPosition), nameof(HeroFormation.HeroIdsOfActiveSpells)],
        [nameof(EquipmentSlot.LeftHand), nameof(EquipmentSlot.RightHand)],
        [nameof(StateHeroData.RecruitableHeroes)],
    ];

    public static JsonNode ToNode(DbEntry record) => JsonSerializer.SerializeToNode(record, record.GetType(), ModelJson.Options)!;

    /// <param name="now">The part as it has become.</param>
    /// <param name="part">As it was when it was taken out of the whole.</param>
    /// <param name="whole">As it was then.</param>
    public static JsonNode? Merge(JsonNode? now, JsonNode? part, JsonNode? whole) => (now, part, whole) switch
    {
        _ when JsonNode.DeepEquals(part, whole) => now?.DeepClone(),
        _ when JsonNode.DeepEquals(now, part) => whole?.DeepClone(),
        (JsonObject one, JsonObject before, JsonObject all) => Merge(one, before, all),
        (JsonArray list, JsonArray before, JsonArray all) => Merge(list, before, all),

        // A level that was cut: what is above it counts on top of what it has become.
        (_, JsonValue before, JsonValue all) when all.GetValueKind() == JsonValueKind.Number => (now?.GetValue<int>() ?? 0) + all.GetValue<int>() - before.GetValue<int>(),
        _ => now?.DeepClone(),
    };

    private static JsonObject Merge(JsonObject now, JsonObject part, JsonObject whole)
    {
        var merged = new JsonObject();
        foreach (var name in whole.Concat(now).Select(member => member.Key).Distinct())
        {
            var isChanged = Array.Find(Together, names => names.Contains(name))?.Any(other => !JsonNode.DeepEquals(now[other], part[other])) == true;
            if ((isChanged ? now[name]?.DeepClone() : Merge(now[name], part[name], whole[name])) is { } value)
            {
                merged.Add(name, value);
            }
        }

        return merged;
    }

    private static JsonArray Merge(JsonArray now, JsonArray part, JsonArray whole)
    {
        if (whole[0] is not JsonObject)
        {
            // Slots keep their places.
            return now.Count == part.Count && part.Count == whole.Count
                ? [.. now.Select((one, i) => (JsonNode.DeepEquals(one, part[i]) ? whole[i] : one)?.DeepClone())]
                : now.DeepClone().AsArray();
        }

        var (before, all) = (part.ToLookup(KeyOf), whole.ToLookup(KeyOf));
        return
        [
            .. now.Select(one => before[KeyOf(one)].FirstOrDefault() is { } known ? Merge(one, known, all[KeyOf(one)].First()) : one?.DeepClone()),
            .. whole.Where(one => !before.Contains(KeyOf(one))).Select(one => one?.DeepClone()),
        ];
    }

    private static string KeyOf(JsonNode? thing) => Array.Find(Keys, name => thing![name] != null) is { } name ? $"{name} {thing![name]!.ToJsonString()}" : "";
}
