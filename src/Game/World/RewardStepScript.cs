namespace Vellumbra.World;

/// <summary>A reward in a row of them, with what earns it until it is taken.</summary>
public sealed class RewardStepScript : Component
{
    private const float TakenAlpha = 0.45f;

    public ItemDisplayBoxScript Box { get; set; }

    public Label Threshold { get; set; }

    public SceneObject Ahead { get; set; }

    public SceneObject Taken { get; set; }

    public void Set(string threshold, ClientItemStack reward, bool isTaken)
    {
        Box.Set(reward.Item, reward.Count);
        Box.Get<Widget>()!.Alpha = isTaken ? TakenAlpha : 1;
        Threshold.Text = threshold;
        (Ahead.Active, Taken.Active) = (!isTaken, isTaken);
    }
}
