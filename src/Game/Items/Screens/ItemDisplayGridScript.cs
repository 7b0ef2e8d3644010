namespace Vellumbra.Items.Screens;

/// <summary>A list of item boxes, as rewards, prices and stocks need it. It scrolls when it has to.</summary>
public sealed class ItemDisplayGridScript : Component
{
    private const float SecondsBetweenBoxes = 0.12f;

    private readonly List<Entry> entries = [];
    private readonly List<OwnedItem> selectedItems = [];
    private Action<OwnedItem>? itemClick;

    /// <summary>Raised when other items are selected, and when others are shown.</summary>
    public event Action? SelectedItemsChanged;

    public Grid ItemGrid { get; set; }

    public Template ItemDisplayBoxPreFab { get; set; }

    /// <summary>Shows while there are no boxes.</summary>
    public Label NoItemsText { get; set; }

    public SelectionMode SelectionMode { get; set; }

    /// <summary>The boxes are only to be looked at.</summary>
    public bool ShowsPictures { get; set; }

    /// <summary>Have a frame, also after the list has been filled anew.</summary>
    public IReadOnlyList<OwnedItem> SelectedItems => selectedItems;

    /// <param name="clickCallback">Without it, a tap tells about the item. Of a blueprint it gets what would be made now.</param>
    /// <param name="orderByRarity">Concerns the items. Blueprints follow them, the rarest first.</param>
    public void Set(
        IEnumerable<ClientItemStack> items, Action<OwnedItem>? clickCallback = null, IEnumerable<ClientBlueprintStack>? blueprints = null,
        bool orderByRarity = true, bool showOwnedCount = false)
    {
        SetEmpty(clickCallback);
        foreach (var stack in orderByRarity ? ItemHelper.OrderByRarity(items) : items)
        {
            AddItem(stack.Item, stack.Count, null, showOwnedCount);
        }

        foreach (var stack in CraftingHelper.OrderByRarity(blueprints ?? []))
        {
            AddBlueprint(stack);
        }

        ShowFromTop();
    }

    public void Set(IEnumerable<ClientBlueprintStack> blueprints, Action<ClientBlueprintStack>? clickCallback)
    {
        SetEmpty(null);
        entries.AddRange(CraftingHelper.OrderByRarity(blueprints).Select(stack => new Entry(stack, box => box.Set(stack, _ => clickCallback?.Invoke(stack)))));
        ShowFromTop();
    }

    /// <summary>A box for each item, also for those alike. The list stays where it was scrolled to.</summary>
    public void SetNonStacked(IEnumerable<OwnedItem> items, Action<OwnedItem>? clickCallback, bool keepOrder)
    {
        SetEmpty(clickCallback);
        foreach (var item in keepOrder ? items : items.OrderByDescending(item => ItemHelper.GetItemBase(item)?.Rarity))
        {
            AddItem(item, 1);
        }

        Reposition();
    }

    /// <summary>Begins a list that is put together one by one; <see cref="Reposition"/> shows it.</summary>
    public void SetEmpty(Action<OwnedItem>? clickCallback)
    {
        entries.Clear();
        itemClick = clickCallback;
    }

    /// <param name="clickCallback">In place of the list's own.</param>
    public void AddItem(OwnedItem item, double amount, Action<OwnedItem>? clickCallback = null, bool showOwnedCount = false)
    {
        var click = clickCallback ?? itemClick;
        entries.Add(new(item, box =>
        {
            box.Set(item, amount, click);
            if (showOwnedCount)
            {
                box.WithOwnedCount(true);
            }
        }));
    }

    public void AddBlueprint(ClientBlueprintStack stack)
    {
        var click = itemClick;
        entries.Add(new(stack, box => box.Set(stack, click == null ? null : blueprint => click(CraftingHelper.GetProducedItems(blueprint, 1, -1)[0].Item))));
    }

    /// <summary>Selects the item, or no longer, and keeps it in sight. A single one stays selected.</summary>
    public void ToggleSelection(OwnedItem item)
    {
        if (SelectionMode == SelectionMode.Single)
        {
            selectedItems.Clear();
        }

        if (!selectedItems.Remove(item))
        {
            selectedItems.Add(item);
        }

        Reposition();
        ItemGrid.Show<Entry>(entry => entry.Item == item);
    }

    public void ClearSelection()
    {
        selectedItems.Clear();
        Reposition();
    }

    public void Reposition()
    {
        ItemGrid.Object.Active = entries.Count > 0;
        NoItemsText.Object.Active = entries.Count == 0;
        ItemGrid.Fill(entries, ItemDisplayBoxPreFab, (ItemDisplayBoxScript box, Entry entry) =>
        {
            entry.Fill(box);
            box.Chosen.Active = entry.Item != null && selectedItems.Contains(entry.Item);
            if (ShowsPictures)
            {
                box.AsPicture();
            }
        });
        SelectedItemsChanged?.Invoke();
    }

    /// <summary>Lets the boxes in sight come one after another, the rarest last: it lies first in the list.</summary>
    /// <param name="delay">Real seconds before the first.</param>
    /// <param name="shown">Told of each box.</param>
    public void Unpack(float delay, Action shown)
    {
        var view = Get<ScrollView>()!;
        var boxes = ItemGrid.Object.GetAllBelow<ItemDisplayBoxScript>();
        boxes.RemoveAll(box => view.Object.ToLocal(box.Object.Position).Y < -(view.Size.Y + ItemGrid.Cell.Y) / 2);
        boxes.ForEach(box => box.Object.LocalScale = Vector2.Zero);
        StartRoutine(nameof(Unpack), ShowBoxes());

        IEnumerator<Wait> ShowBoxes()
        {
            yield return Wait.RealSeconds(delay);
            for (var i = boxes.Count - 1; i >= 0; i--)
            {
                yield return Wait.RealSeconds(SecondsBetweenBoxes);
                Tween.Scale(boxes[i].Object, Vector2.One, 0.3f).Eased(Ease.OutBack).Real();
                shown();
            }
        }
    }

    /// <summary>Scrolls to the first box with such an item, if there is one.</summary>
    public ItemDisplayBoxScript? Find(int itemId, int baseLevel) =>
        ItemGrid.Show<Entry>(entry => entry.Item?.ItemId == itemId && entry.Item.ItemBaseLevel == baseLevel)?.Get<ItemDisplayBoxScript>();

    private void ShowFromTop()
    {
        Get<ScrollView>()?.ResetPosition();
        Reposition();
    }

    /// <summary>One box. While it shows the same thing, it stays under the player's finger.</summary>
    private sealed record Entry(object Shown, Action<ItemDisplayBoxScript> Fill)
    {
        public OwnedItem? Item => Shown as OwnedItem;

        public bool Equals(Entry? other) => other?.Shown == Shown;

        public override int GetHashCode() => Shown.GetHashCode();
    }
}

public enum SelectionMode
{
    Single,
    Multiple,
}
