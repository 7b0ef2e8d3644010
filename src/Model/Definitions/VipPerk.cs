/*
 * Lists perk kinds numbered from 0 in order, so inserting one renumbers those below.
 */
namespace ZorvaneServer.Model.Model.Vip;

public enum VipPerk
{
    DailyItems,
    ItemBagSpace,
    DailyDungeonTokens,
    HeroRetireItemReturn,
    OfflineExp,
    OfflineGold,
    AutoChestPickupChance,
    MaxHeroCap,
    PotionDuration,
    ExtraWorkshopSlot,
}
