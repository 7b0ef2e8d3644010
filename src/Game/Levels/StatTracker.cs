namespace Vellumbra.Levels;

/// <summary>
/// Counts who did what in the present battle. What clones and summons do counts for the unit that made them; creeps earn
/// nothing but killing blows, dodges, blocks, resists and their own life steal.
/// </summary>
public sealed class StatTracker : Single<StatTracker>, IManager
{
    public StatTable DamageDealt { get; } = [];

    public StatTable DamageReceived { get; } = [];

    public StatTable SkillDamageDealt { get; } = [];

    public StatTable SkillDamageReceived { get; } = [];

    /// <summary>Without life steal.</summary>
    public StatTable HealingDealt { get; } = [];

    public StatTable HealingReceived { get; } = [];

    public StatTable HealingDealtByVamp { get; } = [];

    public StatTable HealsDealt { get; } = [];

    public StatTable HealsReceived { get; } = [];

    public StatTable HitsTaken { get; } = [];

    public StatTable HitsDealt { get; } = [];

    public StatTable Crits { get; } = [];

    public StatTable Dodges { get; } = [];

    public StatTable Blocks { get; } = [];

    public StatTable Resists { get; } = [];

    public StatTable Kills { get; } = [];

    public double TotalDamageDealt { get; private set; }

    public double TotalDamageReceived { get; private set; }

    public double TotalHealing { get; private set; }

    /// <summary>Titles and tables in the order in which the end of a battle leafs through them.</summary>
    private IEnumerable<(string Title, StatTable Table)> Tables =>
    [
        ("Killing Blows", Kills),
        ("Damage Dealt", DamageDealt),
        ("Damage Received", DamageReceived),
        ("Skill Damage Dealt", SkillDamageDealt),
        ("Skill Damage Received", SkillDamageReceived),
        ("Healing Dealt", HealingDealt),
        ("Healing From Vampirism", HealingDealtByVamp),
        ("Healing Received", HealingReceived),
        ("Hits Dealt", HitsDealt),
        ("Hits Taken", HitsTaken),
        ("Heals Dealt", HealsDealt),
        ("Heals Received", HealsReceived),
        ("Critical Hits", Crits),
        ("Dodged", Dodges),
        ("Blocked", Blocks),
        ("Resisted", Resists),
    ];

    public void ResetStats()
    {
        foreach (var (_, table) in Tables)
        {
            table.Clear();
        }

        (TotalDamageDealt, TotalDamageReceived, TotalHealing) = (0, 0, 0);
    }

    /// <summary>Drops what fallen creeps and clones have left, so that an endless battle does not fill the tables.</summary>
    public void ForgetCreeps()
    {
        foreach (var (_, table) in Tables)
        {
            foreach (var unit in table.Keys.Where(unit => unit is not JobBasedHeroViewModel { Owner: null }).ToList())
            {
                table.Remove(unit);
            }
        }
    }

    /// <summary>A hit that landed, with all of its damage, even if less health was left.</summary>
    public void RecordDamage(ICombatant? dealer, ICombatant? target, double amount, bool isSkill, bool isCrit)
    {
        if (dealer == null || target == null)
        {
            return;
        }

        if (CreditedTo(dealer) is { } credited)
        {
            if (isSkill || credited != dealer)
            {
                Add(SkillDamageDealt, credited, amount);
            }

            if (isCrit)
            {
                Add(Crits, credited, 1);
            }

            Add(DamageDealt, credited, amount);
            Add(HitsDealt, credited, 1);
            TotalDamageDealt += amount;
        }

        if (target is JobBasedHeroViewModel)
        {
            if (isSkill)
            {
                Add(SkillDamageReceived, target, amount);
            }

            Add(DamageReceived, target, amount);
            Add(HitsTaken, target, 1);
            TotalDamageReceived += amount;
        }
    }

    /// <summary>A heal, with all of its amount, even if less health was missing.</summary>
    public void RecordHeal(ICombatant? healer, ICombatant? target, double amount, bool isVampirism)
    {
        if (healer == null || target == null)
        {
            return;
        }

        if (isVampirism)
        {
            Add(HealingDealtByVamp, healer, amount);
            return;
        }

        if (CreditedTo(healer) is { } credited)
        {
            Add(HealingDealt, credited, amount);
            Add(HealsDealt, credited, 1);
            TotalHealing += amount;
        }

        if (target is JobBasedHeroViewModel)
        {
            Add(HealingReceived, target, amount);
            Add(HealsReceived, target, 1);
        }
    }

    public void RecordDodge(ICombatant unit) => Add(Dodges, unit, 1);

    public void RecordBlock(ICombatant unit) => Add(Blocks, unit, 1);

    public void RecordResist(ICombatant unit) => Add(Resists, unit, 1);

    public void RecordKill(ICombatant? killer, ICombatant? victim)
    {
        if (killer != null && killer != victim)
        {
            Add(Kills, killer.Owner ?? killer, 1);
        }
    }

    /// <summary>All tables by title, as copies in which clones and summons have been added to their owners.</summary>
    public OrderedDictionary<string, StatTable> GetStatTables() => Consolidate(new(Tables.Select(one => KeyValuePair.Create(one.Title, one.Table))));

    /// <summary>Adds what owned combatants did to their owners' entries; where the owner has none, it is dropped.</summary>
    public static OrderedDictionary<string, StatTable> Consolidate(OrderedDictionary<string, StatTable> tables)
    {
        var result = new OrderedDictionary<string, StatTable>();
        foreach (var (title, table) in tables)
        {
            var sums = new StatTable(table.Where(entry => entry.Key.Owner == null));
            foreach (var (unit, value) in table)
            {
                if (unit.Owner is { } owner && sums.TryGetValue(owner, out var before))
                {
                    sums[owner] = before + value;
                }
            }

            result.Add(title, sums);
        }

        return result;
    }

    private static ICombatant? CreditedTo(ICombatant unit) => unit.Owner ?? (unit is JobBasedHeroViewModel ? unit : null);

    private static void Add(StatTable table, ICombatant unit, double value) => table[unit] = table.GetValueOrDefault(unit) + value;
}
