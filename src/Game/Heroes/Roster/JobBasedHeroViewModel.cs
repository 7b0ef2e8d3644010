namespace Vellumbra.Heroes.Roster;

/// <summary>
/// A hero in play: on the roster, in a formation, on offer, or fighting. Whoever changes a level, job, item, orb or node
/// calls <see cref="Refresh"/> when current skills and numbers are wanted.
/// </summary>
public sealed partial class JobBasedHeroViewModel : ICombatant
{
    /// <summary>The hero's own count of breakthroughs in <see cref="Statistics"/>.</summary>
    public const string ReincarnationCountKey = "ReincarnationCount";

    /// <summary>The last promotion in a job.</summary>
    public const int HighestJobLevel = 10;

    /// <summary>The levels that each breakthrough opens.</summary>
    public const int LevelsPerReincarnation = 50;

    private const int SkillSlots = 3;

    private readonly HeroFactory factory;

    /// <summary><see cref="HeroFactory"/> makes heroes.</summary>
    public JobBasedHeroViewModel(
        JobBasedHeroModel model, List<HeroJobViewModel> jobs, HeroFactory factory, string playerId, bool includeZoneBonuses, bool deferStatCalc)
    {
        this.factory = factory;
        PlayerId = playerId;
        Jobs = jobs;
        Id = model.Id;
        Name = model.Name;
        Statistics = new(model.Statistics ?? []);
        Statistics.TryAdd(ReincarnationCountKey, 0);
        BodyParts = model.BodyParts;
        Level = model.CharacterLevel;
        IsActive = model.IsActive;
        HideHelmet = model.HideHelmet;
        HideBack = model.HideBack;
        HeroBackground = model.HeroBackground;
        TalentLevel = model.TalentLevel;
        IncludeZoneBonuses = includeZoneBonuses;
        FormationPosition = model.FormationPosition;
        RebuildEquipment(model.Equipment);
        SetJob();
        if (!deferStatCalc)
        {
            RecalculateStats();
        }
    }

    public delegate void LevelChangedHandler();

    /// <summary>The hero has gained a level, of its own or in its job.</summary>
    public event LevelChangedHandler? LevelChanged;

    public int Id { get; set; }

    public string Name { get; set; }

    /// <summary>Whose hero it is: that player's items and formation count.</summary>
    public string PlayerId { get; set; }

    /// <summary>Only shown: levels may be changed freely and count in no statistic.</summary>
    public bool IsPreview { get; set; }

    public HeroJobViewModel ActiveJob { get; set; }

    /// <summary>Every job the hero has held, the newest last.</summary>
    public List<HeroJobViewModel> Jobs { get; set; }

    public List<SkillViewModel> Skills { get; set; } = [];

    public OrderedDictionary<SkillViewModel, double> SkillChances { get; set; } = [];

    public List<ITriggeredSkillInstance> TriggeredSkills { get; set; } = [];

    public SkillViewModel MainAttack { get; set; }

    SkillViewModel? ICombatant.MainAttack => MainAttack;

    public IReadOnlyDictionary<ElementType, float> ElementResists { get; set; } = new Dictionary<ElementType, float>();

    /// <summary>A copy that an illusion made: it has only its basic attack.</summary>
    public bool IsClone { get; set; }

    /// <summary>A last factor on health, armour and damage; below 1 for clones.</summary>
    public float StrengthMultiplier { get; set; } = 1;

    public ICombatant? Owner { get; set; }

    public Template? BodyTemplate => ActiveJob.Job.Template;

    public CharBodyParts BodyParts { get; set; }

    CharBodyParts? ICombatant.BodyParts => BodyParts;

    public int Level { get; set; }

    /// <summary>The place in the single formation of old saves; -1 for none.</summary>
    public int FormationPosition { get; set; }

    /// <summary>With <see cref="FormationPosition"/>; of no meaning in new saves.</summary>
    public bool IsActive { get; set; }

    public double Speed => ActiveJob.Job.Speed;

    public double CritDamage { get; set; }

    public double CritChance { get; set; }

    public double Health { get; set; }

    public double Armor { get; set; }

    public double Damage { get; set; }

    public double Dodge { get; set; }

    public double Block { get; set; }

    public double Vampirism { get; set; }

    public double Toughness { get; set; }

    public double Accuracy { get; set; }

    public double StunResist { get; set; }

    public double CritRateCap { get; set; }

