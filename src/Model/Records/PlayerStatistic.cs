namespace ZorvaneServer.Model.Model.PlayerInfo;

/// <summary>What the game counts for a player: ever, today and this week.</summary>
public enum PlayerStatistic
{
    TilesCompleted,
    ZonesCompleted,
    CreepsKilled,
    HeroesKilled,
    LootChestsCollected,
    ItemsCrafted,
    ItemLevelsUpgraded,
    ItemsCombined,
    TotalGoldEarned,
    TotalGemsEarned,
    PvpGamesWon,
    PvpGamesPlayed,
    TournamentsWon,
    TournamentsPlayed,
    TotalCharacterLevels,
    MaxEverCharacterLevel,
    TotalJobLevels,
    MaxHeroReincarnation,
    ReincarnationCount,
    TotalHeroCount,
    ItemsExchanged,
    AdsViewed,
    ItemsPurchased,
    FiveVFiveGamesWon,
    FiveVFiveGamesPlayed,
    SurvivalGamesPlayed,
    DailyZonesCompleted,
    DungeonsCompleted,
    NineVNineGamesWon,
    NineVNineGamesPlayed,
}

/// <summary>The slots of the player's formations, grouped by the battles they are for.</summary>
public enum FormationKey
{
    PVE_1,
    PVE_2,
    PVE_3,
    PVE_4,
    PVE_5,
    CLASSIC_PVP_1,
    CLASSIC_PVP_2,
    CLASSIC_PVP_3,
    CLASSIC_PVP_4,
    CLASSIC_PVP_DEFENCE,
    ELO_5V5_PVP_1,
    ELO_5V5_PVP_2,
    ELO_5V5_PVP_3,
    ELO_5V5_PVP_4,
    ELO_5V5_PVP_DEFENCE,
}
