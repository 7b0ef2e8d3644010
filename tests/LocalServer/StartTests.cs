/*
 * Starts whole games against a server and checks what survives a normal end, a kill, a damaged
 * save, a long sleep and a server that cannot start. The tests mostly follow one pattern: play,
 * note Belongings, dispose the game and then its server, start both again and compare. Disposing
 * in that order matters, because the game may still need its server while it closes. Clock.Ahead
 * moves the time between or during games, and SlowClock holds back the server's answers.
 */
namespace Vellumbra.Tests.LocalServer;

public sealed class StartTests : HostFixture
{
    /// <summary>A player names himself, watches for two minutes, and comes back later: all by the keyboard, as fast as the steps go.</summary>
    [Fact]
    public void The_next_day_everything_is_as_it_was()
    {
        string left;
        using (var server = StartServer())
        {
            using var first = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
            first.Engine.IsShown = true;
            Press(Key.Enter);

            // Nobody stays without a name.
            Press(Key.Escape);
            Press(Key.Enter);
            Until(first, () => OkayDialog.Instance.IsOpen);
            Assert.Equal("Please enter your name before continuing.", OkayDialog.Instance.DialogText.Text);
            // The message is in front of the name field, so this text must not get into it: the
            // name checked below begins with MAREN. The next Enter closes the message.
            Type("lost");
            Press(Key.Enter);
            Type("Maren");
            Press(Key.Enter);
            Until(first, () => !InputDialogScript.Instance.IsOpen);
            Assert.False(OkayDialog.Instance.IsOpen || FullScreenLoadDialog.Instance.IsOpen);

            Watch(seconds: 120);
            left = Belongings();
            // Makes sure that there is a name and some gold to lose; two empty states would also
            // be equal.
            Assert.Matches("^MAREN [1-9]", left);
        }

        // The first round comes back at once, the second a day later. Both must match the state
        // before, so a new day may neither take nor add anything that Belongings lists.
        foreach (var days in (int[])[0, 1])
        {
            Clock.Ahead = TimeSpan.FromDays(days);
            using var server = StartServer();
            using var again = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
            Assert.False(OkayDialog.Instance.IsOpen);
            Assert.Equal(left, Belongings());
        }

        static void Press(Key key) => new Hand(Engine.Current).Press(key);

        static void Type(string text)
        {
            Engine.Current.Input.Text(text);
            // The text waits in the input until a step of the engine hands it on, so it has to be
            // taken up before the next key.
            Engine.Current.Step();
        }
    }