    public double DodgeCap { get; set; }

    public double BlockCap { get; set; }

    /// <summary>The shortest time between two basic attacks, in seconds.</summary>
    public double AttackSpeedCap { get; set; }

    public double JobPowerMultiplier { get; set; }

    public float SpriteScale => 1;

    public OrderedDictionary<EquipmentSlot, OwnedItem> EquippedItems { get; set; } = [];

    /// <summary>The base values of the last calculation, before relative bonuses; <see cref="StatType.AttackSpeed"/> in seconds.</summary>
    public Dictionary<StatType, double> Stats { get; set; } = [];

    /// <summary>The relative bonuses of the last calculation.</summary>
    public Dictionary<StatType, double> StatBonuses { get; set; } = [];

    public bool HideHelmet { get; set; }

    public bool HideBack { get; set; }

    /// <summary>The breakthroughs that the hero has made.</summary>
    public int ReincarnationCount
    {
        get => Statistics[ReincarnationCountKey];
        set => Statistics[ReincarnationCountKey] = value;
    }

    public HeroBackground HeroBackground { get; set; }

    public TalentLevel TalentLevel { get; set; }

    /// <summary>The hero's own counters; "ReincarnationCount" is always there.</summary>
    public Dictionary<string, int> Statistics { get; set; }

    /// <summary>The bonuses of the zone that the player is in count as well.</summary>
    public bool IncludeZoneBonuses { get; set; }

    public int MaxLevel => Math.Min((ReincarnationCount * LevelsPerReincarnation) + LevelsPerReincarnation, GameStats.Configuration.HeroMaxCharacterLevel);

    /// <summary>The hero stands at its highest level, and one more breakthrough is possible.</summary>
    public bool CanBreakThrough => ReincarnationCount < GameStats.Configuration.HeroMaxReincarantionCount && Level == MaxLevel;

    public bool IsAtHighestRank => ActiveJob.JobLevel >= Math.Min(HighestJobLevel, GameStats.Configuration.HeroMaxPromotionLevel);

    /// <summary>Breakthroughs and skill points suffice for the next rank; what it costs is not asked.</summary>
    public bool CanBePromoted =>
        !IsAtHighestRank
        && ReincarnationCount >= ItemHelper.GetPromotionReincarnationsRequired(ActiveJob.JobLevel)
        && ActiveJob.AllocatedSkillPoints >= ItemHelper.GetPromotionSkillPointsRequired(ActiveJob.JobLevel);

    /// <summary>Seconds between two basic attacks.</summary>
    public double BaseAttackCooldown
    {
        get => MainAttack.BaseCoolDown;
        set => MainAttack.CoolDown = (float)value;
    }

    /// <summary>Takes up the active job again and builds the skills; the numbers stay.</summary>
    public void SetJob()
    {
        ActiveJob = Jobs.Find(job => job.IsActive) ?? throw new InvalidOperationException($"{Name} has no job that the game knows.");
        JobPowerMultiplier = ActiveJob.Job.JobPowerMultiplier;
        RemoveUnusableEquipment();
        var slots = ActiveJob.Stats.AssignedSkillIds ??= [];
        while (slots.Count < SkillSlots)
        {
            slots.Add(-1);
        }

        BuildSkills();
    }

    /// <summary>Builds skills and numbers anew.</summary>
    public void Refresh()
    {
        SetJob();
        RecalculateStats();
    }

    /// <summary>The hero's rank in a job; 0 for one that it has never had.</summary>
    public int GetJobLevel(int jobId) => Jobs.Find(job => job.Job.Id == jobId)?.JobLevel ?? 0;

    /// <summary>The hero follows another job, with what it had reached there.</summary>
    public void ChangeJob(JobViewModel job)
    {
        var entry = Jobs.Find(one => one.Job.Name == job.Name);
        if (entry == null)
        {
            entry = factory.Build(job);
            Jobs.Add(entry);
        }

        ActiveJob.IsActive = false;
        entry.IsActive = true;
        SetJob();
    }

    /// <summary>One level more in the active job, up to 10.</summary>
    public void LevelUpJob()
    {
        if (ActiveJob.JobLevel >= HighestJobLevel)
        {
            return;
        }

        ActiveJob.JobLevel++;
        SetJob();
        if (!IsPreview)
        {
            GameStats.IncrementStatistic(PlayerStatistic.TotalJobLevels, 1);
        }

        LevelChanged?.Invoke();
    }

