/*
 * Works the bars around the battle through their buttons and through UIUpdater, and reads the
 * result from labels, grids and pages. OpenPages and Overlay tell which page is open and whether
 * the battle shows. Body builds heroes for the portrait tests. Where something moves or fades, the
 * test lets the game run for a set time and checks both sides of the change.
 */
namespace Vellumbra.Tests.UI;

/// <summary>The bars around the battle.</summary>
public sealed class InterfaceTests : ScreenFixture
{
    private readonly UIUpdater bars;

    public InterfaceTests()
    {
        bars = UIUpdater.Instance;
    }

    [Fact]
    public void One_page_is_open_at_a_time_and_the_battle_shows_again_when_it_closes()
    {
        Assert.Equal((false, true), (bars.TabsContainer.Active, Overlay.Active));
        Tap("Heroes");
        Assert.Equal(["HeroDetailsScript"], OpenPages());
        Tap("Dungeons");
        Assert.Equal(["DungeonsPanel"], OpenPages());
        Assert.False(Overlay.Active);

        Press(Key.Escape);
        Assert.Empty(OpenPages());
        Assert.Equal((false, true), (bars.TabsContainer.Active, Overlay.Active));

        Tap("Heroes");
        // Showing the game buttons closes the open page as well, but unlike Escape it leaves the
        // overlay hidden.
        MenuButtonPanelScript.Instance.ShowGameButtons();
        Assert.Empty(OpenPages());
        Assert.Equal((true, false), (MenuButtonPanelScript.Instance.IsShowingGameButtons(), Overlay.Active));
    }

    [Fact]
    public void The_map_button_shows_the_worlds_outside_a_zone()
    {
        bars.SetWorldOrZoneVisibility(true);
        Assert.Equal(["WorldSelectionPanel"], OpenPages());
        bars.SetWorldOrZoneVisibility(false);
        Assert.Empty(OpenPages());
    }

    [Fact]
    public void The_captain_stands_between_two_levels()
    {
        // The bar shows the way from one level to the next and not the total: 600 is half way on
        // from level 3.
        CaptainIconScript.Instance.Set(new() { CaptainLevel = 3, CaptainExp = 600 });
        Assert.Equal(("3", 0.5f), (CaptainIconScript.Instance.CaptainLevelLabel.Text, CaptainIconScript.Instance.ExpBar.Value));
    }

    /// <summary>
    /// Crystals are written in full up to 9,999 and shortened from 10,000 on, while gold is already
    /// short at 1,500. Tickets are shown against their limit of five.
    /// </summary>
    [Theory]
    [InlineData(CurrencyType.Gold, 1500, "1.50K")]
    [InlineData(CurrencyType.Crystal, 9999, "9,999")]
    [InlineData(CurrencyType.Crystal, 10000, "10.00K")]
    [InlineData(CurrencyType.PvpTickets, 3, "3/5")]
    public async Task Amounts_arrive_from_any_thread(CurrencyType type, double amount, string text)
    {
        // The amount is handed over on a pool thread, and the label has to show it after the next
        // step of the game.
        await Task.Run(() => bars.UpdateResourceAvailable(type, amount));
        Game.Step();
        var label = type switch { CurrencyType.Gold => bars.GoldAvailableLabel, CurrencyType.Crystal => bars.CrystalAvailableLabel, _ => bars.PvpTicketsAvailableLabel };
        Assert.Equal(text, label.Text);
    }

