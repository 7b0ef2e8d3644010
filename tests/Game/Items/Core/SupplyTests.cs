/*
 * Searches the shipped content tables for things that a player could not get, meet or profit from.
 * The first two tests compare items, stages and creeps with those that some reward, shop, plan,
 * zone or skill leads to. The others take a party from Gather, add an orb, a rune or a set, and
 * check that figures rise. For orbs and runes Worth turns the party into a single number, so the
 * order matters: measure without, change, measure with, and undo before the next candidate.
 */
namespace Vellumbra.Tests.Items.Core;

/// <summary>What stands in the tables is there for the players, and does something for them.</summary>
public class SupplyTests : PlayerFixture
{
    /// <summary>
    /// Drawn at Common rarity, these form part of the starting stock of the search in
    /// Everything_can_be_had.
    /// </summary>
    private static readonly LootBoxType[] FoundInBattles = [LootBoxType.Equipment, LootBoxType.Rune, LootBoxType.Potions, LootBoxType.MasteryOrbBlueprint];

    /// <summary>What no table gives, and where it comes from.</summary>
    private static readonly Dictionary<string, string> GivenByRules = new()
    {
        ["Experience"] = "battles",
        ["Strong Potion of Haste"] = "tasks",
        ["Grand Potion of Haste"] = "tasks",
        ["Gifted Emblem"] = "gifted heroes who are let go",
        ["Genius Emblem"] = "geniuses who are let go",
        ["Letter of Thanks"] = "friends who accept an invitation",
        ["Friend's Flyer"] = "nowhere: the page of recruits counts them, and nothing takes them",
    };

    private readonly Checks.Tables tables = new(ContentPack.Shipped);

    /// <summary>Also what a job waits for, and what others are made of.</summary>
    [Fact]
    public void Everything_can_be_had()
    {
        var server = tables.Server.Single().Value;
        // The starting stock: what is handed out directly, before any box is opened or any plan
        // carried out.
        HashSet<int> had =
        [
            .. FoundInBattles.SelectMany(type => Drawn(type, Rarity.Common)),
            .. tables.Worlds.SelectMany(world => world.Value.RewardStarsByItemId!.Values),
            .. Ids(tables.Dungeons.SelectMany(dungeon => dungeon.Value.Rewards!).SelectMany(loot => loot.Rewards.Values)),
            .. Ids(tables.ShopItems.SelectMany(offer => offer.Value.Items)),
            .. Ids(tables.ShopTrades.SelectMany(offer => offer.Value.GetItems)),
            .. Ids(server.WelcomeMail!.AttachedItems!),
            .. Ids(new[] { server.TournamentLoot!, server.SurvivalLoot! }.SelectMany(loot => loot.RankToItemStack.Values).SelectMany(items => items)),
            .. new[] { GameStats.Configuration.LootTable5v5, GameStats.Configuration.LootTable9v9 }.SelectMany(loot => loot.Values).SelectMany(items => items.Keys),
        ];
        // Repeats until a round adds nothing, because a box can yield an ingredient and a product
        // can be another box or ingredient. If a round raises the count from 200 to 210, one more
        // runs, finds 210 again and ends the loop.
        for (var before = 0; before < had.Count;)
        {
            before = had.Count;
            // ToList finishes the query before UnionWith changes the set; reading it lazily while
            // adding to it would throw.
            had.UnionWith(had.SelectMany(id => Inside(Items.ItemIndex[id])).ToList());
            had.UnionWith(Ids(tables.TradeBlueprints.Select(row => row.Value).Where(plan => Ids(plan.RequiredItems).All(had.Contains)).SelectMany(plan => plan.ProducedItems)).ToList());
        }

        List<string> lacking = [.. Items.ItemIndex.Values.Where(item => !had.Contains(item.Id)).Select(item => item.Name)];
        // The two sets must match both ways: an item that nothing gives fails the test, and so
        // does an entry in GivenByRules that something gives by now. The values there are for the
        // reader and are not compared.
        Assert.True(
            lacking.ToHashSet().SetEquals(GivenByRules.Keys),
            $"Nothing gives {string.Join(", ", lacking.Except(GivenByRules.Keys))}. By now something gives {string.Join(", ", GivenByRules.Keys.Except(lacking))}.");
    }

