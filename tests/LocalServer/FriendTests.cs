/*
 * Plays friend lists, friendly fights and invitations through a server that each test starts
 * itself. A test starts a game, taps buttons through a Hand, and waits with UntilAnswered before
 * it reads what a popup or manager holds. Popups and managers are reached by static Instance
 * properties that follow the current engine, so with two games the order of starts and MakeCurrent
 * decides whose data is read. Data folders go by player and server name, so a second start under
 * the same name goes on with the stored state.
 */
namespace Vellumbra.Tests.LocalServer;

/// <summary>Other players, met by the real buttons on the real server.</summary>
public sealed class FriendTests : HostFixture
{
    private static FriendsPopupScript Friends => FriendsPopupScript.Instance;

    private static PlayerDetailsPopupScript Details => PlayerDetailsPopupScript.Instance;

    [Fact]
    public void Friends_are_found_by_name_or_fame_and_fought_for_fun()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Anna");
        var hand = new Hand(game.Engine);
        hand.Tap("More");
        hand.Tap("FriendsButton");
        hand.Tap("Hall of Fame");
        UntilAnswered(game, () => HallOfFamePopup.Instance.Grid.Count == 10);
        // The shown names are wrapped in word joiners (U+2060). Without the trim, the names typed
        // into the dialog below would not be the bare ones.
        var names = HallOfFamePopup.Instance.Grid.Object.GetAllBelow<LineItemSummaryScript>().ConvertAll(row => row.NameLabel.Text.Trim('\u2060'));
        // The first row becomes the friend here, so that names[0] is a known friend in the loop
        // below and names[1] is still a stranger.
        hand.Tap(HallOfFamePopup.Instance.Grid.Object.Children[0]);
        UntilAnswered(game, () => Details.FormationScript.Heroes.Count > 0);
        hand.Tap("Add Friend");
        hand.Press(Key.Escape);

        hand.Tap("More");
        hand.Tap("FriendsButton");
        UntilAnswered(game, () => Friends.FriendsGrid.Count == 1);
        // An empty answer stands for success. Only the last pair has it, and it lengthens the list
        // from 1 to 2; the three refusals before it must leave the list at 1.
        foreach (var (name, answer) in ((string, string)[])[("anna", "You cannot add yourself."), ("Nobody", "Player does not exist."), (names[0], "Player already in friends list."), (names[1], "")])
        {
            hand.Tap("Add Friend");
            InputDialogScript.Instance.InputBox.Value = name;
            hand.Tap("Accept");
            // Success opens no dialog and a refusal adds no row, so each case waits for its own
            // sign.
            UntilAnswered(game, () => answer == "" ? Friends.FriendsGrid.Count == 2 : OkayDialog.Instance.IsOpen);
            Assert.Equal(answer, OkayDialog.Instance.IsOpen ? OkayDialog.Instance.DialogText.Text : "");
            // A dialog left open would end the next round's wait at once, with the old text in it.
            OkayDialog.Instance.Close();
        }

