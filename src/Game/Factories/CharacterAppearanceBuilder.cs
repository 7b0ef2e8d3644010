/*
 * Dresses a Figure by looking up pictures in PrefabFactory under the names in the body and
 * equipment records, and putting them into the figure's named slots. The long forms of Build and
 * BuildUI first lay the owned items over the equipment with ApplyEquippedItems; then Dress sets
 * the body and after it the equipment. Both of these steps call HideHair, because hair, ears and
 * helmet depend on each other. The merges fill new records instead of changing the given ones.
 * Creeps have two setters of their own, which touch fewer slots.
 */
using Vellumbra.Figures;

namespace Vellumbra.Factories;

/// <summary>Turns the records of a look, and what is worn over it, into a figure: on the battlefield or on a screen.</summary>
public static class CharacterAppearanceBuilder
{
    /// <summary>The unit's object from its pool, dressed and still switched off.</summary>
    /// <param name="equippedItems">Worn over the equipment.</param>
    /// <param name="sortingLayer">"Default" for the battlefield, "UI" for a screen.</param>
    public static SceneObject Build(
        Template template,
        CharBodyParts? body,
        CharEquipment? equipment,
        IReadOnlyDictionary<EquipmentSlot, OwnedItem>? equippedItems,
        string sortingLayer,
        bool hideHelmet,
        bool hideBack)
    {
        var unit = Engine.Current.Pools.Take(template);
        // A template given here needs a Figure below it and an AIInterface on the object itself,
        // whose Body becomes that figure.
        var figure = unit.GetBelow<Figure>(true) ?? throw new InvalidOperationException($"{template.Name} has no figure to dress.");
        Dress(figure, body, ApplyEquippedItems(equipment, equippedItems, apply: true), hideHelmet, hideBack);
        unit.Get<AIInterface>()!.Body = figure.Object;
        SceneObjectUtils.SetLayer(unit, Layers.Find(sortingLayer));
        return unit;
    }

    public static SceneObject Build(Template template, CharBodyParts? body, CharEquipment? equipment, string sortingLayer) =>
        Build(template, body, equipment, null, sortingLayer, hideHelmet: false, hideBack: false);

    /// <summary>A figure for a screen, still switched off.</summary>
    /// <param name="equippedItems">Worn over the equipment, if it is to be.</param>
    /// <param name="depth">Among the widgets around it.</param>
    /// <param name="isPortrait">Ends above the hips.</param>
    /// <param name="overrideParts">Takes the place of single parts of the body.</param>
    public static SceneObject BuildUI(
        CharBodyParts? body,
        CharEquipment? equipment,
        IReadOnlyDictionary<EquipmentSlot, OwnedItem>? equippedItems,
        int depth,
        bool isPortrait,
        CharBodyParts? overrideParts,
        bool hideHelmet,
        bool hideBack,
        bool applyEquippedItems)
    {
        // Overrides count only where there is a body to change: with a null body they are dropped,
        // and no body parts are set.
        var shown = BuildUI(overrideParts == null || body == null ? body : Merge(body, overrideParts), ApplyEquippedItems(equipment, equippedItems, applyEquippedItems), depth, hideHelmet, hideBack);
        var figure = shown.GetBelow<Figure>(true)!;
        // The flag is handed on instead of tested, so both pelvis pictures are settled for a full
        // figure too.
        figure.Hide("Body/Pelvis", isPortrait);
        figure.Hide("Armor/Pelvis", isPortrait);
        return shown;
    }

    /// <summary>
    /// Takes the equipment as it stands; owned items must have been merged into it before.
    /// </summary>
    public static SceneObject BuildUI(CharBodyParts? body, CharEquipment? equipment, int depth, bool hideHelmet = false, bool hideBack = false)
    {
        var shown = UiUtils.CreateUiFigure(PrefabFactory.Instance.GetUIPrefab("DummyHeroUI"), depth);
        Dress(shown.GetBelow<Figure>(true)!, body, equipment, hideHelmet, hideBack);
        return shown;
    }

