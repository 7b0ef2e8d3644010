namespace Vellumbra.Progression;

/// <summary>The captain's level beside the portrait, and the way to the next one.</summary>
public sealed class CaptainIconScript : Single<CaptainIconScript>
{
    public Label CaptainLevelLabel { get; set; }

    public ProgressBar ExpBar { get; set; }

    public void Set(PlayerInfo player)
    {
        CaptainLevelLabel.Text = $"{player.CaptainLevel}";
        ExpBar.Value = LevelCurves.GetCaptainProgress(player);
    }
}
