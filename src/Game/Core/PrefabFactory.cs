namespace Vellumbra.Core;

/// <summary>
/// Finds pictures and templates by the names that the tables and records use. What the content lacks is null. A picture of
/// several parts (a body, an armour, a bow) is a family: "hero_equipment/knight.armor" consists of
/// "hero_equipment/knight.armor/Torso", "hero_equipment/knight.armor/ArmL" and so on.
/// </summary>
public class PrefabFactory : Single<PrefabFactory>, IManager
{
    private readonly Dictionary<string, IReadOnlyList<string>> names = [];
    private List<string>? rankInsignias;

    // The looks that a hero can be given at random.
    public IReadOnlyList<string> HeroHeadSpriteNames => Names("hero_bodyparts/", ".head");

    public IReadOnlyList<string> HeroEarSpriteNames => Names("hero_bodyparts/", ".ears");

    public IReadOnlyList<string> HeroHairSpriteNames => Names("hero_bodyparts/", ".hair");

    public IReadOnlyList<string> HeroEyebrowSpriteNames => Names("hero_bodyparts/", ".eyebrows");

    public IReadOnlyList<string> HeroEyesSpriteNames => Names("hero_bodyparts/", ".eyes");

    public IReadOnlyList<string> HeroMouthSpriteNames => Names("hero_bodyparts/", ".mouth");

    public IReadOnlyList<string> HeroBeardSpriteNames => Names("hero_bodyparts/", ".beard");

    public IReadOnlyList<string> HeroBodySpriteNames => Names("hero_bodyparts/", ".body");

    public IReadOnlyList<string> HeroOtherSpriteNames => Names("hero_bodyparts/", ".other");

    public IReadOnlyList<string> HeroHelmetSpriteNames => Names("hero_equipment/", ".helmet");

    public IReadOnlyList<string> HeroCapeSpriteNames => Names("hero_equipment/", ".cape");

    // Bodies.
    public Picture? GetHeroHeadSprite(string name) => Find($"hero_bodyparts/{name}.head");

    public Picture? GetHeroBeardSprite(string name) => Find($"hero_bodyparts/{name}.beard");

    public Picture? GetHeroEarsSprite(string name) => Find($"hero_bodyparts/{name}.ears");

    public Picture? GetHeroEyesSprite(string name) => Find($"hero_bodyparts/{name}.eyes");

    public Picture? GetHeroEyebrowsSprite(string name) => Find($"hero_bodyparts/{name}.eyebrows");

    public Picture? GetHeroMouthSprite(string name) => Find($"hero_bodyparts/{name}.mouth");

    public Picture? GetHeroHairSprite(string name) => Find($"hero_bodyparts/{name}.hair");

    /// <summary>As the hair lies beneath a helmet, hood or hat.</summary>
    public Picture? GetHeroHattedHairSprite(string name) => Find($"hero_bodyparts/{name}.hatted") ?? GetHeroHairSprite(name);

    public Picture? GetHeroOtherSprite(string name) => Find($"hero_bodyparts/{name}.other");

    public IReadOnlyList<Picture> GetHeroBodySprites(string name) => Family($"hero_bodyparts/{name}.body");

    // What they wear.
    public Picture? GetHeroBackSprite(string name) => Find($"hero_equipment/{name}.back");

    public Picture? GetHeroCapeSprite(string name) => Find($"hero_equipment/{name}.cape");

    public Picture? GetHeroEarringSprite(string name) => Find($"hero_equipment/{name}.earrings");

    public Picture? GetHeroGlassesSprite(string name) => Find($"hero_equipment/{name}.glasses");

    public Picture? GetHeroHelmetSprite(string name) => Find($"hero_equipment/{name}.helmet");

    public Picture? GetHeroHelmetMaskSprite(string name) => Find($"hero_equipment/{name}.helmetmask");

    public Picture? GetHeroMaskSprite(string name) => Find($"hero_equipment/{name}.mask");

    public Picture? GetHeroMeleeWeapon1HSprite(string name) => Find($"hero_equipment/{name}.meleeweapon1h");

    public Picture? GetHeroMeleeWeapon2HSprite(string name) => Find($"hero_equipment/{name}.meleeweapon2h");

    public Picture? GetHeroMeleeWeaponTrail1HSprite(string name) => Find($"hero_equipment/{name}.meleeweapontrail1h");

    public Picture? GetHeroMeleeWeaponTrail2HSprite(string name) => Find($"hero_equipment/{name}.meleeweapontrail2h");

    public Picture? GetHeroShieldSprite(string name) => Find($"hero_equipment/{name}.shield");

    public Picture? GetHeroSuppliesSprite(string name) => Find($"hero_equipment/{name}.supplies");

    public IReadOnlyList<Picture> GetHeroArmorSprites(string name) => Family($"hero_equipment/{name}.armor");