    [Fact]
    public void Every_stage_can_be_entered_and_every_creep_met()
    {
        foreach (var world in tables.Worlds.Select(row => row.Value))
        {
            var entered = world.ZoneDefinitions.SelectMany(zone => zone.TileDefinitionIds.Concat(zone.BonusTileDefinitionIds!));
            // Ids are compared within one world, so a stage counts as entered if a zone of its own
            // world lists it.
            Assert.Empty(world.TileDefinitions.Concat(world.BonusTileDefinitions!).ExceptBy(entered, stage => stage.Id).Select(stage => stage.Name));
        }

        int[] met =
        [
            .. tables.Everywhere<BattleStageBase>().SelectMany(stage => stage.Value.UnitTable.Keys),
            .. tables.Everywhere<FiniteStage>().SelectMany(stage => stage.Value.BossTable.Keys),
            .. tables.Everywhere<CreepStack>().Select(group => group.Value.CreepId),
            .. tables.Everywhere<SpawnUnitActiveSkillModel>().SelectMany(skill => skill.Value.CreepDefinitionIds),
        ];
        Assert.Empty(tables.Creeps.Select(row => row.Value).ExceptBy(met, creep => creep.Id).Select(creep => creep.Name));
    }

    /// <summary>Orbs of one name differ only in their amounts.</summary>
    [Fact]
    public void Every_orb_raises_something()
    {
        var party = Gather();
        foreach (var orb in Items.ItemIndex.Values.OfType<MasteryOrbBase>().DistinctBy(orb => orb.Name))
        {
            Items.AddItem(orb.Id, 1, notify: false);
            var id = Items.PlayerItems[^1].Id;
            // A multiplier orb must help every hero in the party; for any other orb one hero who
            // profits is enough.
            Assert.True(orb is ItemBonusStatMultiplierOrb ? party.TrueForAll(Helps) : party.Exists(Helps), orb.Name);

            bool Helps(JobBasedHeroViewModel hero)
            {
                // A multiplier orb is tried with equipment of its own element, which gives it
                // something to multiply; the others are tried with neutral equipment.
                Dress(hero, item => item.ElementType == ((orb as ItemBonusStatMultiplierOrb)?.ElementType ?? ElementType.Neutral));
                var without = Worth(party);
                hero.ActiveJob.MasteryOrbs[0] = id;
                var with = Worth(party);
                // Without this the orb would stay in its slot, and the baseline for the next orb
                // would include it.
                hero.ActiveJob.MasteryOrbs.Clear();
                return with > without;
            }
        }
    }

    [Fact]
    public void Every_rune_raises_something()
    {
        var party = Gather();
        // This is the very dictionary that the formation holds, so changes to it below reach the
        // formation.
        var runes = Heroes.GetFormation(FormationKey.PVE_1).RuneIdByPosition = [];
        foreach (var rune in Items.ItemIndex.Values.OfType<RuneItem>())
        {
            var without = Worth(party);
            Items.AddItem(rune.Id, 1, notify: false);
            runes[0] = Items.PlayerItems[^1].Id;
            // Activating the formation again is what makes a changed rune count, both here and
            // after the slot is cleared, so that the next baseline is free of it.
            FormationManager.Instance.ActivateFormation(FormationKey.PVE_1);
            Assert.True(Worth(party) > without, rune.Name);
            runes.Clear();
            FormationManager.Instance.ActivateFormation(FormationKey.PVE_1);
        }
    }

    /// <summary>What a set raises of health, damage and armor are the bonuses of the items themselves.</summary>
    [Fact]
    public void A_whole_set_raises_all_that_it_names()
    {
        foreach (var hero in Gather())
        {
            foreach (var (category, bonuses) in ItemSets.Bonuses)
            {
                Dress(hero, item => item.EquipmentCategory == category);
                hero.Refresh();
                var items = GameStats.GetRelativeEquipmentBonuses(hero);
                // The total must exceed what the worn items add by themselves; the rest is the
                // set's share.
                Assert.All(bonuses, bonus => Assert.True(hero.StatBonuses[bonus.Stat] > items[bonus.Stat], $"{category}, {bonus.Stat}, {hero.ActiveJob.Job.Name}"));
            }
        }
    }

    private static IEnumerable<int> Ids(IEnumerable<ItemStack> stacks) => stacks.Select(stack => stack.Item.ItemId);

