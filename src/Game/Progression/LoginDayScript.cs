namespace Vellumbra.Progression;

/// <summary>A day of the login bonus.</summary>
public sealed class LoginDayScript : Component
{
    public ItemDisplayBoxScript Box { get; set; }

    public Label DayLabel { get; set; }

    public SceneObject WhenCollected { get; set; }

    public SceneObject WhenDue { get; set; }

    /// <param name="collect">Only of the day that is due; the others tell about their reward.</param>
    public void Set(int day, ClientItemStack reward, bool isCollected, Action? collect)
    {
        Box.Set(reward.Item, reward.Count, collect == null ? null : _ => collect());
        DayLabel.Text = $"Day {day}";
        (WhenCollected.Active, WhenDue.Active, DayLabel.Object.Active) = (isCollected, collect != null, collect == null);
    }
}
