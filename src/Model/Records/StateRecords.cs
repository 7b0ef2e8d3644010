namespace ZorvaneGameServer.Model;

/// <summary>
/// The player's progress in one area of the game. Only a valid record is saved; what <see cref="IsValid"/> asks for
/// is therefore never missing in a stored one.
/// </summary>
public class StateBase : DbEntry
{
    public string PlayerId { get; set; }
    public DateTime LastUpdated { get; set; }

    public virtual bool IsValid() => !string.IsNullOrEmpty(PlayerId);
}

public class StateAchievementData : StateBase
{
    public List<int> CollectedAchievementIds { get; set; } = [];
    public List<int> DailyAchievementIds { get; set; } = [];
    public List<int> DailyCollectedAchievementIds { get; set; } = [];

    /// <summary>When the day's achievements were drawn.</summary>
    public DateTime DailyCalculatedDate { get; set; }

    public List<int> WeeklyAchievementIds { get; set; } = [];
    public List<int> WeeklyCollectedAchievementIds { get; set; } = [];
    public DateTime WeeklyCalculatedDate { get; set; }

    public override bool IsValid() =>
        CollectedAchievementIds is not null && DailyAchievementIds is not null && DailyCollectedAchievementIds is not null
        && WeeklyAchievementIds is not null && WeeklyCollectedAchievementIds is not null && base.IsValid();
}

public class StateCurrencyData : StateBase
{
    public double Gold { get; set; }
    public double Gems { get; set; }
    public DateTime LastCurrencyConversionReset { get; set; }
    public double GoldConversionMultiplier { get; set; }
    public double GemConversionMultiplier { get; set; }
    public int MaxEnergy { get; set; }
    public int Energy { get; set; }
    public DateTime LastEnergyIncrement { get; set; }
    public int MaxPvpTickets { get; set; }
    public int PvpTickets { get; set; }
    public DateTime LastPvpTicketIncrement { get; set; }

    public override bool IsValid() => MaxEnergy >= 1 && MaxPvpTickets >= 1 && base.IsValid();
}

public class StateGlobalUpgradesData : StateBase
{
    public List<GlobalUpgradeModelBase>? GlobalUpgradesOwned { get; set; }
    public List<GlobalUpgradePurchaseModel>? GlobalUpgradesForSale { get; set; }
}

public class StateHeroData : StateBase
{
    /// <summary>The heroes on offer.</summary>
    public List<JobBasedHeroModel>? RecruitableHeroes { get; set; }

    /// <summary>Fills with each premium recruitment and raises the chance of a rare talent.</summary>
    public long SeraphMeterExperience { get; set; }

    /// <summary>When the heroes on offer were drawn.</summary>
    public DateTime LastRefresh { get; set; }

    public List<JobBasedHeroModel> PlayerHeroes { get; set; }
    public List<int> HeroIdsOfActiveSpells { get; set; }
    public int? AvatarHeroId { get; set; }

    public override bool IsValid() => PlayerHeroes is { Count: > 0 } && HeroIdsOfActiveSpells is not null && base.IsValid();
}

public class StateLevelData : StateBase
{
    public int? CurrentWorldDefinitionId { get; set; }

    public ZoneProgressionData? CurrentZoneProgress { get; set; }

    /// <summary>The number of the server where that is; 0 at home, none where an earlier version has not said so.</summary>
    public int? CurrentServer { get; set; }

    /// <summary>Where the player was last on other servers.</summary>
    public Dictionary<int, PlaceElsewhere>? PlacesByServer { get; set; }

    /// <summary>The fight that the player is in, if he has paid for it.</summary>
    public PaidFight? PaidFight { get; set; }

    public List<DungeonProgressData>? DungeonProgress { get; set; }
    public Dictionary<int, WorldProgressionData> WorldProgress { get; set; }
    public int RemainingFreeDungeonsToday { get; set; }
    public DateTime? LastDailyReset { get; set; }

    /// <summary>
    /// Each server has its own zones and survival runs: those begun elsewhere wait there. Older games don't say where theirs was begun:
    /// it goes on here, and waits at home as well.
    /// </summary>
    public void MoveTo(int server)
    {
        var last = CurrentServer ?? 0;
        if (last != server)
        {
            PlacesByServer ??= [];
            PlacesByServer[last] = new() { WorldDefinitionId = CurrentWorldDefinitionId, ZoneProgress = CurrentZoneProgress };
            if (PlacesByServer.Remove(server, out var place) || CurrentServer != null)
            {
                (CurrentWorldDefinitionId, CurrentZoneProgress) = (place?.WorldDefinitionId ?? CurrentWorldDefinitionId, place?.ZoneProgress);
            }
        }

        CurrentServer = server;
    }

