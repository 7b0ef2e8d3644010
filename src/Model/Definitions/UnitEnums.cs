namespace ZorvaneGameServer.Model;

/// <summary>The element of a skill, a weapon or a resistance.</summary>
public enum ElementType
{
    Neutral,
    Fire,
    Ice,
    Arcane,
    Chaos,
    Light,
}

public enum StatType
{
    Health,
    Damage,
    Armor,
    AttackSpeed,
    CritRate,
    CritDamage,
    BlockRate,
    DodgeRate,
    Vampirism,

    /// <summary>Lowers the chance of being hit critically.</summary>
    Toughness,

    /// <summary>Lowers the target's chance to dodge.</summary>
    Accuracy,

    StunResist,
}

/// <summary>A hero's origin, with bonuses of its own.</summary>
public enum HeroBackground
{
    Merchant,
    Chemist,
    Farmer,
    Brawler,
    Clerk,
    Blacksmith,
    Vampire,
    Nurse,
    Beggar,
    Noble,
}

public enum TalentLevel
{
    Poor,
    Mediocre,
    Talented,
    Gifted,
    Genius,
}

/// <summary>What a temporary bonus raises.</summary>
public enum BonusType
{
    Health,
    Damage,
    Armor,
    CritRate,
    CritDamage,
    BlockRate,
    DodgeRate,
    GameSpeed,
    GoldDropRate,
}

public enum UnitStrengthModifier
{
    Weak,
    Average,
    Strong,
    Uber,
}

/// <summary>The set an equipment item belongs to; several worn together give the set's bonuses.</summary>
public enum EquipmentCategory
{
    Basic,
    Armored,
    Tank,
    Nuker,
    Trickster,
    Assasinator,
    Mystic,
    Comfort,
    MeatSack,
    RelentlessNightmares,
    RagingCrux,
    ForestKeeper,
    Challenger,
    ScarletKnight,
    GlacialMight,
    BattleScarredVeteran,
}

public enum PassiveEffectType
{
    DamageBoost,
    ArmorBoost,
    SpeedBoost,
    HealthBoost,
    QuestGoldBoost,
    HealthRegeneration,
}

public enum AuraType
{
    DamageBoost,
    ArmorBoost,
    SpeedBoost,
    HealthBoost,
    SlowEnemies,
    DealDamage,
    HealthRegeneration,
}
