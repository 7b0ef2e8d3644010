/*
 * Turns opened boxes into items, blueprints or a hero, and answers questions about kinds of boxes.
 * The random and gacha boxes pass a type, rarity and level to Draw, while the box of specific
 * items picks from its own ids. These three collect what was drawn and end in Give, which merges
 * it, shows it and adds it to the player's stock. The hero box goes its own way and hires
 * directly. None of the Open methods takes the opened box out of the bag.
 */
namespace Vellumbra.Items.Core;

/// <summary>Opening boxes, and drawing what lies in them.</summary>
public abstract partial class ItemHelper
{
    // How far the levels reach around that of the player's strongest heroes.
    private const int LevelsBelow = 25;
    private const int LevelsAbove = 24;

    /// <summary>
    /// Limits for one draw of a material in PartsItemIds; other items come singly.
    /// </summary>
    private const int LeastParts = 25;
    private const int MostParts = 49;

    /// <param name="level">Of all equipment and runes; up to 1, each has a level around the heroes'.</param>
    public static void Open(RandomLootBoxItem box, int level, double count)
    {
        List<ClientItemStack> items = [];
        List<BlueprintRecord> blueprints = [];
        // Read once, so that one opening uses the same middle for its levels throughout.
        var heroes = CraftingHelper.GetLootBoxItemLevel();
        // Two boxes of 3 items make 6 draws. A fraction counts as a whole draw, so 2.5 gives 3,
        // and a count of 0 draws nothing.
        for (var picks = 0; picks < box.NumberOfItems * count; picks++)
        {
            // With heroes at level 100 this asks for Range(75, 125); at level 10 the lower end is
            // held at 1 instead of -15.
            var drawnLevel = level > 1 ? level : Chance.Game.Range(Math.Max(1, heroes - LevelsBelow), heroes + LevelsAbove + 1);
            var item = Draw(box.LootBoxType, box.Rarity, drawnLevel);
            if (IsBlueprint(box.LootBoxType))
            {
                // Draw returned the finished item, so its blueprint is looked up here.
                blueprints.Add(CraftingHelper.GetBlueprint(GetItemBase(item)!));
            }
            else
            {
                items.Add(ToItemStack(item, PartsItemIds.Contains(item.ItemId) ? Chance.Game.Range(LeastParts, MostParts + 1) : 1));
            }
        }

        // Potions come in their own crate, all else in a chest.
        var crate = box.LootBoxType == LootBoxType.Potions ? box.SpriteName : null;
        // Blueprints with the same id become one stack, so three alike show as one entry with a
        // count of 3. For a chest both picture names are null.
        Give(crate, crate == null ? null : $"{crate}-open", items, [.. blueprints.GroupBy(one => one.Id).Select(same => CraftingHelper.CreateBlueprintStack(same.First(), same.Count()))]);
    }

    public static void Open(GachaLootBoxItem box, double count)
    {
        // Checked before anything is drawn, so an unsupported box fails without giving out part of
        // its contents.
        if (box.LootBoxType is not (LootBoxType.Equipment or LootBoxType.Weapon or LootBoxType.Armor or LootBoxType.Rune or LootBoxType.MasteryOrbBlueprint))
        {
            throw new NotSupportedException("LootBoxType not supported.");
        }

        List<ClientItemStack> items = [];
        for (var picks = 0; picks < count; picks++)
        {
            var level = Chance.Game.Range(box.MinimumLevel, box.MaximumLevel);
            // Rarity is picked anew for each draw, so one opening can mix rarities. For
            // MasteryOrbBlueprint, Draw returns the orb, which is handed out here as an item.
            items.Add(ToItemStack(Draw(box.LootBoxType, RandomGenerator.PickRandomKey(box.ProbabilityByRarity), level), 1));
        }

        Give(box.SpriteName, box.BoxOpenSprite, items, []);
    }

    public static void Open(SpecificItemsLootBox box, double count)
    {
        List<ClientItemStack> items = [];
        for (var picks = 0; picks < count; picks++)
        {
            // Each draw is a stack of one at the box's level; Give later joins repeated ids, so
            // five draws of one id end as a stack of 5.
            items.Add(CreateItemStack(RandomGenerator.PickRandomKey(box.ProbabilityByItemId), 1, (int)box.ItemLevel));
        }

        Give(box.SpriteName, $"{box.SpriteName}-open", items, []);
    }

    /// <summary>A new hero joins the roster. One who could be mistaken for another gets a new name.</summary>
    public static void Open(HeroLootBox box)
    {
        // Background, talent and job are drawn once, outside the loop, so a refused hero doesn't
        // change the odds of these three.
        var background = RandomGenerator.PickRandomKey(box.ProbabilityByBackground);
        var talent = RandomGenerator.PickRandomKey(box.ProbabilityByTalentLevel);
        var job = RandomGenerator.PickRandomKey(box.ProbabilityByHeroDefinitionIds);
        JobBasedHeroModel hero;
        do
        {
            // Built anew on each pass, since HireHero refuses a hero too much like one the player
            // has. The loop ends only when one is accepted, and that call has already hired him.
            hero = HeroFactory.Instance.GetNewHeroModel(0, talent, background, job);
        }
        while (!HeroManager.Instance.HireHero(HeroFactory.Instance.Build(hero), fromRecruitables: false));

        FancyLootPopup.Instance.Show([hero]);
    }

