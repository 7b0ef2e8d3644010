/*
 * Fills the social screens with made-up players, guilds, chat lines and statistics, to be looked
 * at. A sample passes its base class a routine: for a ScreenSample it receives the screen, while
 * OwnGuildSample receives the engine and starts SampleGame itself. The routines change the
 * managers' shared state, such as ServerManager.Instance.PlayerInfo, before they show the screen,
 * and hand over lists of guilds, friends or chat lines once it is open. Both guild samples get
 * their guilds from GuildsSample.Guild.
 */
namespace Vellumbra.Social;

/// <summary>Another player with the sample's own heroes.</summary>
internal sealed class PlayerDetailsSample() : ScreenSample<PlayerDetailsPopupScript>(screen =>
{
    SampleFormations.Fill();
    var own = ServerManager.Instance.PlayerInfo;
    /// <summary>
    /// The details are those of the logged-in player himself, passed off as somebody else's. The
    /// fight button gets an empty action, so pressing it starts nothing.
    /// </summary>
    screen.Show(own, FormationKey.PVE_1).WithFriendButton().WithFightButton(_ => { });
});

/// <summary>Long and short lines, with words that must not show and colours that must not work.</summary>
internal sealed class ChatSample() : ScreenSample<ChatDialog>(screen =>
{
    screen.Show();
    /// <summary>
    /// Stopped before the lines go in, so that polling adds nothing among them.
    /// </summary>
    ChatManager.Instance.StopActivePolling();
    /// <summary>
    /// The name doubles as the player's id, so lines with the same name belong to one player.
    /// Timestamps follow the order of the array, a minute apart: the third line comes two minutes
    /// after the first.
    /// </summary>
    ChatManager.Instance.Add(Lines.Select((line, i) => new ChatMessageLine { PlayerId = line.Name, PlayerName = line.Name, Message = line.Words, Timestamp = new DateTime(2026, 1, 14).AddMinutes(i) }));
})
{
    // The order is that of the conversation. The ninety letters without a space leave a line break
    // no natural place.
    private static readonly (string Name, string Words)[] Lines =
    [
        ("TORVAR", "Good evening, everybody!"),
        ("ULION", "It is raining frogs in the Ashlands again."),
        ("GWENARIN", "Has anyone beaten the Ember Forge with only three heroes? Mine keep running into the lava."),
        ("MORWENNA", "Frost runes in the first row. [FF0000]Always[-]."),
        ("EVERARDTHELONGWINDED2000", "In my humble opinion it all depends on the cleric, as it always does."),
        ("ULION", "and on the lava"),
        ("YARINA", "The Late Breakfast has a place free. We fight after the second cup of tea, nobody shouts, and the Founder pays for the cake. Any power is welcome."),
        ("KELANDER", "What kind of cake?"),
        ("YARINA", "Plum."),
        ("KELANDER", "On my way."),
        ("TORVAR", new('a', 90)),
        ("WENDRIC", "Thank you all, the frost runes did it. Two of three even kept their boots."),
    ];
}

internal sealed class GuildsSample() : ScreenSample<GuildPopupScript>(screen =>
{
    screen.Show();
    SampleGame.DropQuestions(screen);
    screen.ListGuilds([.. PrefabFactory.Instance.TempGuildFlags.Select(Guild)]);
})
{
    // The index picks the variant. Even ones ask for a power of 2,000,000 and odd ones for 0; the
    // members number 1 to 5 and then start over, so index 4 has five and index 5 has one. Names of
    // more than eight letters become members and shorter ones founders, so a guild can have
    // several founders. The flag's name is the id, so two guilds differ only if their flags do.
    internal static GuildInformation Guild(Picture flag, int i) => new()
    {
        GuildId = flag.Name,
        GuildName = i == 1 ? "The Quiet Neighbours Next" : "Ogre Whisperers",
        GuildDescription = i % 2 == 0 ? "Speak softly and keep moving." : "You will not hear us coming. You will not hear us leave either.",
        GuildFlagSpriteName = Path.GetFileName(flag.Name),
        GuildSettings = new() { MinimumPower = 2e6 * (1 - (i % 2)) },
        RankByMemberPlayerId = SampleLeague.Players.Take((i % 5) + 1).ToDictionary(player => player.PlayerId, player => player.Name.Length > 8 ? GuildPlayerRank.Member : GuildPlayerRank.Founder),
    };
}

internal sealed class OwnGuildSample() : Sample("own-guild", engine =>
{
    SampleGame.Start(engine);
    /// <summary>
    /// Index 4 gives five members, the same five players that ShowOwnGuild gets below.
    /// </summary>
    var guild = GuildsSample.Guild(PrefabFactory.Instance.TempGuildFlags[1], 4);
    ServerManager.Instance.PlayerInfo.GuildId = guild.GuildId;
    GuildPopupScript.Instance.Show();
    SampleGame.DropQuestions(GuildPopupScript.Instance);
    GuildPopupScript.Instance.ShowOwnGuild(guild, [.. SampleLeague.Players.Take(5)]);
});

internal sealed class CreateGuildSample() : ScreenSample<CreateGuildPopupScript>(screen => screen.Show());

internal sealed class FriendsSample() : ScreenSample<FriendsPopupScript>(screen =>
{
    ServerManager.Instance.PlayerInfo.CaptainLevel = 9;
    /// <summary>
    /// The links are written into a copy, which takes the configuration's place; the object that
    /// was there before keeps its own.
    /// </summary>
    var rules = GameStats.Configuration = DeepCloneHelper.DeepClone(GameStats.Configuration);
    rules.FacebookPage = rules.DiscordPage = rules.TwitterPage = "https://vellumbra.example";
    screen.Show();
    SampleGame.DropQuestions(screen);
    var friends = SampleLeague.Players;
    for (var i = 0; i < friends.Count; i++)
    {
        // Each friend was last seen nine hours before the one ahead of him (0, 9, 18 and so on)
        // and has completed one zone fewer, from 64 down. This has to be done before
        // RefreshFriends gets the list.
        friends[i].LastUpdated = SampleLeague.Now.AddHours(-9 * i);
        friends[i].AllTimeStatistics![PlayerStatistic.ZonesCompleted] = 64 - i;
    }

    screen.RefreshFriends(friends);
});

internal sealed class OwnProfileSample() : ScreenSample<PlayerInfoPopupScript>(screen =>
{
    var player = ServerManager.Instance.PlayerInfo;
    player.CaptainExp = 1.7 * LevelCurves.GetCaptainExperienceForLevel(player.CaptainLevel, 0);
    player.CreationTime = SampleLeague.Now.AddDays(-140);
    foreach (var statistic in Enum.GetValues<PlayerStatistic>())
    {
        // The added one keeps the statistic numbered 0 from staying empty: it gains 41, the next
        // 82, so the values can be told apart on the screen.
        GameStats.IncrementStatistic(statistic, 41 * ((int)statistic + 1));
    }

    screen.Show();
});
