namespace Vellumbra.Social;

/// <summary>The player among others: his friends, and who brought whom to the game.</summary>
public sealed partial class SocialManager : Single<SocialManager>, IKeepsRecords
{
    private StateSocialData record = new();

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Social;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.SocialData);

    void IKeepsRecords.SaveState() => ServerManager.Instance.SaveSocialData(record, localOnly: true);

    public void SetState(StateSocialData state)
    {
        record = RecordGuard.Need(state);
        if (record.FriendIds == null)
        {
            (record.FriendIds, record.PendingFriendIds, record.RequestedFriendIds, record.ReferredPlayerIds) = ([], [], [], []);
        }
    }

    /// <summary>May be read on any thread: every change makes a new set.</summary>
    public IReadOnlySet<string> FriendIds() => record.FriendIds!;

    /// <summary>The friends, with those who have come on the player's invitation since he last asked. Asks the server.</summary>
    public IReadOnlyCollection<string> FindFriends()
    {
        List<string> newcomers = [.. (ServerManager.Instance.GetReferredPlayers() ?? []).Except(record.ReferredPlayerIds ?? [])];
        if (newcomers.Count > 0)
        {
            Engine.Post(() =>
            {
                record.ReferredPlayerIds = [.. record.ReferredPlayerIds ?? [], .. newcomers];
                SetFriends([.. FriendIds(), .. newcomers]);
            });
        }

        return [.. FriendIds().Union(newcomers)];
    }

    /// <inheritdoc cref="StateSocialData.LettersAskedFor"/>
    public List<MailboxItem> LettersAskedFor => record.LettersAskedFor ??= [];

    /// <param name="playerId">Nothing if nobody has the name that the player wrote.</param>
    /// <returns>False if that can't be. The player then knows why.</returns>
    public bool AddFriend(string? playerId)
    {
        var problem = playerId == ServerManager.GetPlayerId() ? "You cannot add yourself."
            : string.IsNullOrWhiteSpace(playerId) ? "Player does not exist."
            : record.FriendIds!.Contains(playerId) ? "Player already in friends list."
            : null;
        if (problem != null)
        {
            OkayDialog.Instance.Show(problem);
            return false;
        }

        SetFriends([.. FriendIds(), playerId!]);
        return true;
    }

    public void RemoveFriend(string playerId) => SetFriends([.. FriendIds().Where(id => id != playerId)]);

    private void SetFriends(HashSet<string> ids)
    {
        record.FriendIds = ids;

        // Friends meet in the daily league, if the server knows of them.
        ServerManager.Instance.SyncSaveStateToServer();
    }
}
