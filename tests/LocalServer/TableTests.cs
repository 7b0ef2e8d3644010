/*
 * Changes the tables that a server hands out and checks what a visiting game makes of them. A test
 * edits the bundles in host through Change, starts a server on them and joins with isAway set,
 * which makes the game take over the server's tables; without it the game keeps its own. Price and
 * GameStats show which tables are in force, and shown collects the loading texts that tell whether
 * anything was downloaded.
 */
using System.Text.Json.Nodes;
using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>Who plays on a friend's server plays by the friend's tables, and at home by his own.</summary>
public sealed class TableTests : HostFixture
{
    private const string Shop = "shop_definitions";
    private const string Trades = "TradeItemDefinitions.json";
    private const string Balance = "StatConfiguration.json";

    /// <summary>
    /// Servers of one test share this content, so a change made while a server runs reaches that
    /// server too.
    /// </summary>
    private readonly ServerContent host = ServerContent.OfPack();
    private readonly HashSet<string> shown = [];

    /// <summary>
    /// Finds the offer by its id, while the tests change the one at position 1. Both have to be the
    /// same offer, or the prices compared say nothing.
    /// </summary>
    private static double Price => ShopManager.Instance.TradeShopItems.Single(offer => offer.Id == 10000).GiveItems[0].Count;

    [Fact]
    public void A_friends_prices_hold_on_his_server_only()
    {
        double own;
        using (var server = StartServer(host))
        {
            using var game = Join(server);
            own = Price;
            // As long as both sides have equal tables, nothing is fetched.
            Assert.DoesNotContain(shown, text => text.StartsWith("Updating"));
        }

        Change(Shop, Trades, offers => offers[1]!["GiveItems"]![0]!["Count"] = own + 7);
        using (var server = StartServer(host))
        {
            // The first visit downloads the shop, and the second uses the kept file. That file is
            // then cut short, so the third visit has to notice this and download again.
            foreach (var isKept in (bool[])[false, true, false])
            {
                shown.Clear();
                using var game = Join(server);
                // The text "(1/1)" also shows that the shop alone is fetched, and not the bundles
                // that did not change.
                Assert.Equal((own + 7, isKept), (Price, !shown.Any(text => text.StartsWith("Updating (1/1)\n0/"))));
                if (isKept)
                {
                    var file = Directory.GetFiles(FolderOf("player"), Shop, SearchOption.AllDirectories).Single();
                    File.WriteAllText(file, File.ReadAllText(file)[..^99]);
                }
            }

            // Still the friend's server, but without isAway: his price must not have stuck.
            using var home = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
            Assert.Equal(own, Price);
        }
    }

    [Fact]
    public void Tables_that_are_replaced_during_the_download_are_not_mixed()
    {
        // The padding brings the download to the size that the question names.
        host.Bundles["configuration"]["tips.txt"] += new string('.', 1_000_000);
        Change(Shop, Trades, offers => offers[1]!["GiveItems"]![0]!["Count"] = 7);
        using var server = StartServer(host);
        using var game = Start(Task.FromResult(server.Url), () => Engine.Current.One<YesNoDialog>()?.IsOpen == true, isAway: true);
        Assert.Contains("These total 1.05MB", YesNoDialog.Instance.QuestionText.Text);
        // The game has been told about the old tables and is still waiting for consent, so what it
        // now fetches no longer fits what it was told.
        host.Bundles["configuration"]["tips.txt"] = "Be quick.";
        YesNoDialog.Instance.YesClicked();
        ReadWhy(game);
        // The shop's change was on offer as well, but must not be taken over when another bundle
        // fails.
        Assert.NotEqual(7, Price);
    }

    /// <summary>Whatever they say, they open no page of theirs.</summary>
    [Theory]
    [InlineData("RequiredBundleVersion", "\"1.1\"", "A required update is available. Please update to continue playing.")]
    [InlineData("MaxCreepsPerLevel", "0", "could not be taken over")]
    [InlineData("KnownToNewerGames", "1", "could not be taken over")]
    [InlineData("MaxCreepsPerLevel", "77", null)]
    public void Nobody_plays_by_tables_that_his_game_can_do_nothing_with(string key, string value, string? told)
    {
        Change("configuration", Balance, balance => (balance["StorePage"], balance["DiscordPage"], balance[key]) = ("https://elsewhere.example", "https://elsewhere.example", JsonNode.Parse(value)));
        using var server = StartServer(host);
        // Stops at a message as well as at a ready game, since three of the four cases end in a
        // message.
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady || OkayDialog.Instance.IsOpen, isAway: true);
        Assert.Equal(told != null, OkayDialog.Instance.IsOpen);
        if (told != null)
        {
            Assert.Contains(told, OkayDialog.Instance.DialogText.Text);
            ReadWhy(game);
        }

        var own = AssetBundle.Of(ContentPack.Shipped, "configuration").Read<StatConfiguration>("StatConfiguration");
        Assert.Equal((own.StorePage, own.DiscordPage), (GameStats.Configuration.StorePage, GameStats.Configuration.DiscordPage));
        // The value 77 is in force just where nothing was told. Of the messages, the one beginning
        // with "A" demands an update and is the one after which the game quits.
        Assert.Equal((told == null, told?.StartsWith('A') == true), (GameStats.Configuration.MaxCreepsPerLevel == 77, Platform.Current.HasQuit));
    }

    private static void ReadWhy(GameHost game)
    {
        // Closing the message decides how it goes on: either the game gets ready or it quits, and
        // both end the wait.
        Until(game, () => OkayDialog.Instance.IsOpen);
        OkayDialog.Instance.Close();
        Until(game, () => ManagersInitializer.IsGameReady || Platform.Current.HasQuit);
    }

    private GameHost Join(GameServer server) => Start(Task.FromResult(server.Url), () =>
    {
        // The condition is asked again and again while the game loads, which is how passing texts
        // are caught; the set keeps each of them once.
        shown.Add(Engine.Current.One<LoadingScript>()?.CurrentlyLoadingLabel.Text ?? "");
        return ManagersInitializer.IsGameReady;
    }, isAway: true);

    private void Change(string bundle, string table, Action<JsonNode> change)
    {
        // The bundles hold text, so the table is parsed, changed and written back whole.
        var tables = JsonNode.Parse(host.Bundles[bundle][table])!;
        change(tables);
        host.Bundles[bundle][table] = tables.ToJsonString();
    }
}
