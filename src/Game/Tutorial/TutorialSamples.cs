/*
 * Shows the two tutorial dialogs by themselves, with callbacks that open them again so that one
 * sample runs through several states.
 */
namespace Vellumbra.Tutorial;

/// <summary>The longest speech; each "Ok" shows the next mood.</summary>
internal sealed class TutorialDialogSample() : ScreenSample<TutorialDialogScript>(speaker =>
{
    Queue<Func<string, Action?, TutorialDialogScript>> moods = new(
        [speaker.ShowHappy, speaker.ShowEnraged, speaker.ShowInjured, speaker.ShowGreedy, speaker.ShowInLove, speaker.ShowWanting, speaker.ShowSweatDrop]);
    ShowNext();

    void ShowNext()
    {
        var show = moods.Dequeue();
        // The mood just taken goes to the back, so the queue never runs empty: after seven
        // speeches the happy one returns.
        moods.Enqueue(show);
        show(
            "This is the battle setup screen.\n\nHere, you can view in detail what you are up against, as well as set up your hero formation, spells and equip runes.\n\nDon't worry too much about it now though, I'm itching for battle!",
            ShowNext);
    }
});

/// <summary>Each tap leads to the next button.</summary>
internal sealed class TutorialClickWaitSample() : ScreenSample<TutorialClickWaitDialogScript>(dialog =>
{
    var bars = UIUpdater.Instance.Object;
    /// <summary>
    /// Each callback is nested in the one before, and the innermost does nothing, which ends the
    /// chain after three taps.
    /// </summary>
    dialog.Show(bars.Find("HeroesButton")!.Get<Toggle>()!, () => dialog.Show(bars.Find("CharLevelUpButton")!.Get<Button>()!, () => dialog.Show(bars.Find("CaptainIcon")!.Get<Button>()!, () => { })));
});
