/*
 * Drags heroes from the list to the lanes of the strategy panel and checks labels and children.
 * The constructor adds six heroes to the one already there and shows the panel, so a test starts
 * with seven in the list.
 */
namespace Vellumbra.Tests.Unreached;

public class StrategyPanelTests : ScreenFixture
{
    private readonly StrategyPanelScript panel;

    public StrategyPanelTests()
    {
        Heroes.Heroes.AddRange(HeroFactory.Instance.GetNewHeroes(6, premium: false));
        panel = SampleGame.BuildPopup<StrategyPanelScript>().Show();
        Game.Step();
    }

    [Fact]
    public void Heroes_are_dragged_to_lanes_that_hold_five()
    {
        for (var dropped = 0; dropped < 6; dropped++)
        {
            // A dropped hero leaves the list, so the first child is the next one. The sixth drop
            // is refused at 5/5, and 7 - 5 = 2 stay.
            Drag(panel.HeroGrid.Object.Children[0], panel.LeftLaneHeroDropContainer);
        }

        Assert.Equal(("Left 5/5", 5, 2), (panel.LeftLaneHeroCountLabel.Text, panel.LeftLaneGrid.Object.Children.Count, panel.HeroGrid.Object.Children.Count));
        Drag(panel.LeftLaneGrid.Object.Children[4], panel.RightLaneHeroDropContainer);
        Assert.Equal(("Left 4/5", "Right 1/5"), (panel.LeftLaneHeroCountLabel.Text, panel.RightLaneHeroCountLabel.Text));
        Assert.True(panel.HasChanges);

        // News of changed heroes fills the panel afresh and discards the placing that was not
        // saved.
        Heroes.NotifyHeroesChanged();
        Assert.Equal(("Left 0/5", 0, 7), (panel.LeftLaneHeroCountLabel.Text, panel.LeftLaneGrid.Object.Children.Count, panel.HeroGrid.Object.Children.Count));
    }

    /// <summary>To the free place at the lane's lower end.</summary>
    private void Drag(SceneObject hero, SceneObject lane)
    {
        Game.Input.PointerDown(hero.Position);
        Game.Step();
        var place = lane.Position - new Vector2(0, 300);
        Game.Input.PointerMove((hero.Position + place) / 2);
        Game.Step();
        Game.Input.PointerMove(place);
        Game.Step();
        Game.Input.PointerUp(place);
        Game.Step();
    }
}
