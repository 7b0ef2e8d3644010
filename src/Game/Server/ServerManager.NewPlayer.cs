using System.Text.Json;
using System.Text.Json.Nodes;
using Vellumbra.Text;

namespace Vellumbra.Server;

/// <summary>New players, what they begin with, repairs, and the name they choose.</summary>
public partial class ServerManager
{
    /// <summary>Guests have names that begin so until they choose one.</summary>
    private const string GuestMark = "*";

    /// <summary>The player has not chosen a name yet.</summary>
    public bool IsGuest => PlayerInfo.Name.StartsWith(GuestMark, StringComparison.Ordinal);

    private PlayerInfo? Referrer => Engine.One<SocialManager>()?.ReferrerInfo;

    /// <summary>Makes the records of a new player and sends them to the server.</summary>
    public void CreateNewPlayer()
    {
        SetPlayerInfo(new PlayerInfo
        {
            PlayerId = LoginId,
            Name = $"{GuestMark}GUEST{(int)Random.Shared.NextInt64(int.MinValue, int.MaxValue + 1L)}",
            CaptainLevel = 1,
            IsHuman = true,
            CreationTime = GetServerNow(),
            ReferrerPlayerId = Referrer?.PlayerId,
            ClientVersion = AppVersion,
        });
        SavePlayerInfo(PlayerInfo, localOnly: true, forceSyncFromServer: false);
        CompleteLocalRecords();
        SendLogLine("NewPlayer", LoginId, null, null);
        SyncStateToServerInternal(forceSyncFromServer: false);
        AnalyticsEvents.CustomEvent("NewPlayer", appendKeyMetrics: false);
    }

    /// <summary>Takes all records from the server. The local ones are set aside; what the server lacks begins anew.</summary>
    public void RestoreFromServer()
    {
        var player = GetPlayerInfo(localOnly: false);
        var states = RecordKind.All
            .Select(kind => (StateBase?)ExecuteRequest<JsonObject>(HttpMethod.Get, $"{kind.Path}/{LoginId}")?.Deserialize(kind.Type, ModelJson.Options)).ToList();
        JsonFileStore.SetAside(LoginId, RecordTypes);
        SavePlayerInfo(string.IsNullOrWhiteSpace(player?.PlayerId) ? PlayerInfo : player, localOnly: true, forceSyncFromServer: false);
        foreach (var state in states)
        {
            if (!string.IsNullOrWhiteSpace(state?.PlayerId))
            {
                Save(state, localOnly: true);
            }
        }

        CompleteLocalRecords();
        SyncStateToServerInternal(forceSyncFromServer: false);
    }

    /// <summary>Asks a player who has no name yet for one. Who has one may be following an invitation.</summary>
    public void WelcomeGuest()
    {
        if (IsGuest)
        {
            TutorialDialogScript.Instance.ShowHappy(
                Referrer == null
                    ? "Mic check, testing testing 1...2...3.\n\nOh hi! You must be the new commander!\n\nFirst things first - what shall we call you?"
                    : $"Hi! It's me, {Markup.Literal(Referrer.Name)}! I'm so excited you accepted my invitation! I've come to help you get started and teach you the ropes!\n\nFirst things first - what should the world know you as?",
                ShowNameDialog).HideSkipButton();
        }
        else
        {
            Engine.One<SocialManager>()?.AnswerInvitation();
        }
    }

    public void ShowNameDialog()
    {
        var dialog = InputDialogScript.Instance.Show(PlayerInfo.Name, AcceptPlayerName).SetTitle("Enter Player Name").SetValidator(ValidatePlayerName, asksServer: true);
        if (IsGuest)
        {
            dialog.WithoutCloseButton();
        }
    }

    /// <summary>Others see the name that the server has: where somebody else has the player's already, he needs another.</summary>
    /// <param name="sent">What the player was called in the record that the server has just stored.</param>
    public void TakeServersName(string sent) => StartRoutine(nameof(TakeServersName), CompareNames(sent));

    /// <summary>What is wrong with the name, or null. Asks the server whether it is taken.</summary>
    public string? ValidatePlayerName(string name)
    {
        var upper = name.ToUpperInvariant();
        return upper.StartsWith("GUEST", StringComparison.Ordinal) ? "Please enter your name before continuing."
            : name.Length > Names.Longest ? $"Must be at most {Names.Longest} characters."
            : GameExtensions.IsBadWord(name) ? "Invalid name."
            : !string.IsNullOrWhiteSpace(GetPlayerIdFromName(upper)) ? "Name already in use."
            : null;
    }

    public void AcceptPlayerName(string name)
    {
        RenamePlayer(name);
        Engine.One<SocialManager>()?.AnswerInvitation();
    }

    /// <summary>Gives the player another name, here and on the server.</summary>
    public void RenamePlayer(string name)
    {
        (PlayerInfo.PreviousNames ??= []).Add(PlayerInfo.Name);
        PlayerInfo.Name = name.ToUpperInvariant();
        SavePlayerInfo(localOnly: true);
        SavePlayerInfo(PlayerInfo, localOnly: false, forceSyncFromServer: false);
        SaveTimer.AskNow();
    }

    private IEnumerator<Wait> CompareNames(string sent)
    {
        var asking = Task.Run(() => GetPlayerInfo(localOnly: false)?.Name);
        yield return Wait.For(asking);
        if (asking is not { IsCompletedSuccessfully: true, Result: { Length: > 0 } seen } || seen == sent || PlayerInfo.Name != sent)
        {
            yield break;
        }

        var wasGuest = IsGuest;
        PlayerInfo.Name = seen;
        SavePlayerInfo(localOnly: true);
        if (IsGuest && !wasGuest)
        {
            OkayDialog.Instance.Show($"Somebody else on this server is called {Markup.Literal(sent)}. What shall the others call you?", ShowNameDialog);
        }
    }

    /// <summary>Gives the player what a new one begins with wherever the local records hold nothing, and writes them all.</summary>
    private void CompleteLocalRecords()
    {
        var now = GetServerNow();
        if (GetCurrencyData(localOnly: true) == null)
        {
            SaveCurrencyData(0, 10, 1, 1, now.Date, 5, now, 5, localOnly: true);
        }

        if (GetHeroData(localOnly: true) == null)
        {
            SaveHeroData(RandomGenerator.CreateDefaultHeroes(Referrer), [0], localOnly: true);
        }

        Complete(() => new StateWorkshopData { BlueprintStacks = [], Workshops = [] });

        // No StackableItems: that is how the loot manager knows a new player.
        Complete(() => new StateLootData { EquippedRunes = [], Items = [], OfflineLootPerMinute = [] });
        Complete(() => new StateLevelData
        {
            CurrentWorldDefinitionId = 0,
            WorldProgress = new() { [0] = new WorldProgressionData { CompletedZonesById = [], CollectedRewardStars = [], DailyZoneCollectedRewards = [] } },
        });
        Complete(() => new StateAchievementData());
        Complete(() => new StateResearchData { ResearchItems = [] });
        Complete(() => new StateSocialData { FriendIds = Referrer == null ? [] : [Referrer.PlayerId], PendingFriendIds = [], RequestedFriendIds = [], ReferredPlayerIds = [] });
        JsonFileStore.WriteKept().Wait();

        void Complete<T>(Func<T> make) where T : StateBase
        {
            if (JsonFileStore.Load<T>(LoginId, decipher: true) == null)
            {
                Save(make(), localOnly: true);
            }
        }
    }
}
