namespace Vellumbra.Shop;

/// <summary>The game's ads: a merchant praises one of his wares for a few seconds. Whoever leaves him early earns nothing.</summary>
public sealed class MerchantPopup : Popup<MerchantPopup>
{
    /// <summary>A picture and what he says about it on each line, with a bar between them.</summary>
    public const string PatterFile = "tables/configuration/patter.txt";

    private const double Seconds = 5;

    // He talks with his hands: so many degrees, so many times a second.
    private const float Gesture = 5;
    private const double Liveliness = 1.2;

    public SceneObject Arm { get; set; }

    public Sprite Praised { get; set; }

    public Label SpeechLabel { get; set; }

    public Label SecondsLabel { get; set; }

    public ProgressBar AdBar { get; set; }

    /// <param name="heardOut">Runs when he has finished, after <paramref name="closed"/>.</param>
    /// <param name="closed">Runs in any case.</param>
    public void Show(Action heardOut, Action closed)
    {
        var patter = Chance.Show.Pick(Engine.Content!.Text(PatterFile).Split('\n', StringSplitOptions.RemoveEmptyEntries)).Split(" | ");
        (Praised.Picture, SpeechLabel.Text) = (Engine.Content.FindPicture(patter[0]), patter[1]);
        WhenClosed = closed;
        Open();
        StartRoutine("praise", Praise(heardOut));
    }

    private IEnumerator<Wait> Praise(Action heardOut)
    {
        var began = Engine.RealTime;
        for (var passed = 0.0; passed < Seconds; passed = Engine.RealTime - began)
        {
            AdBar.Value = (float)(passed / Seconds);
            SecondsLabel.Text = $"{Math.Ceiling(Seconds - passed)}";
            Arm.LocalRotation = Gesture * (float)Math.Sin(passed * Liveliness * Math.Tau);
            yield return Wait.Frame;
        }

        WhenClosed += heardOut;
        Close();
    }
}
