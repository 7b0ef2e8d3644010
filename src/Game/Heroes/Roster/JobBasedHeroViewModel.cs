namespace Vellumbra.Heroes.Roster;

/// <summary>
/// A hero in play: on the roster, in a formation, on offer, or fighting. Whoever changes a level, job, item, orb or node
/// calls <see cref="Refresh"/> when current skills and numbers are wanted.
/// </summary>
public sealed partial class JobBasedHeroViewModel : ICombatant
{
    public JobBasedHeroViewModel(
        JobBasedHeroModel model, List<HeroJobViewModel> jobs, HeroFactory factory, string playerId, bool includeZoneBonuses, bool deferStatCalc) =>
        throw new NotImplementedException();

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

    /// <summary>The items worn, by slot.</summary>
    public OrderedDictionary<EquipmentSlot, OwnedItem> EquippedItems { get; set; } = [];

    /// <summary>The base values of the last calculation, before relative bonuses; <see cref="StatType.AttackSpeed"/> in seconds.</summary>
    public Dictionary<StatType, double> Stats { get; set; } = [];

    /// <summary>The relative bonuses of the last calculation.</summary>
    public Dictionary<StatType, double> StatBonuses { get; set; } = [];

    public bool HideHelmet { get; set; }

    public bool HideBack { get; set; }

    public int ReincarnationCount { get; set; }

    public HeroBackground HeroBackground { get; set; }

    public TalentLevel TalentLevel { get; set; }

    /// <summary>The hero's own counters; "ReincarnationCount" is always there.</summary>
    public Dictionary<string, int> Statistics { get; set; }

    /// <summary>The bonuses of the zone that the player is in count as well.</summary>
    public bool IncludeZoneBonuses { get; set; }

    public int MaxLevel => throw new NotImplementedException();

    /// <summary>Seconds between two basic attacks.</summary>
    public double BaseAttackCooldown { get; set; }

    public double DamagePerSecond => throw new NotImplementedException();

    /// <summary>How strong the hero is, in one number.</summary>
    public double PowerRating => throw new NotImplementedException();

    /// <summary>Takes up the active job again and builds the skills; the numbers stay.</summary>
    public void SetJob() => throw new NotImplementedException();

    /// <summary>Builds skills and numbers anew.</summary>
    public void Refresh() => throw new NotImplementedException();

    /// <summary>The hero follows another job, with what it had reached there.</summary>
    public void ChangeJob(JobViewModel job) => throw new NotImplementedException();

    /// <summary>One level more in the active job, up to 10.</summary>
    public void LevelUpJob() => throw new NotImplementedException();

    /// <summary>Nothing happens when the levels do not all fit below <see cref="MaxLevel"/>.</summary>
    public void AddLevels(int levels) => LevelChanged?.Invoke();

    /// <summary>A breakthrough: the highest level rises by 50, the level stays.</summary>
    public void Reincarnate() => throw new NotImplementedException();

    /// <summary>Wears the owner's items with these ids.</summary>
    public void RebuildEquipment(Dictionary<EquipmentSlot, int>? equipment) => throw new NotImplementedException();

    /// <summary>Takes off what the active job cannot use.</summary>
    public void RemoveUnusableEquipment() => throw new NotImplementedException();

    /// <summary>The hero as it is saved. Its jobs are the hero's own records.</summary>
    public JobBasedHeroModel GetModel() => throw new NotImplementedException();
}