    /// <summary>Nothing happens when the levels do not all fit below <see cref="MaxLevel"/>.</summary>
    public void AddLevels(int levels)
    {
        if (Level + levels > MaxLevel)
        {
            return;
        }

        Level += levels;
        SetJob();
        if (!IsPreview)
        {
            GameStats.SetStatisticMax(PlayerStatistic.MaxEverCharacterLevel, Level);
            GameStats.IncrementStatistic(PlayerStatistic.TotalCharacterLevels, levels);
        }

        LevelChanged?.Invoke();
    }

    /// <summary>A breakthrough: the highest level rises by 50, the level stays.</summary>
    public void Reincarnate()
    {
        if (!IsPreview)
        {
            GameStats.IncrementStatistic(PlayerStatistic.ReincarnationCount, 1);
            ReincarnationCount++;
            GameStats.SetStatisticMax(PlayerStatistic.MaxHeroReincarnation, ReincarnationCount);
        }

        SetJob();
    }

    /// <summary>Breakthroughs open one place after the other.</summary>
    public bool IsOpen(EquipmentSlot slot) => ReincarnationCount >= ItemHelper.EQUIPMENT_SLOT_UNLOCK_REINCARNATIONS[slot];

    /// <summary>Puts the item on if the place is open. A weapon for both hands and anything in the left one take each other's place.</summary>
    public void Equip(EquipmentSlot slot, OwnedItem item)
    {
        if (!IsOpen(slot))
        {
            return;
        }

        EquippedItems[slot] = item;
        if (EquippedItems.TryGetValue(EquipmentSlot.RightHand, out var weapon) && ItemHelper.IsTwoHanded(weapon))
        {
            EquippedItems.Remove(slot == EquipmentSlot.LeftHand ? EquipmentSlot.RightHand : EquipmentSlot.LeftHand);
        }
    }

    /// <summary>Item boxes ask this for every hero while they scroll by, so it makes no garbage.</summary>
    public bool Wears(OwnedItem item)
    {
        for (var i = 0; i < EquippedItems.Count; i++)
        {
            if (EquippedItems.GetAt(i).Value.Id == item.Id)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Wears the owner's items with these ids.</summary>
    public void RebuildEquipment(Dictionary<EquipmentSlot, int>? equipment)
    {
        EquippedItems = [];
        foreach (var (slot, id) in equipment ?? [])
        {
            if (ItemManager.Instance.GetItem(id, PlayerId) is { } item)
            {
                EquippedItems.Add(slot, item);
            }
        }
    }

    /// <summary>Takes off what the active job cannot use.</summary>
    public void RemoveUnusableEquipment()
    {
        for (var i = EquippedItems.Count - 1; i >= 0; i--)
        {
            var (slot, item) = EquippedItems.GetAt(i);
            if (!CanWear(ActiveJob.Job, slot, item))
            {
                EquippedItems.RemoveAt(i);
            }
        }
    }

    /// <summary>What the hero would take off if it took up the job.</summary>
    public IEnumerable<OwnedItem> GetUnusableEquipment(JobViewModel job) => EquippedItems.Where(worn => !CanWear(job, worn.Key, worn.Value)).Select(worn => worn.Value);

    /// <summary>The hero as it is saved. The progress in its jobs is its own: whoever only tries something copies the record.</summary>
    public JobBasedHeroModel GetModel()
    {
        var equipment = new Dictionary<EquipmentSlot, int>();
        foreach (var (slot, item) in EquippedItems)
        {
            if (ItemManager.Instance.GetItem(item.Id, PlayerId) == null)
            {
                Log.Error($"Orphan equipped item {item.Id}");
            }
            else
            {
                equipment.Add(slot, item.Id);
            }
        }

        return new()
        {
            BodyParts = DeepCloneHelper.DeepClone(BodyParts),
            CharacterLevel = Level,
            Equipment = equipment,
            HeroBackground = HeroBackground,
            Id = Id,
            HideHelmet = HideHelmet,
            HideBack = HideBack,
            Name = Name,
            TalentLevel = TalentLevel,
            Jobs = [.. Jobs.Select(job => job.Stats)],
            Statistics = new(Statistics),
        };
    }

    private static bool CanWear(JobViewModel job, EquipmentSlot slot, OwnedItem item) => job.CanWear(ItemManager.Instance.ItemIndex.GetValueOrDefault(item.ItemId), slot);
}
