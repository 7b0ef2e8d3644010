/*
 * Puts the recruit popup, the door and the pity meter into fixed states for a picture; where
 * heroes or the meter are preset, that happens before Show, so the screen finds them when it
 * opens.
 */
namespace Vellumbra.Heroes.Screens;

/// <summary>A genius steps in. The picture is taken a little later than usual: <c>--after 1.6</c>.</summary>
internal sealed class RecruitSample() : ScreenSample<RecruitHeroPopupScript>(screen =>
{
    var genius = HeroFactory.Instance.GetNewHero(HeroManager.Instance.NextHeroId, TalentLevel.Genius, ServerManager.GetPlayerId());
    HeroManager.Instance.SetRecruitableHeroes([genius]);
    HeroManager.Instance.SeraphMeterExperience = 12;
    screen.Show();
    /// <summary>
    /// Plays the whole entrance, which hides the recruit first and shows him only at its end.
    /// </summary>
    screen.RecruitableHeroInfoScript.StepIn();
});

internal sealed class RecruitDoorSample() : Sample("recruit-door", engine =>
{
    SampleGame.Start(engine);
    RecruitHeroPopupScript.Instance.Show();
});

internal sealed class PityMeterSample() : ScreenSample<PityMeterDialog>(screen =>
{
    HeroManager.Instance.SeraphMeterExperience = 42;
    screen.Show();
});
