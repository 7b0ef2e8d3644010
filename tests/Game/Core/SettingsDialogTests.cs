/*
 * Works the settings dialog by taps and keys as a player would. One test checks that switches take
 * effect only through Save, the other that accounts and pages appear only where the platform and
 * the configuration offer them.
 */
namespace Vellumbra.Tests.Core;

public class SettingsDialogTests : ScreenFixture
{
    [Fact]
    public void Switches_count_only_once_saved()
    {
        GameSettings.Load();
        Tap("More");
        Tap("Settings");
        Tap("Music");
        Press(Key.Escape);
        Assert.True(GameSettings.Instance.MusicEnabled);

        Tap("More");
        Tap("Settings");
        Tap("Music");
        Tap("Resisted");
        Tap("Save");
        // Loads again so that the values come from the file and not from what the dialog left in
        // memory.
        GameSettings.Load();
        Assert.Equal((false, true, false), (GameSettings.Instance.MusicEnabled, GameSettings.Instance.ProfanityFilter, GameSettings.Instance.DI_Resist));
    }

    [Fact]
    public void Accounts_and_pages_show_only_where_there_are_any()
    {
        SettingsDialogScript.Instance.Show();
        Assert.False(SettingsDialogScript.Instance.AccountHeading.IsActive || SettingsDialogScript.Instance.PagesHeading.IsActive);

        var phone = new Phone();
        Game.SetOwn<Platform>(phone);
        GameStats.Configuration.PrivacyPage = "https://vellumbra.example/privacy";
        // Rows are chosen when the dialog is shown, so it must be shown again after the platform
        // changes. Only a privacy page is set, so the terms stay hidden.
        SettingsDialogScript.Instance.Show();
        Assert.False(SettingsDialogScript.Instance.TermsRow.IsActive);
        SettingsDialogScript.Instance.ShowPrivacyPolicy();
        Assert.Equal("https://vellumbra.example/privacy", phone.Page);
        Assert.Equal(("Game Centre", "Sign Out"), (SettingsDialogScript.Instance.SocialServiceNameLabel.Text, SettingsDialogScript.Instance.SocialServiceSignInOutLabel.Text));

        // Signing out asks first: "No" keeps the user, "Yes" signs out and also quits the game.
        SettingsDialogScript.Instance.SocialSignInOut();
        Tap("No");
        Assert.Equal("user", phone.UserId);
        SettingsDialogScript.Instance.SocialSignInOut();
        Tap("Yes");
        Assert.True(phone is { UserId: null, HasQuit: true });
    }

    /// <summary>
    /// A platform with a game service that remembers the opened page instead of showing it.
    /// </summary>
    private sealed class Phone : Platform
    {
        private string? user = "user";

        public string? Page { get; private set; }

        public override bool HasGameService => true;

        public override string GameService => "Game Centre";

        public override string? UserId => user;

        public override void SignOut() => user = null;

        protected override void OpenPage(Uri page) => Page = page.AbsoluteUri;
    }
}
