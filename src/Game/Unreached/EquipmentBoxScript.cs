/*
 * Shows one equipment slot, passes clicks on and describes its piece in a tooltip. Set and
 * SetEmpty both go through Show, which stores slot, type, piece and callback together;
 * ChangeEquipment and OnTooltip then work from that state.
 */
namespace Vellumbra.Unreached;

/// <summary>A slot for equipment that gains levels from experience. Such pieces have no pictures any more, so only the empty slot can be shown.</summary>
public sealed class EquipmentBoxScript : Component, IHasTooltip
{
    private Action<EquipmentBase?, EquipmentSlot, EquipmentType>? click;
    private EquipmentSlot slot;
    private EquipmentType type;

    public EquipmentBase? Equipment { get; private set; }

    public SceneObject IconSprite2D { get; set; }

    public Label IconLabel { get; set; }

    public SceneObject NameLabel { get; set; }

    /// <exception cref="NotSupportedException">Always, once the slot knows its piece.</exception>
    public void Set(EquipmentSlot slot, EquipmentBase piece, Action<EquipmentBase?, EquipmentSlot, EquipmentType> clickCallback)
    {
        // The state is stored before the exception, so a caller that catches it is left with a
        // slot that answers clicks and tooltips for this piece.
        Show(slot, piece.Type, piece, clickCallback);
        throw new NotSupportedException("no longer used.");
    }

    public void SetEmpty(EquipmentSlot slot, EquipmentType type, Action<EquipmentBase?, EquipmentSlot, EquipmentType> clickCallback) =>
        Show(slot, type, null, clickCallback);

    /// <summary>
    /// Hands over null as the equipment for an empty slot, which is why slot and type are kept
    /// separately. Before the first Show a click does nothing.
    /// </summary>
    public void ChangeEquipment() => click?.Invoke(Equipment, slot, type);

    public void OnTooltip(bool show)
    {
        if (show && Equipment is { } piece)
        {
            // Missing stats count as none. [-] ends the green, so each line colours only itself.
            var stats = (piece.Stats ?? []).Select(stat => $"[00FF00]+{GameStats.GetEquipmentStatValue(piece, stat.Value)} {stat.Key}[-]");
            TextTooltip.Instance.Show(string.Join(
                '\n', [piece.Name, $"{piece.Type}", $"Rank: {piece.Rank}", $"Level: {LevelCurves.GetLevelFromExperience(piece.Experience, piece.Rank)}", "", .. stats]));
        }
        else
        {
            // Also reached when an empty slot is pointed at.
            TextTooltip.Instance.Hide();
        }
    }

    private void Show(EquipmentSlot slot, EquipmentType type, EquipmentBase? piece, Action<EquipmentBase?, EquipmentSlot, EquipmentType> clickCallback)
    {
        (this.slot, this.type, Equipment, click) = (slot, type, piece, clickCallback);
        IconLabel.Text = $"{type}";
        IconSprite2D.Active = NameLabel.Active = piece != null;
    }
}
