namespace Vellumbra.Items.Screens;

/// <summary>
/// The square that shows one thing that a player can own: an item, a blueprint, an amount of a currency. Every screen shows
/// items in it, and a tap tells all about the item unless the screen has its own use for it.
/// </summary>
public sealed class ItemDisplayBoxScript : Component, IHasTooltip
{
    private const float CountHeight = 34;

    /// <summary>In a smaller box, words would cover the picture.</summary>
    private const float LeastNamedSize = 140;

    private static readonly Colour Plate = Colour.Parse("FFE7A6");

    private bool isFilled;

    /// <summary>The item shown; of a blueprint, the one that it makes.</summary>
    public OwnedItem? Item { get; private set; }

    public BlueprintRecord? Blueprint { get; private set; }

    /// <summary>What a box in a template shows unless its screen fills it; -1 for nothing.</summary>
    public int InitialItemId { get; set; } = -1;

    /// <summary>The item is described beside the box: neither a press nor the pointer tells it again, and gold has no amount there.</summary>
    public bool IsDescribed { get; set; }

    public Sprite IconSprite2D { get; set; }

    /// <summary>Takes the icon's place where a name stands beneath it.</summary>
    public Sprite NamedIconSprite { get; set; }

    public Sprite IconBackgroundSprite { get; set; }

    public SceneObject BlueprintPlate { get; set; }

    /// <summary>A sign that something can be put here.</summary>
    public SceneObject WhenEmpty { get; set; }

    public Sprite StackCountBackground { get; set; }

    public Label StackCountLabel { get; set; }

    public Label UpgradeLevelLabel { get; set; }

    public Label ItemNameLabel { get; set; }

    public SceneObject TwoHandIndicatorLabel { get; set; }

    public Sprite AffinityIcon { get; set; }

    public SceneObject TransmogIndicator { get; set; }

    public SceneObject EquippedIndicator { get; set; }

    public SceneObject LockedIndicator { get; set; }

    public CurrencyItemDisplayScript CurrencyDisplay { get; set; }

    /// <summary>A frame that the box's list puts around what the player has selected.</summary>
    public SceneObject Chosen { get; set; }

    /// <summary>What a press does. Without it, the box is a mere picture.</summary>
    private Action? OnClick
    {
        get;
        set
        {
            field = value;
            Get<Button>()!.TakesPresses = value != null && !IsDescribed;
        }
    }

    private bool HasRoomForWords => Get<Widget>()!.Size.X >= LeastNamedSize;

    /// <param name="clickCallback">Takes the place of the popup that tells about the item.</param>
    /// <param name="hero">Who wears the item; the popup then tells what it does for him.</param>
    public ItemDisplayBoxScript Set(OwnedItem? item, double amount = 1, Action<OwnedItem>? clickCallback = null, JobBasedHeroViewModel? hero = null)
    {
        if (item == null)
        {
            return SetEmpty(clickCallback);
        }

        if (IsCurrency(item))
        {
            return SetCurrency(item.ItemId, amount, clickCallback);
        }

        var definition = ShowItem(item, amount);
        OnClick = () => (clickCallback ?? ShowInfo)(item);
        UpgradeLevelLabel.Text = definition switch
        {
            EquipmentItem or RuneItem => ItemHelper.GetLevelText(item),
            GachaLootBoxItem box => $"{box.MinimumLevel}-{box.MaximumLevel}",
            _ => "",
        };
        TransmogIndicator.Active = definition is EquipmentItem && item.TransmogItemId > 0;
        EquippedIndicator.Active = item.Id != 0 && string.IsNullOrEmpty(item.PlayerId) && HeroManager.Instance.IsItemEquipped(item);
        LockedIndicator.Active = item.IsLocked;
        return this;

        void ShowInfo(OwnedItem shown) => ItemInfoPopup.Instance.Show(shown, null, showActions: false, hero).WithPanelDepth(GetScreenDepth() + 2);
    }

