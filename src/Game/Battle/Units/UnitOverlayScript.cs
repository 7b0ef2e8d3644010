using Vellumbra.Text;

namespace Vellumbra.Battle.Units;

/// <summary>What floats above a unit: health bar, name, icons of its effects, and the texts of the fight.</summary>
public sealed class UnitOverlayScript : Component
{
    public static readonly Colour AbsorbTextColor = Colour.Parse("8FB4F2");
    public static readonly Colour SkillFloatingTextColor = Colour.Parse("9BDCFA");
    public static readonly Colour HealFloatingTextColor = Colour.Parse("86D79B");
    public static readonly Colour CritFloatingTextColor = Colour.Parse("FFD166");
    public static readonly Colour EnemyCreepHealthBarColor = Colour.Parse("E8694A");
    public static readonly Colour PlayerCreepHealthBarColor = Colour.Parse("5FB4E6");
    public static readonly Colour PlayerHealthBarColor = Colour.Parse("52CC78");
    public static readonly Colour EnemyHealthBarColor = Colour.Parse("E5525A");
    public static readonly Colour PlayerNameColor = Colour.White;
    public static readonly Colour EnemyNameColor = Colour.Parse("FFA193");

    /// <summary>The icon of an effect without a skill: the stun.</summary>
    private const string StunSpriteIconName = "10";

    private const float IconDistance = 0.55f;

    /// <summary>The player knows the own heroes: their names greet row by row, each making room for the next.</summary>
    private const float GreetingSeconds = 0.9f;

    /// <summary>With more texts than these on the field, quick hits on a unit add up to one number, a word isn't repeated, and what hardly scratches shows none.</summary>
    private const int ReadableTexts = 7;

    private const double SecondsToAddUp = 0.7;
    private const double Scratch = 0.01;
    private const float WordSize = 0.65f;

    /// <summary>What a boss's name, bar and health take up, in the overlay's own lengths.</summary>
    private static readonly Vector2 BossText = new(220, 84);