    public IReadOnlyList<Picture> GetHeroBowSprites(string name) => Family($"hero_equipment/{name}.bow");

    // Icons.
    public Picture? GetLootItemSprite(string name) => Find($"icons_loot/{name}");

    public Picture? GetSkillIconSprite(string name) => Find($"icons_skills/{name}");

    /// <summary>The names by which <see cref="GetSkillIconSprite"/> finds them.</summary>
    public IReadOnlyList<string> SkillIconSpriteNames => [.. Pictures("icons_skills/").Select(picture => picture.Name["icons_skills/".Length..])];

    public Picture? GetWeaponIconSprite(string name) => Find($"icons_equipment/{name}");

    public Picture? GetArmorIconSprite(string name) => Find($"icons_equipment/{name}");

    public Picture? GetEquipmentIconSprite(string name) => Find($"icons_equipment/{name}");

    public Picture? GetArrowIconSprite(string name) => Find($"icons_equipment/{name}.Arrow");

    public Picture? GetBootsIconSprite(string name) => Find($"icons_equipment/{name}.Boots");

    public Picture? GetGlovesIconSprite(string name) => Find($"icons_equipment/{name}.Gloves");

    public Picture? GetAccessoryIconSprite(string name) => Find($"icons_accessory/{name}");

    public Picture? GetNeckIconSprite(string name) => Find($"icons_necklaces/{name}");

    public Picture? GetMapTileSprite(string? name) => Find($"hex_sprites/{name}");

    /// <summary>These the interface itself asks for: a missing one is a mistake in the content, and an error.</summary>
    public Picture GetStatIconSprite(string name) => Need($"stat_icons/{name}");

    public Picture GetEmptyEquipmentSlotSprite(string name) => Need($"empty_slots/{name}");

    public Picture GetTowerSprite(string? name) => Need($"towers/{name}");

    /// <summary>The flags that a guild can choose from.</summary>
    public IReadOnlyList<Picture> TempGuildFlags => Pictures("guild_flags/");

    public Picture? GetGuildFlag(string name) => Find($"guild_flags/{name}");

    // Templates.
    /// <summary>The template of a unit, a missile or another thing of the battlefield.</summary>
    public Template? GetGamePrefab(string? name) => string.IsNullOrWhiteSpace(name) ? null : FindTemplate(name);

    public Template? GetCreepPrefab(string name) => FindTemplate(name);

    /// <summary>A missing one is a mistake in the content, and an error.</summary>
    public Template GetUIPrefab(string name) => Engine.Templates.Find(name);

    /// <summary>The badge for a job level from 1 on: templates "RankInsignia01", "RankInsignia02" and so on. Beyond the last one it stays the last.</summary>
    public Template GetRankInsignia(int level)
    {
        rankInsignias ??= TemplatesLike("RankInsignia");
        if (level > rankInsignias.Count)
        {
            Log.Warning($"Something is trying to get a rank insignia of {level}");
        }

        return Engine.Templates.Find(rankInsignias[Math.Min(level, rankInsignias.Count) - 1]);
    }

    public Template? BaseCreepPrefab => FindTemplate("Creep");

    public Template GetRandomDeathPrefab() => PickTemplate("Death");

    public Template GetRandomTombstonePrefab() => PickTemplate("Tombstone");

    public Template GetRandomPickupPrefab() => PickTemplate("Pickup");

    private Template PickTemplate(string beginning) => Engine.Templates.Find(Chance.Show.Pick(TemplatesLike(beginning)));

    private List<string> TemplatesLike(string beginning) => [.. Engine.Templates.Names.Where(name => name.StartsWith(beginning, StringComparison.Ordinal))];

    private Template? FindTemplate(string name) => Engine.Templates.Has(name) ? Engine.Templates.Find(name) : null;

    private Picture? Find(string name) => Engine.Content?.FindPicture(name);

    private Picture Need(string name) => Find(name) ?? throw new ContentException($"The game's content has no picture \"{name}\".");

    private IReadOnlyList<Picture> Pictures(string prefix) => Engine.Content?.Pictures(prefix) ?? [];

    private IReadOnlyList<Picture> Family(string name) => Pictures(name + "/");

    /// <summary>"knight" for "hero_equipment/knight.helmet", and for each "hero_bodyparts/knight.body/Torso" once.</summary>
    private IReadOnlyList<string> Names(string folder, string kind) => names.GetOrAdd(kind, () =>
    [
        .. Pictures(folder)
            .Select(picture => picture.Name[folder.Length..])
            .Select(name => (Name: name, End: (name + "/").IndexOf(kind + "/", StringComparison.Ordinal)))
            .Where(one => one.End > 0)
            .Select(one => one.Name[..one.End])
            .Distinct(),
    ]);
}
