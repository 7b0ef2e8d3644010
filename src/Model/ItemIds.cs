namespace Vellumbra.Model;

/// <summary>Items that rules know by their id. The content must have each of them.</summary>
public abstract class ItemIds
{
    public const int POTION_1_ITEM_ID = 500000;
    public const int POTION_2_ITEM_ID = 500001;
    public const int POTION_3_ITEM_ID = 500002;
    public const int ITEM_PARTS_ITEM_ID = 5000004;
    public const int JOB_CHANGE_TOKEN_ITEM_ID = 5000005;
    public const int ARMOR_PARTS_ITEM_ID = 5000016;
    public const int WEAPON_PARTS_ITEM_ID = 5000017;
    public const int RUNE_PARTS_ITEM_ID = 5000018;
    public const int GOLD_ITEM_ID = 5000019;
    public const int GEMS_ITEM_ID = 5000020;
    public const int EXPERIENCE_ITEM_ID = 5000021;

    /// <summary>Rare, epic and legendary material.</summary>
    public const int EXTRA_PARTS_1_ITEM_ID = 5000022;
    public const int EXTRA_PARTS_2_ITEM_ID = 5000023;
    public const int EXTRA_PARTS_3_ITEM_ID = 5000024;

    /// <summary>Draws new heroes for hire.</summary>
    public const int RECRUIT_REFRESH_ITEM_ID = 5000025;

    /// <summary>Pays for breakthroughs.</summary>
    public const int SCROLL_ITEM_ID = 5000026;

    public const int SKILL_BOOK_ITEM_ID = 5000027;

    /// <summary>Pays for promotions.</summary>
    public const int CERTIFICATE_ITEM_ID = 5000028;

    public const int AD_REMOVAL_ITEM_ID = 500099;
    public const int PVP_TICKETS_ITEM_ID = 500100;
    public const int BLUEPRINT_SHOP_TOKEN_ITEM_ID = 500111;
    public const int ENERGY_MAX_BOOSTER_ITEM_ID = 500112;
    public const int ENERGY_SPEED_BOOSTER_ITEM_ID = 500113;

    /// <summary>Stands for a Gifted hero who was let go.</summary>
    public const int GIFTED_SKIP_ITEM_ID = 500114;

    /// <summary>Stands for a Genius hero who was let go, and pays for a new background.</summary>
    public const int BACKGROUND_CHANGE_ITEM_ID = 500115;

    public const int DUNGEON_TOKEN_ITEM_ID = 500116;
    public const int COSMETIC_REROLL_ITEM_ID = 500119;
    public const int EXCHANGE_MATERIAL_HEAD_ITEM_ID = 500120;
    public const int EXCHANGE_RARE_MATERIAL_OTHER_ITEM_ID = 500121;
    public const int EXCHANGE_MATERIAL_NECK_ITEM_ID = 500126;
    public const int EXCHANGE_RARE_MATERIAL_RANGED_ITEM_ID = 500127;
    public const int EXCHANGE_MATERIAL_HANDS_ITEM_ID = 500128;
    public const int EXCHANGE_RARE_MATERIAL_HEAD_ITEM_ID = 500129;
    public const int EXCHANGE_MATERIAL_CHEST_ITEM_ID = 500130;
    public const int EXCHANGE_RARE_MATERIAL_NECK_ITEM_ID = 500131;
    public const int EXCHANGE_MATERIAL_FEET_ITEM_ID = 500132;
    public const int EXCHANGE_RARE_MATERIAL_HANDS_ITEM_ID = 500133;
    public const int EXCHANGE_MATERIAL_OTHER_ITEM_ID = 500134;
    public const int EXCHANGE_RARE_MATERIAL_CHEST_ITEM_ID = 500135;
    public const int EXCHANGE_MATERIAL_RANGED_ITEM_ID = 500136;
    public const int EXCHANGE_RARE_MATERIAL_FEET_ITEM_ID = 500137;

    /// <summary>For a friend who was brought along.</summary>
    public const int REFERRAL_ITEM_ID = 500138;

    public const int MASTERY_CERTIFICATE_ITEM_ID = 500139;
    public const int SURVIVAL_SUPPLIES_ITEM_ID = 500140;
    public const int SKILL_RESET_ITEM_ID = 500141;
    public const int PVP_SHOP_TOKEN_ITEM_ID = 500142;
    public const int TRANSMOG_ITEM_ID = 500143;
    public const int PREMIUM_REFRESH_ITEM_ID = 5000146;
    public const int FRIEND_REFRESH_ITEM_ID = 5000147;
}
