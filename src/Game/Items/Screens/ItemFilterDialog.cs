namespace Vellumbra.Items.Screens;

/// <summary>Narrows a list of items by rarity, type and set. Closing it is the answer.</summary>
public sealed class ItemFilterDialog : Popup<ItemFilterDialog>
{
    private static readonly ItemFilter Everything = ItemFilter.CreateAllInclusive();

    public Label RarityLabel { get; set; }

    public Label TypeLabel { get; set; }

    public Label SetLabel { get; set; }

    public ItemFilter Filter { get; private set; } = ItemFilter.CreateAllInclusive();

    /// <param name="filter">Is changed itself.</param>
    /// <param name="onClose">Gets the filter, or a new one after a reset.</param>
    public void Show(ItemFilter filter, Action<ItemFilter>? onClose)
    {
        WhenClosed = () => onClose?.Invoke(Filter);
        Filter = filter;
        ReloadFilters();
        Open();
    }

    public void ReloadFilters()
    {
        RarityLabel.Text = Summary(Filter.Rarities, Everything.Rarities);
        TypeLabel.Text = Summary(Filter.EquipmentTypes, Everything.EquipmentTypes);
        SetLabel.Text = Summary(Filter.EquipmentCategories, Everything.EquipmentCategories);
    }

    public void ChangeRarityFilter() => Change(Filter.Rarities, chosen => Filter.Rarities = chosen);

    public void ChangeTypeFilter() => Change(Filter.EquipmentTypes, chosen => Filter.EquipmentTypes = chosen);

    public void ChangeCategoryFilter() => Change(Filter.EquipmentCategories, chosen => Filter.EquipmentCategories = chosen);

    public void ResetFilters()
    {
        Filter = ItemFilter.CreateAllInclusive();
        ReloadFilters();
    }

    private static string Summary<T>(HashSet<T> chosen, HashSet<T> all) where T : struct, Enum =>
        chosen.Count == 0 ? "NONE" : chosen.SetEquals(all) ? "ALL" : string.Join(", ", chosen.Select(value => UiUtils.ColoredEnumName(value)));

    private void Change<T>(HashSet<T> chosen, Action<HashSet<T>> set) where T : struct, Enum => EnumSelectDialog.Instance.Show(chosen, () =>
    {
        set(EnumSelectDialog.Instance.GetCheckedOptions<T>());
        ReloadFilters();
    });
}