    /// <summary>Shows what the blueprint makes, at the level that it would have now.</summary>
    /// <param name="clickCallback">Takes the place of the popup that tells about it.</param>
    public ItemDisplayBoxScript Set(ClientBlueprintStack stack, Action<BlueprintRecord>? clickCallback)
    {
        var blueprint = CraftingHelper.GetBlueprint(stack);
        var produced = CraftingHelper.GetProducedItems(blueprint, 1, -1)[0];
        if (IsCurrency(produced.Item))
        {
            SetCurrency(produced.Item.ItemId, produced.Count, null);
        }
        else
        {
            ShowItem(produced.Item, stack.Count);
            var tag = HasRoomForWords ? $"{UiUtils.LightBlueTag()}BLUEPRINT[-]" : "";
            if (ItemNameLabel.Text == "")
            {
                UpgradeLevelLabel.Text = tag;
            }
            else
            {
                ItemNameLabel.Text = $"{ItemNameLabel.Text.Replace('\n', ' ')}\n{tag}";
            }

            BlueprintPlate.Active = true;
        }

        (Blueprint, OnClick) = (blueprint, () => (clickCallback ?? ShowInfo)(blueprint));
        return this;

        void ShowInfo(BlueprintRecord shown) => ItemInfoPopup.Instance.Show(shown, showActions: false).WithPanelDepth(GetScreenDepth() + 2);
    }

    /// <param name="clickCallback">Puts something in; it is given no item.</param>
    public ItemDisplayBoxScript SetEmpty(Action<OwnedItem>? clickCallback)
    {
        Clear("box-empty");
        OnClick = clickCallback == null ? null : () => clickCallback(null!);
        WhenEmpty.Active = clickCallback != null;
        return this;
    }

    public ItemDisplayBoxScript SetGold(Action<OwnedItem>? clickCallback, double amount) => SetCurrency(ItemHelper.GOLD_ITEM_ID, amount, clickCallback);

    public ItemDisplayBoxScript SetGems(Action<OwnedItem>? clickCallback, double amount) => SetCurrency(ItemHelper.GEMS_ITEM_ID, amount, clickCallback);

    public ItemDisplayBoxScript SetExperience(Action<OwnedItem>? clickCallback, double amount) => SetCurrency(ItemHelper.EXPERIENCE_ITEM_ID, amount, clickCallback);

    /// <summary>A mere picture: a skill, or what belongs into an empty slot.</summary>
    public ItemDisplayBoxScript SetSprite(Action<OwnedItem>? clickCallback, Picture? picture, float alpha)
    {
        SetEmpty(clickCallback);
        WhenEmpty.Active = false;
        (IconSprite2D.Picture, IconSprite2D.Alpha) = (picture, alpha);
        return this;
    }

    /// <summary>Only to be looked at.</summary>
    public ItemDisplayBoxScript AsPicture()
    {
        OnClick = null;
        return this;
    }

    /// <summary>Tells how many the player has. Of currencies, the bars above tell it.</summary>
    /// <param name="ofCurrentText">"12 / 5": he has 12, and 5 is what the box is about.</param>
    public ItemDisplayBoxScript WithOwnedCount(bool ofCurrentText)
    {
        if (Item != null && !IsCurrency(Item))
        {
            var owned = UiUtils.AbbreviateNumber(ItemManager.Instance.GetItemCount(Item.ItemId));
            ShowCount(ofCurrentText ? $"{owned} / {StackCountLabel.Text}" : owned);
        }

        return this;
    }

    public void Click() => OnClick?.Invoke();

    public void OnTooltip(bool show)
    {
        if (show && !IsDescribed && Item != null)
        {
            UIItemTooltip.Instance.Show(Item);
        }
        else
        {
            UIItemTooltip.Instance.Hide();
        }
    }

    protected override void Started()
    {
        if (InitialItemId >= 0 && !isFilled)
        {
            Set(ItemHelper.CreateOwnedItem(InitialItemId));
        }
    }

    private static bool IsCurrency(OwnedItem item) => item.ItemId is ItemHelper.GOLD_ITEM_ID or ItemHelper.GEMS_ITEM_ID or ItemHelper.EXPERIENCE_ITEM_ID;

