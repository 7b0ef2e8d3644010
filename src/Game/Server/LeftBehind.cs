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

    /// <summary>The heroes whose own job is not here: that, the one that they follow instead, and what they can't wear in it.</summary>
    private readonly Dictionary<int, (int Own, int Here, Dictionary<EquipmentSlot, int> LaidDown)> jobs = [];

    /// <summary>Who waits to be hired in a job that is not here.</summary>
    private List<JobBasedHeroModel> recruits = [];

    /// <summary>The ids of items that are not here, and of what is in use elsewhere: it is not free.</summary>
    public HashSet<int> Items { get; } = [];

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.LeftBehind;

    void IKeepsRecords.LoadRecords(LoadedGameData data)
    {
        Forget();
        var (heroes, loot) = (data.HeroData, data.LootData);
        heroes.PlayerHeroes.ForEach(PutOnAgain);
        var known = data.ItemDefinitions.ToDictionary(item => item.Id);
        var lent = loot.Items.FindAll(item => !known.ContainsKey(item.ItemId)).ConvertAll(item => item.TransmogItemId ?? 0);
        LeaveItems(loot, known);
        LeaveOrders(data.WorkshopData, [.. data.Blueprints.Select(blueprint => blueprint.Id)]);
        recruits = heroes.RecruitableHeroes?.FindAll(hero => !HeroFactory.Instance.CanBuild(hero)) ?? [];
        Leave(heroes, heroes.RecruitableHeroes, recruits.Contains);
        var owned = loot.Items.DistinctBy(item => item.Id).ToDictionary(item => item.Id, item => known[item.ItemId]);

        // What is of no use at home must be free there. At a friend's it only waits.
        var isGuest = data.LevelData.CurrentServer > 0;
        heroes.PlayerHeroes.ForEach(hero => LeaveJobs(heroes, hero, owned, isGuest));
        Items.UnionWith(isGuest ? lent : []);
        heroes.PlayerHeroes.ForEach(hero => LeaveSkills(heroes, hero));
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
        jobs.Clear();
        Items.Clear();
    }

    /// <summary>Makes the text of the player's record whole. None if nothing was taken out of that.</summary>
    public Func<string, string>? PutBack(Type record) => !records.TryGetValue(record, out var known) ? null : now =>
    {
        var whole = RecordMerge.Merge(now, known.Part, known.Whole);
        return record == typeof(StateHeroData) ? GiveWay(ModelJson.Read<StateHeroData>(whole)!, ModelJson.Read<StateHeroData>(now)!) : whole;
    };

    /// <summary>What a hero can't wear here, another may have put on. Who has not changed the job that he was given here follows his own again.</summary>
    private string GiveWay(StateHeroData heroes, StateHeroData now)
    {
        var here = now.PlayerHeroes;
        if (recruits.Count > 0)
        {
            heroes.RecruitableHeroes = [.. recruits, .. now.RecruitableHeroes ?? []];
        }

        foreach (var hero in heroes.PlayerHeroes)
        {
            hero.Equipment = hero.Equipment?.Where(worn => !here.Exists(other => other.Id != hero.Id && other.Equipment?.ContainsValue(worn.Value) == true)).ToDictionary();
            if (jobs.TryGetValue(hero.Id, out var job))
            {
                var followed = here.Find(one => one.Id == hero.Id)!.Jobs.Find(stats => stats.IsActive)!.JobDefinitionId;
                hero.Jobs.ForEach(stats => stats.IsActive = stats.JobDefinitionId == (followed == job.Here ? job.Own : followed));
                foreach (var (slot, item) in job.LaidDown.Where(worn => hero.Equipment?.ContainsValue(worn.Value) != true))
                {
                    (hero.Jobs.Find(stats => stats.JobDefinitionId == job.Own)!.LaidDown ??= [])[slot] = item;
                }
            }
        }

        return TextOf(heroes);
    }

    private static void PutOnAgain(JobBasedHeroModel hero)
    {
        foreach (var stats in hero.Jobs.Where(HeroFactory.Instance.Knows))
        {
            foreach (var (slot, item) in stats.IsActive ? stats.LaidDown ?? [] : [])
            {
                (hero.Equipment ??= [])[slot] = item;
            }

            stats.LaidDown = null;
        }
    }

    private static string TextOf(DbEntry record) => JsonSerializer.Serialize(record, record.GetType(), ModelJson.Options);

    private static IEnumerable<int> ItemsOf(JobStats job) => [.. job.MasteryOrbs?.Values.AsEnumerable() ?? [], .. job.LaidDown?.Values.AsEnumerable() ?? []];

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

    /// <summary>Whose job is not here follows another that he knows, or begins with the first. What he wears in his own stays his.</summary>
    private void LeaveJobs(StateHeroData heroes, JobBasedHeroModel hero, Dictionary<int, ItemBase> owned, bool isGuest)
    {
        var (factory, own) = (HeroFactory.Instance, hero.Jobs.Find(stats => stats.IsActive)?.JobDefinitionId);
        Items.UnionWith(hero.Jobs.Where(stats => !factory.Knows(stats)).SelectMany(ItemsOf));
        Leave(heroes, hero.Jobs, stats => !factory.Knows(stats));
        factory.TakeUpKnownJob(hero);
        var job = factory.GetJob(hero.Jobs.Find(stats => stats.IsActive)!.JobDefinitionId);
        var unusable = (hero.Equipment ?? [])
            .Where(worn => Items.Contains(worn.Value) || (owned.TryGetValue(worn.Value, out var item) && !job.CanWear(item, worn.Key)))
            .ToDictionary();
        Leave(heroes, hero.Equipment, (slot, _) => unusable.ContainsKey(slot));
        var isJobAbsent = own != null && own != job.Id;
        if (isJobAbsent)
        {
            jobs[hero.Id] = (own!.Value, job.Id, unusable);
        }

        Items.UnionWith(isJobAbsent || isGuest ? unusable.Values : []);
    }

    /// <summary>What a hero has learnt.</summary>
    private void LeaveSkills(StateHeroData heroes, JobBasedHeroModel hero)
    {
        // Heroes from the time before there were mastery trees are paid for all that they have learnt.
        foreach (var stats in hero.Jobs.Exists(stats => stats.MasteryTreeNodeLevelsByMasteryLevel == null) ? [] : hero.Jobs)
        {
            var nodes = HeroFactory.Instance.GetSkillTree(stats.JobDefinitionId).SkillNodes;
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