    /// <summary>
    /// A part the body lacks is handed to Dress as null or as an empty list, not skipped, so each
    /// slot is settled on every call.
    /// </summary>
    public static void SetBodyParts(Figure figure, CharBodyParts body)
    {
        var sprites = PrefabFactory.Instance;
        figure.Dress("Beard", Find(body.Beard, sprites.GetHeroBeardSprite));
        figure.Dress("Body", body.Body == null ? [] : sprites.GetHeroBodySprites(body.Body));
        figure.Dress("Ears", Find(body.Ears, sprites.GetHeroEarsSprite));
        // One hair name gives two pictures, the full hair and the hair beneath a hat. Both are put
        // on, and HideHair picks which of them is seen.
        figure.Dress("Hair", Find(body.Hair, sprites.GetHeroHairSprite));
        figure.Dress("HattedHair", Find(body.Hair, sprites.GetHeroHattedHairSprite));
        figure.Dress("Head", Find(body.Head, sprites.GetHeroHeadSprite));
        SetFaces(figure, body);
        Tint(figure, "hair", body.HairColor);
        Tint(figure, "skin", Lit(body.SkinColor));
        Tint(figure, "eyes", body.EyeColor);
        // Must come after the hair is put on: HideHair goes by what the figure wears, not by the
        // record.
        HideHair(figure);
    }

    public static void SetEquipmentParts(Figure figure, CharEquipment equipment, bool hideHelmet, bool hideBack)
    {
        var sprites = PrefabFactory.Instance;
        // Three names share this one slot. Each stands for a set of pieces, of which only those
        // for its own parts are taken, so armour, boots and gloves of different sets can be mixed.
        figure.Dress("Armor",
        [
            .. Pieces(equipment.Armor, UiUtils.ArmorPartNames),
            .. Pieces(equipment.Boots, UiUtils.LegPartNames),
            .. Pieces(equipment.Gloves, UiUtils.HandPartNames),
        ]);
        figure.Dress("Back", Find(equipment.Back, sprites.GetHeroBackSprite));
        // Hiding the back takes off only the cape; what is in "Back" stays.
        figure.Dress("Cape", hideBack ? null : Find(equipment.Cape, sprites.GetHeroCapeSprite));
        Tint(figure, "Cape", equipment.CapeColour);
        figure.Dress("Earrings", Find(equipment.Earrings, sprites.GetHeroEarringSprite));
        figure.Dress("Glasses", Find(equipment.Glasses, sprites.GetHeroGlassesSprite));
        // Hiding the helmet empties the slot instead of covering it, so HideHair finds no helmet
        // and shows the full hair. The mask goes with it.
        figure.Dress("Helmet", hideHelmet ? null : Find(equipment.Helmet, sprites.GetHeroHelmetSprite));
        figure.Dress("Mask", hideHelmet ? null : Find(equipment.Mask, sprites.GetHeroMaskSprite));
        figure.Dress("Shield", Find(equipment.Shield, sprites.GetHeroShieldSprite));
        HideHair(figure);
        // Must come before SetWeapons, which chooses slots by the figure's WeaponType. Without a
        // type in the record, the figure keeps the one it has.
        if (!string.IsNullOrEmpty(equipment.WeaponType))
        {
            figure.WeaponType = equipment.WeaponType;
        }

        SetWeapons(figure, equipment.Weapons ?? []);
    }

    /// <summary>A creep keeps its own body and gets only a face and a skin.</summary>
    public static void SetCreepBodyParts(Figure figure, CharBodyParts? body)
    {
        if (body != null)
        {
            SetFaces(figure, body);
            Tint(figure, "skin", Lit(body.SkinColor));
        }
    }

    /// <summary>
    /// Leaves the creep's other slots alone and does not weigh hair against helmet, as
    /// SetEquipmentParts does.
    /// </summary>
    public static void SetCreepHelmetAndCape(Figure figure, CharEquipment equipment)
    {
        figure.Dress("Helmet", Find(equipment.Helmet, PrefabFactory.Instance.GetHeroHelmetSprite));
        figure.Dress("Cape", Find(equipment.Cape, PrefabFactory.Instance.GetHeroCapeSprite));
    }

