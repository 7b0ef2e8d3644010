namespace Vellumbra.Core;

/// <summary>Dresses figures by the records of a character's looks.</summary>
public static partial class CharacterAppearanceBuilder
{
    /// <summary>A figure for a screen, inactive.</summary>
    public static SceneObject BuildUI(CharBodyParts? body, CharEquipment? equipment, int depth, bool hideHelmet, bool hideBack) =>
        throw new NotImplementedException();
}
