using Vellumbra.Drawing;

namespace Vellumbra.Unreached;

/// <summary>
/// Orders all pictures of its object by the object's height, ten times a second: what stands lower is in front. For scenery
/// of several pictures; single ones are ordered by where they stand anyway.
/// </summary>
public sealed class YSorter : Component
{
    // The orders leave room for the pictures' own ones, which are added.
    private const float LowestOrder = -32568;
    private const float HighestOrder = 32567;

    private readonly List<(SpriteView View, int Order)> pictures = [];

    public float MaxY { get; set; } = 2;

    public float MinY { get; set; } = -5;

    protected override void Started()
    {
        pictures.AddRange(Object.GetAllBelow<SpriteView>().Select(view => (view, view.Depth)));
        StartRoutine(nameof(Sort), Sort());
    }

    private IEnumerator<Wait> Sort()
    {
        while (true)
        {
            var share = (Math.Clamp(Object.Position.Y, MinY, MaxY) - MinY) / (MaxY - MinY);
            var order = (int)MathF.Round(-(LowestOrder + (share * (HighestOrder - LowestOrder))), MidpointRounding.ToEven);
            foreach (var (view, own) in pictures)
            {
                view.Depth = order + own;
            }

            yield return Wait.Seconds(0.1);
        }
    }
}
