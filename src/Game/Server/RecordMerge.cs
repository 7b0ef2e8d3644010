using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vellumbra.Server;

/// <summary>Brings what was changed in a part of a record into the whole one.</summary>
public static class RecordMerge
{
    /// <summary>What tells a thing from the others of its list. In old saves, different items can have one id.</summary>
    private static readonly string[] Keys = ["Id", "ItemId", "JobDefinitionId", "BlueprintId", "UpgradableItemId", "Item"];

    /// <summary>Members that mean something only together: where one was changed, the others stay as they are, too.</summary>
    private static readonly string[][] Together =
    [
        [nameof(StateLevelData.CurrentWorldDefinitionId), nameof(StateLevelData.CurrentZoneProgress)],
        [nameof(EquipmentSlot.LeftHand), nameof(EquipmentSlot.RightHand)],
    ];

    /// <param name="now">The part as it has become.</param>
    /// <param name="part">As it was when it was taken out of the whole.</param>
    /// <param name="whole">As it was then.</param>
    public static string Merge(string now, string part, string whole) => Merge(JsonNode.Parse(now), JsonNode.Parse(part), JsonNode.Parse(whole))!.ToJsonString();

    private static JsonNode? Merge(JsonNode? now, JsonNode? part, JsonNode? whole) => (now, part, whole) switch
    {
        _ when JsonNode.DeepEquals(part, whole) => now,
        _ when JsonNode.DeepEquals(now, part) => whole,
        (JsonObject one, JsonObject before, JsonObject all) => Merge(one, before, all),
        (JsonArray one, JsonArray before, JsonArray and [JsonObject, ..] all) => Merge(one, before, all),

        // Slots, where each counts for itself.
        (JsonArray one, JsonArray before, JsonArray all) when one.Count == before.Count && before.Count == all.Count =>
            Copy(one.Select((slot, i) => JsonNode.DeepEquals(slot, before[i]) ? all[i] : slot)),

        // A level that was lowered to the highest there is here: what was taken off comes on top again.
        (_, JsonValue before, JsonValue all) when all.GetValueKind() == JsonValueKind.Number => (now?.GetValue<int>() ?? 0) + all.GetValue<int>() - before.GetValue<int>(),
        _ => now,
    };

    private static JsonObject Merge(JsonObject now, JsonObject part, JsonObject whole)
    {
        var merged = new JsonObject();
        foreach (var name in whole.Concat(now).Select(member => member.Key).Distinct())
        {
            var isChanged = Array.Find(Together, names => names.Contains(name))?.Any(other => !JsonNode.DeepEquals(now[other], part[other])) == true;
            if ((isChanged ? now[name] : Merge(now[name], part[name], whole[name])) is { } value)
            {
                merged.Add(name, value.DeepClone());
            }
        }

        return merged;
    }

    /// <summary>All things in their old order, then those that have come since.</summary>
    private static JsonArray Merge(JsonArray now, JsonArray part, JsonArray whole)
    {
        var (merged, before, here) = (new List<JsonNode?>(), ByKey(part), ByKey(now));
        foreach (var thing in whole)
        {
            if (before.GetValueOrDefault(KeyOf(thing))?.TryDequeue(out var then) != true)
            {
                merged.Add(thing);
            }
            else if (here.GetValueOrDefault(KeyOf(thing))?.TryDequeue(out var one) == true)
            {
                merged.Add(Merge(one, then, thing));
            }
        }

        return Copy(merged.Concat(here.Values.SelectMany(things => things)));
    }

    private static JsonArray Copy(IEnumerable<JsonNode?> things) => [.. things.Select(thing => thing?.DeepClone())];

    private static Dictionary<string, Queue<JsonNode?>> ByKey(JsonArray things) => things.GroupBy(KeyOf).ToDictionary(same => same.Key, same => new Queue<JsonNode?>(same));

    private static string KeyOf(JsonNode? thing) => string.Join(' ', Keys.Select(name => thing![name]?.ToJsonString()));
}
