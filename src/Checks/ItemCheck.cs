using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every item is complete, has a number and an icon of its own, and numbers that rules know.</summary>
public sealed class ItemCheck : TableCheck
{
    private static readonly HashSet<string> Keys = [.. typeof(ItemProperties).GetFields().Where(field => field.IsLiteral).Select(field => field.Name)];

    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        var icons = pack.Pictures("icons_").Concat(pack.Pictures("hero_equipment/"))
            .Select(picture => picture.Name[(picture.Name.IndexOf('/') + 1)..].Split('.')[0]).ToHashSet();

        return Repeated(tables.Items, item => item.Id, "the id").Concat(tables.Items.SelectMany(row => Check(row, icons)));
    }

    private static IEnumerable<Problem> Check(Row<ItemBase> row, HashSet<string> icons)
    {
        var item = row.Value;
        if (!item.IsValid)
        {
            yield return row.Problem("it is not complete: it lacks its description or its numbers");
        }

        if (string.IsNullOrWhiteSpace(item.SpriteName) || (icons.Count > 0 && !icons.Contains(item.SpriteName.Split('.')[0])))
        {
            yield return row.Problem($"there is no icon '{item.SpriteName}'");
        }

        if (item is EquipmentItem or RuneItem)
        {
            foreach (var key in (item.Properties ?? []).Keys.Where(key => !Keys.Contains(key)))
            {
                yield return row.Problem($"no rule knows the property {key}");
            }
        }

        if (item is BaseStatMultiplierOrb orb && orb.StatMultipliers?.ContainsKey(StatType.AttackSpeed) == true)
        {
            yield return row.Problem("the base attack speed is an interval: raising it would slow the hero");
        }
    }
}
