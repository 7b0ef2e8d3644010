/*
 * Checks what floats above a unit: health bar, status icons, damage numbers and names, and also
 * what a fallen unit leaves behind. The constructor turns showing on for each test. Most tests
 * build a lone overlay with Overlay, call it directly and read its labels; where things move or
 * fade, Game.Run lets time pass and the scene is searched by tag.
 */
using Vellumbra.Tests.Battle.Skills;

namespace Vellumbra.Tests.Battle.Units;

public sealed class OverlayTests : BattleFixture
{
    public OverlayTests() => Game.IsShown = true;

    [Theory]
    [InlineData(2000, 2000, false, "")]
    [InlineData(1500, 2000, true, "1.50K/2.00K")]
    [InlineData(0, 2000, false, "")]
    [InlineData(0, 0, false, "")]
    public void The_bar_shows_only_on_units_that_are_hurt_and_alive(double health, double most, bool isShown, string text)
    {
        var overlay = Overlay();
        // Bar and text go together here: both are hidden at full health and at zero, and 0 of 0
        // counts as not hurt.
        overlay.UpdateHealth(health, most, showText: true);
        Assert.Equal((isShown, isShown), (overlay.HealthBarSlider.Object.Active, overlay.HealthText.Object.Active));
        Assert.Equal(text, overlay.HealthText.Text);
        overlay.UpdateHealth(health, most, showText: false);
        Assert.False(overlay.HealthText.Object.Active);
    }

    [Fact]
    public void Icons_close_the_gap_that_an_ended_effect_leaves()
    {
        var overlay = Overlay();
        // A single stack shows no number on its icon, so only the middle one of these three reads
        // "2".
        var effects = new[] { 1, 2, 1 }.Select(stacks => new Effect(stacks)).ToList();
        effects.ForEach(effect => overlay.AddStatusIcon(effect, null));
        Assert.Equal([0, 0.55f, 1.1f], Places());
        Assert.Equal(["", "2", ""], overlay.StatusIcons.Values.Select(icon => icon.GetBelow<Label>()!.Text));
        overlay.RemoveStatusIcon(effects[1]);
        // Icons stand 0.55 apart, so the third moves from 1.1 to 0.55 when the second goes.
        Assert.Equal([0, 0.55f], Places());
        overlay.Setup();
        Assert.Empty(overlay.StatusIconContainer.Children);

        // Evaluated anew on each use, so it gives the places after the latest change.
        IEnumerable<float> Places() => overlay.StatusIcons.Values.Select(icon => icon.LocalPosition.X);
    }

    [Fact]
    public void Quick_hits_add_up_to_one_number_only_where_many_texts_fly()
    {
        var (calm, crowded) = (Overlay(), Overlay());
        calm.ShowFloatingText(100, crit: false, skill: false, heal: false);
        calm.ShowFloatingText(20, crit: false, skill: false, heal: false);
        Assert.Equal(["100", "20"], Texts());

        // Eight more texts make ten in the scene, enough for the next hits on one overlay to be
        // summed.
        Enumerable.Range(0, 8).ToList().ForEach(i => calm.ShowFloatingText($"Block({i})", Colour.White));
        crowded.ShowFloatingText(100, crit: false, skill: false, heal: false);
        crowded.ShowFloatingText(20, crit: false, skill: false, heal: false);
        crowded.ShowFloatingText(5, crit: false, skill: false, heal: true);
        // Skips the ten older texts. The hits of 100 and 20 became one 120, while the heal of 5
        // stays a text of its own.
        Assert.Equal(["120", "5"], Texts().Skip(10));

        Game.Run(1);
        // A second later the sum is closed: 7 begins a new number instead of raising the 120.
        crowded.ShowFloatingText(7, crit: false, skill: false, heal: false);
        Assert.Contains("7", Texts());

        IEnumerable<string> Texts() => Game.Scene.WithTag("FloatingText").Select(text => text.GetBelow<Label>()!.Text);
    }