    /// <summary>What may come out of a box. A blueprint stands for what it makes.</summary>
    private static IEnumerable<int> Inside(ItemBase item) => item switch
    {
        RandomLootBoxItem box => Drawn(box.LootBoxType, box.Rarity),
        GachaLootBoxItem box => box.ProbabilityByRarity.Keys.SelectMany(rarity => Drawn(box.LootBoxType, rarity)),
        SpecificItemsLootBox box => box.ProbabilityByItemId.Keys,
        _ => [],
    };

    /// <summary>
    /// The rarity must match first, then the type decides. Types without an arm of their own, such
    /// as Weapon, take in all equipment below FirstSpecialId, whatever its slot.
    /// </summary>
    private static IEnumerable<int> Drawn(LootBoxType type, Rarity rarity) => Items.ItemIndex.Values.Where(item => item.Rarity == rarity && type switch
    {
        LootBoxType.Potions => item is BuffItem,
        LootBoxType.Misc => GameStats.Configuration.ItemIdsInMiscChests.Contains(item.Id),
        LootBoxType.Rune or LootBoxType.RuneBlueprint => item is RuneItem,
        LootBoxType.MasteryOrbBlueprint => item is MasteryOrbBase,
        _ => item is EquipmentItem && item.Id < EquipmentItem.FirstSpecialId,
    }).Select(item => item.Id);

    /// <summary>Nine jobs in the active formation, each with three skills, first of all those whose damage lasts.</summary>
    private static List<JobBasedHeroViewModel> Gather()
    {
        Player.CaptainLevel = 40;
        List<JobBasedHeroViewModel> party = [.. HeroFactory.Instance.JobDefinitionVMs.Take(9).Select(job => Hire(job.Name))];
        Heroes.GetFormation(FormationKey.PVE_1).HeroIdByPosition = party.Index().ToDictionary(one => one.Index, one => one.Item.Id);
        FormationManager.Instance.ActivateFormation(FormationKey.PVE_1);
        foreach (var hero in party)
        {
            // True comes before false in descending order, and the sort is stable, so lasting
            // damage comes first and the tree's order decides the rest.
            var skills = hero.GetSkillTree().SkillNodes.Values.OfType<ActiveSkillTreeNode>().OrderByDescending(node => node.ActiveSkillModel is DotActiveSkillModel).Take(3);
            foreach (var (slot, skill) in skills.Index())
            {
                (hero.ActiveJob.SkillTreeNodeLevels[skill.Id], hero.ActiveJob.AssignedSkillIds[slot]) = (1, skill.Id);
            }
        }

        return party;
    }

    /// <summary>Puts on such a thing wherever there is any that the hero can wear.</summary>
    private static void Dress(JobBasedHeroViewModel hero, Func<EquipmentItem, bool> wanted)
    {
        // Slots for which nothing fits stay empty rather than keeping the previous outfit.
        hero.EquippedItems.Clear();
        foreach (var slot in ItemManager.EquipmentUsableInSlot.Keys)
        {
            if (Items.ItemIndex.Values.OfType<EquipmentItem>().FirstOrDefault(item => Fits(item, slot) && wanted(item)) is { } item)
            {
                hero.EquippedItems[slot] = ItemHelper.CreateOwnedItem(item, 100);
            }
        }

        bool Fits(EquipmentItem item, EquipmentSlot slot) =>
            ItemManager.EquipmentUsableInSlot[slot].Contains(item.EquipmentType) && hero.ActiveJob.Job.CanWear(item, slot);
    }

    /// <summary>
    /// Adds up unlike quantities, so the number means nothing by itself and serves just to compare
    /// the same party before and after a change. Refresh comes first, or the change might not show
    /// in the figures.
    /// </summary>
    private static double Worth(List<JobBasedHeroViewModel> party) => party.Sum(hero =>
    {
        hero.Refresh();
        return hero.Health + hero.Damage + hero.Armor + hero.StatBonuses.Values.Sum()
            + hero.Skills.Append(hero.MainAttack).Sum(skill => skill.OnHitSkillChances.Count)
            + hero.Skills.SelectMany(JobBasedHeroViewModel.GetDotSkills).Sum(dot => dot.TotalTime + dot.DamagePercentagePerTick);
    });
}
