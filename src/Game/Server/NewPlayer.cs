/*
 * Makes the starting record for one kind of player state. Login.CompleteLocalRecords calls it for
 * each kind without a local record, so a returning player who lacks one gets it from here too. The
 * result carries no owner or time of writing: PlayerRecords.Save adds them, and writes nothing if
 * the record is not valid. PlayerInfo is not among the kinds; Login.CreateNewPlayer makes that.
 */
namespace Vellumbra.Server;

/// <summary>What a new player begins with.</summary>
public static class NewPlayer
{
    /// <summary>Makes one of his records. Each kind has a line here.</summary>
    public static StateBase Make(RecordKind kind)
    {
        // The host is null for a player nobody referred; otherwise he is the first friend and is
        // passed on to the making of the heroes. Server time sets the currency reset, cut to
        // midnight, and the ticket time: 14:30 gives 00:00 and 14:30. Energy takes its time from
        // the engine's wall clock instead.
        var (host, now) = (ServerManager.Instance.Referrer, ServerManager.Instance.GetServerNow());
        // A kind added to RecordKind.All needs a case here, or the exception at the end stops the
        // login of whoever has no such record yet. The level record's current world and its only
        // progress entry both use id 0, so they must change together.
        return kind.Type.Name switch
        {
            nameof(StateHeroData) => new StateHeroData { PlayerHeroes = RandomGenerator.CreateDefaultHeroes(host), HeroIdsOfActiveSpells = [0] },

            // No StackableItems: that is how the loot manager knows a new player.
            nameof(StateLootData) => new StateLootData { EquippedRunes = [], Items = [], OfflineLootPerMinute = [] },
            nameof(StateCurrencyData) => new StateCurrencyData
            {
                Gems = 10,
                GoldConversionMultiplier = 1,
                GemConversionMultiplier = 1,
                LastCurrencyConversionReset = now.Date,
                PvpTickets = 5,
                MaxPvpTickets = 5,
                LastPvpTicketIncrement = now,
                MaxEnergy = 1,
                LastEnergyIncrement = Engine.Current.Wall.GetUtcNow().UtcDateTime,
            },
            nameof(StateWorkshopData) => new StateWorkshopData { BlueprintStacks = [], Workshops = [] },
            nameof(StateAchievementData) => new StateAchievementData(),
            nameof(StateLevelData) => new StateLevelData
            {
                CurrentWorldDefinitionId = 0,
                WorldProgress = new() { [0] = new WorldProgressionData { CompletedZonesById = [], CollectedRewardStars = [], DailyZoneCollectedRewards = [] } },
            },
            nameof(StateSocialData) => new StateSocialData
            {
                FriendIds = host == null ? [] : [host.PlayerId],
                PendingFriendIds = [],
                RequestedFriendIds = [],
                ReferredPlayerIds = [],
            },
            nameof(StateResearchData) => new StateResearchData { ResearchItems = [] },
            _ => throw new NotSupportedException($"{nameof(NewPlayer)} does not say what a new player has in his {kind.Type.Name}."),
        };
    }
}
