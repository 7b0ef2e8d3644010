using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vellumbra.Server;

/// <summary>
/// What the player has and the tables in force don't know: those of a friend whom he visits, or his own when he comes home from
/// one who has a newer version. It is taken out of the records before other managers see them, and put back whenever they are
/// saved. So a visit changes only what the player does there, and no manager has to remember anything.
/// </summary>
public sealed class LeftBehind : Single<LeftBehind>, IKeepsRecords
{
    /// <summary>Of each record that something was taken out of: all as it was read, and what the managers have got.</summary>
    private readonly Dictionary<Type, (JsonNode Whole, JsonNode Part)> records = [];

    /// <summary>The ids of those who are not here. Nobody else may get them.</summary>
    public HashSet<int> Heroes { get; } = [];

    /// <summary>The same of items, and of what such heroes wear: it is not free.</summary>
    public HashSet<int> Items { get; } = [];

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.LeftBehind;

    /// <exception cref="ContentException">None of the heroes can be here.</exception>
    void IKeepsRecords.LoadRecords(LoadedGameData data)
    {
        Forget();
        var (heroes, loot) = (data.HeroData, data.LootData);
        if (heroes.PlayerHeroes.Count > 0 && !heroes.PlayerHeroes.Exists(HeroFactory.Instance.CanBuild))
        {
            throw new ContentException("This game server doesn't know the jobs of your heroes, so you can't play here. Nothing has happened to them: they wait for you where their jobs are known.");
        }

        var known = data.ItemDefinitions.ToDictionary(item => item.Id);
        LeaveItems(loot, known);
        LeaveOrders(data.WorkshopData, [.. data.Blueprints.Select(blueprint => blueprint.Id)]);
        LeaveHeroes(heroes, data.PlayerInfo);
        var owned = loot.Items.DistinctBy(item => item.Id).ToDictionary(item => item.Id, item => known[item.ItemId]);
        heroes.PlayerHeroes.ForEach(hero => LeaveSkills(heroes, hero, owned));
        LeaveZone(data.LevelData, data.WorldDefinitionsById);
        foreach (var record in (DbEntry[])[data.PlayerInfo, heroes, loot, data.WorkshopData, data.LevelData])
        {
            if (records.TryGetValue(record.GetType(), out var one))
            {
                records[record.GetType()] = (one.Whole, RecordMerge.ToNode(record));
            }
        }
    }

    /// <summary>Other records take the place of those that something was taken out of.</summary>
    public void Forget()
    {
        records.Clear();
        Heroes.Clear();
        Items.Clear();
    }

    /// <summary>The player's record as it is to be saved.</summary>
    public DbEntry PutBack(DbEntry record)
    {
        if (!records.TryGetValue(record.GetType(), out var known))
        {
            return record;
        }

        var whole = (DbEntry)RecordMerge.Merge(RecordMerge.ToNode(record), known.Part, known.Whole)!.Deserialize(record.GetType(), ModelJson.Options)!;
        if ((record, whole) is (StateHeroData here, StateHeroData all))
        {
            // What a hero can't wear here, another may have put on.
            foreach (var hero in all.PlayerHeroes)
            {
                hero.Equipment = hero.Equipment?.Where(worn => !here.PlayerHeroes.Exists(other => other.Id != hero.Id && other.Equipment?.ContainsValue(worn.Value) == true)).ToDictionary();
            }
        }

        return whole;
    }

    private static List<int> OrbsOf(IEnumerable<JobStats> jobs) => [.. jobs.SelectMany(job => job.MasteryOrbs?.Values.AsEnumerable() ?? [])];

    private void LeaveItems(StateLootData loot, Dictionary<int, ItemBase> known)
    {
        Items.UnionWith(loot.Items.Where(item => !known.ContainsKey(item.ItemId)).Select(item => item.Id));
        Leave(loot, loot.Items, item => !known.ContainsKey(item.ItemId));
        Leave(loot, loot.StackableItems, stack => !known.ContainsKey(stack.Item.ItemId));
        foreach (var item in loot.Items.Where(item => item.ItemUpgradeLevel > ItemHelper.GetMaxUpgradeLevel(known[item.ItemId])))
        {
            Remember(loot);
            item.ItemUpgradeLevel = ItemHelper.GetMaxUpgradeLevel(known[item.ItemId]);
        }
    }

