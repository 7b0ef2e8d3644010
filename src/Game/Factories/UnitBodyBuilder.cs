using Vellumbra.Drawing;
using Vellumbra.Figures;

namespace Vellumbra.Factories;

/// <summary>Gives creeps, bosses and summoned units their bodies. They come from the pools, inactive.</summary>
public static class UnitBodyBuilder
{
    /// <summary>Creeps of this body are dressed like heroes.</summary>
    public const string HumanoidTemplate = "HumanoidTemplate";

    /// <summary>The node of a unit's template into which its figure goes.</summary>
    private const string BodyNode = "Body";

    /// <summary>A large creature's chest lies no farther before its place: who fights it would cover its face.</summary>
    private const float ChestReach = 1.3f;

    /// <summary>The unit's body for battle: place it, then activate it.</summary>
    public static SceneObject Build(UnitViewModel unit, string sortingLayer)
    {
        var body = IsHumanoid(unit)
            ? CharacterAppearanceBuilder.Build(unit.BodyTemplate!, unit.BodyParts, unit.Equipment, sortingLayer)
            : BuildGenericBody(unit, "Default");
        if (unit.Model.RVORadiusOverride is { } room && body.Get<Steering>() is { } steering)
        {
            steering.Radius = room;
        }

        if (unit.Model.ColliderWidthOverride is { } width && body.Get<Collider>() is { } collider)
        {
            collider.Radius = width;
        }

        return body;
    }

    /// <summary>The unit with its AI and controller, and its own kind of figure inside.</summary>
    public static SceneObject BuildGenericBody(UnitViewModel unit, string layer)
    {
        var parts = PrefabFactory.Instance;
        var kind = string.IsNullOrWhiteSpace(unit.TemplateOverride) ? parts.BaseCreepPrefab : parts.GetGamePrefab(unit.TemplateOverride);
        var root = Engine.Current.Pools.Take(kind ?? throw Missing(unit, unit.TemplateOverride));
        SceneObjectUtils.SetLayer(root, Layers.Find(layer));
        var body = SceneObjectUtils.AddChild(root.Find(BodyNode) ?? root, FigureOf(unit));
        root.Get<AIInterface>()!.Body = body;
        Dress(body, unit);
        if (body.GetBelow<Figure>(alsoInactive: true) is { } figure)
        {
            figure.Back = Math.Max(0, (figure.ShadowWidth / 2 / Camera.Zoom) - (ChestReach / unit.SpriteScale));
        }

        return root;
    }

    /// <summary>The unit as a picture on a screen.</summary>
    public static SceneObject BuildUI(UnitViewModel unit, int depth)
    {
        if (IsHumanoid(unit))
        {
            return CharacterAppearanceBuilder.BuildUI(unit.BodyParts, unit.Equipment, depth);
        }

        var figure = UiUtils.CreateUiFigure(FigureOf(unit), depth);
        Dress(figure, unit);
        return figure;
    }

    /// <summary>The same, one step in front of the widget.</summary>
    public static SceneObject BuildForWidget(UnitViewModel unit, Widget widget) => BuildUI(unit, widget.Depth + 1);

    /// <summary>Such a creep could be taken for one of the player's heroes. Skeletons have no skin.</summary>
    internal static bool IsHuman(UnitViewModel unit) => IsHumanoid(unit) && unit.BodyParts?.SkinColor != null;

    internal static bool IsHumanoid(UnitViewModel unit) => unit.BodyTemplate?.Name == HumanoidTemplate;

    private static Template FigureOf(UnitViewModel unit) => unit.BodyTemplate ?? throw Missing(unit, unit.Model.PrefabName);

    private static void Dress(SceneObject body, UnitViewModel unit)
    {
        if (body.GetBelow<Figure>(alsoInactive: true) is { } figure)
        {
            CharacterAppearanceBuilder.SetCreepBodyParts(figure, unit.BodyParts);
            if (unit.Equipment != null)
            {
                CharacterAppearanceBuilder.SetCreepHelmetAndCape(figure, unit.Equipment);
            }
        }
    }

    private static ContentException Missing(UnitViewModel unit, string? template) => new($"The content has no template \"{template}\" for {unit.Name}.");
}
