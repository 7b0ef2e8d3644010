/*
 * Gathers the picture names from the tables as rows that keep the file and place where each name
 * stands, then reports those that the pack lacks. Named builds each full name from folder, name
 * and kind; Worn does so for clothing and weapons, and Lands for worlds. Sounds are checked
 * afterwards, straight from the skills, as they need no such building.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>The pictures and sounds that jobs, creeps, skills, stages and dungeons name are there. A folder that is not drawn yet is not asked for.</summary>
public sealed class NamedArtCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        var wanted = tables.Everywhere<ActiveSkillModelBase>().SelectMany(row => Named(row, "icons_skills/", row.Value.IconSpriteName))
            .Concat(tables.Everywhere<ISkillTreeNode>().SelectMany(row => Named(row, "icons_skills/", row.Value.SpriteIconName)))
            .Concat(tables.Jobs.SelectMany(row => Named(row, "icons_equipment/", row.Value.AvatarIconName)))
            .Concat(tables.Dungeons.SelectMany(row => Named(row, "icons_loot/", row.Value.IconSpriteName)))
            .Concat(tables.Everywhere<StageBase>().SelectMany(row => Named(row, "hex_sprites/", row.Value.TileSpriteName)))
            .Concat(tables.Worlds.SelectMany(Lands))
            .Concat(tables.Everywhere<CharEquipment>().SelectMany(row => Worn(row, row.Value)))
            .Concat(tables.Everywhere<CharEquipmentMulti>().SelectMany(row => Worn(row, row.Value)));
        // The folder is what stands up to the first stroke: "icons_skills/fire" is asked for only
        // if "icons_skills/" has pictures. A name without a stroke gives an empty folder, since
        // IndexOf returns -1. A picture named twice at one place is told once.
        foreach (var row in wanted.Where(row => pack.Pictures(row.Value[..(row.Value.IndexOf('/') + 1)]).Count > 0 && !IsDrawn(pack, row.Value)).DistinctBy(row => (row.Place, row.Value)))
        {
            yield return row.Problem($"there is no picture '{row.Value}'");
        }

        // As with pictures, a pack without any sounds is not asked for them, and a skill may name
        // none.
        foreach (var row in tables.Everywhere<ActiveSkillModelBase>()
            .Where(row => !string.IsNullOrWhiteSpace(row.Value.SoundNameOnActivate) && pack.Names("sounds/").Count > 0 && !pack.Has("sounds/" + row.Value.SoundNameOnActivate)))
        {
            yield return row.Problem($"skill '{row.Value.Name}': there is no sound '{row.Value.SoundNameOnActivate}'");
        }
    }

    /// <summary>
    /// Wraps each single name in a list, so that both kinds of look go through the same rules.
    /// Empty names among them fall out in Named.
    /// </summary>
    private static IEnumerable<Row<string>> Worn<T>(Row<T> row, CharEquipment look) =>
        Worn(row, [look.Armor, look.Boots, look.Gloves], [look.Helmet], [look.Cape], [look.Shield], look.Weapons, look.WeaponType);

    private static IEnumerable<Row<string>> Worn<T>(Row<T> row, CharEquipmentMulti look) =>
        Worn(row, [.. look.Armor ?? [], .. look.Boots ?? [], .. look.Gloves ?? []], look.Helmet, look.Cape, look.Shield, look.Weapons, look.WeaponType);

    /// <summary>
    /// Joins each name with the ending of its kind: armour "iron" becomes
    /// "hero_equipment/iron.armor/". The stroke at the end makes any picture of that family do,
    /// while a helmet needs the very picture "hero_equipment/iron.helmet".
    /// </summary>
    private static IEnumerable<Row<string>> Worn<T>(
        Row<T> row, IEnumerable<string?> armour, IEnumerable<string?>? helmets, IEnumerable<string?>? capes, IEnumerable<string?>? shields, IEnumerable<string?>? weapons, string? weaponType)
    {
        // A missing or unknown weapon type counts as a one-handed melee weapon. Of the weapons,
        // only the bow is a family of pictures.
        var weapon = weaponType switch { "Bow" => ".bow/", "Melee2H" => ".meleeweapon2h", "Supplies" => ".supplies", _ => ".meleeweapon1h" };
        (IEnumerable<string?>? Names, string Kind)[] worn = [(armour, ".armor/"), (helmets, ".helmet"), (capes, ".cape"), (shields, ".shield"), (weapons, weapon)];
        return worn.SelectMany(part => (part.Names ?? []).SelectMany(name => Named(row, "hero_equipment/", name, part.Kind)));
    }

    /// <summary>
    /// An empty name asks for no picture, so callers can pass optional fields as they are.
    /// </summary>
    private static IEnumerable<Row<string>> Named<T>(Row<T> row, string folder, string? name, string kind = "") =>
        string.IsNullOrWhiteSpace(name) ? [] : [new Row<string>(row.File, row.Place, folder + name + kind)];

    /// <summary>A world's land with its zones, and the sky in which their tiles float.</summary>
    private static IEnumerable<Row<string>> Lands(Row<WorldDefinition> row) =>
        ((string[])[$"land-{row.Value.Id}", $"sky-{row.Value.Id}", .. (row.Value.ZoneDefinitions ?? []).Select(zone => $"zone-{row.Value.Id}-{zone.Id}")]).SelectMany(name => Named(row, "", name));

    /// <summary>A name that ends with a stroke stands for a family of pictures.</summary>
    private static bool IsDrawn(ContentPack pack, string name) => name.EndsWith('/') ? pack.Pictures(name).Count > 0 : pack.FindPicture(name) != null;
}
