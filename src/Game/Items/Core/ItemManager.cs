namespace Vellumbra.Items.Core;

/// <summary>Everything the player owns.</summary>
public partial class ItemManager : Single<ItemManager>
{
    /// <summary>All item definitions by their id.</summary>
    public IReadOnlyDictionary<int, ItemBase> ItemIndex { get; private set; } = new Dictionary<int, ItemBase>();
}
