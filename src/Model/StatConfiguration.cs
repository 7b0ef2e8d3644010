namespace Vellumbra.Model;

/// <summary>
/// The game's balance, in one table. What it leaves out reads 0; <see cref="Problems"/> says what must not.
/// </summary>
public partial class StatConfiguration
{
    /// <summary>Where a hosted game server is found; the address of sign-in comes from the local settings.</summary>
    public string GameServerUrl { get; set; }

    /// <summary>The oldest version of the game that may play: whole numbers with dots between.</summary>
    public string RequiredBundleVersion { get; set; }

    // Battle

    /// <summary>Most enemies alive at a time.</summary>
    [Positive]
    public int MaxCreepsPerLevel { get; set; }

    [Positive]
    public int MaxBuffStackCount { get; set; }

    [Positive]
    public int MaxDotStackCount { get; set; }

    /// <summary>No bonus raises the chance to dodge above this.</summary>
    public double HardDodgeCap { get; set; }

    // Heroes

    [Positive]
    public double HeroHealthMultiplier { get; set; }

    [Positive]
    public double HeroDamageMultiplier { get; set; }

    public double HeroArmorMultiplier { get; set; }

    [Positive]
    public double HeroHealthBaseValue { get; set; }

    [Positive]
    public double HeroDamageBaseValue { get; set; }

    public double HeroArmorBaseValue { get; set; }

    /// <summary>Added to base health, damage and armour for each breakthrough, a fraction.</summary>
    public double HeroReincStatMultiplier { get; set; }

    /// <summary>The caps of a hero's rates, before bonuses that raise them.</summary>
    public double BaseDodgeCap { get; set; }

    public double BaseBlockCap { get; set; }
    public double BaseCritRateCap { get; set; }

    [Positive]
    public double BaseAttackSpeedCap { get; set; }

    // Creeps and bosses

    [Positive]
    public double CreepHealthMultiplier { get; set; }

    [Positive]
    public double CreepDamageMultiplier { get; set; }

    public double CreepArmorMultiplier { get; set; }

    [Positive]
    public double CreepHealthBaseValue { get; set; }

    [Positive]
    public double CreepDamageBaseValue { get; set; }

    public double CreepArmorBaseValue { get; set; }

    /// <summary>No creep has more armour.</summary>
    public double CreepArmorMaxValue { get; set; }

    public double BossArmorMultiplier { get; set; }

    /// <summary>For bosses above level 49.</summary>
    [Positive]
    public double BossHealthMultiplier { get; set; }

    [Positive]
    public double BossDamageMultiplier { get; set; }

    [Positive]
    public float CreepAdaptiveBaseLevelMultiplier { get; set; }

    /// <summary>The part of the player's power that adaptive enemies are given.</summary>
    [Positive]
    public double CreepAdaptivePowerMultiplier { get; set; }

    /// <summary>Each so many waves, bosses come.</summary>
    [Positive]
    public int SurvivalWavesPerBossWave { get; set; }

    public double SurvivalCreepLevelPower { get; set; }

    /// <summary>What a copied unit keeps of the original.</summary>
    public double CloneDamageMultiplier { get; set; }

    public double CloneArmorMultiplier { get; set; }

    [Positive]
    public double CloneHealthMultiplier { get; set; }

    public double CloneDodgeMultiplier { get; set; }

    /// <summary>How much each counts in a unit's power.</summary>
    [Positive]
    public double StrengthCalculationHealthMultiplier { get; set; }

    public double StrengthCalculationArmorMultiplier { get; set; }

    [Positive]
    public double StrengthCalculationDamageMultiplier { get; set; }

    /// <summary>For range above 3.</summary>
    public double StrengthCalculationRangeMultiplier { get; set; }

    public double StrengthCalculationBlockMultiplier { get; set; }
    public double StrengthCalculationDodgeMultiplier { get; set; }
    public double StrengthCalculationElementalResistMultiplier { get; set; }
    public double StrengthCalculationVampMultiplier { get; set; }

    [Positive]
    public double StrengthCreepFinalMultiplier { get; set; }

    // Progress of heroes

    [Positive]
    public int HeroMaxCharacterLevel { get; set; }

