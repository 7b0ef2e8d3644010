namespace Vellumbra.Tutorial;

/// <summary>What tutorials are made of. Each step is waited for: <c>yield return Tap("HeroesButton");</c></summary>
public partial class TutorialManager
{
    private const float GiftSeconds = 2;

    private static TutorialDialogScript Speaker => TutorialDialogScript.Instance;

    private SceneObject Lock => Engine.Canvas.Screen("TutorialLock")!;

    /// <summary>Keeps the player from pressing anything that does not open later.</summary>
    private void DisableAllButtons() => Lock.Active = true;

    private void RestoreButtons() => Lock.Active = false;

    /// <param name="about">The name of what the speaker must not hide.</param>
    private static Wait Say(string text, string? about = null) => Say(Speaker.ShowHappy, text, about);

    /// <param name="show">The speaker's mood.</param>
    private static Wait Say(Func<string, Action?, TutorialDialogScript> show, string text, string? about = null) =>
        UiUtils.AwaitAnswer(goOn => show(text, goOn).StandClearOf(about == null ? null : UIUpdater.Instance.Object.Find(about)?.Get<Widget>()));

    /// <summary>Waits for a tap on the button of that name, which is unique in the interface.</summary>
    private Wait Tap(string name) => Tap(() => FindTarget(name), name);

    /// <param name="find">Looks for it when all screens show their present data, and again if it is made anew meanwhile.</param>
    /// <param name="what">For the log.</param>
    private Wait Tap(Func<Control?> find, string what) => Wait.For(StartRoutine(nameof(WaitForTap), WaitForTap(find, what)));

    /// <summary>Shows the player something before anybody speaks. Whoever went away meanwhile would lose the rest of the tutorial, so no press counts.</summary>
    /// <param name="seconds">By the player's clock, as presses rest: the game may stand still meanwhile.</param>
    private Wait LetLook(double seconds)
    {
        Engine.Input.Rest(seconds + Engine.StepSeconds);
        return Wait.RealSeconds(seconds);
    }

    /// <summary>Lets the player do as he likes until then.</summary>
    private Wait WaitUntil(Func<bool> condition)
    {
        awaited = condition;
        return Wait.Frame;
    }

    private Wait GiveGold(double amount)
    {
        CurrencyManager.Instance.AddCurrency(CurrencyType.Gold, amount, countAsEarned: true);
        return Announce($"{UiUtils.AbbreviateNumber(amount, 2)} Gold");
    }

    private Wait GiveGems(int amount)
    {
        CurrencyManager.Instance.AddCurrency(CurrencyType.Crystal, amount, countAsEarned: true);
        return Announce($"{amount} Gems");
    }

    private Wait GiveItem(int itemId, int baseLevel, int amount)
    {
        ItemManager.Instance.AddItem(itemId, amount, baseLevel);
        return Announce($"{amount}x {ItemHelper.GetItemBase(itemId)!.Name}");
    }

    /// <summary>Lets the player read what he has been given before he goes on.</summary>
    private Wait Announce(string gift)
    {
        DisableAllButtons();
        SaveTimer.AskNow();
        UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.LootOpenClips);
        return UiUtils.AwaitAnswer(goOn => TransientNotifcationPopup.Instance.Show($"You've been gifted {gift}!", GiftSeconds, goOn));
    }

    private static Control FindTarget(string name) =>
        UIUpdater.Instance.Object.Find(name)?.Get<Control>() ?? throw new InvalidOperationException($"The interface has no button {name}.");

    private IEnumerator<Wait> WaitForTap(Func<Control?> find, string what)
    {
        yield return Wait.EndOfFrame;
        var isTapped = false;
        while (!isTapped)
        {
            if (find() is not { } target || !TutorialClickWaitDialogScript.CanTap(target))
            {
                GiveUp($"{what} can't be pressed.");
                yield break;
            }

            var dialog = TutorialClickWaitDialogScript.Instance.Show(target, () => isTapped = true);
            while (dialog.IsOpen)
            {
                yield return Wait.EndOfFrame;
            }
        }
    }
}
