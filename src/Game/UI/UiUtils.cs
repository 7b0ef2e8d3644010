namespace Vellumbra.UI;

/// <summary>Numbers, names and colours as the interface writes them.</summary>
public static partial class UiUtils
{
    public static string GetColorHex(EquipmentCategory category) => category switch
    {
        EquipmentCategory.Basic => "878787",
        EquipmentCategory.Armored => "47C5FF",
        EquipmentCategory.Tank => "1e5dfc",
        EquipmentCategory.Nuker => "ff2e2e",
        EquipmentCategory.Trickster => "fa6bff",
        EquipmentCategory.Assasinator => "8f2f2f",
        EquipmentCategory.Mystic => "7040ff",
        EquipmentCategory.Comfort => "fcfc7e",
        EquipmentCategory.MeatSack => "97ff91",
        EquipmentCategory.RelentlessNightmares => "721be3",
        EquipmentCategory.RagingCrux => "e3be1b",
        EquipmentCategory.ForestKeeper => "9aec6f",
        EquipmentCategory.Challenger => "eb34b1",
        EquipmentCategory.ScarletKnight => "FF5733",
        EquipmentCategory.GlacialMight => "9BF2F9",
        EquipmentCategory.BattleScarredVeteran => "7F59FF",
        _ => "000000",
    };

    public static string ColorizeText(string text, EquipmentCategory category) => $"[{GetColorHex(category)}]{text}[-]";

    public static string ColoredName(EquipmentCategory category) => ColorizeText(category.ToString(), category);

    public static string WhiteOrGreyText(string text, bool white) => $"[{(white ? "FFFFFF" : "808080")}]{text}[-]";
}
