/*
 * Draws what a stage needs: tables of creeps, bosses and loot by id, the traits of a boss, and
 * opponents of similar power. The creep tables hold summed weights and the boss tables hold
 * numbers of bosses. ApplyRandomBonusAndName changes the creep it is given, and
 * UnitFactory.BuildRandomBossCreeps calls it on a fresh clone with the base values already set.
 * The modifiers it draws from are reached through the current engine and have to be set before the
 * first boss.
 */
namespace Vellumbra.Factories;

public static partial class RandomGenerator
{
    /// <summary>Up to this captain level, bosses neither stun nor call others.</summary>
    private const int LastLevelOfPlainBosses = 19;

    /// <summary>What can make a creep a boss.</summary>
    public static IReadOnlyList<BossModifierDefinition> BossModifiers
    {
        get => Engine.Current.Own<BossTraits>().Modifiers;
        set => Engine.Current.Own<BossTraits>().Modifiers = value;
    }

    /// <summary>One to three of the creeps, with weights.</summary>
    public static OrderedDictionary<int, double> GetRandomUnitTable(int[] creepIds)
    {
        // Ids without a creep drop out, and an id given twice counts once. If none is left, the
        // first draw throws.
        var candidates = UnitFactory.Instance.GetCreepModels(creepIds);
        var table = new OrderedDictionary<int, double>();
        for (var i = 0; i < 3; i++)
        {
            var id = Random(candidates).Id;
            // A creep drawn again adds to its weight. Draws of A with 50, B with 70 and A with 60
            // give A 110 and B 70. The upper end is not reached, so one draw adds 40 to 79.
            table[id] = table.GetValueOrDefault(id) + Chance.Game.Range(40, 80);
        }

        return table;
    }

    public static OrderedDictionary<int, double> GetRandomUnitTable() => GetRandomUnitTable(AllCreepIds());

    /// <summary>One or two bosses.</summary>
    public static OrderedDictionary<int, int> GetRandomBossTable(int[] creepIds)
    {
        var candidates = UnitFactory.Instance.GetCreepModels(creepIds);
        var table = new OrderedDictionary<int, int>();
        // The upper end is left out, so this is 1 or 2, drawn before the bosses. The same creep
        // twice gives one entry with the value 2.
        for (var left = Chance.Game.Range(1, 3); left > 0; left--)
        {
            var id = Random(candidates).Id;
            table[id] = table.GetValueOrDefault(id) + 1;
        }

        return table;
    }

    public static OrderedDictionary<int, int> GetRandomBossTable() => GetRandomBossTable(AllCreepIds());

    public static OrderedDictionary<int, double> GetRandomLootTable(Rarity minRarity, Rarity maxRarity, int count) =>
        GetRandomLootTable([.. ItemManager.Instance.ItemIndex.Values], minRarity, maxRarity, count);

    /// <summary>Some items, the rarer the less likely; one that is drawn twice counts once.</summary>
    public static OrderedDictionary<int, double> GetRandomLootTable(List<ItemBase> items, Rarity minRarity, Rarity maxRarity, int count)
    {
        // Both ends belong to the range, which relies on the order of the Rarity values. If
        // nothing fits, a count above zero throws.
        List<ItemBase> candidates = [.. items.Where(item => item.Rarity >= minRarity && item.Rarity <= maxRarity)];
        var table = new OrderedDictionary<int, double>();
        for (var i = 0; i < count; i++)
        {
            var item = Random(candidates);
            // Each item is as likely to get into the table as the next; rarity counts only in the
            // weight. Repeats are skipped, so the table can hold fewer entries than the count.
            table.TryAdd(item.Id, GetRarityWeight(item.Rarity));
        }

        return table;
    }

    /// <summary>
    /// Weights are relative and belong to the item, not to the rarity as a whole: one common item
    /// is a thousand times as likely as one epic, and two common items double that share. A weight
    /// of 0 is passed over by GetRandomEntries.
    /// </summary>
    public static int GetRarityWeight(Rarity rarity) => rarity switch
    {
        Rarity.Common => 100_000,
        Rarity.Uncommon => 25_000,
        Rarity.Rare => 1000,
        Rarity.Epic => 100,
        Rarity.Legendary => 5,
        Rarity.Ancient => 1,
        _ => 0,
    };

