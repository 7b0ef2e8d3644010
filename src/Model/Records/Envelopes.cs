/*
 * Wraps state records, player lists and job definitions in bodies that hold data and no logic.
 * Requests derive from response types, so a request has the answer's member beside its own. The
 * wrapped records are nullable and ModelJson leaves out a null one, so readers must expect null.
 * Through the inheritance ModelJson also treats the response types as polymorphic: a request
 * serialized as its response type carries "$type".
 */
namespace ZorvaneGameServer.Model;

// Wrapped request and response bodies of the shared protocol. The game's calls carry the bare records.

public class GetAchievementDataResponse35 { public StateAchievementData? Result { get; set; } }
public class GetCurrencyDataResponse35 { public StateCurrencyData? Result { get; set; } }
public class GetGlobalUpgradesDataResponse35 { public StateGlobalUpgradesData? Result { get; set; } }
public class GetHeroDataResponse35 { public StateHeroData? Result { get; set; } }
public class GetLevelDataResponse35 { public StateLevelData? Result { get; set; } }
public class GetLootDataResponse35 { public StateLootData? Result { get; set; } }

/// <summary>
/// Result is inherited and stays null unless it is set; PlayerId is what the request itself adds.
/// </summary>
public class GetAchievementDataRequest35 : GetAchievementDataResponse35 { public string? PlayerId { get; set; } }
public class GetCurrencyDataRequest35 : GetCurrencyDataResponse35 { public string? PlayerId { get; set; } }
public class GetGlobalUpgradesDataRequest35 : GetGlobalUpgradesDataResponse35 { public string? PlayerId { get; set; } }
public class GetHeroDataRequest35 : GetHeroDataResponse35 { public string? PlayerId { get; set; } }
public class GetLevelDataRequest35 : GetLevelDataResponse35 { public string? PlayerId { get; set; } }
public class GetLootDataRequest35 : GetLootDataResponse35 { public string? PlayerId { get; set; } }

/// <summary>
/// Without members of its own it is written as {}. As the common base it has the save requests told
/// apart by "$type", which holds their class names, so renaming one changes the JSON.
/// </summary>
public class SaveDataResponse35;

public class SaveAchievementDataRequest35 : SaveDataResponse35 { public StateAchievementData? SaveState { get; set; } }
public class SaveCurrencyDataRequest35 : SaveDataResponse35 { public StateCurrencyData? SaveState { get; set; } }
public class SaveGlobalUpgradesDataRequest35 : SaveDataResponse35 { public StateGlobalUpgradesData? SaveState { get; set; } }
public class SaveHeroDataRequest35 : SaveDataResponse35 { public StateHeroData? SaveState { get; set; } }
public class SaveLevelDataRequest35 : SaveDataResponse35 { public StateLevelData? SaveState { get; set; } }
public class SaveLootDataRequest35 : SaveDataResponse35 { public StateLootData? SaveState { get; set; } }
public class SavePlayerInfoRequest35 : SaveDataResponse35 { public PlayerInfo? PlayerInfo { get; set; } }

/// <summary>
/// A rating of 0 is left out when written, so a reader cannot tell it from one that was not sent.
/// </summary>
public class UpdateRatingsRequest35 : SaveDataResponse35
{
    public string? PlayerId1 { get; set; }
    public int PlayerElo1 { get; set; }
    public string? PlayerId2 { get; set; }
    public int PlayerElo2 { get; set; }
}

public class PlayerInfoResponse35 { public List<PlayerInfo>? Results { get; set; } }
public class PlayerInfoRequest35 : PlayerInfoResponse35 { public string? PlayerId { get; set; } }
public class GetOpponentsRequest35 : PlayerInfoResponse35 { public string? PlayerId { get; set; } }
public class JobDefinitionResponse35 { public List<JobTypeDefinition>? Result { get; set; } }
public class JobDefinitionRequest35 : JobDefinitionResponse35 { public string? Name { get; set; } }
