/*
 * Thins out the shipped tables by chance, from a seed, to give tests valid content that differs
 * from the shipped one. Draw has the constructor edit the bundles in place and then runs the table
 * checks on the result. The constructor cuts jobs and skills first, then items, because what is
 * left of the former decides which items must stay. One Random serves all steps, so a draw added
 * or moved changes what each later step does for the same seed.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Vellumbra.Checks;
using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>The shipped tables without a part that is drawn by chance. They pass all checks.</summary>
internal sealed partial class LesserTables
{
    /// <summary>
    /// Is put among the named ids by hand, so this item never goes.
    /// </summary>
    private const string TutorialSword = "7235";

    private readonly Random chance;
    /// <summary>
    /// From bundle name to file name to JSON text. The text is what counts: a parsed table must be
    /// written back to have an effect.
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, string>> bundles;

    private LesserTables(int seed, Dictionary<string, Dictionary<string, string>> bundles)
    {
        (chance, this.bundles) = (new(seed), bundles);
        var jobs = bundles["job_definitions"].ToDictionary(job => job.Key, job => JsonNode.Parse(job.Value)!);
        // Zero to four jobs go. The free ones are listed anew each round, since the loss of a job
        // can free another that it required.
        for (var i = chance.Next(5); i > 0; i--)
        {
            // The first hero's job and the one whose figure some screens show are always there.
            var free = jobs.Where(job => (int)job.Value["Id"]! is not (6 or 25) and var id && !jobs.Values.Any(other => other["JobUnlockRequirements"]?[$"{id}"] != null)).ToList();
            var gone = free[chance.Next(free.Count)].Key;
            jobs.Remove(gone);
            bundles["job_definitions"].Remove(gone);
            // Both trees go with their job; their file names are the job's with SkillTree or
            // MasteryTree put before ".json".
            bundles["job_skill_definitions"].Remove(gone.Replace(".json", "SkillTree.json"));
            bundles["job_skill_definitions"].Remove(gone.Replace(".json", "MasteryTree.json"));
        }

        foreach (var (file, job) in jobs)
        {
            var types = job["UsableEquipmentTypes"]!.AsArray();
            // One job in three may lose a usable type. If the draw hits WeaponMelee1H, nothing is
            // lost.
            if (Happens(3) && types[chance.Next(types.Count)] is { } type && (string?)type != "WeaponMelee1H")
            {
                types.Remove(type);
                bundles["job_definitions"][file] = job.ToJsonString();
            }

            Change("job_skill_definitions", file.Replace(".json", "SkillTree.json"), tree => LoseSkills(tree["SkillNodes"]!.AsObject()));
        }

        // Is read only when the set below is filled, after the cuts above, so ids that only lost
        // jobs or skills mentioned protect no item.
        var texts = bundles.SelectMany(bundle => bundle.Value.Values).Append(ContentPack.Shipped.Text("tables/server/Server.json"));
        // Any number in the texts counts as a possible item id, which at worst keeps an item too
        // many. After "Id": a number is skipped whole: in "Id":7235 the digit test also stops 235
        // from matching.
        HashSet<string> named =
        [
            TutorialSword,
            .. typeof(ItemIds).GetFields().Select(field => $"{field.GetRawConstantValue()}"),
            .. texts.SelectMany(text => Names().Matches(text)).Select(match => match.Value),
        ];
        // Is shared by all item files, so the first of a kind is the first across them.
        HashSet<string> kinds = [];
        foreach (var file in bundles["item_definitions"].Keys.Where(file => file.StartsWith("ItemDefinitions")).ToList())
        {
            Change("item_definitions", file, table =>
            {
                LoseItems(table.AsArray(), named, kinds);
                foreach (var draws in table.AsArray().Select(item => item!["ProbabilityByHeroDefinitionIds"]?.AsObject()).OfType<JsonObject>())
                {
                    // Ids are listed before any is removed, because a JsonObject can't be changed
                    // while it is enumerated.
                    draws.Select(job => job.Key).Where(id => !jobs.Values.Any(job => $"{job["Id"]}" == id)).ToList().ForEach(id => draws.Remove(id));
                    // Whichever job is now last gets 1. If 0.3, 0.6 and 1 lose the third entry,
                    // 0.3 and 1 are left.
                    draws[draws.Last().Key] = 1;
                }
            });
        }

        foreach (var (bundle, file) in (ReadOnlySpan<(string, string)>)[("world_definitions", "1-ashlands.json"), ("dungeon_definitions", "7-tower-of-mirrors.json")])
        {
            if (Happens(2))
            {
                bundles[bundle].Remove(file);
            }
        }

        foreach (var (bundle, file) in (ReadOnlySpan<(string, string)>)[("shop_definitions", "TimedShopItemDefinitions.json"), ("item_definitions", "TradeBlueprints.json")])
        {
            // Takes the last entry or none, as Next(2) gives 0 or 1.
            Change(bundle, file, table => table.AsArray().RemoveRange(table.AsArray().Count - 1, chance.Next(2)));
        }
    }

    /// <summary>
    /// The same seed gives the same tables while the shipped ones are unchanged. A cut that breaks
    /// a rule between tables fails here, before any game sees it.
    /// </summary>
    public static ServerContent Draw(int seed)
    {
        var content = ServerContent.OfPack();
        _ = new LesserTables(seed, content.Bundles);
        Assert.Empty(ICheck.RunAll<TableCheck>(PackOf(content)));
        return content;
    }

    /// <summary>For a game of its own that has these tables.</summary>
    public static ContentPack PackOf(ServerContent content) =>
        ContentPack.Shipped.With("tables/", content.Bundles.SelectMany(bundle => bundle.Value.Select(file => KeyValuePair.Create($"{bundle.Key}/{file.Key}", file.Value))));

    /// <summary>Numbers that may name an item, but for those that say which one it is.</summary>
    [GeneratedRegex("""(?<!"Id": ?|\d)\d+""")]
    private static partial Regex Names();

    private bool Happens(int oneOf) => chance.Next(oneOf) == 0;

    private void Change(string bundle, string file, Action<JsonNode> change)
    {
        var table = JsonNode.Parse(bundles[bundle][file])!;
        change(table);
        bundles[bundle][file] = table.ToJsonString();
    }

    /// <summary>Of each kind and rarity, the first stays.</summary>
    private void LoseItems(JsonArray items, HashSet<string> named, HashSet<string> kinds)
    {
        foreach (var item in items.ToList())
        {
            // Add comes first so that a named item also counts as the first of its kind.
            if (kinds.Add($"{item!["$type"]} {item["EquipmentType"]} {item["Rarity"]}") || named.Contains($"{item["Id"]}"))
            {
                continue;
            }

            // A third of the items that may go are removed. One in eight of the others, so one in
            // twelve overall, loses its rarity instead.
            if (Happens(3))
            {
                items.Remove(item);
            }
            else if (Happens(8))
            {
                item.AsObject().Remove("Rarity");
            }
        }
    }

    private void LoseSkills(JsonObject nodes)
    {
        // Runs over a copy but looks for users in the live object, so a skill may go once those
        // that built on it are gone.
        foreach (var (id, node) in nodes.ToList())
        {
            // A skill on which others build stays, and so do those that the tutorial teaches.
            if (Happens(4) && (int)node!["NodeTier"]! > 1 && !nodes.Any(other => Names().Matches(other.Value!.ToJsonString()).Any(match => match.Value == id)))
            {
                nodes.Remove(id);
            }
            else if (Happens(4) && (int)node!["NumberOfLevels"]! is > 1 and var levels)
            {
                // Only skills with more than one level come here, so at least one level is left.
                node["NumberOfLevels"] = levels - 1;
            }
        }
    }
}
