namespace Vellumbra.UI;

public static partial class UiUtils
{
    private const string ReferralAddress = "https://vellumbra.example/join";
    private const string SharedPicture = "shareimage.png";
    private const string TooFewItems = "You do not have enough of the required item(s).";
    private const string ThanksForFeedback = "Thank you for your feedback. We will do our best to continue improving!";

    private static readonly TimeSpan ReferralLinkAge = TimeSpan.FromDays(90);

    /// <summary>False after telling the player that there is no connection; closing that message ends the game.</summary>
    public static bool CheckInternetConnection()
    {
        if (Platform.Current.IsConnected)
        {
            return true;
        }

        ShowConnectionLost("You do not appear to be connected to the internet. Please check your connection and try again.");
        return false;
    }

    /// <summary>False after telling the player that what he wants needs a connection; all else can be played on.</summary>
    public static bool CheckServerConnection(string wanted)
    {
        if (!Platform.Current.IsConnected)
        {
            OkayDialog.Instance.Show($"{wanted} requires a working internet connection. Please check your connection and try again.");
        }

        return Platform.Current.IsConnected;
    }

    /// <inheritdoc cref="ShowConnectionLost"/>
    public static void ShowTerminalConnectionDialog() => WhenFought(() => ShowLast(
        "There was an error contacting the server. It may be down for maintenance or your internet connection could be unstable. Please restart to try again.").SetTitle("Error"));

    /// <summary>The server cannot be reached any more. Battles need none, so the player first ends his and sees its result. May be called from any thread.</summary>
    public static void ShowConnectionLost(string text) => WhenFought(() => ShowLast(text));

    /// <summary>May be called from any thread.</summary>
    public static void ShowAccountLockedDialog() =>
        Engine.Current.Post(() => ShowLast("This account has been suspended. Please contact support.").SetTitle("Error"));

    /// <summary>This game is too old to go on. Closing the message leads to where the new one is. May be called from any thread.</summary>
    public static void ShowUpdateDialog() => Engine.Current.Post(() => ShowLast(
        "A required update is available. Please update to continue playing.\n\nWe apologize for any inconvenience caused.", OpenStorePage));

    /// <summary>Says why the game can't go on; closing the message ends it. May be called from any thread.</summary>
    public static void ShowLastMessage(string text) => Engine.Current.Post(() => ShowLast(text));

    /// <summary>Has a routine wait until the player answers, and so runs the action.</summary>
    public static Wait AwaitAnswer(Action<Action> ask)
    {
        var answer = new TaskCompletionSource();
        ask(() => answer.TrySetResult());
        return Wait.For(answer.Task);
    }

    /// <summary>Asks whether the player likes the game, and those who do for a rating.</summary>
    public static void AskToRateGame() => YesNoDialog.Instance.Show(
        "Hi! Thank you for taking the time to play our humble game. Are you enjoying it so far?",
        AskForRating,
        () =>
        {
            ThankForFeedback();
            RememberPrompt();
        });

    /// <summary>Says that something is missing, and leads to where it can be bought.</summary>
    /// <param name="items">Their name, as several.</param>
    /// <param name="how">"They can be … in the Store."</param>
    public static void OfferShop(string items, string how = "purchased for Gems") => YesNoDialog.Instance
        .Show($"Insufficient {items}. {items} can be {how} in the Store.", ShopPopup.Instance.ShowMarket)
        .SetButtonTexts("Show Me", "Close");

    /// <summary>Refuses, and says which items are missing.</summary>
    public static void TellTooFewItems(IEnumerable<ClientItemStack> price, string refusal = TooFewItems)
    {
        var missing = price.Where(stack => !ItemManager.Instance.HasItemStack(stack))
            .Select(stack => $"\n{ItemHelper.GetItemBase(stack.Item)!.Name}: {ItemNeedScript.GetText(stack.Item.ItemId, stack.Count)}");
        OkayDialog.Instance.Show($"{refusal}\n{string.Concat(missing)}");
    }

    /// <summary>Takes the whole price, or nothing and tells the player what he lacks.</summary>
    public static bool TryPay(List<ClientItemStack> price, string refusal = TooFewItems)
    {
        if (!ItemManager.Instance.HasItemStacks(price))
        {
            TellTooFewItems(price, refusal);
            return false;
        }

        ItemManager.Instance.RemoveItemStack(price, notify: true);
        return true;
    }

    /// <summary>Opens the page where the game is rated, if it has one.</summary>
    public static void OpenStorePage()
    {
        if (!string.IsNullOrEmpty(GameStats.Configuration.StorePage))
        {
            Platform.Current.OpenPage(GameStats.Configuration.StorePage);
        }
    }

    /// <summary>Puts the text on the clipboard and a picture of the game into its folder, and says so. May be called from any thread.</summary>
    public static void Share(string text) => Engine.Current.Post(() =>
    {
        CopyToClipboard(text);
        var place = SavePicture();
        TransientNotifcationPopup.Instance.Show(place == null ? "The text is on your clipboard." : $"The text is on your clipboard, the picture is in {place}");
    });

