namespace Vellumbra.UI;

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
public sealed class CollectToLoot : Component
{
    private const float Bend = 0.25f * Drawing.Camera.Zoom;

    private bool destroysItself;

    /// <summary>Seconds before it sets off.</summary>
    public float Delay { get; set; }

    public CollectibleType PickupType { get; private set; }

    /// <summary>Where the counters stand on the canvas.</summary>
    public static Vector2 GetCollectPointPosition(CollectibleType type) => type switch
    {
        CollectibleType.Gold => new(-72, 1848),
        CollectibleType.Gem => new(142, 1848),
        CollectibleType.Exp => new(-260, 1798),
        CollectibleType.Loot => new(0, 84),
        _ => Vector2.Zero,
    };

    /// <param name="destination">On the canvas; none for the counter of its kind.</param>
    public void Collect(CollectibleType type, bool destroyWhenDone, Vector2? destination = null)
    {
        (PickupType, destroysItself) = (type, destroyWhenDone);
        var start = Object.Position;
        var bend = start + new Vector2(Chance.Show.Range(-Bend, Bend), Chance.Show.Range(-Bend, Bend));
        var goal = type is CollectibleType.Gold or CollectibleType.Gem && Engine.One<UIUpdater>() is { TopBar.Active: false } bars
            ? bars.GetCounter(type).Object.Position
            : GetCollectPointPosition(type);
        var way = new[] { start, start, bend, destination ?? goal };
        Tween.Path(Object, way, Chance.Show.Range(0.5f, 1)).Delay(Delay).Then(MoveComplete);
    }

    private void MoveComplete()
    {
        if (PickupType is CollectibleType.Gold or CollectibleType.Gem && Engine.One<UIUpdater>() is { } bars)
        {
            var counter = bars.GetCounter(PickupType);
            bars.PlayOneOf(PickupType == CollectibleType.Gold ? SFXCollection.Instance.CoinCollectClips : SFXCollection.Instance.GemCollectClips);

            // The counter jumps, but not again before it has come to rest.
            if (!Engine.Tweens.IsMoving(counter.Object))
            {
                Tween.Punch(counter.Object, new Vector2(0.2f), 0.5f, 10, 1);
            }
        }

        if (destroysItself)
        {
            Object.Destroy();
        }
        else
        {
            Engine.Pools.Return(Object);
        }
    }
}
