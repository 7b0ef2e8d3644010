namespace Vellumbra.Unreached;

/// <summary>Describes a rune, above the buttons that its screen gives it.</summary>
public sealed class ItemPopupScript : Component
{
    public Label ItemNameLabel { get; set; }

    public Label ItemTypeLabel { get; set; }

    public Label ItemStatsLabel { get; set; }

    public RuneItemScript RuneItemScript { get; set; }

    public Grid ButtonsGrid { get; set; }

    public Template ActionButtonPrefab { get; set; }

    /// <summary>Does nothing for items that are no runes.</summary>
    public void Set(OwnedItem item)
    {
        if (ItemHelper.GetItem<RuneItem>(item) is { } rune)
        {
            Set(rune);
        }
    }

    /// <summary>Takes the buttons away, too.</summary>
    public void Set(RuneItem rune)
    {
        (ItemNameLabel.Text, ItemTypeLabel.Text, ItemStatsLabel.Text) = (rune.Name, "Rune", rune.Description.TrimEnd());
        RuneItemScript.Set(rune, null);
        SetActions([]);
    }

    /// <summary>A button for each, in this order.</summary>
    public void SetActions(OrderedDictionary<string, Action> actions) =>
        ButtonsGrid.Fill(actions, ActionButtonPrefab, (Button button, KeyValuePair<string, Action> action) =>
        {
            button.Object.GetBelow<Label>()!.Text = action.Key;
            button.Click = action.Value;
        });
}
