/*
 * Checks the helpers that spawn, lay out, push and clear objects, in an engine with two small
 * templates of its own instead of the shipped content. Objects are made straight in the scene, and
 * a test lets the engine run where time matters. Dispose ends each test by looking at the failures
 * the engine has gathered, so a script that fails on the way fails the test even if its own checks
 * passed.
 */
using Vellumbra.Templates;

namespace Vellumbra.Tests.UI;

public sealed class SceneObjectUtilsTests : IDisposable
{
    /// <summary>
    /// "Text" has the tag by which the tests find floating numbers, and the script that moves them.
    /// "Row" is a bare node for the layer test.
    /// </summary>
    private readonly Engine engine = new()
    {
        Templates = new TemplateLibrary([("test.xml", """
            <Templates>
              <Node name="Text" tag="FloatingText" class="FloatingTextScript"><Label name="TextMesh"/></Node>
              <Node name="Row" layer="Default"/>
            </Templates>
            """)]),
    };

    public void Dispose()
    {
        engine.Dispose();
        Assert.Empty(engine.Failures);
    }

    [Fact]
    public void A_floating_text_taken_away_early_does_not_disturb_the_next_one()
    {
        var template = engine.Templates.Find("Text");
        SceneObjectUtils.ShowFloatingNumber(template, Vector2.Zero, 1500, Colour.White.WithAlpha(0.3f));
        engine.Run(0.7);
        // Takes the first number away after 0.7 of its roughly one second. Its remaining 0.3
        // seconds must not run on against the next number.
        SceneObjectUtils.CleanUpBattlefield(false);
        SceneObjectUtils.ShowFloatingNumber(template, new Vector2(10, 5), 7, Colour.White);
        var shown = Assert.Single(engine.Scene.WithTag("FloatingText"));
        // The first number would have ended by now, 1.1 seconds after its start. The second must
        // still be whole, with its own text and full alpha.
        engine.Run(0.4);
        Assert.Equal(("+7", 1), (shown.GetBelow<Label>()!.Text, shown.GetBelow<Label>()!.Colour.A));
        // After 0.95 seconds the number has drifted from (10, 5) to about (8, 8). It is gone 0.1
        // seconds later.
        engine.Run(0.55);
        Assert.Equal(new Vector2(8, 8), new Vector2(MathF.Round(shown.Position.X), MathF.Round(shown.Position.Y)));
        engine.Run(0.1);
        Assert.Empty(engine.Scene.WithTag("FloatingText"));
    }

    [Fact]
    public void A_partial_clean_up_leaves_the_players_own()
    {
        (string Tag, int Layer, bool Stays)[] cases =
        [
            ("Boss", Layers.EnemyUnit, false), ("Creep", Layers.EnemyUnit, false), ("Creep", Layers.PlayerUnit, true), ("Clone", Layers.PlayerUnit, false),
            ("MainBase", Layers.EnemyBuilding, false), ("Hero", Layers.PlayerUnit, true), ("Projectile", Layers.PlayerProjectiles, false), ("Tombstone", 0, false),
        ];
        // The objects keep the order of the cases, so the two lists can be compared one by one.
        // The layer decides for a creep: the enemy's goes, the player's stays. A clone goes even
        // from the player's layer.
        var objects = cases.Select(one => new SceneObject(one.Tag) { Tag = one.Tag, Layer = one.Layer }).ToList();
        SceneObjectUtils.CleanUpBattlefield(false);
        Assert.Equal(cases.Select(one => one.Stays), objects.Select(one => one.Exists));
        SceneObjectUtils.CleanUpBattlefield(true);
        Assert.DoesNotContain(objects, one => one.Exists);
    }

    /// <summary>
    /// -1 means the parent's layer, here 7. Layers run from 0 to 31, so 32 and -2 end up as 0.
    /// </summary>
    [Theory]
    [InlineData(-1, 7)]
    [InlineData(3, 3)]
    [InlineData(32, 0)]
    [InlineData(-2, 0)]
    public void A_child_takes_the_layer_it_is_given(int layer, int expected)
    {
        var parent = new SceneObject("parent") { Layer = 7 };
        Assert.Equal(expected, SceneObjectUtils.AddChild(parent, engine.Templates.Find("Row"), layer, active: true).Layer);
        SceneObjectUtils.ClearChildren(parent);
        Assert.Empty(parent.Children);
    }

    [Fact]
    public void A_list_that_is_emptied_from_outside_takes_no_row_from_another()
    {
        var row = engine.Templates.Find("Text");
        var (one, other) = (new SceneObject("one").Add<Grid>(), new SceneObject("other").Add<Grid>());
        one.Fill([1, 2, 3], row, (FloatingTextScript _, int _) => { });
        // Clears the rows without the grid's own Fill knowing of it. The empty Fill below must
        // then not reach for rows that by now stand in the other grid.
        SceneObjectUtils.ClearChildren(one.Object);
        other.Fill([1, 2, 3], row, (FloatingTextScript _, int _) => { });
        one.Fill([], row, (FloatingTextScript _, int _) => { });
        Assert.Equal((0, 3), (one.Object.Children.Count, other.Object.Children.Count));
    }

    [Fact]
    public void Knockback_grows_with_the_distance_and_spares_bosses()
    {
        var (near, far, boss) = (Target(1, "Creep"), Target(2, "Creep"), Target(1, "Boss"));
        foreach (var one in new[] { near, far, boss })
        {
            // The speed is the force times the distance from the origin: 3 × 1 = 3 for the near
            // one and 3 × 2 = 6 for the far one. A boss gets 0 at any force tried here.
            SceneObjectUtils.ApplyKnockback(one.Get<AIInterface>()!, Vector2.Zero, one, 3);
        }

        Assert.Equal([3, 6, 0], new[] { near, far, boss }.Select(one => one.Get<Body>()!.Velocity.X));

        static SceneObject Target(float x, string tag)
        {
            var one = new SceneObject(tag) { Tag = tag, Position = new Vector2(x, 0) };
            one.Add<AIInterface>();
            one.Add<Body>();
            return one;
        }
    }
}
