/*
 * Lets the player flip properties of GameSettings through toggles matched to them by name. Created
 * pairs each toggle with its property once, by reflection. Show copies the settings into the
 * toggles, and CloseAndSave copies them back, saves them and tells the music, the chat button and
 * the items. In between, the toggles alone hold the player's changes. The rows for account and
 * pages are worked out at each Show, from the platform and the configuration.
 */
using System.Reflection;

namespace Vellumbra.Core;

/// <summary>
/// The player's switches. Each toggle bears the name of its setting; nothing is kept until the player saves. Below them stands
/// what only some platforms have: the player's account, and pages about the game.
/// </summary>
public sealed class SettingsDialogScript : Popup<SettingsDialogScript>
{
    /// <summary>
    /// Filled once in Created. Show and CloseAndSave walk the same pairs, so a new toggle in the
    /// grid needs no code here beyond a GameSettings property of the same name.
    /// </summary>
    private readonly List<(Toggle Toggle, PropertyInfo Setting)> switches = [];

    public Grid SettingsGrid { get; set; }

    public SceneObject AccountHeading { get; set; }

    public SceneObject AccountRow { get; set; }

    public Label SocialServiceNameLabel { get; set; }

    public SceneObject SocialServiceSignInOutButton { get; set; }

    public Label SocialServiceSignInOutLabel { get; set; }

    public SceneObject SwitchDeviceRow { get; set; }

    public SceneObject PagesHeading { get; set; }

    public SceneObject RateRow { get; set; }

    public SceneObject TermsRow { get; set; }

    public SceneObject PrivacyRow { get; set; }

    private static StatConfiguration Pages => GameStats.Configuration;

    public void Show()
    {
        foreach (var (toggle, setting) in switches)
        {
            // A setting that was never touched counts as on.
            toggle.Set((bool?)setting.GetValue(GameSettings.Instance) ?? true);
        }

        Open();
        ShowAccount();
        ShowPages();
        SettingsGrid.Reposition();
    }

    public void CloseAndSave()
    {
        foreach (var (toggle, setting) in switches)
        {
            // Writes untouched toggles too: a setting that was null was shown as on, so it is
            // stored as true from here on.
            setting.SetValue(GameSettings.Instance, toggle.Value);
        }

        GameSettings.Save();
        Close();
        // GameSettings must hold the new values by now, for whatever these three read from it.
        // Music and items are passed over when the engine has none.
        Engine.One<BgmScript>()?.Look();
        ChatManager.UpdateWorldChatButton();
        Engine.One<ItemManager>()?.NotifyItemsChanged();
    }

    /// <summary>Another account has another game, which only a new start loads.</summary>
    public void SocialSignInOut()
    {
        if (Platform.Current.UserId == null)
        {
            SocialManager.Instance.Authenticate(AskToRestart, interactive: true);
        }
        else
        {
            YesNoDialog.Instance.Show("Signing out will switch to a device specific account. This requires you to restart the game. Continue?", SignOut);
        }
    }

    public void SwitchDevice() => SocialManager.Instance.SwitchDevice();

    public void Rate() => UiUtils.OpenStorePage();

    public void ShowTermsOfService() => Platform.Current.OpenPage(Pages.TermsOfServicePage!);

    public void ShowPrivacyPolicy() => Platform.Current.OpenPage(Pages.PrivacyPage!);

    protected override void Created()
    {
        foreach (var toggle in SettingsGrid.Object.GetAllBelow<Toggle>(alsoInactive: true))
        {
            // The name must match in case as well. A misspelt toggle stops the creation here
            // instead of being left without effect.
            switches.Add((toggle, typeof(GameSettings).GetProperty(toggle.Object.Name) ?? throw new ContentException($"There is no setting \"{toggle.Object.Name}\".")));
        }
    }

    private static void AskToRestart()
    {
        // Runs when Authenticate reports back, which alone does not prove success: without a
        // UserId nobody is signed in, and no restart is asked for.
        if (Platform.Current.UserId != null)
        {
            UiUtils.ShowLastMessage("Please restart the game to continue the sign in setup process.");
        }
    }

    /// <summary>A player who may not leave his account has been told why, and plays on.</summary>
    private static void SignOut()
    {
        SocialManager.Instance.SignOut();
        if (Platform.Current.UserId == null)
        {
            Platform.Current.Quit();
        }
    }

    private void ShowAccount()
    {
        var platform = Platform.Current;
        var isSignedIn = platform.UserId != null;
        AccountHeading.Active = AccountRow.Active = SwitchDeviceRow.Active = platform.HasGameService;
        SocialServiceNameLabel.Text = platform.GameService;
        SocialServiceSignInOutLabel.Text = isSignedIn ? "Sign Out" : "Sign In";
        // Signing in is open to whoever is signed out. If the platform forbids signing out, a
        // signed-in player loses the button but still sees the name of the service.
        SocialServiceSignInOutButton.Active = !isSignedIn || platform.CanSignOut;
    }

    private void ShowPages()
    {
        RateRow.Active = !string.IsNullOrEmpty(Pages.StorePage);
        TermsRow.Active = !string.IsNullOrEmpty(Pages.TermsOfServicePage);
        PrivacyRow.Active = !string.IsNullOrEmpty(Pages.PrivacyPage);
        // Reads back the three rows, so it must follow them.
        PagesHeading.Active = RateRow.Active || TermsRow.Active || PrivacyRow.Active;
    }
}
