namespace Vellumbra.Server;

/// <summary>Chat, mail, guilds, friends and codes. What can't be had is null or 0, and logged.</summary>
public partial class ServerManager
{
    public List<ChatMessageLine>? GetLatestChatMessageLines(string roomId, DateTime since) =>
        requests.Try<List<ChatMessageLine>>(HttpMethod.Get, $"chat/room/{roomId}/since/{since.Ticks}");

    public int GetChatMessageCount(string roomId, DateTime since) => requests.Try<int>(HttpMethod.Get, $"chat/room/{roomId}/count/{since.Ticks}");

    public void SendChatMessage(ChatMessageLine line, Action<ServerResponse>? completion) =>
        requests.RestRequestAsync(HttpMethod.Put, $"chat/room/{line.ChatRoomId}", line, completion);

    public void ReportChatMessage(ReportedChatMessage report, Action<ServerResponse>? completion) =>
        requests.RestRequestAsync(HttpMethod.Post, $"chat/report", report, completion);

    public List<MailboxItem>? GetMailboxItems() => requests.Try<List<MailboxItem>>(HttpMethod.Get, $"mail/{GetPlayerId()}");

    public int GetMailboxItemCount() => requests.Try<int>(HttpMethod.Get, $"mail/{GetPlayerId()}/count");

    public void SetMailboxItemRead(MailboxItem item, Action<ServerResponse>? completion) =>
        requests.RestRequestAsync(HttpMethod.Post, $"mail/read", item, completion);

    /// <summary>The server gives them only once. Adding the items is the caller's part, when it has agreed; then all is saved, or they would be lost with the game.</summary>
    public void SetMailboxItemCollected(MailboxItem item, Action<ServerResponse>? completion) =>
        requests.RestRequestAsync(HttpMethod.Post, $"mail/collect", item, response =>
        {
            completion?.Invoke(response.Once());
            SaveManagersState();
        });

    public void SetMailboxItemDeleted(MailboxItem item, Action<ServerResponse>? completion) =>
        requests.RestRequestAsync(HttpMethod.Post, $"mail/delete", item, completion);

    public GuildInformation? GetGuild(string guildId) => requests.Try<GuildInformation>(HttpMethod.Get, $"guild/{guildId}");

    public List<GuildInformation>? ListGuilds() => requests.Try<List<GuildInformation>>(HttpMethod.Get, $"guild");

    public GuildInformation? CreateGuild(string playerId, string guildName, string flagSpriteName) =>
        requests.Try<GuildInformation>(HttpMethod.Put, $"guild/create/{playerId}", new GuildInformation { GuildName = guildName, GuildFlagSpriteName = flagSpriteName });

    public GuildInformation? JoinGuild(string guildId) => requests.Try<GuildInformation>(HttpMethod.Put, $"guild/{guildId}/member/{GetPlayerId()}/join");

    public GuildInformation? LeaveGuild() => requests.Try<GuildInformation>(HttpMethod.Put, $"guild/{PlayerInfo.GuildId}/member/{GetPlayerId()}/leave");

    /// <summary>Sends the code; the reward comes by mail.</summary>
    public void RedeemBonusCode(string code, Action<ServerResponse>? completion) =>
        requests.RestRequestAsync(HttpMethod.Get, $"bonuscode/{code}/redeem/{GetPlayerId()}", null, completion);

    public void SetReferralStarted(Action<ServerResponse>? completion) =>
        requests.RestRequestAsync(HttpMethod.Get, $"socialdata/referral/start/{GetPlayerId()}/{PlayerInfo.ReferrerPlayerId}/{PlayerInfo.Name}", null, completion);

    public void SetReferralActivated(Action<ServerResponse>? completion) =>
        requests.RestRequestAsync(HttpMethod.Get, $"socialdata/referral/end/{GetPlayerId()}/{PlayerInfo.ReferrerPlayerId}", null, completion);

    /// <summary>Who has come on the player's invitation.</summary>
    public List<string>? GetReferredPlayers() => requests.Try<List<string>>(HttpMethod.Get, $"socialdata/referral/of/{GetPlayerId()}");

    /// <summary>Ties this player to an account of a platform, or with <paramref name="switchAccount"/> this computer to that account's player.</summary>
    public SocialLoginLink? LinkSocialLogin(string socialId, bool isCurrentlyActive, bool switchAccount) =>
        requests.Try<SocialLoginLink>(HttpMethod.Put, $"sociallogin/{switchAccount}", new SocialLoginLink
        {
            DeviceId = DeviceId,
            DeviceName = $"{Environment.MachineName} ({Environment.OSVersion.Platform})",
            IsCurrentlyActive = isCurrentlyActive,
            PlayerId = LoginId,
            SocialId = socialId,
            LastUsed = Engine.Wall.GetUtcNow().UtcDateTime,
        });

    /// <summary>Whose name that is, or null. Names are stored in capitals; some older ones are not.</summary>
    public string? GetPlayerIdFromName(string name)
    {
        return Find(name.ToUpperInvariant()) ?? Find(name);

        string? Find(string exactName) => answers.Get($"name {exactName}", () =>
            requests.ExecuteRequest<string>(HttpMethod.Get, $"playerinfo/nametoid/{exactName}") is { Length: > 0 } id ? id : null);
    }
}
