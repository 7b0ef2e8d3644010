using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>
/// A hero as a small tile, with what its template has room for: face, level and rank, and what can be done for it now.
/// <see cref="Set"/> forgets what a press and a drop did before; the rest is chained after it.
/// </summary>
public sealed class HeroSmallIconScript : DragItem
{
    /// <summary>From here on, his hat reaches into the row above.</summary>
    private const float RowEnd = 44;

    private Action<JobBasedHeroViewModel>? click;
    private Action<JobBasedHeroViewModel, SceneObject, HeroSmallIconScript>? drop;
    private Vector2 hat;

    public Sprite? ShroudSprite { get; set; }

    public Sprite? IconSprite { get; set; }

    public Label? NameLabel { get; set; }

    public Label LevelLabel { get; set; }

    public Widget AvatarPlaceholder { get; set; }

    /// <summary>The hero stands in the placeholder with both feet; else its face fills it.</summary>
    public bool IsStanding { get; set; }

    public SceneObject? RankPlaceholder { get; set; }

    public SceneObject? BreakthroughAvailableIndicator { get; set; }

    public SceneObject? PromoteAvailableIndicator { get; set; }

    public SceneObject? IsAvatarIndicator { get; set; }

    /// <summary>Lies below the tile while the player holds it.</summary>
    public SceneObject? LiftShadow { get; set; }

    public JobBasedHeroViewModel? Hero { get; private set; }

    public HeroSmallIconScript Set(JobBasedHeroViewModel hero)
    {
        (Hero, click, drop) = (hero, null, null);
        ShroudSprite?.Colour = UiUtils.GetColor(hero.TalentLevel);
        IconSprite?.Picture = hero.ActiveJob.Job.Icon;
        NameLabel?.Text = Markup.Literal(hero.Name);
        LevelLabel.Text = UiUtils.AbbreviateNumber(hero.Level);
        BreakthroughAvailableIndicator?.Active = hero.CanBreakThrough;
        PromoteAvailableIndicator?.Active = hero.CanBePromoted;
        IsAvatarIndicator?.Active = HeroManager.Instance.AvatarHeroId == hero.Id;
        SceneObjectUtils.ClearChildren(AvatarPlaceholder.Object);
        if (IsStanding)
        {
            UiUtils.CreateHeroPreview(AvatarPlaceholder, hero);
        }
        else
        {
            UiUtils.CreateFacePreview(AvatarPlaceholder, hero);
        }

        if (RankPlaceholder != null)
        {
            UiUtils.ShowRank(RankPlaceholder, hero);
        }

        return this;
    }

    public HeroSmallIconScript WithClickCallback(Action<JobBasedHeroViewModel> clickCallback)
    {
        click = clickCallback;
        return this;
    }

    /// <summary>Lets the tile be dragged, and tells what it was dropped on.</summary>
    public HeroSmallIconScript WithDropCallback(Action<JobBasedHeroViewModel, SceneObject, HeroSmallIconScript> dropCallback)
    {
        (CanDrag, drop) = (true, dropCallback);
        return this;
    }

    /// <summary>Lets the tile's tooltip say who it is and how much of each stat the runes of a formation give him.</summary>
    /// <param name="bonuses">As parts of the hero's own values.</param>
    public void SetBonuses(IReadOnlyDictionary<StatType, double> bonuses)
    {
        var gains = bonuses.Select(bonus => (Stat: bonus.Key, Amount: Hero!.Stats[bonus.Key] * bonus.Value)).Where(gain => gain.Amount >= 1);
        Get<GenericToolTipScript>()?.ToolTip = string.Join(
            '\n', [Markup.Literal(Hero!.Name), Hero.ActiveJob.Job.Name, .. gains.Select(gain => $"+{UiUtils.AbbreviateNumber(gain.Amount)} {gain.Stat}")]);
    }

    public void Click() => click?.Invoke(Hero!);

    public void OnSelectionChanged(bool isSelected)
    {
        if (isSelected)
        {
            Click();
        }
    }

    public override void DragBegan(Vector2 from)
    {
        hat = new Vector2(0, Math.Max(0, Object.ToLocal(from).Y - RowEnd));
        base.DragBegan(from);
    }

    /// <summary>He lands where the pointer is. So that is where his feet are, wherever he was taken hold of; by the tip of his hat, a little lower.</summary>
    public override void Dragged(Vector2 point, Vector2 by) => Object.Position = point - hat - AvatarPlaceholder.Object.LocalPosition;

    public override SceneObject? SurfaceAt(Vector2 point) => base.SurfaceAt(point - hat);

    public override void OnDragDropRelease(SceneObject? surface)
    {
        base.OnDragDropRelease(null);
        if (surface != null)
        {
            drop?.Invoke(Hero!, surface, this);
        }
    }

    protected override void DragChanged()
    {
        (Object.LocalScale, Object.LocalRotation) = IsDragged ? (new(1.3f), -7) : (Vector2.One, 0);
        LiftShadow?.Active = IsDragged;
    }
}
