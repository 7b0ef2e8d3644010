using Vellumbra.Figures;

namespace Vellumbra.Battle.Units;

/// <summary>What is seen of a unit that has died: it falls, lies for a moment and fades, and a tombstone takes its place.</summary>
public sealed class FallenBody : Component
{
    /// <summary>So long after the last blow the field stays as it is, and the blow is seen.</summary>
    public const double SeenSeconds = 1.2;

    private const float LiesSeconds = 0.6f;
    private const float FadeSeconds = 0.4f;

    private const string Clip = "Dead";

    public Figure Figure { get; set; }

    /// <summary>Leaves the unit's body where it stands. Units without a body leave only the stone.</summary>
    public static void Leave(SceneObject unit)
    {
        if (unit.GetBelow<Figure>() is not { } living || !living.HasClip(Clip))
        {
            SceneObjectUtils.SpawnTombstone(unit.Position);
            return;
        }

        var fallen = SceneObjectUtils.Spawn(PrefabFactory.Instance.GetGamePrefab("Fallen")!, unit.Position).Get<FallenBody>()!;
        fallen.Figure.CopyLooks(living);
        fallen.Figure.Object.LocalScale = living.Object.LocalScale;
        fallen.Object.Active = true;
        fallen.Figure.Stance = Clip;
        fallen.Figure.Expression = Clip;
        var colour = living.Colour;
        Tween.Value(fallen.Object, colour.A, 0, FadeSeconds, alpha => fallen.Figure.Colour = colour.WithAlpha(alpha))
            .Delay(fallen.Figure.StanceSeconds + LiesSeconds).Then(fallen.GiveWay);
    }

    private void GiveWay()
    {
        SceneObjectUtils.SpawnTombstone(Object.Position);
        Engine.Pools.Return(Object);
    }
}
