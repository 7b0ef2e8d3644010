namespace Vellumbra.Factories;

public static partial class RandomGenerator
{
    private const int HeadsOfNewHeroes = 5;
    private const int EarsOfNewHeroes = 2;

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
        HairColor = GetRandomColor(),
        SkinColor = GetRandomSkinColor(),
        EyeColor = GetRandomColor(),
    };

    public static string? GetRandomHeadName(params string[] exclusions) => Pick(Parts.HeroHeadSpriteNames.Take(HeadsOfNewHeroes), exclusions);

    public static string? GetRandomEarName(params string[] exclusions) => Pick(Parts.HeroEarSpriteNames.Take(EarsOfNewHeroes), exclusions);

    public static string? GetRandomHairName(params string[] exclusions) =>
        Pick(Parts.HeroHairSpriteNames.Where(name => name is not ("banshee hair" or "ghost hair")), exclusions);

    public static string? GetRandomEyebrowsName(params string[] exclusions) =>
        Pick(Parts.HeroEyebrowSpriteNames.Where(name => name.StartsWith("eyebrows", StringComparison.Ordinal)), exclusions);

    public static string? GetRandomEyesName(params string[] exclusions) =>
        Pick(Parts.HeroEyesSpriteNames.Where(name => name.StartsWith("eyes", StringComparison.Ordinal)), exclusions);

    public static string? GetRandomMouthName(params string[] exclusions) => Pick(Parts.HeroMouthSpriteNames, exclusions);

    /// <summary>Half of all heroes have none.</summary>
    public static string? GetRandomBeardName(params string[] exclusions) => Chance.Game.Value > 0.5f ? null : Pick(Parts.HeroBeardSpriteNames, exclusions);

    public static float[] GetRandomColor() => [Chance.Game.Value, Chance.Game.Value, Chance.Game.Value];

    public static float[] GetRandomSkinColor()
    {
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
        EyeColor = One(parts.EyeColor) is { } eyes ? FromBytes(eyes) : GetRandomColor(),
        HairColor = One(parts.HairColor) is { } hair ? FromBytes(hair) : GetRandomColor(),
        SkinColor = One(parts.SkinColor) is { } skin ? FromBytes(skin) : null,
    };

    /// <summary>One of each of the things that a creep may wear.</summary>
    public static CharEquipment Random(CharEquipmentMulti equipment)
    {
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
        worn.HelmetMask = worn.Helmet != null && Parts.GetHeroHelmetMaskSprite(worn.Helmet) != null ? worn.Helmet : null;

        if (equipment.Weapons is { Count: > 0 } weapons)
        {
            var hands = equipment.WeaponType switch
            {
                "Melee1H" or "Melee2H" or "Bow" or "Supplies" => 1,
                "MeleePaired" => 2,
                _ => throw new NotSupportedException($"Creeps can't hold weapons of the type \"{equipment.WeaponType}\"."),
            };
            worn.Weapons = Random(weapons, hands, true, null);
        }

        return worn;
    }

    private static PrefabFactory Parts => PrefabFactory.GetInstance();

    private static string? Pick(IEnumerable<string> names, string[] exclusions) => One([.. names.Where(name => !exclusions.Contains(name))]);

    private static T? One<T>(List<T>? candidates) where T : class => candidates is { Count: > 0 } ? Random(candidates) : null;

    private static float[] FromBytes(float[] colour) => [colour[0] / 255, colour[1] / 255, colour[2] / 255];
}
