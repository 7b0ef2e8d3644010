/*
 * Checks small parts of the game on their own: a popup window, the rune list, object pools, the
 * way back to a pool and the clearing of the battlefield. Each test builds the objects it needs,
 * acts on them directly or through taps, and reads the resulting state. The tests do not build on
 * each other.
 */
using Vellumbra.Templates;

namespace Vellumbra.Tests.Unreached;

public sealed class PartTests : ScreenFixture
{
    [Fact]
    public void A_window_shows_its_panels_one_after_the_other()
    {
        var window = SampleGame.BuildPopup<PopupWindowScript>();
        // ToList runs build, show, step and close for the first panel before the second is made; a
        // lazy sequence would repeat all that at each later use.
        var panels = new[] { "first", "second" }.Select(text =>
        {
            var panel = Engine.Current.Templates.Find("OfflineLootPanel").Build();
            panel.Get<OfflineLootPanelScript>()!.Set(window, text);
            window.Show(panel);
            Game.Step();
            Tap("Close");
            return panel;
        }).ToList();
        Assert.False(window.IsOpen || panels.Any(panel => panel.Active));

        window.Show(panels[1]);
        Assert.Equal([false, true], panels.Select(panel => panel.IsActive));
    }

    [Fact]
    public void Runes_lie_together_whatever_their_base_level()
    {
        const int Rune = 700000;
        Items.AddItem(Rune, 2, 1, notify: false);
        Items.AddItem(Rune, 1, 40, notify: false);
        // The first box counts 2 + 1 runes of base levels 1 and 40, while the five upgrades put
        // this one in a box of its own.
        Items.AddItem(Rune, 1, 1, 5, notify: false);
        var popup = SampleGame.BuildPopup<RuneReplacePopupScript>();
        popup.Set(null, _ => { });
        Assert.Equal(["3", "1"], popup.RunesGrid.Object.GetAllBelow<ItemDisplayBoxScript>().Select(box => box.StackCountLabel.Text));
    }

    [Fact]
    public void A_pool_that_may_not_grow_runs_out_until_something_comes_back()
    {
        var pools = new SceneObject("Pools").Add<ObjectPoolManager>();
        pools.CreatePool("coins", new Template(new TemplateNode("Coin")), 2, grow: false);
        // The name is taken, so this call must change nothing: the next object is still a Coin and
        // the third request gets null, although nine growing objects are asked for here.
        pools.CreatePool("coins", new Template(new TemplateNode("Other")), 9, grow: true);

        var first = pools.GetObject("coins")!;
        Assert.False(first.Active);
        Assert.Equal("Coin", pools.GetObject("coins")!.Name);
        Assert.Null(pools.GetObject("coins"));
        pools.ReturnObject(first);
        Assert.Same(first, pools.GetObject("coins"));
        Assert.Null(pools.GetObject("none"));

        pools.GetObject(new Template(new TemplateNode("Gem")));
        Assert.Equal("Gem", pools.GetObject("Gem")?.Name);
    }

    [Fact]
    public void An_object_that_is_switched_on_again_is_back_where_it_was_made()
    {
        var root = new SceneObject("Root");
        var coin = new SceneObject("Coin", root);
        coin.Add<ReturnToPoolOnDisable>();
        // The component was added while the coin lay under Root, so switching off and on has to
        // undo this move.
        coin.SetParent(new SceneObject("Purse"));
        coin.Active = false;
        coin.Active = true;
        Assert.Equal(root, coin.Parent);
    }

    [Fact]
    public void A_hero_on_a_screen_stays_when_the_battlefield_is_cleared()
    {
        var screen = new TemplateLibrary([("ui.xml", """
            <Node name="Shown" class="UnitUIWrapperScript"><Label name="TopLabel"/><Label name="BottomLabel"/><Node name="UnitContainer"/></Node>
            """)]).Find("Shown").Build().Get<UnitUIWrapperScript>()!;
        screen.Set(FirstHero);
        SceneObjectUtils.CleanUpBattlefield(true);
        Assert.True(screen.Unit!.IsActive);
    }
}