    /// <summary>"A/H" for what a formation orb gives to whom, "F/D" for what an orb makes of which items.</summary>
    private static string GetOrbShortName(MasteryOrbBase orb)
    {
        var stat = orb.Name[orb.Name.IndexOf('|') + 1];
        return orb switch
        {
            FormationStatMultiplierOrb formation => formation.FormationPositionOffset switch
            {
                FormationPositionOffset.RowInfront => $"Form\nOrb\n(A/{stat})",
                FormationPositionOffset.RowBehind => $"Form\nOrb\n(B/{stat})",
                FormationPositionOffset.ColumnToTheLeft => $"Form\nOrb\n(L/{stat})",
                FormationPositionOffset.ColumnToTheRight => $"Form\nOrb\n(R/{stat})",
                _ => orb.Name,
            },
            ItemBonusStatMultiplierOrb => $"IB\nOrb\n({orb.Name[orb.Name.IndexOf('(') + 1]}/{stat})",
            _ => orb.Name,
        };
    }

    private int GetScreenDepth()
    {
        var panel = Object.GetAbove<ClipPanel>();
        while (panel?.Object.Parent?.GetAbove<ClipPanel>() is { } around)
        {
            panel = around;
        }

        return panel?.Depth ?? 0;
    }

    private ItemDisplayBoxScript SetCurrency(int itemId, double amount, Action<OwnedItem>? clickCallback)
    {
        var item = ItemHelper.CreateOwnedItem(itemId);
        Clear("box-purse");
        (Item, OnClick) = (item, clickCallback == null ? null : () => clickCallback(item));
        IconSprite2D.Picture = UiUtils.GetItemIcon(ItemManager.Instance.ItemIndex[itemId]);
        CurrencyDisplay.Object.Active = !IsDescribed;
        CurrencyDisplay.Setup(amount);
        return this;
    }

    /// <summary>All that an item and its blueprint show alike.</summary>
    private ItemBase ShowItem(OwnedItem item, double amount)
    {
        var definition = ItemManager.Instance.ItemIndex[item.ItemId];
        Clear($"box-{definition.Rarity}".ToLowerInvariant());
        Item = item;
        UiUtils.ShowItemIcon(IconSprite2D, definition);
        IconBackgroundSprite.Object.Active = true;
        IconBackgroundSprite.Colour = Plate;
        ShowCount(UiUtils.AbbreviateNumber(amount));
        StackCountBackground.Object.Active = amount > 1;
        if (definition is EquipmentItem equipment)
        {
            if (GameSettings.Instance.ShowItemIconElementColours)
            {
                IconBackgroundSprite.Colour = UiUtils.GetColor(equipment.ElementType);
            }

            TwoHandIndicatorLabel.Active = SceneObjectUtils.IsTwoHanded(equipment.EquipmentType);
            AffinityIcon.Colour = UiUtils.GetColor(equipment.EquipmentCategory);
            AffinityIcon.Object.Active = equipment.EquipmentCategory != EquipmentCategory.Basic;
        }
        else if (definition is MasteryOrbBase orb && HasRoomForWords)
        {
            ItemNameLabel.Text = GetOrbShortName(orb);
            (NamedIconSprite.Picture, IconSprite2D.Picture) = (IconSprite2D.Picture, null);
            NamedIconSprite.Object.Active = true;
        }

        return definition;
    }

    /// <summary>Large amounts take two lines, and their plate grows downwards.</summary>
    private void ShowCount(string text)
    {
        StackCountLabel.Text = text;
        UiUtils.SetHeight(StackCountBackground, CountHeight * StackCountLabel.Layout.LineCount);
        StackCountBackground.Object.Active = true;
    }

    /// <summary>Takes off all that the box has shown.</summary>
    private void Clear(string frame)
    {
        (isFilled, Item, Blueprint) = (true, null, null);
        Get<Button>()!.Picture = Engine.Content!.FindPicture(frame);
        (IconSprite2D.Picture, IconSprite2D.Alpha, IconSprite2D.Colour) = (null, 1, Colour.White);
        StackCountLabel.Text = UpgradeLevelLabel.Text = ItemNameLabel.Text = "";
        foreach (var part in (ReadOnlySpan<SceneObject>)
        [
            IconBackgroundSprite.Object, NamedIconSprite.Object, BlueprintPlate, WhenEmpty, StackCountBackground.Object, TwoHandIndicatorLabel, AffinityIcon.Object, TransmogIndicator, EquippedIndicator,
            LockedIndicator, CurrencyDisplay.Object,
        ])
        {
            part.Active = false;
        }
    }
}