    /// <summary>
    /// Gives back the same record, not a copy, unless there is something to merge. Without
    /// equipment the items are not shown either, as there is no look to lay them over.
    /// </summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(equipment))]
    public static CharEquipment? ApplyEquippedItems(CharEquipment? equipment, IReadOnlyDictionary<EquipmentSlot, OwnedItem>? equipped, bool apply) =>
        apply && equipment != null && equipped != null ? MergeEquippedItems(equipped, equipment) : equipment;

    /// <summary>The look that results when the items are worn over it; the look itself stays as it is.</summary>
    public static CharEquipment MergeEquippedItems(IReadOnlyDictionary<EquipmentSlot, OwnedItem> equipped, CharEquipment look)
    {
        // An item in the slot decides alone: if no sprite name is found for it, the piece becomes
        // null and does not fall back to the look beneath.
        string? Shown(EquipmentSlot slot, string? otherwise) => equipped.TryGetValue(slot, out var item) ? GetItemLookSpriteName(item) : otherwise;
        // Asks for the item's own definition, not its borrowed look: what is held decides the
        // weapon type, and the look only the picture.
        EquipmentItem? Held(EquipmentSlot slot) => equipped.TryGetValue(slot, out var item) ? Definition(item) as EquipmentItem : null;

        // The head item fills both Helmet and HelmetMask, and the back item becomes the Cape,
        // while Back is kept from the look. The cape's colour comes from the look of the cloak; a
        // cloak without one leaves the colour of the look beneath.
        var merged = new CharEquipment
        {
            Armor = Shown(EquipmentSlot.Chest, look.Armor),
            Boots = Shown(EquipmentSlot.Feet, look.Boots),
            Gloves = Shown(EquipmentSlot.Hands, look.Gloves),
            Helmet = Shown(EquipmentSlot.Head, look.Helmet),
            HelmetMask = Shown(EquipmentSlot.Head, look.HelmetMask),
            Back = look.Back,
            Cape = Shown(EquipmentSlot.Back, look.Cape),
            CapeColour = (equipped.TryGetValue(EquipmentSlot.Back, out var cloak) ? FindLook(cloak) as EquipmentItem : null)?.Colour ?? look.CapeColour,
            Earrings = look.Earrings,
            Glasses = look.Glasses,
            Mask = look.Mask,
            Shield = look.Shield,
        };
        var (right, left) = (Held(EquipmentSlot.RightHand), Held(EquipmentSlot.LeftHand));
        // With nothing held, the weapons of the look are kept. The list is shared with the look,
        // so adding to it later would change the look too.
        if (right == null && left == null)
        {
            (merged.Weapons, merged.WeaponType) = (look.Weapons, look.WeaponType);
            return merged;
        }

        // A list of its own, so that the look's stays untouched. Its order matters: SetWeapons
        // takes index 0 for the primary slot and index 1 for the secondary.
        merged.Weapons = [];
        if (right != null)
        {
            merged.Weapons.Add(GetItemLookSpriteName(equipped[EquipmentSlot.RightHand])!);
            // Turns the enum name into the name SetWeapons knows: WeaponMelee1H becomes "Melee1H".
            merged.WeaponType = right.EquipmentType.ToString().Replace("Weapon", "");
            if (SceneObjectUtils.IsTwoHanded(right.EquipmentType))
            {
                merged.Shield = null;
            }
        }
        else if (look.Weapons is [var first, ..])
        {
            // Only the left hand holds an item here. The look's first weapon keeps index 0, so
            // that a left-hand weapon lands at index 1. The weapon type is set below.
            merged.Weapons.Add(first);
        }

        // Comes after the right hand because it overrides its weapon type. A one-handed weapon on
        // the right gives "Melee1H"; a second one on the left makes it "MeleePaired" with two
        // entries, while a shield leaves one entry and "Melee1H". Other types throw.
        if (left != null)
        {
            var shown = GetItemLookSpriteName(equipped[EquipmentSlot.LeftHand]);
            switch (left.EquipmentType)
            {
                case EquipmentType.WeaponMelee1H:
                    merged.Weapons.Add(shown!);
                    merged.WeaponType = "MeleePaired";
                    break;
                case EquipmentType.Shield:
                    merged.Shield = shown;
                    merged.WeaponType = "Melee1H";
                    break;
                default:
                    throw new NotSupportedException("Unsupported left hand item");
            }
        }

        return merged;
    }

