namespace Vellumbra.Items.Equipment;

/// <summary>
/// Tells about the item under the pointer. It grows into its place and fades again; whoever is quick enough to reach its button
/// can use the item at once.
/// </summary>
public sealed class UIItemTooltip : Single<UIItemTooltip>
{
    private const float AppearSpeed = 10;
    private const float Margin = 28;
    private const float ButtonRoom = 92;

    private OwnedItem? shownItem;
    private bool isWanted;
    private float currentAlpha;
    private Vector2 restPosition;

    public Widget TipFrame { get; set; }

    /// <summary>All but the button, which lies where the pointer comes from.</summary>
    public Widget Words { get; set; }

    public ItemDisplayBoxScript ItemDisplayBox { get; set; }

    public Label NameLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    public Button UseButton { get; set; }

    /// <summary>True from the call on that shows it until it begins to fade.</summary>
    public bool IsVisible => Object.Active && (isWanted || Engine.Input.Hovered == UseButton);

    public void Show(OwnedItem item)
    {
        if (Engine.Input.Hovered is not { } over)
        {
            return;
        }

        var definition = ItemHelper.GetItemBase(item)!;
        (shownItem, isWanted) = (item, true);
        ItemDisplayBox.Set(item);
        NameLabel.Text = $"{definition.Name}\n{ItemHelper.GetItemHeader(item)}";
        DescriptionLabel.Text = ItemHelper.GetItemDescription(item, withElement: true).Trim('\n') + ItemHelper.GetChance(ItemHelper.GetItem<EquipmentItem>(item), inShort: true);
        UseButton.Object.Active = definition.IsConsumable && ItemManager.Instance.HasItemStack(item.ItemId, 1);
        Arrange(over);
        Object.Active = true;
    }

    public void Hide() => isWanted = false;

    /// <summary>Makes room at once for what the item may show.</summary>
    public void UseItem()
    {
        Object.Active = false;
        ItemManager.Instance.UseItem(shownItem!.ItemId, 1, 1, 0);
    }

    protected override void Created() => Object.Active = false;

    protected override void Disabled() => currentAlpha = 0;

    protected override void Frame()
    {
        var targetAlpha = IsVisible ? 1 : 0;
        currentAlpha += (targetAlpha - currentAlpha) * AppearSpeed * (float)Engine.StepSeconds;
        if (Math.Abs(targetAlpha - currentAlpha) < 0.001f)
        {
            currentAlpha = targetAlpha;
            Object.Active = IsVisible;
        }

        TipFrame.Alpha = currentAlpha * currentAlpha;
        TipFrame.Object.LocalScale = new(1.5f - (0.5f * currentAlpha));
        TipFrame.Object.Position = restPosition + (TipFrame.Size * new Vector2(-0.25f, 0.25f) * (1 - currentAlpha));
    }

    private void Arrange(Widget over)
    {
        Words.Size = Words.Size with { Y = Math.Max(NameLabel.TextSize.Y, ItemDisplayBox.Get<Widget>()!.Size.Y) + Margin + DescriptionLabel.TextSize.Y };
        var room = UseButton.Object.Active ? ButtonRoom : 0;
        TipFrame.Size = TipFrame.Size with { Y = Words.Size.Y + room + (2 * Margin) };
        restPosition = TextTooltip.GetPlace(over, TipFrame.Size);
        var towardsItem = restPosition.Y > over.Object.Position.Y ? -1 : 1;
        Words.Object.LocalPosition = new(0, -towardsItem * room / 2);
        UseButton.Object.LocalPosition = new(0, towardsItem * ((TipFrame.Size.Y - ButtonRoom - Margin) / 2));
    }
}
