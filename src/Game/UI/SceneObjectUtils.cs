using Vellumbra.Drawing;
using Vellumbra.Sound;

namespace Vellumbra.UI;

/// <summary>Placing objects from pools, and small services that nearly every screen, unit and skill effect uses.</summary>
public static partial class SceneObjectUtils
{
    private const int ParentsLayer = -1;
    private const int LayerCount = 32;

    /// <summary>The depth of what flies out of an open popup.</summary>
    private const int OverPopups = 3450;

    private static readonly Colour GoldText = Colour.Parse("FFD166");

    /// <summary>Gives all children back to their pools. They are gone from the parent at once.</summary>
    public static void ClearChildren(SceneObject parent)
    {
        // A list knows its rows.
        parent.Get<ListWidget>()?.Clear();
        while (parent.Children.Count > 0)
        {
            parent.Engine.Pools.Return(parent.Children[0]);
        }
    }

    public static SceneObject AddChild(SceneObject parent, Template template, bool active = true) => AddChild(parent, template, ParentsLayer, active);

    /// <param name="layer">-1 for the parent's; a number that is no layer leaves the template's own.</param>
    public static SceneObject AddChild(SceneObject parent, Template template, int layer, bool active) =>
        AttachChild(parent, parent.Engine.Pools.Take(template), layer, active);

    /// <summary>Hangs the child on the parent, in its middle, unturned and in its full size.</summary>
    public static SceneObject AttachChild(SceneObject? parent, SceneObject child, int layer, bool active)
    {
        if (parent != null)
        {
            child.SetParent(parent);
            if (layer is >= ParentsLayer and < LayerCount)
            {
                SetLayer(child, layer == ParentsLayer ? parent.Layer : layer);
            }
        }

        child.Active = active;
        return child;
    }

    /// <summary>A pooled object arrives inactive: fill it, then activate it.</summary>
    public static SceneObject Spawn(Template template, Vector2 position)
    {
        var one = Engine.Current.Pools.Take(template);
        one.Position = position;
        return one;
    }

    public static SceneObject SpawnFacing(Template template, Vector2 position, SceneObject target)
    {
        var one = Spawn(template, position);
        FaceTowards(one, target);
        return one;
    }

    /// <summary>Turns the object so that its right side points at the target.</summary>
    public static void FaceTowards(SceneObject one, SceneObject target)
    {
        var way = target.Position - one.Position;
        one.Rotation = MathF.Atan2(way.Y, way.X) * (180 / MathF.PI);
    }

    public static void ShowGoldText(Template template, Vector2 position, double amount)
    {
        if (GameSettings.Instance.DI_Gold != false)
        {
            ShowFloatingNumber(template, position, amount, GoldText);
        }
    }

    public static void ShowFloatingNumber(Template template, Vector2 position, double amount, Colour colour)
    {
        var one = Spawn(template, position);
        one.LocalScale = Vector2.One;
        one.Get<FloatingTextScript>()!.Set($"+{UiUtils.AbbreviateNumber(amount)}", colour, FloatingTextAnimation.Drift);
    }

    /// <summary>Lets a handful of coins, gems or the like fly from a place on the canvas to the counter of their kind.</summary>
    public static void SpawnCollectibles(Vector2 position, Template template, CollectibleType kind, int min, int max) =>
        SpawnCollectibles(position, template, kind, null, min, max, OverPopups);

    /// <summary>The same for all currencies among the rewards.</summary>
    /// <param name="fewGems">At most 5 of them, in place of 5 to 10.</param>
    public static void SpawnCollectibles(Vector2 position, IEnumerable<ClientItemStack> rewards, bool fewGems = false)
    {
        foreach (var itemId in rewards.Select(stack => stack.Item.ItemId).Distinct())
        {
            (string Template, CollectibleType Kind)? flying = itemId switch
            {
                ItemHelper.GOLD_ITEM_ID => ("coin_00000", CollectibleType.Gold),
                ItemHelper.GEMS_ITEM_ID => ("Gem", CollectibleType.Gem),
                ItemHelper.EXPERIENCE_ITEM_ID => ("Exp", CollectibleType.Exp),
                _ => null,
            };
            if (flying is var (template, kind))
            {
                var (min, max) = fewGems && kind == CollectibleType.Gem ? (1, 5) : (5, 10);
                SpawnCollectibles(position, PrefabFactory.Instance.GetGamePrefab(template)!, kind, min, max);
            }
        }
    }

    /// <summary>The same from a place on the battlefield.</summary>
    public static void SpawnCollectibles(Camera camera, Vector2 position, Template template, CollectibleType kind, int min, int max) =>
        SpawnCollectibles(camera.ToCanvas(position), template, kind, null, min, max, 0);

    /// <summary>From a place on the battlefield to any place on the canvas.</summary>
    public static void SpawnCollectiblesTo(Camera camera, Vector2 position, Template template, Vector2 destination, int min, int max) =>
        SpawnCollectibles(camera.ToCanvas(position), template, CollectibleType.Other, destination, min, max, 0);

    /// <summary>
    /// Plays a sound on the object's own source, over what that already plays; an object without one, or one that is hidden, stays
    /// silent. So does the battlefield behind a page or popup.
    /// </summary>
    public static void PlaySound(SceneObject one, string? clip, float volume = 1)
    {
        if (clip != null && GameSettings.Instance.SoundEffectsEnabled && one.Get<SoundSource>() is { IsEnabled: true } source
            && (one.Layer == Layers.UI || one.Engine.One<UIUpdater>()?.IsFieldHidden != true))
        {
            source.Play(clip, volume);
        }
    }

    /// <summary>An equipment's icon is called like the picture that the hero wears.</summary>
    public static string GetIconSpriteName(string spriteName) => spriteName;

    public static bool IsTwoHanded(EquipmentType type) => type is EquipmentType.WeaponMelee2H or EquipmentType.WeaponBow;

    /// <summary>Empties a container of units shown outside a battle: the units go back to their pools, their holders end.</summary>
    public static void DestroyUnitChildren(SceneObject root)
    {
        foreach (var unit in root.GetAllBelow<AIInterface>())
        {
            Release(unit.Object);
        }

        foreach (var figure in root.GetAllBelow<Figures.Figure>())
        {
            Release(figure.Object);
        }

        while (root.Children.Count > 0)
        {
            root.Children[0].Destroy();
        }

        void Release(SceneObject one)
        {
            var holder = one.Parent;
            root.Engine.Pools.Return(one);
            if (holder != root)
            {
                holder?.Destroy();
            }
        }
    }

    public static void SetLayer(SceneObject one, int layer)
    {
        one.Layer = layer;
        foreach (var child in one.Children)
        {
            SetLayer(child, layer);
        }
    }

    private static void SpawnCollectibles(Vector2 position, Template template, CollectibleType kind, Vector2? destination, int min, int max, int depth)
    {
        for (var left = Chance.Show.Range(min, max + 1); left > 0; left--)
        {
            var one = Spawn(template, position);
            SetLayer(one, Layers.UI);
            one.Get<ClipPanel>()?.Depth = depth;
            one.Get<CollectToLoot>()!.Collect(kind, destroyWhenDone: false, destination);
            one.Active = true;
        }
    }
}