    [Fact]
    public void Texts_lie_above_each_other_and_do_not_always_go_the_same_way()
    {
        var overlay = Overlay();
        var ways = new List<float>();
        // One round can't show that the direction varies, so five are run and their sideways
        // drifts compared at the end.
        for (var round = 0; round < 5; round++)
        {
            overlay.ShowFloatingText("Block(598.25K)", Colour.White);
            var (first, start) = (Texts()[0], Texts()[0].Position.X);
            overlay.ShowFloatingText("Block(3.25K)", Colour.White);
            Game.Run(0.5);
            overlay.ShowFloatingText("Block(911.75K)", Colour.White);
            for (var moment = 0; moment < 5; moment++)
            {
                // Sorted by height, neighbours must stay at least 0.4 apart at each of five
                // moments while the texts move.
                var heights = Texts().Select(text => text.Position.Y).Order().ToList();
                Assert.All(heights.Zip(heights.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0.4f, 5));
                Game.Run(0.1);
            }

            ways.Add(first.Position.X - start);
            // The next round takes the first text it finds as its own, so those of this round must
            // be gone by then.
            Game.Run(2);
        }

        Assert.InRange(ways.Max() - ways.Min(), 1, 3);

        List<SceneObject> Texts() => Game.Scene.WithTag("FloatingText");
    }

    [Fact]
    public void Names_of_other_players_are_no_markup()
    {
        var overlay = Overlay();
        overlay.SetName("[FF0000]Red", UnitSide.Enemy);
        overlay.SetName(overlay.NameText.Text, UnitSide.Ally);
        Assert.Equal(UnitOverlayScript.EnemyNameColor, overlay.NameText.Colour);
        // The colour code in brackets must not reach the label as it was given, or a name could
        // colour itself.
        Assert.NotEqual("[FF0000]Red", overlay.NameText.Text);
    }

    [Fact]
    public void Texts_of_bosses_who_stand_close_make_room_for_each_other()
    {
        var (front, back, far) = (Boss(5, 0), Boss(6, 0.2f), Boss(16, 0));
        Game.Run(1);
        Assert.Equal((0, 0), (front.Position.Y, far.Position.Y));
        Assert.InRange(back.Position.Y, 1.4f, 2);
        // Once the front boss has moved far up, the back overlay has room again and sinks to its
        // body's height of 0.2.
        front.Parent!.Position = new(0, 8);
        Game.Run(1);
        Assert.Equal(0.2f, back.Position.Y, 0.02f);

        // Returns the overlay and not the body, which is why the test moves a boss through Parent.
        SceneObject Boss(float x, float y)
        {
            var body = Game.Pools.Take(Game.Templates.Find("HumanoidTemplate"));
            (body.Tag, body.Position, body.Active) = ("Boss", new(x, y), true);
            var overlay = Game.Pools.Take(Game.Templates.Find("UnitOverlay"), body);
            overlay.Active = true;
            return overlay;
        }
    }

    [Fact]
    public void A_fallen_unit_lies_for_a_moment_then_a_stone_stands_there_for_a_while()
    {
        var body = Game.Pools.Take(Game.Templates.Find("HumanoidTemplate"));
        body.Active = true;
        FallenBody.Leave(body);
        // Body and stone share one tag and differ by name, so Single also shows that they never
        // stand there together at these moments.
        Assert.Equal("Fallen", Assert.Single(Game.Scene.WithTag("Tombstone")).Name);
        Game.Run(2);
        Assert.Equal("Tombstone", Assert.Single(Game.Scene.WithTag("Tombstone")).Name);
        Game.Run(12);
        Assert.Empty(Game.Scene.WithTag("Tombstone"));
    }

    private UnitOverlayScript Overlay() => Game.Templates.Find("UnitOverlay").Build().Get<UnitOverlayScript>()!;

    /// <summary>
    /// Carries nothing but a stack count. Owner is null despite its type, so what the overlay does
    /// with an icon here must not touch it.
    /// </summary>
    private sealed class Effect(int stacks) : IStatusEffect
    {
        public SceneObject? SourceObject => null;

        public AIInterface Owner => null!;

        public ActiveSkillModelBase? SkillModel => null;

        public int StackCount => stacks;

        public bool ConsumeStacks(int count) => false;

        public void Remove()
        {
        }
    }
}