    /// <summary>Every 50 levels ask for a breakthrough.</summary>
    public int HeroMaxReincarantionCount => (HeroMaxCharacterLevel / 50) - 1;

    /// <summary>Gold for level L: this × L ^ level power × (L / 50 + 1) ^ breakthrough power.</summary>
    public double HeroCharUpgradeCostMultiplier { get; set; }

    public double HeroCharUpgradeCostLevelPower { get; set; }
    public double HeroCharUpgradeCostReinPower { get; set; }
    public double HeroCharReincCostPower { get; set; }
    public double HeroCharPromoteCostMultiplier { get; set; }

    [Positive]
    public double HeroMaxPromotionLevel { get; set; }

    /// <summary>Breakthroughs asked for by promotion L: this × L.</summary>
    public double HeroPromotionReinPerLevel { get; set; }

    public double HeroPromotionSkillPointsPerLevel { get; set; }
    public double HeroSkillUpgradeCostMultiplier { get; set; }
    public double HeroMasteryUpgradeCostMultiplier { get; set; }

    /// <summary>The part of what was spent that a reset gives back.</summary>
    public double HeroSkillResetRecoveryRate { get; set; }

    public double HeroMasteryResetRecoveryRate { get; set; }

    /// <summary>Talent items that raise a Talented hero.</summary>
    public double HeroGiftedEnlightenCost { get; set; }

    /// <summary>Talent items that raise a Gifted hero.</summary>
    public double HeroGeniusEnlightenCost { get; set; }

    /// <summary>The part of what was spent that a retired hero returns.</summary>
    public double HeroRetireScrollMultiplier { get; set; }

    public double HeroRetireCertMultiplier { get; set; }
    public double HeroRetireBookMultiplier { get; set; }

    // Recruits

    /// <summary>A recruit rolls from 1 to this.</summary>
    [Positive]
    public int HeroTalentRandomRange { get; set; }

    /// <summary>Thresholds in table order: the first one that the roll does not pass gives the talent.</summary>
    public OrderedDictionary<TalentLevel, int> HeroTalentPTable { get; set; }

    /// <summary>The same for recruits paid with gems, divided by the level of the seraph meter, which rises by one each so many points.</summary>
    [Positive]
    public int HeroTalentPremiumRandomRange { get; set; }

    public OrderedDictionary<TalentLevel, int> HeroTalentPremiumPTable { get; set; }

    // Rewards

    public double StageCompleteFiniteWinGoldRewardMultiplier { get; set; }

    /// <summary>A factor on the gold of the same battle, like the other experience factors.</summary>
    public double StageCompleteFiniteWinExpRewardMultiplier { get; set; }

    public double StageCompleteFiniteLoseGoldRewardMultiplier { get; set; }
    public double StageCompleteFiniteLoseExpRewardMultiplier { get; set; }

    /// <summary>For each wave.</summary>
    public double StageCompleteSurvivalGoldRewardMultiplier { get; set; }

    public double StageCompleteSurvivalExpRewardMultiplier { get; set; }
    public double StageCompletePvpWinGoldRewardMultiplier { get; set; }
    public double StageCompletePvpWinExpRewardMultiplier { get; set; }
    public double StageCompletePvpLoseGoldRewardMultiplier { get; set; }
    public double StageCompletePvpLoseExpRewardMultiplier { get; set; }

    /// <summary>Factors on the player's offline rates.</summary>
    public double StageCompleteDungeonWinGoldRewardMultiplier { get; set; }

    public double StageCompleteDungeonLoseGoldRewardMultiplier { get; set; }
    public double StageCompleteDungeonWinExpRewardMultiplier { get; set; }
    public double StageCompleteDungeonLoseExpRewardMultiplier { get; set; }
    public double StageCompleteDungeonWinGoldOfflineRateMultiplier { get; set; }
    public double StageCompleteDungeonLoseGoldOfflineRateMultiplier { get; set; }
    public double StageCompleteDungeonWinExpOfflineRateMultiplier { get; set; }
    public double StageCompleteDungeonLoseExpOfflineRateMultiplier { get; set; }
    public double FiniteWinItemPartsMultiplierNormal { get; set; }
    public double FiniteWinItemPartsMultiplierHorde { get; set; }
    public double FiniteWinArmorItemPartsMultiplierHorde { get; set; }
    public double FiniteWinWeaponPartsMultiplierEndurance { get; set; }
    public double FiniteWinItemPartsMultiplierEndurance { get; set; }
    public double FiniteWinFinalTileEpicLootBoxChance { get; set; }