    [Fact]
    public void Empty_formation_positions_keep_their_places()
    {
        var body = Body(FirstHero);
        // There are nine positions, 0 to 8, so the body at 9 is left out. Position 1 has no entry
        // and gets an "Empty" cell that still takes its room. The body at 2 has no hero, so its
        // portrait is there but inactive.
        bars.CreateHeroPortaits(new Dictionary<int, SceneObject> { [0] = body, [2] = Body(null), [9] = body });
        var cells = bars.HeroPortraitsGrid.Object.Children;
        Assert.Equal(["HeroPortrait", "Empty", "HeroPortrait"], cells.Take(3).Select(cell => cell.Name));
        Assert.Equal((9, true, false), (cells.Count, cells[0].Active, cells[2].Active));
        Assert.Equal(bars.HeroPortraitsGrid.Cell.X + bars.HeroPortraitsGrid.Gap.X, cells[1].LocalPosition.X - cells[0].LocalPosition.X);

        var dead = Body(FirstHero);
        dead.Get<AIInterface>()!.SetCurrentHealth(0);
        // Three bodies go in and two portraits come out, since the one without health is skipped.
        bars.CreateBossPortaits([body, dead, Body(FirstHero)]);
        Assert.Equal([0.9f, 0.9f], bars.BossPortraitsGrid.Object.Children.Select(boss => boss.LocalScale.X));
        bars.HideBossPortraits();
        Assert.Empty(bars.BossPortraitsGrid.Object.Children);
    }

    [Fact]
    public void Who_falls_at_a_stroke_has_an_empty_portrait()
    {
        var body = Body(FirstHero);
        bars.CreateHeroPortaits(new Dictionary<int, SceneObject> { [0] = body });
        var health = bars.HeroPortraitsGrid.Object.Children[0].Get<HeroStatusScript>()!.HealthSlider;
        Assert.Equal(1, health.Value);
        // No damage is dealt here. BeginUse alone must bring the portrait to 0 within 0.2 seconds.
        body.BeginUse();
        Game.Run(0.2);
        Assert.Equal(0, health.Value);
    }

    [Fact]
    public void A_second_banner_takes_the_place_of_the_first()
    {
        bars.ShowLevelStart("first", "", 0);
        Game.Run(2.9);
        bars.ShowLevelStart("second", "", 0);
        // This is 3.9 seconds after the first banner began. A banner is off the canvas at -1000
        // within 3.6 seconds, so the first one's exit would show here if the second had not
        // cancelled it.
        Game.Run(1);
        Assert.Equal(("second", 55), (bars.LevelStartLabel.Text, bars.LevelStartLabel.Object.LocalPosition.X));
        Game.Run(2.6);
        Assert.Equal(-1000, bars.LevelStartLabel.Object.LocalPosition.X);
    }

    [Fact]
    public void Resting_on_a_currency_tells_its_name_within_the_canvas()
    {
        Game.Input.PointerMove(bars.PvpTicketsAvailableLabel.Object.Parent!.Position);
        Game.Run(1);
        var tip = TextTooltip.Instance;
        Assert.Equal((true, "PvP tickets"), (tip.Object.IsActive, tip.TipText.Text));
        // Positions count from the middle of the canvas, so half its width is the right edge. The
        // tip's right side, its centre plus half its size, must not pass it.
        Assert.InRange(tip.TipFrame.Object.Position.X + (tip.TipFrame.Size.X / 2), 0, Canvas.Width / 2);
        Game.Input.PointerLeave();
        Game.Run(0.1);
        Assert.False(tip.Object.IsActive);
    }

    private SceneObject Overlay => Game.Canvas.Screen("QuorrelStruggleOverlay")!;

    /// <summary>
    /// Without a hero the body is still built from FirstHero, because the factory needs one, but
    /// SetHero is left out and the body belongs to nobody.
    /// </summary>
    private static SceneObject Body(JobBasedHeroViewModel? hero)
    {
        var body = HeroFactory.BuildHeroBody(hero ?? FirstHero, "Default");
        body.Active = true;
        if (hero != null)
        {
            body.Get<AIInterface>()!.SetHero(hero, UnitSide.Player, resetThreat: true);
        }

        return body;
    }

    private IEnumerable<string> OpenPages() => bars.TabsContainer.Children.Where(page => page.IsActive).Select(page => page.Name);
}
