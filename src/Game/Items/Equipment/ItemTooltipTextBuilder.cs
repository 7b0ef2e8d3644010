/*
 * Gathers tooltip text in one StringBuilder: the With methods append to it and return the same
 * builder, so that calls can be chained, and Build reads out the result. An item's properties are
 * first turned into values for that very item; two tables then decide which of them show, in which
 * order and in which format. A key that stands in neither table is left out. Text stays until
 * Reset, so a builder used for a second item needs that call first.
 */
using System.Text;
using static ZorvaneServer.Model.Model.Item.ItemProperties;

namespace Vellumbra.Items.Equipment;

/// <summary>Describes an item that somebody owns, a line for each of its numbers as they are at its level.</summary>
public sealed class ItemTooltipTextBuilder
{
    /// <summary>Rates below this would read as none.</summary>
    private const double LeastRate = 0.0001;

    /// <summary>
    /// Printed as whole numbers. The order here is the order of the lines, and these lines come
    /// before the rates.
    /// </summary>
    private static readonly (string Key, string Name)[] Amounts =
        [(STATBONUS_DAMAGE_ABS, "Damage"), (STATBONUS_HEALTH_ABS, "Health"), (STATBONUS_ARMOR_ABS, "Armor")];

    /// <summary>
    /// Fractions of one, since the P2 format multiplies by a hundred: 0.05 reads as five percent.
    /// Damage, Health and Armor have a row in both tables, so one item can show two lines for each.
    /// </summary>
    private static readonly (string Key, string Name)[] Rates =
    [
        (STATBONUS_DAMAGE_REL, "Damage"), (STATBONUS_HEALTH_REL, "Health"), (STATBONUS_ARMOR_REL, "Armor"),
        (STATBONUS_BLOCKRATE_ABS, "Block Rate"), (STATBONUS_DODGERATE_ABS, "Dodge Rate"), (STATBONUS_CRITRATE_ABS, "Crit Rate"),
        (STATBONUS_VAMP_ABS, "Vampirism"),
        (RESIST_ARCANE_ABS, "Arcane Resist"), (RESIST_CHAOS_ABS, "Chaos Resist"), (RESIST_FIRE_ABS, "Fire Resist"),
        (RESIST_LIGHT_ABS, "Light Resist"), (RESIST_NEUTRAL_ABS, "Neutral Resist"), (RESIST_ICE_ABS, "Ice Resist"),
        (CRIT_REDUCE_ABS, "Toughness"), (DODGE_REDUCE_ABS, "Accuracy"), (STUN_RESIST_ABS, "Stun Resist"),
    ];

    private StringBuilder text = new();

    public static string GetColorHex(ElementType element) => UiUtils.GetColorHex(element);

    public static string ColoredName(ElementType element) => UiUtils.ColoredName(element);

    public ItemTooltipTextBuilder Reset()
    {
        text = new();
        return this;
    }

    public ItemTooltipTextBuilder AppendLine() => AppendLine("");

    public ItemTooltipTextBuilder WithElement(ElementType element) => AppendLine(ColoredName(element));

    /// <param name="asLine">Else more can follow on the same line.</param>
    public ItemTooltipTextBuilder WithEquipmentType(EquipmentItem item, bool asLine)
    {
        // Without asLine the line stays open after the dash, and whatever is appended next lands
        // on it.
        text.Append(item.EquipmentType).Append(asLine ? "\n" : " - ");
        return this;
    }

    /// <summary>
    /// The definition says which properties there are, the owned item how high each one is. A
    /// definition without properties adds no line.
    /// </summary>
    public ItemTooltipTextBuilder WithProperties(OwnedItem item) =>
        WithProperties((ItemHelper.GetItemBase(item)!.Properties ?? []).Keys.ToDictionary(property => property, property => ItemHelper.GetPropertyValue(item, property)));

    /// <summary>Takes the values as they are.</summary>
    public ItemTooltipTextBuilder WithProperties(IReadOnlyDictionary<string, double> properties)
    {
        foreach (var (key, name) in Amounts)
        {
            if (properties.TryGetValue(key, out var amount) && amount > 0)
            {
                AppendLine($"{amount:N0} {name}");
            }
        }

        foreach (var (key, name) in Rates)
        {
            // A key that is missing and a rate of exactly 0.0001 are both passed over; 0.0002
            // shows as 0.02 percent.
            if (properties.TryGetValue(key, out var rate) && rate > LeastRate)
            {
                AppendLine($"[00FF00]+{rate:P2} {name}[-]");
            }
        }

        return this;
    }

    /// <summary>
    /// Takes off the break that the last line ends with, and blank lines before it too. The builder
    /// itself is left as it was.
    /// </summary>
    public string Build() => text.ToString().TrimEnd('\n');

    private ItemTooltipTextBuilder AppendLine(string line)
    {
        // A plain '\n' and not StringBuilder.AppendLine, which on Windows would add a '\r' that
        // Build does not trim.
        text.Append(line).Append('\n');
        return this;
    }
}