    /// <summary>When the epic item was missed.</summary>
    public double FiniteWinFinalTileRareLootBoxChance { get; set; }

    /// <summary>For each row of the zone's map.</summary>
    public double FiniteWinFinalSkillBooksMultiplier { get; set; }

    public double FiniteWinSkillBooksMultiplier { get; set; }
    public double FiniteWinFinalTileOrbChance { get; set; }
    public double FiniteWinFinalTileMasteryCertChance { get; set; }
    public double FiniteWinFinalTileScrollsChance { get; set; }

    /// <summary>A factor on the offline gold rate, which counts as 50,000 at least.</summary>
    public double FiniteChestGoldMultiplier { get; set; }

    public double FiniteCreepKillGoldMultiplier { get; set; }

    /// <summary>Added for each level of the stage.</summary>
    public double FiniteGoldBonusTileMultiplier { get; set; }

    public double FiniteGemBonusTileMultiplier { get; set; }

    /// <summary>Item parts and skill books from battles.</summary>
    [Positive]
    public double LootMultiplier { get; set; }

    /// <summary>One for each so many waves.</summary>
    [Positive]
    public double SurvivalLootWavesPerScroll { get; set; }

    [Positive]
    public double SurvivalLootWavesPerCert { get; set; }

    public int SurvivalLootPartsPerWaveMin { get; set; }

    /// <summary>Never reached itself.</summary>
    public int SurvivalLootPartsPerWaveMax { get; set; }

    [Positive]
    public int SurvivalLootWavesPerBlueprintFrag { get; set; }

    public double PvpWinItemPartsPower { get; set; }
    public double PvpWinItemPartsMultiplier { get; set; }

    /// <summary>Entries in the day's rewards of an adaptive zone: chance and amount.</summary>
    public float AdaptiveZoneCertChance { get; set; }

    public float AdaptiveZoneCertStackCount { get; set; }
    public float AdaptiveZoneSkillChance { get; set; }
    public float AdaptiveZoneSkillStackCount { get; set; }
    public float AdaptiveZoneScrollChance { get; set; }
    public float AdaptiveZoneScrollStackCount { get; set; }
    public float AdaptiveZoneLegendaryChance { get; set; }

    /// <summary>That a crystal chest becomes the offer of an ad.</summary>
    public double AdChestChance { get; set; }

    public int AdChestGemMin { get; set; }
    public int AdChestGemMax { get; set; }

    /// <summary>Each so many levels, the offer may come again.</summary>
    [Positive]
    public int SurvivalAdChestLevelsPerReset { get; set; }

    // Currencies

    /// <summary>Tickets held at most, and added by each booster of the maximum.</summary>
    [Positive]
    public int MaxPvpTicketsStep { get; set; }

    [Positive]
    public int PvpTicketRestoreTimeMins { get; set; }

    public int PvpTicketRestoreGemCost { get; set; }

    [Positive]
    public double GemCostConversionCap { get; set; }

    public double ConversionGemAmount { get; set; }

    [Positive]
    public double ConversionGemToGoldBaseCost { get; set; }

    /// <summary>Added to the price after each exchange.</summary>
    public double ConversionGoldToGemStepSize { get; set; }

    public double ConversionGemToGoldStepSize { get; set; }

    // Workshop

    /// <summary>Price of workshop N: this × N ^ power.</summary>
    public double NewWorkshopCostMultiplier { get; set; }

    public double NewWorkshopCostPower { get; set; }

    /// <summary>Gems for each hour left.</summary>
    public double WorkshopCompleteNowCostMultiplier { get; set; }

    [Positive]
    public int MaxWorkshopCount { get; set; }

    /// <summary>Made items have the base level, the heroes' average level, and this part of it on top.</summary>
    public double BlueprintExtraLevelsModifier { get; set; }

