using Vellumbra.Figures;

namespace Vellumbra.UI;

public static partial class UiUtils
{
    /// <summary>Canvas units that a unit of the battlefield is long on a screen.</summary>
    private const float FigureScale = 40;

    /// <summary>What a portrait shows, against the bare head: there is room for hair.</summary>
    private const float AroundHead = 1.25f;

    /// <summary>The template's figure as a part of a screen, from its pool and still switched off.</summary>
    /// <param name="depth">Among the widgets around it.</param>
    public static SceneObject CreateUiFigure(Template template, int depth)
    {
        var shown = Engine.Current.Pools.Take(template);
        SceneObjectUtils.SetLayer(shown, Layers.UI);

        // Hidden and shown again, it stands where the screen has placed it.
        shown.Get<AnimatorRepair>()?.IsOn = false;
        foreach (var figure in shown.GetAllBelow<Figure>(alsoInactive: true))
        {
            figure.Depth = depth;
        }

        return shown;
    }

    /// <summary>Shows a character in the widget, one step in front of it.</summary>
    public static SceneObject CreateCharacterPreview(
        Widget widget, CharBodyParts? body, CharEquipment? equipment, float scale = 1, bool hideHelmet = false, bool hideBack = false) =>
        Show(CharacterAppearanceBuilder.BuildUI(body, equipment, widget.Depth + 1, hideHelmet, hideBack), widget.Object, scale);

    /// <summary>Shows the player's avatar as small as in a row of a list.</summary>
    public static SceneObject CreateAvatarPreview(Widget widget, PlayerInfo player) =>
        CreateCharacterPreview(widget, player.AvatarBodyParts, player.AvatarEquipment, 0.4f, player.AvatarHideHelmet);

    /// <param name="depthWidget">The figure stands one step in front of it.</param>
    /// <param name="portrait">Head and shoulders only.</param>
    public static SceneObject CreateHeroPreview(
        SceneObject parent,
        JobBasedHeroViewModel hero,
        Widget depthWidget,
        float scale = 1,
        bool portrait = false,
        CharBodyParts? overrideParts = null,
        bool applyEquippedItems = true) =>
        Show(HeroFactory.BuildHeroFigure(hero, depthWidget.Depth + 1, portrait, overrideParts, hero.HideHelmet, applyEquippedItems), parent, scale);

    public static SceneObject CreateHeroPreview(Widget widget, JobBasedHeroViewModel hero, float scale = 1) => CreateHeroPreview(widget.Object, hero, widget, scale);

    /// <summary>Shows any player's hero from its record.</summary>
    public static SceneObject CreateHeroPreview(Widget widget, JobBasedHeroModel hero, string ownerName, float scale = 1) =>
        CreateHeroPreview(widget, HeroFactory.Instance.Build(hero, ownerName), scale);

    public static SceneObject CreateCreepPreview(SceneObject parent, Widget depthWidget, int creepId, int level, float scale = 1) =>
        CreateUnitPreview(parent, depthWidget, UnitFactory.Instance.BuildScaledCreep(level, level, creepId, 1, 1), scale);

    /// <summary>Bodies that are not human have a size of their own, whatever the scale.</summary>
    public static SceneObject CreateUnitPreview(SceneObject parent, Widget depthWidget, UnitViewModel unit, float scale = 1)
    {
        var ownScale = UnitBodyBuilder.IsHumanoid(unit) ? scale : 1;
        return Show(UnitBodyBuilder.BuildUI(unit, depthWidget.Depth + 1), parent, ownScale * unit.SpriteScale);
    }

    /// <summary>Shows the badge of the hero's rank in the holder, which gives it its size.</summary>
    public static void ShowRank(SceneObject holder, JobBasedHeroViewModel hero)
    {
        SceneObjectUtils.ClearChildren(holder);
        SceneObjectUtils.AddChild(holder, PrefabFactory.Instance.GetRankInsignia(hero.ActiveJob.JobLevel));
    }

    /// <summary>On a button that has its price beneath the caption: picture and amount stay in the middle together.</summary>
    /// <param name="canPay">False marks it as what is missing.</param>
    public static void ShowPrice(Label amount, string text, bool canPay = true)
    {
        amount.Text = canPay ? text : $"[FF0000]{text}[-]";
        amount.Object.GetAbove<Table>()?.Reposition();
    }

    /// <summary>Stars as high as the grid's cells.</summary>
    public static void ShowStars(Grid grid, Template star, int count) =>
        grid.Fill(Enumerable.Range(0, count), star, (Sprite one, int _) => one.Size = new(grid.Cell.Y));

    /// <summary>Shows only the combatant's head, filling the widget.</summary>
    public static void CreateFacePreview(Widget widget, ICombatant combatant)
    {
        var figure = combatant switch
        {
            JobBasedHeroViewModel hero => CreateHeroPreview(widget, hero),
            UnitViewModel unit => CreateUnitPreview(widget.Object, widget, unit),
            _ => null,
        };
        if (figure?.GetBelow<Figure>(true) is { } body)
        {
            body.HeadOnly = true;
            var (low, high) = body.HeadArea;
            var scale = widget.Size.Y / AroundHead / Math.Max(high.X - low.X, high.Y - low.Y);
            (figure.LocalScale, figure.LocalPosition) = (new Vector2(scale), (low + high) * (-scale / 2));
        }
    }

    private static SceneObject Show(SceneObject figure, SceneObject parent, float scale)
    {
        figure.SetParent(parent);
        figure.LocalScale = new Vector2(scale * FigureScale);
        figure.Active = true;
        return figure;
    }
}