    /// <summary>May be called from any thread.</summary>
    public static void ShareTextOnly(string text) => Engine.Current.Post(() =>
    {
        CopyToClipboard(text);
        TransientNotifcationPopup.Instance.Show("The text is on your clipboard.");
    });

    /// <summary>Invites others with a hero of any player.</summary>
    public static void ShareHero(JobBasedHeroViewModel hero) =>
        Invite($"{(hero.PlayerId == ServerManager.GetPlayerId() ? "my" : "this")} level {hero.Level} hero in #vellumbra");

    /// <summary>Invites others with a picture of what the player sees.</summary>
    /// <param name="sight">What others are to look at.</param>
    public static void Invite(string sight) => GetReferralLink(link => Share($"Check out {sight}! Join using my link and get a Gifted hero! {link}"));

    /// <summary>Hands over the link with which the player invites others: the one made before, if it isn't too old.</summary>
    public static void GetReferralLink(Action<string?> onLink)
    {
        var settings = GameSettings.Instance;
        var now = ServerManager.Instance.GetServerNow();
        if (!string.IsNullOrWhiteSpace(settings.ReferLink) && (now - settings.ReferLinkCreationTime).Duration() < ReferralLinkAge)
        {
            onLink(settings.ReferLink);
            return;
        }

        CreateShortLinkAsync($"{ReferralAddress}?ref={Uri.EscapeDataString(ServerManager.Instance.PlayerInfo.PlayerId)}", link =>
        {
            settings.ReferLink = link;
            settings.ReferLinkCreationTime = ServerManager.Instance.GetServerNow();
            GameSettings.Save();
            onLink(link);
        });
    }

    /// <summary>Hands over a short form of the address, or nothing when none could be had. The callback runs in step with the game.</summary>
    public static void CreateShortLinkAsync(string address, Action<string?> onLink)
    {
        var engine = Engine.Current;
        Platform.Current.Shorten(address).ContinueWith(
            answer =>
            {
                if (answer.IsCanceled)
                {
                    MainThreadLog.Error("GetShortLinkAsync was canceled.");
                }
                else if (answer.Exception is { } error)
                {
                    MainThreadLog.Error("GetShortLinkAsync encountered an error: " + error.GetBaseException().Message);
                }
                else
                {
                    MainThreadLog.Debug($"Generated short link {answer.Result}");
                }

                engine.Post(() => onLink(answer.IsCompletedSuccessfully ? answer.Result : null));
            },
            TaskContinuationOptions.ExecuteSynchronously);
    }

    public static void CopyToClipboard(string text) => Platform.Current.Clipboard = text;

    private static void WhenFought(Action show) => Engine.Current.Post(() =>
    {
        if (Engine.Current.One<StageManager>() is { IsBattleSeen: true } stages)
        {
            stages.StartRoutine(nameof(WhenFought), AwaitBattle(stages, show));
        }
        else
        {
            show();
        }
    });

    private static IEnumerator<Wait> AwaitBattle(StageManager stages, Action show)
    {
        while (stages.IsBattleSeen)
        {
            // Or the next one would begin by itself.
            stages.Engine.One<StageCompletePopup>()?.StopCountdown();
            yield return Wait.Frame;
        }

        // What it has brought still flies to its place.
        yield return Wait.RealSeconds(1.5);
        show();
    }

    private static OkayDialog ShowLast(string text, Action? farewell = null)
    {
        AppliedBonusHelper.PauseGame();
        return OkayDialog.Instance.ShowLast(text, () =>
        {
            farewell?.Invoke();
            Platform.Current.Quit();
        });
    }

    private static void AskForRating() => MultipleChoiceDialog.Instance
        .Show("Please take a moment and rate the game.\nWe are a small company, so all feedback is read and greatly appreciated!")
        .SetTitle("Feedback")
        .AddButton("Sure!\n(400 Gems)", () =>
        {
            OpenStorePage();
            CurrencyManager.Instance.AddCurrency(CurrencyType.Crystal, 400, countAsEarned: true);
            RememberPrompt();
            ThankForFeedback();
        })
        .AddButton("No Thanks", RememberPrompt)
        .AddCloseButton("Maybe Later");

    private static void RememberPrompt()
    {
        ServerManager.Instance.PlayerInfo.HasBeenPromptedToRate = true;
        ServerManager.Instance.SavePlayerInfo(true);
    }

    private static void ThankForFeedback() => TransientNotifcationPopup.Instance.Show(ThanksForFeedback);

    /// <summary>Keeps the picture where only the player looks, in place of the last one.</summary>
    private static string? SavePicture()
    {
        if (JsonFileStore.DataFolder is not { } folder || Platform.Current.TakePicture() is not { } picture)
        {
            return null;
        }

        var path = Path.Combine(folder, SharedPicture);
        using var file = JsonFileStore.CreateNew(path, onlyForOwner: true);
        file.Write(picture);
        return path;
    }
}
