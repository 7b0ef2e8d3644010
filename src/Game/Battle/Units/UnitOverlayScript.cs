using Vellumbra.Text;
using Vellumbra.Widgets;

namespace Vellumbra.Battle.Units;

/// <summary>What floats above a unit: health bar, name, icons of its effects, and the texts of the fight.</summary>
public sealed class UnitOverlayScript : Component
{
    public static readonly Colour AbsorbTextColor = new(0.25f, 0.5f, 1);
    public static readonly Colour SkillFloatingTextColor = new(0.25f, 0.75f, 1);
    public static readonly Colour HealFloatingTextColor = new(0, 1, 0);
    public static readonly Colour CritFloatingTextColor = new(1, 235 / 255f, 4 / 255f);
    public static readonly Colour EnemyCreepHealthBarColor = new(156 / 255f, 104 / 255f, 0, 0.5f);
    public static readonly Colour PlayerCreepHealthBarColor = new(0, 104 / 255f, 156 / 255f, 0.5f);
    public static readonly Colour PlayerHealthBarColor = new(0, 0.5f, 1, 0.5f);
    public static readonly Colour EnemyHealthBarColor = new(1, 0, 0, 0.5f);
    public static readonly Colour PlayerNameColor = Colour.White;
    public static readonly Colour EnemyNameColor = new(1, 0, 0);

    /// <summary>The icon of an effect without a skill: the stun.</summary>
    private const string StunSpriteIconName = "10";

    private const float IconDistance = 0.55f;

    public Template FloatTextPrefab { get; set; }

    public Template StatusIconPrefabV2 { get; set; }

    public Area HealthBarSlider { get; set; }

    public Sprite HealthBarForegroundImage { get; set; }

    public Sprite HealthBarBackgroundImage { get; set; }

    public Label HealthText { get; set; }

    public Label NameText { get; set; }

    public SceneObject StatusIconContainer { get; set; }

    public OrderedDictionary<IStatusEffect, SceneObject> StatusIcons { get; } = [];

    /// <summary>Makes the overlay ready for another unit.</summary>
    public void Setup()
    {
        SceneObjectUtils.ClearChildren(StatusIconContainer);
        StatusIcons.Clear();
        HideName();
        HideHealthBar();
    }

    public void HideName() => NameText.Object.Active = false;

    public void HideHealthBar() => HealthBarSlider.Object.Active = HealthText.Object.Active = false;

    public void SetName(string name, UnitSide side)
    {
        NameText.Text = Markup.Literal(name);
        NameText.Colour = side switch
        {
            UnitSide.Enemy => EnemyNameColor,
            UnitSide.Player => PlayerNameColor,
            _ => NameText.Colour,
        };
        NameText.Object.Active = true;
    }

    /// <param name="creepStyle">Quieter, for those of whom there are many.</param>
    public void SetHealthBarColours(UnitSide side, bool creepStyle)
    {
        HealthBarForegroundImage.Colour = side switch
        {
            UnitSide.Enemy => creepStyle ? EnemyCreepHealthBarColor : EnemyHealthBarColor,
            UnitSide.Player => creepStyle ? PlayerCreepHealthBarColor : PlayerHealthBarColor,
            _ => HealthBarForegroundImage.Colour,
        };
        HealthBarBackgroundImage.Colour = HealthBarBackgroundImage.Colour.WithAlpha(creepStyle ? 0.25f : 0.5f);
        HealthBarSlider.Object.LocalScale = new Vector2(0.5f);
        HealthText.Object.LocalScale = new Vector2(0.75f);
    }

    /// <summary>The bar shows only on units that are hurt and alive.</summary>
    public void UpdateHealth(double current, double max, bool showText)
    {
        var share = current / max;
        if (!(share > 0 && share < 1))
        {
            HideHealthBar();
            return;
        }

        HealthBarSlider.Object.Active = true;
        HealthBarForegroundImage.Fill = (float)share;
        HealthBarBackgroundImage.Fill = 1 - (float)share;
        HealthText.Object.Active = showText;
        if (showText)
        {
            HealthText.Text = $"{UiUtils.AbbreviateNumber(current, 2)}/{UiUtils.AbbreviateNumber(max, 2)}";
        }
    }

    public void ShowFloatingText(string text, Colour colour)
    {
        var floating = SceneObjectUtils.Spawn(FloatTextPrefab, Object.Position, true);
        floating.LocalScale = Vector2.One;
        floating.Get<FloatingTextScript>()!.Set(text, colour, FloatingTextAnimation.RandomPunchDrift);
    }

    public void ShowFloatingText(double amount, bool crit, bool skill, bool heal) => ShowFloatingText(
        Format(amount, crit),
        heal ? HealFloatingTextColor : skill ? SkillFloatingTextColor : crit ? CritFloatingTextColor : Colour.White);

    /// <summary>What an enemy has done to the player's unit.</summary>
    public void ShowEnemyDamage(double amount, bool crit) => ShowFloatingText(Format(amount, crit), crit ? CritFloatingTextColor : EnemyNameColor);

    public void AddStatusIcon(IStatusEffect effect, ActiveSkillModelBase? skillModel)
    {
        var icon = SceneObjectUtils.AddChild(StatusIconContainer, StatusIconPrefabV2, false);
        icon.LocalPosition = new Vector2((StatusIconContainer.Children.Count - 1) * IconDistance, 0);
        icon.LocalScale = new Vector2(0.5f);
        icon.GetBelow<Sprite>(true)!.Picture = PrefabFactory.Instance.GetSkillIconSprite(skillModel == null ? StunSpriteIconName : skillModel.IconSpriteName ?? "");
        icon.Active = true;
        StatusIcons[effect] = icon;
        UpdateStatusIcon(effect, skillModel);
    }

    /// <summary>Shows how many stacks there are, if more than one.</summary>
    public void UpdateStatusIcon(IStatusEffect effect, ActiveSkillModelBase? skillModel)
    {
        if (StatusIcons.TryGetValue(effect, out var icon))
        {
            icon.GetBelow<Label>(true)!.Text = effect.StackCount > 1 ? effect.StackCount.ToString() : "";
        }
    }

    public void RemoveStatusIcon(IStatusEffect effect)
    {
        if (StatusIcons.Remove(effect, out var icon))
        {
            Engine.Pools.Return(icon);
            for (var i = 0; i < StatusIcons.Count; i++)
            {
                StatusIcons.GetAt(i).Value.LocalPosition = new Vector2(i * IconDistance, 0);
            }
        }
    }

    private static string Format(double amount, bool crit) => UiUtils.AbbreviateNumber(amount, 2) + (crit ? "!" : "");
}
