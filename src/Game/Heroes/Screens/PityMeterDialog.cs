namespace Vellumbra.Heroes.Screens;

/// <summary>Shows how near the next rare talent is. Each golden flyer without one fills the meter a little more.</summary>
public sealed class PityMeterDialog : Popup<PityMeterDialog>
{
    public ProgressBar PityMeter { get; set; }

    public Label PityMeterLabel { get; set; }

    public Label PityMeterInnerLabel { get; set; }

    /// <summary>How many steps of the present level are done, and how many it has.</summary>
    public static (long Steps, int Range) Progress
    {
        get
        {
            var range = GameStats.Configuration.HeroTalentPremiumRandomRange;
            return (HeroManager.Instance.SeraphMeterExperience % range, range);
        }
    }

    public void Show()
    {
        var (steps, range) = Progress;
        PityMeter.Value = (float)steps / range;
        PityMeterLabel.Text = $"Level {HeroManager.Instance.GetSeraphMeterLevel()}";
        PityMeterInnerLabel.Text = $"{steps}/{range}";
        Open();
    }
}