    /// <summary>What the item looks like: itself, or the item whose look it has taken on.</summary>
    public static string? GetItemLookSpriteName(OwnedItem item) => FindLook(item)?.SpriteName;

    /// <summary>
    /// A null record leaves its half of the figure as it is; nothing is taken off.
    /// </summary>
    private static void Dress(Figure figure, CharBodyParts? body, CharEquipment? equipment, bool hideHelmet, bool hideBack)
    {
        if (body != null)
        {
            SetBodyParts(figure, body);
        }

        if (equipment != null)
        {
            SetEquipmentParts(figure, equipment, hideHelmet, hideBack);
        }
    }

    /// <summary>
    /// A TransmogItemId below 1 means the item looks like itself. Otherwise the id names another
    /// owned item, sought with the item's PlayerId or, if that is empty, with the current player's.
    /// If it is not found, the item shows itself again. Only one step is followed: a look which
    /// that other item has borrowed does not count. The result is null when the index lacks the
    /// ItemId.
    /// </summary>
    private static ItemBase? FindLook(OwnedItem item)
    {
        var shown = item.TransmogItemId < 1
            ? item
            : ItemManager.Instance.GetItem(item.TransmogItemId, string.IsNullOrEmpty(item.PlayerId) ? ServerManager.GetPlayerId() : item.PlayerId) ?? item;
        return Definition(shown);
    }

    private static ItemBase? Definition(OwnedItem item) => ItemManager.Instance.ItemIndex.GetValueOrDefault(item.ItemId);

    private static void SetWeapons(Figure figure, List<string> weapons)
    {
        var sprites = PrefabFactory.Instance;
        // Gives null past the end of the list, so a pair with one weapon leaves the second slot
        // empty. A name without a one-handed melee picture is tried among the supplies.
        Content.Picture? OneHanded(int index) => index < weapons.Count ? sprites.GetHeroMeleeWeapon1HSprite(weapons[index]) ?? sprites.GetHeroSuppliesSprite(weapons[index]) : null;

        var first = weapons.FirstOrDefault();
        // Goes by the figure's WeaponType, which must be set by now. "Bow" and unknown types end
        // in null here, and the bow gets its own slot below.
        figure.Dress("PrimaryMeleeWeapon", figure.WeaponType switch
        {
            "Melee1H" or "MeleePaired" => OneHanded(0),
            "Melee2H" => Find(first, sprites.GetHeroMeleeWeapon2HSprite),
            "Supplies" => Find(first, sprites.GetHeroSuppliesSprite),
            "FirearmsPaired" when first != null => throw new NotImplementedException("Nobody holds two firearms."),
            _ => null,
        });
        // This slot and the bow are dressed on every call, with nothing if the type does not fit,
        // so that a change of weapon type reaches all three slots.
        figure.Dress("SecondaryMeleeWeapon", figure.WeaponType == "MeleePaired" ? OneHanded(1) : null);
        figure.Dress("Bow", first != null && figure.WeaponType == "Bow" ? sprites.GetHeroBowSprites(first) : []);
    }

    private static void SetFaces(Figure figure, CharBodyParts body)
    {
        var sprites = PrefabFactory.Instance;
        figure.SetFace(
            Figure.DefaultExpression,
            Find(body.Eyebrows, sprites.GetHeroEyebrowsSprite),
            Find(body.Eyes, sprites.GetHeroEyesSprite),
            Find(body.Mouth, sprites.GetHeroMouthSprite));

        // A skull has neither brows nor lips, whatever happens to it.
        Content.Picture? Eyebrows(string name) => body.Eyebrows == null ? null : sprites.GetHeroEyebrowsSprite(name);
        Content.Picture? Mouth(string name) => body.Mouth == null ? null : sprites.GetHeroMouthSprite(name);
        // The stunned face has no brows for anybody, and its eyes are "Dizzy" whatever eyes the
        // body names; only the mouth depends on the body having one.
        figure.SetFace("Stunned", null, sprites.GetHeroEyesSprite("Dizzy"), Mouth("Drooling"));
        // The name of the expression is also the name of its pictures.
        foreach (var expression in (ReadOnlySpan<string>)["Angry", "Dead"])
        {
            figure.SetFace(expression, Eyebrows(expression), sprites.GetHeroEyesSprite(expression), Mouth(expression));
        }

        // Comes last, so that a freshly dressed figure starts with its default face, whatever it
        // showed before.
        figure.Expression = Figure.DefaultExpression;
    }

