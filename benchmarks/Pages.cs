using Vellumbra.Content;
using Vellumbra.Core;
using Vellumbra.Desktop;
using Vellumbra.Drawing;
using Vellumbra.Factories;
using Vellumbra.Heroes.Roster;
using Vellumbra.Heroes.Screens;
using Vellumbra.Items.Core;
using Vellumbra.LocalServer;
using Vellumbra.Server;
using Vellumbra.Shop;
using Vellumbra.Tools;
using Vellumbra.UI;
using Vellumbra.Widgets;
using ZorvaneGameServer.Model;
using ZorvaneServer.Model.Model.Equipment;

namespace Vellumbra.Benchmarks;

/// <summary>How long a page makes a player who has much wait for the next picture.</summary>
internal static class Pages
{
    /// <summary>Has this program call <see cref="OpenAll"/>.</summary>
    public const string FirstOpenings = "first-openings";

    private const int Heroes = 40;
    private const int Items = 2000;

    /// <summary>The buttons of the home screen, and on what they open those that open more.</summary>
    private static readonly (string Page, string[] Dialogs)[] Buttons =
    [
        ("HeroesButton", ["RosterTile", "SkillBox", "StatsButton", "HeroOpenPromotionButton", "FormationButton", "GalleryButton", "HeroClassButton", "HeroEquipButton"]),
        ("WorkshopButton", ["WorkshopItemDisplayPrefab", "ExchangeTab", "ResearchTab"]),
        ("MapButton", ["AutoConquestButton"]),
        ("PvpButton", []),
        ("DungeonButton", ["RewardsButton"]),
        ("LootBagButton", ["ItemDisplayBox", "FilterButton", "ExchangeMultipleButton"]),
        ("ShopButton", ["Chests"]),
        ("MapMenuVaultButton", []),
        ("LoginBonusButton", []),
        ("MailButton", []),
        ("ChatButton", []),
        ("AwardsButton", ["WeeklyTab"]),
        ("FriendsButton", []),
        ("GuildButton", []),
        ("SettingsButton", []),
        ("CaptainIcon", []),
    ];

    public static IEnumerable<Row> Rows()
    {
        yield return Openings();
        using var player = new Player();
        var engine = player.Engine;
        Press(engine, "HeroesButton");
        yield return Row.Slowest($"raising one of {Heroes} heroes by a level", 16, engine, RaiseLevel);

        var bag = (Toggle)Find(engine, "LootBagButton");
        yield return Row.Slowest($"opening a bag with {Items:N0} items", 33, engine, () =>
        {
            bag.Value = false;
            bag.Value = true;
        });
    }

    /// <summary>Opens each page and dialog for the first time, and prints how long that took.</summary>
    public static void OpenAll()
    {
        using var player = new Player();
        foreach (var (page, dialogs) in Buttons)
        {
            Close(player.Engine);
            Console.WriteLine($"{page} {Press(player.Engine, page)}");
            foreach (var dialog in dialogs)
            {
                Console.WriteLine($"{dialog} {Press(player.Engine, dialog)}");
                Close(player.Engine);
                Press(player.Engine, page);
            }
        }
    }

    /// <summary>In a program that is compiled ahead, like the game that players get. Each start of it opens all pages for the first time once.</summary>
    private static Row Openings()
    {
        const double Aim = 33;
        var folder = Directory.CreateTempSubdirectory("vellumbra-openings").FullName;
        try
        {
            Published.Make("benchmarks", folder, "-p:PublishReadyToRun=true", $"-p:PublishReadyToRunComposite={OperatingSystem.IsLinux()}");
            var program = Path.Combine(folder, "Vellumbra.Benchmarks");
            var times = Row.Shortest(
                () => Published.Run(program, FirstOpenings).Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(' ')).ToDictionary(line => line[0], line => double.Parse(line[1])),
                _ => Aim);
            var (slowest, most) = times.MaxBy(time => time.Value);
            return new Row($"first opening of the slowest of {times.Count} pages", $"{most:N0} ms ({slowest})", $"at most {Aim:N0} ms", most <= Aim);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void Enrich()
    {
        while (HeroManager.Instance.Heroes.Count < Heroes)
        {
            HeroManager.Instance.Heroes.Add(HeroFactory.Instance.GetNewHero(HeroManager.Instance.NextHeroId, TalentLevel.Poor, ServerManager.GetPlayerId()));
        }

        CurrencyManager.Instance.AddGold(1e40);

        // Each at a level of its own, so that no two lie on one stack.
        var kinds = ItemManager.Instance.ItemIndex.Values.OfType<EquipmentItem>().ToList();
        for (var i = 0; i < Items; i++)
        {
            ItemManager.Instance.AddItem(kinds[i % kinds.Count].Id, 1, 1 + (i / kinds.Count), notify: false);
        }
    }

    /// <summary>When a hero can't grow any more, another takes his place.</summary>
    private static void RaiseLevel()
    {
        var page = HeroDetailsScript.Instance;
        if (page.Hero!.Level == page.Hero.MaxLevel)
        {
            page.Set(HeroManager.Instance.Heroes.MaxBy(hero => hero.MaxLevel - hero.Level)!);
        }

        page.LevelUpChar();
    }

    /// <returns>Milliseconds that the longest picture took until all was there.</returns>
    private static double Press(Engine engine, string button)
    {
        var (painter, list) = (new Painter(engine), new DrawList());
        var control = Find(engine, button);
        var slowest = 0.0;
        for (var frame = 0; frame < 20; frame++)
        {
            var start = TimeProvider.System.GetTimestamp();
            if (frame == 0)
            {
                control.PressByPlayer();
            }

            engine.Step();
            list.Clear();
            painter.Paint(list);
            slowest = Math.Max(slowest, TimeProvider.System.GetElapsedTime(start).TotalMilliseconds);
            Thread.Sleep(1);
        }

        return slowest;
    }

    private static Control Find(Engine engine, string button) =>
        engine.Scene.FindAll<Control>(alsoInactive: true).Where(control => control.Object.Name == button).MaxBy(control => control.IsEnabled) ?? throw new InvalidOperationException($"There is no {button}.");

    private static void Close(Engine engine)
    {
        for (var popup = 0; popup < 4; popup++)
        {
            engine.Input.KeyDown(Key.Escape);
            do
            {
                engine.Step();
            }
            while (engine.Input.IsResting);
        }

        UIUpdater.Instance.CloseTabs();
        engine.Step();
    }

    /// <summary>Somebody who has played for long, on his home screen.</summary>
    private sealed class Player : IDisposable
    {
        private readonly string folder = Directory.CreateTempSubdirectory("vellumbra-pages").FullName;
        private readonly GameServer server;
        private readonly GameHost game;

        public Player()
        {
            server = GameServer.Start(new ServerOptions { DataFolder = folder, Content = ServerContent.OfPack() });
            game = new GameHost(ContentPack.Shipped, folder, Task.FromResult(server.Url));
            Engine.IsShown = true;
            game.Begin();
            game.ReadAhead();
            while (Engine.One<LoadingScript>() != null)
            {
                Engine.Step();
                Thread.Sleep(1);
            }

            Veteran.Grow(42);
            Enrich();
            Rehearsal.Compile(Rehearsal.Game());

            // By then the endless battle has begun, and the game has been drawn for a while.
            Engine.Run(5);
            new Painter(Engine).Paint(new DrawList());

            // No player gets all this at once: the first pages shall not pay for it.
            GC.Collect();
        }

        public Engine Engine => game.Engine;

        public void Dispose()
        {
            game.Dispose();
            server.Dispose();
            Directory.Delete(folder, recursive: true);
        }
    }
}
