namespace Vellumbra.Social;

/// <summary>Another player with the sample's own heroes.</summary>
internal sealed class PlayerDetailsSample : ScreenSample<PlayerDetailsPopupScript>
{
    protected override void Open(PlayerDetailsPopupScript screen)
    {
        SampleFormations.Fill();
        var own = ServerManager.Instance.PlayerInfo;
        screen.Show(own, FormationKey.PVE_1).WithFriendButton().WithFightButton(_ => { });
    }
}

/// <summary>Long and short lines, with words that must not show and colours that must not work.</summary>
internal sealed class ChatSample : ScreenSample<ChatDialog>
{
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

    protected override void Open(ChatDialog screen)
    {
        screen.Show();
        ChatManager.Instance.StopActivePolling();
        ChatManager.Instance.Add(Lines.Select((line, i) => new ChatMessageLine { PlayerId = line.Name, PlayerName = line.Name, Message = line.Words, Timestamp = new DateTime(2026, 1, 14).AddMinutes(i) }));
    }
}
