/*
 * Draws the looks of heroes and creeps. New heroes get parts picked by name from the lists of the
 * PrefabFactory, and colours from fixed tones that Near shifts a little. Creeps get one entry from
 * each list of their own data, through One. Pick and One give null without a draw when nothing is
 * left, so both the content and the order of the initialisers decide which draw goes to which
 * part. NaturalHair has to stand above HairTones, because static fields are filled in the order of
 * the text.
 */
namespace Vellumbra.Factories;

public static partial class RandomGenerator
{
    /// <summary>
    /// Counts from the start of the list of head names, so the order of that list decides which
    /// heads new heroes can have.
    /// </summary>
    private const int HeadsOfNewHeroes = 5;
    private const int EarsOfNewHeroes = 2;

    /// <summary>From raven to silver, as often as one sees them.</summary>
    private static readonly Colour[] NaturalHair = Tones("3F3550 3F3550 5C3E35 5C3E35 7A4D33 7A4D33 9A5A35 9A5A35 B9603A B9603A DB7B3C C79A5C C79A5C EBC26C EBC26C F3DDA6 A8A1B4 E2DEEA");

    /// <summary>One in eight dyes it.</summary>
    private static readonly Colour[] HairTones = [.. NaturalHair, .. NaturalHair, .. Tones("96405A 7A58A0 3C8088 4A64A4 DE93A6")];

    private static readonly Colour[] EyeTones = Tones("5E4030 7A5433 A8743A 4C8A5C 3F7DB8 6C7C92 8460AC");

    private static readonly Colour[] ClothTones = Tones("B93A4B D9573A E0A23C 4E9A62 3E86B8 4A5CA8 7650A8 D8C7A0");

    /// <summary>The looks of a new hero. A part that the content has no picture for stays away.</summary>
    public static CharBodyParts GetRandomBodyParts() => new()
    {
        Head = GetRandomHeadName(),
        Ears = GetRandomEarName(),
        Hair = GetRandomHairName(),
        Eyebrows = GetRandomEyebrowsName(),
        Eyes = GetRandomEyesName(),
        Mouth = GetRandomMouthName(),
        Body = Pick(Parts.HeroBodySpriteNames.Where(name => name.StartsWith("human", StringComparison.Ordinal)), []),
        HairColor = GetRandomHairColor(),
        SkinColor = GetRandomSkinColor(),
        EyeColor = GetRandomEyeColor(),
    };

    /// <summary>
    /// The exclusions apply after the first five are taken: two excluded heads among them leave
    /// three to choose from, and no sixth moves up.
    /// </summary>
    public static string? GetRandomHeadName(params string[] exclusions) => Pick(Parts.HeroHeadSpriteNames.Take(HeadsOfNewHeroes), exclusions);

    public static string? GetRandomEarName(params string[] exclusions) => Pick(Parts.HeroEarSpriteNames.Take(EarsOfNewHeroes), exclusions);

    /// <summary>
    /// These two are kept from new heroes only here; a creep whose own data lists them can still
    /// have them.
    /// </summary>
    public static string? GetRandomHairName(params string[] exclusions) =>
        Pick(Parts.HeroHairSpriteNames.Where(name => name is not ("banshee hair" or "ghost hair")), exclusions);

    /// <summary>
    /// The prefix is compared by exact case, so sprites of the same list with another beginning are
    /// left out.
    /// </summary>
    public static string? GetRandomEyebrowsName(params string[] exclusions) =>
        Pick(Parts.HeroEyebrowSpriteNames.Where(name => name.StartsWith("eyebrows", StringComparison.Ordinal)), exclusions);

    public static string? GetRandomEyesName(params string[] exclusions) =>
        Pick(Parts.HeroEyesSpriteNames.Where(name => name.StartsWith("eyes", StringComparison.Ordinal)), exclusions);

    /// <summary>Nobody is born with the mouth of an angry, stunned or fallen hero.</summary>
    public static string? GetRandomMouthName(params string[] exclusions) =>
        Pick(Parts.HeroMouthSpriteNames.Where(name => name is not ("Angry" or "Drooling" or "Dead" or "Happy" or "Enrage" or "Injured" or "Greedy" or "InLove" or "Wanting" or "SweatDrop")), exclusions);

    /// <summary>Half of all heroes have none.</summary>
    public static string? GetRandomBeardName(params string[] exclusions) => Chance.Game.Value > 0.5f ? null : Pick(Parts.HeroBeardSpriteNames, exclusions);

    /// <summary>
    /// Three draws in a row. Near also uses them as plain numbers, so a change in their count would
    /// shift the later draws of a seed.
    /// </summary>
    public static float[] GetRandomColor() => [Chance.Game.Value, Chance.Game.Value, Chance.Game.Value];

    /// <summary>
    /// Repeated entries act as weights: 36 of the 41 tones are natural and 5 are dyed, which makes
    /// about one in eight.
    /// </summary>
    public static float[] GetRandomHairColor() => Near(HairTones);

    public static float[] GetRandomEyeColor() => Near(EyeTones);

    public static float[] GetRandomClothColor() => Near(ClothTones);

