namespace Vellumbra.Items.Screens;

/// <summary>Lists what the player is given, or what something would bring him before he decides.</summary>
public sealed class LootRewardPopup : Popup<LootRewardPopup>
{
    // Of one row of boxes and of four.
    private const int LeastHeight = 176;
    private const int MostHeight = 716;

    private Action? onOption;

    public ItemDisplayGridScript ItemDisplayGrid { get; set; }

    /// <summary>Shines over what the player is given, not over what he pays.</summary>
    public SceneObject Emblem { get; set; }

    public Label TitleLabel { get; set; }

    public Label InfoLabel { get; set; }

    public Grid ButtonGrid { get; set; }

    public Button OptionButton { get; set; }

    public Label OptionButtonText { get; set; }

    public Label CloseButtonText { get; set; }

    /// <summary>Gives the player the items, and presents them.</summary>
    public static void Give(List<ClientItemStack> items, string title, string info, Action? onClose = null)
    {
        ItemManager.Instance.AddItemStacks(items, notify: true);
        Instance.Show(items, null, title, info, onClose);
    }

    /// <summary>Presents what the player has just been given. The caller gives it.</summary>
    public LootRewardPopup Show(IEnumerable<ClientItemStack> items, IEnumerable<ClientBlueprintStack>? blueprints, string title, string info, Action? onClose = null)
    {
        SaveTimer.AskNow();
        UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.LootOpenClips);
        ShowItems(items, blueprints, title, info, showOwnedCount: false, onClose).WithCloseButtonText("Collect");
        Emblem.Active = true;
        return this;
    }

    /// <summary>Shows items that the player does not have yet, or is about to pay.</summary>
    public LootRewardPopup ShowItems(
        IEnumerable<ClientItemStack> items, IEnumerable<ClientBlueprintStack>? blueprints, string title, string info, bool showOwnedCount, Action? onClose = null)
    {
        (WhenClosed, onOption) = (onClose, null);
        (TitleLabel.Text, InfoLabel.Text) = (title, info);
        ItemDisplayGrid.Set(items, TellAbout, blueprints, showOwnedCount: showOwnedCount);
        FitTo(Math.Clamp(ItemDisplayGrid.ItemGrid.Extent.Size.Y, LeastHeight, MostHeight), 412);
        OptionButton.Object.Active = Emblem.Active = false;
        return WithCloseButtonText("Close").Open();
    }

    /// <summary>A second button, which closes the popup too.</summary>
    public LootRewardPopup WithOptionButton(string text, Action action)
    {
        (OptionButtonText.Text, onOption) = (text, action);
        OptionButton.Object.Active = true;
        ButtonGrid.Reposition();
        return this;
    }

    public LootRewardPopup WithCloseButtonText(string text)
    {
        CloseButtonText.Text = text;
        ButtonGrid.Reposition();
        return this;
    }

    public void OptionButtonClicked()
    {
        // After the popup has closed: what the button does may show the next reward.
        WhenClosed = onOption + WhenClosed;
        Close();
    }

    private void TellAbout(OwnedItem item) => ItemInfoPopup.Instance.Show(item, showActions: false).WithPanelDepth(Get<ClipPanel>()!.Depth + 2);
}