    public int BlueprintBaseLevel { get; set; }
    public int BlueprintShopRareFragmentCost { get; set; }
    public int BlueprintShopEpicFragmentCost { get; set; }
    public int BlueprintShopLegendaryFragmentCost { get; set; }

    // Shop and items

    public int TimeLimitedPurchaseExpiryMinutes { get; set; }

    /// <summary>One of the wanted rarity is drawn.</summary>
    public List<int> ItemIdsInMiscChests { get; set; }

    public int MaxReferralItems { get; set; }

    // Battles between players

    /// <summary>Opponents are sought by power, this far from the player's own; each pass widens the range.</summary>
    public double PvpMatchmakingToughMin { get; set; }

    public double PvpMatchmakingToughMax { get; set; }
    public double PvpMatchmakingEqualMin { get; set; }
    public double PvpMatchmakingEqualMax { get; set; }
    public double PvpMatchmakingWeakMin { get; set; }
    public double PvpMatchmakingWeakMax { get; set; }
    public int PvpMatchmakingSearchIterations { get; set; }

    /// <summary>Enough candidates to stop at.</summary>
    public int PvpMatchmakingSearchMinVolume { get; set; }

    /// <summary>Ranked wins of a day that pay from the league's table.</summary>
    public int PvPCoinRewardsPerDay { get; set; }

    /// <summary>Rating to items and amounts; a win pays the highest entry below the rating.</summary>
    public OrderedDictionary<int, Dictionary<int, double>> LootTable5v5 { get; set; }

    public OrderedDictionary<int, Dictionary<int, double>> LootTable9v9 { get; set; }

    // Chat

    public bool ChatIsEnabled { get; set; }

    /// <summary>Seconds, like the intervals below.</summary>
    public int ChatSendInterval { get; set; }

    [Positive]
    public int ChatCountPollingInterval { get; set; }

    [Positive]
    public int ChatActivePollingInterval { get; set; }

    // The game's pages on the web. One without an address has no button.

    public string? FacebookPage { get; set; }
    public string? DiscordPage { get; set; }
    public string? TwitterPage { get; set; }

    /// <summary>Where players rate the game.</summary>
    public string? StorePage { get; set; }

    public string? TermsOfServicePage { get; set; }
    public string? PrivacyPage { get; set; }

    // VIP levels

    public double VipAdViewMultiplier { get; set; }
    public double VipDaysPlayedMultiplier { get; set; }
    public double VipPremiumPurchaseMultiplier { get; set; }

    /// <summary>Levels 1, 2, 3 and on without a gap.</summary>
    public Dictionary<int, Dictionary<VipPerk, double>> VipPerksPerLevel { get; set; }

    // Worlds

    /// <summary>Heroes who must have reached the level below before the world opens.</summary>
    public Dictionary<int, int> HeroCountRequirementByWorldId { get; set; }

    public Dictionary<int, int> HeroLevelRequirementByWorldId { get; set; }

    // Carried for other versions; no rule reads these.

    public double CreepBaseLevelWorldMultiplier { get; set; }
    public double CreepBaseLevelZoneMultiplier { get; set; }
    public double CreepBaseLevelZoneModeMultiplier { get; set; }
    public double StrengthCalculationCritMultiplier { get; set; }
    public double HeroRecruitRefreshTimeHours { get; set; }
    public double StageCompleteOfflineGoldRewardBaseValue { get; set; }
    public double StageCompleteOfflineExpRewardBaseValue { get; set; }
    public double PvpTouramentPointsPower { get; set; }
    public double PvpTouramentPointsMultiplier { get; set; }
    public float AdaptiveZoneExtraEpicChance { get; set; }
    public int MaxEnergyStep { get; set; }
    public int EnergyRestoreTimeMins { get; set; }
    public int EnergyRestoreGemCost { get; set; }
    public double GoldCostConversionCap { get; set; }
    public double ConversionGoldAmount { get; set; }
    public double ConversionGoldToGemBaseCost { get; set; }
    public double ConversionGoldToGemPower { get; set; }
    public double BlueprintUnusedHeroModifier { get; set; }
    public int ShopPremiumDailyTotalGemValue { get; set; }
}
