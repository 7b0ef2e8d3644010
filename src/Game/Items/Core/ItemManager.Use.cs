namespace Vellumbra.Items.Core;

public partial class ItemManager
{
    /// <summary>Uses up as many as take effect. With fewer at hand than asked for, nothing happens.</summary>
    public void UseItem(int itemId, double amount, int baseLevel, int upgradeLevel)
    {
        if (HasItemStack(itemId, amount, baseLevel, upgradeLevel))
        {
            var used = ApplyConsumable(ItemHelper.CreateOwnedItem(itemId, baseLevel, upgradeLevel), amount);
            if (used > 0)
            {
                RemoveItem(itemId, used, baseLevel, upgradeLevel);
            }
        }
    }

    /// <summary>Drinks, opens or switches on, without taking anything from the inventory.</summary>
    /// <returns>How many of them that used up.</returns>
    public double ApplyConsumable(OwnedItem item, double amount)
    {
        switch (ItemIndex[item.ItemId])
        {
            case GameSpeedUpItem potion:
                return Drink(potion, amount, BonusType.GameSpeed, potion.Properties![GameSpeedUpItem.DURATION_KEY], potion.Properties[GameSpeedUpItem.SPEED_MODIFIER_KEY]);
            case BuffItem potion:
                return Drink(potion, amount, potion.BonusType, potion.BonusDuration, potion.BonusPercentage);
            case RandomLootBoxItem box when CheckRoom(box, amount):
                ItemHelper.Open(box, item.ItemBaseLevel, amount);
                return amount;
            case GachaLootBoxItem box when CheckRoom(box, amount):
                ItemHelper.Open(box, amount);
                return amount;
            case SpecificItemsLootBox box:
                ItemHelper.Open(box, amount);
                return amount;
            case HeroLootBox box:
                ItemHelper.Open(box);
                return 1;
            default:
                return 0;
        }
    }

    /// <summary>Gives the target the other item's look, for a token. The other stays, and is in use from then on.</summary>
    public void ApplyTransmog(OwnedItem target, OwnedItem look)
    {
        if (look.TransmogItemId < 1 && TrySpend(ItemHelper.TRANSMOG_ITEM_ID, 1))
        {
            target.TransmogItemId = look.Id;
            Changed(notify: true);
            TransientNotifcationPopup.Instance.Show("Item Transmogrified!");
        }
    }

    public void ClearTransmog(OwnedItem item)
    {
        item.TransmogItemId = -1;
        Changed(notify: true);
        TransientNotifcationPopup.Instance.Show("Transmog Cleared.");
    }

    /// <summary>Marks all items of this kind as ones to keep, or no longer.</summary>
    public void SetItemLocked(OwnedItem item, bool locked)
    {
        GetMatchingItems(item.ItemId, item.ItemBaseLevel, item.ItemUpgradeLevel, includeInUse: true).ForEach(like => like.IsLocked = locked);
        Changed(notify: true);
    }

    /// <summary>Whether it is worn or placed. Lending another item its look does not count here.</summary>
    public bool IsItemInUse(OwnedItem item) => (ItemHelper.GetItemBase(item) switch
    {
        RuneItem => RuneManager.GetRunesUsedInAnyFormation(),
        MasteryOrbBase => HeroManager.Instance.GetAllEquippedOrbIds(),
        _ => HeroManager.Instance.GetAllEquippedItemIds(),
    }).Contains(item.Id);

    /// <summary>Asks, and on yes breaks this very item down for materials.</summary>
    /// <param name="exchangeCompleteCallback">Runs only when it has been exchanged.</param>
    public void ExchangeItem(OwnedItem item, Action? exchangeCompleteCallback)
    {
        var name = ItemIndex[item.ItemId].Name;
        YesNoDialog.Instance.Show($"Exchange {name}?", Exchange);

        void Exchange()
        {
            var rewards = GetExchangeReward(ItemHelper.ToItemStack(item, 1));
            if (RemoveItems([item], notify: false))
            {
                LootRewardPopup.Give(rewards, "Exchange Result", $"{name} Successfully Exchanged");
                GameStats.IncrementStatistic(PlayerStatistic.ItemsExchanged, 1);
                exchangeCompleteCallback?.Invoke();
            }
        }
    }

    /// <summary>For one such item: a quarter of its materials.</summary>
    public List<ClientItemStack> GetExchangeReward(ClientItemStack stack) =>
        ItemHelper.Total(GetMaterials(stack.Item), 0.25);

    /// <summary>What the item is worth, and the parts that its upgrades took. Some come twice.</summary>
    public List<ClientItemStack> GetMaterials(OwnedItem item) =>
    [
        .. CraftingHelper.GetExchangeYield(ItemIndex[item.ItemId]),
        .. item.ItemUpgradeLevel > 0 ? ItemHelper.GetUpgradeRequiredItems(ItemHelper.CreateOwnedItem(item.ItemId, item.ItemBaseLevel, 0), item.ItemUpgradeLevel) : [],
    ];

    /// <summary>Whether the bag can take so many more things; tells the player if not.</summary>
    public bool CheckRoom(double things)
    {
        var capacity = GetBagCapacity();
        if (GetPlayerItems(false).Count + things <= capacity)
        {
            return true;
        }

        OkayDialog.Instance.Show(
            $"You can only have up to {capacity} equipment or rune items in your bag at any one time. Please exchange some items and try again.");
        return false;
    }

    private bool CheckRoom(ItemBase box, double boxes) =>
        ItemHelper.GetLootBoxType(box.Id) is not (LootBoxType.Armor or LootBoxType.Equipment or LootBoxType.Weapon or LootBoxType.Rune) || CheckRoom(boxes);

    private static double Drink(ItemBase potion, double amount, BonusType type, double battles, double strength)
    {
        var duration = (int)Math.Ceiling(battles) + (int)GameStats.GetVipPerkValue(VipPerk.PotionDuration, GameDefinitions.GetVipLevel());
        if (!AppliedBonusHelper.AddOrIncrementEffect(type, duration * (int)amount, strength, stack: false))
        {
            return 0;
        }

        TransientNotifcationPopup.Instance.Show($"{potion.Name} activated");
        return amount;
    }
}
