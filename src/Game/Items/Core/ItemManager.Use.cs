namespace Vellumbra.Items.Core;

public partial class ItemManager
{
    private const float MessageTime = 4;

    /// <summary>Uses up as many as take effect. With fewer at hand than asked for, nothing happens.</summary>
    public void UseItem(int itemId, double amount, int baseLevel, int upgradeLevel)
    {
        if (HasItemStack(itemId, amount, baseLevel, upgradeLevel))
        {
            var used = ApplyConsumable(ItemHelper.CreateOwnedItem(itemId, baseLevel, upgradeLevel), amount);
            if (used > 0)
            {
                RemoveItem(itemId, used, baseLevel, upgradeLevel, true);
            }
        }
    }

    /// <summary>Drinks, opens or switches on, without taking anything from the inventory.</summary>
    /// <returns>How many of them that used up.</returns>
    public double ApplyConsumable(OwnedItem item, double amount) => ItemIndex[item.ItemId] switch
    {
        GameSpeedUpItem potion => Drink(
            potion, amount, BonusType.GameSpeed, potion.Properties![GameSpeedUpItem.DURATION_KEY], potion.Properties[GameSpeedUpItem.SPEED_MODIFIER_KEY]),
        BuffItem potion => Drink(potion, amount, potion.BonusType, potion.BonusDuration, potion.BonusPercentage),
        _ => 0,
    };

    /// <summary>Gives the target the other item's look, for a token. The other stays, and is in use from then on.</summary>
    public void ApplyTransmog(OwnedItem target, OwnedItem look)
    {
        var price = ItemHelper.CreateItemStack(ItemHelper.TRANSMOG_ITEM_ID, 1, 1, 0);
        if (look.TransmogItemId > 0 || !HasItemStack(price))
        {
            return;
        }

        RemoveItemStack(price);
        target.TransmogItemId = look.Id;
        Changed(notify: true);
        TransientNotifcationPopup.Instance.Show("Item Transmogified!", MessageTime);
    }

    public void ClearTransmog(OwnedItem item)
    {
        item.TransmogItemId = -1;
        Changed(notify: true);
        TransientNotifcationPopup.Instance.Show("Transmog Cleared.", MessageTime);
    }

    /// <summary>Marks all items of this kind as ones to keep, or no longer.</summary>
    public void SetItemLocked(OwnedItem item, bool locked)
    {
        GetMatchingItems(item.ItemId, item.ItemBaseLevel, item.ItemUpgradeLevel, true).ForEach(like => like.IsLocked = locked);
        Changed(notify: true);
    }

    /// <summary>Whether it is worn or placed. Lending another item its look does not count here.</summary>
    public bool IsItemInUse(OwnedItem item) => (ItemHelper.GetItemBase(item) switch
    {
        RuneItem => RuneManager.GetRunesUsedInAnyFormation(),
        MasteryOrbBase => HeroManager.Instance.GetAllEquippedOrbIds(),
        _ => HeroManager.Instance.GetAllEquippedItemIds(),
    }).Contains(item.Id);

    private static double Drink(ItemBase potion, double amount, BonusType type, double battles, double strength)
    {
        var duration = (int)Math.Ceiling(battles) + (int)GameStats.GetVipPerkValue(VipPerk.PotionDuration, GameDefinitions.GetVipLevel());
        if (!AppliedBonusHelper.AddOrIncrementEffect(type, duration * (int)amount, strength, false))
        {
            return 0;
        }

        TransientNotifcationPopup.Instance.Show($"{potion.Name} activated", MessageTime);
        return amount;
    }
}
