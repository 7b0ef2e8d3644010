/*
 * Turns rarities, talents, elements, equipment categories and skill tree nodes into colours, in
 * two forms: six hex digits for tags within a text, and a parsed Colour. The GetColorHex overloads
 * are the root of both: GetColor parses their digits, and the methods for tags and names set them
 * in brackets, so a changed entry reaches both forms. A method that returns only an opening tag
 * leaves the closing "[-]" to its caller.
 */
namespace Vellumbra.UI;

public static partial class UiUtils
{
    /// <summary>
    /// Stands in for a value that has no entry in the lists below. It has six digits like the
    /// entries, so tags and Colour.Parse take it the same way.
    /// </summary>
    private const string NoColour = "000000";

    /// <summary>
    /// The position is the enum's integer value, so the order must follow the enum: value 1 reads
    /// "47BA69". A member inserted in the middle of the enum needs its entry at the same place
    /// here.
    /// </summary>
    private static readonly string[] RarityColours = ["7F7F7F", "47BA69", "4794BA", "6C47BA", "BA7947", "BA4747"];
    private static readonly string[] TalentColours = ["7F7F7F", "47BA69", "4794BA", "6C47BA", "BA7947"];

    /// <summary>
    /// Sixteen entries, read by the category's integer value from 0 to 15; a category with the
    /// value 16 would come out in NoColour.
    /// </summary>
    private static readonly string[] CategoryColours =
    [
        "878787", "47C5FF", "1e5dfc", "ff2e2e", "fa6bff", "8f2f2f", "7040ff", "fcfc7e",
        "97ff91", "721be3", "e3be1b", "9aec6f", "eb34b1", "FF5733", "9BF2F9", "7F59FF",
    ];

    /// <summary>From dark to light, each part from 0 to 255.</summary>
    public static IReadOnlyList<Vector3> SkinColors { get; } =
    [
        new(60, 46, 40), new(90, 69, 60), new(120, 92, 80), new(150, 114, 100), new(180, 138, 120), new(210, 161, 140),
        new(225, 172, 150), new(240, 184, 160), new(255, 195, 170), new(255, 206, 180), new(255, 218, 190), new(255, 229, 200),
    ];

    public static string GreenText(string text) => $"[47BA69]{text}[-]";

    public static string OrangeText(string text) => $"[FF5F00]{text}[-]";

    public static string YellowText(string text) => $"{YellowTag()}{text}[-]";

    public static string WhiteOrGreyText(string text, bool isWhite) => $"[{(isWhite ? "FFFFFF" : "808080")}]{text}[-]";

    /// <summary>Opens the colour; "[-]" closes it.</summary>
    public static string YellowTag() => "[FFE300]";

    /// <summary>Opens the colour; "[-]" closes it.</summary>
    public static string LightBlueTag() => "[C4E8F7]";

    /// <summary>
    /// Outside the list, below zero too, ElementAtOrDefault gives null instead of throwing, and
    /// NoColour takes its place.
    /// </summary>
    public static string GetColorHex(Rarity rarity) => RarityColours.ElementAtOrDefault((int)rarity) ?? NoColour;

    public static string GetColorHex(TalentLevel talent) => TalentColours.ElementAtOrDefault((int)talent) ?? NoColour;

    /// <summary>
    /// Elements have no list here: ItemProperties decides their digits, and NoColour plays no part.
    /// </summary>
    public static string GetColorHex(ElementType element) => ItemProperties.GetDisplayColorBaseText(element);

    public static string GetColorHex(EquipmentCategory category) => CategoryColours.ElementAtOrDefault((int)category) ?? NoColour;

    public static Colour GetColor(Rarity rarity) => Colour.Parse(GetColorHex(rarity));

    public static Colour GetColor(TalentLevel talent) => Colour.Parse(GetColorHex(talent));

    public static Colour GetColor(ElementType element) => Colour.Parse(GetColorHex(element));

    public static Colour GetColor(EquipmentCategory category) => Colour.Parse(GetColorHex(category));

    /// <summary>Opens the rarity's colour; "[-]" closes it.</summary>
    public static string RarityColorTag(Rarity rarity) => $"[{GetColorHex(rarity)}]";

    public static string ColoredName(Rarity rarity) => ColorizeText(rarity.ToString(), rarity);

    /// <summary>
    /// Writes the tag itself, since no ColorizeText overload takes a talent.
    /// </summary>
    public static string ColoredName(TalentLevel talent) => $"[{GetColorHex(talent)}]{talent}[-]";

    public static string ColoredName(ElementType element) => ColorizeText(element.ToString(), element);

    public static string ColoredName(EquipmentCategory category) => ColorizeText(category.ToString(), category);

    /// <summary>The value's name, in its colour if its kind has colours in lists.</summary>
    public static string ColoredEnumName(object value) => value switch
    {
        Rarity rarity => ColoredName(rarity),
        EquipmentCategory category => ColoredName(category),
        _ => value.ToString() ?? "",
    };

    public static string ColorizeText(string text, ElementType element) => $"[{GetColorHex(element)}]{text}[-]";

    public static string ColorizeText(string text, Rarity rarity) => $"{RarityColorTag(rarity)}{text}[-]";

    public static string ColorizeText(string text, EquipmentCategory category) => $"[{GetColorHex(category)}]{text}[-]";

    public static string ColorizeText(string text, Colour colour)
    {
        // Only red, green and blue enter the tag; the colour's alpha is dropped.
        return $"[{Digits(colour.R)}{Digits(colour.G)}{Digits(colour.B)}]{text}[-]";

        // Clamping keeps each part at two digits, which the six-digit tag relies on: 2 would
        // otherwise become 510, or "1FE". Halves round to the even number, so 0.5 gives 127.5,
        // then 128, then "80".
        static string Digits(float part) => ((int)MathF.Round(Math.Clamp(part, 0, 1) * 255)).ToString("X2");
    }

    /// <summary>The colour of a node by how far it has been learnt.</summary>
    /// <param name="isUnlocked">Else a node that has not been learnt is half transparent.</param>
    public static Colour GetSkillTreeNodeColor(ISkillTreeNode node, int level, bool isUnlocked)
    {
        var green = Colour.Parse("47BA69");
        if (level >= node.NumberOfLevels)
        {
            // Half transparent only for a node with no levels to learn: at level 0 of 0 it counts
            // as complete, yet may still be locked.
            return green.WithAlpha(level < 1 && !isUnlocked ? 0.5f : 1);
        }

        if (level >= 1)
        {
            // Begun but not complete, such as level 2 of 5. The lock no longer matters here.
            return Colour.Parse("4FA3D9");
        }

        // Nothing is learnt yet, so the node's kind picks the colour. An auto attack node has the
        // green of a completed one, and only the transparency can set it apart while it is locked.
        var kind = node switch
        {
            ActiveSkillTreeNode or ActiveSkillUpdateNode => Colour.Parse("FFD166"),
            AutoAttackSkillTreeNode => green,
            _ => Colour.White,
        };
        return kind.WithAlpha(isUnlocked ? 1 : 0.5f);
    }
}