    public static float[] GetRandomSkinColor()
    {
        // One draw, brought from the scale of 0 to 255 down to 0 to 1. Unlike hair and eyes, skin
        // is not shifted by Near.
        var colour = Random(UiUtils.SkinColors) / 255;
        return [colour.X, colour.Y, colour.Z];
    }

    /// <summary>One of each of a creep's parts.</summary>
    public static CharBodyParts Random(CharBodyPartsMulti parts) => new()
    {
        Beard = One(parts.Beard),
        Body = One(parts.Body),
        Ears = One(parts.Ears),
        Eyebrows = One(parts.Eyebrows),
        Eyes = One(parts.Eyes),
        Hair = One(parts.Hair),
        Head = One(parts.Head),
        Mouth = One(parts.Mouth),
        EyeColor = One(parts.EyeColor) is { } eyes ? FromBytes(eyes) : GetRandomEyeColor(),
        HairColor = One(parts.HairColor) is { } hair ? FromBytes(hair) : GetRandomHairColor(),
        SkinColor = One(parts.SkinColor) is { } skin ? FromBytes(skin) : null,
    };

    /// <summary>One of each of the things that a creep may wear.</summary>
    public static CharEquipment Random(CharEquipmentMulti equipment)
    {
        // The initialisers run from top to bottom, and each list that has entries spends a draw; a
        // missing or empty one leaves null and spends none. Moving a line changes what a seed
        // gives.
        var worn = new CharEquipment
        {
            Armor = One(equipment.Armor),
            Back = One(equipment.Back),
            Boots = One(equipment.Boots),
            Cape = One(equipment.Cape),
            CapeColour = One(equipment.CapeColours),
            Earrings = One(equipment.Earrings),
            Glasses = One(equipment.Glasses),
            Gloves = One(equipment.Gloves),
            Helmet = One(equipment.Helmet),
            Mask = One(equipment.Mask),
            Shield = One(equipment.Shield),
            WeaponType = equipment.WeaponType,
            Weapons = [],
        };
        // The mask goes by the helmet's name, and is set only if there is a mask sprite for it. It
        // needs the helmet drawn above.
        worn.HelmetMask = worn.Helmet != null && Parts.GetHeroHelmetMaskSprite(worn.Helmet) != null ? worn.Helmet : null;

        // Without weapons the type is not checked, so a creep of any weapon type may go
        // empty-handed and keeps the empty list.
        if (equipment.Weapons is { Count: > 0 } weapons)
        {
            var hands = equipment.WeaponType switch
            {
                "Melee1H" or "Melee2H" or "Bow" or "Supplies" => 1,
                "MeleePaired" => 2,
                _ => throw new NotSupportedException($"Creeps can't hold weapons of the type \"{equipment.WeaponType}\"."),
            };
            // Repeats are allowed so that a pair can be two of the same: a list with one sword
            // still fills both hands. It also makes each hand a draw of its own, even when the
            // list is no longer than the number of hands.
            worn.Weapons = Random(weapons, hands, allowDuplicates: true, null);
        }

        return worn;
    }

    private static PrefabFactory Parts => PrefabFactory.Instance;

    /// <summary>
    /// Without any name left, the part is null. The names are gathered into a list first, since One
    /// has to know their count.
    /// </summary>
    private static string? Pick(IEnumerable<string> names, string[] exclusions) => One([.. names.Where(name => !exclusions.Contains(name))]);

    /// <summary>
    /// Null stands for nothing to choose from, where Random itself would throw. The callers build
    /// on it: a creep without listed eye or hair colours gets random ones, while one without skin
    /// colours keeps null, and UnitBodyBuilder.IsHuman then says no.
    /// </summary>
    private static T? One<T>(List<T>? candidates) where T : class => candidates is { Count: > 0 } ? Random(candidates) : null;

    /// <summary>
    /// Splits at each single space, so a doubled one would hand an empty text to the parser.
    /// </summary>
    private static Colour[] Tones(string colours) => [.. colours.Split(' ').Select(Colour.Parse)];

    /// <summary>One of the tones, a little lighter or darker and warmer or cooler, so that hardly two are the same.</summary>
    private static float[] Near(Colour[] tones)
    {
        // Not a colour here, but three numbers: which tone, how light and how warm.
        var drawn = GetRandomColor();
        // With 41 tones, a draw of 0.5 gives 20.5 and so index 20. The draw has to be below 1, or
        // the index would lie past the end.
        var tone = tones[(int)(drawn[0] * tones.Length)];
        // The light runs from 0.9 to 1.1 and the warmth from -0.03 to 0.03. Draws of 0.75 for both
        // give 1.05 and 0.015: red times 1.065, green times 1.05, blue times 1.035.
        var (light, warmth) = (0.9f + (0.2f * drawn[1]), 0.06f * (drawn[2] - 0.5f));
        // Only the top needs a limit: the factors can reach 1.13 but do not fall below 0.87, so
        // nothing turns negative.
        return [Math.Min(1, tone.R * (light + warmth)), Math.Min(1, tone.G * light), Math.Min(1, tone.B * (light - warmth))];
    }

    /// <summary>
    /// Makes a new array, so the colour in the creep's data stays as it is. It needs at least three
    /// values.
    /// </summary>
    private static float[] FromBytes(float[] colour) => [colour[0] / 255, colour[1] / 255, colour[2] / 255];
}