    private void LeaveOrders(StateWorkshopData workshops, HashSet<int> blueprints)
    {
        Leave(workshops, workshops.BlueprintStacks, stack => !blueprints.Contains(stack.BlueprintId));
        foreach (var workshop in workshops.Workshops)
        {
            Leave(workshops, workshop.WorkQueue, order => order switch
            {
                BlueprintProductionItem made => !blueprints.Contains(made.BlueprintId),
                ItemUpgradeProductionItem raised => Items.Contains(raised.UpgradableItemId),
                _ => false,
            });
        }
    }

    private void LeaveHeroes(StateHeroData heroes, PlayerInfo player)
    {
        foreach (var hero in heroes.PlayerHeroes.Where(hero => !HeroFactory.Instance.CanBuild(hero)))
        {
            Heroes.Add(hero.Id);
            Items.UnionWith([.. hero.Equipment?.Values.AsEnumerable() ?? [], .. OrbsOf(hero.Jobs ?? [])]);
        }

        Leave(heroes, heroes.PlayerHeroes, hero => !HeroFactory.Instance.CanBuild(hero));
        Leave(heroes, heroes.RecruitableHeroes, hero => !HeroFactory.Instance.CanBuild(hero));
        foreach (var formation in (player.HeroFormations ?? []).Values)
        {
            Leave(player, formation.HeroIdByPosition, (_, hero) => Heroes.Contains(hero));
            Leave(player, formation.HeroIdsOfActiveSpells, Heroes.Contains);
        }
    }

    /// <summary>What a hero who is here has learnt and wears.</summary>
    private void LeaveSkills(StateHeroData heroes, JobBasedHeroModel hero, Dictionary<int, ItemBase> owned)
    {
        var factory = HeroFactory.Instance;
        Items.UnionWith(OrbsOf(hero.Jobs.Where(stats => !factory.Knows(stats))));
        Leave(heroes, hero.Jobs, stats => !factory.Knows(stats));
        var job = factory.GetJob(hero.Jobs.Find(stats => stats.IsActive)!.JobDefinitionId);
        Leave(heroes, hero.Equipment, (slot, id) => Items.Contains(id) || (owned.TryGetValue(id, out var item) && !job.CanWear(item, slot)));

        // Heroes from the time before there were mastery trees are paid for all that they have learnt.
        foreach (var stats in hero.Jobs.Exists(stats => stats.MasteryTreeNodeLevelsByMasteryLevel == null) ? [] : hero.Jobs)
        {
            var nodes = factory.GetSkillTree(stats.JobDefinitionId).SkillNodes;
            Leave(heroes, stats.SkillTreeNodeLevels, (node, _) => !nodes.ContainsKey(node));
            foreach (var (node, level) in (stats.SkillTreeNodeLevels ?? []).Where(learnt => learnt.Value > nodes[learnt.Key].NumberOfLevels).ToList())
            {
                Remember(heroes);
                stats.SkillTreeNodeLevels![node] = nodes[node].NumberOfLevels;
            }

            for (var slot = 0; slot < stats.AssignedSkillIds?.Count; slot++)
            {
                if (stats.AssignedSkillIds[slot] != -1 && !nodes.ContainsKey(stats.AssignedSkillIds[slot]))
                {
                    Remember(heroes);
                    stats.AssignedSkillIds[slot] = -1;
                }
            }
        }
    }

    /// <summary>A player whose zone is not here stands before the first world.</summary>
    private void LeaveZone(StateLevelData levels, IReadOnlyDictionary<int, WorldDefinition> worlds)
    {
        if (levels.CurrentWorldDefinitionId is { } id && !worlds.ContainsKey(id))
        {
            Remember(levels);
            (levels.CurrentWorldDefinitionId, levels.CurrentZoneProgress) = (worlds.Keys.First(), null);
        }
    }

    private void Leave<T>(DbEntry record, List<T>? things, Predicate<T> isUnknown)
    {
        if (things?.Exists(isUnknown) == true)
        {
            Remember(record);
            things.RemoveAll(isUnknown);
        }
    }

    private void Leave<TKey, TValue>(DbEntry record, Dictionary<TKey, TValue>? things, Func<TKey, TValue, bool> isUnknown) where TKey : notnull
    {
        foreach (var (key, _) in (things ?? []).Where(thing => isUnknown(thing.Key, thing.Value)).ToList())
        {
            Remember(record);
            things!.Remove(key);
        }
    }

    /// <summary>To be called before anything is taken out of the record.</summary>
    private void Remember(DbEntry record)
    {
        if (!records.ContainsKey(record.GetType()))
        {
            records.Add(record.GetType(), (RecordMerge.ToNode(record), null!));
        }
    }
}
