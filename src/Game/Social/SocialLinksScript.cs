/*
 * Shows a button for each page that has an address, and the reward text beside it until the first
 * visit. Each Show method passes Refresh to SocialManager, which calls it once a reward is given,
 * so the text goes away at once.
 */
namespace Vellumbra.Social;

/// <summary>The ways to the game's pages on the web, with what the first visit brings. A page without an address has none.</summary>
public sealed class SocialLinksScript : Component
{
    public SceneObject FacebookButton { get; set; }

    public SceneObject FacebookText { get; set; }

    public SceneObject DiscordButton { get; set; }

    public SceneObject DiscordText { get; set; }

    public SceneObject TwitterButton { get; set; }

    public SceneObject TwitterText { get; set; }

    public void Refresh()
    {
        var (rules, player) = (GameStats.Configuration, ServerManager.Instance.PlayerInfo);
        Show(FacebookButton, FacebookText, rules.FacebookPage, player.HasClickedFacebook);
        Show(DiscordButton, DiscordText, rules.DiscordPage, player.HasClickedDiscord);
        Show(TwitterButton, TwitterText, rules.TwitterPage, player.HasClickedTwitter);
        // Comes after the buttons are switched on or off, so that the grid is laid out for those
        // now visible.
        Get<Grid>()!.Reposition();
    }

    public void ShowFacebook() => SocialManager.OpenFacebookPage(Refresh);

    public void ShowDiscord() => SocialManager.OpenDiscordPage(Refresh);

    public void ShowTwitter() => SocialManager.OpenTwitterPage(Refresh);

    private static void Show(SceneObject button, SceneObject reward, string? address, bool wasVisited) =>
        (button.Active, reward.Active) = (!string.IsNullOrEmpty(address), !wasVisited);
}
