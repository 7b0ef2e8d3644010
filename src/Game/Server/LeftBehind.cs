using System.Text.Json;

namespace Vellumbra.Server;

/// <summary>
/// What the player has and the tables in force don't know: those of a friend whom he visits, or his own when he comes home from
/// one who has a newer version. It is taken out of the records before other managers see them, and put back whenever they are
/// saved. So a visit changes only what the player does there, and no manager has to remember anything.
/// </summary>
public sealed class LeftBehind : Single<LeftBehind>, IKeepsRecords
{
    /// <summary>The records that something was taken out of, as they were read.</summary>
    private readonly Dictionary<DbEntry, string> wholes = [];

    /// <summary>The same by type, with what is left of them.</summary>
    private readonly Dictionary<Type, (string Whole, string Part)> records = [];

    /// <summary>The ids of those who are not here. Nobody else may get them.</summary>
    public HashSet<int> Heroes { get; } = [];

    /// <summary>The same of items, and of what such heroes wear: it is not free.</summary>
    public HashSet<int> Items { get; } = [];

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.LeftBehind;

    /// <exception cref="ContentException">None of the heroes can be here.</exception>
    void IKeepsRecords.LoadRecords(LoadedGameData data)
    {
        var (heroes, loot) = (data.HeroData, data.LootData);
        if (heroes.PlayerHeroes.Count > 0 && !heroes.PlayerHeroes.Exists(HeroFactory.Instance.CanBuild))
        {
            throw new ContentException("This game server doesn't know the jobs of your heroes, so you can't play here. Nothing has happened to them: they wait for you where their jobs are known.");
        }

        Forget();
        var known = data.ItemDefinitions.ToDictionary(item => item.Id);
        LeaveItems(loot, known);
        LeaveOrders(data.WorkshopData, [.. data.Blueprints.Select(blueprint => blueprint.Id)]);
        LeaveHeroes(heroes, data.PlayerInfo);
        var owned = loot.Items.DistinctBy(item => item.Id).ToDictionary(item => item.Id, item => known[item.ItemId]);
        heroes.PlayerHeroes.ForEach(hero => LeaveSkills(heroes, hero, owned));
        LeaveZone(data.LevelData, data.WorldDefinitionsById);
        Leave(data.PlayerInfo, data.PlayerInfo.PremiumPurchases, (offer, _) => ShopManager.Instance.GetShopDefinition(offer) == null);
        foreach (var (record, whole) in wholes)
        {
            records.Add(record.GetType(), (whole, TextOf(record)));
        }

        wholes.Clear();
    }

    /// <summary>Other records take the place of those that something was taken out of.</summary>
    public void Forget()
    {
        records.Clear();
        Heroes.Clear();
        Items.Clear();
    }

    /// <summary>Makes the text of the player's record whole. None if nothing was taken out of that.</summary>
    public Func<string, string>? PutBack(Type record) => !records.TryGetValue(record, out var known) ? null : now =>
    {
        var whole = RecordMerge.Merge(now, known.Part, known.Whole);
        return record == typeof(PlayerInfo) ? GiveWay(ModelJson.Read<PlayerInfo>(whole)!)
            : record == typeof(StateHeroData) ? GiveWay(ModelJson.Read<StateHeroData>(whole)!, ModelJson.Read<StateHeroData>(now)!.PlayerHeroes)
            : whole;
    };

    /// <summary>Others may have filled a formation.</summary>
    private string GiveWay(PlayerInfo player)
    {
        foreach (var (key, formation) in player.HeroFormations ?? [])
        {
            var places = formation.HeroIdByPosition;
            foreach (var (position, _) in places.Where(place => Heroes.Contains(place.Value)).Take(places.Count - FormationManager.GetMaxHeroes(key, player.CaptainLevel)).ToList())
            {
                places.Remove(position);
            }

            formation.HeroIdsOfActiveSpells?.RemoveAll(hero => Heroes.Contains(hero) && !places.ContainsValue(hero));
        }

        return TextOf(player);
    }

    /// <summary>What a hero can't wear here, another may have put on.</summary>
    private static string GiveWay(StateHeroData heroes, List<JobBasedHeroModel> here)
    {
        foreach (var hero in heroes.PlayerHeroes)
        {
            hero.Equipment = hero.Equipment?.Where(worn => !here.Exists(other => other.Id != hero.Id && other.Equipment?.ContainsValue(worn.Value) == true)).ToDictionary();
        }

        return TextOf(heroes);
    }

    private static string TextOf(DbEntry record) => JsonSerializer.Serialize(record, record.GetType(), ModelJson.Options);

    private static IEnumerable<int> OrbsOf(IEnumerable<JobStats> jobs) => jobs.SelectMany(job => job.MasteryOrbs?.Values.AsEnumerable() ?? []);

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
            foreach (var (node, _) in (stats.SkillTreeNodeLevels ?? []).Where(learnt => learnt.Value > nodes[learnt.Key].NumberOfLevels).ToList())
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

    /// <summary>A player in a zone that is not here, or has become smaller than where he stands, is outside; without his world, in the first.</summary>
    private void LeaveZone(StateLevelData levels, OrderedDictionary<int, WorldDefinition> worlds)
    {
        var world = worlds.GetValueOrDefault(levels.CurrentWorldDefinitionId ?? 0);
        if (world == null || (levels.CurrentZoneProgress is { } progress && !world.ZoneDefinitions.Exists(zone =>
            zone.Id == progress.ZoneId && (zone.ZoneType == ZoneType.Survival || (progress.CurrentTile.X < zone.TilesWidth && progress.CurrentTile.Y < zone.TilesHeight)))))
        {
            Remember(levels);
            (levels.CurrentWorldDefinitionId, levels.CurrentZoneProgress) = ((world ?? worlds.GetAt(0).Value).Id, null);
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
        if (!wholes.ContainsKey(record))
        {
            wholes.Add(record, TextOf(record));
        }
    }
}