    public override bool IsValid() =>
        WorldProgress is not null && WorldProgress.Values.All(world => world is not null && world.IsValid())
        && CurrentZoneProgress?.IsValid() != false && base.IsValid();
}

public class PlaceElsewhere
{
    public int? WorldDefinitionId { get; set; }
    public ZoneProgressionData? ZoneProgress { get; set; }
}

public class StateLootData : StateBase
{
    public List<UpgradableItem> Items { get; set; }
    public List<ItemStack>? StackableItems { get; set; }

    /// <summary>Slot to the id of the owned rune.</summary>
    public Dictionary<int, int> EquippedRunes { get; set; }

    /// <summary>What an hour away from the game earns, whatever the name says.</summary>
    public List<ItemStack> OfflineLootPerMinute { get; set; }

    public DateTime LastOfflineLootCollect { get; set; }
    public int LootVaultLevel { get; set; }

    /// <summary>The part of a gem that stayed in the vault when it was last emptied.</summary>
    public double PartOfGemInVault { get; set; }

    /// <summary>Play time still needed for <see cref="LoggedInRewardItemStack"/>.</summary>
    public TimeSpan? LoggedInRewardCountdown { get; set; }

    public ItemStack? LoggedInRewardItemStack { get; set; }
    public Dictionary<int, ItemStack>? LoginBonusRewardByDay { get; set; }
    public int LoginBonusDaysCollected { get; set; }
    public DateTime LastLoginBonusCollect { get; set; }

    /// <summary>Offer id to the number bought.</summary>
    public Dictionary<int, int>? ShopItemsPurchasedToday { get; set; }

    /// <summary>Offer to the moment it ends.</summary>
    public Dictionary<int, DateTime>? ActiveLimitedTimePurchasesByKey { get; set; }

    public override bool IsValid() =>
        Items is not null && EquippedRunes is not null && OfflineLootPerMinute is not null && base.IsValid();
}

public class StateResearchData : StateBase
{
    public List<ResearchModelBase> ResearchItems { get; set; }

    public override bool IsValid() => ResearchItems is not null && base.IsValid();
}

public class StateSocialData : StateBase
{
    public HashSet<string>? FriendIds { get; set; }
    public HashSet<string>? PendingFriendIds { get; set; }
    public HashSet<string>? RequestedFriendIds { get; set; }
    public HashSet<string>? ReferredPlayerIds { get; set; }

    /// <summary>Letters whose gifts the server was asked for, and that it has not answered yet.</summary>
    public List<MailboxItem>? LettersAskedFor { get; set; }

    /// <summary>Where the player's own referral stands.</summary>
    public ReferralState ReferralState { get; set; }
}

public enum ReferralState
{
    NotSet,
    Started,
    Activated,
}

public class StateTowerData : StateBase
{
    public List<TowerModelBase>? PlayerTowers { get; set; }
}

public class StateWorkshopData : StateBase
{
    public List<BlueprintStack> BlueprintStacks { get; set; }
    public List<Workshop> Workshops { get; set; }

    public override bool IsValid() => BlueprintStacks is not null && Workshops is not null && base.IsValid();
}

/// <summary>The whole state that a sync carries.</summary>
public class AggregateStateData
{
    public PlayerInfo PlayerInfo { get; set; }
    public StateAchievementData StateAchievementData { get; set; }
    public StateCurrencyData StateCurrencyData { get; set; }
    public StateHeroData StateHeroData { get; set; }
    public StateLevelData StateLevelData { get; set; }
    public StateLootData StateLootData { get; set; }
    public StateResearchData StateResearchData { get; set; }
    public StateSocialData StateSocialData { get; set; }
    public StateWorkshopData StateWorkshopData { get; set; }

    public StateBase? Get(RecordKind kind) => (StateBase?)kind.Member.GetValue(this);

    public void Set(RecordKind kind, StateBase? record) => kind.Member.SetValue(this, record);

    /// <summary>Whether all parts are there; each part's own rule is its saver's concern.</summary>
    public bool IsValid() => PlayerInfo is not null && RecordKind.All.All(kind => Get(kind) is not null);
}
