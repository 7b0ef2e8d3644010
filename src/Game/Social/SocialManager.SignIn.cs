using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>
/// Where the platform has a game service, the player's game belongs to his account there: he has it on all his devices, and plays
/// on one at a time. Elsewhere it belongs to this installation.
/// </summary>
public sealed partial class SocialManager
{
    private const double SecondsToSignIn = 15;

    private bool isSigningIn;

    /// <summary>What ties the account to the game that is played; nothing while the player is not signed in.</summary>
    public SocialLoginLink? LoginLink { get; private set; }

    /// <summary>Another device had the game until now: what lies here is older than what the server has.</summary>
    public bool ForceStarted { get; private set; }

    /// <summary>The player has switched to another device.</summary>
    public bool IsPlayedElsewhere => LoginLink is { IsCurrentlyActive: false };

    public bool IsPrimaryDevice => LoginLink?.PlayerId == ServerManager.Instance.DeviceId;

    /// <param name="onComplete">Runs whether the player is signed in or not, unless he stays out because another device has the game.</param>
    /// <param name="interactive">The service may ask him as often as it likes.</param>
    public void Authenticate(Action onComplete, bool interactive)
    {
        isSigningIn = true;
        if (!interactive)
        {
            StartRoutine(nameof(SignInTimeout), SignInTimeout(onComplete));
        }

        StartRoutine(nameof(SignIn), SignIn(onComplete, interactive));
    }

    /// <summary>Sends everything to the server, so that the player can go on elsewhere.</summary>
    public void SwitchDevice()
    {
        if (Platform.Current.UserId is not { } user)
        {
            OkayDialog.Instance.Show($"You must first sign into {Platform.Current.GameService}.");
            return;
        }

        AppliedBonusHelper.PauseGame();
        FullScreenLoadDialog.Instance.Show("Syncing...");
        ServerManager.Instance.SyncSaveStateToServer(() => StartRoutine(nameof(FinishSwitchDevice), FinishSwitchDevice(user)), forceSyncFromServer: true);
    }

    public void SignOut()
    {
        if (IsPrimaryDevice)
        {
            OkayDialog.Instance.Show("Unable to unlink account on primary device. If you have a good reason to, please contact support.");
            return;
        }

        Platform.Current.SignOut();
        LoginLink = null;
    }

    private IEnumerator<Wait> SignIn(Action onComplete, bool interactive)
    {
        var signing = Platform.Current.SignIn(interactive);
        yield return Wait.For(signing);
        if (!EndSignIn())
        {
            yield break;
        }

        if (signing.Result > SignInStatus.UiSignInRequired)
        {
            OkayDialog.Instance.Show($"Error signing in: {signing.Result}");
        }

        if (signing.Result == SignInStatus.Success && Platform.Current.UserId is { } user)
        {
            var linking = Link(user, takeOver: false);
            yield return Wait.For(linking);
            if (linking.Result is { } link && link.DeviceId != ServerManager.Instance.DeviceId)
            {
                AskWhichDevice(link, () => StartRoutine(nameof(ForceStart), ForceStart(user, onComplete)));
                yield break;
            }
        }

        onComplete();
    }

    /// <summary>The service does not answer, and the player need not wait for it.</summary>
    private IEnumerator<Wait> SignInTimeout(Action onComplete)
    {
        yield return Wait.RealSeconds(SecondsToSignIn);
        var service = Platform.Current.GameService;
        OkayDialog.Instance
            .Show($"Signing out of {service} from your phone settings and restarting the game should fix this. A guest login id will now be used. This can be linked to {service} later by signing in.", () =>
            {
                if (EndSignIn())
                {
                    onComplete();
                }
            })
            .SetTitle("Unable to Sign In");
    }

    /// <returns>False if it has ended already.</returns>
    private bool EndSignIn()
    {
        StopRoutine(nameof(SignInTimeout));
        var isFirst = isSigningIn;
        isSigningIn = false;
        return isFirst;
    }

    private IEnumerator<Wait> ForceStart(string user, Action onComplete)
    {
        yield return Wait.For(Link(user, takeOver: true));
        ForceStarted = true;
        onComplete();
    }

    private IEnumerator<Wait> FinishSwitchDevice(string user)
    {
        ServerManager.Instance.SavePlayerInfo(Player, localOnly: true, forceSyncFromServer: true);
        yield return Wait.For(() => LoginLink = ServerManager.Instance.LinkSocialLogin(user, isCurrentlyActive: false, switchAccount: false));
        FullScreenLoadDialog.Instance.Close();
        UiUtils.ShowLastMessage("The game will now exit, allowing you to start it on another device.");
    }

    /// <summary>Makes this the game of the account, unless another device has it.</summary>
    private Task<SocialLoginLink?> Link(string user, bool takeOver) => Task.Run(() =>
    {
        var server = ServerManager.Instance;
        var link = server.LinkSocialLogin(user, isCurrentlyActive: true, takeOver);
        if (link?.DeviceId == server.DeviceId)
        {
            LoginLink = link;
            server.SetLoginId(link.PlayerId);
            server.RefreshAuthToken();
        }

        return link;
    });

    private static void AskWhichDevice(SocialLoginLink other, Action forceStart)
    {
        Need<MultipleChoiceDialog>();
        Need<YesNoDialog>();
        MultipleChoiceDialog.Instance
            .Show($"The game is currently active on another device - {Markup.Literal(other.DeviceName ?? "")}. Please enter Settings on that device and choose 'Switch Device' before using this one.")
            .AddButton("Force Start", () => YesNoDialog.Instance
                .Show(
                    "WARNING: Force start should only be used if the other device is no longer accessible. Some save data from the other device may be lost if you proceed.",
                    forceStart, Platform.Current.Quit)
                .SetTitle("WARNING")
                .SetButtonTexts("Proceed", "Exit"))
            .AddButton("Exit", Platform.Current.Quit);
    }

    /// <summary>The loading screen brings messages, but no questions.</summary>
    private static void Need<T>() where T : Popup<T>
    {
        if (Engine.Current.One<T>() == null)
        {
            Engine.Current.Templates.Find(typeof(T).Name).Build(OkayDialog.Instance.Object.Parent);
        }
    }
}
