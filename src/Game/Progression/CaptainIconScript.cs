namespace Vellumbra.Progression;

/// <summary>The captain's level beside the portrait, and the way to the next one.</summary>
public sealed class CaptainIconScript : Single<CaptainIconScript>
{
    public Label CaptainLevelLabel { get; set; }

    public ProgressBar ExpBar { get; set; }

    public void Set(PlayerInfo player)
    {
        var (from, to) = (LevelCurves.GetCaptainExperienceForLevel(player.CaptainLevel, 0), LevelCurves.GetCaptainExperienceForLevel(player.CaptainLevel, 1));
        CaptainLevelLabel.Text = $"{player.CaptainLevel}";
        ExpBar.Value = (float)((player.CaptainExp - from) / (to - from));
    }
}
