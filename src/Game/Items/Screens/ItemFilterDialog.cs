/*
 * Edits the caller's ItemFilter through three pick lists and hands over the result when the popup
 * closes. Show stores the filter, writes the three labels and opens; a Change method then goes
 * through EnumSelectDialog, whose callback puts a new set into the filter and rewrites that one
 * label. A reset swaps in another filter object, so a caller has to use the callback's argument
 * and not rely on the object it passed in.
 */
namespace Vellumbra.Items.Screens;

/// <summary>Narrows a list of items by rarity, type and set. Closing it is the answer.</summary>
public sealed class ItemFilterDialog : Popup<ItemFilterDialog>
{
    /// <summary>
    /// Serves for comparison only; changing its sets would falsify both "ALL" and the state of the
    /// reset button.
    /// </summary>
    private static readonly ItemFilter Everything = ItemFilter.CreateAllInclusive();

    public Label RarityLabel { get; set; }

    public Label TypeLabel { get; set; }

    public Label SetLabel { get; set; }

    public Button ResetButton { get; set; }

    public ItemFilter Filter { get; private set; } = ItemFilter.CreateAllInclusive();

    /// <param name="filter">Is changed itself.</param>
    /// <param name="onClose">Gets the filter, or a new one after a reset.</param>
    public void Show(ItemFilter filter, Action<ItemFilter>? onClose)
    {
        // Reads Filter at the time of closing, so it delivers the replacement after a reset.
        WhenClosed = () => onClose?.Invoke(Filter);
        Filter = filter;
        ReloadFilters();
        Open();
    }

    public void ReloadFilters()
    {
        RarityLabel.Text = Summary(Filter.Rarities, Everything.Rarities, "NONE");
        TypeLabel.Text = Summary(Filter.EquipmentTypes, Everything.EquipmentTypes, "NONE");
        SetLabel.Text = Summary(Filter.EquipmentCategories, Everything.EquipmentCategories, "NONE");
        MarkChanged();
    }

    public void ChangeRarityFilter() => Change(RarityLabel, Filter.Rarities, Everything.Rarities, chosen => Filter.Rarities = chosen);

    public void ChangeTypeFilter() => Change(TypeLabel, Filter.EquipmentTypes, Everything.EquipmentTypes, chosen => Filter.EquipmentTypes = chosen);

    public void ChangeCategoryFilter() => Change(SetLabel, Filter.EquipmentCategories, Everything.EquipmentCategories, chosen => Filter.EquipmentCategories = chosen);

    public void ResetFilters()
    {
        Filter = ItemFilter.CreateAllInclusive();
        ReloadFilters();
    }

    protected override void Rebuild() => ResetButton.CanUse = !Filter.IsSameAs(Everything);

    /// <summary>
    /// Empty is tested first, then equality regardless of order; with two of five values chosen,
    /// the two coloured names are joined by a comma.
    /// </summary>
    private static string Summary<T>(HashSet<T> chosen, HashSet<T> all, string none) where T : struct, Enum =>
        chosen.Count == 0 ? none : chosen.SetEquals(all) ? "ALL" : string.Join(", ", chosen.Select(value => UiUtils.ColoredEnumName(value)));

    private void Change<T>(Label label, HashSet<T> chosen, HashSet<T> all, Action<HashSet<T>> set) where T : struct, Enum => EnumSelectDialog.Instance.Show(chosen, () =>
    {
        var now = EnumSelectDialog.Instance.GetCheckedOptions<T>();
        set(now);
        label.Text = Summary(now, all, none: "");
        MarkChanged();
    });
}