        hand.Tap(Friends.FriendsGrid.Object.Children[0]);
        UntilAnswered(game, () => Details.FightButton.CanUse);
        hand.Tap("Fight");
        hand.Tap("To Battle");
        // The wait also asks for a living enemy, since the next line needs units to strike.
        UntilAnswered(game, () => PvPLevelManager.Instance.IsRunning && !PvPLevelManager.Instance.AreAllEnemiesDead());
        // Damage far beyond any need ends the fight at once, and handleDeath lets the deaths
        // count, so that the stage can complete.
        PvPLevelManager.Instance.EnemyHeroes.Values.ToList().ForEach(unit => unit.Ai.Value!.ApplyDamage(1e15, null, handleDeath: true));
        UntilAnswered(game, () => StageCompletePopup.Instance.IsOpen);
        hand.Tap("Return to Map");
        Assert.False(StageManager.Instance.IsBattleRunning());
    }

    [Fact]
    public void An_invitation_brings_a_hero_gifts_for_both_and_a_friend_whose_name_is_known()
    {
        using var server = StartServer();
        using var anna = StartVeteran(server.Url, "Anna");
        // The link is built from the current game's player, so it must be taken before Ben's game
        // starts.
        var invitation = Invite(anna);
        using (var ben = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady, "Ben", invitation))
        {
            Assert.Contains("It's me, \u2060ANNA!", TutorialDialogScript.Instance.DialogText.Text);
            // All of this holds before Ben has chosen a name: his first hero already bears Anna's
            // name, and she is his one friend.
            Assert.Equal(("ANNA", TalentLevel.Gifted, 1), (HeroManager.Instance.Heroes[0].Name, HeroManager.Instance.Heroes[0].TalentLevel, SocialManager.Instance.FriendIds().Count));
            // The referral goes from NotSet to Started once the name is chosen, and to Activated
            // once honour 15 is reached.
            Assert.Equal(ReferralState.NotSet, SocialManager.Instance.ReferralState);
            ChooseName(ben, "Benno");
            UntilAnswered(ben, () => SocialManager.Instance.ReferralState == ReferralState.Started);
            Assert.Equal(["ANNA has invited you", "Welcome to Vellumbra"], Letters());
            Veteran.Grow(15);
            UntilAnswered(ben, () => SocialManager.Instance.ReferralState == ReferralState.Activated);
        }

        // Ben's game was the current one. Letters and Friends would not read Anna's data without
        // this switch.
        anna.Engine.MakeCurrent();
        Assert.Equal(["VETERAN15 has reached honour level 15", "BENNO has accepted your invitation", "Welcome to Vellumbra"], Letters());
        Friends.Show();
        UntilAnswered(anna, () => Friends.FriendsGrid.Count == 1);
    }

    /// <summary>
    /// With honour 10 the inviter's hero still joins; with honour 20 only the friendship is made,
    /// and the dialog says so.
    /// </summary>
    [Theory]
    [InlineData(10, "and a hero of that name has joined you")]
    [InlineData(20, "To have you there as well, your friend adds")]
    public void An_invitation_counts_for_who_has_played_before(int honour, string told)
    {
        using var server = StartServer();
        using var anna = StartVeteran(server.Url, "Anna");
        var invitation = Invite(anna);
        // Ben first plays without a link. The later start finds his progress in the same folder
        // and brings the invitation to an existing player.
        using (var ben = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady, "Ben"))
        {
            Veteran.Grow(honour);
        }

        using var again = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady, "Ben", invitation);
        UntilAnswered(again, () => OkayDialog.Instance.IsOpen);
        Assert.Contains(told, OkayDialog.Instance.DialogText.Text);
        Assert.Single(SocialManager.Instance.FriendIds());

        // Also if the game is killed now.
        Assert.Equal(honour == 10, ServerManager.Instance.GetHeroData(localOnly: true)!.PlayerHeroes.Exists(hero => hero.Name == "ANNA"));
    }

    [Fact]
    public void Who_names_his_referrer_finds_him_among_his_friends()
    {
        using var server = StartServer();
        using (var anna = StartVeteran(server.Url, "Anna"))
        {
            // The link is not used. The call matters because it returns only when the server can
            // find Anna by name, which Ben's entry needs.
            Invite(anna);
        }

        using var ben = StartVeteran(server.Url, "Ben", honour: 10);
        var hand = new Hand(ben.Engine);
        hand.Tap("More");
        hand.Tap("FriendsButton");
        UntilAnswered(ben, () => Friends.EmptyLabel.Active);
        hand.Tap("Enter Referrer");
        hand.Write("Anna");
        hand.Tap("Accept");
        UntilAnswered(ben, () => Friends.FriendsGrid.Count == 1);
    }

    [Fact]
    public void A_server_that_was_away_hears_later_who_invited_whom()
    {
        PlayerInfo anna;
        // Has no using, because the test takes this server away halfway through.
        var server = StartServer();
        using (StartVeteran(server.Url, "Anna"))
        {
            anna = ServerManager.Instance.PlayerInfo;
        }

        using (var ben = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady, "Ben"))
        {
            ServerManager.Instance.RenamePlayer("Ben");
            // Ben must be known to the server before it goes; only the referrer and the growth are
            // to be missed.
            UntilAnswered(ben, () => ServerManager.Instance.LastSyncTime != default);
            server.Dispose();
            SocialManager.Instance.SetReferrer(anna);
            Veteran.Grow(15);
        }

        // The default host name gives this server the first one's folder, so Anna and Ben are both
        // known to it.
        using var next = StartServer();
        using var again = Start(Task.FromResult(next.Url), () => ManagersInitializer.IsGameReady, "Ben");
        UntilAnswered(again, () => SocialManager.Instance.ReferralState == ReferralState.Activated);
        // Ben began without an invitation and so had a hero already; Anna's comes second, at index
        // 1.
        Assert.Equal((3, "ANNA"), (Letters().Count, HeroManager.Instance.Heroes[1].Name));
    }

    /// <summary>The link that the player gives to others.</summary>
    private static Uri Invite(GameHost game)
    {
        // The server must hold the player before the link or the name is of use to others, so the
        // name is looked up until it is found.
        ServerManager.Instance.SyncSaveStateToServer();
        UntilAnswered(game, () => Task.Run(() => ServerManager.Instance.GetPlayerIdFromName(ServerManager.Instance.PlayerInfo.Name)).Result != null);
        return new($"https://vellumbra.example/join?ref={ServerManager.GetPlayerId()}");
    }

    private static void ChooseName(GameHost game, string name)
    {
        var hand = new Hand(game.Engine);
        hand.Tap("Ok");
        InputDialogScript.Instance.InputBox.Value = name;
        hand.Tap("Accept");
        UntilAnswered(game, () => !InputDialogScript.Instance.IsOpen);
    }

    /// <summary>
    /// Asks the server for the current game's mail. The tests compare whole lists, with the newest
    /// letter first.
    /// </summary>
    private static List<string?> Letters() => Task.Run(ServerManager.Instance.GetMailboxItems).Result!.ConvertAll(letter => letter.Subject);
}