    private bool isSign;
    private float lift;
    private (string Text, double Since) word;
    private (Ref<FloatingTextScript> Text, double Amount, bool Crit, Colour Colour, double Since) number;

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
        (word, number, lift) = (default, default, 0);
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
        Engine.Tweens.StopAll(NameText);
        NameText.Alpha = 1;
        NameText.Object.Active = true;
        if (side == UnitSide.Player)
        {
            // Whose turn it is shows only once all have taken their places.
            NameText.Alpha = 0;
            After(0, Greet);
        }
    }

    /// <param name="side">Whose the unit is.</param>
    /// <param name="creepStyle">Quieter, for those of whom there are many.</param>
    /// <param name="isSign">The bar is what tells friend from foe: larger, and there from the start.</param>
    public void SetHealthBarColours(UnitSide side, bool creepStyle, bool isSign = false)
    {
        this.isSign = isSign;
        HealthBarForegroundImage.Colour = side switch
        {
            UnitSide.Enemy => creepStyle ? EnemyCreepHealthBarColor : EnemyHealthBarColor,
            UnitSide.Player => creepStyle ? PlayerCreepHealthBarColor : PlayerHealthBarColor,
            _ => HealthBarForegroundImage.Colour,
        };
        HealthBarBackgroundImage.Colour = HealthBarBackgroundImage.Colour.WithAlpha(creepStyle ? 0.25f : 0.5f);
        HealthBarSlider.Object.LocalScale = new Vector2(isSign ? 0.7f : 0.5f);
    }

    /// <summary>The bar shows only on units that are alive, and most often only on those that are hurt.</summary>
    public void UpdateHealth(double current, double max, bool showText)
    {
        var share = current / max;
        if (!(share > 0 && (share < 1 || isSign)))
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
        if (!IsCrowded || word.Text != text || Engine.Time - word.Since > SecondsToAddUp)
        {
            word = (text, Engine.Time);
            Show(text, colour, WordSize);
        }
    }

    public void ShowFloatingText(double amount, bool crit, bool skill, bool heal) =>
        ShowNumber(amount, crit, heal ? HealFloatingTextColor : skill ? SkillFloatingTextColor : crit ? CritFloatingTextColor : Colour.White);

    /// <summary>What an enemy has done to the player's unit.</summary>
    public void ShowEnemyDamage(double amount, bool crit) => ShowNumber(amount, crit, crit ? CritFloatingTextColor : EnemyNameColor);

    public void AddStatusIcon(IStatusEffect effect, ActiveSkillModelBase? skillModel)
    {
        var icon = SceneObjectUtils.AddChild(StatusIconContainer, StatusIconPrefabV2, active: false);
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

    /// <summary>Where bosses stand close together, the texts of the farther one make room.</summary>
    protected override void LateFrame()
    {
        if (Object.Parent?.Tag != "Boss" || (lift == 0 && Engine.Scene.Tagged("Boss").Count < 2))
        {
            return;
        }

        var room = Vector2.TransformNormal(BossText, Object.World);
        var wanted = 0f;
        foreach (var boss in Engine.Scene.Tagged("Boss"))
        {
            if (boss != Object.Parent && boss.GetBelow<UnitOverlayScript>() is { } other && (other.Rest.Y, other.Rest.X).CompareTo((Rest.Y, Rest.X)) < 0
                && Math.Abs(other.Rest.X - Rest.X) < room.X)
            {
                wanted = Math.Max(wanted, other.Object.Position.Y + room.Y - Rest.Y);
            }
        }

        // Softly, as they move about.
        var next = lift + ((wanted - lift) / 8);
        Object.Position += new Vector2(0, next - lift);
        lift = next;
    }

    private void Greet()
    {
        var unit = Object.Parent!;
        var before = Engine.Scene.WithTag(unit.Tag).Count(other =>
            other.Layer == unit.Layer && other.Position.Y > unit.Position.Y + 1 && Math.Abs(other.Position.X - unit.Position.X) < 1);
        Engine.Tweens.StopAll(NameText);
        Tween.Value(NameText, 0, 1, 0.1f, alpha => NameText.Alpha = alpha).Delay(before * GreetingSeconds);
        Tween.Value(NameText, 1, 0, 0.3f, alpha => NameText.Alpha = alpha).Delay((before + 1) * GreetingSeconds);
    }

    /// <summary>Where the overlay floats while nobody else is near.</summary>
    private Vector2 Rest => Object.Position - new Vector2(0, lift);

    private bool IsCrowded => Engine.Scene.Tagged("FloatingText").Count > ReadableTexts;

    private void ShowNumber(double amount, bool crit, Colour colour)
    {
        var share = Object.GetAbove<AIInterface>() is { MaxHealth: > 0 } unit ? amount / unit.MaxHealth : 0.1;
        if (IsCrowded)
        {
            if (number.Text.Value is { } shown && number.Colour == colour && Engine.Time - number.Since < SecondsToAddUp)
            {
                number = number with { Amount = number.Amount + amount, Crit = number.Crit || crit };
                shown.TextMesh.Text = Format(number.Amount, number.Crit);
                return;
            }

            if (share < Scratch && !crit)
            {
                return;
            }
        }

        var size = (IsCrowded ? 0.65f : 0.9f) + (0.5f * MathF.Sqrt((float)Math.Min(share, 1))) + (crit ? 0.25f : 0);
        number = (Show(Format(amount, crit), colour, size), amount, crit, colour, Engine.Time);
    }

    /// <summary>Texts begin a little apart, so that two at once can both be read, and above the face and the name.</summary>
    private FloatingTextScript Show(string text, Colour colour, float size)
    {
        var hasName = NameText.Object.IsActive && NameText.Alpha > 0;
        var place = new Vector2(Chance.Show.Range(-1.2f, 0.4f), Chance.Show.Range(-0.3f, 0.7f) + (hasName ? 1 : 0));
        var floating = SceneObjectUtils.Spawn(FloatTextPrefab, Object.Position + place).Get<FloatingTextScript>()!;
        floating.TextMesh.Object.LocalScale *= size;
        floating.Set(text, colour, FloatingTextAnimation.RandomPunchDrift);
        return floating;
    }

    private static string Format(double amount, bool crit) => UiUtils.AbbreviateNumber(amount, 2) + (crit ? "!" : "");
}
