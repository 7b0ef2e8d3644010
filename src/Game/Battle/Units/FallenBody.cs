using Vellumbra.Figures;

namespace Vellumbra.Battle.Units;

/// <summary>What is seen of a unit that has died: it falls, lies for a moment and fades, and a tombstone takes its place.</summary>
public sealed class FallenBody : Component
{
    /// <summary>So long after the last blow the field stays as it is: the blow is seen, and the winners rejoice.</summary>
    public const double SeenSeconds = 2;

    private const float LiesSeconds = 0.6f;
    private const float FadeSeconds = 0.4f;

    private const string Clip = "Dead";

    /// <summary>For what is large: a boss, or the enemies' base.</summary>
    private const string Crash = "crash";

    private const string HeroFall = "hero-fall";

    public Figure Figure { get; set; }

    /// <summary>Breaks down the enemies' base.</summary>
    public static void Collapse(SceneObject tower) => FallHeavily("Collapse", tower.Position);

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
        fallen.Object.LocalScale = unit.LocalScale;
        fallen.Object.Active = true;
        if (unit.Tag == "Boss")
        {
            FallHeavily("BossFall", unit.Position);
        }
        else
        {
            SceneObjectUtils.PlaySound(fallen.Object, unit is { Tag: "Hero", Layer: Layers.PlayerUnit } ? HeroFall : SFXCollection.OneOf(SFXCollection.Instance.FallClips));
        }

        fallen.Figure.Stance = Clip;
        fallen.Figure.Expression = Clip;
        var colour = living.Colour;
        Tween.Value(fallen.Object, colour.A, 0, FadeSeconds, alpha => fallen.Figure.Colour = colour.WithAlpha(alpha))
            .Delay(fallen.Figure.StanceSeconds + LiesSeconds).Then(fallen.GiveWay);
    }

    private static void FallHeavily(string effect, Vector2 place)
    {
        var shown = SceneObjectUtils.Spawn(Engine.Current.Templates.Find(effect), place);
        shown.Active = true;
        SceneObjectUtils.PlaySound(shown, Crash);
        ScreenShaker.ShakeScreen();
    }

    private void GiveWay()
    {
        SceneObjectUtils.SpawnTombstone(Object.Position);
        Engine.Pools.Return(Object);
    }
}