    /// <summary>The box of that rarity that holds such things.</summary>
    public static RandomLootBoxItem GetLootBoxItemId(Rarity rarity, LootBoxType type) =>
        ItemManager.Instance.ItemIndex.Values.OfType<RandomLootBoxItem>().First(box => box.Rarity == rarity && box.LootBoxType == type);

    /// <summary>One such box, as a reward.</summary>
    public static ClientItemStack CreateLootBox(Rarity rarity, LootBoxType type) => CreateItemStack(GetLootBoxItemId(rarity, type), 1);

    /// <summary>
    /// An unknown id gives false, though GetItemBase logs a warning for it.
    /// </summary>
    public static bool IsBlueprintLootBox(int itemId) => GetItemBase(itemId) is RandomLootBoxItem box && IsBlueprint(box.LootBoxType);

    public static bool IsPotionOrMiscLootBox(int itemId) => GetItemBase(itemId) is RandomLootBoxItem { LootBoxType: LootBoxType.Potions or LootBoxType.Misc };

    /// <summary>Several at once are opened only as far as the bag has room.</summary>
    public static bool FillsBag(int itemId) => !IsBlueprintLootBox(itemId) && !IsPotionOrMiscLootBox(itemId);

    /// <summary>What is drawn from it; none for other things.</summary>
    public static LootBoxType? GetLootBoxType(int itemId) => GetItemBase(itemId) switch
    {
        RandomLootBoxItem box => box.LootBoxType,
        GachaLootBoxItem box => box.LootBoxType,
        _ => null,
    };

    public static int GetRandomBuffItemId(Rarity rarity) => RandomId<BuffItem>(item => item.Rarity == rarity);

    /// <summary>
    /// Picks from the configured ids, not the whole index. An id without a definition has no rarity
    /// to compare and drops out.
    /// </summary>
    public static int GetRandomMiscItemId(Rarity rarity) =>
        RandomGenerator.Random(GameStats.Configuration.ItemIdsInMiscChests.Where(id => GetItemBase(id)?.Rarity == rarity));

    public static int GetRandomOrbItemId(Rarity rarity) => RandomId<MasteryOrbBase>(item => item.Rarity == rarity);

    public static int GetRandomLootBoxItemId(Rarity rarity) => RandomId<RandomLootBoxItem>(item => item.Rarity == rarity);

    /// <summary>
    /// Tells blueprint boxes by their type, so a new blueprint type has to be added to IsBlueprint
    /// to be left out here.
    /// </summary>
    public static int GetRandomLootBoxItemIdWithoutBlueprintBooks(Rarity rarity) =>
        RandomId<RandomLootBoxItem>(item => item.Rarity == rarity && !IsBlueprint(item.LootBoxType));

    /// <summary>
    /// Decides in Open whether a draw becomes a blueprint or an item, and through
    /// IsBlueprintLootBox whether a box fills the bag.
    /// </summary>
    private static bool IsBlueprint(LootBoxType type) => type is LootBoxType.EquipmentBlueprint or LootBoxType.WeaponBlueprint
        or LootBoxType.ArmorBlueprint or LootBoxType.RuneBlueprint or LootBoxType.MasteryOrbBlueprint;

    private static int RandomId<T>(Func<T, bool> fits) where T : ItemBase =>
        RandomGenerator.Random(ItemManager.Instance.ItemIndex.Values.OfType<T>().Where(fits)).Id;

    /// <summary>For a box with blueprints, the item that one of them makes. Only equipment and runes have a level.</summary>
    private static OwnedItem Draw(LootBoxType type, Rarity rarity, int level)
    {
        // A blueprint type shares the case of the thing it makes. Types not named here, such as
        // Equipment and EquipmentBlueprint, draw from all equipment that the player's furthest
        // hero has unlocked.
        var item = type switch
        {
            LootBoxType.Potions => GetItemBase(GetRandomBuffItemId(rarity)),
            LootBoxType.Misc => GetItemBase(GetRandomMiscItemId(rarity)),
            LootBoxType.MasteryOrbBlueprint => GetItemBase(GetRandomOrbItemId(rarity)),
            LootBoxType.Rune or LootBoxType.RuneBlueprint => ItemManager.Instance.GetRandomRuneItem(rarity),
            LootBoxType.Weapon or LootBoxType.WeaponBlueprint => Equipment(GetWeaponTypesCurrentlyUsable()),
            LootBoxType.Armor or LootBoxType.ArmorBlueprint => Equipment(GetArmorTypesCurrentlyUsable()),
            _ => Equipment(GetEquipmentTypesCurrentlyUsable(-1)),
        };
        // Other things get base level 1, the default of CreateOwnedItem, so they count as the same
        // kind as those made elsewhere and stack with them.
        return CreateOwnedItem(item!, item is EquipmentItem or RuneItem ? level : 1, 0);

        ItemBase? Equipment(List<EquipmentType> types) => ItemManager.Instance.GetRandomEquipmentItem(rarity, [.. types]);
    }

    private static void Give(string? closedBox, string? openBox, List<ClientItemStack> drawn, List<ClientBlueprintStack> blueprints)
    {
        // The popup and the bag get the same merged list, so what is shown is what is added.
        var items = Total(drawn);
        FancyLootPopup.Instance.Show(closedBox, openBox, items, blueprints);
        ItemManager.Instance.AddItemStacks(items, notify: true);
        WorkshopManager.Instance.AddBlueprints(blueprints, notify: true);
    }
}