    /// <summary>Makes the creep a boss with a name and traits of its own. The caller passes a copy.</summary>
    public static void ApplyRandomBonusAndName(CreepDefinition creep)
    {
        var onlyPlain = ServerManager.Instance.PlayerInfo.CaptainLevel <= LastLevelOfPlainBosses;
        var name = Random(NameHelper.Names);
        // Asking for one without repeats gives an empty list when no modifier is left, which leads
        // to the exception. A single one left is taken without a draw.
        var modifier = Random(BossModifiers, 1, allowDuplicates: false, onlyPlain ? BossModifiers.Where(one => !one.IsPlain) : null) is [var one]
            ? one
            : throw new ContentException("The content has no boss modifier for this captain level: add one that neither stuns nor spawns.");

        foreach (var (stat, value) in modifier.StatModifiers ?? [])
        {
            switch (stat)
            {
                case StatType.Health:
                    // Health, damage and armour are multiplied, so 1 changes nothing, and rounded
                    // up: 110 times 1.25 is 137.5 and becomes 138.
                    creep.BaseHealthPercent = Math.Ceiling(creep.BaseHealthPercent * value);
                    break;
                case StatType.Damage:
                    creep.BaseDamagePercent = Math.Ceiling(creep.BaseDamagePercent * value);
                    break;
                case StatType.Armor:
                    creep.BaseArmorPercent = Math.Ceiling(creep.BaseArmorPercent * value);
                    break;
                case StatType.BlockRate:
                    // The rates, vampirism and critical damage are added instead, so here 0
                    // changes nothing.
                    creep.BaseBlock += value;
                    break;
                case StatType.DodgeRate:
                    creep.BaseDodge += value;
                    break;
                case StatType.CritRate:
                    creep.BaseCritRate += value;
                    break;
                case StatType.Vampirism:
                    creep.BaseVampirism += value;
                    break;
                case StatType.CritDamage:
                    creep.CritDamage += value;
                    break;
                case StatType.AttackSpeed:
                    // The value multiplies the wait between attacks: 0.8 turns 2 into 1.6, and so
                    // a smaller value means faster attacks.
                    creep.MainAttack.BaseCoolDown *= (float)value;
                    break;
            }
        }

        creep.SpriteScale += modifier.ScaleModifier;
        // Stun chance and duration replace the creep's own, while scale and speed are added to it.
        // The attack and the skill list are changed in place, so the copy has to be a deep one.
        creep.MainAttack.StunChance = (float)modifier.MainAttackStunChance;
        creep.MainAttack.StunDuration = (float)modifier.MainAttackStunDuration;
        creep.Speed += modifier.SpeedModifier;
        (creep.ActiveSkills ??= []).AddRange(modifier.ActiveSkills ?? []);
        creep.Name = $"{name} {modifier.NamePostfix}";
    }

    /// <summary>The players whose power is nearest, in a range that the step widens until it holds enough of them, or all.</summary>
    public static List<PlayerInfo> FindOpponents(IEnumerable<PlayerInfo> players, double power, int minimumCount, double step)
    {
        List<PlayerInfo> all = [.. players];
        // Without this, the index below would be -1.
        if (minimumCount <= 0 || all.Count == 0)
        {
            return [];
        }

        // How far away the last player needed is, or the farthest one if there are too few.
        var distance = all.Select(player => Math.Abs(player.Power - power)).Order().ElementAt(Math.Min(minimumCount, all.Count) - 1);
        // Rounds up to whole steps, at least one. With distances of 3, 12, 18 and 40, a minimum of
        // 2 and a step of 10, the distance is 12 and the reach 20, so three players are found. The
        // outer Max keeps a rounding error from leaving out the player who set the distance.
        // Without a positive step, the distance itself is the reach.
        var reach = step > 0 ? Math.Max(Math.Max(1, Math.Ceiling(distance / step)) * step, distance) : distance;
        return all.FindAll(player => Math.Abs(player.Power - power) <= reach);
    }

    /// <summary>
    /// If no more than the count are found, all come back in their given order, without a draw.
    /// </summary>
    public static List<PlayerInfo> FindOpponents(IEnumerable<PlayerInfo> players, double power, int minimumCount, double step, int count) =>
        Random(FindOpponents(players, power, minimumCount, step), count, allowDuplicates: false, null);

    /// <summary>
    /// Throws when there are no players or the minimum is not positive, since then there is nobody
    /// to draw from.
    /// </summary>
    public static PlayerInfo FindOpponent(IEnumerable<PlayerInfo> players, double power, int minimumCount, double step) =>
        Random(FindOpponents(players, power, minimumCount, step));

    private static int[] AllCreepIds() => [.. UnitFactory.Instance.CreepModels.Select(creep => creep.Id)];

    private sealed class BossTraits
    {
        /// <summary>
        /// Empty rather than null, so that a boss drawn too early ends in the ContentException
        /// about missing modifiers.
        /// </summary>
        public IReadOnlyList<BossModifierDefinition> Modifiers { get; set; } = [];
    }
}
