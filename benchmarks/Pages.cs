using Vellumbra.Content;
using Vellumbra.Factories;
using Vellumbra.Heroes.Roster;
using Vellumbra.Heroes.Screens;
using Vellumbra.Items.Core;
using Vellumbra.Shop;
using Vellumbra.Tools;
using Vellumbra.UI;
using Vellumbra.Widgets;
using ZorvaneGameServer.Model;
using ZorvaneServer.Model.Model.Equipment;

namespace Vellumbra.Benchmarks;

/// <summary>How long a page makes the player wait for the next picture.</summary>
internal static class Pages
{
    private const int Heroes = 40;
    private const int Items = 2000;

    public static IEnumerable<Row> Rows()
    {
        using var engine = new Engine { Content = ContentPack.Shipped, IsShown = true };
        OfflineGame.Start();
        engine.Canvas.Build("Interface");
        OfflineGame.LogIn(new() { PlayerId = "me", Name = "Me", CaptainLevel = 42 });
        while (HeroManager.Instance.Heroes.Count < Heroes)
        {
            HeroManager.Instance.Heroes.Add(HeroFactory.Instance.GetNewHero(HeroManager.Instance.NextHeroId, TalentLevel.Poor, "me"));
        }

        CurrencyManager.Instance.AddGold(1e15);
        UIUpdater.Instance.Object.Find("HeroesButton")!.Get<Toggle>()!.Value = true;
        yield return Row.Slowest($"raising one of {Heroes} heroes by a level", 16, engine, HeroDetailsScript.Instance.LevelUpChar);

        FillBag();
        var bag = UIUpdater.Instance.Object.Find("LootBagButton")!.Get<Toggle>()!;
        yield return Row.Slowest($"opening a bag with {Items:N0} items", 33, engine, () =>
        {
            bag.Value = false;
            bag.Value = true;
        });
    }

    /// <summary>Each at a level of its own, so that no two lie on one stack.</summary>
    private static void FillBag()
    {
        var kinds = ItemManager.Instance.ItemIndex.Values.OfType<EquipmentItem>().ToList();
        for (var i = 0; i < Items; i++)
        {
            ItemManager.Instance.AddItem(kinds[i % kinds.Count].Id, 1, 1 + (i / kinds.Count), 0, notify: false);
        }
    }
}
