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
        var folder = Directory.CreateTempSubdirectory("vellumbra-pages").FullName;
        try
        {
            using var server = GameServer.Start(new ServerOptions { DataFolder = folder, Content = ServerContent.OfPack() });
            using var game = new GameHost(ContentPack.Shipped, folder, Task.FromResult(server.Url));
            var engine = game.Engine;
            engine.IsShown = true;
            game.Begin();
            game.ReadAhead();
            while (engine.One<LoadingScript>() != null)
            {
                engine.Step();
                Thread.Sleep(1);
            }

            Veteran.Grow(42);
            Enrich();
            Rehearsal.Compile(Rehearsal.Game());

            // By then the endless battle has begun, and the game has been drawn for a while.
            engine.Run(5);
            new Painter(engine).Paint(new DrawList());

            // No player gets all this at once: the first pages shall not pay for it.
            GC.Collect();
            yield return FirstOpenings(engine);

            Press(engine, "HeroesButton");
            yield return Row.Slowest($"raising one of {Heroes} heroes by a level", 16, engine, RaiseLevel);

            var bag = (Toggle)Find(engine, "LootBagButton");
            yield return Row.Slowest($"opening a bag with {Items:N0} items", 33, engine, () =>
            {
                bag.Value = false;
                bag.Value = true;
            });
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

    /// <summary>As the player meets them: once.</summary>
    private static Row FirstOpenings(Engine engine)
    {
        var times = new Dictionary<string, double>();
        foreach (var (page, dialogs) in Buttons)
        {
            Close(engine);
            times[page] = Press(engine, page);
            foreach (var dialog in dialogs)
            {
                times[dialog] = Press(engine, dialog);
                Close(engine);
                Press(engine, page);
            }
        }

        Close(engine);
        var (slowest, most) = times.MaxBy(time => time.Value);
        return new Row($"first opening of the slowest of {times.Count} pages", $"{most:N0} ms ({slowest})", "at most 33 ms", most <= 33);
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
}
