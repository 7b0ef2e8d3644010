namespace Vellumbra.Unreached;

/// <summary>An item as a cell that can be dragged to another place.</summary>
public sealed class LootItemScript : DragItem
{
    public Sprite IconSprite { get; set; }

    public Label NameLabel { get; set; }

    public Grid StarGrid { get; set; }

    public Template StarPrefab { get; set; }

    public void Set(ItemBase item)
    {
        IconSprite.Picture = UiUtils.GetItemIcon(item);
        NameLabel.Text = item.Name;
        SetStars(0);
    }

    public void SetStars(int count) => UiUtils.ShowStars(StarGrid, StarPrefab, count);
}