    /// <summary>Hair lies flat beneath a helmet, a closed one leaves no room for it, long hair covers the ears, and some hair no helmet fits over.</summary>
    private static void HideHair(Figure figure)
    {
        // The rules stand as tags in the picture names. Hair with "[HideHelm]" makes the helmet
        // count as absent: full hair is seen, the helmet is not. A helmet with "[FullHair]" swaps
        // "Hair" for "HattedHair"; one without the tag hides both.
        var hair = figure.WornIn("Hair")?.Name ?? "";
        var hidesHelmet = hair.Contains("[HideHelm]");
        var helmet = hidesHelmet ? "" : figure.WornIn("Helmet")?.Name ?? "";
        var showsHair = helmet.Length == 0 || helmet.Contains("[FullHair]");
        figure.Hide("Hair", helmet.Length > 0);
        figure.Hide("HattedHair", helmet.Length == 0 || !showsHair);
        // The ears give way only to hair that is itself seen: beneath a closed helmet the
        // "[HideEars]" tag has no effect.
        figure.Hide("Ears", showsHair && hair.Contains("[HideEars]"));
        figure.Hide("Helmet", hidesHelmet);
    }

    /// <summary>
    /// Compares the last section of a picture's name: "Set/Piece" counts as "Piece". Without a
    /// slash LastIndexOf gives -1, and the cut starts at 0, which keeps the whole name.
    /// </summary>
    private static IEnumerable<Content.Picture> Pieces(string? armour, IReadOnlyList<string> parts) =>
        armour == null ? [] : PrefabFactory.Instance.GetHeroArmorSprites(armour).Where(piece => parts.Contains(piece.Name[(piece.Name.LastIndexOf('/') + 1)..]));

    /// <summary>
    /// A null or empty name means there is no such part, and the factory is not asked.
    /// </summary>
    private static Content.Picture? Find(string? name, Func<string, Content.Picture?> sprite) => string.IsNullOrEmpty(name) ? null : sprite(name);

    /// <summary>
    /// Needs at least three numbers and ignores further ones; null or a shorter array gives white.
    /// </summary>
    private static void Tint(Figure figure, string name, float[]? colour) =>
        figure.Tint(name, colour is [var red, var green, var blue, ..] ? new Colour(red, green, blue) : Colour.White);

    /// <summary>Lantern light on dark skin: eyes and mouth are drawn in ink and must stand out.</summary>
    private static float[]? Lit(float[]? skin)
    {
        // Red is lifted most and blue least, which makes dark skin warmer as well as lighter. The
        // result is a new array of three; null or a shorter array passes through unchanged.
        return skin is [var red, var green, var blue, ..] ? [Lift(red, 0.42f), Lift(green, 0.24f), Lift(blue, 0.12f)] : skin;

        // The cube makes the light fade quickly as the part grows. With a light of 0.42, a part of
        // 0 becomes 0.42, 0.5 becomes 0.5525, and 1 stays 1.
        static float Lift(float part, float light) => part + (MathF.Pow(1 - part, 3) * light);
    }

    /// <summary>
    /// Only null lets the body's own part through. An empty string counts as a choice: an empty
    /// Beard takes the beard off, since Find treats it as none.
    /// </summary>
    private static CharBodyParts Merge(CharBodyParts body, CharBodyParts over) => new()
    {
        Head = over.Head ?? body.Head,
        Ears = over.Ears ?? body.Ears,
        Hair = over.Hair ?? body.Hair,
        Eyebrows = over.Eyebrows ?? body.Eyebrows,
        Eyes = over.Eyes ?? body.Eyes,
        Mouth = over.Mouth ?? body.Mouth,
        Beard = over.Beard ?? body.Beard,
        Body = over.Body ?? body.Body,
        HairColor = over.HairColor ?? body.HairColor,
        SkinColor = over.SkinColor ?? body.SkinColor,
        EyeColor = over.EyeColor ?? body.EyeColor,
    };
}