    [Fact]
    public void A_game_that_was_killed_goes_on_where_it_was_saved()
    {
        string player;
        using (var server = StartServer())
        {
            // Not a using declaration, because the game has to be disposed by hand after the flag
            // below is cleared.
            var first = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
            player = ServerManager.GetPlayerId();
            Assert.Contains("what shall we call you?", TutorialDialogScript.Instance.DialogText.Text);
            CurrencyManager.Instance.AddGold(77);
            // Long enough for the game to save by itself, with the 77 gold in it.
            Watch(seconds: 31);

            // No farewell: the objects go, and nothing is saved on the way.
            CurrencyManager.Instance.AddGold(1000);
            // With this flag cleared, Dispose leaves out the farewell save that would otherwise
            // store the 1000 gold too.
            ManagersInitializer.Instance.IsInitialized = false;
            first.Dispose();
        }

        using (var server = StartServer())
        {
            using var second = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
            Assert.Equal(player, ServerManager.GetPlayerId());
            // The 77 gold were saved and the later 1000 were not: with both there would be at
            // least 1077. The range leaves room for gold that was earned while watching.
            Assert.InRange(CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold), 77, 1000);
        }
    }

    /// <summary>It has a copy beside it, and another one on the server.</summary>
    [Fact]
    public void A_damaged_save_costs_nothing_and_the_player_is_told()
    {
        string left;
        using (var server = StartServer())
        {
            using var first = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
            CurrencyManager.Instance.AddGold(77);
            left = Belongings();
        }

        // The first round damages one record and leaves saved.json whole. The second damages
        // another record together with saved.json, so that the game has to come from the server.
        foreach (var damaged in (string[][])[["*-PlayerInfo.json"], ["*-StateHeroData.json", "saved.json"]])
        {
            // Single makes the test fail if a pattern matches no file or several, instead of
            // damaging the wrong one.
            Array.ForEach(damaged, name => CutInHalf(Directory.GetFiles(FolderOf("player"), name).Single()));
            using var server = StartServer();
            using var next = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
            Assert.Equal(left, Belongings());
            Assert.StartsWith("Part of your saved game was damaged. Luckily there is a copy: ", OkayDialog.Instance.DialogText.Text);
        }

        static void CutInHalf(string file) => File.WriteAllText(file, File.ReadAllText(file)[..^(int)(new FileInfo(file).Length / 2)]);
    }

    [Fact]
    public void After_a_long_sleep_the_game_first_asks_for_the_time()
    {
        // Declared before the server, and so disposed after it, since the server may ask this
        // clock until it stops.
        using var slow = new SlowClock(Clock);
        using var server = StartServer(clock: slow);
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
        game.Engine.Step();
        var speed = game.Engine.TimeScale;
        slow.MayTell.Reset();
        // Nine hours pass twice while the answer is held back. The second sleep begins with the
        // time scale at 0, and that 0 must not be taken for the speed to return to.
        foreach (var hours in (int[])[9, 18])
        {
            Clock.Ahead = TimeSpan.FromHours(hours);
            game.Engine.Step();
            Assert.Equal(("Resuming...", true, 0), (FullScreenLoadDialog.Instance.LoadingLabel.Text, FullScreenLoadDialog.Instance.IsOpen, game.Engine.TimeScale));
        }

        slow.MayTell.Set();
        Until(game, () => !FullScreenLoadDialog.Instance.IsOpen);
        Assert.Equal(speed, game.Engine.TimeScale);

        // Slept while the game stood still for a tutorial; the player has tapped what that shows before the answer comes.
        slow.MayTell.Reset();
        game.Engine.TimeScale = 0;
        Clock.Ahead = TimeSpan.FromHours(27);
        game.Engine.Step();
        // The speed changes while the game is still resuming. The answer must leave it so, and not
        // bring back the 0 from before the sleep.
        game.Engine.TimeScale = speed;
        slow.MayTell.Set();
        Until(game, () => !FullScreenLoadDialog.Instance.IsOpen);
        Assert.Equal(speed, game.Engine.TimeScale);
    }

    [Fact]
    public void Without_a_server_the_player_is_told()
    {
        // A failed task stands where the server's address would be, and its message has to reach
        // the player word for word.
        using var game = Start(Task.FromException<string>(new IOException("The disk is full.")), () => OkayDialog.Instance.IsOpen);
        Assert.Equal("The disk is full.", OkayDialog.Instance.DialogText.Text);
        // Sixty steps give the black transition time to go, which must happen although the time
        // scale is 0.
        for (var i = 0; i < 60; i++)
        {
            game.Engine.Step();
        }

        // Time stands still, but the message is in sight.
        Assert.Equal((0, 0), (game.Engine.TimeScale, LoadingScript.Instance.BlackTransition.Alpha));
        OkayDialog.Instance.Close();
        Assert.True(Platform.Current.HasQuit);
    }

    /// <summary>What a player would miss: name, money, heroes with their places, and items.</summary>
    private static string Belongings()
    {
        var server = ServerManager.Instance;
        // Has the managers write their state into the records first; the local reads below would
        // otherwise miss the latest changes.
        server.SaveManagersState();
        var (heroes, loot) = (server.GetHeroData(localOnly: true)!, server.GetLootData(localOnly: true)!);
        var money = new[] { CurrencyType.Gold, CurrencyType.Crystal }.Select(CurrencyManager.Instance.GetCurrencyAmount);
        return $"{server.PlayerInfo.Name} {string.Join(' ', money)} {ModelJson.Write(heroes.PlayerHeroes)} {ModelJson.Write(loot.Items)} {ModelJson.Write(loot.StackableItems)}";
    }

    /// <summary>A server's clock that can keep all its callers waiting.</summary>
    private sealed class SlowClock(TimeProvider clock) : TimeProvider, IDisposable
    {
        /// <summary>
        /// Open at first, so the server starts without delay. Reset makes callers of GetUtcNow
        /// block until Set.
        /// </summary>
        public ManualResetEventSlim MayTell { get; } = new(true);

        public override DateTimeOffset GetUtcNow()
        {
            MayTell.Wait();
            return clock.GetUtcNow();
        }

        public void Dispose() => MayTell.Dispose();
    }
}
