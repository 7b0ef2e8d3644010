/*
 * Opens a page and pays for the first visit to it. The three public methods differ only in the
 * address and the flag on Player that they give to OpenPage, which does the work in common.
 */
namespace Vellumbra.Social;

/// <summary>The game's pages on the web. The first visit to each is rewarded.</summary>
public sealed partial class SocialManager
{
    private const double GemsForFirstVisit = 500;

    private static PlayerInfo Player => ServerManager.Instance.PlayerInfo;

    /// <param name="onRewarded">Runs after the first visit only.</param>
    public static void OpenFacebookPage(Action onRewarded) =>
        OpenPage(GameStats.Configuration.FacebookPage, Player.HasClickedFacebook, () => Player.HasClickedFacebook = true, onRewarded);

    /// <inheritdoc cref="OpenFacebookPage"/>
    public static void OpenDiscordPage(Action onRewarded) =>
        OpenPage(GameStats.Configuration.DiscordPage, Player.HasClickedDiscord, () => Player.HasClickedDiscord = true, onRewarded);

    /// <inheritdoc cref="OpenFacebookPage"/>
    public static void OpenTwitterPage(Action onRewarded) =>
        OpenPage(GameStats.Configuration.TwitterPage, Player.HasClickedTwitter, () => Player.HasClickedTwitter = true, onRewarded);

    /// <summary>
    /// The visit counts as soon as the platform has been asked to open the page.
    /// </summary>
    private static void OpenPage(string? address, bool wasVisited, Action markVisited, Action onRewarded)
    {
        Platform.Current.OpenPage(address ?? "");
        if (!wasVisited)
        {
            // The flag and the gems are both set before the sync, so they are saved together, and
            // before onRewarded, whose redraw reads the flag.
            markVisited();
            CurrencyManager.Instance.AddCurrency(CurrencyType.Crystal, GemsForFirstVisit, countAsEarned: true);
            ServerManager.Instance.SyncSaveStateToServer();
            TransientNotifcationPopup.Instance.Show("Thank you!");
            onRewarded();
        }
    }
}
