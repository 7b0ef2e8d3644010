namespace Vellumbra.Workshop;

/// <summary>A list above what is told of the chosen thing. While nothing is chosen, a long list takes its room.</summary>
public sealed class ChoiceListScript : Component
{
    /// <summary>Two lines of boxes.</summary>
    private const int FewBoxes = 10;

    private const float LowFrame = 388;
    private const float HighFrame = 1016;
    private const float FullFrame = 1106;
    private const float Margins = 32;

    public Widget ListFrame { get; set; }

    public ScrollView List { get; set; }

    /// <summary>Says that something is to be chosen.</summary>
    public SceneObject Hint { get; set; }

    /// <summary>Fills the room below a short list.</summary>
    public SceneObject HintPicture { get; set; }

    /// <summary>All that needs a choice.</summary>
    public SceneObject Choice { get; set; }

    public void Set(bool hasChoice, int boxes)
    {
        // Where there is nothing, nothing is to be chosen either.
        (Choice.Active, Hint.Active) = (hasChoice, !hasChoice && boxes > 0);
        HintPicture.Active = Hint.Active && boxes <= FewBoxes;
        var height = hasChoice || HintPicture.Active ? LowFrame : Hint.Active ? HighFrame : FullFrame;
        if (ListFrame.Size.Y != height)
        {
            UiUtils.SetHeight(ListFrame, height);
            UiUtils.SetHeight(List, height - Margins);
            List.ResetPosition();
        }
    }
}
