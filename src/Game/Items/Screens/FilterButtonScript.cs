namespace Vellumbra.Items.Screens;

/// <summary>The button that narrows its screen's list, and shows a mark while it does.</summary>
public sealed class FilterButtonScript : Component
{
    /// <summary>What the screen shows.</summary>
    public ItemFilter ItemFilters { get; private set; } = ItemFilter.CreateAllInclusive();

    public SceneObject HasFiltersIndicator { get; set; }

    /// <summary>The player has chosen anew.</summary>
    public Action? Changed { get; set; }

    public void ChangeFilters() => ItemFilterDialog.Instance.Show(ItemFilters, filter =>
    {
        (ItemFilters, HasFiltersIndicator.Active) = (filter, !filter.IsSameAs(ItemFilter.CreateAllInclusive()));
        Changed?.Invoke();
    });

    /// <summary>Lets everything through again, without a word to the screen that wants it so.</summary>
    public void Clear() => (ItemFilters, HasFiltersIndicator.Active) = (ItemFilter.CreateAllInclusive(), false);
}
