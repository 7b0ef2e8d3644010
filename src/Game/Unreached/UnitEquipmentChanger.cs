using Vellumbra.Drawing;

namespace Vellumbra.Unreached;

/// <summary>Shows what a unit wears on three pictures of its body.</summary>
public sealed class UnitEquipmentChanger : Component
{
    public SpriteView? HeadSprite { get; set; }

    public SpriteView? WeaponSprite { get; set; }

    public SpriteView? OffhandSprite { get; set; }

    /// <summary>A slot without a piece is cleared; one that is not named stays as it is.</summary>
    public void SetEquipment(IReadOnlyDictionary<EquipmentSlot, EquipmentBase?> pieces)
    {
        foreach (var (slot, view) in new[] { (EquipmentSlot.Head, HeadSprite), (EquipmentSlot.RightHand, WeaponSprite), (EquipmentSlot.LeftHand, OffhandSprite) })
        {
            if (pieces.TryGetValue(slot, out var piece))
            {
                ApplyEquipmentSprite(view, piece);
            }
        }
    }

    public void ApplyEquipmentSprite(SpriteView? view, EquipmentBase? piece)
    {
        if (view == null)
        {
            return;
        }

        view.Object.Active = piece != null;
        if (piece != null)
        {
            view.Picture = PrefabFactory.Instance.GetEquipmentIconSprite(piece.SpriteName);
        }
    }
}
