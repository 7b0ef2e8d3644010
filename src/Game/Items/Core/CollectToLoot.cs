namespace Vellumbra.Items.Core;

/// <summary>What a flying pickup stands for, and so which counter it flies to.</summary>
public enum CollectibleType
{
    Gold,
    Gem,
    Loot,
    Other,
    Exp,
}

/// <summary>A coin, gem or the like on its way to its counter. It only pleases the eye: the amount is paid by whoever lets it fly.</summary>
public partial class CollectToLoot : Component
{
    /// <param name="destination">On the canvas; none for the counter of its kind.</param>
    public void Collect(CollectibleType type, bool destroyWhenDone, Vector2? destination = null) => throw new NotImplementedException();
}
